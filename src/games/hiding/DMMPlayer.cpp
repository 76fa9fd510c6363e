/*
 * Moves the user's avatar through standing, going and striking while the game has control of it,
 * and gives it back afterwards. ReadyBehavior adds the state manager, which hands the player to
 * each state it makes; the states then choose clips by the player's side. A strike asks the game
 * for a hit partway through its clip and returns to standing by itself. EndBehavior empties the
 * state manager reference, which other code here takes as the sign that the game no longer moves
 * the avatar.
 */
#include "games/hiding/DMMPlayer.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "player/PlayerController.h"
#include "player/hud/CheckShapeShiftTool.h"
#include "player/playing/AnimatorManager.h"

#include <algorithm>

using DMMGame::DMMPlayer, Mox_HL::DMMClip;

constexpr DMMClip Strike = DMMClip::mox_attach_w; // of men and women

static Ref<DMMPlayer> Of(const Mox_HL::MoxState& state) { return state.caller.As<DMMPlayer>(); }

// mox_stickrun_w
static DMMClip WithBat(const char* move) {
    // The ending follows the user's own mould, not that of the player passed around here. Each
    // move used with it needs a clip in DMMClip for both endings, since value() has nothing to
    // give for an unknown name.
    const char* body = MainAccountData::Instance()->userMould->mould_gender == 1 ? "w" : "m";
    return ParseEnum<DMMClip>(Format("mox_stick{0}_{1}", move, body)).value();
}

namespace Mox_HL {

DESCRIBE(DMMBehaviorManager, MoxStateManager)
DESCRIBE(DMM_Beh_Idle, MoxState)
DESCRIBE(DMM_Beh_ControlMove, MoxState)
DESCRIBE(DMM_Beh_Attack, MoxState)

void DMMBehaviorManager::BehaviorInit(const Ref<GamePlayer>& player) {
    // Comes before Init, because OnMade copies it into each new state as the caller, and the
    // states find their player through that.
    mplayer = player;
    Init(MoxStateType::DMM_Beh_);
}

// -- Standing --------------------------------------------------------------------------------------------------------

void DMM_Beh_Idle::Enter(const Any& args) {
    MoxState::Enter(args);
    m_state = State::Idle;
    auto player = Of(*this);
    if (player->IsSeeker())
        player->CrossFadeClip(WithBat("idle"), true, {}, false);
    else
        player->PlayDefault();
}

// -- Going -----------------------------------------------------------------------------------------------------------

void DMM_Beh_ControlMove::Enter(const Any& args) {
    MoxState::Enter(args);
    m_state = State::ControlMove;
}
void DMM_Beh_ControlMove::Out() {
    MoxState::Out();
    // The avatar may be gone by the time the state is left, so it is asked for again.
    if (auto avatar = OwnPlayer())
        avatar->StopMoveNoAciton();
}

void DMM_Beh_ControlMove::RegEvent() {
    HEventMain::Register<Vector2>(EventType::PlayerControlMove,
                                  {this, &DMM_Beh_ControlMove::OnPlayerMove});
}
void DMM_Beh_ControlMove::UnRegEvent() {
    HEventMain::UnRegister<Vector2>(EventType::PlayerControlMove,
                                    {this, &DMM_Beh_ControlMove::OnPlayerMove});
}

void DMM_Beh_ControlMove::OnPlayerMove(const Vector2& stick) {
    // Compared with the squared length, so running starts at a stick length of about 0.95: (0.6,
    // 0.6) gives 0.72 and walks, (0.8, 0.6) gives 1.0 and runs.
    constexpr float Fast = 0.9f; // squared
    movevector = stick;
    const bool walks = stick.LengthSquared() < Fast;
    // The stick is stored above this check, so a change of direction still counts when the pace
    // stays the same. An empty iswalk equals neither pace, so the first event gets past and plays
    // a clip.
    if (std::exchange(iswalk, walks) == walks) // the room needn't hear it in each frame
        return;
    auto player = Of(*this);
    if (player->IsSeeker())
        player->PlayClip(WithBat(walks ? "walk" : "run"), true, {}, false);
    else
        player->PlayMove(walks);
}

void DMM_Beh_ControlMove::PerFrame() {
    auto avatar = OwnPlayer();
    // Without a first stick event there is no direction to go in yet.
    if (!avatar || !iswalk)
        return;
    // Worked out anew in each frame from the last stick, so a thumb that rests keeps the avatar
    // going.
    Vector3 way = PlayerController::GetInstance()->WayOf(movevector);
    avatar->SetInputNoAction(way.x, way.z, *iswalk);
}

// -- Striking --------------------------------------------------------------------------------------------------------

void DMM_Beh_Attack::Enter(const Any& args) {
    constexpr float WithoutClip = 0.5f;
    MoxState::Enter(args);
    m_state = State::Attack;
    auto player = Of(*this);
    player->CrossFadeClip(Strike, false, {}, false);
    const auto clip = player->Clips()->FindClip(std::string(EnumName(Strike)));
    // Without the clip the strike still runs its course over half a second, so the state can't get
    // stuck.
    StartRoutine(ICheckAttack(clip ? clip->Length() : WithoutClip));
}

void DMM_Beh_Attack::RegEvent() {
    Watcher::On(MoxEventType::OnMoxClipEnd, {this, &DMM_Beh_Attack::OnClipEnd});
}
void DMM_Beh_Attack::UnRegEvent() {
    Watcher::Off(MoxEventType::OnMoxClipEnd, {this, &DMM_Beh_Attack::OnClipEnd});
}

Routine DMM_Beh_Attack::ICheckAttack(float length) {
    constexpr float Meets = 0.35f; // of the clip
    // For a clip of 1 second the game is asked after 0.35 seconds, and the strike ends 0.65
    // seconds later at the latest.
    co_await Seconds(Meets * length);
    if (auto game = DMMGameMain::Instance())
        game->PlayerAttack();
    co_await Seconds((1 - Meets) * length); // another move may keep the clip from saying so
    OnClipEnd(std::string(EnumName(Strike)));
}

// Reached by the clip's own end or by the routine, whichever is first. Ends of other clips are
// ignored by name, and after EndBehavior there is no state manager left to change.
void DMM_Beh_Attack::OnClipEnd(const std::string& clip) {
    auto player = Of(*this);
    if (clip == EnumName(Strike) && player && player->statemanager)
        player->statemanager->ChangeState(State::Idle);
}

} // namespace Mox_HL

