#include "interaction/InteractTypeSet.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Tween.h"
#include "interaction/DoubleInteraction.h"
#include "inventory/pets/PetManager.h"
#include "player/AnimatorEditorEvent.h"
#include "player/CameraController.h"
#include "player/Footing.h"
#include "player/FreeView.h"
#include "player/Player.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "server/NetworkController.h"

DESCRIBE(InteractTypeSet, Record)

using enum DoubleAction;
using engine::Physics;
using Together = RoleBase::Together;

// Between the two while they act.
static float DistanceOf(DoubleAction kind) {
    if (InteractTypeSet::IsCarried(kind))
        return 0;
    return kind <= Hug3 ? 0.5f : 0.7f;
}
static std::string NameOf(DoubleAction kind) { return std::string(EnumName(kind)); }

Ref<Player> InteractTypeSet::User() const { return OwnPlayer(); }
bool InteractTypeSet::IsOwn() const { return User() && IsOf(User()); }
bool InteractTypeSet::IsInitiative() const { return front_ && front_ == User(); }

static void LookAt(RoleBase& role, const RoleBase& other) {
    Vector3 to = other.ThisNode().Position();
    to.y = role.ThisNode().Position().y;
    if ((to - role.ThisNode().Position()).Length() > 1e-3f)
        role.ThisNode().LookAt(to);
}
static void SetStopped(const Ref<RoleBase>& role, bool isStopped) {
    if (auto ai = role.As<Ai>())
        // What they send of themselves doesn't count meanwhile; some of it is older than this.
        ai->IsStopUpdata = ai->IsAnimatorStopUpdata = isStopped;
}

// -- From asking to the first step -------------------------------------------------------------------------------

void InteractTypeSet::InitiativeSend(DoubleAction kind) {
    currentDoubleEnum = kind;
    if (!front_ || !back_)
        return;
    LookAt(*front_, *back_);
    front_->SwitchState("main_" + NameOf(kind));
}

void InteractTypeSet::Start(DoubleAction kind) {
    if (!front_ || !back_ || std::exchange(hasStarted_, true))
        return;
    currentDoubleEnum = kind;
    if (IsOwn())
        PetManager::GetInstance()->FreeArms(); // a pet there would be inside the other one
    AiController::GetInstance()->HideAgain();
    if (IsCarried(kind) && IsOwn())
        (IsInitiative() ? back_ : front_)
            ->OpenDoubleAction(IsInitiative() ? Together::Follows : Together::Leads);
    Place();
}

// Whoever was asked comes to the other, on everybody's screen.
void InteractTypeSet::Place() {
    bool isCarried = IsCarried(currentDoubleEnum);
    SetStopped(front_, true);
    SetStopped(back_, true);
    if (isCarried) {
        front_->ThisNode().SetRotation(back_->ThisNode().Rotation());
    } else {
        LookAt(*front_, *back_);
        LookAt(*back_, *front_);
    }
    back_->SetEnableCharacterController(!isCarried);
    front_->SetEnableCharacterController(!isCarried || IsInitiative());
    // On one's own screen a hand on the head needs a little more room.
    float distance = DistanceOf(currentDoubleEnum);
    if (currentDoubleEnum == TouchHead && IsOwn() && !IsInitiative())
        distance = 0.8f;
    Vector3 target = front_->ThisNode().Position() + front_->ThisNode().Forward() * distance;
    DoubleInteraction::GetInstance()->After(isCarried ? 0 : 0.1f,
                                            {this, [=, this] {
                                                 if (!front_ || !back_)
                                                     return; // it was called off
                                                 back_->ThisNode().SetPosition(target);
                                                 Play();
                                             }});
}

void InteractTypeSet::Play() {
    // Strangers' hugs show the other way round.
    bool isTurned = !IsOwn() && currentDoubleEnum <= Hug3;
    std::string name = NameOf(currentDoubleEnum);
    front_->SwitchState((isTurned ? "invertBack_" : "invertFront_") + name);
    back_->SwitchState((isTurned ? "invertFront_" : "invertBack_") + name);
    if (IsCarried(currentDoubleEnum))
        Carry();
    else
        ListenForEnd(true);
    ShowBoth();
}

// Where one sees both heads and a face at least, in degrees from where the user looks.
static float SeenFrom(DoubleAction kind) {
    if (kind <= Hug3)
        return 20; // over a shoulder, on which the other head lies
    if (kind == BackHuman)
        return 40;
    return InteractTypeSet::IsCarried(kind) ? 0 : 90;
}

// From nearer only while they stay: whoever leads wants to see the way.
void InteractTypeSet::ShowBoth() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig || !IsOwn())
        return;
    const Vector3 from =
        Quaternion::FromAngles({0, SeenFrom(currentDoubleEnum), 0}) * User()->ThisNode().Forward();
    auto seen = rig->ShowBoth(&OtherThan(User())->ThisNode(), from);
    if (!IsCarried(currentDoubleEnum))
        seen_ = seen;
}

