/*
 * Joins an avatar with the game's record of somebody and plays that person's clips. Each play
 * method does the same three things: it plays through AnimatorManager, tells the room through
 * NetworkController with matching names, and puts the body back on its feet. Init and Clear frame
 * the time in which a subclass listens to events, guarded by reg and clear. Clear also destroys
 * the object, so nothing may use it afterwards.
 */
#include "player/playing/GamePlayer.h"

#include "avatar/body/CustomRoleController.h"
#include "engine/animation/Animator.h"
#include "player/Player.h"
#include "player/others/Ai.h"
#include "player/playing/AnimatorManager.h"
#include "server/NetworkController.h"

namespace Mox_HL {

DESCRIBE(GameUserData, Record, FIELDS(UserId, Sit, Status, offline, Score))
DESCRIBE(GamePlayerData, Record, FIELDS(gameUserData))
DESCRIBE(GamePlayer, Object)

GamePlayer::GamePlayer(const Ref<Player>& avatar, const Shared<GamePlayerData>& record)
    : mplayer(avatar), mplayerData(record) {
    Begin();
}
GamePlayer::GamePlayer(const Ref<Ai>& avatar, const Shared<GamePlayerData>& record)
    : mai(avatar), mplayerData(record) {
    Begin();
}

// Shared by both constructors. Avatar() is used without a test, so the avatar has to exist when
// this object is made.
void GamePlayer::Begin() {
    if (!Avatar()->CurShapeShift()) // in a disguise the body stays hidden
        HideModel(false);
    getAnimator = Avatar()->animator;
    manimatormanger = Create<AnimatorManager>(
        playergobj(), Callback<std::string>(this, &GamePlayer::OnClipEnd), "idle");
}

Ref<RoleBase> GamePlayer::Avatar() const {
    return mplayer ? Ref<RoleBase>(mplayer) : Ref<RoleBase>(mai);
}
Ref<Node> GamePlayer::playergobj() const {
    auto avatar = Avatar();
    return avatar ? Ref<Node>(&avatar->ThisNode()) : nullptr;
}

// -- Its life --------------------------------------------------------------------------------------------------------

void GamePlayer::PlayerInit() {
    Init();
    playing = true;
}

void GamePlayer::Init() {
    clear = false;
    // However often Init is called, OnRegEvent runs once until Clear has reset reg.
    if (!std::exchange(reg, true))
        OnRegEvent();
}

void GamePlayer::Clear() {
    if (std::exchange(clear, true))
        return;
    // The manager stops hearing clips first, but is destroyed only after OnClear and
    // OnDisRegEvent, so both can still reach it. OnDisRegEvent runs only if Init had registered
    // before.
    manimatormanger->Clear();
    OnClear();
    if (std::exchange(reg, false))
        OnDisRegEvent();
    Destroy(manimatormanger);
    Destroy(this);
}

void GamePlayer::HideModel(bool hide) {
    if (auto avatar = Avatar())
        avatar->HideModel(hide);
    if (mai) // nobody should run into somebody unseen
        mai->SetEnableCharacterController(!hide);
}

// Only opening does something here; a call with false leaves isdmm as it is.
void GamePlayer::ToState(bool open) {
    if (!open || !getAnimator)
        return;
    getAnimator->SetBool("isdmm", true);
    ToOrigin();
}

// -- Clips -----------------------------------------------------------------------------------------------------------

void GamePlayer::ToOrigin() const {
    if (!getAnimator)
        return;
    VantaClient::CustomRoleController::PutOnFeet(getAnimator->ThisNode());
}

void GamePlayer::PlayDefault() {
    manimatormanger->playclip("dmm_none", 1);
    // The first argument is the name of the AnimatorManager method called above, so the two have
    // to be changed together.
    NetworkController::GetInstance()->PushMoxPlayClip("playclip", "dmm_none", "", "", "");
    ToOrigin();
}

void GamePlayer::PlayMove(bool walk) {
    const char* clip = walk ? "walk" : "run";
    manimatormanger->playanimationclip(clip, "dmm_loop_next", 1);
    // The order differs from the call above: here the state comes before the clip.
    NetworkController::GetInstance()->PushMoxPlayClip("playanimationclip", "dmm_loop_next", clip,
                                                      "", "");
    ToOrigin();
}

void GamePlayer::PlayClip(DMMClip clip, bool loop, const Events& events, bool isidle) {
    Play(clip, loop, events, isidle, false);
}
void GamePlayer::CrossFadeClip(DMMClip clip, bool loop, const Events& events, bool isidle) {
    Play(clip, loop, events, isidle, true);
}
void GamePlayer::Play(DMMClip clip, bool loop, const Events& events, bool isidle, bool fades) {
    const std::string name(EnumName(clip));
    // isidle goes before loop. With both false, mox_jump_m plays in dmm_once_next; with only loop
    // true, in dmm_loop_next; with isidle true, in dmm_none.
    const char* motion = isidle ? "dmm_none" : loop ? "dmm_loop_next" : "dmm_once_next";
    if (fades)
        manimatormanger->crossanimationclip(name, motion, 0.15f, 1, events, "", isidle);
    else
        manimatormanger->playanimationclip(name, motion, 1, events, "", isidle);
    Json told = Json::Array();
    for (const auto& event : events)
        told.Append(engine::ToJson(*event));
    // Without events an empty text is sent and not an empty array. PlayClip(mox_jump_m, false, {},
    // false) sends playanimationclip, dmm_once_next, mox_jump_m, an empty text and 0.
    NetworkController::GetInstance()->PushMoxPlayClip(
        fades ? "crossanimationclip" : "playanimationclip", motion, name,
        events.empty() ? "" : told.Write(), isidle ? "1" : "0");
    ToOrigin();
}

} // namespace Mox_HL
