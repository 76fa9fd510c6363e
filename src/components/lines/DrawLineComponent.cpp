/*
 * Holds one line object of the chosen kind and has it paint itself when the component draws.
 * Adding points or changing the look goes through GetLine, which makes the line on first use, and
 * then marks the visual dirty.
 */
#include "components/lines/DrawLineComponent.h"

#include "components/lines/SmoothLine.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(DrawLineComponent, engine::Visual, FIELDS(lineType))

void DrawLineComponent::Created() {
    Visual::Created();
    m_ChartWidth = ThisNode().Rectangle().Width();
}

// Charts are filled before they show for the first time, too.
const Shared<Line>& DrawLineComponent::GetLine() {
    if (!line)
        SetLineType(lineType);
    return line;
}

// Even when the kind stays the same, the new line starts with the default size and colour, so set
// those afterwards.
void DrawLineComponent::SetLineType(::LineType type) {
    lineType = type;
    if (type == ::LineType::Smooth)
        line = Create<SmoothLine>();
    else
        line = Create<StraightLine>();
    SetDirty();
}

void DrawLineComponent::Draw(engine::Paint& paint) { GetLine()->DrawLine(paint); }

void DrawLineComponent::AddPoint(const std::vector<Vector3>& points) {
    GetLine()->AddPoint(points);
    SetDirty();
}
void DrawLineComponent::SetSize(float size) {
    GetLine()->size = size;
    SetDirty();
}
void DrawLineComponent::SetColor(::Colour colour) {
    GetLine()->lineColor = colour;
    SetDirty();
}

void DrawLineComponent::SetSmoothness(float value) {
    // On a straight line the cast gives null: the value is dropped, not kept for a later smooth
    // line.
    if (auto smooth = GetLine().As<SmoothLine>())
        smooth->smoothness = value;
    SetDirty();
}
void DrawLineComponent::SetLineSmoothStyle(float value) {
    if (auto smooth = GetLine().As<SmoothLine>())
        smooth->lineSmoothStyle = value;
    SetDirty();
}
