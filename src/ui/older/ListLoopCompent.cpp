/*
 * Fills the content of a scroll view with nodes from a caller's function and keeps used ones for
 * later. InitListView destroys the old nodes, pooled ones included, while UpdateListView moves
 * them into pools by name, where the function can get them back through GetPrefabItem. Drags on
 * the scroll view are passed on to three actions.
 */
#include "ui/older/ListLoopCompent.h"

#include "engine/controls/ScrollView.h"
#include "ui/older/PoolManager.h"

DESCRIBE(ListLoopCompent, Behaviour)

void ListLoopCompent::Created() { InitBase(); }

// Also called before the page first shows, when lists are filled.
void ListLoopCompent::InitBase() {
    // Created and mContainerTrans both come here; without this check the drag handlers would be
    // added twice.
    if (mScrollRect)
        return;
    mScrollRect = Get<engine::ScrollView>();
    mScrollRect->FindContent();
    using Event = engine::PointerEvent;
    mScrollRect->dragBegan.Add({this, [this](const Event&) { Began(); }});
    mScrollRect->dragged.Add({this, [this](const Event&) { mOnDragingAction(); }});
    mScrollRect->dragEnded.Add({this, [this](const Event&) { Ended(); }});
}

Ref<Node> ListLoopCompent::mContainerTrans() {
    InitBase();
    return mScrollRect->content;
}

// -- Building ------------------------------------------------------------------------------------------

void ListLoopCompent::InitListView(int itemTotalCount, const MakeItem& func) {
    ClearItem();
    AddLiistView(0, itemTotalCount, func);
}

void ListLoopCompent::UpdateListView(int itemTotalCount, const MakeItem& func) {
    RecoverAllItem();
    AddLiistView(0, itemTotalCount, func);
}

void ListLoopCompent::AddLiistView(int startCount, int itemTotalCount, const MakeItem& func) {
    // The second number is how many to add, not where to stop: 20 and 10 ask for indices 20 to 29.
    // An index that yields no node is skipped.
    for (int index = startCount; index < startCount + itemTotalCount; ++index)
        if (Ref<Node> node = func(index)) {
            Place(node);
            mItemList.push_back(node);
        }
}

void ListLoopCompent::Place(const Ref<Node>& node) {
    node->SetParent(mContainerTrans());
    node->SetLocalScale(Vector3::One);
    node->SetLocalPosition({});
    // A reused node may still stand at its old place among the children; moving it last makes
    // their order that of the calls.
    node->SetLastSibling();
}

void ListLoopCompent::UpdateItemPoition(const std::vector<Ref<Node>>& list) {
    // Nodes that are missing from the new list are neither pooled nor destroyed here.
    mItemList = list;
    for (const auto& node : list)
        Place(node);
}

void ListLoopCompent::SetContainerSon(const NodeOf& son) { Place(son); }

// -- Nodes that are used again -------------------------------------------------------------------------

Ref<Node> ListLoopCompent::GetPrefabItem(const NodeOf& item) {
    // Only the name links a template to its pool, so copies must keep the template's name to be
    // found again.
    auto* pool = mItemPoolDic.Get(item->Name());
    if (!pool || pool->empty())
        return PoolManager::GetGameObject(item);
    Ref<Node> node = pool->front();
    pool->pop_front();
    node->SetActive(true);
    return node;
}

void ListLoopCompent::RecoverItem(const NodeOf& item) {
    item->SetActive(false);
    auto& pool = mItemPoolDic[item->Name()];
    if (std::ranges::find(pool, item) == pool.end()) // `item` may have been given back already
        pool.push_back(item);
}

void ListLoopCompent::RecoverAllItem() {
    // Goes backwards: if A, B and C share a name and their pool was empty, C is handed out first.
    for (auto node = mItemList.rbegin(); node != mItemList.rend(); ++node)
        RecoverItem(*node);
    mItemList.clear();
}

void ListLoopCompent::ClearItem() {
    Log::Info("列表清理");
    for (const auto& node : std::exchange(mItemList, {}))
        Destroy(node);
    for (const auto& [name, pool] : std::exchange(mItemPoolDic, {}))
        for (const auto& node : pool)
            Destroy(node);
}

// -- Drags ---------------------------------------------------------------------------------------------

void ListLoopCompent::OnMayDrag(const engine::PointerEvent&) {
    // Reads the actions at each call, so those set after InitBase count too; one of the three is
    // enough.
    mScrollRect->keepsDrags = mOnBeginDragAction || mOnDragingAction || mOnEndDragAction;
}

void ListLoopCompent::Began() {
    // Changed before the action runs, so that the action already sees the new state; Ended does
    // the same.
    mIsDraging = true;
    mOnBeginDragAction();
}

void ListLoopCompent::Ended() {
    mIsDraging = false;
    mOnEndDragAction();
}
