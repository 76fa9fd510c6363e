// VIP time: what it gives, more of it for oneself, and some for a friend.
#include "commerce/payment/PayMoneyController.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// Goes through the VIP page of the purse as Juno: a purchase that is cancelled and one that is
// paid, three explanations, and a gift to a friend. TourVip signs in and opens the page first,
// because the other steps tap paths below it. What the store answers is a setting that outlives a
// step: Buy leaves it at "Paid", and TourVip clears it only after Give.
static const std::string purse = "UGUI/UILayerSys/PayMoneyView/PayMoney/";
static const std::string page = purse + "UpgradeVIP/";
static const std::string cells = page + "Sheet/Scroll/Viewport/Content/m_myPrerogative_Parent/gird";
static const std::string gift = "UGUI/UILayerSys/GiftVIPWindowView/GiftVIPView/Sheet/";

// A cell by what it is called.
static std::string Cell(const std::string& name, const std::string& cells = ::cells) {
    // The label picks the cell, but the path is built from the node's own name, since that is what
    // Tap takes. The first match wins.
    for (const Node* cell : Node::FindInWorld(cells)->Children())
        if (cell->Find("Name")->Get<engine::Label>()->Text() == name)
            return cells + "/" + cell->Name();
    throw Error("nothing is called " + name);
}

static void Explain(Tour& tour) {
    for (const char* name : {"Name in colour", "A badge", "Coins every day"}) {
        tour.Tap(Cell(name));
        tour.Picture(name);
        tour.Tap("close_but");
        tour.Wait(0.3);
    }
}

static void Buy(Tour& tour) {
    const auto& user = *MainAccountData::Instance()->userBase;
    // A copy of the number, while user refers to the live record: the checks below compare the
    // two.
    const int before = user.vip_etime;
    tour.Tap(page + "m_foot/m_activeVip_but");
    tour.Picture("how-long");
    AppSettings::Set("store_answer", "Cancelled");
    tour.Tap("Pay");
    // That nothing happens can't be waited for, so a wrong change gets a second to show.
    tour.Wait(1);
    tour.Expect(user.vip_etime == before, "it is hers without money");
    AppSettings::Set("store_answer", "Paid");
    tour.Tap("Pay");
    tour.Until([&] { return user.vip_etime > before; }, "the time doesn't come");
    tour.Picture("bought");
}

static void Give(Tour& tour) {
    tour.Tap(page + "m_sendOther_but");
    tour.Arrive("person2"); // Theo is a VIP for good; who comes first depends on their chats
    tour.Tap(Cell("Mia", gift + "Box/Content/Friends/Viewport/Content/People"));
    tour.Picture("for-a-friend");
    auto give = Node::FindInWorld(gift + "Box/Content/Present")->Get<engine::Button>();
    tour.Tap(gift + "Box/Content/Present");
    // Whether the button can be pressed means something only once the request has ended.
    tour.Until([&] { return !give->IsBusy(); }, "nobody tells whether he has it");
    tour.Picture("given");
    tour.Expect(!give->IsInteractable(), "it can be given to nobody");
    tour.Tap(gift + "Behind");
}

void TourVip(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::PayMoneyViewPage, int(PayMoneyController::Vip));
    tour.Arrive(cells);
    tour.Wait(2);
    tour.Picture("vip");
    Buy(tour);
    Explain(tour);
    Give(tour);
    AppSettings::Set("store_answer", "");
    // Left open on purpose: closing the purse has to take this dialog along.
    tour.Tap(Cell("A badge"));
    SendMessage(GameCustomEvent::PayMoneyViewClose); // as on the way into another room
    tour.Wait(0.5);
    tour.Expect(!Node::FindInWorld("UGUI/UILayerSys/VIPExclusiveBadgeView"), "a dialog stays");
    tour.Picture("in-her-frame");
}
