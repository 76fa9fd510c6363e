/*
 * Shows films in a list whose rows are as high as the list itself, and turns each swipe into a
 * step of at most one film. ShowTab empties posts_ and LoadMore fetches the next page, whose reply
 * goes to AddList or marks a failure. isrequest keeps requests to one at a time, and list_ drops
 * replies that a change of tab has overtaken. curitemindex says which row may play, and TellPages
 * passes it on after a swipe. Likes, follows and counts are heard as events, written into the
 * posts, and then shown by the rows.
 */
#include "social/clips/VideoDyView.h"

#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Rectangle.h"
#include "social/clips/VideoDyListItem.h"
#include "social/clips/VideoDyPinLunPlane.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/dialogs/UniversalHnit.h"

#include <climits>

DESCRIBE(VideoDyView, brask::uikit::BaseView)

using engine::Button;
using engine::ListRow, engine::ListView;
using Feed = DongTaiNewController;

void VideoDyView::OnCreate() {
    BaseView::OnCreate();
    auto tap = [&](const char* name, const Callback<>& then) {
        // Looks among inactive nodes too, since ShowState switches "Failed" off while there is
        // nothing to retry.
        Frame()->Find(name)->GetBelow<Button>(Inactive::Include)->clicked.Add(then);
    };
    tap("backBtn", {this, [this] { SendMessage(GameCustomEvent::CloseVideoDyView); }});
    tap("Failed", {this, &VideoDyView::LoadMore});
    auto tab = [&](const char* name, VideoDyController::Tab which) {
        Frame()->Find(name)->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                                     if (isOn)
                                                                         ShowTab(which);
                                                                 }});
    };
    tab("Tabs/recommendBtn", VideoDyController::Recommended);
    tab("Tabs/followBtn", VideoDyController::Followed);
    waiting_ = Frame()->Find("Waiting");
    failed_ = Frame()->Find("Failed");
    nothing_ = Frame()->Find("Nothing");
    videoDyPinLunPlane = Frame()->Find("pinlunPlane")->Get<VideoDyPinLunPlane>();

    loopListView2 = Frame()->Find("contentlist")->Get<ListView>();
    loopListView2->Start(0, this, &VideoDyView::OnGetItemByIndex);
    auto scroll = loopListView2->Scroll();
    scroll->dragBegan.Add({this, &VideoDyView::OnBeginDrag});
    scroll->dragEnded.Add({this, &VideoDyView::OnListDragEnd});
    Listen();
    // Comes last, as it uses the list and the signs found above.
    ShowTab(VideoDyController::Recommended);
}

// -- Its posts ---------------------------------------------------------------------------------------------------

void VideoDyView::ShowTab(VideoDyController::Tab tab) {
    curbtnIndex = tab;
    posts_ = {};
    curitemindex = 0;
    list_.Next();
    // A reply that list_ has just made unwanted won't clear this any more, and LoadMore would
    // return at once if it stayed set.
    isrequest = false;
    loopListView2->SetCount(0, ListView::Place::Start);
    LoadMore();
}

void VideoDyView::LoadMore() {
    // The page number comes from posts_.page, which moves on only with a reply, so a second
    // request now would fetch the same page.
    if (isrequest || posts_.isComplete)
        return;
    isrequest = true;
    hasFailed_ = false;
    ShowState();
    auto refused = [this] {
        isrequest = false; // the next swipe asks again
        hasFailed_ = true;
        ShowState();
    };
    VideoDyController::GetInstance()->GetVideoDyData(curbtnIndex, posts_.page + 1,
                                                     list_.IfWanted(this, &VideoDyView::AddList),
                                                     list_.IfWanted(refused));
}

void VideoDyView::AddList(const Shared<CircleList>& posts) {
    isrequest = false;
    const std::size_t before = posts_.rows.size();
    // Of what it recommends the server only says whether there is more.
    const bool hasMore = curbtnIndex == VideoDyController::Recommended && posts->total > 0;
    // For recommended films a total of 1 only means that more will come, so Unknown is passed on;
    // a total of 0 is passed as it is and ends the list. The other tab's total is taken at its
    // word.
    posts_.Add(posts->list, hasMore ? posts_.Unknown : posts->total, &CircleData::post_id);
    loopListView2->SetCount(int(posts_.rows.size()));
    // Under a finger the list is left alone; OnListDragEnd snaps it when the finger lets go.
    if (!loopListView2->Scroll()->IsDragged())
        loopListView2->SnapTo(curitemindex); // it may have been sliding there
    ShowState();
    // With no new row there may be no swipe to ask again, so it goes on by itself until a page
    // brings something new or the list is complete. This works only because isrequest was cleared
    // above.
    if (posts_.rows.size() == before)
        LoadMore(); // the page had only films that are known
}

