// ListLoopCompent: a list on a scroll view that asks its owner for a node for every item and uses
// nodes again. The content's layout puts them in their places.
//
//   mList->InitListView(posts.size(), [this](int index) {
//       Ref<Node> row = mList->GetPrefabItem(mRow);
//       row->Get<PostRow>()->OnShow(posts[index]);
//       return row;                                    // none: the index is left out
//   });
//
// For hundreds of items or more see engine/controls/ListView.h, which builds only those in sight.
#pragma once

#include "core/util/NodeOf.h"
#include "engine/input/PointerEvent.h"

#include <deque>

namespace engine {
class ScrollView;
} // namespace engine

class ListLoopCompent final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(ListLoopCompent)

    using MakeItem = std::function<Ref<Node>(int index)>;
    void InitListView(int itemTotalCount, const MakeItem& func);   // from nothing
    void UpdateListView(int itemTotalCount, const MakeItem& func); // with the nodes that are there
    void AddLiistView(int startCount, int itemTotalCount, const MakeItem& func);

    Ref<Node> GetPrefabItem(const NodeOf& item); // a copy of this template, new or used before
    void RecoverItem(const NodeOf& item);        // hides it until it is needed again
    void RecoverAllItem();
    void ClearItem(); // ends them all

    const std::vector<Ref<Node>>& GetItemList() const { return mItemList; }
    void UpdateItemPoition(const std::vector<Ref<Node>>& list); // shows these, in this order
    void SetContainerSon(const NodeOf& son);                    // one more that is no item
    Ref<Node> mContainerTrans();

    // While a finger pulls the list: for refreshing and for the next page. While one of them is set, the
    // list keeps its drags from the page around it, also when all its rows are in sight.
    Callback<> mOnBeginDragAction, mOnDragingAction, mOnEndDragAction;
    bool mIsDraging = false;

    void Created() override;
    void OnMayDrag(const engine::PointerEvent&) override;

private:
    void InitBase();
    void Place(const Ref<Node>& node);
    void Began();
    void Ended();

    Ref<engine::ScrollView> mScrollRect;
    Map<std::string, std::deque<Ref<Node>>> mItemPoolDic; // by name, the oldest first
    std::vector<Ref<Node>> mItemList;
};
