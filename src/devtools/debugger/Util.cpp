/*
 * Finds the pointer in a canvas's own coordinates, and docks nodes by giving them one point as
 * both anchors and pivot.
 */
#include "devtools/debugger/Util.h"

#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

using engine::Canvas;

Vector2 Util::ScreenPointToLocalPointInRect(const Ref<Canvas>& canvas) {
    return canvas ? Canvas::ToLocal(canvas->ThisNode(), engine::Pointers::Position()) : Vector2();
}

void Util::SetUIEdge(const Ref<Node>& target, Vector3 pos, int type, float num) {
    static constexpr Vector2 edges[] = {{0, 0.5f}, {1, 0.5f}, {0.5f, 0}, {0.5f, 1}};
    if (type < 1 || type > 4)
        return;
    Vector2 edge = edges[type - 1];
    auto& rectangle = target->Rectangle();
    rectangle.SetAnchors(edge, edge);
    rectangle.SetPivot(edge);
    // Along a side edge pos.y is kept and `num` replaces x; along bottom and top it is the other
    // way round.
    rectangle.SetAnchoredPosition(type <= 2 ? Vector2{num, pos.y} : Vector2{pos.x, num});
}
