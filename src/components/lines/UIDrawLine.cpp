/*
 * Turns line pieces into triangles, and curves into lists of points to be joined by such pieces.
 * GetBezierList picks the control points and the number of parts, and GetBezierList2 samples the
 * curve.
 */
#include "components/lines/UIDrawLine.h"

#include "components/motion/BezierCurve.h"
#include "engine/gfx/Paint.h"

#include <algorithm>
#include <cmath>

void UIDrawLine::DrawLine(engine::Paint& vh, Vector3 p1, Vector3 p2, float size, Colour color) {
    if (p1 == p2)
        return;
    Vector2 along{p2.x - p1.x, p2.y - p1.y};
    // At right angles to the line: from (0,0) to (10,0) with size 2 it is (0,-2), so the corners
    // lie at y 2 and -2.
    Vector2 side = Vector2{along.y, -along.x}.Normalised() * size;
    engine::PaintPoint a{Vector2(p1) - side, {}, color}, b{Vector2(p2) - side, {}, color},
        c{Vector2(p2) + side, {}, color}, d{Vector2(p1) + side, {}, color};
    engine::PaintPoint points[] = {a, b, c, c, d, a};
    vh.AddTriangles(points);
}

void UIDrawLine::GetBezierList(std::vector<Vector3>& list, Vector3 sp, Vector3 ep, Vector3 before,
                               Vector3 after, float smoothness, float k) {
    constexpr int Fewest = 4, Most = 1000;
    const float reach = std::abs(sp.x - ep.x) / k;
    // The control points lie `reach` away from the ends, and that comes from the x distance alone:
    // x 0 to 40 with k 2 gives 20. For a vertical piece it is 0, and the curve is straight.
    const Vector3 p1 = before == sp ? sp : sp + (ep - before).Normalised() * reach;
    const Vector3 p2 = after == ep ? ep : ep - (after - sp).Normalised() * reach;
    const float length = std::min((ep - sp).Length(), 1e6f);
    // A length of 100 at smoothness 2 gives 50 parts. A length below the smoothness gives 0, and
    // then twice the length counts.
    float parts = std::trunc(length / (smoothness > 0 ? smoothness : 2));
    if (parts <= 0)
        parts = std::trunc(2 * length);
    // In this order also a place that is no number has the fewest.
    const int count = int(std::min(std::max(float(Fewest), parts), float(Most)));
    GetBezierList2(list, sp, ep, count, p1, p2);
}

void UIDrawLine::GetBezierList2(std::vector<Vector3>& list, Vector3 sp, Vector3 ep, int parts,
                                Vector3 p1, Vector3 p2) {
    list.clear();
    for (int i = 0; i < parts; ++i)
        list.push_back(GetBezier2(float(i) / float(parts), sp, p1, p2, ep));
    // The loop stops before t = 1, so the end is added exactly, and the list has `parts` + 1
    // points.
    list.push_back(ep);
}

Vector3 UIDrawLine::GetBezier2(float t, Vector3 sp, Vector3 p1, Vector3 p2, Vector3 ep) {
    return BezierCurve::Bezier(sp, p1, p2, ep, std::clamp(t, 0.f, 1.f));
}
