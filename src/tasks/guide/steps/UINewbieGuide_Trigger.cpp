/*
 * Plays a named timeline of the scene and tells the derived class when it starts and when it is
 * over. Begin stores the name, PerFrame looks for it each frame until it can start, and the line's
 * end, a missing line or switching off all lead to End. UINewbieGuide_Trigger hangs its buttons,
 * logo and callbacks on OnStarted and OnOver.
 */
#include "tasks/guide/steps/UINewbieGuide_Trigger.h"

#include "assets/download/DownLoadController.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Clock.h"
#include "npc/timeline/TimeLineManager.h"
#include "tasks/guide/UIShowLogo.h"

DESCRIBE(GuideTimeline, Behaviour)
DESCRIBE(UINewbieGuide_Trigger, GuideTimeline)
DESCRIBE(UINewbieGuide_TriggerNPC, GuideTimeline)

// -- Playing ---------------------------------------------------------------------------------------------------------

void GuideTimeline::Begin(const std::string& line) {
    // Stops listening for an earlier line, which then gets no OnOver.
    ListenForEnd(false);
    mTrigger = line == "0" ? "" : line;
    mTriggerIsEnd = mTrigger.empty();
    waited_ = 0;
    if (mTriggerIsEnd)
        OnOver();
    else
        Watcher::Dispatch(MessageTypes::VehicleShowmovehandle, 0.f, 0.f, 0.f, true); // cars stand
}

void GuideTimeline::ListenForEnd(bool on) {
    // isPlaying_ also tells whether TriggerEnd is registered, so a repeated call neither adds nor
    // removes it twice.
    if (std::exchange(isPlaying_, on) == on)
        return;
    auto& ends = TimeLineManager::GetInstance()->OnLineEnd;
    if (on)
        ends.Add({this, &GuideTimeline::TriggerEnd});
    else
        ends.Remove({this, &GuideTimeline::TriggerEnd});
}

// The scene's lines come after it, and some scenes have none of that name: then the guide goes on without it.
void GuideTimeline::PerFrame() {
    if (mTriggerIsEnd || isPlaying_)
        return;
    auto lines = TimeLineManager::GetInstance();
    if (lines->HasLine(mTrigger)) {
        // Listening and OnStarted come before StartLine: an end reported from within it is still
        // heard, and OnOver can't run ahead of OnStarted.
        ListenForEnd(true);
        OnStarted();
        return lines->StartLine(mTrigger);
    }
    constexpr float Patience = 10;
    waited_ += Clock::FrameTime();
    // With nothing loading, the wait ends just past 1; while loading goes on, just past 10. If
    // loading stops at 4 without the line, it ends in that frame.
    if ((!lines->IsLoading && waited_ > 1) || waited_ > Patience) {
        Log::Warning("the scene has no timeline " + mTrigger);
        End();
    }
}

void GuideTimeline::TriggerEnd(const std::string& line) {
    // OnLineEnd also tells of other lines, such as one playing beside this.
    if (line == mTrigger)
        End();
}
void GuideTimeline::End() {
    ListenForEnd(false);
    mTriggerIsEnd = true;
    OnOver();
}
void GuideTimeline::Disabled() {
    // Switching off midway counts as the end, so OnOver still frees what was held.
    if (!mTriggerIsEnd)
        End();
}

// -- The one that all wait for ---------------------------------------------------------------------------------------

void UINewbieGuide_Trigger::InitTrigger(const std::string& trigger, const std::string& guideJump,
                                        const Callback<bool>& action, const Callback<>& endAction) {
    mTriggerAction = action;
    // Emptied before Begin, which calls OnOver at once for "0". Then `action` hears true and
    // false, and `endAction` isn't run: the caller learns it from TriggerIsNext.
    mTriggerEndAction = {};
    mGuideJump = guideJump;
    action(true);
    Begin(trigger);
    if (!TriggerIsNext())
        mTriggerEndAction = endAction;
}

void UINewbieGuide_Trigger::OnStarted() {
    away_.Hold(RoomButtons::Moves);
    if (!mGuideJump.contains("ShowLogo"))
        return;
    // The move of a later step, which nobody should have to wait for.
    DownLoadController::GetInstance()->Download("momao", Callback<bool>(), DownType::Action, true);
    auto parts = engine::Split(mGuideJump, ";");
    if (parts.size() > 4)
        UIShowLogo::GetInstance()->UpdateColor(engine::ToFloat(parts[1]), engine::ToFloat(parts[2]),
                                               engine::ToFloat(parts[3]),
                                               engine::ToFloat(parts[4]));
}

void UINewbieGuide_Trigger::OnOver() {
    mTriggerAction(false);
    away_.Free();
    if (std::exchange(mGuideJump, {}).contains("ShowLogo"))
        UIShowLogo::GetInstance()->ClearTween();
    // Last, and taken out first, so the end action finds taps allowed again and may start another
    // trigger.
    std::exchange(mTriggerEndAction, {})();
}
