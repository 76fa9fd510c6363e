/*
 * Shows one translated message at a time, and a routine hides it and then runs its callback.
 */
#include "editor/modelbuilder/RTCTip.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCTip, AnimatorEditor::AddGroupBase, FIELDS(textPro))

void RTCTip::Created() {
    AddGroupBase::Created();
    *Instance = this;
}

void RTCTip::Show(float seconds, const std::string& text, const Callback<>& callback) {
    auto tip = *Instance;
    if (!tip)
        return;
    ShowTranslated(tip->textPro, text);
    tip->callBack = callback;
    tip->Group_Show({seconds});
}

void RTCTip::Group_Show(const std::vector<Any>& seconds) {
    AddGroupBase::Group_Show();
    this_canvasGrounp->SetBlocksPointers(false); // there is nothing to tap
    // Otherwise the timer of the message before would hide this one too early.
    StopRoutine(hiding_);
    hiding_ = StartRoutine(
        ConstantUtils::ActIEnumerator({this, &RTCTip::OnTime}, seconds.at(0).As<float>()));
}

void RTCTip::OnTime() {
    Group_Hide();
    // Emptied before the call, so a callback may show another tip without losing that tip's own
    // callback.
    std::exchange(callBack, {})();
}
