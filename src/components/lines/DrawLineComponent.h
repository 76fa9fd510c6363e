// DrawLineComponent: draws one line through its points, straight or smooth, for charts and what people draw. Points are
// in the node's own space.
//
//   line->SetLineType(LineType::Smooth); // a new line, without points
//   line->AddPoint({Vector3(0, 0, 0), Vector3(40, 30, 0)});
//
// Not in use yet: chartWidth, SetSmoothness, SetLineSmoothStyle.
#pragma once

#include "engine/ui/Visual.h"

class Line;

ENUM(LineType, Straight, Smooth)

class DrawLineComponent final : public engine::Visual {
    DESCRIBED(DrawLineComponent)

    ::LineType LineType() const { return lineType; }
    void SetLineType(::LineType type);
    const Shared<Line>& GetLine();
    float chartWidth() const { return m_ChartWidth; } // as it was at first

    void AddPoint(Vector3 point) { AddPoint(std::vector{point}); }
    void AddPoint(const std::vector<Vector3>& points);
    void SetSize(float size); // half the line's width
    void SetColor(::Colour colour);
    // Of smooth lines; see SmoothLine.
    void SetSmoothness(float value);
    void SetLineSmoothStyle(float value);

protected:
    void Created() override;
    void Draw(engine::Paint& paint) override;

private:
    ::LineType lineType = ::LineType::Straight;
    Shared<Line> line;
    float m_ChartWidth = 0;
};
