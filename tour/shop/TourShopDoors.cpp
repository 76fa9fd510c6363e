// The tour through what the shop keeps for its user, by taps only: what it recommends, and the cart; and to a
// gift for somebody in a room, from their card.
#include "chat/panel/CommonOnlineScrollList.h"
#include "commerce/gifts/UIGiftSendCtr.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "net/http/PROTOCOLS.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Dora's visit is one straight script in two halves: KeepGoods collects goods and looks into the
// cart, then closes the cart and the shop again, and GiveSomething goes on from there into a room
// with a guest, Hugo. A tap that opens a page is mostly followed by an Arrive on something in that
// page, so the next tap finds its target. The constants are built in order, since Shelf starts
// with the text of Shop.
static const std::string Shop = "UGUI/UILayerPop/ShopView/UIShop/",
                         Shelf = Shop + "Sheet/Centre/Main/Shelves/List/Viewport/Content/Rows/"
                                        "item(Clone)/Goods/Viewport/Content/",
                         Goods = "UGUI/UILayerPop/ShopDetailView/UIShopDetail/Parts/",
                         Cart = "UGUI/UILayerPop/ShopCartView/UIShopCart/",
                         Gifts = "UGUI/UILayerPop/UIGIftView/GiftView/Card/";

static void KeepGoods(Tour& tour) {
    tour.Tap("shangchengBtn");
    tour.Arrive(Shelf + "1");
    tour.Picture("shop");
    tour.Tap(Shelf + "2/About");
    // Collect must be showing here, so the goods may not be among Dora's collected ones yet.
    // Uncollect appearing in its place tells that the tap has worked.
    tour.Arrive(Goods + "Right/Collect");
    tour.Tap(Goods + "Right/Collect");
    tour.Arrive(Goods + "Right/Uncollect");
    tour.Tap(Goods + "Foot/AddIt");
    tour.Picture("goods");
    tour.Tap(Goods + "Top/Back");

    tour.Tap("shopCartBtn");
    tour.Arrive(Cart + "Sheet/List/Viewport/Content/item(Clone)");
    tour.Picture("cart");
    tour.Tap(Cart + "Top/Back");
    tour.Tap(Shop + "Top/Back");
}

// Compares the text of the rows' name labels and returns the first match, or an empty Ref when
// nobody has that name. The wait for Hugo relies on the empty one to go on asking.
static Ref<Node> RowOf(const std::string& name) {
    for (const auto& row : Node::FindBehaviours<CommonOnlineItem>())
        if (row->ThisNode().Find("txt_name")->Get<engine::Label>()->Text() == name)
            return &row->ThisNode();
    return {};
}

static void GiveSomething(Tour& tour) {
    // Hugo enters before Dora does, and the local variable keeps hold of him until the gift is
    // given.
    auto hugo = Create<Guest>(*PROTOCOLS::URL, "Hugo");
    hugo->Enter("moon-garden");
    tour.Tap("huichengBtn");
    tour.Tap("newhomeitem1");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
    tour.Arrive("UIRefreshScene");
    tour.Wait(2);
    tour.Tap("roleCount");
    tour.Until([] { return bool(RowOf("Hugo")); }, "Hugo isn't on the list");
    // The row is looked up afresh, because the wait above merely says that there is one.
    tour.Tap(RowOf("Hugo"));
    tour.Arrive("btn_gift");
    tour.Picture("hugo");
    tour.Tap("btn_gift");
    tour.Arrive("btn_sendGift");
    tour.Picture("what");
    tour.Tap("btn_sendGift");
    tour.Arrive(Gifts + "Gifts/Viewport/Content/Cells/gift(Clone)");
    tour.Picture("gifts");
    tour.Tap(Gifts + "Foot/Give");
    tour.Until([] { return bool(Node::FindBehaviour<GiftSendView>()); }, "nobody sees the gift");
    tour.Picture("given");
    LeaveRoom(tour);
}

void TourShopDoors(Tour& tour) {
    SignInAs(tour, "Dora");
    KeepGoods(tour);
    GiveSomething(tour);
}
