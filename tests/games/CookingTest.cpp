// Cooking: what a refusal says, that nobody loses their buttons or takes a meal along, and what others see.
#include "commerce/shop/GoodsSaveData.h"
#include "components/CLoadComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "engine/controls/Button.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/physics/BoxCollider.h"
#include "engine/ui/CanvasGroup.h"
#include "games/cooking/CookinMgr.h"
#include "games/cooking/CookingAniView.h"
#include "games/cooking/CookingComponent.h"
#include "games/cooking/CookingView2.h"
#include "games/cooking/KitchenBase.h"
#include "games/cooking/UICiookingCtr.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/chat/ChatTest.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

// Key under which a user's held meal is shared in the Ext of their user info; Told() reads it from
// requests, and the test of the others writes it.
constexpr const char* Key = "CookingPrefabShowSync";

// Sets up one recipe, the soup, that the user has in the bag and can pay for, and plays the server
// through the scripted answers. The config holds the same soup object as the fixture, so a test
// that changes a field of it changes what the next page reads.
class CookingTest : public ChatTest {
protected:
    CookingTest() {
        soup->id = "1602";
        soup->cookbook_name = "Soup";
        soup->cookbook_item_goods_id = "20";
        // Both times are in milliseconds: the meal cooks for the first second and is shown for the
        // next. So tests that wait 0.5 s find it cooking, and those that wait 1.5 s find it in the
        // hand called Hand_L.
        soup->cookbook_extend =
            "time,1000|showtime,1000|boneName,Hand_L|localPos,0,0.1,0|localScale,1,1,1";
        CfgManager::Instance().dic_vantor_cookbook[soup->id] = soup;
        auto emvc = brask::uikit::Emvc::Inst();
        emvc->ControllerMgr()->RegistAndInit(EnumUIController::UICiookingCtr, "UICiookingCtr");
        emvc->ProxyMgr()->RegistAndInit(EnumgGameProxy::CommodityShowcaseProxy,
                                        "CommodityShowcaseProxy");
        // The item_id has to be the soup's id, since it ties the pile in the bag to the recipe;
        // bag_id only names the pile.
        answers["bag/bagList"] =
            R"({"code": "0", "bag_list": {"list": [{"bag_id": "3", "item_id": "1602"}]}})";
        // The price of 60 belongs to goods 20, the id the soup carries. With the 100 coins below
        // the soup can be bought, and the refusal cases sit right at this border with 60 and 59.
        answers["shop/shopGoodsListByGoodsids"] =
            R"({"code": "0", "goods_list": [{"goods_id": "20", "goods_jb": "60", "goods_zs": "0"}]})";
        MainAccountData::Instance()->userBase->jb = 100;
        CameraController::GetInstance()->Init();
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
    }
    // Opens the page by message, as a cooker does, and returns only when the soup can be bought.
    // It can't be used where no price ever comes, because the wait would fail.
    void OpenRecipes() {
        closed = 0;
        SendMessage(GameCustomEvent::OPEN_COOKING_VIEW,
                    UICiookingCtr::Opening{.closed = [] { ++closed; }, .steam = {}});
        Await([] { return bool(Price()); }); // first the recipes come, then what they cost
        Run(0.3);
    }
    // Found by path, so it gives null until the list has an entry with its buy button;
    // OpenRecipes() waits on just that.
    static Ref<Node> Price() {
        return Node::FindInWorld("UGUI/UILayerPop/UICookingView/CookingView2/Card/Recipes/Viewport/"
                                 "Content/obj_item(Clone)/"
                                 "Buy");
    }
    // Without a CanvasGroup nothing can have hidden the buttons, so that counts as having them.
    // Otherwise they must be both fully visible and open to touches; one alone isn't enough.
    static bool HasButtons() {
        auto group = At("UGUI/UGUIRoot")->Get<engine::CanvasGroup>();
        return !group || (group->Alpha() == 1 && group->BlocksPointers());
    }
    // Takes everything the server has received, so a second call gives only what came after the
    // first, and requests of other kinds are lost with it. Each food id is followed by a space: a
    // meal put away and then a soup shown read "-1 1602 ".
    std::string Told() { // what others were told since the last time
        Run(0.1);
        std::string told;
        for (const auto& info : std::exchange(server->received, {})) {
            if (info.Opcode != int(Network::Opcode::SetUserRequest))
                continue;
            auto ext = *Protos::UserInfoExt::Parse(
                Protos::SetUserRequest::Parse(info.Message)->UserInfo->Ext);
            if (const auto* bytes = ext.Values.Get(Key))
                told += Protos::CookingPrefabShowSync::Parse(*bytes)->Foodid + " ";
        }
        return told;
    }

