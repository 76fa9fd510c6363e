// The tour to the boutique: its slides, clothes from a rack that cost too much and then don't, what somebody else sees
// of them, and a thing that sells others.
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/framework/SceneElement.h"
#include "components/shopping/ShopBuyItem.h"
#include "components/shopping/ShopBuyUI.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "net/http/PROTOCOLS.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "util/GameTool.h"

static void SeeSlides(Tour& tour) {
    const std::string foot = "UGUI/UILayerPop/UICarouselChartView/CarouselChart/Box/Foot/";
    tour.Arrive("CarouselChart");
    tour.Wait(1);
    tour.Snap("slides");
    // Three steps to the right lead to the last slide, where the button to finish is tapped.
    for (int i = 0; i < 3; ++i) {
        tour.Tap(foot + "btn_right");
        tour.Wait(0.5);
    }
    tour.Snap("last-slide");
    tour.Tap(foot + "btn_finish");
}

// By its icon, which shows near it.
static void Use(Tour& tour, ComponentClass kind, std::size_t which) {
    auto thing = FindThing(tour, kind, which);
    // A little to the side and in front, in the thing's own space, so it works however the thing
    // is turned.
    StandAt(thing->ThisNode().PointToWorld({0.9f, 0, 1.2f}), thing->ThisNode().Angles().y + 180);
    tour.Wait(1);
    tour.Snap("thing");
    TapIcon(tour, thing);
}

// A closed panel counts as zero, so a wait for a certain number also waits for the panel to open.
static std::size_t InCart() {
    auto panel = ShopBuyUI::Instance();
    return panel ? panel->Cart().size() : 0;
}

void TourRack(Tour& tour) {
    SignInAsJuno(tour);
    // What has been shown is remembered under these keys. They have to go before the room is
    // entered, or the slides that SeeSlides waits for might not come.
    for (const char* slides : {"boutique", "clothes"}) // another part may have seen them
        GameTool::DeleteTheKey(std::string("Scene_id") + slides);
    EnterRoom(tour, "boutique");
    SeeSlides(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    // Mia has to be there before anything is tried on, as the check of what she has heard is meant
    // to cover that time as well.
    mia->Enter("boutique");
    Use(tour, ComponentClass::WearClothSave, 0);
    tour.Until([] { return InCart() == 3; }, "nothing is tried on");
    tour.Wait(1.5);
    tour.Snap("tried-on");
    tour.Tap("m_gwc_button");
    tour.Wait(1);
    tour.Snap("cart");
    // With all three garments the price is too high, so the cart has to survive this tap: the
    // search for the hat below needs its rows.
    tour.Tap("m_settleAccounts_button");
    tour.Wait(0.5);
    tour.Snap("too-little");
    auto rows = Node::FindBehaviours<ShopBuyItem>(); // in the order in which the clothes came
    auto hat = std::ranges::find_if(rows, [](const Ref<ShopBuyItem>& row) {
        return row->ThisNode().Find("Texts/Name")->Get<engine::Label>()->Text() == "Snowball hat";
    });
    // Has to come before the iterator is used, since find_if gives the end when no row bears that
    // name.
    tour.Expect(hat != rows.end(), "the hat isn't in the cart");
    tour.Tap((*hat)->ThisNode().Find("Off"));
    tour.Until([] { return InCart() == 2; }, "a cross takes nothing off");
    tour.Wait(1.2);
    tour.Snap("without-the-hat");
    // Comes before the second attempt to pay, because the purchase itself makes her hear this same
    // key.
    tour.Expect(!mia->heard.contains("UserMould"), "others see what is only tried on");
    tour.Tap("m_settleAccounts_button");
    tour.Arrive("m_Know_button");
    tour.Until([&] { return mia->heard.contains("UserMould"); }, "others don't see what is new");
    tour.Wait(0.5);
    tour.Snap("bought");
    tour.Tap("m_Know_button");
    tour.Until([] { return !ShopBuyUI::Instance(); }, "the cart stays");

    Use(tour, ComponentClass::GeneralBuySave, 0);
    tour.Arrive("UICommodityShowcase");
    tour.Wait(1);
    tour.Snap("showcase");
    tour.Tap(Node::FindBehaviour<UICommodityShowcase_ListItem>()->ThisNode().Find("Buy"));
    tour.Until([] { return !Node::FindInWorld("UICommodityShowcase"); }, "nothing is sold");
    tour.Arrive("UICommonGet");
    tour.Snap("sold");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    // Mia asks for the number, so it is the room's own count and not what the user's screen shows.
    // If it was 4, the wait below ends at 5.
    auto likes = [&] {
        Json scene = mia->Ask("room/roomScene", {{"room_id", "boutique"}});
        return scene["scene_info"]["zan_num"].AsInt();
    };
    int before = likes();
    Use(tour, ComponentClass::ClickPraiseAndFocusSave, 0);
    tour.Until([&] { return likes() > before; }, "the heart likes nothing");
    Use(tour, ComponentClass::ClickPraiseAndFocusSave, 1);
    Use(tour, ComponentClass::WearClothSave, 2);
    // The earlier cart has been closed, so these four all come from the figure.
    tour.Until([] { return InCart() == 4; }, "the figure gives nothing");
    tour.Wait(1);
    tour.Snap("an-offer");
    mia->Leave();
    LeaveRoom(tour); // with the offer still open
    EnterRoom(tour, "boutique");
    StandAt({0, 0, 3}, 180);
    tour.Wait(2);
    tour.Snap("in-ones-own");
    // Gathers the models worn into one text, which serves both for the search and for the message.
    // One model has to be among them and the other mustn't, after an offer that was left without
    // paying.
    std::string worn;
    for (const auto& [slot, garment] : OwnLook::Worn())
        worn += garment.model + " ";
    tour.Expect(worn.contains("fe_dr023") && !worn.contains("fe_top022"), "the user wears " + worn);
    LeaveRoom(tour);
}
