// The tour through pages about people: the user's own and somebody else's, how they slide and turn, and the way back.
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "hub/HomeTab.h"
#include "net/http/PROTOCOLS.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Trail.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Other = "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/";
static const std::string Own = "UGUI/UGUIRoot/UIMyCenterView/MyCenter/";
// Both pages have the same nodes inside, so this part of the path is put after either `Own` or
// `Other`.
static const std::string Content = "List/Viewport/Content/";

// Two fingers start 60 to either side of the centre and move 10 apart in each of 20 frames, up to
// 260. Around x = 540 they go from 480 and 600 to 280 and 800. The frames in between let the page
// see a movement and not one jump.
static void Spread(Vector2 centre) {
    engine::Touch::Down(centre - Vector2{60, 0}, 1);
    engine::Touch::Down(centre + Vector2{60, 0}, 2);
    for (int i = 1; i <= 20; ++i) {
        engine::Touch::Move(centre - Vector2{60 + i * 10.0f, 0}, 1);
        engine::Touch::Move(centre + Vector2{60 + i * 10.0f, 0}, 2);
        engine::RunFrame(0.02);
    }
    engine::Touch::Up(1);
    engine::Touch::Up(2);
}

// From one's fans to somebody's page, into a chat with them, to their page once more, and all the way back; then to the
// settings, and to who was here.
void TourWaysBack(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::my);
    tour.Arrive(Own + Content + "Page/Known");
    tour.Wait(1);
    // `chat` is built from `known`, which is ready because the names in one declaration are set
    // from left to right.
    const std::string known = Other + Content + "Page/Known", chat = known + "/More/Do/Chat";
    Trail trail(tour);
    trail.Go([&] { tour.Tap(Own + Content + "Page/Known/Counts/Third"); });
    tour.Picture("fans");
    trail.Go([&] {
        tour.Tap("UGUI/UILayerPop/UIFanAndFollowView/FanAndFollow/People/List/Viewport/Content/"
                 "item(Clone)");
    });
    tour.Arrive(known);
    tour.Picture("a-fan");
    trail.Go([&] { tour.Tap(chat); });
    tour.Picture("chat");
    trail.Go([&] { tour.Tap("UGUI/UILayerPop/MyMessHaoYouView/UIMyMessHaoYou/Top/Head"); });
    tour.Arrive(known);
    // Four steps lie behind the user by now: fans, page, chat and page again. One call goes back
    // over them with the back buttons.
    trail.GoBack(Trail::Button);
    tour.Picture("back-from-all");
    trail.Go([&] { tour.Tap(Own + Content + "Stage/Over/Top/Settings"); });
    trail.GoBack(Trail::Button);
    tour.Picture("back-from-the-settings");

    SendMessage(GameCustomEvent::OPEN_MyMessLaiFang_VIEW);
    tour.Arrive("UGUI/UILayerPop/MyMessLaiFangView/UIMyMessLaiFang/List/List/Viewport/Content/"
                "item(Clone)");
    tour.Wait(1);
    // The visitors were opened outside the trail, so going back ends at their list, which is
    // closed by its own event at the end.
    trail.Go([&] {
        tour.Tap("UGUI/UILayerPop/MyMessLaiFangView/UIMyMessLaiFang/List/List/Viewport/Content/"
                 "item(Clone)/Card/Row/Texts");
    });
    tour.Arrive(known);
    trail.Go([&] { tour.Tap(chat); });
    // This time the way back goes by the key and not by the buttons on the pages.
    trail.GoBack(Trail::Key);
    tour.Picture("back-from-a-visitor");
    SendMessage(GameCustomEvent::CLOSE_MyMessLaiFang_VIEW);
}

void TourPages(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::my);
    tour.Arrive(Own + "List");
    tour.Wait(2);
    tour.Picture("own-page");
    tour.Drag(Own + Content + "Page/Known/Counts/Second", {0, 900});
    // A drag that reaches no scrolling list would go unnoticed in the picture, so the offset is
    // checked as well.
    tour.Expect(Node::FindInWorld(Own + "List")->Get<engine::ScrollView>()->Offset().y > 100,
                "the page can't be pulled up");
    tour.Picture("own-page-pulled-up");
    tour.Tap(Own + Content + "Tabs/Labels/Rooms");
    tour.Picture("own-rooms");

    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // Mia gets her clothes and her background before her page is opened, so that it has them to
    // show when it loads.
    mia->DressLike("103");
    mia->Ask("user/userModellingSet", {{"modelling", R"({"bgpath": "rooms/greenhouse.webp"})"}});
    FriendsHomePageController::GetInstance()->OpenPageUI(mia->id, {}, false);
    tour.Arrive(Other + "List");
    // Taken without a wait, to show the page while its content is still coming.
    tour.Picture("somebody-is-on-the-way");
    tour.Wait(2);
    tour.Picture("somebody");
    tour.Drag(Other + Content + "Stage", {200, 0});
    tour.Picture("turned");
    Spread({540, 1700});
    tour.Picture("closer");
    tour.Tap(Other + Content + "Page/Known/More/Do/Follow/NotYet");
    // The node for "not yet" gives way to the one for "followed", which is how the tour knows that
    // the follow has gone through.
    tour.Arrive(Other + Content + "Page/Known/More/Do/Follow/Followed");
    tour.Tap("LikeButton");
    tour.Picture("followed-and-liked");
    tour.Drag(Other + Content + "Page/Known/Counts/Second", {0, 900});
    tour.Picture("pulled-up");
    for (const char* tab : {"Rooms", "Posts", "Following", "Fans"}) {
        tour.Tap(Other + Content + "Tabs/Labels/" + tab);
        tour.Picture(tab);
    }
    // The page is still pulled up from before; this drag the other way brings its top back, with
    // the button for more.
    tour.Drag(Other + Content + "Tabs/Labels", {0, -1200});
    tour.Tap("OpenMore");
    tour.Picture("more");
    tour.Tap("BlockButton");
    tour.Arrive("Unblock");
    tour.Picture("blocked");
    // Takes the block back, so Mia can be seen as before when the tour goes on.
    tour.Tap("Unblock");
    tour.Wait(2);
    tour.Picture("unblocked");
    // Mia's page was opened over the own page, so its back button must lead there and not to the
    // hub.
    tour.Tap(Other + Content + "Stage/Over/Back");
    tour.Arrive(Own + "List");
    tour.Picture("back-on-the-own-page");
}
