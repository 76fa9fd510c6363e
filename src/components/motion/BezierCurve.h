// BezierCurve: a smooth way near its control points: the first, fourth, seventh and so on lie on it.
// Not in use yet: PathLength.
#pragma once

class BezierCurve {
public:
    BezierCurve() = default;
    // `pointcount` steps between two points that it passes; of these, those stay that are `radius` apart.
    BezierCurve(const std::vector<Vector3>& controlPoints, int pointcount, float radius,
                Vector3 offset = {});

    static Vector3 Bezier(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t);
    static std::vector<Vector3> GetDrawingPoints(const std::vector<Vector3>& controlPoints,
                                                 int segmentsPerCurve);

    Vector3 Interp(float t) const; // from its second point, at 0, to the last but one
    float PathLength() const;
    const std::vector<Vector3>& Points() const { return pts; }

private:
    std::vector<Vector3> pts;
};
