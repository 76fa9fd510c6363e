/*
 * Holds a callback back until a node is near the visible part of the scroll views around it. Await
 * collects these lists and switches the behaviour on; LateFrame then tests the distance until it
 * fits, switches itself off and calls.
 */
#include "ui/widgets/NearInList.h"

#include "engine/controls/ScrollView.h"
#include "engine/ui/Rectangle.h"

using engine::ScrollView;

DESCRIBE(NearInList, Behaviour)

void NearInList::Await(Node& node, const Callback<>& near) {
    std::vector<Ref<ScrollView>> lists;
    // Counts what is switched off from the node up to its nearest list; beyond that list it
    // doesn't matter.
    bool isHidden = !node.IsSwitchedOn();
    for (Ref<Node> above = node.Parent(); above; above = above->Parent())
        if (auto list = above->Get<ScrollView>())
            lists.push_back(list);
        else if (lists.empty())
            isHidden |= !above->IsSwitchedOn();
    if (lists.empty() || isHidden)
        return near();
    auto waiting = node.GetOrAdd<NearInList>();
    waiting->lists_ = std::move(lists);
    waiting->near_ = near;
    waiting->isPlaced_ = false;
    waiting->SetEnabled(true);
}

void NearInList::LateFrame() {
    // The first late frame after Await just sets the flag, as the node may not have its place yet.
    if (!std::exchange(isPlaced_, true) || !IsNear())
        return;
    // Switched off and emptied before the call, so that the callback may itself call Await and
    // start a new wait.
    SetEnabled(false);
    std::exchange(near_, nullptr)();
}

// Nearer than half of what the list shows.
bool NearInList::IsNear() const {
    const engine::Rect own = ThisNode().Rectangle().Area();
    const Vector3 centre = ThisNode().PointToWorld(own.Centre());
    // With lists inside lists, the node must be near in each of them; one that is gone no longer
    // counts.
    return std::ranges::all_of(lists_, [&](const Ref<ScrollView>& list) {
        if (!list)
            return true;
        const engine::Rect seen = list->ThisNode().Rectangle().Area();
        const Vector3 away = list->ThisNode().PointToLocal(centre) - Vector3(seen.Centre());
        // In a list 400 wide, a node 100 wide may have its centre 450 away: its edge is then 200,
        // half the list, outside.
        return std::abs(away.x) <= seen.width + own.width / 2 &&
               std::abs(away.y) <= seen.height + own.height / 2;
    });
}
