/*
 * Keeps the posts of one feed in a scrolling list with an extra last row that shows the state of
 * loading. ShowList starts it from a given set of posts; when the end comes near, LoadMore asks
 * the controller for the next page, and AddList takes a page in, or ShowRefused marks the failure.
 * Events about authors, stars and counts change the loaded posts in place. Drags are watched too,
 * for pulling down to refresh and for telling others which way the finger went.
 */
#include "social/feed/DongTainewList.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/lists/EndInSight.h"

using engine::ListRow;
using engine::ListView;
using engine::PointerEvent;

DESCRIBE(DongTainewList, Behaviour)

void DongTainewList::Created() {
    loopListView2 = Get<ListView>();
    auto scroll = loopListView2->Scroll();
    scroll->keepsDrags = true; // few posts can be refreshed too
    scroll->dragBegan.Add({this, &DongTainewList::OnBeginDrag});
    scroll->dragEnded.Add({this, &DongTainewList::OnEndDrag});
    Watcher::On(MessageTypes::friendFollow, {this, &DongTainewList::UpdateFollow});
    Watcher::On(DongTaiNewController::dongtaidianzan, {this, &DongTainewList::UpdateStared});
    Watcher::On(DongTaiNewController::dongtaidianzannum, {this, &DongTainewList::UpdateDianZan});
    Watcher::On(DongTaiNewController::dongtaipinglunnum, {this, &DongTainewList::UpdatePinglun});
    Watcher::On(MessageTypes::UpdateUserNickName, {this, &DongTainewList::OnRenamed});
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &DongTainewList::OnNewHead});
}

// -- Posts ---------------------------------------------------------------------------------------------

void DongTainewList::ShowList(DongTaiType dongTaiType, const Shared<CircleList>& circleList) {
    // Reset before Start, since the last row reads this state when it is built.
    mLoadingTipStatus = LoadingRowState::Idle;
    isOutdated_ = false;
    curDongtaiType = dongTaiType;
    posts_ = {};
    Take(*circleList);
    // Set after Take, which adds everything as one page. A kept list of three pages has to end up
    // at 3, so that LoadMore asks for the fourth.
    posts_.page = circleList->page; // a kept list may have several pages
    loopListView2->Start(int(posts_.rows.size()) + 1, this, &DongTainewList::OnGetItemByIndex);
    EndInSight::Watch(loopListView2->Scroll(), {this, &DongTainewList::LoadNearEnd});
}

void DongTainewList::AddList(const Shared<CircleList>& circleList) {
    // A page that comes before ShowList has nothing to be added to.
    if (!loopListView2->IsStarted())
        return;
    SetState(LoadingRowState::Idle);
    // This page was asked for before the user stopped following somebody, so it is dropped and
    // asked for again.
    if (isOutdated_)
        return LoadMore();
    const std::size_t before = posts_.rows.size();
    Take(*circleList);
    loopListView2->SetCount(int(posts_.rows.size()) + 1);
    // Find is left out because its HasMore stays true while answers have a total of at least 1;
    // repeated posts could then cause one request after another without end.
    if (curDongtaiType != DongTaiType::Find && posts_.rows.size() == before && HasMore())
        LoadMore(); // the page had only posts that are known
}

void DongTainewList::Take(const CircleList& page) {
    posts_.Add(page.list, page.total, &CircleData::post_id);
    hasMoreToFind_ = page.total >= 1;
}

void DongTainewList::ShowRefused() {
    if (loopListView2->IsStarted())
        SetState(LoadingRowState::Failed);
}

void DongTainewList::MoveToTop() { loopListView2->MoveTo(0); }

Ref<ListRow> DongTainewList::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    // The list has one row more than posts: with five of them, index 5 is the row for loading,
    // whose retry calls LoadMore.
    if (index == int(posts_.rows.size())) {
        auto row = list->NewRow("requestitem");
        auto item = row->Get<RequestListItem>();
        item->again = {this, &DongTainewList::LoadMore};
        item->SetLoaingState(mLoadingTipStatus);
        return row;
    }
    auto row = list->NewRow("NewDongTaiItem");
    row->Get<DongTaiInewListtem>()->InitData(posts_.rows[index], curDongtaiType, index);
    return row;
}

