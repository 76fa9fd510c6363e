// ColliderTable: all running colliders, and a tree that finds those in a region or along a ray.
#pragma once

#include "engine/physics/PlacedShape.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace engine {

class ColliderTable {
public:
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Reshape(Collider& collider);

    // Brings every shape to where its node stands now. Whoever asks for places calls it first.
    void Follow() {
        if (seen_ != Node::Moves() && !FollowRecent())
            FollowAll();
    }

    const std::vector<PlacedShape*>& All() const { return shapes_; }
    const std::vector<PlacedShape*>& Characters() const { return characters_; }
    // Those that the next step has to look at: new, moved, reshaped.
    std::vector<PlacedShape*> TakeChanged();
    void Changed(PlacedShape& shape);
    unsigned ChangesOfOthers(const PlacedShape& shape) const { return changes_ - shape.changes; }
    void StepDone();
    long Step() const { return step_; }

    // Those whose upright boxes touch the region.
    template <class Visit>
    void EachIn(const btVector3& low, const btVector3& high, const Visit& visit) const {
        if (tree_.m_root)
            In(*tree_.m_root, low, high, visit);
    }
    // Those whose upright boxes the ray meets before `longest`, a part of `way` that visits may cut.
    template <class Visit>
    void EachAlong(const btVector3& from, const btVector3& way, const float& longest,
                   const Visit& visit) const {
        auto inverse = [](float part) { return std::abs(part) > 1e-12f ? 1 / part : 1e12f; };
        if (tree_.m_root)
            Along(*tree_.m_root, from, {inverse(way.x()), inverse(way.y()), inverse(way.z())},
                  longest, visit);
    }
    // The box around everything.
    std::pair<btVector3, btVector3> Bounds() const;

private:
    void FollowAll();
    bool FollowRecent(); // false when too much has moved
    void FollowOne(std::size_t index);
    void Place(PlacedShape& shape);
    static void Rebuild(PlacedShape& shape);

    template <class Visit>
    static void In(const btDbvtNode& node, const btVector3& low, const btVector3& high,
                   const Visit& visit) {
        if (!TestAabbAgainstAabb2(node.volume.Mins(), node.volume.Maxs(), low, high))
            return;
        if (node.isinternal()) {
            In(*node.childs[0], low, high, visit);
            In(*node.childs[1], low, high, visit);
        } else if (auto& shape = *static_cast<PlacedShape*>(node.data); shape.Overlaps(low, high)) {
            visit(shape);
        }
    }

    template <class Visit>
    static void Along(const btDbvtNode& node, const btVector3& from, const btVector3& inverse,
                      const float& longest, const Visit& visit) {
        if (!Meets(node.volume.Mins(), node.volume.Maxs(), from, inverse, longest))
            return;
        if (node.isinternal()) {
            Along(*node.childs[0], from, inverse, longest, visit);
            Along(*node.childs[1], from, inverse, longest, visit);
        } else {
            visit(*static_cast<PlacedShape*>(node.data));
        }
    }
    static bool Meets(const btVector3& low, const btVector3& high, const btVector3& from,
                      const btVector3& inverse, float longest);

    struct Watched {
        const Node* node = nullptr;
        // The top of its tree: what moves in one tree leaves the others alone.
        const Node* root = nullptr;
        unsigned placeVersion = 0;
        int layer = 0;
    };
    using Grouped = std::pair<const Node*, std::size_t>; // a root, and who is below it
    std::vector<PlacedShape*> shapes_, characters_;
    std::vector<Watched> watched_; // one for each shape
    std::vector<PlacedShape*> changed_;
    std::vector<Grouped> groups_; // sorted; as they were when isGrouped_
    bool isGrouped_ = false;
    std::vector<const Node*> movedRoots_; // kept for its memory
    btDbvt tree_;
    std::uint32_t seen_ = 0; // moves of nodes
    unsigned changes_ = 0;   // of all that there were
    long step_ = 1;
};

} // namespace engine
