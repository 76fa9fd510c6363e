#include "components/lines/UIDrawLine.h"

#include "engine/gfx/Paint.h"

void UIDrawLine::DrawLine(engine::Paint& vh, Vector3 p1, Vector3 p2, float size, Colour color) {
    if (p1 == p2)
        return;
    Vector2 along{p2.x - p1.x, p2.y - p1.y};
    Vector2 side = Vector2{along.y, -along.x}.Normalised() * size;
    engine::PaintPoint a{Vector2(p1) - side, {}, color}, b{Vector2(p2) - side, {}, color},
        c{Vector2(p2) + side, {}, color}, d{Vector2(p1) + side, {}, color};
    engine::PaintPoint points[] = {a, b, c, c, d, a};
    vh.AddTriangles(points);
}
