// Juno paints a T-shirt and sells it. Milo buys and wears it, and she reads what it says.
#include "avatar/body/CombineSkinMesh.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/ShopProxy.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/hub/ClothWalk.h"
#include "ui/mvc/GameCustomEvent.h"

// Takes a garment from the painter's hands through the shop onto another person, and checks in
// both clients that it is worn. The first client makes and sells it outside the room while the
// second waits, then finds it by its name and buys it. From there both ask the same question about
// the same man, she of the other person and he of himself. At last she enters anew, so that his
// clothes have to reach a client that wasn't there when he put them on.
static Shared<GoodBase> Painted(Tour& tour) {
    Shared<GoodBase> found;
    ShopProxy::ShopGoodsList({.goods_name = "by Juno"}, 1, 20, [&](const Shared<GoodsPage>& page) {
        // Keeps the first of the goods on the page and passes over the rest. An empty page leaves
        // found null, and the wait below goes on.
        for (const auto& goods : page->list)
            found = found ? found : goods;
    });
    tour.Until([&] { return bool(found); }, "the shop doesn't have it");
    return found;
}

void TourClothes(Tour& tour) {
    Two two(tour, "playground");
    if (two.isFirst) {
        LeaveRoom(tour);
        ClothWalk::Open(tour, "fe_top023");
        ClothWalk::Write(tour, "HELLO MILO");
        tour.Snap("painted");
        ClothWalk::Sell(tour, 100);
        EnterRoom(tour, "playground");
    }
    // Juno passes at once, as her work is done by now. Milo waits here until she has reached the
    // meeting, with a long limit because painting and selling take their time.
    two.Expect("it is for sale", [&] { return two.isFirst || two.HasMet("it is for sale"); }, 240);
    two.Meet("it is for sale");
    if (!two.isFirst) {
        auto shirt = Painted(tour);
        tour.Expect(shirt->IsForUser(), "it doesn't fit him");
        SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW, shirt);
        tour.Arrive("UIShopDetail");
        two.Live(2);
        tour.Snap("in-the-shop");
        tour.Tap("BuyIt");
        tour.Arrive("UICommonGet");
        two.Live(0.5);
        tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    }
    two.isFirst ? StandAt({-4, 0, -6}, 180) : StandAt({-3.3f, 0, -7.8f}, 0);
    // Each step may still be missing while he loads, and then the answer is just no, so this can
    // be asked again and again. A painted garment is known by an id that starts with "own";
    // "fe_top023", which it was made from, wouldn't count.
    auto wears = [&] {
        auto him = two.isFirst ? Ref<RoleBase>(two.Other()) : Ref<RoleBase>(OwnPlayer());
        auto worn = him ? him->ThisNode().GetBelow<VantaClient::CombineSkinMesh>() : nullptr;
        const auto* id =
            worn ? worn->EquipClothIdDic.Get(VantaClient::ClothType::Shangyi) : nullptr;
        return id && id->starts_with("own");
    };
    two.Expect("he wears it", wears, 120);
    two.Live(3);
    // Asked again after three seconds, in case something puts his old clothes back on.
    two.Expect("still", wears, 1);
    tour.Snap("worn");
    if (two.isFirst) {
        FriendsHomePageController::GetInstance()->OpenPageUI(two.Other()->AiUserId, {}, false);
        two.Live(4);
        tour.Snap("close");
        FriendsHomePageController::GetInstance()->ClosePageUI();
        two.Live(1);
        LeaveRoom(tour); // and comes later than him
        EnterRoom(tour, "playground");
        StandAt({-5, 0, 5}, 173); // far away
    }
    two.Expect("it is there for who comes later", wears, 120);
    if (two.isFirst) {
        two.Live(3);
        tour.Snap("from-afar");
    }
    two.Meet("the end");
}
