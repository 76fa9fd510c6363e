// The tour from posts to those who wrote them, to their posts, and further; and back, step by step.
#include "engine/input/Touch.h"
#include "hub/HomeTab.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Trail.h"
#include "tour/shows/Maker.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Person =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/";
static const std::string Item = Person + "Below/Sections/Dynamic/List/item(Clone)";
// The same page of a post sits in one of two places: here when it was opened from a person's page,
// in PostInFeed when it was opened from the feed. TapAuthor has to get the one that is open.
static const std::string PostOverAll =
    "UGUI/UILayerPop/DongTainewView/UIDongTainew/dongtaidetailNode/";
static const std::string PostInFeed =
    "UGUI/UGUIRoot/DongTainewView/UIDongTainew/dongtaidetailNode/";

// A post about which something is said opens at that.
static void TapAuthor(Tour& tour, const std::string& post) {
    // So the page is pulled back first, to bring the author at its top into reach.
    tour.Drag(post + "Page", {0, -900});
    tour.Tap(post + "Page/Viewport/Content/Post/Author/Head");
}

// Only the last tap is a step of the trail. Choosing the tab and scrolling stay on the same page,
// so there is nothing to go back from.
static void GoToTheirPost(Tour& tour, Trail& trail) {
    tour.Arrive(Person + "Tabs/Labels/Posts");
    tour.Tap(Person + "Tabs/Labels/Posts");
    tour.Arrive(Item);
    tour.Wait(0.5);
    tour.Drag("UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List", {0, 900});
    tour.Wait(1);
    trail.Go([&] { tour.Tap(Item + "/Text"); });
}

// Feed, post, its author, one of their posts, its author, who they follow, one of those.
void TourPostsAndPeople(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::dongtai);
    tour.Arrive("NewDongTaiItem(Clone)");
    tour.Wait(1.5);
    // The whole way is walked twice, back by the button and then by the key. The second round
    // starts where the first one ended, so the trail must lead all the way back to the feed.
    for (auto way : {Trail::Button, Trail::Key}) {
        Trail trail(tour);
        trail.Go([&] { tour.Tap("Comment"); });
        trail.Go([&] { TapAuthor(tour, PostInFeed); });
        GoToTheirPost(tour, trail);
        tour.Picture("their-post");
        trail.Go([&] { TapAuthor(tour, PostOverAll); });
        tour.Arrive(Person + "Page/Known");
        trail.Go([&] { tour.Tap(Person + "Page/Known/Counts/Second"); });
        tour.Picture("whom-they-follow");
        // Five steps have been made by now; two back from whom they follow, past the author's
        // page, is the author's post.
        trail.GoBack(way, 2);
        tour.Picture("the-post-again");
        trail.GoBack(way);
        tour.Picture("back-in-the-feed");
    }
    // A button that is covered still exists, so finding it isn't enough: it must also be reachable
    // by touch. The check is used both ways, true in the hub and false over a film.
    auto hasTabs = [] {
        auto tab = Node::FindInWorld("homeBtn");
        return tab && engine::Touch::CanReach(tab);
    };
    tour.Expect(hasTabs(), "the hub has lost its tabs");

    const std::string film = "UGUI/UGUIRoot/VideoDyView/UIVideoDy/contentlist/Viewport/Content/"
                             "videoItem(Clone)";
    Trail trail(tour);
    trail.Go([&] { tour.Tap("filmsBtn"); });
    tour.Arrive(film);
    tour.Wait(1);
    trail.Go(
        [&] { Maker::Tap(tour, Node::FindInWorld(film + "/Below/Author/Head"), "its author"); });
    // One step back leaves the author but stays with the films, so the tabs must still be out of
    // reach; the last call leaves the films too.
    trail.GoBack(Trail::Button, 1);
    tour.Picture("films-again");
    tour.Expect(!hasTabs(), "the tabs lie over the film");
    trail.GoBack(Trail::Button);
}
