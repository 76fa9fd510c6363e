/*
 * Passes the events of animation clips on to the rest of the game. Most go through Tell, which
 * dispatches only when a Player sits above this node, so other avatars playing the same clip don't
 * set off the user's actions. Skiing and actions of two people also have a path for the other
 * avatars.
 */
#include "player/AnimatorEditorEvent.h"

#include "components/sport/SkierController.h"
#include "core/module/MoxEventType.h"
#include "player/Player.h"
#include "player/PlayerAudioMgr.h"
#include "util/GameTool.h"

DESCRIBE(AnimatorEditorEvent, Behaviour,
         METHODS(AnimEventEnd, WatchTvEvent, EatAction, LayDown, AcitonEndEvent, ActionCom,
                 TargetPointEvent, BallCGFunction, BallCWFunction, BallCGEndFunction,
                 BallCWEndFunction, PaoYuGanFunction, PaoYuGanEndFunction, ShouYuGanFunction,
                 ChangeBullet, SkierStartClip, MoxClipEnd),
         METHODS(InvertClapHand, InvertHug, InvertFistPound, InvertTouchHead, InvertPropose,
                 FootLanding, Swimming, FootballShotEvent))

bool AnimatorEditorEvent::IsOwn() const { return bool(ThisNode().GetAbove<Player>()); }

void AnimatorEditorEvent::Tell(std::string_view event) const {
    if (IsOwn())
        Watcher::Dispatch<>(event);
}

void AnimatorEditorEvent::TellBoth(const std::string& action, int side) const {
    // Side 2 with "Hug" gives "invertFront_Hug", side 1 gives "invertBack_Hug"; another side names
    // no event.
    if (side == 1 || side == 2)
        Tell((side == 2 ? "invertFront_" : "invertBack_") + action);
    // Sent for whoever played the clip, not just the user's avatar, and whatever the side;
    // listeners tell people apart by the RoleBase.
    Watcher::Dispatch(HugAIToAIEvent, ThisNode().GetAbove<RoleBase>());
}

void AnimatorEditorEvent::ActionCom(const Any& avatar) {
    // The value may hold something other than a role, or an empty reference; both are ignored.
    if (auto role = avatar.TryAs<Ref<RoleBase>>(); role && *role)
        (*role)->ActionCom();
}

void AnimatorEditorEvent::SkierStartClip() {
    auto role = ThisNode().GetAbove<RoleBase>();
    // Somebody else's avatar drives its own skis directly. Without skis it falls through to Tell,
    // which stays silent for it.
    if (auto skis = role && !IsOwn() ? role->skierController : nullptr)
        return skis->SkierStartClipAI();
    Tell("SkierStartClip");
}

void AnimatorEditorEvent::MoxClipEnd(const std::string& clip) {
    if (IsOwn())
        Watcher::Dispatch(MoxEventType::OnMoxClipEnd, clip);
}

void AnimatorEditorEvent::FootLanding() {
    // Goes by the isPlayer flag, not by IsOwn(), so steps can be muted without touching the other
    // events.
    if (isPlayer)
        PlayerAudioMgr::instance()->PlayAudio("Audio/foot" + ToText(GameTool::GetRandomInt(1, 3)),
                                              "jiaobu");
}
void AnimatorEditorEvent::Swimming() {
    if (isPlayer)
        PlayerAudioMgr::instance()->PlayAudio(
            "Audio/swimming_" + ToText(GameTool::GetRandomInt(1, 4)), "jiaobu");
}
