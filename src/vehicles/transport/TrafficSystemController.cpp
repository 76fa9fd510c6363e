/*
 * Places a bus by the server's clock instead of simulating it. InitTraffic stores the route,
 * collects wheels, doors and sounds, and ends with a first PerFrame. After that each frame asks
 * the route once where the bus is, and position, turning, wheels, sound and doors all follow from
 * that one answer. Doors take two steps: SetDoorOpen sets the goal and plays a sound, then
 * MoveDoors brings them nearer to it.
 */
#include "vehicles/transport/TrafficSystemController.h"

#include "engine/sound/SoundSource.h"
#include "net/ServerDay.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace TrafficSystem {

DESCRIBE(TrafficSystemController, Behaviour)

void TrafficSystemController::InitTraffic(const RoomVehicleDataList& timetable) {
    route_ = BusRoute(timetable);
    auto body = ThisNode().Find("son");
    auto parts = [&](const char* name) {
        auto group = body ? body->Find(name) : nullptr;
        return group ? std::vector<Ref<Node>>(group->Children().begin(), group->Children().end())
                     : std::vector<Ref<Node>>();
    };
    mSteerWheel = parts("SteerWheel");
    mPowerWheel = parts("PowerWheel");
    // The angle is the child's name read as a number: a child called "90" lets its door turn by 90
    // degrees. A door without children is not taken and stays as the model has it.
    for (const auto& door : parts("Door")) // its first child says how far it opens
        if (!door->Children().empty())
            mDoors.push_back({door, engine::ToFloat(door->Children()[0]->Name())});
    auto sound = [&](const char* name) {
        auto node = ThisNode().Find(name);
        return node ? node->Get<engine::SoundSource>() : nullptr;
    };
    rolling_ = sound("Rolling");
    doorOpens_ = sound("DoorOpens");
    doorCloses_ = sound("DoorCloses");
    // Puts the bus there at once. PerFrame turns it only by a share each time, so a bus that
    // appears in mid-route would else be seen swinging round, and its wheels would spin for the
    // whole jump.
    auto now = route_.At(ServerDay::Now());
    ThisNode().SetPosition(now.position);
    if (now.direction != Vector3())
        ThisNode().SetRotation(Quaternion::LookAlong(now.direction));
    PerFrame();
}

// Turns the whole node, not only the body, so that people stay between the walls.
void TrafficSystemController::PerFrame() {
    constexpr float turning = 2; // the share of what is left, in a second
    float step = Clock::FrameTime();
    auto now = route_.At(ServerDay::Now());
    // Has to be measured before the node is moved, as afterwards it would be 0 and the wheels
    // would not roll.
    float way = (now.position - ThisNode().Position()).Length();
    ThisNode().SetPosition(now.position);
    if (now.state == TrafficMoveType::Move && now.direction != Vector3()) {
        auto aim = Quaternion::LookAlong(now.direction);
        // In a frame of 0.02 s it turns by 0.04 of the angle that is left. The limit of 1 keeps a
        // frame longer than half a second from turning it too far.
        ThisNode().SetRotation(
            Quaternion::Slerp(ThisNode().Rotation(), aim, std::min(turning * step, 1.f)));
        TurnWheels(now.direction, way);
    }
    const bool drives = now.state == TrafficMoveType::Move;
    if (rolling_ && rolling_->IsPlaying() != drives)
        drives ? rolling_->Play() : rolling_->Stop();
    if (now.state != TrafficMoveType::NoStart) // until the day's first run they stay as they are
        SetDoorOpen(!drives);
    MoveDoors(step);
}

void TrafficSystemController::TurnWheels(const Vector3& direction, float way) {
    constexpr float mSteerAngle = 60, straight = 0.01f;
    float side = Vector3::Dot(ThisNode().Right(), direction);
    // The node lags behind its direction in a bend, and this lag is what steers the wheels. The
    // limit of 0.01 is reached at about 8 degrees between the two.
    bool isBend = 1 - Vector3::Dot(ThisNode().Forward(), direction) > straight;
    float steered = !isBend ? 0 : side > 0 ? mSteerAngle : -mSteerAngle;
    auto roll = [&](const std::vector<Ref<Node>>& wheels, float yaw) {
        for (const auto& wheel : wheels)
            if (wheel)
                wheel->SetLocalAngles({mWheelRotateX, yaw, 0});
    };
    if (!mPowerWheel.empty() && mPowerWheel[0]) { // its axle is as high as it is wide
        float radius = std::max(mPowerWheel[0]->Position().y - ThisNode().Position().y, 0.1f);
        // The way divided by the radius is an angle in radians: 0.5 m on a wheel of 0.5 m gives
        // about 57 degrees. The least radius of 0.1 prevents a division by zero.
        mWheelRotateX =
            std::fmod(mWheelRotateX + way / radius * 180 / std::numbers::pi_v<float>, 360.f);
    }
    roll(mPowerWheel, 0);
    roll(mSteerWheel, steered);
}

void TrafficSystemController::SetDoorOpen(bool isOpen) {
    // PerFrame calls this each frame, so the sound may start only when the goal changes.
    if (std::exchange(mDoorOpenType, isOpen) == isOpen)
        return;
    if (const auto& sound = isOpen ? doorOpens_ : doorCloses_)
        sound->Play();
}

void TrafficSystemController::MoveDoors(float step) {
    float aim = mDoorOpenType ? 1 : 0;
    if (doorsOpen_ == aim)
        return;
    // Opening takes one second, as step is in seconds. The clamp ends on exactly 0 or 1, so the
    // comparison above can stop the work.
    doorsOpen_ = std::clamp(doorsOpen_ + (mDoorOpenType ? step : -step), 0.f, 1.f);
    for (const Door& door : mDoors)
        if (door.node)
            door.node->SetLocalAngles({0, door.angle * doorsOpen_, 0});
}

} // namespace TrafficSystem
