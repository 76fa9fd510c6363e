/*
 * Turns steering, jumps and landings of the avatar into speeds, forces and flags, and picks the
 * clips that go with them. SetInput and StopMove store the movement first and then choose a clip
 * by water, tool and pace, but none while isjump is set. Jump goes through Begin and
 * JundgerJump(true). JundgerJump(false) is the landing, which leads back to moving or, through
 * JumpToGroundStand, to rest. ActionCom chooses the clip anew from the stored state whenever
 * something else has ended.
 */
#include "player/Player.h"

#include "avatar/body/CustomRoleController.h"
#include "config/account/MainAccountData.h"
#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/AnimatorEditorEvent.h"
#include "player/CameraController.h"
#include "player/PlayerAudioMgr.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(Player, RoleBase)

using enum animatorStateId;
using engine::CharacterController;

static const DataController::Arguments& Settings() { return *DataController::CustomArg; }

// -- Its life ------------------------------------------------------------------------------------------

void Player::Created() {
    RoleBase::Created();
    _CharacterController = ThisNode().Get<CharacterController>();
    ThisNode().GetOrAdd<PlayerSet>();
    if (MainAccountData::Instance())
        keyvalue = OwnId();
    roleController = ThisNode().GetBelow<VantaClient::CustomRoleController>();
}

void Player::FirstRun() {
    if (animator)
        animator->ThisNode().GetOrAdd<AnimatorEditorEvent>();
    _rotateoffset = Settings().RotateOffset;
    RegistState();
    for (const char* clip : {"run", "walk"})
        for (float at : {0.f, 0.5f}) // the end of one round is the start of the next
            AddAnimationClipEvent(clip, "FootLanding", "", at);
    for (const char* clip : {"swrun", "swidle"})
        AddAnimationClipEvent(clip, "Swimming", "", 0);
    if (isjump) // called again for each new body, which may come in the middle of a jump
        SwitchState(jump);
    else
        ActionCom();
}

void Player::Enabled() {
    CameraController::GetInstance()->SwitchPlayerSet(true);
    isOnGround = false; // so that it feels the ground anew: a slide may have ended in the water
}
void Player::Disabled() {
    CameraController::GetInstance()->SwitchPlayerSet(false);
    SetWater(Water::None); // the next place would still sound like under water
}

void Player::RegistState() {
    for (auto id : {idle, swidle})
        Regist(id, true);
    for (auto id : {swrun, jump, jumpfallnor, jumpfallhigh})
        Regist(id);
    Regist(run, false, Settings().RunAniSpeed);
    Regist(walk, false, Settings().WalkAniSpeed);
    Regist(reserved, true);
    for (auto id : {flyhand, songDefault1, songDefault2, songDefault3, songDefault4, downswim,
                    downswimstand, swimstandtoswim, swimtoswimstand, huati})
        Regist(id);
}

// -- Steering --------------------------------------------------------------------------------------------

void Player::SetInputNoAction(float x, float z, bool iswalk) {
    dir = {x, 0, z};
    walks_ = iswalk;
    float pace = iswalk ? Settings().WalkMoveSpeed : Settings().RunMoveSpeed;
    // The tool's factor applies to the extra speed as well: a pace of 4, 1 extra and a factor of
    // 1.5 make 7.5.
    _movetargetspeed = (pace + _extracomponentspeed) * moveToolSpeed;
    iscontromoveing = true;
}

void Player::SetInput(float x, float z, bool iswalk) {
    SetInputNoAction(x, z, iswalk);
    // The new direction counts in the air too, but the clip waits for the landing.
    if (isjump)
        return;
    // Diving goes before swimming, and both before the tool. From hovering under water there is a
    // clip of its own into the stroke.
    if (isSwimUpDown)
        SwitchState(CurState() == downswimstand ? swimstandtoswim : downswim, Softly);
    else if (isswimming)
        SwitchState(swrun, Softly);
    else if (BagToolCtr::GetInstance()->NeedChangeAni())
        ToBagToolAni(iswalk);
    else
        ToMoveAni(iswalk);
}

void Player::StopMoveNoAciton() {
    // Repeated calls end here, so the room hears of a stop once.
    if (!iscontromoveing)
        return;
    Watcher::Dispatch(MessageTypes::PlayerMoveVelocity, Vector3());
    iscontromoveing = false;
}

void Player::StopMove() {
    // Asked here as well, since StopMoveNoAciton clears the flag and doesn't say whether it had
    // been set.
    if (!iscontromoveing)
        return;
    StopMoveNoAciton();
    if (isjump)
        return;
    if (isSwimUpDown)
        SwitchState(swimtoswimstand, Softly);
    else if (isswimming)
        SwitchState(swidle, Softly);
    else if (BagToolCtr::GetInstance()->NeedChangeAni())
        BagToolIdle();
    else
        ToStandAni();
}

