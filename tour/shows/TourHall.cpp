// The tour through the hall of shows: in from the page of its room, from one show to the next and back, one liked and
// talked about, and out again.
#include "engine/controls/Button.h"
#include "engine/sound/SoundSource.h"
#include "media/shows/DongTaiPTK.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "social/feed/DongTaiNewController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ugc/SceneDetailsController.h"

// Two tours lead into the hall: TourHall through the page of its room, TourMetInHall through posts
// that are sent to it. Hall gives the open hall or nothing, and Shown gives the id of the show on
// stage, or an empty string while there is no hall or no post, so waits can ask at any moment.
// After each change of show the tours wait for its id first and then, in WaitForShow, for its
// people to move.
static Ref<DongTaiPTK> Hall() { return Node::FindBehaviour<DongTaiPTK>(); }
static std::string Shown() { return Hall() && Hall()->Post() ? Hall()->Post()->show_id : ""; }

static Shared<RoomData> RoomOf(Tour& tour, const std::string& id) {
    Shared<RoomData> room;
    // Errors are ignored here, so a failed call shows up as the wait below running out. The
    // callback writes to the local room, which is why the function stays until it is filled.
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", id}}, Callback<Json>([&](const Json& reply) {
                        room = engine::FromJson<RoomData>(reply["room_data"]);
                    }),
                    &SharedCall::Ignore);
    tour.Until([&] { return bool(room); }, "there is no such room");
    return room;
}

// The number of people and a length above 0 tell that the show is loaded, and a change of time
// tells that it runs. Any change will do, so a show that starts over from its beginning between
// two looks counts as well.
static void WaitForShow(Tour& tour, std::size_t cast) {
    tour.Until([=] { return Hall()->aniCtrs.size() == cast && Hall()->MaxTime() > 0; },
               "nobody performs");
    const int before = Hall()->CurrentTime();
    tour.Until([=] { return Hall()->CurrentTime() != before; }, "they stand still", 5);
}

void TourHall(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("huichengBtn"); // the avatar there gets its camera back in the end
    tour.Arrive("UINewMain");
    SceneDetailsController::GetInstance()->JumpToRefreshScene(RoomOf(tour, "show-hall"), 1);
    tour.Arrive("UISceneDetail0");
    tour.Tap("joinBtn");
    tour.Until([] { return !Shown().empty(); }, "nothing is played", 40);
    // The cast differs, 3 people in "rocket-school" and 2 in "pancake-serenade", so the count also
    // tells whether the people of the last show have made room.
    WaitForShow(tour, 3);
    tour.Expect(Shown() == "rocket-school", "another show comes first");
    tour.Picture("first-show");
    tour.Until([] { return Hall()->Get<engine::SoundSource>()->IsPlaying(); }, "it is silent");
    tour.Wait(4);
    tour.Picture("audience");
    tour.Wait(3);
    tour.Picture("they-talk");

    const int likes = Hall()->Post()->star_num;
    std::string told;
    // The watcher is set before the tap on "Love", or the news of the like could pass unheard. It
    // writes the post's id into told, which is compared with the hall's post below.
    Watcher::On(DongTaiNewController::dongtaidianzan,
                {Hall(), [&](const std::string& post, const int&) { told = post; }});
    tour.Tap("Love");
    // The number is compared with the one copied before, so the tour doesn't depend on how many
    // likes the show had.
    tour.Until([=] { return Hall()->Post()->star_num == likes + 1; }, "it isn't liked");
    tour.Expect(told == std::string(Hall()->Post()->post_id), "the feed doesn't know of it");
    tour.Tap("Collect");
    tour.Until([] { return Hall()->Post()->collected == 1; }, "it isn't kept");
    tour.Tap("Message");
    tour.Arrive("UIPinLunView");
    tour.Picture("comments");
    tour.Tap("UGUI/UILayerPop/UIPinLunView/PinLun/Box/Head/Close");
    // The comments have to be gone before "Next", which belongs to the hall behind them.
    tour.Vanish("UIPinLunView");
    tour.Wait(0.5);

    tour.Tap("Next");
    tour.Picture("curtain");
    tour.Until([] { return Shown() == "pancake-serenade"; }, "the next show doesn't come");
    WaitForShow(tour, 2);
    tour.Wait(4);
    tour.Picture("second-show");
    // "Last" undoes "Next": the tour is back at the show it began with, and its three people have
    // to perform again.
    tour.Tap("Last");
    tour.Until([] { return Shown() == "rocket-school"; }, "the first show doesn't come back");
    WaitForShow(tour, 3);

    tour.Tap("backBtn");
    tour.Arrive("UIHome11");
    tour.Until([] { return !Hall(); }, "the hall stays");
    tour.Picture("back-in-the-hub");
}

// Goes through the whole list that the server sends and turns the row with this show_id into a
// post. Without such a row the post stays null, and the wait ends with its message.
static Shared<CircleData> PostOf(Tour& tour, const std::string& show) {
    Shared<CircleData> post;
    auto known = [&](const Json& reply) {
        for (const Json& row : reply["post_list"]["list"].Items())
            if (row["show_id"] == show)
                post = engine::FromJson<CircleData>(row);
    };
    SharedCall::Ask(PROTOCOLS::circleShow, {}, Callback<Json>(known), &SharedCall::Ignore);
    tour.Until([&] { return bool(post); }, "there is no such show");
    return post;
}

// Whoever has said something about a show leads on: to another one, and into a room.
void TourMetInHall(Tour& tour) {
    SignInAsJuno(tour);
    // Both posts are fetched before the hall opens, as the messages below carry the whole post and
    // not just an id.
    auto first = PostOf(tour, "rocket-school"), other = PostOf(tour, "pancake-serenade");
    SendMessage(GameCustomEvent::OPEN_DDTC, first);
    SendMessage(GameCustomEvent::OPEN_DDTC, first); // two taps
    tour.Until([] { return Shown() == "rocket-school"; }, "nothing is played", 40);
    WaitForShow(tour, 3);
    for (const auto& post : Hall()->Posts())
        tour.Expect(post == Hall()->Posts()[0] || post->id != first->show_id, "it is there twice");
    tour.Tap("Message");
    tour.Arrive("UIPinLunView");
    tour.Wait(1);
    // Of whoever said it last.
    auto comment = Node::FindInWorld("UIPinLunView")->FindDeep("item(Clone)");
    Maker::Tap(tour, comment->FindDeep("picon"), "a head");
    tour.Arrive("FriendsHomePageView");
    tour.Wait(1);
    // The hall is still open behind the friend's page, so this has to change its show and not
    // merely open it.
    SendMessage(GameCustomEvent::OPEN_DDTC, other); // as their posts do
    tour.Until([] { return Shown() == "pancake-serenade"; }, "the other show doesn't come");
    WaitForShow(tour, 2);
    tour.Picture("another-show");
    // PostOf builds a new object from the server's answer, so the like is given on another post
    // object than the hall's. The wait below looks at the hall's own, which has to hear of it.
    DongTaiNewController::GetInstance()->DianZan(PostOf(tour, "pancake-serenade")); // on its page
    tour.Until([] { return Hall()->Post()->stared == 1; }, "here it isn't liked");
    tour.Picture("liked-elsewhere");
    GoTo(tour, "greenhouse");
    tour.Arrive("UIRefreshScene");
    // Going into a room must close the hall by itself, since nobody has tapped its back button.
    tour.Expect(!Hall(), "the hall stays");
    LeaveRoom(tour);
}
