// Things that sell goods, the slides of a room, and the menu that filters a catalogue.
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/showcase/CommodityShowcaseView.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "core/timers/TimeManager.h"
#include "editor/catalogue/ScreenMenuView.h"
#include "engine/controls/ItemStops.h"
#include "engine/draw/Camera.h"
#include "engine/web/WebRequest.h"
#include "media/YoutuBeController.h"
#include "proto/records/RewardData.h"
#include "tasks/carousel/CarouselChartView.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/older/SwitchBtnManager.h"
#include "ui/stack/AskedNow.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Tries out things that sell goods against prepared web replies: answers holds what the server
// says, questions what it was asked, and the Await calls let a reply arrive. OpenShowcase()
// registers what the window needs, Thing() places a seller, and its Play() asks for the goods and
// shows them as rows. Later tests leave the shop aside and drive the slides and the filter menu by
// taps, touches and events. Several of them change shared state, such as the guide table, which
// outlives a single window.
class ShopTest : public Api {
protected:
    // The items are pasted in as raw JSON, so a test can also pass null or a bare number. The
    // result may be null, which the test with unusable items checks for.
    static Ref<GeneralBuyComponent> Thing(const char* items) {
        auto node = Create<Node>("thing");
        PlaceThing(node, "thing",
                   std::string(R"({"componentkey":"GeneralBuySave","shopItems":)") + items + "}");
        return node->Get<GeneralBuyComponent>();
    }
    // Opens no window by itself. It registers the proxy and then the controller, and the window
    // appears once a thing has been played and its goods have arrived.
    static void OpenShowcase() {
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::CommodityShowcaseProxy,
                                                "CommodityShowcaseProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::CommodityShowcaseController,
                                                     "CommodityShowcaseController");
    }
    static std::vector<Ref<Node>> Rows() {
        std::vector<Ref<Node>> rows;
        // The large card named Chosen is a list item too. Without leaving it out the row numbers
        // in ButtonOf() would not match the list.
        for (const auto& goods : Node::FindBehaviours<UICommodityShowcase_ListItem>())
            if (goods->ThisNode().Name() != "Chosen")
                rows.push_back(&goods->ThisNode());
        return rows;
    }
    static Ref<Node> ButtonOf(int row) { return Rows().at(std::size_t(row))->Find("Buy"); }
};

// Goods that the user has are listed last, so with this reply row 0 is the lamp for 40, row 1 the
// sofa for 90, and the cup comes at the end.
constexpr const char* Goods = R"({"code": "0", "goods_list": [
    {"goods_id": "13", "goods_name": "Cup", "goods_jb": "30", "haved": 1},
    {"goods_id": "12", "goods_name": "Lamp", "goods_jb": "40"},
    {"goods_id": "11", "goods_name": "Sofa", "goods_jb": "90"}]})";

} // namespace

TEST_F(ShopTest, AThingSellsItsGoodsOnce) {
    OpenShowcase();
    // The replies are for the list, the purse and the purchase, in this order. The last one tells
    // the cost: 50 coins less 40 leave the 10 checked at the end.
    answers = {Goods, R"({"code": "0"})", R"({"code": "0", "cjb": 40})"};
    auto thing = Thing(R"([{"id":"11"},{"id":"12"},null,{"id":"13"},{"name":"no id"}])");
    thing->Play();
    // The second call comes before the first reply, and it must not ask again. Entries that are
    // null or have no id are left out of the question, which names the three others from last to
    // first, with %2C for the commas.
    thing->Play();
    Await([] { return Rows().size() == 3; });
    Await([] { return !IsBusy(); });
    ASSERT_EQ(questions.size(), 1u);
    EXPECT_TRUE(questions[0].body.contains("goods_ids=13%2C12%2C11")) << questions[0].body;

    Tap(ButtonOf(1)); // the sofa costs more than the user's 50 coins
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Not enough money");
    AwaitAnswers(); // the purse is asked whether that is so
    // Two taps with no time between them must buy only one lamp. That makes three questions in
    // all: the list, the purse and a single order.
    engine::Touch::Tap(ButtonOf(0));
    engine::Touch::Tap(ButtonOf(0));
    Await([] { return !Node::FindBehaviour<UICommodityShowcase>(); });
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 10);
}

