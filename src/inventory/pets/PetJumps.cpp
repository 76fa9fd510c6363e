/*
 * Moves the pet in an arc, within 0.73 seconds, to a point half a unit ahead. The two jumps differ
 * in how they find the height there; without a height there is no jump. isJumping keeps a second
 * jump from starting during the first, and isMine_ says whether this task set it and so has to
 * clear it.
 */
#include "inventory/pets/PetJumps.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "util/EMath.h"

DESCRIBE(PetJump, PetTask, FIELDS(isJumping))
DESCRIBE(PetJumpUp, PetJump, FIELDS(Trigger, canRun))
DESCRIBE(PetJumpDown, PetJump)

std::optional<engine::PhysicsHit> PetJump::GroundAt(Vector3 place) {
    // For a place at height 0 the ray runs from 1.4 down to -3, so a top more than 1.4 above the
    // place isn't met.
    constexpr float Above = 1.4f, Below = 3;
    return engine::Physics::CastRay(place + Vector3::Up * Above, Vector3::Down, Above + Below,
                                    engine::Physics::RayLayers &
                                        ~engine::Layers::Mask({"player", "AIPlayer"}),
                                    engine::Triggers::Skip);
}

void PetJump::OnStart() {
    constexpr float Ahead = 0.5f;
    start_ = owner->Position();
    end_ = start_ + owner->Forward() * Ahead;
    auto height = *isJumping ? std::nullopt : Height(end_);
    isMine_ = height.has_value();
    if (!isMine_)
        return;
    isJumping = true;
    time_ = 0;
    end_.y = *height;
    if (ani)
        ani->Play("Jump");
}

engine::Task::Status PetJump::OnUpdate() {
    constexpr float Lasts = 0.73333335f, Arc = 0.7f;
    // While another jump goes on this one waits, and then fails; if there is none, it fails at
    // once.
    if (!isMine_)
        return *isJumping ? Status::Running : Status::Failure;
    time_ += engine::Clock::FrameTime();
    float part = std::min(time_ / Lasts, 1.f);
    // Onto a table that is 0.8 higher, the arc is given 0.7 * 0.8 = 0.56.
    owner->SetPosition(EMath::Parabola(start_, end_, Arc * std::abs(end_.y - start_.y), part));
    return part < 1 ? Status::Running : Status::Success;
}

// If something stops the jump in the air, the pet is at its end at once.
void PetJump::OnEnd() {
    // Without a jump of its own, or when called again, this leaves pet and flag alone.
    if (!std::exchange(isMine_, false))
        return;
    isJumping = false;
    owner->SetPosition(end_);
    // A clip that has replaced the jump meanwhile goes on.
    if (ani && ani->Now().state == "Jump")
        ani->CrossFade("Blend Tree", 0.1f);
}

std::optional<float> PetJumpUp::Height(Vector3 place) const {
    auto thing = *Trigger;
    auto collider = thing ? thing->GetBelow<engine::Collider>() : nullptr;
    if (!collider)
        return std::nullopt;
    auto ground = GroundAt(place);
    // If the ray misses, the top of the collider's box is taken.
    return ground ? ground->point.y : collider->Bounds().high.y;
}

void PetJumpUp::OnEnd() {
    PetJump::OnEnd();
    // This is set even if no jump took place.
    canRun = true;
}

std::optional<float> PetJumpDown::Height(Vector3 place) const {
    auto ground = GroundAt(place);
    return ground ? ground->point.y : 0;
}
