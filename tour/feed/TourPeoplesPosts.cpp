// The tour through posts on people's pages: one that leads in a ranking, a film that plays in its place, and comments in
// a sheet, one of which is refused first. Then the page that has posts by kinds, with its ways to post something.
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/video/VideoPlayer.h"
#include "net/http/PROTOCOLS.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/posts/DongTaiController.h"
#include "social/posts/DongTaiUi.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Statics of one file are initialised from top to bottom, so this has to stay above Item, which is
// built from it.
static const std::string Content =
    "UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List/Viewport/Content/";
static const std::string Item = Content + "Below/Sections/Dynamic/List/item(Clone)";
static const std::string Sheet = "UGUI/UILayerPop/UIPinLunView/PinLun/";

// Asks the server directly as Ada, beside the app's own session, and returns the first post whose
// text contains the words. It looks through one answer of up to 100 posts; a post beyond those
// counts as missing and throws.
static Json PostThatSays(const char* words) {
    auto ada = Create<Guest>(*PROTOCOLS::URL, "Ada");
    const Json reply = ada->Ask(PROTOCOLS::circlecircleNear, {{"pageSize", "100"}});
    for (const Json& post : reply["post_list"]["list"].Items())
        if (post["content"].AsText().contains(words))
            return post;
    throw Error(std::string("nobody says ") + words);
}

// Takes only the author's id from the post. Later steps tap whatever the path Item finds on that
// page, so the post meant must be the one found there.
static void OpenPostsOf(Tour& tour, const Json& post) {
    FriendsHomePageController::GetInstance()->OpenPageUI(post["master"]["user_id"].AsText(), {},
                                                         false);
    tour.Arrive(Content + "Tabs/Labels/Posts");
    tour.Tap(Content + "Tabs/Labels/Posts");
    tour.Arrive(Item);
    tour.Wait(1);
    tour.Drag("UGUI/UGUIRoot/FriendsHomePageView/UIFriendsHomePage/List", {0, 900});
    tour.Wait(1);
}

// Needs a post that nobody has commented on yet, since it waits for the note that there is
// nothing. It leaves the sheet closed, so the page below can be tapped again.
static void Comment(Tour& tour) {
    tour.Tap(Item + "/Actions/Comment");
    tour.Arrive(Sheet + "Box/Nothing");
    tour.Picture("no-comments");
    const std::string field = Sheet + "Say/Bar/Words/Field";
    tour.Tap(field);
    tour.Type("Two sugars, please.");
    // Only the first Send is refused. The second one follows without typing, so it works only if
    // the field has kept the words.
    MakeTrouble(PROTOCOLS::circlecirclePostComment, "refuse=1&times=1");
    tour.Tap(Sheet + "Say/Bar/Send");
    tour.Picture("refused-and-kept");
    tour.Tap(Sheet + "Say/Bar/Send");
    const std::string said = Sheet + "Box/List/Viewport/Content/item(Clone)/";
    tour.Arrive(said + "Texts/Top/Dislike");
    tour.Tap(said + "Texts/Top/Dislike");
    tour.Picture("said-and-disliked");
    tour.Tap(Sheet + "Box/Head/Close");
    tour.Wait(0.3);
}

