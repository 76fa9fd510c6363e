// DongTainewList: the posts of a feed. Near its end it loads more of them, pulled down past its start it
// loads anew.
// Not in use yet: MoveToTop.
#pragma once

#include "social/feed/CircleData.h"
#include "social/feed/RequestListItem.h"
#include "ui/lists/ListPages.h"

namespace engine {
class ListRow;
class ListView;
struct PointerEvent;
} // namespace engine

class DongTainewList final : public Behaviour {
    DESCRIBED(DongTainewList)

    void ShowList(DongTaiType dongTaiType, const Shared<CircleList>& circleList); // from its start
    void AddList(const Shared<CircleList>& circleList);
    void ShowRefused(); // the page didn't come: a tap or a swipe asks again
    bool IsLoading() const { return mLoadingTipStatus == LoadingRowState::Loading; }
    void MoveToTop();
    DongTaiType Kind() const { return curDongtaiType; }
    const List<Shared<CircleData>>& Posts() const { return posts_.rows; }

    void Created() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void SetState(LoadingRowState state);
    void Take(const CircleList& page);
    bool HasMore() const;
    void LoadNearEnd();
    void LoadMore();

    void OnBeginDrag(const engine::PointerEvent& event);
    void OnEndDrag(const engine::PointerEvent& event);

    void UpdateFollow(const std::string& userid, int folloe);
    void UpdateStared(const std::string& post_id, int stared);
    void UpdateDianZan(const std::string& post_id, int stared);
    void UpdatePinglun(const std::string& post_id, int pinglunnum);
    void OnRenamed(const std::string& userId, const std::string& name);
    void OnNewHead(const bool&, const Shared<MasterData>&);
    template <class F>
    void UpdatePosts(F update);

    Ref<engine::ListView> loopListView2;
    ListPages<CircleData> posts_; // the row after them is the loading row
    DongTaiType curDongtaiType = DongTaiType::def;
    bool hasMoreToFind_ = false;
    bool isOutdated_ = false; // the page on its way is from before the server's posts moved up
    LoadingRowState mLoadingTipStatus = LoadingRowState::Idle;
    std::optional<Vector2> dragpos; // where the drag began, unless a page was loading
};
