/*
 * Plays clips by putting them into a named state of the animator and starting that state. Both
 * methods for clips end in the longer Start, which gives the state its own copy of the clip with
 * an event at its end, and then calls the shorter Start. That end comes back through Watcher to
 * OnClipEnd, which tells the callback and may fade into a following clip. curclip holds what was
 * asked for last, so that repeats can be ignored. Clear takes the listener off again and belongs
 * before the object is destroyed.
 */
#include "player/playing/AnimatorManager.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"

namespace Mox_HL {

DESCRIBE(AnimatorManager, Object)

AnimatorManager::AnimatorManager(const Ref<Node>& caller, const Callback<std::string>& callback,
                                 std::string idle, Map<std::string, Clip> clips)
    : clipplayback(callback), defaultclip(std::move(idle)), dicDic(std::move(clips)) {
    // Inactive nodes are searched too. An avatar may still have no animator, and then the play
    // methods do nothing.
    manimtor = caller->GetBelow<engine::Animator>(Inactive::Include);
    Watcher::On(MoxEventType::OnMoxClipEnd, {this, &AnimatorManager::OnClipEnd});
}

// Looked up one by one: an avatar has some three hundred clips, and reading all would take a long frame.
AnimatorManager::Clip AnimatorManager::FindClip(const std::string& name) {
    if (const Clip* known = dicDic.Get(name))
        return *known;
    // Only clips that were found are kept, so a name that is missing now is asked for again next
    // time. A clip already in dicDic goes before one of the same name in the animator.
    Clip clip = manimtor ? manimtor->FindClip(name) : nullptr;
    if (clip)
        dicDic[name] = clip;
    return clip;
}

void AnimatorManager::Clear() {
    Watcher::Off(MoxEventType::OnMoxClipEnd, {this, &AnimatorManager::OnClipEnd});
}

// Callers have checked manimtor, which is used here without a test. Without a share the state
// starts at once, with one it fades in.
void AnimatorManager::Start(const std::string& motionname, std::optional<float> share,
                            float speed) {
    if (auto idle = FindClip(defaultclip); idle && !manimtor->GetClip(motionname))
        // A state that gets its clip later shows this one until then.
        manimtor->SetClip(motionname, idle);
    manimtor->speed = speed;
    if (share)
        manimtor->CrossFade(motionname, *share);
    else
        manimtor->Play(motionname);
}

void AnimatorManager::playclip(const std::string& motionname, float speed) {
    // The exchange stores the new name and compares the old one in one step. Here curclip holds
    // the name of a state, while the methods for clips store the name of a clip.
    if (manimtor && std::exchange(curclip, motionname) != motionname)
        Start(motionname, {}, speed);
}
void AnimatorManager::crossfadeclip(const std::string& motionname, float share, float speed) {
    if (manimtor && std::exchange(curclip, motionname) != motionname)
        Start(motionname, share, speed);
}

void AnimatorManager::playanimationclip(const std::string& clipname, const std::string& motionname,
                                        float speed, const Events& events,
                                        const std::string& endclip, bool isidle) {
    if (manimtor && !FindClip(clipname))
        return Log::Error("cliperror:" + clipname);
    Start(clipname, motionname, {}, speed, events, endclip, isidle);
}
void AnimatorManager::crossanimationclip(const std::string& clipname, const std::string& motionname,
                                         float share, float speed, const Events& events,
                                         const std::string& endclip, bool isidle) {
    Start(clipname, motionname, share, speed, events, endclip, isidle);
}

// An unknown clip or a missing animator ends this before anything is changed, so what plays now
// goes on.
void AnimatorManager::Start(const std::string& clipname, const std::string& motionname,
                            std::optional<float> share, float speed, const Events& events,
                            const std::string& endclip, bool isidle) {
    const Clip clip = FindClip(clipname);
    if (!manimtor || !clip)
        return;
    auto now = manimtor->Now();
    // Asking again for the clip that runs in this state would restart it, so that is ignored while
    // its time is below 1. From 1 on, it starts anew.
    if (now.state == motionname && now.time < 1 && curclip == clipname)
        return;
    // A copy, as other avatars play the same clip without these events.
    auto own = Create<engine::Clip>(*clip);
    auto end = Create<engine::ClipEvent>();
    end->at = own->Length();
    end->call = "MoxClipEnd";
    end->argument = clipname;
    // The given events replace those of the copy, and the end event is added after them. The other
    // way round, the assignment would wipe it out and OnClipEnd would not hear of this clip.
    own->events = events;
    own->events.push_back(end);
    curanimationendclip = endclip;
    curclip = clipname;
    curmotion = motionname;
    if (isidle)
        defaultclip = clipname;
    // The reset comes before SetClip so that it cannot take away the clip set next.
    manimtor->ResetClips();
    manimtor->SetClip(motionname, own);
    Start(motionname, share, speed);
}

void AnimatorManager::OnClipEnd(const std::string& clipname) {
    clipplayback(clipname);
    const Clip clip = FindClip(clipname);
    // The callback hears of looping clips as well, but only one that plays once clears curclip and
    // is followed by another.
    if (!clip || clip->loop != engine::ClipLoop::Once)
        return;
    // With curclip empty, the same clip can be asked for again without being taken for a repeat.
    curclip.clear();
    // Start takes its names by reference and overwrites these members. Without the copies,
    // emptying curanimationendclip would also empty the clip name before curclip is set from it.
    // No endclip is passed on, so the chain stops after one clip.
    if (!curanimationendclip.empty())
        crossanimationclip(std::string(curanimationendclip), std::string(curmotion), 0.15f, 1);
}

void AnimatorManager::ToIdle() {
    if (FindClip(defaultclip))
        crossanimationclip(std::string(defaultclip), "dmm_none", 0.15f, 1);
}

} // namespace Mox_HL
