// The tour through bad luck: answers that are lost although the server did what it was asked for, refusals, long waits, and
// a server that falls over. One tap buys once, nothing is told that isn't so, and the user can always go on.
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeController.h"
#include "hub/reward/OnlineRewardView.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "ui/mvc/GameCustomEvent.h"

#include <unistd.h>

// From now on; see localserver/Trouble.h.
static void Make(const std::string& path, const std::string& trouble) {
    // The address is that of the API with one part exchanged: "/api/" becomes "/trouble/",
    // followed by the path to be spoiled. Waiting for the reply makes sure the trouble is in force
    // before the next request. An empty text lifts it again.
    engine::WebRequest::Make("POST", engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") + path,
                             trouble, "application/x-www-form-urlencoded")
        ->SendAndWait();
}

// The tour's own time goes faster than a server's.
static void Live(Tour& tour, double seconds, const std::function<bool()>& done = {}) {
    tour.Wait(0);
    // Measures real time: each turn runs a frame of 0.015 seconds and then sleeps for 10
    // milliseconds. It ends early once done() holds; an empty function is tested first, because
    // calling it would throw.
    for (double end = Clock::SinceStart() + seconds; Clock::SinceStart() < end && !(done && done());
         ::usleep(10000))
        engine::RunFrame(0.015);
}

static bool IsBusy() {
    auto cover = Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask");
    return cover && cover->IsActive();
}

// Compares the purse on the screen with the server's. The request sets the nickname Juno already
// has, so it changes nothing, and the coins are taken from its reply.
static void ExpectMoney(Tour& tour, const std::string& when) {
    // An optional tells "no answer yet" from a purse with 0 coins.
    std::optional<int> coins;
    SharedCall::Ask(
        PROTOCOLS::userInfoSet, {{"nickname", "Juno"}},
        Callback<Json>([&](const Json& reply) { coins = reply["user_info"]["jb"].AsInt(); }),
        &SharedCall::Ignore);
    tour.Until([&] { return coins.has_value(); }, "the server doesn't know the user");
    int shown = MainAccountData::Instance()->userBase->jb;
    tour.Expect(shown == *coins,
                Format("{0} the purse shows {1} instead of {2}", when, shown, *coins));
}

static void Buy(Tour& tour) {
    EnterRoom(tour, "boutique");
    tour.Arrive("CarouselChart");
    Destroy(Node::FindInWorld("CarouselChart"));
    const int before = MainAccountData::Instance()->userBase->jb;
    // Spoils only the next purchase: the server sells, but its answer doesn't arrive.
    Make("shop/shopGoodsBuy", "lose=1&times=1");
    auto thing = FindThing(tour, ComponentClass::GeneralBuySave);
    // The point is given in the thing's own space, so it stays in front however the thing is
    // turned. Adding 180 turns the user towards it: a thing at 90 degrees gives 270.
    StandAt(thing->ThisNode().PointToWorld({0.9f, 0, 1.2f}), thing->ThisNode().Angles().y + 180);
    tour.Wait(1);
    TapIcon(tour, thing);
    tour.Arrive("UICommodityShowcase");
    tour.Wait(1);
    engine::Touch::Tap(Node::FindBehaviour<UICommodityShowcase_ListItem>()->ThisNode().Find("Buy"));
    tour.Wait(2);
    tour.Picture("no-answer-from-the-shop");
    tour.Expect(!IsBusy(), "the shop stays busy");
    Log::Info(
        Format("the purse: {0}, then {1}", before, MainAccountData::Instance()->userBase->jb));
    // No price is assumed; the client only has to agree with the server about what is left.
    ExpectMoney(tour, "after a lost answer");
    LeaveRoom(tour);
}

static void TryToEnter(Tour& tour) {
    // Without "times" the refusal lasts until the empty text below takes it back.
    Make("room/roomScene", "refuse=500&message=The room is away");
    SetOut("playground");
    Live(tour, 0.7);
    tour.Picture("no-way-in");
    Live(tour, 3);
    Make("room/roomScene", "");
    // Whichever way the attempt ended, the user is brought to the hub first, so that the ordinary
    // entry below starts from there.
    if (!RoomSync::GetInstance()->IsInRoom())
        tour.Arrive("UIHome11");
    else
        LeaveRoom(tour);
    EnterRoom(tour, "playground");
    LeaveRoom(tour);
}

// Slows the server down and then enters a room. A short wait passes unnoticed, a long one brings
// up the question whether to try again; both have to end in the room.
static void LoseServer(Tour& tour, int seconds) {
    Make("server", "delay=" + ToText(seconds));
    Live(tour, 0.5);
    bool isIn = false;
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", "playground"}},
                    Callback<Json>([&](const Json& reply) {
                        isIn = true;
                        HomeController::GetInstance()->JumpToRefreshScene(
                            engine::FromJson<RoomData>(reply["room_data"]));
                    }),
                    &SharedCall::Ignore);
    auto question = [] { return Node::FindInWorld("NoAnswer"); };
    // Waits up to ten seconds longer than the delay, so 40 for a delay of 30, but stops at the
    // answer or the question.
    Live(tour, seconds + 10, [&] { return isIn || question(); });
    tour.Picture(Format("away-for-{0}-seconds", seconds));
    if (question()) {
        // The delay is waited out once more before "Again" is tapped, so that the new attempt
        // finds the server back.
        Live(tour, seconds);
        tour.Tap("UGUI/UILayerGuide/NoAnswer/Box/Buttons/Again");
    }
    Live(tour, 20, [] { return RoomSync::GetInstance()->IsInRoom(); });
    tour.Arrive("UIRefreshScene");
    tour.Expect(!question(), "the question stays");
    LeaveRoom(tour);
}

static void TakeGift(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, 1);
    tour.Arrive("OnlineTimeRewardView");
    auto gift = [] { return Node::FindInWorld("OnlineTimeRewardView"); };
    // The gift falls due only after some time online. The list is fetched anew about every three
    // seconds until its first entry has status 1, which can take long, hence the 900.
    tour.Until(
        [&] {
            MainAccountData::Instance()->UserOnlineList([] {
                SendMessage(GameCustomEvent::OnlineRewardView_Open,
                            MainAccountData::Instance()->onlineTime);
            });
            Live(tour, 3);
            return MainAccountData::Instance()->onlineTime->online_list.front()->status == 1;
        },
        "there is no gift", 900);
    const int before = MainAccountData::Instance()->userBase->jb;
    Make("user/userOnlineReward", "lose=1&times=1");
    engine::Touch::Tap(gift()->FindDeep("bg"));
    // The answer to the tap is lost, yet the purse must reach exactly 100 more. Asking the server
    // afterwards shows whether it counted the gift once as well.
    tour.Until([&] { return MainAccountData::Instance()->userBase->jb == before + 100; },
               "the gift is lost");
    tour.Wait(1);
    tour.Picture("a-gift-all-the-same");
    ExpectMoney(tour, "after the gift");
}

void TourTrouble(Tour& tour) {
    SignInAsJuno(tour);
    Buy(tour);
    TryToEnter(tour);
    TakeGift(tour);
    // From a short hitch to a long absence; each round leaves the room, so the next starts from
    // the hub.
    for (int seconds : {1, 5, 30})
        LoseServer(tour, seconds);
}
