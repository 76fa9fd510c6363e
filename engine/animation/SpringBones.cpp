/*
 * Lets chains of nodes lag behind their animated pose and swing back to it. Find lays the nodes
 * below the roots out as a flat list of links, each after its parent, and the later passes rely on
 * that order. In each frame ReadPose takes the pose, Swing moves the links' places and Hold
 * corrects them, and Show turns the nodes towards those places. Both place and before are points
 * in the world; their difference is the speed.
 */
#include "engine/animation/SpringBones.h"

#include "engine/animation/Kinematics.h"
#include "engine/base/Type.h"
#include "engine/scene/Clock.h"

namespace engine {

DESCRIBE(SpringCollider, Behaviour, FIELDS(centre, radius, height))
DESCRIBE(SpringBones, Behaviour,
         FIELDS(roots, colliders, damping, elasticity, gravity, stiffness, inertia, radius, tip))

Vector3 SpringCollider::PushOut(Vector3 place, float placeRadius) const {
    Matrix4 toWorld = ThisNode().ToWorld();
    // Half the axis without the round ends: height 0.5 and radius 0.1 give 0.15 each way. Up to
    // twice the radius in height it is zero, which leaves a ball.
    Vector3 half = toWorld.Direction({0, std::max(0.0f, height / 2 - radius), 0});
    Vector3 middle = toWorld.Point(centre);
    if (float length = half.LengthSquared();
        length > 0) // the point of the capsule's axis beside it
        middle += half * std::clamp(Vector3::Dot(place - middle, half) / length, -1.0f, 1.0f);
    float reach = radius * toWorld.Scale().x + placeRadius;
    Vector3 out = place - middle;
    return out.LengthSquared() < reach * reach ? middle + out.Normalised() * reach : place;
}

void SpringBones::Enabled() {
    OnSolve(SolveOrder::Swinging, {this, &SpringBones::Solve});
    Settle();
}

void SpringBones::Disabled() { OffSolve(SolveOrder::Swinging, {this, &SpringBones::Solve}); }

// -- The chains --------------------------------------------------------------------------------------

void SpringBones::Find() {
    links_.clear();
    for (const auto& root : roots)
        if (root)
            AddLink(root, -1);
}

void SpringBones::AddLink(const Ref<Node>& node, int parent) {
    // The index is kept, not the reference, because adding the children may move the links in
    // memory.
    int index = int(links_.size());
    Link& link = links_.emplace_back();
    link.node = node;
    link.parent = parent;
    link.rest = node->LocalRotation();
    link.offset = node->LocalPosition();
    if (parent >= 0)
        ++links_[parent].children;
    for (Node* child : node->Children())
        AddLink(child, index);
    if (node->ChildCount() || tip <= 0)
        return;
    // The last bone has nothing below it to show its direction, so a link without a node is put
    // beyond it. If it stands 0.1 from its parent, a tip of 0.5 puts that link 0.05 further on.
    Ref<Node> above = node->Parent();
    Vector3 along = node->Position() - (above ? above->Position() : node->Position());
    ++links_[index].children;
    links_.emplace_back().parent = index;
    links_.back().offset = node->PointToLocal(node->Position() + along * tip);
}

// A bone that no clip turns still stands as it was left here, which is not its pose.
void SpringBones::ReadPose() {
    // Parents come first, so each position is read after the bones above it have gone back to
    // their pose.
    for (Link& link : links_) {
        Node* node = link.node.Get();
        if (!node) {
            if (link.parent >= 0 && links_[link.parent].node)
                link.posed = links_[link.parent].node->PointToWorld(link.offset);
            continue;
        }
        Quaternion now = node->LocalRotation(), w = link.written;
        // Exactly what Show wrote means that nothing has set the bone since, so its rest comes
        // back. Otherwise the swing would be taken for the pose and add up from frame to frame.
        if (now.x == w.x && now.y == w.y && now.z == w.z && now.w == w.w)
            node->SetLocalRotation(link.rest);
        else
            link.rest = now;
        link.posed = node->Position();
    }
}

void SpringBones::Settle() {
    if (links_.empty())
        Find();
    ReadPose();
    for (Link& link : links_)
        link.place = link.before = link.posed;
    stood_ = ThisNode().Position();
}

// -- Each frame --------------------------------------------------------------------------------------

void SpringBones::Solve() {
    constexpr float jump = 2;
    bool isNew = links_.empty();
    Vector3 stands = ThisNode().Position(), moved = stands - stood_;
    // After a jump of more than 2 the chains settle at once instead of being dragged across the
    // gap.
    if (isNew || moved.Length() > jump)
        return Settle();
    ReadPose();
    stood_ = stands;
    for (Link& link : links_) {
        // Both points shift alike, so the move itself adds no speed.
        link.place += moved * inertia;
        link.before += moved * inertia;
    }
    // Counted in sixtieths of a second and at most 3. With no time passed Swing is left out, also
    // because the next one divides by these steps.
    if (float steps = std::min(Clock::FrameTime() * 60, 3.0f); steps > 0)
        Swing(steps);
    Show();
}

void SpringBones::Swing(float steps) {
    // Powers make the result depend little on the frame rate: with 0.1 for both, two steps keep
    // 0.9 * 0.9 = 0.81 of the speed and pull 0.19 of the way.
    float keeps = std::pow(1 - damping, steps), pull = 1 - std::pow(1 - elasticity, steps);
    for (Link& link : links_) {
        if (link.parent < 0) {
            link.before = link.place = link.posed;
            continue;
        }
        Vector3 speed = (link.place - link.before) / lastSteps_;
        link.before = link.place;
        link.place += speed * (keeps * steps) + gravity * (steps * steps);

        // The pose, as it hangs on where the bone before it has swung.
        const Link& parent = links_[link.parent];
        Vector3 posed = parent.place + (link.posed - parent.posed);
        link.place += (posed - link.place) * pull;
        float length = Vector3::Distance(link.posed, parent.posed);
        // Stiffness 0 allows two bone lengths from the pose, which takes in the opposite side; 0.5
        // allows one, and 1 none.
        float most = length * (1 - stiffness) * 2;
        if (Vector3 off = link.place - posed; off.Length() > most)
            link.place = posed + off.Normalised() * most;
        Hold(link, length);
    }
    lastSteps_ = steps;
}

// Out of the colliders, and as long as the bone is.
void SpringBones::Hold(Link& link, float length) const {
    for (const auto& collider : colliders)
        if (collider && collider->IsRunning())
            link.place = collider->PushOut(link.place, radius);
    Vector3 from = links_[link.parent].place;
    // The length comes after the colliders, so pushing a link out doesn't stretch its bone.
    link.place = from + (link.place - from).Normalised() * length;
}

void SpringBones::Show() {
    // Only a bone with a single link below it is turned, as a fork has no one direction to point
    // in.
    for (Link& link : links_)
        if (link.parent >= 0 && links_[link.parent].children == 1) {
            Link& parent = links_[link.parent];
            Node* node = parent.node.Get();
            if (!node)
                continue;
            Vector3 now = link.node ? link.node->Position() : node->PointToWorld(link.offset);
            Vector3 place = node->Position();
            TurnBy(*node, now - place, link.place - place);
            // Read back from the node rather than computed, since ReadPose compares it exactly.
            parent.written = node->LocalRotation();
        }
}

} // namespace engine
