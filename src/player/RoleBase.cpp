/*
 * Drives an avatar's animator, builds the record of its place and pose for the others, passes its
 * movement on to `Child`, and plays instrument sounds. `curClipname` links the parts: starting a
 * clip by name sets it, GetSyncUserPosition sends it and PlayerFollow derives the clip of `Child`
 * from it. Created has to find the animator before Regist makes states with it; without one,
 * starting a clip by name and setting parameters do nothing.
 */
#include "player/RoleBase.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/tables/CfgManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/SoundSource.h"
#include "proto/clients.pb.h"

#include <algorithm>

DESCRIBE(RoleBase, SyncPositionBase)

using engine::SkinnedMeshRenderer, engine::SoundSource;

void RoleBase::Created() {
    animator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    if (animator)
        curruntimeAnimatorController = animator->Graph();
    else
        Log::Error("没有animator");
}

void RoleBase::Destroyed() {
    // Regist created these, and `states_` keeps them so that they can be destroyed here.
    for (const auto& state : states_)
        Destroy(state);
}

void RoleBase::SetEnableCharacterController(bool on) {
    if (auto body = Get<engine::CharacterController>())
        body->SetEnabled(on);
}

// -- What the others are told ------------------------------------------------------------------------

// To the millimetre, so that whoever stands still sends nothing.
static float Rounded(float value) { return std::round(value * 1000) / 1000; }

Protos::SyncUserPosition RoleBase::GetSyncUserPosition() {
    Protos::SyncUserPosition record;
    Vector3 position = ThisNode().Position();
    record.X = Rounded(position.x);
    // With `isUnderground` set, 1000 is taken off the height before it is sent: 1002.5 goes out as
    // 2.5.
    record.Y = Rounded(position.y - (isUnderground ? 1000.f : 0.f));
    record.Z = Rounded(position.z);
    record.RY = Rounded(ThisNode().Angles().y);
    record.Ani = curClipname;
    record.TrafficID = mTrafficSystemId;
    record.NormalFiveStateLayer = layer;
    record.NormalFiveStateWeight = weight;
    record.NormalRoleFiveAnimator = int(fiveLayerState_);
    // An id other than "0" adds the place relative to the parent node; for "0", LX, LY and LZ are
    // not filled in.
    if (mTrafficSystemId != "0") {
        Vector3 local = ThisNode().LocalPosition();
        record.LX = Rounded(local.x);
        record.LY = Rounded(local.y);
        record.LZ = Rounded(local.z);
    }
    return record;
}

// -- Animation -----------------------------------------------------------------------------------------

void RoleBase::Regist(animatorStateId id, bool iscanbreak, float speed) {
    states_.push_back(Create<AnimatorState>(animator, id, iscanbreak, speed));
    animatorstate.RegistState(states_.back());
}

Ref<AnimatorState> RoleBase::State(animatorStateId id) const {
    return animatorstate.GetState(int(id)).As<AnimatorState>();
}

void RoleBase::SwitchState(animatorStateId id, float blend) {
    // For `reserved` the name is left as it was, so that the others aren't told "reserved" in
    // place of a clip's name.
    if (id != animatorStateId::reserved)
        curClipname = EnumName(id);
    animatorstate.SwitchState(int(id), blend > 0, blend);
}

// Plays a clip by name, past the registered states. With SameClip::GoesOn the current clip runs on
// untouched; otherwise it begins anew. A blend of 0 cuts straight over.
void RoleBase::SwitchState(const std::string& clip, float blend, SameClip same) {
    if ((clip == curClipname && same == SameClip::GoesOn) || !animator)
        return;
    animatorstate.StopState(); // so that its last state can begin anew later
    if (blend > 0)
        animator->CrossFade(clip, blend);
    else
        animator->Play(clip);
    curClipname = clip;
}

bool RoleBase::RestsInLastPose() const {
    if (!animator)
        return false;
    const auto now = animator->Now();
    // A looping clip has no last pose to rest in, so it never counts.
    return now.clip && !now.loops && now.time >= 1;
}

void RoleBase::PlayInstead(const std::string& slot, const Shared<engine::Clip>& clip) {
    if (!animator)
        return;
    // Drops earlier replacements, so it has to come before SetClip. `curClipname` then takes the
    // clip's own name, not the slot's, and `clip` must not be null.
    animator->ResetClips();
    animator->SetClip(slot, clip);
    curClipname = clip->name;
}

void RoleBase::ChangeRideParameters(float value) { ChangeFloatParameters("rideIdle", value); }
void RoleBase::ChangeFloatParameters(const std::string& name, float value) {
    if (animator)
        animator->SetFloat(name, value);
}
void RoleBase::ChangeBoolParameters(const std::string& name, bool value) {
    if (animator)
        animator->SetBool(name, value);
}