    Shared<CFG_Vantor_cookbook> soup = Create<CFG_Vantor_cookbook>();
    Ref<Player> player;
    // Static, so that the callbacks given to the page need no capture and can still run when the
    // test object is gone. It therefore keeps its value between tests, and each opening sets it to
    // 0 first.
    static inline int closed = 0; // how many pages
};

std::string Meal(const char* id) {
    Protos::CookingPrefabShowSync meal;
    meal.Foodid = id;
    return meal.Serialize();
}

} // namespace

// The first two cases are turned down before the server is asked, the other two by its reply.
// Either way the user reads why, no cooking starts and the cooker is released once.
TEST_F(CookingTest, ARefusalSaysWhatItIsAbout) {
    AllowErrors("Http request complete");
    // Code 888886 gets the same words as a purse that is too small. The other code gets a general
    // text, even though the reply brings a message of its own.
    struct {
        int coins;
        const char *reply, *says;
        bool isSeated = false;
    } cases[] = {
        {60, "", "You can't do that right now", true},
        {59, "", "Not enough money"},
        {60, R"({"code": "888886"})", "Not enough money"},
        {60, R"({"code": "110146", "message": "There aren't so many left"})", "It wasn't bought"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.reply);
        MainAccountData::Instance()->userBase->jb = one.coins;
        answers["shop/shopGoodsBuySpecial"] = one.reply;
        CLoadComponent::GetInstance()->currentInteractionStateEnum =
            one.isSeated ? UseInteractionState::SingleAction : UseInteractionState::None;
        OpenRecipes();
        // Drops the requests that opening the page has made, so that the check below sees only
        // what the tap caused.
        Asked();
        Tap(Price());
        AwaitAnswers();
        EXPECT_EQ(Asked().contains("shopGoodsBuySpecial"), one.coins >= 60 && !one.isSeated);
        EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), one.says);
        EXPECT_FALSE(Node::FindBehaviour<CookingAniView>());
        // The hint would still be there in the next case, which could then read the words of this
        // one.
        DestroyNow(At("UGUI/UILayerSys/UniversalHnit"));
        // A refusal leaves the page open, so it is closed here; the count of 1 shows that the
        // callback ran for this opening and didn't run twice.
        SendMessage(GameCustomEvent::CLOSE_COOKING_VIEW);
        Run(0.1);
        EXPECT_EQ(closed, 1) << "the cooker isn't free again";
    }
}

// The purchase has already gone through when the user gets busy, so only the animation is left
// out. Had it begun, it would have taken the buttons away.
TEST_F(CookingTest, WhoHasSatDownMeanwhileGetsTheMealWithoutCooking) {
    answers["shop/shopGoodsBuySpecial"] = answers["bag/cooking"] =
        R"({"code": "0", "bag_id": "5", "item_id": "1412"})";
    // The older page is built straight from its template, without the message and the controller
    // that the newer one goes through.
    auto openOlderPage = [this] {
        auto page = engine::BuildTemplate("UI/Cooking/CookView", At("UGUI/UILayerPop"));
        AwaitAnswers();
        return page->FindDeep("obj_item(Clone)");
    };
    for (bool isOlder : {false, true}) {
        SCOPED_TRACE(isOlder);
        // The round before leaves the user seated, and a click made while seated would be refused
        // before any request, which isn't the case meant here.
        CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
        if (!isOlder)
            OpenRecipes();
        auto meal = isOlder ? openOlderPage() : Price();
        meal->Get<engine::Button>()->Click();
        CLoadComponent::GetInstance()->currentInteractionStateEnum =
            UseInteractionState::SingleAction; // the user gets busy before the answer
        AwaitAnswers();
        Run(0.3);
        EXPECT_FALSE(Node::FindBehaviour<CookingAniView>());
        EXPECT_TRUE(HasButtons());
    }
}

