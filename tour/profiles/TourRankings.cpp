// The tour through who leads contests of rooms, looks and films: a film plays, and one walks into a room.
#include "engine/video/VideoPlayer.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/rankings/CommonRankListController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Page = "UGUI/UGUIRoot/CommonRankListView/RankingList/";
static const std::string Best = Page + "List/Viewport/Content/Best/";

static void Open(Tour& tour, const std::string& contest, std::string_view picture) {
    SendMessage(GameCustomEvent::RankingListView, contest);
    tour.Arrive(Page + "Me");
    tour.Picture("the best rise");
    tour.Wait(2);
    tour.Picture(picture);
}

void TourRankings(Tour& tour) {
    SignInAsJuno(tour);
    Open(tour, "1+7", "looks");
    tour.Tap(Best + "First/Entry");
    tour.Picture("a look");
    tour.Tap(Page + "play/Close");
    tour.Tap(Best + "Second/Head");
    tour.Arrive("UIFriendsHomePage");
    tour.Picture("whose it is");
    FriendsHomePageController::GetInstance()->ClosePageUI(); // a banner may lie over its way back
    tour.Wait(0.5);
    CommonRankListController::GetInstance()->Close(); // its own way back is covered, too

    Open(tour, "2+7", "films");
    tour.Tap(Best + "First/Entry");
    auto film = Node::FindInWorld(Page + "play/Photo")->Get<engine::VideoPlayer>();
    tour.Until([&] { return film->Time() > 0; }, "the film doesn't play");
    tour.Picture("a film");
    tour.Tap(Page + "play/Photo");
    tour.Expect(!film->IsPlaying(), "a tap doesn't pause it");
    tour.Tap(Page + "play/Close");
    tour.Tap(Page + "Top/Back");

    Open(tour, "0+7", "rooms");
    tour.Tap(Best + "First/Entry");
    tour.Picture("a room");
    tour.Tap(Page + "play/Foot/enterScene");
    tour.Vanish("CommonRankListView");
    tour.Arrive("UIRefreshScene", 60);
    tour.Wait(2);
    tour.Picture("in it");
    LeaveRoom(tour);
}
