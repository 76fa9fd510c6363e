/*
 * Turns the wheel to a given part by a tween of its angle and nods the pointer whenever another
 * part reaches the top. SetAngle moves the node and angle_ together, and PartAtTop reads the part
 * back from angle_.
 */
#include "commerce/payment/RoundCorona.h"

#include "util/GameTool.h"

DESCRIBE(RoundCorona, Behaviour, FIELDS(rotateTableNumber, offoset, Pointer))

constexpr float Length = 5; // seconds
constexpr int Rounds = 4;

void RoundCorona::Turn(int part, const Callback<>& stopped) {
    const float size = 360.0f / float(rotateTableNumber), free = size / 2 - offoset;
    float target = float(part) * size + GameTool::Random(-free, free);
    // From 0 to part 2 of 8: 90 - 360 * (1 + 4) = -1710 degrees, so always at least 4 rounds and
    // less than 5.
    target -= 360 * (std::ceil((target - angle_) / 360) + Rounds); // it turns to the right
    turn_.Kill();
    turn_ = engine::StartTween(
                this, Length,
                [=, this, from = angle_](float t) { SetAngle(engine::Mix(from, target, t)); })
                .SetEase(engine::Ease::OutCubic)
                .SetRealTime()
                .OnComplete(stopped);
}

void RoundCorona::Stop() { turn_.Kill(); }

int RoundCorona::PartAtTop() const {
    const float size = 360.0f / float(rotateTableNumber);
    // Angles grow negative, and so does the remainder: -1710 gives -38, then -6, then part 2.
    int part = int(std::floor(angle_ / size + 0.5f)) % rotateTableNumber;
    return part < 0 ? part + rotateTableNumber : part;
}

void RoundCorona::SetAngle(float angle) {
    const int before = PartAtTop();
    angle_ = angle;
    ThisNode().SetLocalAngles({0, 0, angle});
    if (PartAtTop() == before || !Pointer)
        return;
    Pointer->SetLocalAngles({0, 0, 20});
    engine::KillTweens(Pointer);
    engine::TurnLocalTo(Pointer, Quaternion::Identity, 0.12f);
}
