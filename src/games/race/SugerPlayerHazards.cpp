// What the course does to SugerPlayer.
#include "games/race/SugerPlayer.h"

#include "components/courses/TrapComponent.h"
#include "components/motion/FlyPathComponent.h"
#include "components/rules/BuffTriggerComponent.h"
#include "components/rules/TriggerEventComponent.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugarEffectCtr.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/SugarRBModule.h"

using engine::Collider, engine::ForceMode;
using namespace ObjComponentConfig;

// -- States that end by themselves -----------------------------------------------------------------------------------------

void SugerPlayer::Enter(State state, double seconds) {
    // A new state replaces the old deadline as well, so nothing is left over from the state
    // before.
    state_ = state;
    until_ = Clock::Now() + seconds;
}

// FixedStep calls this once until_ has passed, even for a kinematic body, so flights and deaths
// end too. Each case must reach Free or set a new deadline, or it would run again at the next
// step.
void SugerPlayer::NextState() {
    switch (state_) {
    case State::Free: return;
    case State::Flies: return Normal(); // something has stopped the flight before its end
    // Not Normal, which would stop the racer in mid-air: it keeps its speed and only gets its
    // steering back.
    case State::Pushed: state_ = State::Free; return;
    // The callback finds a racer that is free again, and afterHit_ is emptied before the call, so
    // it may start another BeHit.
    case State::Hit: Normal(); return std::exchange(afterHit_, {})();
    case State::Dies: {
        const float ahead = ThisNode().Angles().y;
        Normal(); // getting up turns a limp racer to where it lay
        ThisNode().SetAngles({0, ahead, 0});
        return Watcher::Dispatch(SugarGameEvent::PlayerDeath);
    }
    case State::Knocked:
        // If no ground is felt, a knocked racer is up after about 1 + 5 + 0.7 = 6.7 seconds.
        Enter(State::Falls, 5); // at the latest
        BeHitGroundAction = {this, &SugerPlayer::LieDown};
        return;
    case State::Falls: return LieDown();
    case State::Lies: return GetUp();
    }
}

// -- The course's events -----------------------------------------------------------------------------------------------------

void SugerPlayer::OnCourseEvent(const Shared<TriggerEventComponentData>& event) {
    if (event->type != 0)
        return;
    if (event->eventkey == "Huatistart") {
        // "80" becomes 50 and "-3" becomes 0; text that is no number keeps the last speed. Slide
        // reads it at each step, so a second start event changes the speed of a slide under way.
        if (auto speed = engine::ParseInteger(event->eventargs))
            huatiSpeed = float(std::clamp(*speed, 0ll, 50ll));
        StartHuati();
    } else if (event->eventkey == "Huatiend") {
        EndHuati(event->eventargs);
    } else if (event->eventkey == "Zhongdian") {
        Watcher::Dispatch(SugarGameEvent::PlayerEnd);
    } else if (event->eventkey == "Luoshui") {
        effectCtr->PlayLuoshuiEffect(Rigid->Position());
    }
}

void SugerPlayer::TriggerGameComponent(Trigger trigger, const Shared<ComponentData>& data) {
    if (trigger == Trigger::BuffTrigger) {
        buff_ = data.As<BuffTriggerComponentData>();
        // A new buff replaces the old one and its time; the two don't add up.
        buffLeft_ = buff_ ? engine::ToFloat(buff_->bufftime) : 0;
    } else if (trigger == Trigger::TriggerFlyPath) {
        if (auto path = data.As<FlyPathComponentData>())
            StartFly(path);
    } else if (trigger == Trigger::TriggerTrap) {
        // Only a trap whose curtrigger is off spares the racer; data of another kind still kills.
        if (auto trap = data.As<TrapComponentData>(); !trap || trap->curtrigger)
            Death();
    }
}

void SugerPlayer::Accelerate() {
    if (!buff_)
        return;
    // The push comes before the countdown, so even a buff with a time of 0 works for one step.
    Rigid->AddForce(buff_->buffdir * std::clamp(engine::ToFloat(buff_->buffpower), -50.f, 50.f));
    buffLeft_ -= Clock::FixedStep;
    if (!(buffLeft_ > 0))
        buff_ = nullptr;
}

// -- Springs -------------------------------------------------------------------------------------------------------------------

void SugerPlayer::AddForce(Vector3 speed) {
    constexpr double Helpless = 0.5;
    if (!CanBeThrown())
        return;
    Enter(State::Pushed, Helpless);
    // Otherwise the next step could still feel the ground, and Fall would set the upward speed to
    // 0.
    LeaveGround();
    way_ = {};
    Rigid->SetVelocity(speed);
}

// Who runs onto it goes on in the same direction.
void SugerPlayer::JumpByForce(Vector3 push) {
    const Vector3 runs = way_;
    AddForce(push);
    // Run doesn't touch way_ while the racer is Pushed, so this run carries it on until the push
    // ends.
    way_ = runs;
}

// -- Flying along a path ---------------------------------------------------------------------------------------------------------