void Player::AddSpeed(float speed) { _extracomponentspeed = speed; }
void Player::SetPlayerRot(bool can) { iscontroroting = can; }
void Player::SetEnableCharacterController(bool on) {
    _movespeed = 0;
    isOnGround = false; // so that it feels the ground anew
    RoleBase::SetEnableCharacterController(on);
}
bool Player::HasBody() const { return _CharacterController && _CharacterController->IsEnabled(); }

// A second call before the arrival replaces target and callback, and the first callback is then
// not called.
void Player::AutoMove(Vector3 target, const Callback<>& callback) {
    movetarget = target;
    automove = callback;
    SetEnableCharacterController(false);
    SwitchState(walk);
}

void Player::StopAutoMove() {
    // Both are cleared before the callback runs. So a target found afterwards is a new one, and a
    // callback that calls StopAutoMove isn't run twice.
    movetarget.reset();
    if (auto then = std::exchange(automove, {})) {
        then();
        if (!movetarget) // the callback may let it walk on
            Stand();
    }
}

// -- Forces ------------------------------------------------------------------------------------------------

void Player::AddForce(Vector3 add) { force += add * 10; }
void Player::SetContinueForce(Vector3 newForce) { continueForce = newForce; }
// Takes the speed up or down as well, so a fall begins anew from zero.
void Player::ClearAllForce() {
    velocity.y = 0;
    force = {};
    continueForce = {};
}

// -- Jumping -----------------------------------------------------------------------------------------------

void Player::Begin(float speed, bool noAction) {
    PlayerAudioMgr::instance()->PlayAudio("Audio/jump", "jump");
    // Height grows with the square of the speed, so a tool's factor of 2 doubles the height: 30
    // gives a speed of about 5.5, 60 about 7.7. A negative product would have no root.
    velocity.y = std::sqrt(std::max(speed * jumpToolSpeed, 0.f));
    isNoAction = noAction || noActions_;
}

void Player::TellPlatform() {
    if (JumpComponent)
        Watcher::Dispatch(MessageTypes::jumponplatform, Ref<Player>(this));
}

void Player::Jump() {
    if (isjump || water_ == Water::Under)
        return;
    // Comes before JundgerJump, which reads isNoAction to decide about the clip.
    Begin(jumpSpeed, false);
    JundgerJump(true);
    TellPlatform();
}

// Sets isjump by itself instead of through JundgerJump, so no height is noted and no jump clip is
// chosen here. The landing sends jumponDown in place of a clip.
void Player::JumpNoAction() {
    if (isjump)
        return;
    Begin(jumpSpeed, true);
    isjump = true;
    TellPlatform();
    WalkState(RoleAnimatorStateFiveLayer::jump);
    WalkStateisFollow();
}

void Player::JumpByForce(Vector3 push) {
    if (velocity.y > 0)
        return;
    ClearAllForce();
    // Ends a jump that is still falling. Otherwise JundgerJump(true) would see no change, and the
    // height of the old start would remain.
    JundgerJump(false);
    isOnGround = true;
    // The push scales the usual jump: 2 upwards gives the root of 60. The force is set after
    // ClearAllForce, which would wipe it.
    Begin(push.y * jumpSpeed, false);
    force = push * 10;
    JundgerJump(true);
    TellPlatform();
}

// Chooses no clip, so the jump's pose stays until the caller has ActionCom or another clip follow.
void Player::EndJump() {
    isjump = false;
    isNoAction = noActions_;
    startP.reset(); // without a height of the jump, landing plays no clip
    ClearAllForce();
}

void Player::JundgerJump(bool isstart) {
    // Only a change counts; a repeated call neither restarts the clip nor moves startP.
    if (isjump == isstart)
        return;
    isjump = isstart;
    if (isstart) {
        startP = ThisNode().Position().y;
        if (!isNoAction)
            SwitchState(jump);
        return;
    }
    Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::PlayLandDown);
    // Reads the setting of this jump and puts the lasting one back, so a single silent jump
    // doesn't silence the next.
    if (std::exchange(isNoAction, noActions_))
        Watcher::Dispatch(MessageTypes::jumponDown, Ref<Player>(this));
    else if (BagToolCtr::GetInstance()->NeedChangeAni())
        iscontromoveing ? ToBagToolAni(true) : BagToolIdle();
    else if (iscontromoveing)
        SwitchState(run, 0.2f);
    else
        JumpToGroundStand();
}

void Player::JumpToGroundStand() {
    // From 5 down to 3 is 2, a high fall; landing above the start gives a negative number and the
    // normal clip.
    float fallen = startP ? *startP - ThisNode().Position().y : 0;
    Rest(fallen >= 1.7f ? jumpfallhigh : jumpfallnor, Softly);
    startP.reset();
    // An earlier landing may still be waiting and would cut into this one. With songs, Rest has
    // picked a song, which is not to be ended by IELand.
    StopRoutine(landing_);
    if (actionIdle == ActionIdleExecute::Default)
        landing_ = StartRoutine(IELand(curClipname));
}

