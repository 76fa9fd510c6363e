// CommonTool: whether something is in front of somebody, so that heads turn to it.
#pragma once

class CommonTool {
public:
    // `forward` has a length of 1; the angle, in degrees, counts to each side. Its edges belong to it.
    static bool CheckSector(Vector3 center, Vector3 target, Vector3 forward, float radius,
                            float angle);
};
