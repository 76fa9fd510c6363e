// The tour through the followed feed: people are suggested to somebody who follows nobody. Then the user posts a
// picture of the phone and a photo of photo mode, after having gone back from both, and finds them there.
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "media/ShowModelScene.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/publish/RelasePhotoForm.h"
#include "net/http/SharedCall.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewList.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Until polls this while pages change, so a missing list, another tab or an empty list gives false
// instead of reading a post that isn't there. The words must be the whole content of the post.
static bool IsFirst(const char* words) {
    auto list = Node::FindInWorld("dongtainewlist");
    return list && list->Get<DongTainewList>()->Kind() == DongTaiType::GuanZhu &&
           !list->Get<DongTainewList>()->Posts().empty() &&
           list->Get<DongTainewList>()->Posts()[0]->content == words;
}

// The server lets newcomers follow some people.
static void FollowNobody(Tour& tour) {
    // -1 stands for "no answer yet", so the wait can't end before the list has come. With three
    // people it then goes 3, 2, 1, 0; with nobody it is 0 at once.
    int left = -1;
    auto leave = [&](const Json& reply) {
        const Json people = reply["friend"]["list"];
        left = int(people.Size());
        for (const Json& person : people.Items())
            SharedCall::Ask(PROTOCOLS::friendFollowCancel,
                            {{"user_id_f", person["user_id"].AsText()}},
                            Callback<Json>([&](const Json&) { --left; }), &SharedCall::Ignore);
    };
    // Failed calls are ignored, but they count nothing down: left stays at -1 or above 0, and the
    // wait below reports it.
    SharedCall::Ask(PROTOCOLS::friendFollowList, {}, Callback<Json>(leave), &SharedCall::Ignore);
    tour.Until([&] { return left == 0; }, "some are still followed");
}

// Goes by the first post of that name in the list, so it is also false when the list holds no post
// of theirs.
static bool IsFollowed(const char* name) {
    const auto& posts = Node::FindInWorld("dongtainewlist")->Get<DongTainewList>()->Posts();
    auto post = std::ranges::find_if(
        posts, [=](const auto& some) { return some->master->nickname == name; });
    return post != posts.end() && (*post)->master->follow != 0;
}

// Has to run after FollowNobody, as people are suggested only to somebody who follows nobody.
static void Follow(Tour& tour) {
    tour.Tap("guanzhuBtn");
    // What others of this walk followed is known still.
    DongTaiNewController::GetInstance()->ShowList(DongTaiType::GuanZhu, true, true, true, 1);
    tour.Arrive("Person(Clone)");
    tour.Picture("people-to-follow");
    tour.Tap("Person(Clone)");
    tour.Picture("not-all-of-them");
    tour.Tap("Finish");
    tour.Arrive("NewDongTaiItem(Clone)");
    tour.Picture("their-posts");
}

// Looks first whether the button is out already, since a second tap on daohangBtn puts the ways to
// post away again, as in TourFeed.
static void OpenWay(Tour& tour, const char* button) {
    if (!Node::FindInWorld(button))
        tour.Tap("daohangBtn");
    tour.Tap(button);
}
// The words must differ from those of the post that is first now, or the wait would end before the
// new one is there.
static void Post(Tour& tour, const char* words) {
    tour.Arrive("RelasePhotoView");
    tour.Tap("photodesc");
    tour.Type(words);
    tour.Tap("Post");
    tour.Until([=] { return IsFirst(words); }, "the new post isn't the first one");
    tour.Wait(3);
}

void TourNewPosts(Tour& tour) {
    SignInAs(tour, "Ivy");
    tour.Arrive("dongtaiBtn");
    FollowNobody(tour);
    tour.Tap("dongtaiBtn");
    tour.Arrive("NewDongTaiItem(Clone)");
    Follow(tour);

    // This is what the phone's album will hand over, so it is set before albumBtn is tapped. It
    // stays set for the second visit, after going back from the first.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/rooms/lantern-lake.webp";
    OpenWay(tour, "albumBtn");
    tour.Arrive("RelasePhotoView");
    tour.Tap("UGUI/UILayerPop/RelasePhotoView/RelasePhotoView/Top/Back");
    tour.Picture("not-posted");
    OpenWay(tour, "albumBtn");
    Post(tour, "Found this on my phone.");
    tour.Picture("posted-from-the-phone");

    // The first round closes photo mode and checks the feed. The second takes the photo and leaves
    // the loop with the form still open, which is where Post goes on.
    for (bool posts : {false, true}) {
        OpenWay(tour, "photoBtn");
        tour.Arrive("PhotoGraphView");
        tour.Until([] { return bool(ShowModelScene::instance()->showrole); }, "nobody poses");
        tour.Tap(posts ? "Take" : "UGUI/UILayerPop/PhotoGraphView/PhotoGraphView/Close");
        if (posts)
            break;
        tour.Arrive("NewDongTaiItem(Clone)");
        tour.Picture("no-photo");
        // Follow was done before photo mode was opened; the list must still carry that mark on
        // Sami's post after coming back.
        tour.Expect(IsFollowed("Sami"), "it doesn't know yet whom one follows");
    }
    Post(tour, "Me, just now.");
    tour.Picture("posted-a-photo");
    tour.Tap("homeBtn");
}
