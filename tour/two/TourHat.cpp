// Somebody buys a hat in the room and wears it at once; the other one sees it, also after coming back, and isn't sold
// what is made for another body.
#include "avatar/body/CombineSkinMesh.h"
#include "commerce/shop/ShopController.h"
#include "config/account/MainAccountData.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

using VantaClient::ClothType, VantaClient::CombineSkinMesh;

// An empty string stands for no avatar, no wardrobe and a bare slot alike, so comparing with ""
// asks that nothing is worn there. The dictionary may lack the slot or hold an empty entry, hence
// the two tests.
static std::string Wears(const Ref<RoleBase>& who, ClothType slot) {
    auto wardrobe = who ? who->ThisNode().GetBelow<CombineSkinMesh>(Inactive::Include) : nullptr;
    const auto* garment = wardrobe ? wardrobe->EquipClothDic.Get(slot) : nullptr;
    return garment && *garment ? (*garment)->Name() : "";
}

static void BuyAndWear(Tour& tour, Two& two, const std::string& id) {
    ShopController::Instance()->OpendDetail(id);
    tour.Arrive("UIShopDetail");
    two.Live(1);
    tour.Tap("BuyIt");
    tour.Arrive("UICommonGet");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    // Closing the view isn't enough: the screen has to be landscape again, too, before the caller
    // goes on.
    two.Expect("the room is back",
               [] { return !Node::FindInWorld("UIShopDetail") && *LandScapeChange::isLandscape; });
}

void TourHat(Tour& tour) {
    Two two(tour, "playground");
    two.isFirst ? StandAt({0, 0, 0}, 90) : StandAt({1.6f, 0, 0}, 270);
    // Makes a check that can be polled later. It looks at the buyer on both sides, and copies the
    // two pointers because the parameters are gone by then.
    auto isSeen = [&](const char* hat, const char* glasses) {
        return [&two, hat, glasses] {
            Ref<RoleBase> her =
                two.isFirst ? Ref<RoleBase>(OwnPlayer()) : Ref<RoleBase>(two.Other());
            return Wears(her, ClothType::Toushi) == hat &&
                   Wears(her, ClothType::Yanjing) == glasses;
        };
    };
    if (two.isFirst) {
        BuyAndWear(tour, two, "hat003");
        two.Expect("she wears the hat", isSeen("hat003", ""));
    } else {
        // Picks what is made for the other body than his own, so the shop must not open it.
        const bool isMan = MainAccountData::Instance()->userMould->mould_gender == Gender::Man;
        ShopController::Instance()->OpendDetail(isMan ? "fe_dr023" : "ma_dr001");
        two.Live(2);
        tour.Expect(!Node::FindInWorld("UIShopDetail"), "it doesn't fit, but is for sale");
        two.Expect("he sees the hat", isSeen("hat003", ""), 30);
    }
    // She buys the glasses only after he has seen the hat alone, which his check asks for.
    two.Meet("the hat");
    if (two.isFirst)
        BuyAndWear(tour, two, "glasses003");
    two.Expect("glasses, too", isSeen("hat003", "glasses003"), 30);
    two.Live(3);
    // Looks again after three seconds, to catch clothes that show and then get lost.
    two.Expect("still", isSeen("hat003", "glasses003"), 1);
    tour.Snap("hat-and-glasses");
    two.Meet("the glasses");
    if (!two.isFirst) {
        // He enters anew, so her look has to reach a newcomer as well; she stays in the room until
        // the next Meet.
        LeaveRoom(tour);
        EnterRoom(tour, "playground");
        two.Expect("again", isSeen("hat003", "glasses003"), 20);
        tour.Snap("again");
    }
    two.Meet("the end");
    if (two.isFirst) {
        LeaveRoom(tour);
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
        two.Live(3);
        tour.Snap("in-the-hub");
    }
}
