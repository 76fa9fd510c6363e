/*
 * Plays a throw on an avatar and lets a bottle fly from its hand into the sea. ThrowOwn shares the
 * act under Key and plays it here; OnThrown plays it for others. Both go through Begin, which
 * loads the bottle and then the clip before IEThrow runs the timed steps. Share has to be called
 * for the throws of others to be heard.
 */
#include "social/bottles/DriftBottleThrow.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Tween.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/StillFree.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

DESCRIBE(DriftBottleThrow, Behaviour)

constexpr const char *Key = "DriftBoxActSyncChange", *Look = "piaoliuping01-3_3_10";
constexpr float Flies = 1.5f; // the bottle, in seconds

static void OnThrown(const Protos::SyncDriftBottleAct&, const SharedBy& by) {
    auto who = AiController::GetInstance()->GetAi(by.userId);
    // The thrower may not be here, and an act that is over isn't played again.
    if (who && !by.IsOver())
        DriftBottleThrow::Begin(who);
}
void DriftBottleThrow::Share() { SharedKeys::Hear<Protos::SyncDriftBottleAct>(Key, &OnThrown); }

void DriftBottleThrow::ThrowOwn() {
    // The message carries no fields; that it is set under Key is all the others need.
    Sharing::SetMine(Key, Protos::SyncDriftBottleAct{});
    Begin(OwnPlayer());
}

static bool IsMan(const RoleBase& who) {
    auto body = who.ThisNode().GetBelow<VantaClient::CustomRoleController>();
    // Without a body or its creater the answer is no, and Begin takes the "w_" clip.
    return body && body->creater && body->creater->Gender == Gender::Man;
}

void DriftBottleThrow::Begin(const Ref<RoleBase>& who) {
    // who must not be null here, as it is used at once; after loading it is tested again.
    const std::string clip = IsMan(*who) ? "m_throwbottle" : "w_throwbottle";
    auto come = [=, still = StillFree()](const Shared<engine::Clip>& loaded) {
        // Loading takes time, so the own avatar throws only if it is still free. Others aren't
        // held to that.
        if (!loaded || !who || !who->animator || (who == OwnPlayer() && !still()))
            return;
        auto thrower = who->ThisNode().GetOrAdd<DriftBottleThrow>();
        // A new throw replaces one that is still running, so two routines never steer the same
        // avatar.
        thrower->StopRoutine(thrower->throwing_);
        thrower->throwing_ = thrower->StartRoutine(thrower->IEThrow(who, loaded));
    };
    // They throw whether or not the bottle's model came.
    auto bottle = [=](bool) { FetchClip(clip, come); };
    DownLoadController::GetInstance()->Download(Look, Callback<bool>(bottle), DownType::SceneDef,
                                                true);
}

// Out of the hand, and into the sea.
static void Fly(const RoleBase& who) {
    constexpr float Size = 0.1f, Far = 4.5f, Falls = 0.7f, Deep = 1.1f;
    auto hand = who.animator->Bone(engine::HumanBone::RightHand);
    auto bottle = hand ? ResourceManager::GetInstance()->LoadPrefabByBundle(Look) : Ref<Node>();
    if (!bottle)
        return;
    bottle->SetLocalScale(Vector3::One * Size);
    // Place and direction are fixed at the release, so the thrower may turn without bending the
    // flight.
    Vector3 from = hand->Position(), way = who.ThisNode().Forward() * Far;
    bottle->SetPosition(from);
    engine::StartTween(bottle, Flies,
                       [=](float part) {
                           // The bottle flies level at first and sinks during the last 0.7 of its
                           // 1.5 seconds. At part 0.5 this gives 1 - 0.75 / 0.7, below 0 and so
                           // held at 0; at part 1 it is 1, which is 4.5 ahead and 1.1 down. The
                           // sum needs the linear ease, as it takes part for time.
                           float fallen = std::max(0.f, 1 - (1 - part) * Flies / Falls);
                           bottle->SetPosition(from + way * part + Vector3::Down * (Deep * fallen));
                       })
        .SetEase(engine::Ease::Linear)
        .OnComplete([bottle] { Destroy(bottle); });
}

// The bottle leaves the hand at 0.8 seconds, the clip blends out at 1.5, and End comes at 2.3,
// when the flight of 1.5 seconds is over. The parameters are values because the routine outlives
// its caller.
Routine DriftBottleThrow::IEThrow(Ref<RoleBase> who, Shared<engine::Clip> clip) {
    constexpr float Leaves = 0.8f, Ends = 1.5f, Blend = 0.2f;
    constexpr const char* State = "reserved";
    if (who == OwnPlayer()) // the avatar stands still until End, or until the user walks
        PlayerController::GetInstance()->Take({this, &DriftBottleThrow::End});
    who->animator->SetClip(State, clip);
    who->animator->Play(State, 0, 0);
    co_await Seconds(Leaves);
    Fly(*who);
    co_await Seconds(Ends - Leaves);
    if (who->animator && who->animator->Now().clip == clip) // unless they have walked off
        who->animator->CrossFadeFor(
            Blend, who->animator->HasState(who->curClipname) ? who->curClipname : "idle");
    co_await Seconds(Flies - (Ends - Leaves));
    End();
}

void DriftBottleThrow::End() {
    // Names the same callback that Take was given. Disabled comes here too, so an avatar switched
    // off in mid-throw isn't left held.
    if (auto controller = PlayerController::GetInstance())
        controller->GiveBack({this, &DriftBottleThrow::End});
}