TEST_F(ShopTest, ATapShowsMoreOfIt) {
    OpenShowcase();
    answers = {R"({"code": "0", "goods_list": [
        {"goods_id": "1", "goods_name": "Lamp", "goods_jb": "4", "goods_source": "Mia"},
        {"goods_id": "2", "goods_name": "Cup", "haved": 1},
        {"goods_id": "3", "goods_name": "Hat", "haved": 1}]})"};
    Thing(R"([{"id":"1"}])")->Play();
    Await([] { return Rows().size() == 3; });
    const std::string chosen =
        "UGUI/UILayerPop/CommodityShowcaseView/UICommodityShowcase/Card/Chosen/";
    // The first row is chosen without a tap, so its name and where it comes from already show on
    // the large card.
    EXPECT_EQ(TextAt(chosen + "Texts/Name") + TextAt(chosen + "Texts/From"), "LampMia");
    std::string order;
    for (const auto& row : Rows())
        order += row->Find("Texts/Name")->Get<engine::Label>()->Text() + " ";
    EXPECT_EQ(order, "Lamp Hat Cup ");
    EXPECT_TRUE(CanTap(At(chosen + "Buy")));
    // The tap goes to the text and not to the button, so it only chooses. The hat is the user's
    // already, which is why the large card then has no button to buy it.
    Tap(Rows()[1]->Find("Texts"));
    EXPECT_EQ(TextAt(chosen + "Texts/Name"), "Hat");
    EXPECT_FALSE(Node::FindInWorld(chosen + "Buy"));
}

TEST_F(ShopTest, WhatIsBoughtElsewhereIsTheUsers) {
    OpenShowcase();
    answers = {Goods, R"({"code": "0", "cjb": 40})"};
    Thing(R"([{"id":"11"},{"id":"12"},{"id":"13"}])")->Play();
    Await([] { return Rows().size() == 3; });
    // The nodes are kept instead of asking for the rows again later, because buying may move a
    // row, while a button stays with its goods.
    auto lamp = ButtonOf(0), sofa = ButtonOf(1);
    EXPECT_TRUE(lamp->IsActive());
    // The order is sent past the window, as another part of the program would do it. The open list
    // has to learn of it and take away the lamp's button alone.
    GoodsOrder::Send(GoodsOrder::Of("12"), {});
    Await([&] { return !lamp->IsActive(); });
    EXPECT_TRUE(sofa->IsActive());
}

TEST_F(ShopTest, PricesFollowVip) {
    OpenShowcase();
    // The new prices come with the sofa first, while the list shows the lamp first. They have to
    // be matched by id: row 0 gets 35 and row 1 gets 80. The cup is missing from the reply and
    // must not upset that.
    answers = {Goods, R"({"code": "0", "goods_list": [
        {"goods_id": "11", "goods_jb": "80"}, {"goods_id": "12", "goods_jb": "35"}]})"};
    Thing(R"([{"id":"11"},{"id":"12"},{"id":"13"}])")->Play();
    Await([] { return Rows().size() == 3; });
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers();
    std::string prices;
    for (int row : {0, 1})
        prices += ButtonOf(row)->GetBelow<engine::Label>()->Text() + " ";
    EXPECT_EQ(prices, "35 80 ");
}

TEST_F(ShopTest, WhatIsWonMeanwhileIsTheUsers) {
    OpenShowcase();
    answers = {Goods, R"({"code": "0", "goods_list": [
        {"goods_id": "11", "goods_jb": "90"}, {"goods_id": "12", "goods_jb": "40", "haved": 1}]})"};
    Thing(R"([{"id":"11"},{"id":"12"},{"id":"13"}])")->Play();
    Await([] { return Rows().size() == 3; });
    auto lamp = ButtonOf(0), sofa = ButtonOf(1);
    EXPECT_TRUE(lamp->IsActive());
    auto reward = Create<RewardData>();
    reward->reward_element.push_back(Create<RewardElementData>());
    // A reward may contain goods that are on show, so the open list has to ask once more. The
    // second reply marks the lamp as the user's, and only its button goes.
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
    AwaitAnswers();
    EXPECT_FALSE(lamp->IsActive());
    EXPECT_TRUE(sofa->IsActive());
}

