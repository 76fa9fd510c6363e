// DongTainewList: the posts of a feed. Near its end it loads more of them, pulled down past its start it
// loads anew.
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/RequestListItem.h"

namespace engine {
class ListRow;
class ListView;
struct PointerEvent;
} // namespace engine

class DongTainewList final : public Behaviour {
    DESCRIBED(DongTainewList)

    void ShowList(DongTaiType dongTaiType, const Shared<CircleList>& circleList); // from its start
    void AddList(const Shared<CircleList>& circleList);
    void ShowRefused(); // there is no answer: a tap or a swipe asks again
    bool IsLoading() const { return mLoadingTipStatus == LoadingRowState::Loading; }
    void MoveToTop();
    DongTaiType Kind() const { return curDongtaiType; }
    const List<Shared<CircleData>>& Posts() const { return circleDataList; }

    void Created() override;
    void Destroyed() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void SetState(LoadingRowState state);
    void LoadNearEnd();
    void LoadMore();

    void OnBeginDrag(const engine::PointerEvent& event);
    void OnEndDrag(const engine::PointerEvent& event);

    void UpdateFollow(const std::string& userid, int folloe);
    void UpdateStared(const std::string& post_id, int stared);
    void UpdateDianZan(const std::string& post_id, int stared);
    void UpdatePinglun(const std::string& post_id, int pinglunnum);
    template <class F>
    void UpdatePosts(F update);

    Ref<engine::ListView> loopListView2;
    List<Shared<CircleData>> circleDataList; // the row after them is the loading row
    DongTaiType curDongtaiType = DongTaiType::def;
    int curPage = 0;
    int total = 0; // as of the last page
    LoadingRowState mLoadingTipStatus = LoadingRowState::Idle;
    std::optional<Vector2> dragpos; // where the drag began, unless a page was loading
};
