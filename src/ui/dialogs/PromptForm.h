// PromptForm: one message on a plate. It comes, stays until it was read, goes, and closes its page.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine
class MessagePlate;

class PromptForm final : public Behaviour {
    DESCRIBED(PromptForm)

    void ShowTip(const std::string& message,
                 float speed); // translated; the earlier callback is dropped
    void SetCallBack(const Callback<>& action) {
        callback = action;
    } // for when the page has closed
    void SetStyle(const std::string& atlas, const std::string& spritekey, Vector2 size);

private:
    Routine IEShow(float speed);
    void OnClipEnd();

    Ref<engine::Label> showtext;
    Ref<engine::Picture> promptimg;
    Ref<MessagePlate> plate;
    Callback<> callback;
};
