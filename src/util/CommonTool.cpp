/*
 * Tests distance first, then the angle between two directions.
 */
#include "util/CommonTool.h"

bool CommonTool::CheckSector(Vector3 center, Vector3 target, Vector3 forward, float radius,
                             float angle) {
    // Float arithmetic may turn an edge of 45 degrees into 45.0001, which must still count.
    constexpr float Rounding = 1e-3f;
    Vector3 way = target - center;
    return way.Length() <= radius && Vector3::Angle(forward, way) <= angle + Rounding;
}