// A page without recipes or without a single price closes by itself, tells its opener once and
// says why.
TEST_F(CookingTest, ThePageClosesWhenItsListOrThePricesAreMissing) {
    AllowErrors("Http request complete");
    AllowErrors("策划没配商品id");
    // The cases pile up, because answers keeps what an earlier one has set. The failing bag list
    // has to be last: the recipes are asked for before the prices, so with it in front the page
    // would close before the price cases are reached.
    const struct {
        const char *path, *reply, *goods;
    } cases[] = {{"shop/shopGoodsListByGoodsids", R"({"code": "0", "goods_list": []})", "20"},
                 {"shop/shopGoodsListByGoodsids", R"({"code": "7"})", "20"},
                 // This recipe has nothing to ask for.
                 {"shop/shopGoodsListByGoodsids", R"({"code": "7"})", ""},
                 {"bag/bagList", R"({"code": "7"})", "20"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.path) + one.reply + one.goods);
        answers[one.path] = one.reply;
        soup->cookbook_item_goods_id = one.goods;
        closed = 0;
        // Sent by hand, because OpenRecipes() would wait for a price that never comes here.
        SendMessage(GameCustomEvent::OPEN_COOKING_VIEW,
                    UICiookingCtr::Opening{.closed = [] { ++closed; }, .steam = {}});
        AwaitAnswers();
        EXPECT_EQ(closed, 1);
        EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "The recipes can't be opened");
        EXPECT_FALSE(Node::FindBehaviour<Cooking::CookingView2>());
        DestroyNow(At("UGUI/UILayerSys/UniversalHnit"));
    }
}

TEST_F(CookingTest, WhatHasNoPriceLeavesTheOthersToBeCooked) {
    AllowErrors("Http request complete");
    // A copy, so that the pie differs from the soup only in its id and its goods.
    auto pie = Create<CFG_Vantor_cookbook>(*soup);
    pie->id = "1603";
    pie->cookbook_item_goods_id = "21";
    CfgManager::Instance().dic_vantor_cookbook[pie->id] = pie;
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"list": [
        {"bag_id": "3", "item_id": "1602"}, {"bag_id": "4", "item_id": "1603"}]}})";
    // This longer key answers the question for the pie's goods alone; the soup still gets its
    // price from the answer of the fixture.
    answers["shop/shopGoodsListByGoodsids?goods_ids=21"] = R"({"code": "7"})";
    OpenRecipes();
    // The soup's price is enough for OpenRecipes() to return, but the pie's failure may come
    // later, and only after it can the page be seen to have stayed.
    AwaitAnswers();
    EXPECT_TRUE(Node::FindBehaviour<Cooking::CookingView2>());
}

TEST_F(CookingTest, ThePageClosesForWhoWalksAwayFromTheCooker) {
    auto node = Create<Node>("cooker");
    PlaceThing(node, "cooker", R"({"componentkey": "CookingSave"})");
    auto cooker = node->Get<CookingComponent>();
    // The second round shows that walking away has released the cooker: if it were still taken, no
    // price would appear and the wait would fail.
    for (int times = 0; times < 2; ++times) {
        cooker->ClickEventHandler(true);
        Await([] { return bool(Price()); });
        cooker->m_TriggerExtendComponent->EnterClickTriggerExit();
        Run(0.3);
        EXPECT_FALSE(Node::FindBehaviour<Cooking::CookingView2>());
    }
}

