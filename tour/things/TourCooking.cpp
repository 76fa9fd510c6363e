// The tour to a cooker: a meal that is too dear, one that the server refuses, one that is cooked, shown and eaten, and one
// whose answer is lost. At last the user leaves while something cooks, and has all buttons in the next room.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "games/cooking/CookinMgr.h"
#include "games/cooking/CookingAniView.h"
#include "games/cooking/CookingView2.h"
#include "inventory/tools/BagToolCtr.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourMoney.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using engine::Touch;

// The values are used as places in the list of recipes, from 0 to 2, so they have to follow its
// order. A recipe put in between would make Choose buy another meal.
enum Meal { Pancakes, NoodleSoup, RiceBalls }; // as the recipes lie in the bag

static int Coins() { return MainAccountData::Instance()->userBase->jb; }
static int Diamonds() { return MainAccountData::Instance()->userBase->zs; }
static bool Cooks() { return bool(Node::FindBehaviour<CookingAniView>()); }
// Tells more than that a button exists: it must also be within reach of a finger, so a button that
// is covered counts as missing.
static bool CanTap(const char* name) {
    auto button = Node::FindInWorld(name);
    return button && Touch::CanReach(button);
}
static void LookFrom(float yaw) { Watcher::Dispatch(MessageTypes::cameratargerotatey, yaw); }

static void OpenRecipes(Tour& tour) {
    auto cooker = FindThing(tour, ComponentClass::CookingSave);
    // The place is given in the cooker's own space, 0.85 in front of it, and half a turn is added
    // so that the user looks at it: a cooker at 90 degrees needs a user at 270.
    StandAt(cooker->ThisNode().PointToWorld({0.2f, 0, 0.85f}), cooker->ThisNode().Angles().y + 180);
    tour.Wait(0.5);
    TapIcon(tour, cooker);
    tour.Arrive("CookingView2");
}

static void Choose(Tour& tour, Meal meal) {
    // Looks the button up anew at each call and gives nothing while the list is too short.
    // RiceBalls is 2, so at least three recipes have to be there before it is read.
    auto price = [=]() -> Ref<Node> {
        auto recipes = Node::FindBehaviours<Cooking::CookingItem2>();
        return recipes.size() > meal ? recipes[meal]->ThisNode().Find("Buy") : nullptr;
    };
    tour.Until([&] { return price() && Touch::CanReach(price()); }, "the meal has no price");
    tour.Wait(0.3);
    if (meal == NoodleSoup)
        tour.Snap("recipes");
    tour.Tap(price());
}

static void CookAndEat(Tour& tour) {
    // Both balances are kept because either may pay: 500 coins have to become 440, or 30 diamonds
    // 27.
    const int coins = Coins(), diamonds = Diamonds();
    Choose(tour, Pancakes);
    tour.Until(&Cooks, "nobody cooks");
    // Some servers sell for diamonds only.
    tour.Expect(Coins() == coins - 60 || Diamonds() == diamonds - 3, "the price is another one");
    LookFrom(50);
    tour.Wait(2.5);
    tour.Snap("stirs");
    // The same button has to be within reach again at the end of the tour, after cooking was
    // broken off.
    tour.Expect(!CanTap("btn_showkuang"), "the room's buttons are in the way");
    tour.Until([] { return bool(Node::FindBehaviour<Cooking::CookingPrefab>()); },
               "it is never done");
    tour.Wait(1.6);
    tour.Snap("shows-it");
    tour.Arrive("CustomPic2");
    tour.Wait(0.4);
    tour.Snap("done");
    tour.Expect(!Node::FindBehaviour<Cooking::CookingPrefab>(), "the meal stays in the hand");
    tour.Tap("UGUI/UILayerPop/CustomPic2/GB/Cancel"); // "now", below the main answer
    // The meal has to be seen in the hand before the hand is empty. Without this wait the test for
    // an empty id below would be met before the eating has begun.
    tour.Until([] { return BagToolCtr::GetInstance()->GetBagId() == "1411"; }, "nobody eats it");
    tour.Wait(1.2);
    tour.Snap("eats");
    tour.Until([] { return BagToolCtr::GetInstance()->GetBagId().empty(); }, "it is never eaten");
}

void TourCooking(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "show-flat");
    OpenRecipes(tour);
    Choose(tour, NoodleSoup);
    tour.Wait(0.4);
    tour.Snap("too-dear");
    tour.Expect(!Cooks(), "she cooks what she can't pay for");

    // Set between two choices from the same open list. The refusal counts for one purchase, so the
    // one in CookAndEat goes through. The recipes are opened anew after it.
    MakeTrouble("shop/shopGoodsBuySpecial", "refuse=110146&times=1");
    Choose(tour, RiceBalls);
    tour.Wait(0.8);
    tour.Snap("refused");
    tour.Expect(!Cooks(), "she cooks what nobody sells");

    OpenRecipes(tour);
    CookAndEat(tour);

    if (IsMoneyTold()) {
        // The purchase happens but its answer is lost. She mustn't cook on a guess, so nothing may
        // start within a second.
        MakeTrouble("shop/shopGoodsBuySpecial", "lose=1&times=1"); // it is in the bag all the same
        OpenRecipes(tour);
        Choose(tour, RiceBalls);
        tour.Wait(1);
        tour.Snap("no-answer");
        tour.Expect(!Cooks(), "she cooks what may not be hers");
    }
    OpenRecipes(tour);
    Choose(tour, RiceBalls);
    // The lost purchase leaves a question behind that has to be answered first. Without the lost
    // one, the meal is bought straight away.
    if (IsMoneyTold())
        AnswerOnceMore(tour, "Sure");
    tour.Until(&Cooks, "nobody cooks a second time");
    tour.Wait(1);
    // Leaves a second after the cooking has begun, so it is cut off in the middle. If the buttons
    // hidden for it weren't given back, they would be missing in the next room.
    LeaveRoom(tour);
    EnterRoom(tour, "show-flat");
    tour.Wait(1);
    tour.Snap("all-buttons");
    for (const char* button : {"btn_showkuang", "backBtn"})
        tour.Expect(CanTap(button), "a button is missing");
    LeaveRoom(tour);
}