void RoleBase::AddAnimationClipEvent(const std::string& clipName, const std::string& functionName,
                                     const std::string& arg, float value) {
    auto clip = animator ? animator->FindClip(clipName) : nullptr;
    if (!clip)
        return;
    // `value` is a share of the length: 0.5 in a clip of 2 seconds gives 1 second.
    float at = clip->Length() * value;
    // Avatars share their clips, so the event may be there already.
    if (std::ranges::any_of(clip->events, [&](const auto& event) {
            // Exact comparison of floats works here, as the same clip and `value` give the same
            // product. A second copy would make the call come twice.
            return event->call == functionName && event->argument == arg && event->at == at;
        }))
        return;
    auto event = Create<engine::ClipEvent>();
    event->at = at;
    event->call = functionName;
    event->argument = arg;
    clip->events.push_back(event);
}

float RoleBase::GetAnimationClipLength(const std::string& clipName) const {
    auto clip = animator ? animator->FindClip(clipName) : nullptr;
    return clip ? clip->Length() : 0;
}

void RoleBase::SetMeshRendererEnable(bool on) {
    // While something is in `hidden_`, the call is dropped, whether on or off, and not remembered
    // here for later.
    if (!hidden_.empty())
        return;
    for (const auto& renderer : ThisNode().GetAllBelow<SkinnedMeshRenderer>(Inactive::Include))
        renderer->SetEnabled(on);
}

// -- Two people who move as one --------------------------------------------------------------------------

void RoleBase::OpenWalkLayer(int newLayer, float newWeight) {
    // Remembered for GetSyncUserPosition and for `Child`; OpenWalkLayer2 only sets the animator.
    layer = newLayer;
    weight = newWeight;
    OpenWalkLayer2(newLayer, newWeight);
}
void RoleBase::OpenWalkLayer2(int newLayer, float newWeight) {
    if (animator && newLayer > 0) // 0 stands for "not told", since that layer is the body itself
        animator->SetLayerWeight(newLayer, newWeight);
}

void RoleBase::WalkState(RoleAnimatorStateFiveLayer state) {
    // Stores and compares in one step, so a repeated state touches no parameters. WalkState2 acts
    // on jump alone; other states change just the stored value.
    if (std::exchange(fiveLayerState_, state) != state)
        WalkState2(state);
}
void RoleBase::WalkState2(RoleAnimatorStateFiveLayer state) {
    if (state != RoleAnimatorStateFiveLayer::jump)
        return;
    ChangeBoolParameters("normalWalk", false);
    ChangeBoolParameters("normalRun", false);
    ChangeBoolParameters("normalJump", true);
}

void RoleBase::WalkStateisFollow() {
    if (!isSyncFollow || !Child)
        return;
    // These versions store the values in `Child`, so its own record carries them too.
    Child->WalkState(fiveLayerState_);
    Child->OpenWalkLayer(layer, weight);
}
void RoleBase::JumpStateisFollow(bool) {
    if (isSyncFollow && Child && Child->GetType().ShortName() == "Ai")
        Child->OpenWalkLayer(5, 0);
}
void RoleBase::JumpStateisFollow2(float newWeight) {
    if (Child)
        Child->OpenWalkLayer(5, newWeight);
}

void RoleBase::PlayerFollow() {
    if (!Child)
        return;
    if (isSyncFollow) {
        // WalkState2 and OpenWalkLayer2 leave the stored values of `Child` alone, and a jump sets
        // its parameters again at each call.
        Child->WalkState2(fiveLayerState_);
        Child->OpenWalkLayer2(layer, weight);
    }
    // "WalkFront" would become "WalkBack"; a name without "Front" is used as it is.
    Child->SwitchState(engine::Replace(curClipname, "Front", "Back"));
}

// -- Instruments -----------------------------------------------------------------------------------------

// One for each sound, since those of an instrument ring on together.
Ref<SoundSource> RoleBase::GetAudioScource() {
    auto source = Create<Node>("sound", &ThisNode())->Add<SoundSource>();
    source->space = 1;
    source->rolloff = engine::Rolloff::Linear;
    // The node goes with its sound; otherwise every sound played would leave one below the avatar.
    source->finished.Add({source, [node = Ref<Node>(&source->ThisNode())] { Destroy(node); }});
    return source;
}

void RoleBase::PlayYueQiMusic(int musicId) {
    auto row = CfgManager::Instance().dic_vantor_yueqi_music.Get(ToText(musicId));
    if (!row)
        return;
    // Holds a copy of the entry, as `row` only points into the table and this runs when the
    // download answers. If the file isn't there, no source is made and nothing sounds.
    auto play = [this, music = *row](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(music->music_url)
                            : Ref<engine::SoundClip>();
        if (!clip)
            return;
        auto source = GetAudioScource();
        source->farthest = engine::ToFloat(music->maxdis);
        source->volume = engine::ToFloat(music->music_volume);
        source->SetClip(clip);
        source->Play();
    };
    DownLoadController::GetInstance()->AlAudioDown((*row)->music_url, {this, play}, true,
                                                   DownType::Music);
}
