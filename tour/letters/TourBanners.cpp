// The tour to where banners lead: out of other pages, from one room into another, and to the feed and the tasks.
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"
#include "tour/letters/Banners.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

using Ways = MyMessNewsFeedController;
using enum MyMessNewsFeedType;

// Returns at once and touches nothing, for banners that are only to be looked at or left alone.
static void Show(const Shared<JsonChatDataList>& news) { Ways::GetInstance()->NewsFeed(news); }

// Compares the whole text, and passes over hidden labels, so that words waiting in a closed panel
// don't count as said.
static bool IsSaid(const char* words) {
    return std::ranges::any_of(Node::FindBehaviours<engine::Label>(), [&](const auto& label) {
        return label->ThisNode().IsActive() && label->Text() == words;
    });
}
// Both are asked, since the data of a room may be there without one being in it. Without data the
// answer is no.
static bool IsIn(const char* room) {
    auto present = RoomSync::GetInstance()->GetRoomData();
    return present && present->room_id == room && RoomSync::GetInstance()->IsInRoom();
}

// The room travels as JSON text in extend. Name and picture are the same for each room, so only
// the id tells where an invitation leads.
static Shared<JsonChatDataList> Invitation(const JsonMessageMineList& from, const char* room) {
    auto news = News(Ways::News, int(HaoYouYaoQingFangJian), from, "asks you to come");
    news->extend = Json::Object({{"room_id", room},
                                 {"room_id_origin", room},
                                 {"room_name", "Somewhere nice"},
                                 {"room_icon", "rooms/rooftop.webp"}})
                       .Write();
    return news;
}

// It stays until one follows back, and nobody else comes meanwhile.
static void FollowGuide(Tour& tour, const JsonMessageMineList& other) {
    Show(News(Ways::Guide, 0, {}, ""));
    // The checks below compare others with this banner, and take the reference as empty once the
    // banner is gone.
    auto guide = Banner();
    tour.Wait(5);
    tour.Picture("guide");
    Show(News(Ways::News, int(GuanZhu), other, "follows you"));
    // Still the same node, so the follower's banner has neither replaced the guide's nor come to
    // the front.
    tour.Expect(Banner() == guide, "others come beside the guide's banner");
    (void)engine::Touch::Drag(guide->Find("Card/Texts"), Vector2{0, 60});
    // The same push removes a follower's banner in the walk through the inbox. Here the banner
    // must still be there a second later.
    tour.Wait(1);
    tour.Expect(bool(guide), "the guide's banner can be pushed away");
    tour.Expect(bool(TapBanner(guide)), "the guide's banner can't be tapped");
    tour.Until([&] { return !guide; }, "the guide's banner stays");
}

// To the feed, out of the room, and from there to the tasks.
static void OpenPages(Tour& tour, const JsonMessageMineList& by) {
    // Has to begin in a room, or the check that the feed leads out of it would prove nothing.
    TouchBanner(tour, News(Ways::News, int(DongTaiPingLun), by, "has news"));
    tour.Arrive("DongTainewView", 30);
    tour.Expect(!RoomSync::GetInstance()->IsInRoom(), "the room is still there");
    tour.Wait(1);
    TouchBanner(tour, News(Ways::News, int(LinQuJiangLi), by, "has news"));
    tour.Arrive("TaskView");
    tour.Picture("tasks");
    // Only the tasks are closed. The feed stays open below, so that the next banner has something
    // to lead away from.
    SendMessage(GameCustomEvent::CLOSE_Task_VIEW);
}

void TourBanners(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    tour.Wait(1);
    auto inbox = MyMessageController::GetInstance();
    const auto& rows = inbox->mDataModel->Rows(MessagePageType::Messages);
    // Held apart from the list, which may change its order as news come in. There must be two rows
    // at least, or both are the same person and the banners lead nowhere new.
    const auto first = rows.front(), last = rows.back();
    const std::string item =
        "UGUI/UGUIRoot/MyMessageView/UIMyMessage/Lists/Messages/List/Viewport/Content/item(Clone)";

    // From somebody's page into the chat with somebody else, and back to the inbox.
    tour.Tap(item + "/Head");
    tour.Arrive("FriendsHomePageView");
    TouchBanner(tour, News(Ways::Friend, int(ChatType::normal), *last, "Over here!"));
    tour.Arrive("MyMessHaoYouView");
    SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    tour.Until([&] { return inbox->getViewUIIsShow(); }, "the inbox doesn't come back");
    tour.Expect(!Node::FindInWorld("FriendsHomePageView"), "the page lies over the inbox");

    LandScapeChange::ScreenOrientation(true);
    tour.Wait(0.5);
    Show(News(Ways::Friend, int(ChatType::normal), *last, "Come to the pier!"));
    tour.Picture("wide");
    LandScapeChange::ScreenOrientation(false);
    // The banner from the wide screen was never touched. It needs time to go, since FollowGuide
    // takes whichever banner it finds for the guide's.
    tour.Wait(5);
    FollowGuide(tour, *last);
    tour.Wait(2); // until the server has heard of it

    // Into a room, with a menu open.
    tour.Hold(item);
    tour.Arrive("MyMessageOperateView");
    // Only now, with the menu there: it has to open under the resting finger, not when the finger
    // is lifted.
    tour.Release();
    TouchBanner(tour, Invitation(*first, "moon-garden"));
    tour.Until([] { return IsIn("moon-garden"); }, "the invitation doesn't lead there", 30);
    tour.Arrive("UIRefreshScene");
    tour.Expect(!Node::FindInWorld("MyMessageOperateView"), "the menu is still there");
    // The same room once more: this has to end in words, not in leaving and entering again.
    TouchBanner(tour, Invitation(*first, "moon-garden"));
    tour.Until([] { return IsSaid("You are there already"); }, "one leaves for where one is");
    TouchBanner(tour, Invitation(*first, "quiet-water"));
    // Being in a room isn't enough here, as one is in the first one already. Only the new id ends
    // the wait.
    tour.Until([] { return IsIn("quiet-water"); }, "one stays in the first room", 30);
    tour.Arrive("UIRefreshScene");
    tour.Picture("other-room");
    OpenPages(tour, *last);
    TouchBanner(tour, News(Ways::News, int(JingRuYongHuJia), *last, "asks what's new at home"));
    WaitForHome(tour);
    tour.Expect(!Node::FindInWorld("DongTainewView"), "the feed lies over the home");
    tour.Picture("at-home");
    LeaveHome(tour);
}
