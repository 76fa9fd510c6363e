// SmoothLine: a line that bends smoothly through its points.
#pragma once

#include "components/lines/Line.h"

class SmoothLine final : public Line {
    DESCRIBED(SmoothLine)

    float smoothness = 2;      // the length of its pieces
    float lineSmoothStyle = 2; // the more, the less it bends

    void DrawLine(engine::Paint& vh) override;

private:
    std::vector<Vector3> bezierPoints; // of one piece after the other
};
