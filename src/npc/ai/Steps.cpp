/*
 * Moves and turns people by frame time, so that their pace doesn't hang on the frame rate. Each
 * call does one frame's share and has to be repeated until IsAt tells that they are there.
 */
#include "npc/ai/Steps.h"

#include "engine/animation/Animator.h"

void Steps::TurnTo(Node& person, Vector3 way) {
    constexpr float Quickly = 8.5f;
    way.y = 0;
    // A way straight up or down has no length left here and gives no direction to look along.
    if (way.Length() > 1e-4f)
        person.SetRotation(Quaternion::Slerp(person.Rotation(), Quaternion::LookAlong(way),
                                             std::min(Quickly * Clock::FrameTime(), 1.f)));
}

void Steps::TowardsPoint(Node& person, Vector3 point, float speed) {
    Vector3 way = point - person.Position();
    float step = speed * Clock::FrameTime();
    // The last step lands on the point itself; a full one would overshoot it and swing back.
    person.SetPosition(way.Length() <= step ? point : person.Position() + way.Normalised() * step);
    TurnTo(person, way);
}

void Steps::Along(Node& person, float speed) {
    person.SetPosition(person.Position() + person.Forward() * (speed * Clock::FrameTime()));
}

bool Steps::IsAt(const Node& person, Vector3 point) {
    Vector3 way = point - person.Position();
    // Compares squares: 0.5 means nearer than about 0.71, with height counted.
    return Vector3::Dot(way, way) < 0.5f;
}

void Steps::Show(const Ref<engine::Animator>& figure, const char* state) {
    if (figure && figure->Now().state != state)
        figure->CrossFade(state, 0.2f);
}
