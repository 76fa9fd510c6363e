// CanvasPainter: keeps the picture of a canvas up to date with as little work as possible. Only for
// this folder, but for IsSeen and IsSeenAt; behaviours tell it what changed.
#pragma once

#include "engine/gfx/PaintList.h"
#include "engine/scene/Node.h"

namespace engine {

class Canvas;
class Visual;

class CanvasPainter {
public:
    explicit CanvasPainter(Canvas& canvas) : canvas_(canvas) {}

    // Elements at or below the node came, went or changed their order.
    static void Rearrange(const Node& node);
    // The node moved, or what fades or clips it changed.
    static void Refresh(Node& node);
    static void Resized(Node& node);
    static void Redraw(Visual& visual);
    // As of the last picture: not faded out, nor outside of what clips it.
    static bool Shows(const Visual& visual);
    // The same, and not behind a page that fills the screen. It goes through all that lies above, so ask it for what is
    // dear to draw, from elsewhere too.
    static bool IsSeen(const Visual& visual);
    // The same for a pixel of the screen: not behind a smaller picture there, nor outside of what clips it.
    static bool IsSeenAt(const Visual& visual, Vector2 pixel);

    void RefreshAll();

    // By what lies beyond the edge of the page, but for sides with two round corners.
    static Rect Widened(const Rect& area, const Vector4& beyond, const Radii& radii);

    void Arrange(); // brings order, places, clips and opacity up to date
    void Prepare(); // shapes as well

    // Back to front, as of the last Arrange.
    const std::vector<Visual*>& Visuals() const { return visuals_; }
    PaintList& List() { return list_; }

private:
    struct Around {
        PaintClipRef clip;
        float alpha = 1;
        // There is a node without a rectangle above, which doesn't tell of moves.
        bool polled = false;
        bool masked = false;
    };
    static CanvasPainter* Of(const Node& node);
    template <class F>
    static bool IsBehind(const Visual& visual, F hides);
    Around AroundOf(const Node& node) const;
    Vector4 Beyond(const Rect& area, const Matrix4& place) const;
    void Visit(Node& node, Around around, bool collect);

    Canvas& canvas_;
    PaintList list_;
    Matrix4 fromWorld_; // into the space of the topmost canvas, in which the list works
    bool arranged_ = false;
    std::vector<Visual*> visuals_, polled_, redrawn_;
    std::vector<Paint*> paints_;
    std::vector<Ref<Node>> refreshed_;
};

} // namespace engine
