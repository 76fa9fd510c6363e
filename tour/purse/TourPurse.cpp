// The purse: what one pays for comes once, whatever becomes of the answers, and so does what one earns.
#include "commerce/payment/PayMoneyController.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/Trail.h"
#include "ui/mvc/LandScapeChange.h"

static const std::string purse = "UGUI/UILayerSys/PayMoneyView/PayMoney/";
static const std::string packs = purse + "m_chargList_game/Viewport/Content/Packs";
static const std::string earn = purse + "FreeCoins/";

static int Coins() { return MainAccountData::Instance()->userBase->jb; }

// With two taps in one frame.
static void TapTwice(const std::string& button) {
    // Clicks directly, with no wait between, and asks before each click whether the button takes
    // it, as a finger would be stopped by one that is switched off. So a button may lock itself
    // after the first click, or let both through and have the second ignored; the coins must come
    // out the same.
    auto found = Node::FindInWorld(button)->Get<engine::Button>();
    if (found->IsInteractable())
        found->Click();
    if (found->IsInteractable())
        found->Click();
}

// Waits until the window is gone, or the next Arrive could take the old one for a new reward.
static void TakeReward(Tour& tour) {
    tour.Arrive("UICommonGet");
    tour.Wait(0.5);
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    tour.Vanish("UICommonGet");
}

// The message that tells of the money may be lost, and so may the store's answer.
static void TopUp(Tour& tour) {
    constexpr int brings = 1000;
    // The pack's name is read from the list on screen, as the packs come with data. It has to be
    // one that brings 1000 coins.
    const std::string pack = packs + "/" + Node::FindInWorld(packs)->Child(1)->Name();
    // Each case is an answer of the store, trouble with the message about the money, and the coins
    // due. From 5000 coins the balance goes to 6000, 7000 and 8000, and stays there when the
    // payment fails.
    struct {
        const char *answer, *trouble;
        int coins;
    } cases[] = {{"Paid", "", brings},
                 {"Lost", "", brings},
                 {"Paid", "lose=1&times=1", brings},
                 {"Failed", "", 0}};
    for (const auto& expected : cases) {
        AppSettings::Set("store_answer", expected.answer);
        // An empty text starts with its closing zero, so cases without trouble skip this.
        if (*expected.trouble)
            MakeTrouble("payment/push", expected.trouble);
        // Read anew for each case, since the coins of the earlier ones stay.
        const int before = Coins();
        TapTwice(pack);
        // The pack's button is locked while a purchase is under way; it has to be free before the
        // next case taps it.
        tour.Until([&] { return Node::FindInWorld(pack)->Get<engine::Button>()->IsInteractable(); },
                   "the store doesn't open");
        tour.Until([&] { return Coins() == before + expected.coins; },
                   std::string("the coins don't come: ") + expected.answer);
        // For the failed payment the wait above is over at once, as no coins are due. This second
        // is what shows coins that come late or twice.
        tour.Wait(1);
        tour.Expect(Coins() == before + expected.coins, "something else comes as well");
    }
    AppSettings::Set("store_answer", ""); // the store asks what is to happen
    const int before = Coins();
    tour.Tap(pack);
    tour.Arrive("UGUI/UILayerSys/Store");
    tour.Picture("store");
    tour.Tap("UGUI/UILayerSys/Store/Box/Buttons/Cancelled");
    tour.Wait(0.5);
    // The store is opened once more and left with the back key, which has to count as cancelling,
    // just like the button above.
    Trail trail(tour);
    trail.Go([&] { tour.Tap(pack); });
    trail.GoBack(Trail::Key);
    tour.Expect(Coins() == before, "coins come to who cancels");
}

// Three rounds measured from one balance: a clip closed early brings nothing, a watched one 100,
// and a watched one whose answer is lost 100 more. From 500 that is 500, 600 and 700.
static void Watch(Tour& tour) {
    const std::string watch = earn + "Page/Viewport/Content/Clip/Texts/Line/WatchIt";
    const int before = Coins();
    tour.Tap(watch);
    tour.Arrive("Advert");
    tour.Picture("clip");
    tour.Tap("UGUI/UILayerSys/Advert/Close");
    tour.Wait(0.5);
    tour.Expect(Coins() == before, "there are coins for who closed it");
    AppSettings::Set("advert", "Watched");
    TapTwice(watch);
    TakeReward(tour);
    tour.Expect(Coins() == before + 100, "a clip isn't paid once");
    MakeTrouble("payment/paymentFromAdvert", "lose=1&times=1"); // the answer, and not the coins
    TapTwice(watch);
    // The answer is lost, so no reward window is awaited here; the balance alone tells that the
    // coins came.
    tour.Until([&] { return Coins() == before + 200; }, "they are lost with the answer");
}

