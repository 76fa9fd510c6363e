/*
 * Turns a direction of looking into a tilt of the node and opposite shifts of its two eyes,
 * reckoned each late frame from the pose kept at creation, so nothing adds up.
 */
#include "avatar/face/EyeController.h"

#include <algorithm>

DESCRIBE(EyeController, Behaviour, FIELDS(range))

void EyeController::Created() {
    mOrginLocalEular = ThisNode().LocalAngles();
    const auto& eyes = ThisNode().Children();
    if (eyes.size() < 2)
        return Log::Error("an avatar without two eyes");
    mRightEye = eyes[0];
    mLeftEye = eyes[1];
    mOrginRightPos = mRightEye->LocalPosition();
    mOrginLeftPos = mLeftEye->LocalPosition();
}

void EyeController::SetOffsetValue(float x, float y) {
    changeValue = {x, y};
    // With range.x at 4, x = 0.5 gives 2 and x = 2 is held at 4. The range must not be negative,
    // as clamp needs ordered bounds.
    offset = {std::clamp(x * range.x, -range.x, range.x),
              std::clamp(y * range.y, -range.y, range.y)};
}

void EyeController::LateFrame() {
    if (!mLeftEye || !mRightEye)
        return;
    ThisNode().SetLocalAngles(mOrginLocalEular - Vector3{0, 0, offset.y});
    mLeftEye->SetLocalPosition(mOrginLeftPos - Vector3{0, 0, offset.x / 100});
    mRightEye->SetLocalPosition(mOrginRightPos + Vector3{0, 0, offset.x / 100});
}