// After a landing it stands, instead of keeping the last pose of that clip.
Routine Player::IELand(std::string clip) {
    co_await Seconds(GetAnimationClipLength(clip));
    // Something else may have begun during the wait. It stands up only if both the noted name and
    // the animator still show the landing.
    if (curClipname == clip && animator && animator->Now().state == clip)
        Stand(0.2f);
}

// -- How it looks --------------------------------------------------------------------------------------------

void Player::ToMoveAni(bool iswalk) {
    const auto& settings = Settings();
    animatorStateId now = CurState(), next = iswalk ? walk : run;
    // Steering calls this again and again; the same clip must not start over.
    if (now == next)
        return;
    float blend = 0.1f;
    if (now == idle)
        blend = iswalk ? settings.IdleToWalkBlend : settings.IdleToRunBlend;
    else if (now == walk)
        blend = settings.WalkToRunBlend;
    else if (now == run)
        blend = settings.RunToWalkBlend;
    SwitchState(next, blend);
}

void Player::Rest(animatorStateId idle, float blend) {
    if (actionIdle == ActionIdleExecute::Song) {
        // Checked before use, as the list is public and may have become shorter. With three songs
        // the indices go 0, 1, 2, 0. In this mode the list needs at least one entry.
        if (SongIdelIndex >= int(songIdel.size()))
            SongIdelIndex = 0;
        idle = songIdel[SongIdelIndex++];
    }
    SwitchState(idle, blend);
}
void Player::Stand(float blend) {
    // While something else holds the body, the water flags don't decide, and it rests as on land.
    if (HasBody() && isSwimUpDown)
        SwitchState(downswimstand, blend);
    else if (HasBody() && isswimming)
        SwitchState(swidle, blend);
    else
        Rest(idle, blend);
}

void Player::ToStandAni() {
    if (CurState() == run)
        Stand(Settings().RunToIdleBlend);
    else if (CurState() == walk)
        Stand(Settings().WalkToIdleBlend);
    else
        Stand(Softly);
}

void Player::EndClip() {
    // A jump and the water keep their own clips, and idle would only start again.
    if (!isjump && !isInWater && curClipname != "idle")
        ToStandAni();
}

void Player::ActionCom() {
    if (iscontromoveing) // the stick may be held by now
        SetInput(dir.x, dir.z, walks_);
    else
        Stand();
}

void Player::Dance() {
    if (!iscontromoveing && !isjump)
        SwitchState(dance);
}

void Player::ToBagToolAni(bool iswalk) {
    auto tools = BagToolCtr::GetInstance();
    auto clip = iswalk ? tools->WalkClip() : tools->RunClip();
    if (!clip) // this tool has no walk of its own
        return ToMoveAni(iswalk);
    if (clip->name == curClipname)
        return;
    PlayerController::GetInstance()->PlayerReserved(clip);
    ChangeRideParameters(2);
}
void Player::BagToolIdle() {
    auto clip = BagToolCtr::GetInstance()->IdleClip();
    if (!clip)
        return ToStandAni();
    if (clip->name == curClipname)
        return;
    PlayerController::GetInstance()->PlayerReserved(clip);
    ChangeRideParameters(2);
}

// Plays a copy with an event at its end, as other avatars play the same clip without it.
void Player::PlayReserved(const Shared<engine::Clip>& clip, ClipEnd then) {
    if (!clip)
        return Log::Warning("clip null...........");
    // The same clip goes on undisturbed, unless it has come to rest in its last pose: then it may
    // play again.
    if (clip->name == curClipname && !RestsInLastPose())
        return;
    auto own = Create<engine::Clip>(*clip);
    // Looping clips and those that are to stay get no such event. The copy's own list of events is
    // replaced, while the shared clip keeps its list.
    if (clip->loop == engine::ClipLoop::Once && then == ClipEnd::Stands) {
        auto end = Create<engine::ClipEvent>();
        end->at = clip->Length();
        end->call = "ActionCom";
        end->value = Ref<RoleBase>(this);
        own->events = {end};
    }
    // The clip has to be in its slot before the switch to that state.
    PlayInstead("reserved", own);
    SwitchState(reserved, Softly);
}

void Player::PlayReservedLoop(const Shared<engine::Clip>& clip) {
    if (!clip)
        return Log::Warning("clip null...........");
    if (clip->name == curClipname)
        return;
    // Borrows the slot of swidle, so the state runs under that name with another clip.
    PlayInstead("swidle", clip);
    animatorstate.SwitchState(int(swidle), true, 0.1f);
}

void Player::SetDefAni(AniDefType aniDefType) {
    // Just the three states on land; swimming, jumps and reserved clips keep theirs.
    for (auto id : {idle, walk, run})
        State(id)->SetAniDefType(aniDefType);
}
