/*
 * Moves the pet along a list of points from PetModel, one leg at a time. OnUpdate starts a leg if
 * none is under way, then Go takes a step of it, after CanWalk has looked at the ground ahead.
 * Points, index and isMoving are kept between updates, so the way goes on where it stopped. On
 * failure, Trigger tells whether something higher is in the way.
 */
#include "inventory/pets/PetFollow.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "inventory/pets/PetJumps.h"
#include "inventory/pets/PetModel.h"

DESCRIBE(PetFollow, PetTask, FIELDS(Master, moveSpeed, runSpeed, Trigger))

engine::Task::Status PetFollow::OnUpdate() {
    constexpr float Carried = 0.3f;
    auto master = *Master;
    // A jump counts as well: it lands 0.5 ahead, which is more than 0.3, so the old points are
    // dropped and new ones fetched.
    if ((owner->Position() - left_).Length() > Carried) {
        mMasterPaths.clear();
        isMoving = false;
    }
    if (master && !isMoving)
        StartLeg(*master);
    const bool walks = !isMoving || Go(engine::Clock::FrameTime());
    left_ = owner->Position();
    return walks ? Status::Success : Status::Failure;
}

void PetFollow::Stand() {
    if (!ani)
        return;
    ani->SetFloat("moveSpeed", 0);
    ani->SetFloat("direction", 0);
}

void PetFollow::StartLeg(Node& master) {
    constexpr float Beside = 0.8f, Far = 3, Near = 1;
    float distance = (master.Position() - owner->Position()).Length();
    if (distance < Beside) // not between the user's feet
        return Stand();
    if (mMasterPaths.size() < 2 || curPathIndex >= mMasterPaths.size()) {
        mMasterPaths = PetModel::Instance()->GetPaths(owner->Position());
        curPathIndex = 0;
    }
    if (mMasterPaths.size() < 2)
        return Stand();
    isMoving = true;
    speed_ = distance > Far ? runSpeed : moveSpeed;
    if (!ani)
        return;
    Vector3 way = mMasterPaths[curPathIndex] - owner->Position();
    // The remainder brings the turn into -180 to 180: facing 10 with the way at 350 gives 20
    // rather than -340, and so a direction of -20 / 45 = -0.44.
    float turn =
        way == Vector3()
            ? 0
            : std::remainder(owner->Angles().y - Quaternion::LookAlong(way).Angles().y, 360.f);
    ani->SetFloat("moveSpeed", distance < Near ? 1 : 2);
    ani->SetFloat("direction", std::clamp(-turn / 45, -1.f, 1.f));
}

bool PetFollow::Go(float time) {
    constexpr float Turns = 8; // of the way round in a second
    Vector3 place = owner->Position(), way = mMasterPaths[curPathIndex] - place;
    Vector3 level{way.x, 0, way.z};
    const float far = level.Length(), step = speed_ * time;
    Quaternion wish = far > 0.01f ? Quaternion::LookAlong(level) : owner->Rotation();
    if (!CanWalk(level)) {
        // Turned at once rather than bit by bit, as a jump goes where the pet faces.
        owner->SetRotation(wish);
        return isMoving = false;
    }
    owner->SetRotation(Quaternion::Slerp(owner->Rotation(), wish, std::min(1.f, Turns * time)));
    // The last piece is taken whole, so the pet doesn't overshoot, and a length of zero is never
    // divided by.
    place += far > step ? level / far * step : level;
    // The height changes no faster than the pet walks: at speed 5 and 0.02 seconds that is 0.1 a
    // frame, so a step of 0.25 takes three.
    place.y += std::clamp(height_ - place.y, -step, step);
    owner->SetPosition(place);
    if (far > step)
        return true;
    isMoving = false;
    ++curPathIndex;
    return true;
}

// As the user does, it walks up steps, but not onto tables.
bool PetFollow::CanWalk(Vector3 way) {
    constexpr float Ahead = 0.2f, Step = 0.3f;
    Vector3 place = owner->Position();
    const float far = way.Length();
    auto ground = PetJump::GroundAt(place + way * (far > Ahead ? Ahead / far : 1));
    // Where the ray meets nothing, the height of the path's next point has to do.
    height_ = ground ? ground->point.y : mMasterPaths[curPathIndex].y;
    const float rise = height_ - place.y;
    // Ground that is 0.4 higher sets Trigger and stops the pet; ground 0.4 lower clears Trigger
    // and stops it too.
    Trigger = rise > 0 && ground ? Ref<Node>(&ground->collider->ThisNode()) : nullptr;
    return std::abs(rise) < Step;
}
