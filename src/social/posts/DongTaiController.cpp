/*
 * Gets posts of a kind from the feed or from DongTaiProxy, and opens and closes the page that
 * lists them. ShowList is the way in for lists: posts pass through the feed's CatchUp before the
 * caller gets them. Recommended posts are also gathered in cacheList, and lastIndex remembers the
 * place among them, so that a list made anew can go on where the user was. What a post offers
 * besides, such as a recording or a ranking, goes out as a message.
 */
#include "social/posts/DongTaiController.h"

#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "hub/HomePageData.h"
#include "inventory/events/HotEventCtr.h"
#include "media/studio/UIPTKCtr.h"
#include "net/http/SharedCall.h"
#include "room/RoomDoors.h"
#include "social/CloseForRooms.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/posts/DongTaiProxy.h"
#include "social/posts/DongTaiView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(DongTaiController, brask::uikit::BaseController)

using brask::uikit::UIManager;

static Ref<DongTaiNewController> Feed() { return DongTaiNewController::GetInstance(); }

void DongTaiController::Init() {
    BaseController::Init();
    instance = this;
    // Given as a function because GetCircleFind replaces the list with a new one; until the first
    // answer it's null.
    DongTaiNewController::KeepUpToDate(
        this, [this] { return std::vector<Shared<CircleList>>{cacheList}; });
    CloseInRooms(*this, {this, &DongTaiController::CloseDongTai});
}

// -- Posts -------------------------------------------------------------------------------------------------------

void DongTaiController::ShowList(DongTaiType kind, const std::string& userid, int page,
                                 const Callback<Shared<CircleList>>& came,
                                 const Callback<>& refused) {
    // Wraps the caller's callback so that posts from the cache are caught up as well, which may be
    // many minutes old.
    Callback<Shared<CircleList>> show = [came](const Shared<CircleList>& posts) {
        Feed()->CatchUp(posts->list);
        came(posts);
    };
    constexpr bool isBusy = false; // the list says itself that it loads
    switch (kind) {
    case DongTaiType::Find: return GetCircleFind(page, show, refused);
    case DongTaiType::GuanZhu: return Feed()->GetCircleFollow(show, refused, isBusy, page);
    case DongTaiType::Fujin: return DongTaiProxy::GetCircleNear(show, refused, page);
    case DongTaiType::My: return DongTaiProxy::GetCircleMine(show, refused, page);
    case DongTaiType::other: return Feed()->GetOther(show, refused, userid, isBusy, page);
    // Asks nothing and runs neither callback. ShowOtherDongTai opens the page with this kind just
    // before it chooses the real one.
    case DongTaiType::def: return;
    }
}

// Whoever comes back soon finds the same posts: the server would go on behind them.
void DongTaiController::GetCircleFind(int page, const Callback<Shared<CircleList>>& show,
                                      const Callback<>& refused) {
    // Twenty minutes, counted from the answer to the first page; later pages don't prolong them.
    constexpr double seconds = 1200;
    const bool isFirst = page == 1;
    // The cache has the later pages too and gives them back as one. After three pages of 10,
    // coming back in time shows 30 posts as page 1, and the next page asked for is 2.
    if (isFirst && cacheList && Clock::SinceStart() < cachedUntil_)
        return show(cacheList);
    auto take = [=, this](const Shared<CircleList>& posts) {
        // A first page starts the cache over, and the place with it, since the old one means
        // nothing in new posts. Later pages rely on the list made here.
        if (isFirst) {
            lastIndex = 0;
            cacheList = Create<CircleList>();
            cachedUntil_ = Clock::SinceStart() + seconds;
        }
        cacheList->total = posts->total;
        cacheList->list.insert(cacheList->list.end(), posts->list.begin(), posts->list.end());
        // Passes on just the new page: the list has the earlier ones already and would get them
        // twice from cacheList.
        show(posts);
    };
    // The number of the page isn't sent on, only whether it's the first.
    Feed()->Recommend({this, take}, refused, isFirst, false);
}

void DongTaiController::JumpToDongTai(const Json& circle) { Feed()->OpenSpecial(circle); }

void DongTaiController::DongTaiToBuy(const std::string& post_id) {
    // isStill is made when the user taps, not when the answer comes, so it can tell whether they
    // went elsewhere in between. The goods go into the cart either way.
    auto buy = [isStill = RoomDoors::Still()](const std::vector<std::string>& goods) {
        ShopModel::Instance()->AddShopCartGoods(goods);
        if (isStill()) // the user may have gone to a room
            ShopController::Instance()->OpenShopCart();
    };
    DongTaiProxy::GetBuySameData(post_id, buy);
}

void DongTaiController::DongtaiToHePai(const std::string& show_id, const std::string& uid) {
    SendMessage(GameCustomEvent::OPEN_PTK, UIPTKCtr::Opening{.show = show_id, .author = uid});
}

void DongTaiController::DongTaiToPaiHang(int type, const std::string& album_id) {
    // Both values travel in one text: type 2 and album "15" become "2+15".
    SendMessage(GameCustomEvent::RankingListView, ToText(type) + "+" + album_id);
}

// -- The page ----------------------------------------------------------------------------------------------------

void DongTaiController::OnOpenView(DongTaiType kind) {
    if (UIManager::Open(dongTaiView, EnumUIView::DongTaiView))
        HotEventView();
    // Runs whether or not Open said yes, so a page that is already there changes its tab too.
    dongTaiView->ChangeTab(kind);
}
void DongTaiController::HotEventView() {
    constexpr int of = 10, times = 3;
    if (GameTool::GetRandomInt(1, of) <= times)
        SendMessage(GameCustomEvent::Open_HotEventView, int(HotType::UIInviteRewardView));
}
void DongTaiController::ShowOtherDongTai(const std::string& userid) {
    // Makes sure that the page exists before the user's posts are chosen; def itself loads
    // nothing.
    OnOpenView(DongTaiType::def);
    dongTaiView->ChangeTab(DongTaiType::other, userid);
}
void DongTaiController::CloseDongTai() {
    // Rooms may close the page when it isn't open; then the feed isn't told either.
    if (!dongTaiView)
        return;
    UIManager::Close(dongTaiView);
    Feed()->Statisticsed();
}

// -- People ------------------------------------------------------------------------------------------------------

void DongTaiController::AddFollowFriend(const Callback<List<Shared<UserRecommendList>>>& show) {
    people_.Ask(PROTOCOLS::userRecommendList, {{"count", 15}, {"source", 2}},
                SharedCall::Read("user_list", show));
}

void DongTaiController::AllFollowFriend(const std::string& uids, const Callback<>& refused) {
    // Whom the user follows by now: if it's nobody, they are asked again.
    Callback<> look{this, [this] {
                        Feed()->ShowList(DongTaiType::GuanZhu, true, true, true, 1);
                        // The page may have been closed while the answer was on its way.
                        if (dongTaiView)
                            dongTaiView->Reload(DongTaiType::GuanZhu);
                    }};
    auto lookAgain = [=] {
        // The caller learns of the refusal first, then the list is looked at again just as after a
        // success.
        refused();
        look();
    };
    MakingFriendProxy::FollowAll(uids, Asking::Busy, look, lookAgain);
}
