// materialinput: wallpapers that fold out, one of which covers the thing that is edited.
#pragma once

class HGObject;

class materialinput final : public Behaviour {
    DESCRIBED(materialinput)

    void Init(const Ref<HGObject>& mobj); // what can't be covered is left alone
    void ClickSwitch();                   // folds them out or in

private:
    Ref<Node> colorpan; // of textureitems
};
