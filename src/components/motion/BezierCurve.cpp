/*
 * Samples cubic Bezier curves into a list of points, and runs a second, smooth curve through those
 * that were kept. The constructor fills the list; Interp and PathLength only read it.
 */
#include "components/motion/BezierCurve.h"

#include <algorithm>
#include <cmath>

BezierCurve::BezierCurve(const std::vector<Vector3>& controlPoints, int pointcount, float radius,
                         Vector3 offset) {
    // The first point stays, and later ones are measured against the last one kept. The end of the
    // path is dropped too if it lies closer than `radius`.
    for (Vector3 point : GetDrawingPoints(controlPoints, pointcount))
        if (pts.empty() || (point + offset - pts.back()).Length() >= radius)
            pts.push_back(point + offset);
}

Vector3 BezierCurve::Bezier(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
    float s = 1 - t;
    return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
}

std::vector<Vector3> BezierCurve::GetDrawingPoints(const std::vector<Vector3>& p,
                                                   int segmentsPerCurve) {
    std::vector<Vector3> points;
    // Neighbouring curves share a point: seven control points make two curves that meet at the
    // fourth. Points left over at the end are ignored.
    for (std::size_t i = 0; i + 3 < p.size(); i += 3)
        for (int j = 0; j <= segmentsPerCurve; ++j)
            points.push_back(Bezier(p[i], p[i + 1], p[i + 2], p[i + 3],
                                    segmentsPerCurve ? float(j) / float(segmentsPerCurve) : 0));
    return points;
}

Vector3 BezierCurve::Interp(float t) const {
    int count = int(pts.size());
    if (count < 4) // too short to be round
        return pts.empty() ? Vector3() : t < 0.5f ? pts.front() : pts.back();
    // A Catmull-Rom spline over four neighbours, running from the second to the third. With 7
    // points, t = 0.5 gives u = 2, which is pts[3]. At t = 1 the clamp keeps `first` at 3 and u
    // becomes 1, which is pts[5].
    float u = float(count - 3) * t;
    int first = std::clamp(int(std::floor(u)), 0, count - 4);
    u -= float(first);
    Vector3 a = pts[first], b = pts[first + 1], c = pts[first + 2], d = pts[first + 3];
    return (b * 2 + (c - a) * u + (a * 2 - b * 5 + c * 4 - d) * (u * u) +
            (b * 3 - a - c * 3 + d) * (u * u * u)) /
           2;
}

float BezierCurve::PathLength() const {
    float length = 0;
    for (std::size_t i = 1; i < pts.size(); ++i)
        length += (pts[i] - pts[i - 1]).Length();
    return length;
}