// Both buttons are clicked before any answer is in, so the page itself has to hold back the second
// purchase.
TEST_F(CookingTest, TwoThumbsPayForOneMeal) {
    // Two piles of the same recipe make two entries, and the null among them makes none, hence the
    // two prices expected below.
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"list": [
        null, {"bag_id": "3", "item_id": "1602"}, {"bag_id": "4", "item_id": "1602"}]}})";
    OpenRecipes();
    std::vector<Ref<Node>> prices;
    for (const auto& recipe : Node::FindBehaviours<Cooking::CookingItem2>())
        prices.push_back(recipe->ThisNode().Find("Buy"));
    ASSERT_EQ(prices.size(), 2u);
    Asked();
    for (const auto& price : prices)
        price->Get<engine::Button>()->Click();
    AwaitAnswers();
    const std::string asked = Asked();
    // Split gives one part more than there are matches, so two parts mean a single purchase.
    EXPECT_EQ(engine::Split(asked, "shopGoodsBuySpecial").size(), 2u) << asked;
    EXPECT_EQ(Node::FindBehaviours<CookingAniView>().size(), 1u);
}

// Goes through three ways of leaving: the avatar is destroyed while the meal cooks, destroyed
// while it is shown, or only switched off. Then one meal runs to its end, to show that nothing of
// the earlier ones is left behind.
TEST_F(CookingTest, WhoLeavesInTheMiddleHasAllButtonsAndNoMeal) {
    for (float leaves : {0.5f, 1.5f}) { // while the meal cooks, and while it is shown
        CookingAniView::CreateAniFun(soup, "5", "1412", {});
        Run(leaves);
        EXPECT_FALSE(HasButtons());
        DestroyNow(&player->ThisNode());
        Run(0.1);
        EXPECT_TRUE(HasButtons());
        std::string told = Told();
        // Who leaves while it cooks may have told the others nothing yet. If anything was told,
        // the last word must be -1, or the others would go on seeing the meal.
        EXPECT_TRUE(told.empty() || told.ends_with("-1 ")) << told;
        // The old avatar is destroyed, so the next round and the part after the loop need a new
        // one.
        player = MakePlayer("FE_standard");
        PlayerController::GetInstance()->SetRole(player);
    }
    CookingAniView::CreateAniFun(soup, "5", "1412", {});
    Run(1.5);
    Visit::End(); // the avatar stays, but is switched off
    EXPECT_FALSE(Node::FindBehaviour<CookingAniView>());
    EXPECT_TRUE(Told().ends_with("-1 "));
    player->ThisNode().SetActive(true);
    CookingAniView::CreateAniFun(soup, "5", "1412", {});
    Run(1.5);
    // Told() above has emptied the list, so both entries belong to this meal: the empty hand comes
    // first, then the soup once it is cooked.
    EXPECT_EQ(Told(), "-1 1602 ");
    EXPECT_TRUE(player->ThisNode().FindDeep("CookPrefab"));
    // With the 1.5 s above and the 0.1 s that Told() runs, this makes 2.6 s, which is past the two
    // seconds of cooking and showing.
    Run(1);
    EXPECT_EQ(Told(), "-1 ");
    EXPECT_FALSE(player->ThisNode().FindDeep("CookPrefab"));
    EXPECT_TRUE(HasButtons());
}

