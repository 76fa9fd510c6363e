#include "components/lines/DrawLineComponent.h"

#include "components/lines/SmoothLine.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(DrawLineComponent, engine::Visual, FIELDS(lineType))

void DrawLineComponent::Created() {
    Visual::Created();
    m_ChartWidth = ThisNode().Rectangle().Width();
    SetLineType(lineType);
}

void DrawLineComponent::SetLineType(::LineType type) {
    lineType = type;
    if (type == ::LineType::Smooth)
        line = Create<SmoothLine>();
    else
        line = Create<StraightLine>();
    SetDirty();
}

void DrawLineComponent::Draw(engine::Paint& paint) { line->DrawLine(paint); }

void DrawLineComponent::AddPoint(const std::vector<Vector3>& points) {
    line->AddPoint(points);
    SetDirty();
}
void DrawLineComponent::SetSize(float size) {
    line->size = size;
    SetDirty();
}
void DrawLineComponent::SetColor(::Colour colour) {
    line->lineColor = colour;
    SetDirty();
}

void DrawLineComponent::SetSmoothness(float value) {
    if (auto smooth = line.As<SmoothLine>())
        smooth->smoothness = value;
    SetDirty();
}
void DrawLineComponent::SetLineSmoothStyle(float value) {
    if (auto smooth = line.As<SmoothLine>())
        smooth->lineSmoothStyle = value;
    SetDirty();
}
