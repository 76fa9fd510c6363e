// The tour to games that are web pages: a room that is nothing else, a thing of the playground, and the list of games that
// bring coins.
#include "commerce/payment/PayMoneyController.h"
#include "components/framework/SceneElement.h"
#include "engine/gfx/Graphics.h"
#include "engine/input/Touch.h"
#include "engine/ui/Picture.h"
#include "games/web/MiniGameForm.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "ui/mvc/Emvc.h"

using engine::Touch;

// Real seconds, as the page's own are.
static void WaitForPage(Tour& tour) {
    // The listener sets this local by reference, so it has to be removed before the function
    // returns.
    bool isThere = false;
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    Callback<Any> hear = [&](const Any&) { isThere = true; };
    bus->AddListener(GameCustomEvent::MINIGAME_OnPageFinished, hear);
    tour.Until([&] { return isThere; }, "the page doesn't come", 240);
    bus->RemoveListener(GameCustomEvent::MINIGAME_OnPageFinished, hear);
    auto page = Node::FindInWorld("curview")->Get<engine::Picture>();
    // The page's event alone doesn't prove that there is anything to see, so the texture is
    // awaited too.
    tour.Until([&] { return bool(page->Texture()); }, "the page stays empty");
    Tour::KeepPace(1);
    tour.Wait(1);
    // The pace is 0 again for the caller; Play, which needs real seconds for its taps, sets 1 for
    // itself.
    Tour::KeepPace(0);
}

static void Play(Tour& tour) {
    WaitForPage(tour);
    tour.Snap("begins");
    Tour::KeepPace(1);
    // Half the screen's size, so 2 * middle below is the whole: at a width of 1000, x = 0.1 gives
    // 0.1 * 2 * 500 = 100.
    Vector2 middle(float(engine::Graphics::Width()) / 2, float(engine::Graphics::Height()) / 2);
    auto tap = [&](Vector2 place) {
        Touch::Down(place);
        tour.Wait(0.1);
        Touch::Up();
        tour.Wait(0.1);
    };
    tap(middle - Vector2(0, 60));
    tour.Wait(2);
    // Nine columns from 0.1 to 0.9 and three rows at 0.2, 0.4 and 0.6 make 27 taps; at 0.2 seconds
    // each they take 5.4 seconds.
    for (float x = 0.1f; x < 1; x += 0.1f)
        for (float y = 0.2f; y < 0.8f; y += 0.2f)
            tap({x * 2 * middle.x, y * 2 * middle.y});
    tour.Snap("plays");
    Tour::KeepPace(0);
}

static void Leave(Tour& tour) {
    tour.Tap("leavegame");
    // Waiting for the instance to go keeps the next steps from meeting the old page.
    tour.Until([] { return !MiniGameForm::Instance(); }, "the game stays");
}

static void EarnCoins(Tour& tour) {
    const std::string purse = "UGUI/UILayerSys/PayMoneyView/PayMoney/";
    SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Coins));
    tour.Arrive(purse + "Tabs/Earn");
    tour.Wait(1);
    tour.Tap(purse + "Tabs/Earn");
    tour.Wait(0.5);
    auto ways = Node::FindInWorld(purse + "FreeCoins/Page/Viewport/Content/Ways");
    // The way wanted is the last child, so the list is dragged along before the tap.
    tour.Drag(purse + "FreeCoins/Page", {0, 1500});
    tour.Wait(1);
    tour.Snap("ways-to-earn");
    tour.Tap(ways->Child(ways->ChildCount() - 1));
    tour.Arrive(purse + "FreeCoins/Games/Games/Viewport/Content/item(Clone)");
    tour.Wait(0.5);
    tour.Snap("games");
    tour.Tap(purse + "FreeCoins/Games/Games/Viewport/Content/item(Clone)/Line/Go");
    WaitForPage(tour);
    tour.Wait(20);
    tour.Snap("over-the-purse");
    Leave(tour);
    tour.Wait(1);
    tour.Snap("played");
    SendMessage(GameCustomEvent::PayMoneyViewClose);
}

void TourWebGame(Tour& tour) {
    SignInAsJuno(tour);
    OpenRoomPage(tour, "balloons");
    tour.Snap("its-page");
    tour.Tap("joinBtn");
    Play(tour);
    Leave(tour);
    tour.Wait(0.5);
    tour.Snap("after-it");
    EarnCoins(tour);

    EnterRoom(tour, "playground");
    auto thing = FindThing(tour, ComponentClass::HTMLLinkSave);
    // A point 1.6 along the thing's own z axis, with Juno turned half round to face it: for a
    // thing at 30 degrees she stands at 210.
    StandAt(thing->ThisNode().PointToWorld({0, 0, 1.6f}), thing->ThisNode().Angles().y + 180);
    tour.Wait(1);
    tour.Snap("thing");
    TapIcon(tour, thing);
    WaitForPage(tour);
    tour.Snap("upright");
    Leave(tour);
    tour.Wait(2);
    tour.Snap("back");
    LeaveRoom(tour);
}