// Cutting the animation short must not cost the meal: the buttons come back, the hand is empty,
// and the question whether to eat comes right away.
TEST_F(CookingTest, WhoTakesAHandMeanwhileHasTheMealAtOnce) {
    CfgManager::Instance().dic_vantor_item["1412"] = Create<CFG_Vantor_item>();
    for (float takes : {0.5f, 1.5f}) { // while it cooks, while it is shown
        CookingAniView::CreateAniFun(soup, "5", "1412", {});
        Run(takes);
        // Set directly, with no event to go with it, so the running animation has to notice the
        // new state by itself within the next 0.1 s.
        CLoadComponent::GetInstance()->currentInteractionStateEnum =
            UseInteractionState::SingleAction;
        Run(0.1);
        EXPECT_TRUE(HasButtons());
        EXPECT_FALSE(player->ThisNode().FindDeep("CookPrefab"));
        // The next round starts another meal, for which the user must be free again.
        CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
        Run(0.5);
        Tap("UGUI/UILayerPop/CustomPic2/GB/Sure"); // closes the question
    }
}

TEST_F(CookingTest, WhoCooksPutsAwayTheMealBefore) {
    auto pancakes = Create<CFG_Vantor_item>();
    pancakes->id = "1411";
    pancakes->item_type = "2";
    pancakes->item_skeleton = "Hand_L";
    CfgManager::Instance().dic_vantor_item[pancakes->id] = pancakes;
    BagToolCtr::GetInstance()->UseBagTool("1411", "1");
    ASSERT_EQ(BagToolCtr::GetInstance()->GetBagId(), "1411");
    CookingAniView::CreateAniFun(soup, "5", "1412", {});
    // Checked without running a frame, so the earlier meal has to leave the hand within
    // CreateAniFun itself.
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "");
}

// In this dialog it is GB/Cancel that eats; GB/Sure and a tap beside it both keep the meal in the
// bag.
TEST_F(CookingTest, AMealIsEatenOnlyWhenTheUserWantsThat) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIBagCtr,
                                                               "UIBagCtr");
    auto item = Create<CFG_Vantor_item>();
    item->id = "1412";
    item->item_type = "2";
    CfgManager::Instance().dic_vantor_item[item->id] = item;
    struct {
        const char* tap;
        bool isInRoom, eats;
    } cases[] = {{"Behind", true, false},
                 {"GB/Sure", true, false},
                 {"GB/Cancel", true, true},
                 {"GB/Cancel", false, false}}; // the meal would be gone for nothing
    for (const auto& one : cases) {
        SCOPED_TRACE(one.tap);
        // Switching the avatar off stands for a user who isn't in a room; then even the button
        // that eats must not use up the meal.
        player->ThisNode().SetActive(one.isInRoom);
        CookingAniView::Offer("5", "1412");
        Run(0.5);
        Asked();
        At(std::string("UGUI/UILayerPop/CustomPic2/") + one.tap)->Get<engine::Button>()->Click();
        AwaitAnswers();
        EXPECT_EQ(Asked().contains("bag/bagUse?bag_id=5&use_num=1"), one.eats);
    }
}

TEST_F(CookingTest, OthersShowTheirMealsUntilTheyAreGone) {
    auto record = Create<Protos::RoomUserInfo>();
    record->UserInfo.Make().UserId = "7002";
    Protos::UserInfoExt ext;
    ext.Values[Key] = Meal("1602"); // told before the user came
    record->UserInfo->Ext = ext.Serialize();
    AiController::GetInstance()->CreateRoomUser(record, true);
    auto others = [] { return AiController::GetInstance()->GetAi("7002"); };
    // The avatar isn't there at once, so this gives it up to 50 steps of 0.1 s, five seconds, and
    // goes on as soon as it is found.
    for (int i = 0; i < 50 && !others(); ++i)
        Run(0.1);
    Run(0.1);
    // Counts only meals that hang on Hand_L, the bone the soup names, so one left anywhere else in
    // the scene makes the count wrong.
    auto meals = [&] {
        Run(0.1);
        int count = 0;
        for (const auto& meal : Node::FindBehaviours<Cooking::CookingPrefab>())
            count += meal->ThisNode().Parent()->Name() == "Hand_L";
        return count;
    };
    EXPECT_EQ(meals(), 1);
    // Each step builds on the one before. The soup told twice is still one meal, a second -1 does
    // no harm, and an unknown id takes the soup away without showing anything in its place.
    const std::pair<const char*, int> news[] = {
        {"1602", 1}, {"-1", 0}, {"-1", 0}, {"1602", 1}, {"nobody knows it", 0}};
    for (const auto& [id, count] : news) {
        SharedKeys::Tell(Key, Meal(id), {"7002"});
        EXPECT_EQ(meals(), count) << id;
    }
}

