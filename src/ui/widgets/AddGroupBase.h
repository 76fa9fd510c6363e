// AddGroupBase: the base of panels that fade in and out. A faded-out panel stays active and lets
// touches through.
#pragma once

namespace engine {
class CanvasGroup;
}

namespace AnimatorEditor {

class AddGroupBase : public Behaviour {
    DESCRIBED(AddGroupBase)

    virtual void Group_Hide();
    virtual void Group_Show();                                         // above its siblings
    virtual void Group_Hide(const std::vector<Any>&) { Group_Hide(); } // `arg` is for subclasses
    virtual void Group_Show(const std::vector<Any>&) { Group_Show(); }

    void Created() override;

protected:
    Ref<engine::CanvasGroup> this_canvasGrounp;
    bool _isFirstShowGroup = false; // subclasses show themselves when they are created
    float alphaTime = 0;            // seconds that a fade takes
};

} // namespace AnimatorEditor