// The list counts all furniture that the user has, the cart only what nobody can have twice.
TEST_F(ShopTest, ASecondLampIsForSale) {
    OpenShowcase();
    // The first reply says that the user has both. The second still says so of 22 but no longer of
    // 21, and it is the one that decides about the buttons.
    answers = {R"({"code": "0", "goods_list": [
                   {"goods_id": "21", "goods_type_id": "2", "goods_jb": "4", "haved": 1},
                   {"goods_id": "22", "goods_type_id": "2", "goods_jb": "9", "haved": 1}]})",
               R"({"code": "0", "goods_list": [
                   {"goods_id": "21", "goods_type_id": "2", "goods_jb": "4"},
                   {"goods_id": "22", "goods_type_id": "2", "goods_jb": "9", "haved": 1}]})"};
    Thing(R"([{"id":"21"},{"id":"22"}])")->Play();
    Await([] { return Rows().size() == 2; });
    AwaitAnswers();
    EXPECT_TRUE(ButtonOf(0)->IsActive());
    EXPECT_FALSE(ButtonOf(1)->IsActive()) << "of tandems one is all";
}

// What opens late would lie over the hub.
TEST_F(ShopTest, NothingOpensAfterTheRoom) {
    OpenShowcase();
    answers = {Goods};
    // The delay makes sure that the room ends while the question is still under way, so the reply
    // finds nobody who wants the window.
    delay = std::chrono::milliseconds(50);
    auto thing = Thing(R"([{"id":"11"}])");
    thing->Play();
    Watcher::Dispatch(MessageTypes::SceneQuit);
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    // A window might still open a moment after the request has ended, so the test waits a little
    // longer before it looks. Playing the thing again must work, as the end of the room cancels
    // only what was under way.
    Run(0.1);
    EXPECT_FALSE(Node::FindBehaviour<UICommodityShowcase>());
    thing->Play();
    Await([] { return bool(Node::FindBehaviour<UICommodityShowcase>()); });
}

// A tap takes a thing's icon away.
TEST_F(ShopTest, NeighboursAreBothForSaleAfterwards) {
    OpenShowcase();
    // The icons belong to things in the world, so a main camera has to look at them for the taps
    // to be checked. It stands at z -5 with the things at x -1 and 1 before it.
    auto camera = Create<Node>("Camera");
    camera->SetTag("MainCamera");
    camera->SetPosition({0, 0, -5});
    camera->Add<engine::Camera>();
    answers = {Goods};
    std::vector<Ref<Node>> icons;
    for (float x : {-1, 1}) {
        auto thing = Create<Node>("thing");
        PlaceThing(thing, "at " + ToText(x),
                   R"({"componentkey":"GeneralBuySave","shopItems":[{"id":"11"}]})");
        thing->SetPosition({x, 0, 0});
        auto trigger = thing->Get<GeneralBuyComponent>()->m_TriggerExtendComponent;
        // Does what a tap on the thing's icon leads to, once for each thing and without closing
        // the window in between. Closing it once must then bring back both icons, not just that of
        // the last thing.
        trigger->ExecuteEvent(ComponentClass::GeneralBuySave);
        AwaitAnswers();
        icons.push_back(&trigger->ClickIconBoo->ThisNode());
    }
    SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, false);
    Run(0.5);
    for (const auto& icon : icons)
        EXPECT_TRUE(CanTap(icon)) << icon->Name();
}

TEST_F(ShopTest, AThingWithoutGoodsSellsNothing) {
    OpenShowcase();
    // No list, an empty list, an entry without an id and something that is no list at all: none of
    // them gives an id to ask for, so no question may be sent.
    for (const char* items : {"null", "[]", "[{}]", "7"})
        if (auto thing = Thing(items))
            thing->Play();
    Run(0.2);
    EXPECT_TRUE(questions.empty());
}

