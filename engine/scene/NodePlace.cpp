// Node: its place.
#include "engine/scene/Node.h"
#include "engine/scene/SceneTree.h"
#include "engine/ui/Rectangle.h"

namespace engine {

using Column = float __attribute__((vector_size(16)));

// Runs when something has moved since the last check. Say A stands above B and moves, so that A's
// version goes from 1 to 2: B, when asked, finds its parentVersion_ still at 1 and works its
// matrix out anew. Had a node elsewhere moved, both versions would agree and the old matrix would
// stay.
void Node::UpdatePlace() const {
    // Has to come first, as it may raise the parent's placeVersion_ that is compared below.
    const float* above = parent_ ? parent_->Placed() : nullptr;
    // Noted even if the matrix still holds, so that further questions before the next move cost
    // one comparison.
    checkedAt_ = moves_;
    if (!moved_ && (!above || parentVersion_ == parent_->placeVersion_))
        return;
    moved_ = false;
    ++placeVersion_;

    // The parent's matrix times that of the local place, a column at a time.
    Column x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin{};
    if (above) {
        parentVersion_ = parent_->placeVersion_;
        std::memcpy(&x, above, 16); // copies a fourth number along, which isn't used
        std::memcpy(&y, above + 3, 16);
        std::memcpy(&z, above + 6, 16);
        // The columns lie three floats apart, so the fourth number read above is the start of the
        // next column. The last one begins at 9 of 12, where 16 bytes would run past the end.
        std::memcpy(&origin, above + 9, 12);
    }
    Quaternion q = rotation_;
    float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z, xy = q.x * q.y, xz = q.x * q.z;
    float yz = q.y * q.z, wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
    // The first three are the parent's axes mixed by the rotation matrix of q, which takes q to
    // have length 1, and then scaled. The fourth is the local position along the parent's axes,
    // from the parent's origin.
    Column columns[4] = {
        (x * (1 - 2 * (yy + zz)) + y * (2 * (xy + wz)) + z * (2 * (xz - wy))) * scale_.x,
        (x * (2 * (xy - wz)) + y * (1 - 2 * (xx + zz)) + z * (2 * (yz + wx))) * scale_.y,
        (x * (2 * (xz + wy)) + y * (2 * (yz - wx)) + z * (1 - 2 * (xx + yy))) * scale_.z,
        x * position_.x + y * position_.y + z * position_.z + origin};
    for (int i = 0; i < 4; ++i)
        std::memcpy(toWorld_ + 3 * i, &columns[i], 12);
}

// After billions of moves the count begins anew, and no node may take an old check for a new one.
void Node::CountMove() {
    ++moves_;
    // Whoever knows which node it was writes its id here after this call.
    recent_[moves_ % KnownMoves] = {};
    if (moves_ != 0)
        return;
    // 0 is left out of the count because it stands for "never checked" in checkedAt_.
    moves_ = 1;
    auto forget = [](auto& self, const std::vector<Node*>& nodes) -> void {
        for (Node* node : nodes) {
            node->checkedAt_ = 0;
            self(self, node->children_);
        }
    };
    forget(forget, SceneTree::Tops());
}

// Marks the parents too, since Stir acts only on the node that moved itself. A flag is used up by
// one Stir, so whoever wants to hear again has to call Watch again.
void Node::Watch() {
    for (Node* node = this; node; node = node->parent_)
        node->isWatched_ = true;
}

void Node::Moved() {
    moved_ = true;
    Stir();
    CountMove();
    // After CountMove, which chooses the entry and empties it.
    recent_[moves_ % KnownMoves] = Id();
    if (rectangle_)
        rectangle_->Placed();
}

static bool IsSame(Vector3 a, Vector3 b) { return a.x == b.x && a.y == b.y && a.z == b.z; }

void Node::SetLocalPosition(Vector3 position) {
    // Needs engine:: because Node::IsSame, which takes quaternions, hides the free function here.
    if (engine::IsSame(position_, position))
        return;
    position_ = position;
    Moved();
}

void Node::SetLocalRotation(Quaternion rotation) {
    // Left as it was given, if it is a rotation; files and peers round theirs.
    if (std::abs(Quaternion::Dot(rotation, rotation) - 1) > 1e-5f)
        rotation = rotation.Normalised();
    if (IsSame(rotation_, rotation))
        return;
    rotation_ = rotation;
    Moved();
}

void Node::SetLocalScale(Vector3 scale) {
    if (engine::IsSame(scale_, scale))
        return;
    scale_ = scale;
    Moved();
}

Vector3 Node::LocalAngles() const {
    return IsSame(rotation_, anglesOf_) ? angles_ : rotation_.Angles();
}

void Node::SetLocalAngles(Vector3 degrees) {
    SetLocalRotation(Quaternion::FromAngles(degrees));
    angles_ = degrees;
    // Takes the stored rotation, which the setter may have normalised, so that LocalAngles finds
    // an exact match until the node is turned.
    anglesOf_ = rotation_;
}

Vector3 Node::Position() const {
    const float* m = Placed();
    return {m[9], m[10], m[11]};
}

Quaternion Node::Rotation() const {
    Quaternion rotation = rotation_;
    for (const Node* node = parent_; node; node = node->parent_)
        rotation = node->rotation_ * rotation;
    return rotation;
}

Vector3 Node::Angles() const {
    Quaternion rotation = Rotation();
    return IsSame(rotation, anglesOf_) ? angles_ : rotation.Angles();
}

Vector3 Node::Scale() const {
    // Exact wherever scales simply multiply.
    Vector3 scale = scale_;
    bool isTurned = false;
    for (const Node* node = this; node->parent_; node = node->parent_) {
        // The node's rotation lies between its own scale and its parent's, so it counts before the
        // parent's scale is looked at, and for all scales above.
        isTurned |= !IsSame(node->rotation_, Quaternion::Identity);
        Vector3 above = node->parent_->scale_;
        if (isTurned && (above.x != above.y || above.y != above.z)) {
            Matrix4 m = ToWorld();
            // Turning the columns back leaves the scale on the diagonal. A node of scale 1, turned
            // by 90 degrees about z below a parent of scale (2, 1, 1), gives (1, 2, 1), where
            // multiplying would give (2, 1, 1).
            Quaternion back = Rotation().Inverse();
            return {(back * Vector3{m.m[0], m.m[1], m.m[2]}).x,
                    (back * Vector3{m.m[4], m.m[5], m.m[6]}).y,
                    (back * Vector3{m.m[8], m.m[9], m.m[10]}).z};
        }
        scale = scale * above;
    }
    return scale;
}

void Node::SetPosition(Vector3 position) {
    SetLocalPosition(parent_ ? parent_->PointToLocal(position) : position);
}

void Node::SetRotation(Quaternion rotation) {
    // The world rotation is the parent's times the local one, so the parent's inverse goes on the
    // left.
    SetLocalRotation(parent_ ? parent_->Rotation().Inverse() * rotation : rotation);
}

void Node::SetAngles(Vector3 degrees) {
    SetRotation(Quaternion::FromAngles(degrees));
    angles_ = degrees;
    // Read back through the parents, because Angles compares with that result and rounding may
    // make it differ from what was set.
    anglesOf_ = Rotation();
}

Vector3 Node::PointToLocal(Vector3 world) const { return ToWorld().Inverse().Point(world); }

void Node::LookAt(Vector3 target, Vector3 up) {
    Vector3 way = target - Position();
    // A target at the node's own position gives no direction, so the rotation stays.
    if (way != Vector3::Zero)
        SetRotation(Quaternion::LookAlong(way, up));
}

// The new turn stands on the right, which makes it go about the node's own axes; on the left it
// would go about the parent's.
void Node::Turn(Vector3 degrees) { SetLocalRotation(rotation_ * Quaternion::FromAngles(degrees)); }

} // namespace engine
