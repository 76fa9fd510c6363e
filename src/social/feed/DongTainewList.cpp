#include "social/feed/DongTainewList.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiInewListtem.h"
#include "social/feed/DongTaiNewController.h"

using engine::ListRow;
using engine::ListView;
using engine::PointerEvent;

DESCRIBE(DongTainewList, Behaviour)

void DongTainewList::Created() {
    loopListView2 = Get<ListView>();
    auto scroll = loopListView2->Scroll();
    scroll->keepsDrags = true; // few posts can be refreshed too
    scroll->dragBegan.Add({this, &DongTainewList::OnBeginDrag});
    scroll->dragged.Add({this, &DongTainewList::OnDraging});
    scroll->dragEnded.Add({this, &DongTainewList::OnEndDrag});
    Watcher::On(MessageTypes::friendFollow, {this, &DongTainewList::UpdateFollow});
    Watcher::On(DongTaiNewController::dongtaidianzan, {this, &DongTainewList::UpdateStared});
    Watcher::On(DongTaiNewController::dongtaidianzannum, {this, &DongTainewList::UpdateDianZan});
    Watcher::On(DongTaiNewController::dongtaipinglunnum, {this, &DongTainewList::UpdatePinglun});
}

void DongTainewList::Destroyed() {
    Watcher::Off(MessageTypes::friendFollow, {this, &DongTainewList::UpdateFollow});
    Watcher::Off(DongTaiNewController::dongtaidianzan, {this, &DongTainewList::UpdateStared});
    Watcher::Off(DongTaiNewController::dongtaidianzannum, {this, &DongTainewList::UpdateDianZan});
    Watcher::Off(DongTaiNewController::dongtaipinglunnum, {this, &DongTainewList::UpdatePinglun});
}

// -- Posts ---------------------------------------------------------------------------------------------

void DongTainewList::ShowList(DongTaiType dongTaiType, const Shared<CircleList>& circleList) {
    mLoadingTipStatus = LoadingRowState::Idle;
    curDongtaiType = dongTaiType;
    circleDataList = circleList->list;
    total = circleList->total;
    curPage = circleList->page;
    loopListView2->Start(int(circleDataList.size()) + 1, this, &DongTainewList::OnGetItemByIndex);
}

void DongTainewList::AddList(const Shared<CircleList>& circleList) {
    if (!loopListView2->IsStarted())
        return;
    SetState(LoadingRowState::Idle);
    curPage = circleList->page;
    total = circleList->total;
    circleDataList.insert(circleDataList.end(), circleList->list.begin(), circleList->list.end());
    loopListView2->SetCount(int(circleDataList.size()) + 1);
}

void DongTainewList::ShowRefused() {
    if (loopListView2->IsStarted())
        SetState(LoadingRowState::Failed);
}

void DongTainewList::MoveToTop() { loopListView2->MoveTo(0); }

Ref<ListRow> DongTainewList::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    if (index == int(circleDataList.size())) {
        auto row = list->NewRow("requestitem");
        auto item = row->Get<RequestListItem>();
        item->again = {this, &DongTainewList::LoadMore};
        item->SetLoaingState(mLoadingTipStatus);
        return row;
    }
    auto row = list->NewRow("NewDongTaiItem");
    row->Get<DongTaiInewListtem>()->InitData(circleDataList[index], curDongtaiType, index);
    return row;
}

template <class F>
void DongTainewList::UpdatePosts(F update) {
    for (int index = 0; index < int(circleDataList.size()); ++index)
        if (update(*circleDataList[index]))
            loopListView2->RefreshRow(index);
}

void DongTainewList::UpdateFollow(const std::string& userid, int folloe) {
    UpdatePosts([&](CircleData& post) {
        if (post.master->user_id != userid)
            return false;
        post.master->follow = folloe;
        return true;
    });
}

void DongTainewList::UpdateStared(const std::string& post_id, int stared) {
    for (const auto& post : circleDataList)
        if (post->post_id == post_id)
            post->stared = stared; // their number comes next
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

// -- Pulling it past its ends ----------------------------------------------------------------------------

void DongTainewList::SetState(LoadingRowState state) {
    mLoadingTipStatus = state;
    loopListView2->RefreshRow(int(circleDataList.size()));
}

bool DongTainewList::MayLoadMore() const {
    return curDongtaiType == DongTaiType::Find ? total >= 1 : int(circleDataList.size()) < total;
}

void DongTainewList::OnBeginDrag(const PointerEvent& event) {
    dragpos.reset();
    if (mLoadingTipStatus != LoadingRowState::Loading)
        dragpos = event.position;
}

void DongTainewList::OnDraging(const PointerEvent&) {
    constexpr float Far = 100;
    auto row = loopListView2->Row(int(circleDataList.size()));
    auto scroll = loopListView2->Scroll();
    if (!row || mLoadingTipStatus == LoadingRowState::Loading || scroll->Room().y == 0)
        return;
    float end = scroll->Room().y - row->ThisNode().Rectangle().Height(); // of the posts
    if (scroll->Offset().y > end + Far) {
        if (mLoadingTipStatus == LoadingRowState::Failed ||
            (mLoadingTipStatus == LoadingRowState::Idle && MayLoadMore()))
            SetState(LoadingRowState::ReleaseToLoad);
    } else if (mLoadingTipStatus == LoadingRowState::ReleaseToLoad &&
               int(circleDataList.size()) < total) {
        SetState(LoadingRowState::Idle);
    }
}

void DongTainewList::OnEndDrag(const PointerEvent& event) {
    if (mLoadingTipStatus == LoadingRowState::Loading)
        return;
    constexpr float FarAbove = -200;
    if (loopListView2->Scroll()->Offset().y < FarAbove)
        Watcher::Dispatch(DongTaiNewController::doangtaitotopfreshpost);
    if (dragpos)
        Watcher::Dispatch(DongTaiNewController::doangtaishowtoprefreshormessage,
                          event.position.y <= dragpos->y);
    if (mLoadingTipStatus == LoadingRowState::ReleaseToLoad)
        LoadMore();
}

void DongTainewList::LoadMore() {
    SetState(LoadingRowState::Loading);
    bool isFirst = circleDataList.empty();
    DongTaiNewController::GetInstance()->ShowList(curDongtaiType, isFirst, false, false,
                                                  isFirst ? 1 : curPage + 1);
}
