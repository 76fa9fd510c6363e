// DingzhiActionPanel: what can be done with one of the user's own suits: put it on, or delete it. A sheet from below.
#pragma once

#include "engine/scene/Tween.h"

namespace engine {
class Toggle;
}
class ElementListData;

class DingzhiActionPanel final : public Behaviour {
    DESCRIBED(DingzhiActionPanel)

    // `toggle` is that of the suit's cell; it goes off with the panel.
    void Show(const Shared<ElementListData>& suit, const Ref<engine::Toggle>& toggle);
    void ChangeCloth();
    void DeleteCloth();
    void Hide();

private:
    void Slide(float from, float to);

    Ref<Node> Bg; // the sheet
    Shared<ElementListData> elementdata;
    Ref<engine::Toggle> selectToggle;
    engine::Tween slide_;
};