void TourPeoplesPosts(Tour& tour) {
    SignInAsJuno(tour);
    tour.Arrive("UIHome11");
    OpenPostsOf(tour, PostThatSays("Cocoa"));
    tour.Picture("leads-a-ranking");
    Comment(tour);
    tour.Tap(Item + "/Text");
    tour.Arrive("dongtaidetailNode");
    tour.Wait(2);
    tour.Picture("its-own-page");
    // The post's own page lies in UILayerPop, over the person's page, so Back leads to the same
    // list and Item can be tapped again.
    tour.Tap("UGUI/UILayerPop/DongTainewView/UIDongTainew/dongtaidetailNode/Top/Back");
    tour.Tap(Item + "/Picture/Rank");
    tour.Wait(2);
    tour.Picture("ranking");
    tour.Tap("UGUI/UGUIRoot/CommonRankListView/RankingList/Top/Back");
    tour.Wait(0.5);
    // Both visits end with this call, so that the next page opens from the hub and not on top of
    // the last person.
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Expect(bool(Node::FindInWorld("UIHome11")), "the hub has lost its tabs");

    OpenPostsOf(tour, PostThatSays("Up is easy"));
    tour.Picture("film");
    tour.Tap(Item + "/Picture/Film");
    // The same player is watched before and after the tap: it must run in its place first and
    // stand still once the large picture is open. Asking for a time above 0.5 shows that the film
    // really moves on.
    auto film = Node::FindInWorld(Item + "/Picture")->Get<engine::VideoPlayer>();
    tour.Until([&] { return film->IsPlaying() && film->Time() > 0.5; }, "it doesn't play", 20);
    tour.Picture("plays-in-its-place");
    tour.Tap(Item + "/Picture");
    tour.Wait(1);
    tour.Expect(!film->IsPlaying(), "it plays below its large picture");
    tour.Picture("in-full");
    // The large picture lies over the page, so it is closed first.
    SendMessage(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW);
    FriendsHomePageController::GetInstance()->ClosePageUI();
}

// Opens the page through its controller instead of a button, then posts a picture and a film
// through the same form.
void TourPostsPage(Tour& tour) {
    SignInAsJuno(tour);
    tour.Arrive("UIHome11");
    auto pages = DongTaiController::GetInstance();
    const std::string page = "UGUI/UGUIRoot/DongTaiView/UIDongTai/";
    const std::string item = page + "Posts/List/Viewport/Content/item(Clone)";
    pages->OnOpenView(DongTaiType::Find);
    tour.Arrive(item);
    tour.Picture("recommended");
    // The name of the tab is both the end of its path and the name of its picture.
    for (const char* tab : {"guanzhuBtn", "myBtn"}) {
        tour.Tap(page + "Top/Tabs/" + tab);
        tour.Wait(1.5);
        tour.Picture(tab);
    }
    tour.Tap(page + "Top/shareBtn");
    tour.Picture("invite-friends");
    tour.Tap(page + "sharePlane/Behind");

    // Set before albumBtn is tapped, as that is when a picture is picked. On this page it goes
    // through selectphoto first, and Sure leads on to the form.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/lantern-lake.webp";
    tour.Tap(page + "photoBtn");
    tour.Picture("ways-to-post");
    tour.Tap("albumBtn");
    tour.Arrive(page + "selectphoto/Foot/Sure");
    tour.Picture("fits-a-photo");
    tour.Tap(page + "selectphoto/Foot/Sure");
    tour.Arrive("RelasePhotoView");
    tour.Tap("photodesc");
    tour.Type("From my pocket.");
    tour.Tap("Post");
    // An item on the page may be an older post, so it is the vanished form that tells that the
    // posting is done.
    tour.Vanish("RelasePhotoView", 20);
    tour.Arrive(item);
    tour.Wait(1.5);
    tour.Picture("posted");

    // A film is taken from pickedFile, a picture from pickedPicture; the picture set above plays
    // no part here.
    engine::Device::Pretend().pickedFile = engine::Files::ContentFolder() + "/films/balloons.mp4";
    tour.Tap(page + "photoBtn");
    tour.Tap("videoBtn");
    tour.Arrive("RelasePhotoView");
    tour.Arrive("playbtn"); // its first picture is there
    tour.Picture("a-film");
    tour.Tap("photodesc");
    tour.Type("Up, up, up.");
    tour.Tap("Post");
    tour.Vanish("RelasePhotoView");
    // A path that only a post with a film has, so the picture posted before can't pass for the new
    // one.
    tour.Arrive(item + "/Picture/Film");
    tour.Wait(1.5);
    tour.Picture("film-posted");
    pages->CloseDongTai();

    // Needs nothing but the id of the post, and is called with the page already closed.
    pages->DongTaiToBuy(PostThatSays("Ears")["post_id"].AsText());
    tour.Arrive("ShopCartView");
    tour.Picture("same-ears");
    tour.Tap("UGUI/UILayerPop/ShopCartView/UIShopCart/Top/Back");
    tour.Wait(0.5);
}