// -- Until the clips end -------------------------------------------------------------------------------------------

void InteractTypeSet::ListenForEnd(bool on) {
    if (!IsOwn()) {
        const auto& ends = AnimatorEditorEvent::HugAIToAIEvent;
        Callback<Ref<RoleBase>> heard(this, &InteractTypeSet::OnEndOf);
        return on ? Watcher::On(ends, heard) : Watcher::Off(ends, heard);
    }
    std::string event =
        (IsInitiative() ? "invertFront_" : "invertBack_") +
        (currentDoubleEnum <= Hug3 ? std::string("Hug") : NameOf(currentDoubleEnum));
    if (on)
        Watcher::On<>(event, {this, &InteractTypeSet::OnEnd});
    else
        Watcher::Off<>(event, {this, &InteractTypeSet::OnEnd});
}

void InteractTypeSet::OnEndOf(const Ref<RoleBase>& avatar) {
    if (IsOf(avatar)) // there may be other pairs
        OnEnd();
}
void InteractTypeSet::OnEnd() {
    auto keep = Shared<InteractTypeSet>(this);
    ListenForEnd(false);
    if (IsOwn()) {
        enum { Close = 2, Refuse };
        NetworkController::GetInstance()->PushDoublePersonAction(DoubleInteraction::Nobody, 0,
                                                                 IsInitiative() ? Close : Refuse);
    }
    for (const auto& one : {front_, back_})
        if (auto ai = one.As<Ai>())
            ai->AiCancelState();
    InviteEnd();
}

// -- Or until somebody lets go ---------------------------------------------------------------------------------------

// Whoever is carried hangs on the other from now on.
void InteractTypeSet::Carry() {
    Node& carried = back_->ThisNode();
    front_->Child = back_;
    carried.SetParent(&front_->ThisNode());
    carried.SetLocalPosition({});
    carried.SetLocalAngles({});
    bool isHeld = currentDoubleEnum == HoldHand;
    front_->ResetFollow(isHeld);
    back_->isNoSync = isHeld;
    if (IsInitiative())
        return Lead(true);
    SetStopped(front_, false);
    if (IsOwn()) {
        carried_.Hold(RoomButtons::Stick | RoomButtons::Jump);
    } else {
        front_->OpenDoubleAction(Together::Leads);
        back_->OpenDoubleAction(Together::Follows);
    }
}

void InteractTypeSet::SetFree(RoleBase& role) {
    SetStopped(&role, false);
    if (auto ai = Ref<RoleBase>(&role).As<Ai>())
        // Their client tells only changes, and may not tell of this.
        ai->SwitchState("idle", RoleBase::Softly);
    role.Child = nullptr;
    role.OpenWalkLayer(5, 0);
    role.SetEnableCharacterController(true);
    role.ResetFollow(false);
    role.isNoSync = false;
    role.OpenDoubleAction(Together::Ends);
}

// The start of a race gets its walls while people stand there, nearer than anybody could walk to one. FreeWay would lead
// through them.
static bool IsAtWall(Vector3 place, Vector3 way) {
    constexpr float Near = 0.25f;
    return Physics::CastRay(place + Vector3::Up * 0.7f, way.Normalised(), Near, Surroundings(),
                            engine::Triggers::Skip)
        .has_value();
}

// Who was carried doesn't end up inside the other, in a wall or overboard: then they step to another side.
static Vector3 WayAside(const Node& node, DoubleAction kind) {
    Vector3 wanted =
        kind == HoldHand ? node.Right() : node.Forward() * (kind == BackHuman ? -0.7f : 0.7f);
    Vector3 from = node.Position(), way;
    float best = 0;
    for (float turn : {0.f, 90.f, -90.f, 180.f}) {
        const Vector3 aside = Quaternion::FromAngles({0, turn, 0}) * wanted;
        const Vector3 free =
            IsAtWall(from, aside) ? Vector3() : PlayerController::FreeWay(from, aside);
        const float worth = free.Length() * (Footing::CanStepTo(from + free, from) ? 2 : 1);
        if (worth <= best + 0.1f)
            continue;
        best = worth;
        way = free;
    }
    return way;
}

static void StepAside(Player& user, DoubleAction kind) {
    Node& node = user.ThisNode();
    const Vector3 way = WayAside(node, kind);
    // Step by step: a boat below them goes on meanwhile.
    engine::StartTween(&user, 0.3f, [&node, way, before = 0.f](float part) mutable {
        node.SetPosition(node.Position() + way * (part - std::exchange(before, part)));
    });
}

