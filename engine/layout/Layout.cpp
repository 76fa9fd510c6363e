/*
 * Keeps sizes up to date by queueing nodes whose layouts changed and working them out in rounds.
 * MarkLayout climbs to the topmost layout of an unbroken chain and queues that node; LayOutBelow
 * takes the queue, sorts it by depth and lays out each entry. For one node, widths are measured
 * from the leaves up and arranged from the top down before heights start, since a height may
 * depend on the new width. The flag layoutMarked on the rectangle connects both halves: while it
 * is set, the node can't be queued again.
 */
#include "engine/layout/Layout.h"

#include "engine/base/Log.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/layout/SizeFitter.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiWorld.h"

namespace engine {

namespace {

// From the leaves up. A size that a fitter gives is there before the layout above needs it.
void Measure(Node& node, Axis axis) {
    if (!node.IsActive() || !node.HasRectangle())
        return;
    Rectangle::Parts& parts = node.Rectangle().parts;
    // The way down ends at a node without a layout; layouts below such a node are queued under
    // their own top node.
    if (parts.layout) {
        for (Node* child : node.Children())
            Measure(*child, axis);
        parts.layout->Measure(axis);
    }
    if (parts.fitter)
        parts.fitter->Apply(axis);
}

void Arrange(Node& node, Axis axis) {
    if (!node.IsActive() || !node.HasRectangle() || !node.Rectangle().parts.layout)
        return;
    node.Rectangle().parts.layout->Arrange(axis);
    for (Node* child : node.Children())
        Arrange(*child, axis);
}

void LayOut(Node& node) {
    bool& marked = node.Rectangle().layoutMarked;
    marked = true; // its own changes of sizes don't count as new ones
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        Measure(node, axis);
        Arrange(node, axis);
    }
    marked = false;
}

int Depth(const Node& node) {
    int depth = 0;
    for (Ref<Node> up = node.Parent(); up; up = up->Parent())
        ++depth;
    return depth;
}

// Lays out what is marked at or below `top`, or everywhere. New sizes may mark layouts further down.
void LayOutBelow(const Node* top) {
    constexpr int MostRounds = 20;
    auto& queue = UiWorld::Now().layouts;
    for (int round = 0; round < MostRounds; ++round) {
        std::vector<std::pair<int, Ref<Node>>> now;
        // Moves the entries that concern `top` into `now` and keeps the others for a later call.
        // An entry whose flag is already cleared, such as after RebuildLayout on that node, is
        // dropped.
        std::erase_if(queue, [&](const Ref<Node>& node) {
            if (!node || !node->Rectangle().layoutMarked)
                return true;
            if (top && !node->IsUnder(*top))
                return false;
            now.emplace_back(Depth(*node), node);
            return true;
        });
        if (now.empty())
            return;
        // Outer nodes go first, so inner ones start from the sizes that those gave them.
        std::sort(now.begin(), now.end(),
                  [](const auto& a, const auto& b) { return a.first < b.first; });
        for (auto& [depth, node] : now)
            if (node)
                LayOut(*node);
    }
    Log::Warning("layouts don't come to rest: each gives another a new size");
}

} // namespace

void MarkLayout(Node& node) {
    Node* top = &node;
    // For a text in a column in a row, the row is queued, as a wish can change sizes all the way
    // up.
    for (Node* up = top->Parent().Get(); up && up->HasRectangle() && up->Rectangle().parts.layout;
         up = up->Parent().Get())
        top = up;
    if (!top->HasRectangle())
        return;
    Rectangle& rectangle = top->Rectangle();
    if (rectangle.layoutMarked || (!rectangle.parts.layout && !rectangle.parts.fitter))
        return;
    rectangle.layoutMarked = true;
    UiWorld::Now().layouts.emplace_back(top);
}

void RebuildLayout(Node& node) {
    if (!node.HasRectangle())
        return;
    LayOut(node);
    LayOutBelow(&node);
}

void LayOutMarked() { LayOutBelow(nullptr); }

// Decides each of the three parts by itself. If a text wishes for 20 at least and prefers 80 at
// priority 0, and a LayoutSize of priority 1 sets just preferred to 120, the result is 20 and 120.
SizeWish SizeWishOf(const Node& node, Axis axis) {
    SizeWish all;
    int priorities[3] = {};
    for (Behaviour* behaviour : node.Behaviours()) {
        const auto* measured = dynamic_cast<const Measured*>(behaviour);
        if (!measured || !behaviour->IsRunning())
            continue;
        SizeWish wish = measured->Wish(axis);
        int priority = measured->WishPriority();
        int value = 0;
        for (float SizeWish::* part :
             {&SizeWish::least, &SizeWish::preferred, &SizeWish::flexible}) {
            int& best = priorities[value++];
            if (wish.*part < 0 || (all.*part >= 0 && priority < best))
                continue;
            all.*part =
                priority > best || all.*part < 0 ? wish.*part : std::max(all.*part, wish.*part);
            best = priority;
        }
    }
    return all;
}

// Measures first because a layout's wish is the one stored by its last Measure. Fitters on the way
// are applied too, so this can change sizes.
float PreferredSize(Node& node, Axis axis) {
    Measure(node, axis);
    SizeWish wish = SizeWishOf(node, axis);
    return std::max({0.0f, wish.least, wish.preferred});
}

} // namespace engine