// update changes a post and returns whether its row has to be drawn again. The handlers return
// true for a matching post even if the value was the same already.
template <class F>
void DongTainewList::UpdatePosts(F update) {
    for (int index = 0; index < int(posts_.rows.size()); ++index)
        if (update(*posts_.rows[index]))
            loopListView2->RefreshRow(index);
}

void DongTainewList::UpdateFollow(const std::string& userid, int folloe) {
    UpdatePosts([&](CircleData& post) {
        if (post.master->user_id != userid)
            return false;
        post.master->follow = folloe;
        return true;
    });
    // Only this list depends on whom the user follows.
    if (curDongtaiType != DongTaiType::GuanZhu)
        return;
    // A page still under way was asked for with the old follows; isOutdated_ has AddList discard
    // it.
    if (!MakingFriendProxy::IsFollowed(folloe)) {
        posts_.Shrink();
        isOutdated_ = IsLoading();
    } else if (posts_.rows.empty() && !IsLoading()) {
        LoadMore(); // the list was empty, and now somebody is followed
    }
}

void DongTainewList::UpdateStared(const std::string& post_id, int stared) {
    for (const auto& post : posts_.rows)
        if (post->post_id == post_id)
            post->stared = stared; // dongtaidianzannum brings the number
}

void DongTainewList::UpdateDianZan(const std::string& post_id, int stared) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id != post_id)
            return false;
        post.star_num = stared;
        return true;
    });
}

void DongTainewList::UpdatePinglun(const std::string& post_id, int pinglunnum) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id != post_id)
            return false;
        post.comment_num = pinglunnum;
        return true;
    });
}

void DongTainewList::OnRenamed(const std::string&, const std::string&) {
    UpdatePosts(&DongTaiNewController::RenewAuthor);
}
void DongTainewList::OnNewHead(const bool&, const Shared<MasterData>&) {
    UpdatePosts(&DongTaiNewController::RenewAuthor);
}

// -- More of them, and new ones ------------------------------------------------------------------------------

void DongTainewList::SetState(LoadingRowState state) {
    auto scroll = loopListView2->Scroll();
    // Measured before the last row is redrawn, as that may change how far the list scrolls. With
    // room for 900, an offset of 899.5 counts as the end, and the list then moves to the new end.
    const bool isAtEnd = !scroll->IsDragged() && scroll->Offset().y > scroll->Room().y - 1;
    mLoadingTipStatus = state;
    loopListView2->RefreshRow(int(posts_.rows.size()));
    if (isAtEnd) // the last row stays in sight
        scroll->SetOffset(scroll->Room());
}

void DongTainewList::LoadNearEnd() {
    // Without the loading test, staying near the end could ask for the same page twice.
    if (HasMore() && !IsLoading())
        LoadMore();
}
bool DongTainewList::HasMore() const {
    return curDongtaiType == DongTaiType::Find ? hasMoreToFind_ : !posts_.isComplete;
}

void DongTainewList::OnBeginDrag(const PointerEvent& event) {
    // A drag that begins during loading leaves no start position, so OnEndDrag reports no
    // direction for it.
    dragpos.reset();
    if (mLoadingTipStatus != LoadingRowState::Loading)
        dragpos = event.position;
}

void DongTainewList::OnEndDrag(const PointerEvent& event) {
    if (mLoadingTipStatus == LoadingRowState::Loading)
        return;
    constexpr float FarAbove = -200;
    // Offsets below zero lie above the first post: a pull to -250 asks for fresh posts, one to
    // -150 does not.
    if (loopListView2->Scroll()->Offset().y < FarAbove)
        Watcher::Dispatch(DongTaiNewController::doangtaitotopfreshpost);
    // Sends true if the finger's y has not grown: from 500 to 420 is true, to 560 false.
    if (dragpos)
        Watcher::Dispatch(DongTaiNewController::doangtaishowtoprefreshormessage,
                          event.position.y <= dragpos->y);
}

void DongTainewList::LoadMore() {
    // Cleared for the new request, which already goes by the current follows.
    isOutdated_ = false;
    // Set before the request, so that an answer arriving at once is not overwritten with Loading.
    SetState(LoadingRowState::Loading);
    // An empty list starts at page 1 whatever posts_.page says; otherwise the page after the last
    // one loaded is asked for.
    bool isFirst = posts_.rows.empty();
    DongTaiNewController::GetInstance()->ShowList(curDongtaiType, isFirst, false, false,
                                                  isFirst ? 1 : posts_.page + 1);
}
