// WidgetsPage: gives life to the test page that shows every widget.
#pragma once

namespace engine {
class Label;
}

class WidgetsPage final : public Behaviour {
    DESCRIBED(WidgetsPage)

    void SetSize(float part);
    void CheckRoomName(std::string name);
    void OpenDialog();
    void CloseDialog();

private:
    Ref<engine::Label> mSize;
    Ref<Node> mDialog, mToast;
};
