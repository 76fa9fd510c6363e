// ModifyTextBlur: draws a label with letters of up to twice the size and scales them down, so that
// they stay sharp when their page grows. On the screen it is as large as before.
#pragma once

namespace engine {
class Label;
}

class ModifyTextBlur final : public Behaviour {
    DESCRIBED(ModifyTextBlur)

    // For all labels at and below the node that have a size of their own, but for those with the tag
    // "nochangetext" and those of input fields. Layouts and texts that shrink to fit choose sizes
    // anew, so their labels are left alone.
    static void AddModifyText(const Ref<Node>& obj);

    void FirstRun() override;

private:
    Routine IEChange();
    void Change();

    Ref<engine::Label> ModifyText;
    bool isinit = false; // copies of the label are as large already
};
