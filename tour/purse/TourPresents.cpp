// The tour through what comes up by itself: the present of the day, the first top-up, the wish for a rating; and an offer
// of the shop, whose hat is put on, and a bubble that explains something.
#include "avatar/record/SaveData.h"
#include "commerce/offers/PageDescriptionController.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Tries the same message twice: first it must do nothing, then, with its view named in the
// setting, it must open the presents. The window with what she got stays open at the end, because
// TopUp starts by closing it.
static void TakePresent(Tour& tour) {
    // Tours switch off what comes by itself, such as this.
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    // That something doesn't come can't be waited for, so it gets half a second to show up.
    tour.Wait(0.5);
    tour.Expect(!Node::FindInWorld("UISignForward"), "the present comes although nobody plays");
    // The setting names the view that may come by itself. It has to be set before the message is
    // sent again, and TopUp puts another name in its place.
    AppSettings::Set("unasked", "SignInView");
    SendMessage(GameCustomEvent::OPEN_SIGN_VIEW);
    tour.Arrive("UISignForward");
    tour.Picture("day-one");
    tour.Tap("btn_take");
    tour.Arrive("UICommonGet");
    tour.Wait(0.5); // it grows
    tour.Expect(!Node::FindInWorld("UISignForward"), "the presents stay");
}

// Comes behind the present.
static void TopUp(Tour& tour) {
    // Both settings come before the tap on Close, because that tap is what brings the offer up,
    // and the store's answer must be ready when she pays.
    AppSettings::Set("unasked", "FirstChargeView");
    AppSettings::Set("store_answer", "Paid");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    tour.Arrive("FirstCharge");
    tour.Picture("first-top-up");
    tour.Tap("m_pauMoeny_but");
    tour.Arrive("UICommonGet");
    tour.Wait(0.5);
    tour.Expect(!Node::FindInWorld("FirstCharge"), "the offer stays");
    tour.Picture("topped-up");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
}

// The offer is made up here and handed over in the message, so the tour doesn't depend on what the
// server has on offer.
static void TakeOffer(Tour& tour) {
    auto offer = Create<MainHomeActivitySubExtend>();
    offer->one = "560";
    offer->goods = {Text("hat003"), Text("1")};
    // 187200 seconds are 52 hours, so the time left is two days and four hours.
    SendMessage(GameCustomEvent::Open_TimeActivityView,
                OfferOpening{std::chrono::seconds(187200), offer});
    tour.Arrive("UITimeActivity");
    tour.Picture("offer");
    tour.Tap("buyBtn");
    tour.Arrive("UICommonGet");
    tour.Picture("bought-together");
    // WearHat opens the same window, so this one has to be closed first.
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
}

// As after buying it in the shop.
static void WearHat(Tour& tour) {
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Shop, Any(GoodsOrder::Of("hat003")),
                      Callback<>());
    const std::string confirm =
        "UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm";
    tour.Arrive(confirm);
    // The same button closes the window after other purchases, so finding it isn't enough: its
    // label has to tell that a tap will put the hat on.
    tour.Until(
        [&] {
            return Node::FindInWorld(confirm)->GetBelow<engine::Label>()->Text() == "Wear it now";
        },
        "nobody offers to wear the hat");
    tour.Tap(confirm);
    // The clothes are fetched again at each try, since the hat appears among them some time after
    // the tap.
    auto isWorn = [](const auto& piece) { return piece->strValue == "hat003"; };
    tour.Until([&] { return std::ranges::any_of(GoodsLook::Own()->clothSave, isWorn); },
               "she doesn't wear it");
}

// The order of the steps matters: TakePresent leaves the window open that TopUp closes, and the
// later steps need the main page free of both.
void TourPresents(Tour& tour) {
    SignInAs(tour, "Wren");
    tour.Arrive("UIMain");
    TakePresent(tour);
    TopUp(tour);
    TakeOffer(tour);
    WearHat(tour);

    SendMessage(GameCustomEvent::Open_CommentView, 1);
    tour.Arrive("UIComment");
    tour.Picture("rating");
    tour.Tap("JoinBtn");
    tour.Expect(!Node::FindInWorld("UIComment"), "the wish for a rating stays");
    tour.Expect(MainAccountData::Instance()->google_star == 1, "the rating isn't kept");

    // The bubble is given the shop's button as its place, so the main page has to be up.
    PageDescriptionData about{.moushRect = Node::FindInWorld("shangchengBtn"),
                              .icon = "goods/gift.png",
                              .title = "Shop",
                              .des = "Hats, sofas, and a small cloud that follows you home"};
    SendMessage(GameCustomEvent::OPEN_PageDescription_VIEW, about);
    tour.Wait(0.5);
    auto icon = Node::FindInWorld("UIPageDescription")->FindDeep("micon")->Get<engine::Picture>();
    // The picture is loaded after the bubble opens, so until then its texture is empty.
    tour.Until([=] { return bool(icon->Texture()); }, "its picture doesn't come");
    tour.Picture("explained");
    SendMessage(GameCustomEvent::CLOSE_PageDescription_VIEW);
    // Emptied again, so that later tours find what comes unasked switched off and the store
    // without a ready answer.
    for (const char* setting : {"unasked", "store_answer"})
        AppSettings::Set(setting, "");
}
