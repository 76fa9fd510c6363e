/*
 * Works out a node's size and local place from anchors, pivot, anchored position and size delta
 * within the parent's rectangle. Setters store these and end in Update(), which moves the node
 * and, if its area changed, goes on to the children, the painter and the layout. In the other
 * direction Placed() turns a position set on the node into an anchored position; placing_ tells
 * the two apart.
 */
#include "engine/ui/Rectangle.h"

#include "engine/layout/Layout.h"
#include "engine/scene/Node.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/UiWorld.h"

namespace engine {

// A node that was placed before it got a rectangle stays where it is; others are centred.
Rectangle::Rectangle(Node& node) : node_(node) {
    if (Vector2 place(node.LocalPosition()); place != Vector2::Zero)
        anchoredPosition_ = place - Anchor();
    else
        Update();
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin_ = min;
    anchorMax_ = max;
    Update();
}

void Rectangle::SetPivot(Vector2 pivot) {
    pivot_ = pivot;
    // Update() takes the old area with the new pivot already set, so without this it would see no
    // change and stop early.
    size_ = {}; // makes Update() place the children anew, though the size stays
    Update();
}

void Rectangle::SetAnchoredPosition(Vector2 position) {
    anchoredPosition_ = position;
    Update();
}

void Rectangle::SetSizeDelta(Vector2 delta) {
    sizeDelta_ = delta;
    Update();
}

void Rectangle::SetOffsets(Vector2 min, Vector2 max) {
    // Margins of 10 on both sides are offsets 10 and -10: the delta is -20 and, with the pivot at
    // 0.5, the position 0.
    sizeDelta_ = max - min;
    anchoredPosition_ = min + sizeDelta_ * pivot_;
    Update();
}

void Rectangle::Stretch(float margin) {
    anchorMin_ = Vector2::Zero;
    anchorMax_ = Vector2::One;
    SetOffsets({margin, margin}, {-margin, -margin});
}

void Rectangle::PutFromTopLeft(Axis axis, float distance, float size) {
    if (axis == Axis::Horizontal) {
        anchorMin_.x = anchorMax_.x = 0;
        sizeDelta_.x = size;
        anchoredPosition_.x = distance + size * pivot_.x;
    } else {
        // The y axis points up, so the top edge is 1 and distances count down. Distance 10, size
        // 40 and pivot 0.5 give -30. The other axis keeps its values.
        anchorMin_.y = anchorMax_.y = 1;
        sizeDelta_.y = size;
        anchoredPosition_.y = -distance - size * (1 - pivot_.y);
    }
    Update();
}

namespace {

const Rectangle* ParentOf(const Node& node) {
    Ref<Node> parent = node.Parent();
    return parent && parent->HasRectangle() ? &parent->Rectangle() : nullptr;
}

} // namespace

void Rectangle::SetSize(Vector2 size) {
    const Rectangle* parent = ParentOf(node_);
    // Solves the sum in Update() for the delta: 300 wide in a parent of 400 with anchors 0 and 1
    // needs -100.
    SetSizeDelta(parent ? size - parent->size_ * (anchorMax_ - anchorMin_) : size);
}

std::array<Vector3, 4> Rectangle::Corners() const {
    const Matrix4& place = node_.ToWorld();
    Rect area = Area();
    return {place.Point(area.Low()), place.Point(Vector2{area.x, area.Top()}),
            place.Point(area.High()), place.Point(Vector2{area.Right(), area.y})};
}

Rect Rectangle::AreaIn(const Node& other) const {
    Matrix4 toOther = other.ToWorld().Inverse();
    // Starts inside out, so that the first corner replaces both. All four are needed, as a turn
    // can bring any of them outermost.
    Vector2 low{1e30f, 1e30f}, high{-1e30f, -1e30f};
    for (Vector3 corner : Corners()) {
        Vector3 there = toOther.Point(corner);
        low = {std::min(low.x, there.x), std::min(low.y, there.y)};
        high = {std::max(high.x, there.x), std::max(high.y, there.y)};
    }
    return Rect::FromCorners(low, high);
}

Vector2 Rectangle::Anchor() const {
    const Rectangle* parent = ParentOf(node_);
    if (!parent)
        return {};
    // Counted from the parent's pivot, the origin of its space: in a parent 400 wide with pivot
    // 0.5, anchors at 1 give 200.
    Vector2 part = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    return (part - parent->pivot_) * parent->size_;
}

void Rectangle::Update() {
    const Rectangle* parent = ParentOf(node_);
    Rect before = Area();
    size_ = parent ? parent->size_ * (anchorMax_ - anchorMin_) + sizeDelta_ : sizeDelta_;

    Vector2 place = Anchor() + anchoredPosition_;
    Vector3 now = node_.LocalPosition();
    if (now.x != place.x || now.y != place.y) {
        // SetLocalPosition() ends in Placed(), which must not work the anchored position out again
        // from a place that came from it.
        placing_ = true;
        node_.SetLocalPosition({place.x, place.y, now.z});
        placing_ = false;
    }

    Rect area = Area();
    // Children follow from this size and pivot alone, so when the area stays, the walk down ends
    // here.
    if (area.x == before.x && area.y == before.y && area.width == before.width &&
        area.height == before.height)
        return;
    for (Node* child : node_.Children())
        if (child->HasRectangle())
            child->Rectangle().Update();
    CanvasPainter::Resized(node_);
    MarkLayout(node_);
}

void Rectangle::Placed() {
    if (!placing_)
        anchoredPosition_ = Vector2(node_.LocalPosition()) - Anchor();
    CanvasPainter::Refresh(node_);
}

void Rectangle::ParentChanged() {
    CanvasPainter::Rearrange(node_); // in the old canvas
    drawnBy = {};
    CanvasPainter::Rearrange(node_); // in the new one
    UiWorld::Now().CanvasesChanged();
    // The anchored position is kept, so the node's place is worked out anew from the other parent.
    Update();
}

void Rectangle::ChildrenChanged() {
    CanvasPainter::Rearrange(node_);
    UiWorld::Now().CanvasesChanged();
    MarkLayout(node_);
}

// Leaves out size_, which depends on this node's own parent and comes from Update().
void Rectangle::CopyFrom(const Rectangle& other) {
    anchorMin_ = other.anchorMin_;
    anchorMax_ = other.anchorMax_;
    pivot_ = other.pivot_;
    anchoredPosition_ = other.anchoredPosition_;
    sizeDelta_ = other.sizeDelta_;
    Update();
}

} // namespace engine
