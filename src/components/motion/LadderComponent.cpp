#include "components/motion/LadderComponent.h"

#include "components/CLoadComponent.h"
#include "components/animation/AnimatorControl.h"
#include "components/framework/PlayerComponentControl.h"
#include "components/icons/ScreenUIIconSet.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Tween.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(LadderComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(LadderComponentData, ComponentData, FIELDS(startpos, endpos, speed))
}

constexpr float Apart = 0.5f; // how far from the ladder people climb
constexpr float First = 0.01f, Last = 0.99f;

static Ref<PlayerController> Controller() { return PlayerController::GetInstance(); }

void LadderComponent::OnInit() {
    SetEnabled(true); // it hears the stick, even if its settings switch it off
    curdata = mdata<ObjComponentConfig::LadderComponentData>();
    controlcomponent = Create<PlayerComponentControl>(this);
}
void LadderComponent::RegEvent() {
    Watcher::On(MessageTypes::jumphandle, {this, &LadderComponent::OnJump});
}
void LadderComponent::DisRegEvent() {
    Watcher::Off(MessageTypes::jumphandle, {this, &LadderComponent::OnJump});
}

void LadderComponent::Disabled() {
    Release();
    ForgetIcon();
}
void LadderComponent::OnClear() {
    Release();
    if (controlcomponent)
        controlcomponent->Clear();
    Destroy(controlcomponent);
    ForgetIcon();
}

void LadderComponent::ForgetIcon() {
    if (auto icon = std::exchange(screenui, nullptr))
        icon->Group_Hide();
}

// -- At one of its ends ------------------------------------------------------------------------------------------

bool LadderComponent::IsAbove(Vector3 place) const {
    Vector3 from = place - ThisNode().Position();
    return (from - curdata->startpos).Length() > (from - curdata->endpos).Length();
}

void LadderComponent::TriggerGObj(const Ref<Node>& user, const Ref<Collider>&) {
    if (!curdata || state_ != State::Free || CLoadComponent::GetInstance()->HasJoystick())
        return;
    triggerpos = user->Position();
    Vector3 place = ThisNode().Position();
    screenui = ScreenUIIconSet::Init(guid, "ladder", {place.x, triggerpos.y + 2, place.z},
                                     {this, &LadderComponent::OnClickComponent});
    if (screenui)
        screenui->Group_Show();
}

// Offers the ladder again to who has got off: they are still in the box, and touch nothing anew.
void LadderComponent::InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) {
    if (!screenui && OwnPlayer()->isOnGround)
        TriggerGObj(user, collider);
}

void LadderComponent::PerFrame() {
    if (controlcomponent)
        controlcomponent->Loop();
    if (auto control = animatorControl) // a copy, as the loop may drop it
        control->OnLoop();
    constexpr float reach = 1.5f;
    if (state_ == State::Free && screenui &&
        (CLoadComponent::GetInstance()->HasJoystick() || // such as with a fishing rod
         (Controller()->GetRolePosition() - triggerpos).Length() > reach))
        ForgetIcon();
}

// -- On it -----------------------------------------------------------------------------------------------------------

void LadderComponent::OnClickComponent(bool) {
    auto player = Controller()->roles();
    if (!player || state_ != State::Free)
        return;
    if (CLoadComponent::GetInstance()->HasJoystick())
        return Toast("当前状态无法进行交互");
    ForgetIcon();
    isDown_ = IsAbove(player->ThisNode().Position());
    Vector3 place = ThisNode().Position(), back = ThisNode().Forward() * -Apart;
    curstartpos = place + (isDown_ ? curdata->endpos : curdata->startpos) + back;
    curtargetpos = place + (isDown_ ? curdata->startpos : curdata->endpos) + back;
    // From the top the climb begins a little further down.
    Vector3 way = curtargetpos - curstartpos,
            from = isDown_ ? curstartpos + way * 0.2f : curstartpos;
    curve = BezierCurve({from, curstartpos + way / 3, curstartpos + way * (2 / 3.f), curtargetpos},
                        10, 0.15f);
    curvepre = First;
    moves_ = 0;
    Hold(); // before the avatar is placed: whoever held it places it when they let go
    Controller()->SetRolePosition(from);
    FaceIt();
    state_ = State::GetsOn;
    PlayClip(isDown_ ? "standtodownstair" : "standtostair", "stairstand");
}