// From one path it may get into the next.
void SugerPlayer::StartFly(const Shared<FlyPathComponentData>& path) {
    constexpr float Longest = 60;
    // In flight only a different path counts; touching the same one again doesn't restart it.
    const bool changes = state_ == State::Flies && path != path_;
    Ref<FlyPathComponent> thing;
    for (const auto& component : Node::FindBehaviours<FlyPathComponent>())
        if (component->mdata() == path)
            thing = component;
    if (!thing || !(changes || CanBeThrown()))
        return;
    auto place = [&](const Text& offset) {
        return thing->ThisNode().PointToWorld(Vector3::Parse(offset).value_or(Vector3()));
    };
    Vector3 start = place(path->startpos), end = place(path->endpos);
    float seconds = (end - start).Length() / engine::ToFloat(path->flyspeed);
    // 30 units at a speed of 6 take 5 seconds. A speed of 0 gives infinity, or NaN if both ends
    // are the same; written this way round, the test refuses both.
    if (!(seconds >= 0 && seconds < Longest))
        return Log::Warning("a path that nobody can fly");
    Enter(State::Flies, seconds + 1);
    path_ = path;
    buff_ = nullptr;
    // Otherwise the end of the earlier flight would call EndFly in the middle of this one.
    flight_.Kill();
    turn_.Kill();
    EndHuati("");
    ChangeBoolParameters("inFly", true);
    // FixedStep now returns before it runs or falls, so the two tweens alone move the racer.
    Rigid->SetKinematic(true);
    Vector3 ahead = (end - start).Normalised(),
            level(end.x - Rigid->Position().x, 0, end.z - Rigid->Position().z);
    // Right above or below the end there is no level direction to look along, so it keeps its
    // heading.
    if (level != Vector3())
        turn_ = engine::TurnTo(&ThisNode(), Quaternion::LookAlong(level), 0.3f);
    flight_ = engine::MoveTo(&ThisNode(), end, seconds, engine::Ease::Linear);
    flight_.OnComplete({this, [this, ahead] { EndFly(ahead); }});
}

void SugerPlayer::EndFly(Vector3 ahead) {
    constexpr float Speed = 3;
    // StartFly emptied buff_, so one found here came during the flight; Normal would drop it.
    const auto buff = buff_; // of where it lands
    Normal();
    buff_ = buff;
    LeaveGround();
    Rigid->AddForce(ahead * Speed, ForceMode::VelocityChange);
}

// -- Traps and hits ----------------------------------------------------------------------------------------------------------------

void SugerPlayer::Death() {
    constexpr double Takes = 0.1;
    // Another trap must not put off the end by setting a new deadline.
    if (state_ == State::Dies)
        return;
    flight_.Kill();
    effectCtr->HideRunEffect();
    Rigid->SetKinematic(true);
    Enter(State::Dies, Takes);
}

void SugerPlayer::BeHit(const Callback<>& done) {
    // If it is refused, done is neither kept nor called.
    if (!CheckControl())
        return;
    afterHit_ = done;
    way_ = {};
    SwitchState("hit");
    Enter(State::Hit, 1);
}

// The event may be on the thing itself or on one above it.
static bool KnocksAway(const Ref<Collider>& other) {
    for (Ref<Node> node = other ? &other->ThisNode() : nullptr; node; node = node->Parent())
        for (const auto& component : node->GetAll<TriggerEventComponent>())
            if (auto event = component->EventData();
                event && event->type == 0 && event->eventkey == "Jifei")
                return true;
    return false;
}

// The limbs of who was knocked down have bodies of their own, and don't count.
void SugerPlayer::OnTriggerEnter(const Ref<Collider>& other) {
    for (const auto& event : TriggerEventComponent::Felt(*other))
        Watcher::Dispatch(SugarGameEvent::TriggerComponentEvent, event);
    if (!KnocksAway(other))
        return;
    engine::Box box = other->Bounds();
    Vector3 at = Rigid->Position();
    // Clamping each axis gives the nearest point of the box: with x from 2 to 4, a racer at 5 gets
    // 4. Inside the box it is the racer's own place. BeBigHit only shows the effect there.
    Vector3 nearest(std::clamp(at.x, box.low.x, box.high.x),
                    std::clamp(at.y, box.low.y, box.high.y),
                    std::clamp(at.z, box.low.z, box.high.z));
    // Away from the middle of the box, measured one unit above the feet. The length doesn't
    // matter, as BeBigHit normalises it.
    BeBigHit(nearest, at + Vector3::Up - box.Centre());
}

void SugerPlayer::OnContactEnter(const engine::Contact& contact) {
    if (KnocksAway(contact.collider) && !contact.points.empty())
        BeBigHit(contact.points.front().place, contact.points.front().normal);
}

void SugerPlayer::BeBigHit(Vector3 point, Vector3 impulse) {
    constexpr float Strength = 12;
    if (!CanBeThrown())
        return;
    Log::Info("被击飞");
    EndHuati("");
    way_ = {};
    effectCtr->PlayBeHitEffect(point);
    ChangeBoolParameters("inHit", true);
    LeaveGround();
    // Tells the animator now that it is off the ground and has no pace, before the body goes limp.
    ShowMove();
    rbModule->ActiveRagdoll();
    // A level hit along x gives (12, 12, 0), one from straight below (0, 24, 0); one from straight
    // above cancels out to nothing.
    rbModule->AddForce((impulse.Normalised() + Vector3::Up) * Strength);
    Enter(State::Knocked, 1);
}

void SugerPlayer::LieDown() {
    constexpr double Rests = 0.7;
    // Later touches of the ground must not start the rest again.
    BeHitGroundAction = {};
    Enter(State::Lies, Rests);
}

// Lighter than Normal: a buff that still runs is kept.
void SugerPlayer::GetUp() {
    state_ = State::Free;
    ChangeBoolParameters("inHit", false);
    rbModule->CloseRagdoll();
    Rigid->SetVelocity({});
}