namespace DMMGame {

DESCRIBE(DMMPlayer, Mox_HL::GamePlayer)

static void TakeClips(const DMMPlayer& player) {
    // The dictionary may still be empty here; DMM_Init hands the clips to players who exist
    // already once loading is done.
    if (auto game = DMMGameMain::Instance())
        player.Clips()->AddClips(game->clipdic);
}
DMMPlayer::DMMPlayer(const Ref<Player>& avatar, const Shared<Mox_HL::GamePlayerData>& record)
    : GamePlayer(avatar, record) {
    TakeClips(*this);
}
DMMPlayer::DMMPlayer(const Ref<Ai>& avatar, const Shared<Mox_HL::GamePlayerData>& record)
    : GamePlayer(avatar, record) {
    TakeClips(*this);
}

Shared<DMMGameUserData> DMMPlayer::User() const {
    return mplayerData->gameUserData.As<DMMGameUserData>();
}
// Needs the player's record to hold a DMMGameUserData, as nothing is checked here.
bool DMMPlayer::IsSeeker() const { return User()->Identity == Seeker; }

void DMMPlayer::ToState(bool open) {
    GamePlayer::ToState(open);
    if (!open && getAnimator)
        getAnimator->SetBool("isdmm", false);
}

void DMMPlayer::ReadyBehavior() {
    // A second call does nothing while the first is in force.
    if (statemanager || !mplayer)
        return;
    ToState(true);
    mplayer->SetNoActions(true);
    statemanager = playergobj()->Add<Mox_HL::DMMBehaviorManager>();
    // The manager is stored before this and before TakeBat, whose callback looks for it.
    statemanager->BehaviorInit(this);
    if (IsSeeker())
        TakeBat();
    else
        shapeshifttool = playergobj()->Add<CheckShapeShiftTool>();
}

constexpr const char* Bat = "hand_toy_baseballbat-3_12_2";

void DMMPlayer::TakeBat() {
    auto take = [this](bool isThere) {
        // The download may finish after the game has let go of the avatar; then no bat is put into
        // the hand.
        if (isThere && statemanager)
            mplayer->SetGobjToNode(Bat, "Hand_R|-0.076,0.053,0.014|0,40,0|1,1,1");
    };
    DownLoadController::GetInstance()->Download(Bat, {this, take}, DownType::SceneDef, true);
}

void DMMPlayer::EndBehavior() {
    // Both members are emptied before anything is cleared, so whatever runs during the clearing
    // already finds the game's control ended, and a second call has nothing to undo.
    if (auto tool = std::exchange(shapeshifttool, {}))
        tool->Clear();
    auto states = std::exchange(statemanager, {});
    if (!states || !mplayer)
        return;
    // The states go first, so that none of them steers the avatar while it is being restored.
    // Standing comes last, after the avatar's own actions are allowed again.
    states->Clear();
    mplayer->ClearNodeGobj(Bat);
    mplayer->StopMoveNoAciton();
    mplayer->SetNoActions(false);
    ToState(false);
    mplayer->ToStandAni();
}

void DMMPlayer::OnClear() {
    GamePlayer::OnClear();
    EndBehavior();
}

} // namespace DMMGame
