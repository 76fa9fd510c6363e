/*
 * Moves a node along a Bezier curve by a fixed share per call: SetLerp sets up the trip, and
 * LerpLoop places and turns the node until the end, then calls back.
 */
#include "components/motion/MoxCurveItem.h"

#include <algorithm>

DESCRIBE(MoxCurveItem, Object)

void MoxCurveItem::SetLerp(const BezierCurve& curve, float step, const Callback<Any>& whenThere,
                           const Any& argument) {
    if (run)
        return;
    mcurve = curve;
    lerpsize = step;
    complete = whenThere;
    deldata = argument;
    run = true;
}

void MoxCurveItem::LerpLoop() {
    if (!run)
        return;
    if (!curmodel)
        return Clear(); // the model is gone
    progress = std::min(progress + lerpsize, 1.f);
    const Vector3 place = mcurve.Interp(progress);
    const Vector3 way = mcurve.Interp(std::min(progress + 0.01f, 1.f)) - place;
    const Quaternion currot =
        way == Vector3::Zero ? Quaternion::Identity : Quaternion::LookAlong(way);
    // The turn is eased: a frame of 0.02 s closes 2% of the angle left, so the model lags behind
    // sharp bends.
    curmodel->SetRotation(
        Quaternion::Slerp(curmodel->Rotation(), currot, std::min(Clock::FrameTime(), 1.f)));
    curmodel->SetPosition(place + offest);
    if (progress > 0.99f) {
        run = false; // first, as the callback may start it anew
        complete(deldata);
    }
}
