// From somebody's card in a room to their page: the user follows them there, and from the line that says where they are
// comes back into the room.
#include "player/others/Ai.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Page =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/Page/";

static bool Shows(const std::string& path) {
    auto node = Node::FindInWorld(path);
    return node && node->IsActive();
}

void TourVisit(Tour& tour) {
    Two two(tour, "playground");
    if (!two.isFirst) {
        two.Expect("Juno goes", [&] { return !two.Other(); }, 20);
        two.Expect("Juno comes back", [&] { return bool(two.Other()); }, 60);
        two.Live(2);
        tour.Snap("together-again");
        return two.Meet("the end");
    }
    MakingFriendProxy::CancelConcernFriend(
        two.Other()->AiUserId); // who was followed in another walk
    SendMessage(GameCustomEvent::OPEN_OTHER_CARDVIEW, two.Other()->AiUserId);
    two.Live(1);
    tour.Tap("ZuoPing");
    two.Live(0.5);
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    two.Expect("Milo's page", [] { return Shows(Page + "Known/More/Do/Follow/NotYet"); }, 30);
    two.Live(2);
    tour.Snap("page");
    tour.Tap(Page + "Known/More/Do/Follow/NotYet");
    two.Expect("is followed", [] { return Shows(Page + "Known/More/Do/Follow/Followed"); });
    tour.Tap(Page + "Who/Texts/Place");
    two.Live(0.5);
    tour.Snap("go-there");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    two.Expect(
        "is in the room again", [&] { return RoomSync::GetInstance()->IsInRoom() && two.Other(); },
        40);
    two.Expect("the page is gone", [] { return !Shows(Page); });
    two.Live(2);
    tour.Snap("together-again");
    two.Meet("the end");
}
