// The purse where answers come late, out of order or not at all. What it shows is compared with the server's at the end.
#include "account/channel/UIChangeAccountControl.h"
#include "commerce/payment/ChargeOrder.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "hub/HomeController.h"
#include "tour/Guest.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourMoney.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/LandScapeChange.h"

#include <chrono>

static const std::string purse = "UGUI/UILayerSys/PayMoneyView/PayMoney/";
static const std::string earn = purse + "FreeCoins/";
// What one coins_1 brings; the sums below are counted in it.
constexpr int Pack = 1000;

static int Coins() { return MainAccountData::Instance()->userBase->jb; }

// Orders without the purse's window, so it works wherever the tour is. It doesn't wait for the
// coins; callers do that themselves.
static void Pay(const std::string& pack) {
    AppSettings::Set("store_answer", "Paid"); // each login forgets it
    ChargeOrder::Send({.chargeId = pack, .mayBeTwo = true}, {});
}

// The tour's own time runs faster than the server's.
static void WaitForServer(Tour& tour, double seconds) {
    using Time = std::chrono::steady_clock;
    // The end is taken from the real clock and copied into the check. The limit of the wait lies
    // five seconds later, so that it doesn't run out first.
    auto end = Time::now() + std::chrono::duration<double>(seconds);
    tour.Until([=] { return Time::now() > end; }, "time stands still", seconds + 5);
}

// Waits for the exact sum, so a balance that jumps past it doesn't count.
static void AwaitCoins(Tour& tour, int coins, const char* what) {
    tour.Until([=] { return Coins() == coins; }, what);
}

// The message about the first pack comes after that about the second one.
static void PayTwice(Tour& tour) {
    const int before = Coins();
    // Set before the first payment, and for one message, so the first is held back eight seconds
    // and the second is not. From 5000 coins both packs have to make 7000 early on, and the late
    // message must not make it 8000.
    MakeTrouble("payment/push", "delay=8&times=1");
    Pay("coins_1");
    tour.Wait(2);
    Pay("coins_1");
    AwaitCoins(tour, before + 2 * Pack, "two packs don't come");
    // Nine seconds, to outlast the delay of eight.
    WaitForServer(tour, 9);
    tour.Expect(Coins() == before + 2 * Pack, "the late message counts once more");
}

// In the shop, while the message is on its way.
static void Spend(Tour& tour) {
    const int before = Coins();
    MakeTrouble("payment/push", "delay=8&times=1");
    Pay("coins_1");
    AwaitCoins(tour, before + Pack, "the pack doesn't come");
    // Adds both kinds of money, so the sum falls whichever the goods cost: 50 and 6000 make 6050,
    // and a price of 20 in either leaves 6030. It is taken after the pack has come, or the pack's
    // coins would hide the price.
    auto all = [] { return MainAccountData::Instance()->userBase->zs + Coins(); };
    const auto owned = all(); // not every server sells for coins
    GoodsOrder::Send(GoodsOrder::Of("1", 2), {}, {});
    // By then the late message has come as well. It was sent before the purchase, and must not
    // bring back the balance from that time.
    WaitForServer(tour, 9);
    tour.Expect(all() < owned, "nothing was bought");
    ExpectRightMoney(tour);
}

// With the message on its way somebody signs in again, or as somebody else.
static void SignOut(Tour& tour) {
    const int before = Coins();
    for (const char* next : {"Ada", "Juno"}) {
        MakeTrouble("payment/push", "delay=12&times=1");
        Pay("coins_1");
        tour.Wait(1.5); // the store tells the server
        // Half a second of real time, since the wait before it may be shorter for the server than
        // for the tour.
        WaitForServer(tour, 0.5);
        UIChangeAccountControl::Inst()->Logout();
        tour.Arrive("UILogin");
        SignInAs(tour, next);
        // Compared twice, before and after the held back message can arrive. In the second round
        // this shows whether Ada's coins turn up with Juno.
        ExpectRightMoney(tour);
        WaitForServer(tour, 12);
        ExpectRightMoney(tour);
    }
    SignInAs(tour, "Ada");
    tour.Expect(Coins() == before + 2 * Pack, "a pack is lost with the login");
}

static void Go(Tour& tour, int way) {
    auto ways = Node::FindInWorld(earn + "Page/Viewport/Content/Ways");
    // Taps by touch and looks at the result; an empty one means that the tap reached nothing.
    auto tapped = engine::Touch::Tap(ways->Child(1 + way));
    tour.Expect(tapped.has_value(), "a way to earn coins can't be tapped");
}

// One of the pictures was deleted meanwhile.
static void Rate(Tour& tour) {
    SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Earn));
    tour.Arrive(earn + "Page");
    Go(tour, 1);
    tour.Arrive(earn + "Rate");
    // Refuses one of the five comments that follow, so it is set once the pairs are on screen and
    // before the first tap.
    MakeTrouble("circle/circlePostComment", "refuse=404&times=1");
    for (int pair = 0; pair < 5; ++pair) {
        tour.Tap(earn + "Rate/Pair/Upper");
        tour.Wait(0.7);
    }
    tour.Picture("one-was-deleted");
    tour.Wait(1);
}

