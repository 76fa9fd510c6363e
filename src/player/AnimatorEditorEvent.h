// AnimatorEditorEvent: hears the events of the clips that an avatar plays: steps, the moment when a cast
// line flies, the end of an action. It sits beside the animator.
#pragma once

#include "core/events/Watcher.h"

class RoleBase;

class AnimatorEditorEvent final : public Behaviour {
    DESCRIBED(AnimatorEditorEvent)

    // An avatar has ended its part of what two people do together.
    static constexpr Event<Ref<RoleBase>> HugAIToAIEvent{"HugAIToAIEvent"};

    // What furniture waits for; each is called once.
    Callback<> WatchTvAction, EatEvent, LayDownEvent;
    Callback<> AnimEventEndCallback; // every time
    Listeners<> lineFlies;           // of whoever fishes
    bool isPlayer = true;            // its steps are heard

    void AnimEventEnd(const std::string&) {}
    void WatchTvEvent(const std::string&) { Once(WatchTvAction); }
    void EatAction() { Once(EatEvent); }
    void LayDown() { Once(LayDownEvent); }
    void AcitonEndEvent() { AnimEventEndCallback(); }
    void ActionCom(const Any& avatar);
    void TargetPointEvent(const Any&) {}

    void BallCGFunction() { Tell("BallCGFunction"); }
    void BallCWFunction() { Tell("BallCWFunction"); }
    void BallCGEndFunction() { Tell("BallCGEndFunction"); }
    void BallCWEndFunction() { Tell("BallCWEndFunction"); }
    void PaoYuGanFunction() {
        Tell("PaoYuGanFunction");
        lineFlies();
    }
    void PaoYuGanEndFunction() { Tell("PaoYuGanEndFunction"); }
    void ShouYuGanFunction() { Tell("ShouYuGanFunction"); }
    void ChangeBullet() { Tell("ChangeBullet"); }
    void SkierStartClip();
    void MoxClipEnd(const std::string& clip);

    // Two people: 2 is the one in front, 1 the other.
    void InvertClapHand(int side) { TellBoth("ClapHand", side); }
    void InvertHug(int side) { TellBoth("Hug", side); }
    void InvertFistPound(int side) { TellBoth("FistPound", side); }
    void InvertTouchHead(int side) { TellBoth("TouchHead", side); }
    void InvertPropose(int side) { TellBoth("Propose", side); }

    void FootLanding();
    void Swimming();
    void FootballShotEvent() {}

private:
    static void Once(Callback<>& callback) { std::exchange(callback, {})(); }
    bool IsOwn() const; // the user's avatar
    void Tell(std::string_view event) const;
    void TellBoth(const std::string& action, int side) const;
};