TEST_F(ShopTest, SlidesGoOnToTheLast) {
    Create<Node>("timers")->Add<brask::TimeManager>();
    auto slides = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"))
                      ->Get<CarouselChartView>();
    bool isClosed = false;
    slides->SetAct([&] { isClosed = true; });
    // The null is passed over, so there are three slides and two taps on the right button reach
    // the last. That one has a picture and no text, and the button to finish takes the place of
    // the one to go on.
    slides->SetData(R"([{"str": "one"}, null, {"str": "two"}, {"pic": "three"}])", "0");
    Run(0.1);
    const std::string foot = "UGUI/UILayerPop/CarouselChart/Box/Foot/";
    EXPECT_EQ(TextAt(foot + "txt_desc"), "one");
    Tap(foot + "btn_right");
    Run(0.5);
    Tap(foot + "btn_right");
    Run(0.5);
    EXPECT_FALSE(Node::FindInWorld(foot + "txt_desc")) << "it is a picture alone";
    EXPECT_FALSE(Node::FindInWorld(foot + "btn_right"));
    Tap(foot + "btn_finish");
    EXPECT_TRUE(isClosed);
}

TEST_F(ShopTest, AFingerTurnsOnePage) {
    auto slides = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"))
                      ->Get<CarouselChartView>();
    slides->SetData(R"([{"str": "one"}, {"str": "two"}, {"pic": "three"}])", "0");
    Run(0.1);
    auto pages = slides->ThisNode().FindDeep("Pictures")->Get<engine::ItemStops>();
    // Each pair is how far the finger goes and the page shown afterwards. A way of 30 is too short
    // and 31 turns one page, in either direction. The -80 comes on the last page and has to stay
    // there.
    const std::pair<float, int> ways[] = {{-30, 0}, {-31, 1}, {20, 1}, {-31, 2}, {-80, 2}, {31, 1}};
    for (auto [way, page] : ways) {
        Vector2 at = engine::Canvas::ToPixel(*slides->ThisNode().FindDeep("Viewport"), {});
        engine::Touch::Down(at);
        // Ten steps of 0.1 seconds leave hardly any speed, so the distance alone has to decide.
        // Going over the whole way in one step would also pass if only a quick flick turned the
        // page.
        for (int i = 1; i <= 10; ++i) { // moved as slowly as somebody reads
            engine::Touch::Move(at + Vector2(way * float(i) / 10, 0));
            Run(0.1);
        }
        engine::Touch::Up();
        Run(0.5);
        EXPECT_EQ(pages->Current(), page) << way;
    }
}

TEST_F(ShopTest, AClipEndsBeforeWhatComesNext) {
    auto slides = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"))
                      ->Get<CarouselChartView>();
    slides->SetData(R"([{"pic": "http://127.0.0.1:9/a.mp4"}])", "1");
    auto player = YoutuBeController::GetInstance();
    EXPECT_TRUE(player->IsPlaying());
    // Begins as true so that the test also fails if the action is never called. The action notes
    // whether the clip still plays at that very moment, since stopping it afterwards would be too
    // late for what comes next.
    bool playsOn = true;
    slides->SetAct([&] { playsOn = player->IsPlaying(); });
    slides->CloseFun();
    EXPECT_FALSE(playsOn);
}

TEST_F(ShopTest, EachGuideIsShownOnce) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UICarouselChartCtr,
                                                 "UICarouselChartCtr");
    Create<Node>("timers")->Add<brask::TimeManager>();
    auto& rows = CfgManager::Instance().dic_vantor_guide_scene;
    // Shoes and hats share one guide and bags have another, which shows that the guide's id is
    // remembered and not the scene.
    for (const char* scene : {"shoes", "hats", "bags"}) {
        rows[scene] = Create<CFG_Vantor_guide_scene>();
        rows[scene]->guide_id = scene == std::string("bags") ? "bags" : "clothes";
        rows[scene]->guide_content = "[{}]";
        rows[scene]->guide_type = "0";
    }
    std::string shown;
    for (const char* scene : {"shoes", "shoes", "hats", "bags", "bags", "nowhere", ""}) {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_UICAROUSEL_CHART_VIEW, scene);
        Run(0.1);
        shown += Node::FindBehaviour<CarouselChartView>() ? "1" : "0";
        // Closed after each scene, or a window left open would count as shown again for the next
        // one.
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_UICAROUSEL_CHART_VIEW);
        Run(0.1);
    }
    // Shoes open the guide, then neither shoes nor hats do as it is the same one. Bags open theirs
    // once, and neither an unknown scene nor an empty name opens anything.
    EXPECT_EQ(shown, "1001000");
    // The table is shared by the whole program, so the invented rows are taken out again.
    for (const char* scene : {"shoes", "hats", "bags"})
        rows.erase(scene);
}