// A friend gives VIP time while Ada buys some, and then she takes what VIPs get each day.
static void BecomeVip(Tour& tour) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // Mia's order names Ada as the one who gets the time. It is opened first and paid after Ada's
    // own payment has gone out, so that the two overlap.
    const Json order = mia->Ask("payment/paymentOrder",
                                {{"charge_id", "vip_30"}, {"charge_num", "1"}, {"uid", OwnId()}});
    Log::Info("Mia's order: " + order.Write());
    Pay("vip_30");
    mia->Ask("payment/paymentPaid", {{"cpOrderId", order["order_data"]["cpOrderId"].AsText()}});
    Destroy(mia);
    // A reference to the live account, so the wait below sees the new end of the VIP time.
    const auto& user = *MainAccountData::Instance()->userBase;
    // Two times 30 days make 60, less the moments that have passed since, so 59 is asked for. If
    // one payment replaced the other, about 30 days would be left and the wait would fail.
    const int days = 59;
    tour.Until(
        [&] {
            return user.vip_etime > MainAccountData::Instance()->ServerTime() + days * 24 * 3600;
        },
        "two months don't come");
    const int before = Coins();
    // The list of ways is still open from Rate, which this step relies on.
    Go(tour, 2);
    tour.Arrive("UICommonGet");
    tour.Picture("vip-present");
    tour.Expect(Coins() > before, "VIPs get nothing");
    Watcher::Dispatch(MessageTypes::Close_CommonGet);
    tour.Wait(1);
    // Read after the first present was taken, so that a second one would show as a difference.
    const int after = Coins();
    Go(tour, 2);
    tour.Wait(0.7);
    tour.Picture("had-it-today");
    tour.Expect(Coins() == after, "the present comes twice");
    SendMessage(GameCustomEvent::PayMoneyViewClose);
}

static void OpenInRoom(Tour& tour) {
    EnterRoom(tour, "cloudtop-cafe");
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(1);
    // Each round sends the message twice and goes back once; a second purse would still be there
    // afterwards. The second round shows that opening works again after the screen has turned
    // back.
    for (int time = 0; time < 2; ++time) {
        SendMessage(GameCustomEvent::PayMoneyViewPage3, int(PayMoneyController::Coins));
        SendMessage(GameCustomEvent::PayMoneyViewPage3, int(PayMoneyController::Coins));
        tour.Arrive("PayMoneyView");
        tour.Wait(1);
        tour.Picture("in-a-room");
        tour.Expect(!*LandScapeChange::isLandscape, "it doesn't stand upright");
        tour.Tap(purse + "Top/Back");
        tour.Wait(1);
        tour.Expect(!Node::FindInWorld("PayMoneyView"), "it opens twice");
        tour.Expect(*LandScapeChange::isLandscape, "the room doesn't turn back");
    }
    SendMessage(GameCustomEvent::PayMoneyView);
    tour.Arrive("PayMoneyViewLandscape");
    // Asks for the upright purse while the wide one is open. After that a single message to close
    // must be enough to give the room its wide screen back.
    SendMessage(GameCustomEvent::PayMoneyViewPage3, int(PayMoneyController::Vip));
    tour.Wait(2);
    tour.Picture("wide-one-turned");
    SendMessage(GameCustomEvent::PayMoneyViewClose);
    tour.Wait(1);
    tour.Expect(*LandScapeChange::isLandscape, "the room doesn't turn back");
    // Without its list of packs the purse can't open, yet the screen has turned by then and must
    // turn back by itself.
    MakeTrouble("payment/paymentList", "refuse=7&times=1");
    SendMessage(GameCustomEvent::PayMoneyViewPage3, int(PayMoneyController::Coins));
    // The turn to upright has to be seen first, or the next wait would be over before anything had
    // happened.
    tour.Until([] { return !*LandScapeChange::isLandscape; }, "the screen doesn't turn");
    tour.Until([] { return *LandScapeChange::isLandscape; }, "nor back, without a purse");
    tour.Expect(!Node::FindInWorld("PayMoneyView"), "it opens without packs");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 30);
}

// The steps build on each other: SignOut ends with Ada signed in, Rate opens the purse that
// BecomeVip goes on with and closes, and OpenInRoom starts without one.
void TourPurseTrouble(Tour& tour) {
    SignInAs(tour, "Ada");
    PayTwice(tour);
    Spend(tour);
    SignOut(tour);
    Rate(tour);
    BecomeVip(tour);
    OpenInRoom(tour);
    // The last payment left a ready answer behind; without it the store asks again.
    AppSettings::Set("store_answer", "");
}
