// Rectangle: the size and place of a UI node within its parent's rectangle. Everything in a canvas
// has one; a node gets it with its first UI behaviour or from AddRectangle().
//
//   auto& r = node->Rectangle();
//   r.Stretch();                                  // fills the parent
//   r.SetAnchors({0.5f, 1}, {0.5f, 1});           // hangs from the middle of the parent's top edge
//   r.SetPivot({0.5f, 1});                        // by the middle of its own top edge
//   r.SetAnchoredPosition({0, -108});
//   r.SetSize({888, 120});                        // whatever the anchors are
//
// Sizes follow at once; only what layouts and canvases decide is old until the frame ends
// (see Layout.h).
#pragma once

#include "engine/base/Ref.h"
#include "engine/layout/Measured.h"
#include "engine/math/Rect.h"

#include <array>

namespace engine {

class Canvas;
class CanvasGroup;
class LayoutGroup;
class Mask;
class Node;
class SizeFitter;
class Visual;

class Rectangle {
public:
    explicit Rectangle(Node& node);
    Rectangle(const Rectangle&) = delete;
    Rectangle& operator=(const Rectangle&) = delete;

    Node& ThisNode() const { return node_; }

    // Parts of the parent's size, from its lower left corner (0, 0) to its upper right (1, 1),
    // that the lower left and upper right corners follow.
    Vector2 AnchorMin() const { return anchorMin_; }
    Vector2 AnchorMax() const { return anchorMax_; }
    void SetAnchorMin(Vector2 anchor) { SetAnchors(anchor, anchorMax_); }
    void SetAnchorMax(Vector2 anchor) { SetAnchors(anchorMin_, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);

    // The point of the own size that is placed, turned about and scaled about.
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);

    // From the anchors (their point at the pivot) to the pivot.
    Vector2 AnchoredPosition() const { return anchoredPosition_; }
    void SetAnchoredPosition(Vector2 position);

    // How much larger it is than the area between its anchors.
    Vector2 SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(Vector2 delta);

    // From the anchors to the lower left and upper right corners.
    Vector2 OffsetMin() const { return anchoredPosition_ - sizeDelta_ * pivot_; }
    Vector2 OffsetMax() const { return anchoredPosition_ + sizeDelta_ * (Vector2::One - pivot_); }
    void SetOffsetMin(Vector2 offset) { SetOffsets(offset, OffsetMax()); }
    void SetOffsetMax(Vector2 offset) { SetOffsets(OffsetMin(), offset); }
    void SetOffsets(Vector2 min, Vector2 max);

    // Over the whole parent, but for a margin.
    void Stretch(float margin = 0);

    // At a distance from the parent's left or top edge, whatever its size will be.
    void PutFromTopLeft(Axis axis, float distance, float size);

    Vector2 Size() const { return size_; }
    float SizeAlong(Axis axis) const { return axis == Axis::Horizontal ? size_.x : size_.y; }
    float Width() const { return size_.x; }
    float Height() const { return size_.y; }
    void SetSize(Vector2 size); // keeps the anchors
    void SetWidth(float width) { SetSize({width, size_.y}); }
    void SetHeight(float height) { SetSize({size_.x, height}); }

    // In the node's own space, whose origin is the pivot.
    Rect Area() const { return {-size_.x * pivot_.x, -size_.y * pivot_.y, size_.x, size_.y}; }

    // In the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> Corners() const;
    // The smallest upright rectangle around it in the space of another node.
    Rect AreaIn(const Node& other) const;

    // -- For Node only ---------------------------------------------------------------------------
    // Node keeps the local place. The rectangle sets it, through Node::SetLocalPosition, whenever
    // something changes that it follows from. In return Node tells:
    void Placed(); // at the end of every setter of its position, rotation or scale
    // As soon as it has another parent, or none, and before it is put back to its place in the
    // world (Keep::WorldPlace).
    void ParentChanged();
    // A child came, went, moved among its siblings or was switched on or off.
    void ChildrenChanged();
    void CopyFrom(const Rectangle& other);

    // -- For this folder only --------------------------------------------------------------------
    // What runs on the node, so that nobody has to search for it.
    struct Parts {
        Visual* visual = nullptr; // the first one; they are chained
        engine::Mask* mask = nullptr;
        CanvasGroup* group = nullptr;
        engine::Canvas* canvas = nullptr;
        LayoutGroup* layout = nullptr;
        SizeFitter* fitter = nullptr;
    };
    Parts parts;
    Ref<engine::Canvas> drawnBy; // as of the last picture
    bool refreshing = false;     // waits for CanvasPainter
    bool layoutMarked = false;   // waits for LayOutMarked

private:
    void Update();          // size and place from what is set
    Vector2 Anchor() const; // the point that AnchoredPosition counts from, in the parent's space

    Node& node_;
    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchoredPosition_, sizeDelta_{100, 100};
    Vector2 size_{100, 100};
    bool placing_ = false;
};

} // namespace engine
