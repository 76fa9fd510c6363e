/*
 * Runs one fade at a time on an image: a coroutine waits, fades in, holds, fades out and then
 * frees the flag that refuses further calls.
 */
#include "tasks/guide/UIShowLogo.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "util/ConstantUtils.h"

DESCRIBE(UIShowLogo, Behaviour, FIELDS(mImg))

PerWorld<Ref<UIShowLogo>> UIShowLogo::instance_;

Ref<UIShowLogo> UIShowLogo::GetInstance() {
    if (!*instance_)
        *instance_ = ConstantUtils::LoadResouces<UIShowLogo>(
            "Guide/UIShowLogo", Node::FindInWorld("UGUI/UILayerGuide"));
    return *instance_;
}

void UIShowLogo::UpdateColor(float delay, float enter, float stay, float end) {
    // A call during a running show is dropped, not queued.
    if (std::exchange(mIsUse, true))
        return;
    Log::Info(Format("ShowLogo UpdateColor {0} {1} {2} {3}", delay, enter, stay, end));
    SetColor(0);
    shows_ = StartRoutine(Show(delay, enter, stay, end));
}

Routine UIShowLogo::Show(float delay, float enter, float stay, float end) {
    co_await Seconds(delay);
    if (enter > 0)
        mImg->FadeTo(1, enter);
    // FadeTo does not hold up the routine, so this wait covers the fade as well. With (1, 0.5, 2,
    // 0.5) going starts at 3.5 seconds and the flag is free at 4.
    co_await Seconds(enter + stay);
    mImg->FadeTo(0, end);
    co_await Seconds(end);
    SetColor(0);
    mIsUse = false;
}

void UIShowLogo::ClearTween() {
    Log::Info("ShowLogo ClearTween");
    StopAllRoutines();
    // A stopped Show never reaches its own reset.
    mIsUse = false;
    SetColor(0);
}

void UIShowLogo::SetColor(float alpha) { mImg->SetAlpha(alpha); }

Ref<Node> UIShowLogo::GetExtraNode() {
    if (!extraNode) {
        extraNode = Create<Node>("Extra");
        extraNode->SetParent(&ThisNode());
        extraNode->SetFirstSibling();
        extraNode->AddRectangle().Stretch();
    }
    return extraNode;
}
