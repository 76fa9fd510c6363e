/*
 * Keeps the running colliders in step with their nodes. Add and Reshape build a shape and place
 * it; Follow later compares the counted moves of nodes and places again what has moved, by way of
 * the roots of their trees or, if too much happened, by looking at all. Place is where changes
 * meet: it updates the watched state, the counters, the list for the next step and the search
 * tree. shapes_ and watched_ share their indices, and groups_ refers to them, so they must change
 * together.
 */
#include "engine/physics/ColliderTable.h"

#include <algorithm>

namespace engine {

void ColliderTable::Add(Collider& collider) {
    static std::uint32_t started = 0; // goes on in the next world: numbers are remembered
    collider.placed_ = std::make_unique<PlacedShape>(collider, ++started);
    PlacedShape& shape = *collider.placed_;
    shape.index = int(shapes_.size());
    shapes_.push_back(&shape);
    if (shape.isCharacter)
        characters_.push_back(&shape);
    watched_.emplace_back();
    isGrouped_ = false;
    Rebuild(shape);
    Place(shape);
}

void ColliderTable::Remove(Collider& collider) {
    PlacedShape& shape = *collider.placed_;
    ++changes_;
    if (shape.leaf)
        tree_.remove(shape.leaf);
    // The last shape fills the gap: when 1 of 0 to 3 goes, shape 3 becomes 1. Its index must be
    // set before the array changes, and watched_ has to follow in the same way.
    shapes_.back()->index = shape.index;
    shapes_[shape.index] = shapes_.back();
    watched_[shape.index] = watched_.back();
    shapes_.pop_back();
    if (shape.isCharacter)
        std::erase(characters_, &shape);
    watched_.pop_back();
    isGrouped_ = false;
    // changed_ holds plain pointers, and this shape is destroyed below.
    if (shape.isListed)
        std::erase(changed_, &shape);
    collider.placed_.reset();
}

void ColliderTable::Reshape(Collider& collider) {
    Rebuild(*collider.placed_);
    Place(*collider.placed_);
}

// Scenes come from users: what has no size or no end would spoil the bodies that meet it.
static bool IsSound(const btCollisionShape& shape) {
    constexpr float most = 1e6f;
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    float size = (high - low).length();
    return size > 0 && size < most; // both are false for what is no number
}

void ColliderTable::Rebuild(PlacedShape& shape) {
    shape.scale = shape.collider.ThisNode().Scale();
    shape.shape = shape.collider.MakeShape(shape.scale);
    if (shape.shape && !IsSound(*shape.shape))
        shape.shape = nullptr;
}

void ColliderTable::FollowAll() {
    seen_ = Node::Moves();
    for (std::size_t i = 0; i < shapes_.size(); ++i)
        FollowOne(i);
}

bool ColliderTable::FollowRecent() {
    constexpr std::uint32_t most = Node::KnownMoves;
    if (Node::Moves() - seen_ > most)
        return false;
    movedRoots_.clear();
    // With seen_ at 7 and 10 moves made, this reads 8, 9 and 10. Comparing with != lets the count
    // wrap around.
    for (std::uint32_t move = seen_ + 1; move != Node::Moves() + 1; ++move) {
        ObjectId id = Node::RecentMove(move);
        // A gap in the record means that a move could be missed, so Follow looks at all shapes
        // instead.
        if (id == ObjectId())
            return false;
        if (auto* node = static_cast<Node*>(Object::Find(id)))
            movedRoots_.push_back(&node->Root());
    }
    std::ranges::sort(movedRoots_);
    auto twice = std::ranges::unique(movedRoots_);
    movedRoots_.erase(twice.begin(), twice.end());
    // Placing a shape may clear isGrouped_ during the loop, but groups_ itself stays as it is
    // until StepDone, so the range remains valid.
    if (isGrouped_) {
        for (const Node* root : movedRoots_)
            for (auto [first, last] = std::ranges::equal_range(groups_, root, {}, &Grouped::first);
                 first != last; ++first)
                FollowOne(first->second);
    } else {
        for (std::size_t i = 0; i < watched_.size(); ++i)
            if (std::ranges::binary_search(movedRoots_, watched_[i].root))
                FollowOne(i);
    }
    seen_ = Node::Moves();
    return true;
}

void ColliderTable::StepDone() {
    ++step_;
    // Sorts the groups again only if a shape was added, removed or found under another root since
    // the last time.
    if (std::exchange(isGrouped_, true))
        return;
    groups_.clear();
    for (std::size_t i = 0; i < watched_.size(); ++i)
        groups_.emplace_back(watched_[i].root, i);
    std::ranges::sort(groups_);
}

void ColliderTable::FollowOne(std::size_t index) {
    const Watched& watched = watched_[index];
    if (watched.node->PlaceVersion() == watched.placeVersion &&
        watched.node->Layer() == watched.layer)
        return;
    // The scale is built into the shape, so a change of it needs a new one; other moves just place
    // the old one.
    if (!(watched.node->Scale() == shapes_[index]->scale))
        Rebuild(*shapes_[index]);
    Place(*shapes_[index]);
}

void ColliderTable::Place(PlacedShape& shape) {
    Node& node = shape.collider.ThisNode();
    const Node* root = &node.Root();
    isGrouped_ &= watched_[shape.index].root == root;
    watched_[shape.index] = {&node, root, node.PlaceVersion(), node.Layer()};
    shape.place.setOrigin(ToBullet(node.PointToWorld(shape.collider.Centre())));
    shape.place.setRotation(ToBullet(node.Rotation()));
    shape.movedIn = step_;
    // Both counters rise together, so their difference, which ChangesOfOthers gives, isn't touched
    // by the shape's own moves.
    ++shape.changes;
    ++changes_;
    Changed(shape);
    // A collider with nothing to touch stays in the table, but searches through the tree don't
    // find it.
    if (!shape.shape) {
        if (shape.leaf)
            tree_.remove(std::exchange(shape.leaf, nullptr));
        return;
    }
    shape.shape->getAabb(shape.place, shape.low, shape.high);
    btDbvtVolume region = btDbvtVolume::FromMM(shape.low, shape.high);
    constexpr float room = 0.1f; // so that small moves leave the tree as it is
    if (shape.leaf)
        tree_.update(shape.leaf, region, room);
    else
        shape.leaf = tree_.insert(region, &shape);
}

void ColliderTable::Changed(PlacedShape& shape) {
    if (!std::exchange(shape.isListed, true))
        changed_.push_back(&shape);
}

std::vector<PlacedShape*> ColliderTable::TakeChanged() {
    for (PlacedShape* shape : changed_)
        shape->isListed = false;
    return std::exchange(changed_, {});
}

std::pair<btVector3, btVector3> ColliderTable::Bounds() const {
    btVector3 nowhere(0, 0, 0);
    if (!tree_.m_root)
        return {nowhere, nowhere};
    return {tree_.m_root->volume.Mins(), tree_.m_root->volume.Maxs()};
}

bool ColliderTable::Meets(const btVector3& low, const btVector3& high, const btVector3& from,
                          const btVector3& inverse, float longest) {
    // Finds the parts of the way at which the ray enters and leaves the box on each axis; it meets
    // the box if the last entry comes no later than the first exit. From 0 along 10, a side from 2
    // to 4 gives 0.2 and 0.4, so a `longest` of 0.1 misses it.
    btVector3 a = (low - from) * inverse, b = (high - from) * inverse;
    btVector3 in = a, out = a;
    in.setMin(b);
    out.setMax(b);
    float first = std::max({in.x(), in.y(), in.z(), 0.0f});
    return first <= std::min({out.x(), out.y(), out.z(), longest});
}

} // namespace engine
