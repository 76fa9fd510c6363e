/*
 * Turns a PathEase and a share of the time into progress along a segment, and copies path points
 * to and from the record that timelines keep. The record holds its eases as bare integers, which
 * are cast without a check here; a number outside the enum comes to light only when Eased gets it
 * and throws.
 */
#include "npc/timeline/path/CPC_Point.h"

#include "engine/scene/Tween.h"

DESCRIBE(PathPointData, Record,
         FIELDS(pos, euler, handleprev, handlenext, rotCurveType, posCurveType, chained, time,
                stopTime, lookForward))

static float Spring(float t) {
    // Needs t within 0 to 1, as pow has no real result for a negative base; Eased clamps it first.
    // The curve starts at 0 and ends at 1 but overshoots between: t = 0.5 gives about 1.05.
    float swing = std::sin(t * engine::Pi * (0.2f + 2.5f * t * t * t));
    return (swing * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
}

float Eased(PathEase ease, float time) {
    using engine::Ease;
    // They come in threes: in, out, and both.
    static constexpr Ease threes[] = {Ease::InQuad, Ease::InCubic, Ease::InQuart, Ease::InQuint,
                                      Ease::InSine, Ease::InExpo,  Ease::InCirc};
    static constexpr Ease late[] = {Ease::InBounce, Ease::InBack, Ease::InElastic};
    const float t = std::clamp(time, 0.0f, 1.0f);
    const int kind = int(ease);
    if (kind < 0 || ease > PathEase::Step)
        throw Error("Undefined Easing Function: " + ToText(kind));
    // EaseOutCubic is 4: 4 / 3 picks InCubic and 4 % 3 adds one for its out form, so both enums
    // must keep their threes in this order.
    if (ease < PathEase::Linear)
        return engine::Eased(Ease(int(threes[kind / 3]) + kind % 3), t);
    if (ease == PathEase::Linear)
        return t;
    if (ease == PathEase::Spring)
        return Spring(t);
    if (ease == PathEase::Step)
        return t < 0.5f ? 0 : 1;
    // EaseOutBack is 27 and EaseInBounce 23, so number is 4, which picks InBack and adds one.
    int number = kind - int(PathEase::EaseInBounce);
    return engine::Eased(Ease(int(late[number / 3]) + number % 3), t);
}

CPC_Point PathPointData::GetPointByData() const {
    // The record has no startTime, so a point made from it keeps the default of 0.
    return {.position = pos,
            .rotation = Quaternion::FromAngles(euler),
            .handleprev = handleprev,
            .handlenext = handlenext,
            .curveTypeRotation = PathEase(rotCurveType),
            .curveTypePosition = PathEase(posCurveType),
            .chained = chained,
            .time = time,
            .stopTime = stopTime,
            .lookForward = lookForward};
}

void PathPointData::SetDataByPoint(const CPC_Point& point) {
    pos = point.position;
    euler = point.rotation.Angles();
    handleprev = point.handleprev;
    handlenext = point.handlenext;
    rotCurveType = int(point.curveTypeRotation);
    posCurveType = int(point.curveTypePosition);
    chained = point.chained;
    time = point.time;
    stopTime = point.stopTime;
    lookForward = point.lookForward;
}
