// Line: the points of a line that a chart draws into its own picture.
#pragma once

namespace engine {
class Paint;
}

class Line : public Record {
    DESCRIBED(Line)

    std::vector<Vector3> dataPoints;
    float size = 1; // half its width
    Colour lineColor = Colour::Black;

    void AddPoint(Vector3 p) { dataPoints.push_back(p); }
    void AddPoint(const std::vector<Vector3>& points);
    virtual void DrawLine(engine::Paint&) {}
};

class StraightLine final : public Line {
    DESCRIBED(StraightLine)

    void DrawLine(engine::Paint& vh) override;
};
