// MoxCurveItem: takes a thing along a curve once, turned to where it goes. Its owner calls LerpLoop in every frame while
// it is running().
//
//   auto trip = Create<MoxCurveItem>(boat, Vector3(0, 0.2f, 0));
//   trip->SetLerp(curve, 0.01f, {this, &Pond::OnArrived}, boat);
#pragma once

#include "components/motion/BezierCurve.h"

class MoxCurveItem final : public Object {
    DESCRIBED(MoxCurveItem)

    explicit MoxCurveItem(const Ref<Node>& model = {}, Vector3 offset = {})
        : curmodel(model), offest(offset) {}

    // Ignored while it is running. `step` is the part of the way that a frame takes; `complete` gets the argument.
    void SetLerp(const BezierCurve& curve, float step, const Callback<Any>& complete,
                 const Any& argument);
    void LerpLoop();
    void Clear() { run = false; }
    bool running() const { return run; }

private:
    Ref<Node> curmodel;
    Vector3 offest;
    BezierCurve mcurve;
    float progress = 0, lerpsize = 0;
    Callback<Any> complete;
    Any deldata;
    bool run = false;
};
