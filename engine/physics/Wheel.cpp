/*
 * Simulates a wheel as a ray cast down from its node. Look finds the ground below, turns the
 * squeeze of the spring into a force and stores it in ground_; Carry pushes the body up with that
 * force, and Roll uses it again as the load that limits the grip. Carry and Roll therefore count
 * on Look having run first in the same step. speed_ and turned_ last from step to step, while
 * body_ is looked up anew by each Look.
 */
#include "engine/physics/Wheel.h"

#include "engine/base/Type.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Clock.h"

namespace engine {

DESCRIBE(Wheel, Behaviour,
         FIELDS(centre, radius, suspension, spring, damper, mass, forwardGrip, sidewaysGrip,
                motorTorque, brakeTorque, steerAngle))

static constexpr float Step = Clock::FixedStep;

void Wheel::Enabled() {
    depth_ = suspension;
    PhysicsWorld::Get().simulation.wheels.push_back(this);
}

void Wheel::Disabled() {
    // The simulation holds plain pointers, so the wheel has to leave the list before it is gone.
    std::erase(PhysicsWorld::Get().simulation.wheels, this);
    ground_ = {};
    speed_ = 0;
}

float Wheel::TurnsPerMinute() const { return speed_ * 60 / (2 * Pi); }

Vector3 Wheel::WheelPosition() const {
    return ThisNode().PointToWorld(centre) - ThisNode().Up() * (depth_ * ThisNode().Scale().y);
}

Quaternion Wheel::WheelRotation() const {
    return ThisNode().Rotation() * Quaternion::FromAngles({turned_, steerAngle, 0});
}

void Wheel::Look() {
    body_ = PhysicsWorld::Get().simulation.FindBody(ThisNode());
    bool isCarrying = body_ && body_->MovesByItself();
    // Waking comes before the test for rest below; otherwise a sleeping body would ignore the
    // motor.
    if (isCarrying && motorTorque != 0)
        body_->Wake();
    if (isCarrying && !body_->object.isActive())
        return; // rests, and everything stays as it was
    ground_ = {};
    if (!isCarrying)
        return;
    const Node& node = ThisNode();
    // The ray reaches the bottom of the tyre at full sag: 0.3 + 0.5 gives 0.8 at scale 1. A hit at
    // 0.6 then means a depth of 0.1 and a spring pressed by 0.2.
    float scale = node.Scale().y, length = (suspension + radius) * scale;
    Vector3 from = node.PointToWorld(centre), up = node.Up();
    auto hit =
        Physics::CastRay(from, -up, length, PhysicsWorld::Get().simulation.layers[node.Layer()],
                         Triggers::Skip, &body_->owner);
    depth_ = hit ? std::max(hit->distance / scale - radius, 0.0f) : suspension;
    if (!hit)
        return;

    // Spring and damper for the speed that they lead to, so that none is too hard for the step.
    btVector3 point = ToBullet(hit->point), way = ToBullet(up);
    btVector3 arm = point - body_->object.getCenterOfMassPosition();
    float sinking = -way.dot(body_->object.getVelocityInLocalPoint(arm));
    float pressed = length - hit->distance;
    // The force is worked out for the end of the step, which keeps stiff springs from
    // overshooting. With a step of 0.02, a spring of 35000, a damper of 4500, 0.2 pressed, no
    // sinking and an impulse denominator of 0.0025, it is 7000 / (1 + 104 * 0.0025), about 5556.
    float force = (spring * (pressed + sinking * Step) + damper * sinking) /
                  (1 + (Step * Step * spring + Step * damper) *
                           body_->object.computeImpulseDenominator(point, way));
    // A body that rises fast makes the damper term negative; the floor of 0 keeps the wheel from
    // pulling it down to the road.
    ground_ = Touch{hit->point, hit->normal, hit->collider, std::max(force, 0.0f), 0, 0};
}

bool Wheel::IsAtWork() const { return ground_ && body_ && body_->object.isActive(); }

void Wheel::Carry() {
    if (!IsAtWork())
        return;
    btVector3 arm = ToBullet(ground_->point) - body_->object.getCenterOfMassPosition();
    body_->object.applyImpulse(ToBullet(ThisNode().Up() * (ground_->force * Step)), arm);
}

void Wheel::Roll() {
    // With ground below but the body at rest, neither branch runs and speed_ stays as it is.
    if (IsAtWork())
        Grip();
    else if (!ground_)
        TurnFreely();
    turned_ = WrapAngle(turned_ + speed_ * Step * RadiansToDegrees);
}

void Wheel::TurnFreely() {
    speed_ += motorTorque * Step / Inertia();
    float brake = brakeTorque * Step / Inertia();
    // The brake takes off at most the speed that is left, so it can't turn the wheel backwards:
    // 0.5 with a brake of 0.8 becomes 0.
    speed_ -= std::clamp(speed_, -brake, brake);
}

// The tyre gives what would make the wheel roll, as far as it holds: first against sliding aside, so
// that a driver who gives too much can still steer. All speeds are those of the rim.
void Wheel::Grip() {
    btRigidBody& object = body_->object;
    btVector3 point = ToBullet(ground_->point), road = ToBullet(ground_->normal);
    btVector3 forward = ToBullet(ThisNode().Rotation() *
                                 Quaternion::FromAngles({0, steerAngle, 0}) * Vector3::Forward);
    // Only the part of forward that lies in the road's plane counts, so that the tyre doesn't push
    // into or off the ground on a slope.
    forward -= road * road.dot(forward);
    if (forward.length2() < 1e-4f) // stands on end
        return;
    forward.normalize();
    btVector3 sideways = road.cross(forward);
    btVector3 arm = point - object.getCenterOfMassPosition();
    btVector3 velocity = object.getVelocityInLocalPoint(arm);
    // Speeds are taken relative to whatever body lies underneath, so a wheel on a moving platform
    // grips the platform and not the world.
    if (auto* under = PhysicsWorld::Get().simulation.FindBody(ground_->collider->ThisNode()))
        velocity -=
            under->object.getVelocityInLocalPoint(point - under->object.getCenterOfMassPosition());
    float ahead = forward.dot(velocity), aside = sideways.dot(velocity);
    // An impulse, like the wishes it is compared with below.
    float load = ground_->force * Step;

    float hold = load * sidewaysGrip;
    float wanted = -aside / object.computeImpulseDenominator(point, sideways);
    float across = std::clamp(wanted, -hold, hold);
    float used = hold > 0 ? std::abs(across) / hold : 1;

    // What one unit of impulse changes: the body's speed by `ease`, the wheel's by `spin`.
    float ease = object.computeImpulseDenominator(point, forward);
    // With the default radius and mass the inertia is 2.5, so this is 0.25 / 2.5 = 0.1.
    float spin = radius * radius / Inertia();
    float turning = speed_ * radius + motorTorque * Step / radius * spin;
    float brake = brakeTorque * Step / radius;
    float stop = -ahead / ease; // of the body, on a wheel that stands
    // Standing still needs a brake impulse of turning / spin - stop; if the brake can give that
    // much, the wheel locks.
    bool isLocked = std::abs(turning / spin - stop) <= brake;
    brake = std::copysign(brake, std::abs(ahead) > std::abs(turning) ? ahead : turning);
    // Unlocked, this is the impulse after which rim and body have the same speed: ahead + along *
    // ease equals turning - (along + brake) * spin.
    float along = isLocked ? stop : (turning - ahead - brake * spin) / (ease + spin);
    // Both directions share one circle of grip: with 0.6 used sideways, 0.8 is left forward. The
    // floor of 0.3 keeps some drive and braking when sliding aside has used it all.
    hold = load * forwardGrip * std::max(std::sqrt(1 - used * used), 0.3f);
    along = std::clamp(along, -hold, hold);
    object.applyImpulse(forward * along + sideways * across, arm);

    float left = isLocked ? 0 : turning - (along + brake) * spin;
    if (brakeTorque > 0 && left * ahead < 0)
        left = 0;                   // the brake stops it, but doesn't turn it back
    constexpr float mostSlide = 10; // no engine spins it ever faster
    // Nothing is left here unless the grip was too small for the impulse wanted. The lower bound
    // below grows with the body's speed, so a locked wheel can stand still while the body slides
    // on at 30.
    float slide = left - ahead - along * ease;
    slide = std::clamp(slide, -std::max(mostSlide, std::abs(ahead)), mostSlide);
    speed_ = (ahead + along * ease + slide) / radius;

    // At least 1, so that slip stays small near standstill and isn't divided by 0.
    float pace = std::max({std::abs(ahead), std::abs(speed_ * radius), 1.0f});
    ground_->forwardSlip = slide / pace;
    // -aside / wanted is the impulse denominator again, so this is the sideways speed left after
    // the impulse. Without sideways speed wanted is 0, and the 1 avoids 0 / 0.
    ground_->sidewaysSlip = (aside + across * -aside / (wanted == 0 ? 1 : wanted)) / pace;
}

} // namespace engine