void InteractTypeSet::PutAside(Ai& ai, const RoleBase& carrier, DoubleAction kind) {
    const Node& node = ai.ThisNode();
    const Vector3 from = node.Position();
    Vector3 way = WayAside(node, kind);
    // They don't fall: beside a small lift they would stand in the air.
    if (!Footing::CanStepTo(from + way, from))
        way = way * 0.5f;
    const Vector3 place = from + way;
    const float yaw = node.Angles().y;
    ai.PutTo(place, yaw);
    if (const auto ride = carrier.ThisNode().Parent()) // a boat goes on with both
        ai.SetSyncPosition(place, yaw, carrier.mTrafficSystemId, ride->PointToLocal(place));
}

void InteractTypeSet::InviteEnd() {
    if (!front_ && !back_)
        return;
    auto keep = Shared<InteractTypeSet>(this);
    auto user = IsOwn() ? User() : nullptr;
    const bool wasCarried = user && Carries(user), led = IsInitiative() && Carries(back_);
    ListenForEnd(false);
    if (back_ && Carries(back_)) { // not back into a boat, which may have gone on
        back_->ThisNode().SetParent(nullptr);
        back_->ThisNode().Persist();
    }
    for (const auto& one : {front_, back_})
        if (one && (hasStarted_ || one == user)) // who was only asked may be with somebody else
            SetFree(*one);
    if (led)
        Lead(false);
    carried_.Free();
    seen_ = nullptr;
    front_ = back_ = nullptr;
    if (user) {
        GiveBack(*user);
        if (wasCarried)
            StepAside(*user, currentDoubleEnum);
    }
    DoubleInteraction::GetInstance()->CrearInteractDoubleAction(keep);
    AiController::GetInstance()->HideAgain();
}

void InteractTypeSet::GiveBack(Player& user) {
    PlayerController::GetInstance()->Stand();
    Watcher::Dispatch(MessageTypes::closeUniversal_but, false, 0);
    user.WalkState(Gait::none);
    PlayerController::GetInstance()->GiveBack(
        {DoubleInteraction::GetInstance(), &DoubleInteraction::CancelDoubleAction});
}

// -- Who leads moves both --------------------------------------------------------------------------------------------

void InteractTypeSet::Lead(bool on) {
    auto user = User();
    user->SetNoActions(on);
    if (on)
        Watcher::Dispatch(MessageTypes::movehandleholdup);
    Hearing change(this, on);
    change(MessageTypes::movehandle, &InteractTypeSet::SetMoveInput);
    change(MessageTypes::jumphandle, &InteractTypeSet::SetJump);
    change(MessageTypes::jumponDown, &InteractTypeSet::JumpEvent);
    if (on)
        return;
    Watcher::Dispatch(MessageTypes::movehandleholdup); // only now, or both would pose again
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    user->StopMoveNoAciton(); // nobody else does while the stick is held
}

void InteractTypeSet::SetMoveInput(float x, float y) {
    auto user = User();
    if (!user)
        return;
    stick_ = {x, y};
    const bool moves = stick_ != Vector2(), isWalk = stick_.Length() <= 1;
    if (!isJumping_)
        ChangeAction(!moves ? Gait::idle : isWalk ? Gait::walk : Gait::run);
    if (!moves)
        return user->StopMoveNoAciton();
    const Vector3 way = PlayerController::GetInstance()->WayOf(stick_);
    user->SetInputNoAction(way.x, way.z, isWalk);
}

void InteractTypeSet::SetJump() {
    isJumping_ = true;
    if (auto user = User())
        user->JumpNoAction();
}
void InteractTypeSet::JumpEvent(const Ref<Player>& player) {
    if (!std::exchange(isJumping_, false))
        return;
    gait_ = Gait::none; // the jump has shown something else
    SetMoveInput(stick_.x, stick_.y);
    player->JumpStateisFollow(false);
}

void InteractTypeSet::ChangeAction(Gait gait) {
    if (std::exchange(gait_, gait) == gait || !front_ || !back_)
        return;
    auto [front, back] = GetResponseAction(currentDoubleEnum, gait);
    front_->OpenDoubleAction(Together::Follows);
    back_->OpenDoubleAction(Together::Follows);
    front_->SwitchState(front);
    back_->SwitchState(back);
}

std::pair<std::string, std::string> InteractTypeSet::GetResponseAction(DoubleAction kind,
                                                                       Gait gait) {
    if (!IsCarried(kind) || gait < Gait::idle || gait > Gait::run)
        return {};
    std::string move = gait == Gait::idle ? "_Idle" : gait == Gait::walk ? "_Walk" : "_Run";
    if (kind == HoldHand && gait != Gait::idle)
        move += "_Women";
    return {"invertFront_" + NameOf(kind) + move, "invertBack_" + NameOf(kind) + move};
}
