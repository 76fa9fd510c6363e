/*
 * Collects points and, for a straight line, paints a strip between each two neighbours; with fewer
 * than two points it draws nothing.
 */
#include "components/lines/Line.h"

#include "components/lines/UIDrawLine.h"

DESCRIBE(Line, Record, FIELDS(dataPoints, size, lineColor))
DESCRIBE(StraightLine, Line)

void Line::AddPoint(const std::vector<Vector3>& points) {
    dataPoints.insert(dataPoints.end(), points.begin(), points.end());
}

void StraightLine::DrawLine(engine::Paint& vh) {
    for (std::size_t i = 1; i < dataPoints.size(); ++i)
        UIDrawLine::DrawLine(vh, dataPoints[i - 1], dataPoints[i], size, lineColor);
}
