/*
 * Turns a held button into a value for the panel: the down value goes out when a finger lands, and
 * when it lifts, leaves or the button is disabled, ValueAfter decides what goes out instead.
 */
#include "vehicles/controls/UIVechicleOperate_Button.h"

DESCRIBE(UIVechicleOperate_Button, Behaviour, FIELDS(mButtonType, mDownInputValue, mUpInputValue))

using engine::PointerEvent;

void UIVechicleOperate_Button::OnPointerDown(const PointerEvent& event) {
    // A second finger on a held button is ignored, so the first one's release is what counts.
    if (finger_ || !mOperate)
        return;
    finger_ = event.pointer;
    mOperate->OperateButton(mButtonType, mDownInputValue);
}
void UIVechicleOperate_Button::OnPointerUp(const PointerEvent& event) {
    if (event.pointer == finger_)
        Disabled();
}
void UIVechicleOperate_Button::Disabled() {
    // finger_ is emptied before ValueAfter looks round, or this button would find itself still
    // held. An exit that follows an up finds it empty and sends nothing.
    if (std::exchange(finger_, {}) && mOperate)
        mOperate->OperateButton(mButtonType, ValueAfter());
}

// The other thumb may already hold the button for the other way.
float UIVechicleOperate_Button::ValueAfter() const {
    for (const auto& other : mOperate->ThisNode().GetAllBelow<UIVechicleOperate_Button>())
        if (other->finger_ && other->mButtonType == mButtonType)
            return other->mDownInputValue;
    return mUpInputValue;
}
