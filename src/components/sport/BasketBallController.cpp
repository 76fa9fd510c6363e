/*
 * Throws a ball by physics and gives it a voice when it hits something. Created fetches the body
 * and holds it kinematic; PlaySecond lets it go, aims at a point along the way to the target and
 * books both the arrival and the ball's end. OnContactEnter works apart from that, on the contact
 * alone.
 */
#include "components/sport/BasketBallController.h"

#include "components/courses/ProjectileMathf.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Tween.h"
#include "engine/sound/SoundSource.h"

#include <algorithm>

DESCRIBE(BasketBallController, Behaviour, FIELDS(LaunchAngle))

void BasketBallController::Created() {
    rigid = ThisNode().GetOrAdd<engine::RigidBody>();
    rigid->SetKinematic(true);
}

void BasketBallController::OnContactEnter(const engine::Contact& contact) {
    constexpr float quiet = 0.4f, loud = 6; // units a second
    float speed = contact.velocity.Length();
    auto sound = Get<engine::SoundSource>();
    if (!sound || speed < quiet)
        return;
    // A hit at 3 units a second plays at half volume, one at 6 or more at full.
    sound->volume = std::min(speed / loud, 1.f);
    sound->Stop();
    sound->Play();
}

void BasketBallController::PlaySecond(float value, Vector3 targetPoint, const Callback<>& arrived) {
    constexpr float Lasts = 10;
    if (auto skin = ThisNode().GetBelow<engine::SphereCollider>())
        skin->SetTrigger(false);
    // With 0.5, a target 10 units away is aimed at 5 units. The clamp also makes the exact
    // comparison with 1 below hold for larger values.
    float slider = std::clamp(value, 0.f, 1.f);
    Vector3 start = ThisNode().Position(), end = EndPoint(slider, start, targetPoint);
    auto velocity = ProjectileMathf::VelocityByAngle(start, end, LaunchAngle);
    rigid->SetKinematic(false);
    if (velocity)
        rigid->SetVelocity(*velocity); // without a way to the hoop it drops from the hand
    // Without a velocity the time is 0, so a full throw reports its arrival even then.
    if (slider == 1) {
        float time = velocity ? ProjectileMathf::VelocityGetTime(start, end, *velocity) : 0;
        engine::CallLater(this, time, {this, [=] { arrived(); }});
    }
    engine::CallLater(this, Lasts, {this, [this] { Destroy(&ThisNode()); }});
}
