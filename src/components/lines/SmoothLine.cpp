/*
 * Paints a curve between each two neighbouring points as a chain of short straight strips,
 * refilling one buffer for each pair.
 */
#include "components/lines/SmoothLine.h"

#include "components/lines/UIDrawLine.h"

DESCRIBE(SmoothLine, Line, FIELDS(smoothness, lineSmoothStyle))

void SmoothLine::DrawLine(engine::Paint& vh) {
    // Not `i < size() - 1`, which would wrap around for an empty list.
    for (std::size_t i = 0; i + 1 < dataPoints.size(); ++i) {
        const Vector3 sp = dataPoints[i], ep = dataPoints[i + 1];
        const Vector3 before = i >= 2 ? dataPoints[i - 2] : Vector3::Zero;
        UIDrawLine::GetBezierList(bezierPoints, sp, ep, before, ep, smoothness, lineSmoothStyle);
        for (std::size_t j = 1; j < bezierPoints.size(); ++j)
            UIDrawLine::DrawLine(vh, bezierPoints[j - 1], bezierPoints[j], size, lineColor);
    }
}