void VideoDyView::ShowState() {
    // The signs are for an empty list only. Once there are films, OnMove tells of a failure or the
    // end with a toast.
    bool isEmpty = posts_.rows.empty();
    waiting_->SetActive(isEmpty && isrequest);
    failed_->SetActive(isEmpty && hasFailed_);
    nothing_->SetActive(isEmpty && posts_.isComplete);
}

Ref<ListRow> VideoDyView::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    auto row = list->NewRow("videoItem");
    row->ThisNode().Rectangle().SetHeight(list->ThisNode().Rectangle().Height());
    row->Get<VideoDyListItem>()->InitData(this, posts_.rows[std::size_t(index)],
                                          index == curitemindex);
    return row;
}

// -- Swipes --------------------------------------------------------------------------------------------------------

void VideoDyView::OnBeginDrag(const engine::PointerEvent& event) {
    // Otherwise the list would go on sliding to its place against the finger.
    loopListView2->StopSnapping();
    startdownpos = event.position.y;
}

void VideoDyView::OnListDragEnd(const engine::PointerEvent& event) {
    // On a screen 2400 high that is 300: a way of 301 goes one film on, -301 one back, and 300
    // stays.
    const float enough = engine::Device::ScreenSize().y / 8;
    const float way = event.position.y - startdownpos;
    OnMove(std::abs(way) <= enough ? 0 : way > 0 ? 1 : -1);
}

// A step of 0 matters too: dragging has stopped the snapping, and the list has to slide back to
// its film.
void VideoDyView::OnMove(int step) {
    constexpr int ahead = 2; // so many are left when more are asked for
    const int last = int(posts_.rows.size()) - 1;
    // Asked before LoadMore below, which clears hasFailed_ as it tries again.
    if (step > 0 && curitemindex == last && (posts_.isComplete || hasFailed_))
        Toast(posts_.isComplete ? "没有更多视频了" : "加载失败");
    // Without films last is -1; the inner max keeps the range at 0 to 0, as clamp needs a lower
    // bound that isn't above the upper.
    curitemindex = std::clamp(curitemindex + step, 0, std::max(last, 0));
    // Takes away what speed the swipe left, so that it doesn't work against the snapping.
    loopListView2->Scroll()->SetSpeed({});
    loopListView2->SnapTo(curitemindex);
    TellPages();
    // With 10 films last is 9, so arriving at index 7 asks for more.
    if (curitemindex + ahead >= last)
        LoadMore();
}

void VideoDyView::TellPages() {
    for (const auto& row : loopListView2->Rows())
        if (row)
            row->Get<VideoDyListItem>()->SilderCurIndex(row->Index() == curitemindex);
}

// -- What becomes of them -----------------------------------------------------------------------------------------

void VideoDyView::OpenPinLun(const Shared<CircleData>& post) { videoDyPinLunPlane->SetShow(post); }

void VideoDyView::Listen() {
    Hearing hears(this);
    hears(MessageTypes::friendFollow, &VideoDyView::RefreshGuanZhu);
    hears(Feed::dongtaidianzan, &VideoDyView::RefreshDianZan);
    hears(Feed::dongtaidianzannum, &VideoDyView::RefreshDianZanNum);
    hears(Feed::dongtaipinglunnum, &VideoDyView::RefreshPingLunNum);
}

// Changes the posts first and then has the rows on hand read them again, which works because rows
// and posts_ share the same objects. Films without a row get their marks from InitData later.
template <class F>
void VideoDyView::UpdatePosts(F change) {
    for (const auto& post : posts_.rows)
        change(*post);
    for (const auto& row : loopListView2->Rows())
        if (row)
            row->Get<VideoDyListItem>()->ShowMarks();
}

// The server's second tab has only films of whom one follows.
void VideoDyView::RefreshGuanZhu(const std::string& userid, const int& follow) {
    UpdatePosts([&](CircleData& post) {
        // Goes through all the posts, as one author may have several in the list.
        if (post.master->user_id == userid)
            post.master->follow = follow;
    });
    if (curbtnIndex != VideoDyController::Followed || MakingFriendProxy::IsFollowed(follow))
        return;
    // Films of someone no longer followed leave the server's list and move later ones to earlier
    // pages, so the pages read so far no longer fit. The films already here stay, so nothing
    // vanishes under the viewer.
    posts_.Shrink();
    list_.Next();
    // A reply on its way was for the old pages and has just been dropped. If there was one, it is
    // asked for again; clearing isrequest in the same step lets LoadMore through.
    if (std::exchange(isrequest, false))
        LoadMore();
}
void VideoDyView::RefreshDianZan(const std::string& post_id, const int& stared) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id == post_id)
            post.stared = stared;
    });
}
// The number comes whole, not as a difference, so hearing it twice does no harm.
void VideoDyView::RefreshDianZanNum(const std::string& post_id, const int& likes) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id == post_id)
            post.star_num = likes;
    });
}
void VideoDyView::RefreshPingLunNum(const std::string& post_id, const int& comments) {
    UpdatePosts([&](CircleData& post) {
        if (post.post_id == post_id)
            post.comment_num = comments;
    });
}
