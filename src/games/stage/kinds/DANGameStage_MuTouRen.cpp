/*
 * Plays a doll that turns round by messages from the server, and asks for the user to be out if
 * they move while she watches. Turn, Sweep and the input handlers share isWatching_, which is true
 * only between the end of her turn towards the players and the start of the next turn. Being out
 * is only asked for here; OnPlayerOut shows it, with a shot, a fall and a pop. InitRoleCont has to
 * find her head before any turn can happen.
 */
#include "games/stage/kinds/DANGameStage_MuTouRen.h"

#include "assets/download/DownLoadController.h"
#include "components/rules/TagComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Tween.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/others/Ai.h"
#include "player/others/FreePlace.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"

namespace Mox_HL {

DESCRIBE(DANGameStage_MuTouRen, DANGameStage)

constexpr const char *Shot = "qiangjiyinxiao", *Pop = "explosions_explosionroundfire",
                     *Falls = "au_die_opt";
constexpr float Turning = 0.5f; // seconds

void DANGameStage_MuTouRen::Listen(bool on) {
    DANGameStage::Listen(on);
    Hearing change(this, on);
    change(EventType::MTR_EStageNpcLookBackPush, &DANGameStage_MuTouRen::MTR_EStageNpcLookBackPush);
    change(MessageTypes::movehandle, &DANGameStage_MuTouRen::movehandleInput);
    change(MessageTypes::jumphandle, &DANGameStage_MuTouRen::jumphandle);
}

// Loads in advance what shows that somebody is out.
void DANGameStage_MuTouRen::OnLoadStage() {
    DownLoadController::GetInstance()->Download(Pop, {}, DownType::Fx, true);
    DownLoadController::GetInstance()->AlAudioDown(Shot, {}, true, DownType::Music);
    AniController::GetInstance()->GetAinRes(Falls, {});
}

void DANGameStage_MuTouRen::OnStageStart() {
    DANGameStage::OnStageStart();
    InitRoleCont();
}

// -- The doll ----------------------------------------------------------------------------------------------------------

void DANGameStage_MuTouRen::InitRoleCont() {
    auto doll = Tagged("xiaonvhai");
    mMuTouRenTou = doll.empty() ? nullptr : doll[0]->ThisNode().FindDeep("youyunvhai_tou");
    if (!mMuTouRenTou)
        return;
    // Taken before she first moves, because Turn and Sweep reckon every angle from it and so do
    // not drift.
    mMuTouRenTouAngle = mMuTouRenTou->Angles();
    SetMuTouRenTouLight(false);
}

// What stands below her head, but for the mesh of the head itself.
void DANGameStage_MuTouRen::SetMuTouRenTouLight(bool on) {
    for (Node* light : mMuTouRenTou->Children())
        if (!light->Get<engine::Renderer>())
            light->SetActive(on);
}

void DANGameStage_MuTouRen::MTR_EStageNpcLookBackPush(const Protos::EStageNpcLookBackPush& push) {
    enum { Watches = 1, LooksAway };
    // Other values are ignored, and so is any message while there is no head.
    if (mMuTouRenTou && (push.LookBack == Watches || push.LookBack == LooksAway))
        Turn(push.LookBack == Watches);
}

// The next turn cuts this one short, and what was to follow it.
void DANGameStage_MuTouRen::Turn(bool towardsPlayers) {
    // Off during both turns, so nobody is caught while her head is still moving.
    isWatching_ = false;
    // Also stops the sweeping, which would otherwise go on for ever and pull against the new turn.
    engine::KillTweens(mMuTouRenTou);
    auto turned = [=, this] {
        isWatching_ = towardsPlayers;
        if (!towardsPlayers)
            return;
        HEventMain::Send(EventType::MTR_NpcLookBackPush, 1);
        SetMuTouRenTouLight(true);
        Sweep(true);
        // A stick that is simply held may send nothing new, so its last position is judged once as
        // soon as she watches.
        movehandleInput(mMoveHand.x, mMoveHand.y);
    };
    if (!towardsPlayers) {
        // Sent when she begins to turn away, whereas 1 is sent only when she has fully turned to
        // the players.
        HEventMain::Send(EventType::MTR_NpcLookBackPush, 2);
        SetMuTouRenTouLight(false);
    }
    // If she rests at 90 degrees, she watches at 270 and goes back to 90.
    Vector3 to = mMuTouRenTouAngle + Vector3{0, towardsPlayers ? 180.f : 0.f, 0};
    engine::TurnTo(mMuTouRenTou, Quaternion::FromAngles(to), Turning).OnComplete({this, turned});
}

void DANGameStage_MuTouRen::Sweep(bool left) {
    constexpr float Aside = 30, Time = 1;
    // From a rest at 0 she swings between 210 and 150, a second each way. Each swing starts the
    // opposite one when it ends, until KillTweens breaks the chain. She goes on watching all the
    // while.
    Vector3 to = mMuTouRenTouAngle + Vector3{0, 180 + (left ? Aside : -Aside), 0};
    engine::TurnTo(mMuTouRenTou, Quaternion::FromAngles(to), Time).OnComplete({this, [=, this] {
                                                                                   Sweep(!left);
                                                                               }});
}

// -- Who is caught -------------------------------------------------------------------------------------------------------

void DANGameStage_MuTouRen::movehandleInput(float x, float y) {
    // Kept even while she looks away, since Turn reads it later.
    mMoveHand = {x, y};
    if (isWatching_ && (x != 0 || y != 0))
        AskToBeOut();
}
void DANGameStage_MuTouRen::jumphandle() {
    // Only a jump made while she watches counts; unlike the stick, an earlier one is not
    // remembered.
    if (isWatching_)
        AskToBeOut();
}

void DANGameStage_MuTouRen::OnTriggerEventComponent(const TriggerEventComponentData& data,
                                                    bool isenter, bool) {
    if (isenter && data.eventkey == "Winpoint")
        AskToCross();
}

// Who is through stays on the line, where there is room: others have to reach it, too.
void DANGameStage_MuTouRen::OnStageCross() {
    DANGameStage::OnStageCross();
    auto player = PlayerController::GetInstance();
    player->SetRolePosition(FreePlace::At(player->GetRolePosition()));
}
void DANGameStage_MuTouRen::OnPlayerCrossed(const std::string& userId) {
    auto player = playermanager->Find(userId);
    // Switched off so that those who are through do not block the line for the rest.
    if (player && player->mai)
        player->mai->SetEnableCharacterController(false);
}

// Called for everybody, the user included.
void DANGameStage_MuTouRen::OnPlayerOut(const std::string& userId) {
    HEventMain::Send(EventType::MTR_PlaySound, std::string(Shot));
    // Somebody who is not found here cannot fall, so they are hidden straight away.
    if (auto player = playermanager->Find(userId))
        Fall(player);
    else
        HidePlayer(userId);
}

void DANGameStage_MuTouRen::Fall(const Ref<GamePlayer>& player) {
    auto came = [=, this](const Shared<engine::Clip>& clip) {
        // Looked up only now: the clip may come late, when the player or the avatar is gone.
        auto avatar = player ? player->Avatar() : nullptr;
        if (!avatar)
            return;
        // With mplayer the clip is played directly and holds its last pose; otherwise the fall
        // goes by its name through mai.
        if (clip && player->mplayer)
            player->mplayer->PlayReserved(clip, ClipEnd::Stays);
        else if (clip)
            player->mai->SetSyncAniState(Falls);
        auto vanish = [player] {
            // Asked for again, because the avatar may have gone while the clip was playing.
            if (auto fallen = player->Avatar())
                fallen->PlayEffect(Pop, 2, {0, 0.5f, 0});
            player->HideModel(true);
        };
        // Without a clip the player vanishes with no fall before it. The wait belongs to this
        // stage, which is how OnStageOver can end it.
        engine::CallLater(this, clip ? clip->length : 0, {player, vanish});
    };
    AniController::GetInstance()->GetAinRes(Falls, {this, came});
}

// Ends falls and the doll's turns: all stand side by side now, and nobody is warned any more.
void DANGameStage_MuTouRen::OnStageOver() {
    DANGameStage::OnStageOver();
    // Falls hang on the stage and turns on the head, so each needs a call of its own.
    engine::KillTweens(this);
    if (mMuTouRenTou)
        engine::KillTweens(mMuTouRenTou);
}

} // namespace Mox_HL
