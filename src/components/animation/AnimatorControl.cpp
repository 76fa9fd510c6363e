/*
 * Follows one clip at a time. Both forms of playclip reset the state through Begin, and OnLoop,
 * called each frame, reads the animator's time, fires the moments and finds the end. End then
 * starts what follows and tells the owner. Looping clips don't end by themselves; another playclip
 * or Stop has to follow.
 */
#include "components/animation/AnimatorControl.h"

#include "engine/animation/Animator.h"
#include "player/PlayerController.h"

AnimatorControl::AnimatorControl(const Ref<Node>& object, const Callback<std::string>& onClipEnd)
    : manimtor(object->GetBelow<engine::Animator>(Inactive::Include)), OnClipEnd(onClipEnd) {}

void AnimatorControl::playclip(const std::string& clipname, float speed, const TimeEvent& timeevent,
                               const std::string& idlename, const std::string& endclipname) {
    if (!manimtor || !manimtor->HasState(clipname))
        return;
    // Going back to idle plays the waiting end clip first. After playclip("sit", 1, {}, "idle",
    // "stand"), a call for "idle" with idle name "idle" plays "stand", and idle follows when that
    // ends.
    bool isEnd = clipname == idlename && !endclip.empty();
    Begin(isEnd ? endclip : clipname, speed, timeevent, idlename);
    endclip = endclipname;
    manimtor->Play(curclip);
}

void AnimatorControl::playclip(const Shared<engine::Clip>& clip, float speed,
                               const TimeEvent& timeevent, const std::string& idlename,
                               const Shared<engine::Clip>& end) {
    if (!manimtor || !clip)
        return;
    Begin(clip->name, speed, timeevent, idlename);
    curanimationendclip = end;
    PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
}

void AnimatorControl::Begin(const std::string& name, float speed, const TimeEvent& timeevent,
                            const std::string& idlename) {
    curclip = name;
    idleclip = idlename;
    curanimaltimeevent = timeevent;
    checktimeeventindex = 0;
    round_ = 0;
    manimtor->speed = speed;
    running = true;
}

void AnimatorControl::OnLoop() {
    if (!running)
        return;
    auto now = manimtor ? manimtor->Now() : engine::Animator::Moment();
    // Without a clip the run stops quietly, and OnClipEnd isn't called.
    if (!now.clip) {
        running = false;
        return;
    }
    const std::string clip = now.clip->name;
    CheckAnimationTimeEvent(clip, now.time, now.loops);
    // running is read again because the time event's handler may have called Stop.
    if (running && !now.loops && now.time >= 1)
        End(clip);
}

void AnimatorControl::End(const std::string& clip) {
    running = false;
    curclip.clear();
    manimtor->speed = 1;
    // endclip is emptied before the call, as playclip would otherwise take it for a clip still
    // waiting.
    if (auto next = std::exchange(endclip, ""); !next.empty())
        playclip(next, 1, {}, idleclip, "");
    else if (!idleclip.empty() && manimtor->HasState(idleclip))
        manimtor->Play(idleclip);
    if (auto end = std::exchange(curanimationendclip, nullptr))
        playclip(end, 1, {}, "", nullptr);
    OnClipEnd(clip); // this may begin the next clip
}

void AnimatorControl::CheckAnimationTimeEvent(const std::string& clip, float time, bool loops) {
    if (!curanimaltimeevent || curanimaltimeevent->clipname != clip)
        return;
    // time counts whole rounds: 2.25 is a quarter into round 2. Coming from 1.9, round_ goes from
    // 1 to 2 and the moments start over, so one at 0.2 is due. At most one moment fires per call.
    const float round = std::floor(time);
    // Counted by rounds, as a long frame may leap over the clip's end.
    if (std::exchange(round_, round) != round) {
        checktimeeventindex = 0;
        // A clip that doesn't loop is over here, and its remaining moments are dropped.
        if (!loops)
            return curanimaltimeevent.reset();
    }
    const auto& moments = curanimaltimeevent->actiontime;
    if (checktimeeventindex >= moments.size() || time - round < moments[checktimeeventindex].time)
        return;
    // Counted before the call: a handler that begins another clip resets the index, and counting
    // afterwards would skip that clip's first moment.
    ++checktimeeventindex;
    // The callback is copied, since playclip may replace the event that holds it while it runs.
    Callback<>(curanimaltimeevent->eventhandle)(); // it may play something else
}
