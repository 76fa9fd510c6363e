// TweenMove: flies a node to a place, faster and faster. Its owner calls TweenLoop in each frame.
#pragma once

#include "components/motion/BezierCurve.h"

class TweenMove {
public:
    explicit TweenMove(const Ref<Node>& node, bool looknext)
        : msprite(node), lookatnext(looknext) {}

    // Parts of the way in a second, and how many more with each second.
    void StartTween(Vector3 targetpos, float speed, float power, const Callback<>& complete);
    void TweenLoop();
    void Stop(); // as if it were there

private:
    Ref<Node> msprite;
    bool lookatnext; // it turns to where it flies
    BezierCurve curve;
    float curvepre = 0, tweentime = 0;
    float tweenspeed = 0, tweenpower = 0;
    Callback<> completecb;
};