void LadderComponent::FaceIt() { Controller()->SetRoleEuler({0, ThisNode().Angles().y, 0}); }

void LadderComponent::Hold() {
    auto player = Controller()->roles();
    Controller()->Take({this, &LadderComponent::Release});
    Controller()->EnableCharacterController(false);
    controlcomponent->active = true;
    animatorControl = Create<AnimatorControl>(
        &player->ThisNode(), Callback<std::string>{this, &LadderComponent::OnClipEnd});
}

void LadderComponent::Release() {
    if (std::exchange(state_, State::Free) == State::Free)
        return;
    if (controlcomponent)
        controlcomponent->active = false;
    animatorControl = nullptr;
    Controller()->GiveBack({this, &LadderComponent::Release});
    auto player = Controller()->roles();
    if (!player)
        return;
    Controller()->EnableCharacterController(true);
    player->Stand(0.2f);
}

// If a clip doesn't come or is interrupted, the climb goes on without it.
void LadderComponent::PlayClip(const char* clip, const char* then) {
    constexpr float Longest = 1.5f;
    clip_.Next();
    clipState_ = ClipState::Awaited;
    auto play = [=, this, isLast = clip_.StillWanted()](const Shared<engine::Clip>& first,
                                                        const Shared<engine::Clip>& next) {
        if (!isLast() || clipState_ != ClipState::Awaited || !animatorControl)
            return;
        clipState_ = first ? ClipState::Plays : ClipState::Missing;
        if (!first)
            return OnClipEnd(clip);
        animatorControl->playclip(first, 1, {}, "", next);
        // In case it is interrupted.
        engine::CallLater(this, first->Length() + 0.3f,
                          clip_.IfWanted([=, this] { OnClipEnd(clip); }));
    };
    auto clips = AniController::GetInstance();
    clips->GetAinRes(
        clip, {this, [=, this](const Shared<engine::Clip>& first) {
                   if (!then)
                       return play(first, {});
                   clips->GetAinRes(
                       then, {this, [=](const Shared<engine::Clip>& next) { play(first, next); }});
               }});
    engine::CallLater(this, Longest, {this, [=] { play({}, {}); }});
}

void LadderComponent::OnClipEnd(const std::string&) {
    if (state_ == State::GetsOn)
        state_ = State::Climbs;
    else if (state_ == State::GetsOff)
        Release();
}

void LadderComponent::OnControlPlayerMove(float, float offsety) {
    if (state_ != State::Climbs)
        return;
    float moves = offsety > 0 ? 1.f : offsety < 0 ? -1.f : 0.f;
    // After a gesture the avatar would stand in the air: it takes hold again. Not if that clip is missing, or
    // it would be asked for in each frame.
    const bool letGo =
        moves == 0 && clipState_ == ClipState::Plays && OwnPlayer()->curClipname == "idle";
    if (std::exchange(moves_, moves) != moves || letGo) {
        FaceIt(); // the bag's page may have turned the avatar
        PlayClip(moves > 0 ? "dz_shahe_patizi" : moves < 0 ? "downstair" : "stairstand");
    }
    if (moves == 0)
        return;
    constexpr float Pace = 0.3f; // of the way in a second
    curvepre += (isDown_ ? -moves : moves) * Clock::FrameTime() * Pace *
                std::clamp(curdata->speed, 0.f, 10.f);
    Controller()->SetRolePosition(curve.Interp(std::clamp(curvepre, 0.f, 1.f)));
    if (curvepre > Last || curvepre < First)
        ExitComponent(curvepre < First);
}

// Gets off at the end that was reached; `back`: the one where the climb began.
void LadderComponent::ExitComponent(bool back) {
    state_ = State::GetsOff;
    bool isTop = back == isDown_;
    Vector3 end = back ? curstartpos : curtargetpos;
    Controller()->SetRolePosition(end + ThisNode().Forward() * (isTop ? Apart : -Apart));
    PlayClip(isTop ? "stairtostand" : "downstiartostand");
}

void LadderComponent::OnJump() {
    if (state_ == State::Climbs)
        Release();
}