TEST_F(ShopTest, SlidesThatCannotBeReadCanBeClosed) {
    // Four texts without a single usable slide, and one good slide with only a picture. In each
    // case the button to finish has to be the one thing left to tap, or nobody could get out of
    // the window.
    for (const char* text : {"", "nonsense", "{}", "[]", R"([{"pic": "alone"}])"}) {
        auto page = engine::BuildTemplate("UI/CarouselChart/CarouselChart", At("UGUI/UILayerPop"));
        page->Get<CarouselChartView>()->SetData(text, "0");
        Run(0.1);
        EXPECT_TRUE(CanTap(page->FindDeep("btn_finish"))) << text;
        for (const char* other : {"btn_left", "btn_right", "tran_close", "txt_desc"})
            EXPECT_FALSE(page->FindDeep(other)->IsActive()) << other << " with " << text;
        bool isClosed = false;
        page->Get<CarouselChartView>()->SetAct([&] { isClosed = true; });
        // Stands for something that needs an answer at once. The slides have to give way by
        // calling their own closing action, without a tap.
        AskedNow::ToAct();
        EXPECT_TRUE(isClosed) << "a vote would begin behind it, with " << text;
        DestroyNow(page);
    }
}

TEST_F(ShopTest, TheMenuTellsWhatIsChosen) {
    auto menu =
        engine::BuildTemplate("Editor/ScreenMenu", At("UGUI/UILayerPop"))->Get<ScreenMenuView>();
    std::string heard;
    // A choice of null means that no filter holds, which is kept apart from a choice whose fields
    // are empty.
    Watcher::On<Shared<ScreenMenuView::ScreenData>>(
        MoxEventType::ElementScreen, [&](const Shared<ScreenMenuView::ScreenData>& choice) {
            heard = choice ? engine::ToJson(choice).Write() : "none";
        });
    auto list = [](const std::string& kind) {
        Json items = Json::Array();
        for (const char* id : {"1", "2", "3", "4"})
            items.Append(Json::Object({{kind + "_id", id}, {kind + "_name", kind + id}}));
        return items;
    };
    menu->OpenForm();
    menu->SetData({}, list("element_style"), list("element_tag"), {}, {});
    Run(0.5);
    auto tap = [&](const char* row, int button) {
        // Hidden children are skipped, so the numbers in tap() count from 0 over what the user
        // sees.
        std::vector<Node*> shown;
        for (Node* child : menu->ThisNode().FindDeep(row)->Children())
            if (child->IsActive())
                shown.push_back(child);
        Tap(Ref<Node>(shown.at(std::size_t(button))));
    };
    tap("Styles", 2);
    // The entry with id 3 is tapped before the one with id 1, yet the result has to be "1,3", in
    // the order of the list and not of the taps.
    tap("Styles", 0);
    tap("Tags", 1);
    // A second tap on the same button takes the choice back. For tags that leaves an empty text,
    // for the order further down it leaves null.
    tap("Tags", 1);
    tap("Prices", 1);
    tap("Orders", 1);
    tap("Orders", 1);
    EXPECT_FALSE(menu->ThisNode().FindDeep("Liked")->Get<SwitchButton>()->getshow());
    menu->StartScreen();
    EXPECT_EQ(heard, R"({"style_id":"1,3","tag_ids":"","buy_type_id":"1","order_type_id":null})");
    Run(0.5);
    EXPECT_FALSE(menu->Visible());
    menu->OpenForm();
    menu->ResetScreen();
    EXPECT_EQ(heard, "none");
    menu->StartScreen();
    // After a reset the menu does not go back to nothing: the styles and tags are empty, but price
    // and order have their own presets, 2 and 1, and these are told as if they had been chosen.
    EXPECT_EQ(heard, R"({"style_id":"","tag_ids":"","buy_type_id":"2","order_type_id":"1"})");
}