TEST_F(CookingTest, AFingerFindsTheFoodBelowIt) {
    auto camera = engine::Camera::Main();
    ASSERT_TRUE(camera);
    auto food = Create<Node>("Food");
    // Two units straight ahead of the camera, so the point has a place on the screen that a finger
    // can touch.
    food->SetPosition(camera->ThisNode().PointToWorld({0, 0, 2}));
    food->SetLayer(20);
    food->Add<engine::BoxCollider>();
    Run(0.1);
    // Turns the layer into a mask with a single bit. The result stays false both when the callback
    // isn't called and when it brings another node.
    auto finds = [&](int layer) {
        bool found = false;
        FoodHanldeRay::HandleEndRay(
            1 << layer, Callback<Ref<Node>>([&](const Ref<Node>& node) { found = node == food; }));
        return found;
    };
    EXPECT_FALSE(finds(20)) << "nobody touches the screen";
    engine::Touch::Down(Vector2(camera->WorldToScreen(food->Position())));
    EXPECT_TRUE(finds(20));
    EXPECT_FALSE(finds(21)) << "on another layer";
    engine::Touch::Up();
}

// With one of three strawberries held, the page offers the other two for sale and cooks once they
// are bought; with all three it cooks at once.
TEST_F(CookingTest, TheOlderPageOffersWhatIsMissing) {
    auto strawberry = Create<CFG_Vantor_food_ingredients>();
    strawberry->food_ingredients_goods_id = "22";
    CfgManager::Instance().dic_vantor_food_ingredients["1501"] = strawberry;
    soup->cookbook_id = "2";
    // Ingredient 1501, three pieces of it.
    soup->cookbook_cost = "1501,3";
    int missing = 0;
    // Plays the shop: it notes how many are asked for and reports them as bought at once, so the
    // cooking can follow in the same round.
    Watcher::On(MessageTypes::Open_CommonBuy,
                Callback<Any, Callback<>, Callback<Json>>(
                    [&](const Any& goods, const Callback<>& bought, const Callback<Json>&) {
                        missing = GoodsSaveData::LinesOf(goods).front()->goods_num;
                        bought();
                    }));
    for (int held : {1, 3}) {
        // The word held stands inside the quotes of item_count and is replaced by the number, so
        // the JSON says "1" or "3".
        answers["bag/bagList"] = engine::Replace(
            R"({"code": "0", "bag_list": {"list": [{"bag_id": "3", "item_id": "1602"},
                {"bag_id": "4", "item_id": "1501", "item_count": "held"}]}})",
            "held", ToText(held));
        auto page = engine::BuildTemplate("UI/Cooking/CookView", At("UGUI/UILayerPop"));
        AwaitAnswers();
        auto recipe = page->FindDeep("obj_item(Clone)");
        ASSERT_TRUE(recipe);
        EXPECT_EQ(recipe->Find("Texts/Needs/obj_item(Clone)/Count")->Get<engine::Label>()->Text(),
                  Format("{0}/3", held));
        Asked();
        // With three held the shop isn't opened and nothing writes this, so the 2 of the first
        // round would otherwise remain.
        missing = 0;
        Tap(recipe);
        AwaitAnswers();
        EXPECT_EQ(missing, 3 - held);
        // The request carries the soup's cookbook_id, not the item id 1602 by which the bag knows
        // it. It is the only one in both rounds.
        EXPECT_EQ(Asked(), "bag/cooking?cookbook_id=2 ");
        EXPECT_FALSE(page) << "it doesn't close";
    }
}
