/*
 * Gives two nodes one half each of their parent by anchors, so the halves follow when the parent's
 * size changes.
 */
#include "ui/widgets/Halves.h"

#include "engine/ui/Rectangle.h"
#include "ui/mvc/LandScapeChange.h"

void Halves::Place(const Node& first, const Node& second) {
    constexpr float Gap = 24;
    auto place = [](const Node& node, Vector2 min, Vector2 max) {
        // An edge at 0.5 is the one between the halves: each gives up 12 there, 24 together, while
        // outer edges give nothing.
        auto inner = [](float edge) { return edge == 0.5f ? Gap / 2 : 0; };
        auto& rectangle = node.Rectangle();
        rectangle.SetAnchors(min, max);
        rectangle.SetOffsets({inner(min.x), inner(min.y)}, {-inner(max.x), -inner(max.y)});
    };
    const bool isWide = *LandScapeChange::isLandscape;
    place(first, isWide ? Vector2(0, 0) : Vector2(0, 0.5f),
          isWide ? Vector2(0.5f, 1) : Vector2(1, 1));
    place(second, isWide ? Vector2(0.5f, 0) : Vector2(0, 0),
          isWide ? Vector2(1, 1) : Vector2(1, 0.5f));
}
