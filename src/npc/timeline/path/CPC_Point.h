// CPC_Point: a place on the way of a CPC_CameraPath, and how the way goes on from there.
#pragma once

// How a segment begins and ends. The numbers are saved in scenes.
ENUM(PathEase, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic, EaseInOutCubic,
     EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint, EaseInOutQuint,
     EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseInCirc,
     EaseOutCirc, EaseInOutCirc, Linear, Spring, EaseInBounce, EaseOutBounce, EaseInOutBounce,
     EaseInBack, EaseOutBack, EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic, Step)

// How much of the way is done after that part of the time; some overshoot. Throws for an unknown kind.
float Eased(PathEase ease, float time);

struct CPC_Point {
    Vector3 position{};
    Quaternion rotation{};
    Vector3 handleprev{0, 0, -1}, handlenext{0, 0, 1}; // from its position
    PathEase curveTypeRotation = PathEase::Linear, curveTypePosition = PathEase::Linear;
    bool chained = true;      // for those who draw the path
    float time = 1;           // seconds to the next point
    float startTime = 0;      // seconds that it waits before it leaves
    float stopTime = 0;       // seconds that it waits at the next point
    bool lookForward = false; // where it goes
};

// As timelines have it.
class PathPointData : public Record {
    DESCRIBED(PathPointData)
    Vector3 pos, euler, handleprev, handlenext;
    int rotCurveType = 0, posCurveType = 0; // PathEase
    bool chained = true;
    float time = 1, stopTime = 0;
    bool lookForward = false;

    virtual CPC_Point GetPointByData() const;
    virtual void SetDataByPoint(const CPC_Point& point); // for those who write them
};