// The cells have the order of their table.
static void Go(Tour& tour, int way) {
    // Ways count from 0, and Child gets one more: the wheel is way 0 and so Child(1), the rating
    // Child(2), the present for VIPs Child(3).
    auto ways = Node::FindInWorld(earn + "Page/Viewport/Content/Ways");
    tour.Tap(ways->Child(1 + way));
}

static void Rate(Tour& tour) {
    Go(tour, 1);
    tour.Arrive(earn + "Rate");
    tour.Picture("which");
    const int before = Coins();
    // Five pairs; a tap is lost while the next one is on its way.
    for (int tap = 0; tap < 15 && !Node::FindInWorld("UICommonGet"); ++tap) {
        // Fifteen rounds are three for each pair, which makes up for lost taps. The loop ends as
        // soon as the reward shows, and if it doesn't, TakeReward is what notices.
        TapTwice(earn + "Rate/Pair/Lower");
        tour.Wait(0.7);
    }
    TakeReward(tour);
    tour.Expect(Coins() == before + 60, "the pairs don't bring their coins once");
}

// Leaves the wheel while it still turns, and the reward must come nevertheless. Then it is opened
// again to see it at rest, and left, so that the list of ways is back for the next step.
static void TurnWheel(Tour& tour) {
    Go(tour, 0);
    tour.Arrive(earn + "Wheel");
    tour.Wait(2);
    tour.Picture("wheel");
    TapTwice(earn + "Wheel/Foot/TurnIt");
    tour.Wait(2);
    tour.Picture("it-turns");
    tour.Tap(earn + "Wheel/Top/Back"); // the prize is hers all the same
    TakeReward(tour);
    Go(tour, 0);
    tour.Arrive(earn + "Wheel");
    tour.Picture("it-rests");
    tour.Tap(earn + "Wheel/Top/Back");
}

// Juno is no VIP here, so instead of a present she gets a hint that leads to the VIP page. The
// purse stays on that page, and TourPurse leaves it from there.
static void AskForVipPresent(Tour& tour) {
    Go(tour, 2);
    tour.Arrive("hintbillboard");
    tour.Picture("for-vips");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive(purse + "UpgradeVIP");
}

static void LookAround(Tour& tour) { // starts from the shop
    const std::string shop = "UGUI/UILayerPop/ShopView/UIShop/Top/";
    tour.Tap("shangchengBtn");
    tour.Arrive(shop + "Back");
    tour.Tap(shop + "Actions/Money/Coins");
    tour.Arrive("PayMoneyView");
    tour.Tap(purse + "Tabs/Earn");
    tour.Wait(0.5);
    // This way is far down the list, so the page is dragged before it is tapped.
    tour.Drag(earn + "Page", {0, 900});
    Go(tour, 8);
    tour.Arrive("MainPageActiveEntrance");
    tour.Picture("what-goes-on");
    tour.Tap("UGUI/UILayerPop/MainHomeActivityCenterView/MainPageActiveEntrance/Top/Back");
    tour.Tap(shop + "Back");
}

void TourPurse(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Coins));
    tour.Arrive(packs);
    tour.Picture("coins");
    tour.Tap(purse + "m_chargList_game/Viewport/Content/First/Texts/Line/See");
    tour.Arrive("FirstChargeView");
    tour.Picture("first-time");
    SendMessage(GameCustomEvent::FirstChargeClose);
    tour.Wait(0.5);
    // Needs the page with packs, which is up since the start. Watch, Rate and TurnWheel need the
    // one for earning, so its tab is tapped before them.
    TopUp(tour);
    tour.Tap(purse + "Tabs/Diamonds");
    tour.Picture("diamonds");
    tour.Tap(purse + "Tabs/Vip");
    tour.Picture("vip");
    tour.Tap(purse + "Tabs/Earn");
    tour.Picture("earn");
    Watch(tour);
    Rate(tour);
    TurnWheel(tour);
    AskForVipPresent(tour);
    tour.Tap(purse + "Top/Back");
    tour.Expect(!Node::FindInWorld("PayMoneyView"), "the purse stays open");

    // With the screen on its side, one message opens the wide purse, while PayMoneyViewPage3 turns
    // the screen upright for the usual one and has to turn it back on closing.
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(1);
    SendMessage(GameCustomEvent::PayMoneyView);
    tour.Arrive("PayMoneyViewLandscape");
    tour.Picture("wide");
    SendMessage(GameCustomEvent::PayMoneyViewClose);
    SendMessage(GameCustomEvent::PayMoneyViewPage3, int(PayMoneyController::Earn));
    tour.Arrive("PayMoneyView");
    tour.Expect(!*LandScapeChange::isLandscape, "the screen didn't turn");
    SendMessage(GameCustomEvent::PayMoneyViewClose);
    tour.Wait(1);
    tour.Expect(*LandScapeChange::isLandscape, "it doesn't turn back");
    // Upright again, as LookAround goes through the upright shop and purse.
    LandScapeChange::ScreenOrientation(false);
    tour.Wait(1);
    LookAround(tour);
}
