// UIVechicleOperate_Button: a button that one drives with for as long as it is held. A thumb that leaves it lets go.
//
//   /Left: {hud-button: rest, icon: left, UIVechicleOperate_Button: {mButtonType: Horizontal, mDownInputValue: -1}}
#pragma once

#include "engine/input/PointerEvent.h"
#include "vehicles/controls/UIVechicleOperate.h"

class UIVechicleOperate_Button final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UIVechicleOperate_Button)

    void InitButton(const Ref<UIVechicleOperate>& panel) { mOperate = panel; }

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerExit(const engine::PointerEvent& event) override { OnPointerUp(event); }

protected:
    void Disabled() override;

private:
    float ValueAfter() const;

    VechicleOperateButtonType mButtonType = VechicleOperateButtonType::Horizontal;
    float mDownInputValue = 1, mUpInputValue = 0;
    Ref<UIVechicleOperate> mOperate;
    std::optional<int> finger_;
};
