// colorinput: sixteen colours that fold out, one of which tints the thing that is edited.
#pragma once

class BuildObject;
class HGObject;

class colorinput final : public Behaviour {
    DESCRIBED(colorinput)

    void Init(const Ref<HGObject>& mobj); // what can't be tinted is left alone
    void ClickSwitch();                   // folds them out or in
    void InputColor(Colour colour);

protected:
    void FirstRun() override;

private:
    Ref<Node> colorpan; // its first child is one of them
    Ref<BuildObject> curobj;
};
