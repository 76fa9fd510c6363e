// Two people and a wish: Milo wishes for things in the shop, Juno looks at his list in her room and buys him one. It
// leaves the list, and he reads in the chat who it is from.
#include "commerce/shop/ShopProxy.h"
#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "player/others/Ai.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"

// Both players run this same function, and isFirst picks the branch: Juno is the first, Milo the
// other. The calls to Meet stand outside the branches, so both pass "wishes", "given", "seen" and
// "read" in the same order, and what one does before such a point is done when the other goes on.
// Between them Juno buys from the list, then Milo looks at what is left and reads his chat.
static const std::string Wishes = "UGUI/UILayerPop/WishListView/UIShopWishList/";
static const std::string Sheet = "UGUI/UILayerPop/Wish2OtherView/UISendWish/Box/";

static void WishFor(Tour& tour, const std::string& goods) {
    bool isDone = false;
    // The callback writes to a local variable by reference, so the wait below also keeps that
    // variable alive until the answer is in. The answer's own value isn't looked at.
    ShopProxy::SetWish(goods, true, Callback<bool>([&](bool) { isDone = true; }));
    tour.Until([&] { return isDone; }, "there's no answer about " + goods);
}

// Adding both up means that the caller needn't know which of the two was charged. With 500 and 20,
// a price of 30 takes the sum from 520 to 490 if it comes off the first.
static int Money() { // it costs coins or diamonds
    const auto& purse = *MainAccountData::Instance()->userBase;
    return purse.jb + purse.zs;
}

void TourWishes(Tour& tour) {
    Two two(tour, "playground");
    if (!two.isFirst)
        for (const char* goods : {"glasses002", "hat003", "1", "13", "hat009"})
            WishFor(tour, goods);
    // Milo has had an answer about all five wishes by now, so Juno doesn't open a list that is
    // still filling.
    two.Meet("wishes");
    if (two.isFirst) {
        SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, std::string(two.Other()->AiUserId));
        two.Expect("his wishes", Arrives(Wishes + "Dream"));
        two.Live(3);
        tour.Snap("his-wishes");
        tour.Tap(Wishes + "Sheet/List/Viewport/Content/item(Clone)/1");
        tour.Arrive(Sheet + "Give");
        two.Live(2);
        tour.Tap(Sheet + "Words");
        tour.Type("So that you see the stars");
        tour.Snap("one-of-them");
        // The price and the purse are read before the tap, since the sheet with its label goes
        // away once the gift is given.
        const std::string price =
            Node::FindInWorld(Sheet + "Give/Price/Amount")->Get<engine::Label>()->Text();
        const int before = Money();
        tour.Tap(Sheet + "Give");
        two.Expect("it is given", [] { return !Node::FindInWorld(Sheet + "Give"); });
        tour.Expect(Money() == before - engine::ToInt(price), "its price is another");
        two.Live(1);
        tour.Snap("one-less");
        tour.Tap(Wishes + "Top/Back");
    }
    // Milo opens his own list after this point, when the purchase is over.
    two.Meet("given");
    two.Live(2);
    tour.Snap("afterwards");
    if (!two.isFirst) {
        SendMessage(GameCustomEvent::ON_WISHLIST_OPEN, OwnId());
        two.Expect("own wishes", Arrives(Wishes + "Dream"));
        two.Live(2);
        tour.Snap("own-wishes");
        tour.Tap(Wishes + "Top/Back");
    }
    two.Meet("seen");
    if (!two.isFirst) {
        ChatController::Open(two.Other()->AiUserId, ChatDataModel::FromFriends, "");
        tour.Arrive("MyMessHaoYouView");
        two.Live(3);
        tour.Snap("who-it-is-from");
        tour.Tap("btn_get");
        two.Expect("it is his", Arrives("img_geted"));
        two.Live(1);
        tour.Snap("taken");
    }
    two.Meet("read");
}
