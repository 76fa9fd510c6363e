// The tour through chats that begin in the inbox, on the friends' plaza, and in the hall of shows. Each leads back there,
// step by step.
#include "media/shows/UIDDTCtr.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Trail.h"
#include "tour/profiles/Friends.h"
#include "tour/shows/Maker.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Known =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Page/Known";
static const std::string Head = "UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/Top/Head";

// Of the one whom the chat is with, also when their page lies below it already.
static void GoToTheirPage(Tour& tour, Trail& trail) {
    trail.Go([&] { tour.Tap(Head); });
    tour.Arrive(Known);
}

static void ChatAndGoBack(Tour& tour, Trail& trail, Trail::Way way) {
    tour.Arrive(Known);
    trail.Go([&] { tour.Tap("Chat"); });
    tour.Picture("chat");
    GoToTheirPage(tour, trail);
    trail.GoBack(way);
}

// With a friend: what strangers wrote has a list of its own.
static Ref<Node> NewestChat() {
    auto rows = Node::FindInWorld(
        "UGUI/UGUIRoot/MyMessageView/UIMyMessage/Lists/Messages/List/Viewport/Content");
    auto all = rows->Children();
    auto chat = std::ranges::find_if(
        all, [](Node* row) { return row->IsActive() && !row->FindDeep("People")->IsActive(); });
    return chat == all.end() ? Ref<Node>() : (*chat)->FindDeep("Texts");
}

void TourChatsElsewhere(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("xiaoxiBtn");
    tour.Arrive("MyMessageView");
    tour.Wait(1);
    Trail fromInbox(tour);
    fromInbox.Go([&] { Maker::Tap(tour, NewestChat(), "a chat"); });
    GoToTheirPage(tour, fromInbox);
    fromInbox.Go([&] { tour.Tap("Chat"); });
    for (int twice = 0; twice < 2; ++twice) {
        GoToTheirPage(tour, fromInbox);
        fromInbox.GoBack(Trail::Button, 1);
    }
    fromInbox.GoBack(Trail::Button);

    EnterPlaza(tour);
    Trail fromPlaza(tour);
    fromPlaza.Go([&] { tour.Tap("addFriend"); });
    fromPlaza.Go([&] { tour.Tap("QRBtn"); });
    tour.Picture("card-wide");
    fromPlaza.Go([&] { tour.Tap("UGUI/UILayerPop/QRCodeView/UIQRCode/BkImage/Do/ScanningBtn"); });
    tour.Picture("scanner-wide");
    fromPlaza.GoBack(Trail::Button, 2);
    fromPlaza.Go([&] { tour.Tap("FriendItem(Clone)"); });
    ChatAndGoBack(tour, fromPlaza, Trail::Button);
    tour.Picture("plaza-again");
    tour.Expect(!Node::FindInWorld("MyMessageView"), "the inbox lies over the plaza");
    LeavePlaza(tour);

    SendMessage(GameCustomEvent::OPEN_DDTC, Any());
    Watcher::Dispatch(UIDDTCtr::DDTEnterDDTFun);
    tour.Arrive("Message", 40);
    tour.Wait(3);
    Trail fromHall(tour);
    fromHall.Go([&] { tour.Tap("Message"); });
    auto comments = Node::FindInWorld("UIPinLunView");
    fromHall.Go(
        [&] { Maker::Tap(tour, comments->FindDeep("item(Clone)")->FindDeep("picon"), "a head"); });
    ChatAndGoBack(tour, fromHall, Trail::Key);
    tour.Picture("hall-again");
    tour.Tap("backBtn");
    tour.Arrive("UIHome11");
    tour.Arrive("MyMessageView"); // the tab from which they went
}
