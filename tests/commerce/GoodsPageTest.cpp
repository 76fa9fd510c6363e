// The page of one of the goods: the way from one to the next and back, and what it takes to buy it.
#include "avatar/record/ElementModule.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/preview/Banner.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/preview/ShopDetailController.h"
#include "commerce/preview/UIShopDetail.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeBannerData.h"
#include "room/RoomDoors.h"
#include "social/messages/ChatController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

constexpr const char* Page = "UGUI/UILayerPop/ShopDetailView/UIShopDetail";

// What is in more comes last, so it can add a field or repeat one: a second goods_gender counts
// instead of the "0" before it. The price is 30 jb, and a room gets another type than the rest,
// which decides whether it can be bought twice.
std::string About(const std::string& id, const std::string& more = "") {
    return R"({"goods_id": ")" + id + R"(", "goods_name": ")" + id +
           R"(", "goods_gender": "0", "goods_jb": "30", "goods_zs": "0", "goods_type_id": ")" +
           (id == "room" ? "3" : "1") + "\"" + more + "}";
}
// The answer to the question about one of the goods. A scarf is recommended with each, so there is
// something to tap, and the list of recommendations is the last one in the text.
std::string Detail(const std::string& id, const std::string& more = "") {
    return R"({"code": "0", "goods_info": )" + About(id, more) + R"(, "wear_recommend": [)" +
           About("scarf") + "]}";
}

class GoodsPageTest : public Api {
protected:
    // Init comes first, so that the controller is there for the messages that open and close the
    // page. The user's mould_gender is 2, which the test about the other body relies on.
    GoodsPageTest() {
        pages_->Init();
        MainAccountData::Instance()->userMould = Create<MainAccountData::_UserMould>();
        MainAccountData::Instance()->userMould->mould_gender = 2;
        Watcher::On(MessageTypes::Open_CommonGet_Shop2,
                    Callback<Any, Callback<>>([this](const Any&, const Callback<>&) { ++told; }));
    }
    // Opens the page by message, as other parts of the shop would. The page shows these goods at
    // once, while the question about their details is still on its way.
    static void Open(const std::string& id, const std::string& more = "") {
        SendMessage(GameCustomEvent::OPEN_SHOPDETAIL_VIEW,
                    engine::FromJson<GoodBase>(*Json::Parse(About(id, more))));
    }
    // Gives an empty text when no page is open, so it can be called at any time. Part, in
    // contrast, goes through the page and needs it to be there.
    static std::string Shown() {
        auto page = Node::FindInWorld(Page);
        return page ? std::string(page->Get<UIShopDetail>()->Goods()->goods_id) : "";
    }
    static Ref<Node> Part(const std::string& name) { return At(Page)->FindDeep(name); }
    // Waits for questions, not answers: the count includes those asked since the list was last
    // emptied, not since the last call. The further tenth of a second leaves time for the answer
    // to arrive and be shown. This hides the AwaitAnswers of Api, which therefore has to be called
    // by its full name.
    void AwaitAnswers(std::size_t count) {
        Await([=, this] { return questions.size() >= count; });
        Await([end = Clock::SinceStart() + 0.1] { return Clock::SinceStart() > end; });
    }
    int Orders() const {
        return int(std::ranges::count_if(questions, [](const auto& question) {
            return question.path.contains("shopGoodsBuy");
        }));
    }

    // Held by the fixture, so the controller lives as long as the test and keeps its way back from
    // page to page.
    const Ref<ShopDetailController> pages_ = Create<ShopDetailController>();
    int told = 0; // how often it was told that something was bought
};

} // namespace

TEST_F(GoodsPageTest, OneGetsBackTheWayOneCame) {
    int closed = 0;
    pages_->SetCloseCall([&] { ++closed; });
    answers = {Detail("hat"), Detail("scarf"), Detail("hat")};
    Open("hat");
    AwaitAnswers(1);
    // The first of the recommended goods, here the scarf. It opens over the hat, and the hat is
    // kept as the place to go back to.
    Tap(Part("item(Clone)"));
    EXPECT_EQ(Shown(), "scarf");
    AwaitAnswers(2);
    Tap(Part("Back"));
    EXPECT_EQ(Shown(), "hat");
    // Nothing is left to go back to, so this closes the page and runs the close call.
    Tap(Part("Back"));
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(closed, 1);
}

TEST_F(GoodsPageTest, WhatGoesWithItStaysWhereItWasPulled) {
    std::string many = Detail("hat");
    // The last bracket ends the recommendations, so four more go in behind the scarf. Five are
    // needed to make the row longer than its window; the assertion below stops the test if there
    // is nothing to scroll.
    many.insert(many.rfind(']'), (", " + About("scarf")) + ", " + About("tie") + ", " +
                                     About("coat") + ", " + About("socks"));
    answers = {many, Detail("coat"), many};
    Open("hat");
    AwaitAnswers(1);
    auto row = Part("List")->Get<engine::ScrollView>();
    // Room is how far the row can be pulled, so end is its far right.
    const Vector2 start = row->Offset(), end{row->Room().x, start.y};
    ASSERT_GT(end.x, 100);
    row->SetOffset(end);
    Open("coat");
    AwaitAnswers(2);
    // Another page starts its row at the beginning, although the row is the same object and was
    // just at its end.
    EXPECT_EQ(row->Offset(), start);
    Tap(Part("Back"));
    // The place in the row is checked after the third answer has filled it again, since that
    // answer must not send it back to the start.
    AwaitAnswers(3);
    EXPECT_EQ(row->Offset(), end);
}

TEST_F(GoodsPageTest, WhatIsForTheOtherBodyOpensNothing) {
    int refused = 0;
    pages_->SetGenderCall([&] { ++refused; });
    Open("suit", R"(, "goods_gender": "1")");
    // The second try is refused as well but not reported: the gender call is used once, so refused
    // stays 1.
    Open("suit", R"(, "goods_gender": "1")");
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(refused, 1);
    // The user has gender 2. Goods with "0" (from About), "2" or no gender at all fit, and just
    // "1" was turned away above.
    for (const char* fits : {"", R"(, "goods_gender": "2")", R"(, "goods_gender": "")"}) {
        Open("suit", fits);
        EXPECT_EQ(Shown(), "suit");
        SendMessage(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW);
        // Lets the closed page go before the next round opens one.
        Run(0.02);
    }
}

TEST_F(GoodsPageTest, WhatABannerShowsDoesntFollowIntoARoom) {
    auto jump = Create<JumpTabData>();
    jump->id = "hat";
    answers = {Detail("hat")};
    // Leaving comes first, so the second round also shows that a departure in the past doesn't
    // stop a later banner.
    for (bool leaves : {true, false}) {
        holds = true;
        ShopController::OpenDetail_Other(jump);
        Run(0.1);
        // A banner knows no more than an id, so the page can't open before the answer is there.
        // Meanwhile the user sees that something is going on.
        EXPECT_TRUE(IsBusy());
        if (leaves)
            RoomDoors::SetOut();
        holds = false;
        Api::AwaitAnswers();
        EXPECT_EQ(Shown(), leaves ? "" : "hat");
        // The busy sign has to go in both cases, also when the answer is dropped because the user
        // set out for a room.
        EXPECT_FALSE(IsBusy());
    }
}

TEST_F(GoodsPageTest, ItTellsWhatItIsAndWhatVipsSave) {
    // The price is 30. An origin of 40 is more than that and is shown as "Instead of 40"; an
    // origin of 30 is no saving, so that label stays empty or hidden.
    struct {
        const char *more, *about, *full;
    } cases[] = {
        {R"(, "goods_desc": "Knitted by hand", "goods_jb_origin": "40", "goods_discount_vip": 25)",
         "Knitted by hand", "Instead of 40"},
        {R"(, "goods_jb_origin": "30")", "", ""}};
    for (const auto& [more, about, full] : cases) {
        // Without this the question of the first round would satisfy AwaitAnswers(1) in the
        // second, before its own answer came.
        questions.clear();
        answers = {Detail("hat", more)};
        Open("hat");
        AwaitAnswers(1);
        // A hidden label counts as empty, so old text left in a label that is switched off does no
        // harm.
        auto read = [](const char* name) {
            auto label = Part(name);
            return label->IsActive() ? label->Get<engine::Label>()->Text() : "";
        };
        EXPECT_EQ(read("About"), about);
        EXPECT_EQ(read("Full"), full);
        SendMessage(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW);
        Run(0.02);
    }
}

TEST_F(GoodsPageTest, TwoTapsBuyOneAndWhoLeftHearsOfIt) {
    answers = {Detail("hat"), R"({"code": "0", "cjb": 30})", R"({"code": "0"})"};
    Open("hat");
    Run(0.02);
    EXPECT_TRUE(Part("BuyIt")->Get<engine::Button>()->IsBusy()) << "the price isn't known yet";
    AwaitAnswers(1);
    // Held from here on, not earlier, as the button stays busy until the first answer has brought
    // the price.
    holds = true;
    auto buy = Part("BuyIt");
    for (int i = 0; i < 2; ++i)
        buy->Get<engine::Button>()->Click();
    // The page closes while the order is under way. The purchase must still be announced and the
    // purse brought up to date, so neither may depend on the page.
    SendMessage(GameCustomEvent::CLOSE_SHOPDETAIL_VIEW);
    Run(0.02);
    EXPECT_EQ(Shown(), "");
    holds = false;
    Await([this] { return told > 0; });
    EXPECT_EQ(told, 1);
    EXPECT_EQ(Orders(), 1);
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 20);
}

TEST_F(GoodsPageTest, WhatIsOwnedIsNotSold) {
    answers = {Detail("hat")};
    Open("hat");
    AwaitAnswers(1);
    EXPECT_TRUE(Part("BuyIt")->IsActive() && Part("Wish")->IsActive());
    // Kept across the event on purpose: the same item has to change from its price to its owned
    // mark.
    const auto scarf = Part("item(Clone)"); // a thing that goes well with the hat
    EXPECT_TRUE(scarf->Find("Price")->IsActive());
    // Bought elsewhere.
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"hat", "scarf"});
    EXPECT_TRUE(!scarf->Find("Price")->IsActive() && scarf->Find("Owned")->IsActive());
    // Unwish is checked too, since hiding Wish by switching to its counterpart would leave the
    // user a button for something they own.
    EXPECT_FALSE(Part("BuyIt")->IsActive() || Part("Wish")->IsActive() ||
                 Part("Unwish")->IsActive());
    EXPECT_TRUE(Part("Yours")->IsActive());
}

// Anybody can write that they give something: what counts is what the server says.
TEST_F(GoodsPageTest, WhatAFriendGivesIsNotSold) {
    // The controller has to be registered before a message can be pushed to it.
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                               "ChatController");
    // The message arrives as text, and its extend field is itself JSON in a string, so it is
    // parsed in two steps.
    auto hearOfPresent = [] {
        constexpr int ofFriend = 1, present = 6;
        Json message = Json::Object({{"sub_type", present},
                                     {"master", Json::Object({{"user_id", "9"}})},
                                     {"extend", R"({"goods_id": "hat"})"}});
        ChatController::GetInstance()->MsgPushCommad(
            Json::Object({{"event_type", ofFriend}, {"data", message}}).Write(), "9");
    };
    auto list = [](const char* more) {
        return R"({"code": "0", "goods_list": [)" + About("hat", more) + "]}";
    };
    // Both messages are the same; the answers differ. After the first one the server says haved 0
    // and the hat stays for sale, after the second it says 1 and the hat is the user's.
    answers = {Detail("hat"), list(R"(, "haved": 0)"), list(R"(, "haved": 1)")};
    Open("hat");
    AwaitAnswers(1);
    hearOfPresent();
    AwaitAnswers(2);
    Await([&] { return Part("BuyIt")->IsActive(); });
    hearOfPresent();
    Await([&] { return Part("Yours")->IsActive(); });
    EXPECT_FALSE(Part("BuyIt")->IsActive());

    // Somebody who has such a room can still buy another.
    answers = {Detail("room", R"(, "wish": 1)"), list("")};
    // The count starts again for the room, or the questions about the hat would end the wait too
    // early.
    questions.clear();
    Open("room", R"(, "wish": 1)");
    AwaitAnswers(1);
    EXPECT_TRUE(Part("Unwish")->IsActive());
    // A room stays for sale after it was bought, but the wish is fulfilled: Unwish gives way to
    // Wish.
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"room"});
    EXPECT_TRUE(Part("BuyIt")->IsActive() && Part("Wish")->IsActive());
}

TEST_F(GoodsPageTest, PicturesOfAPlaceSlideByThemselves) {
    answers = {Detail("room", R"(, "goods_banner": ["", "", ""])")};
    Open("room");
    AwaitAnswers(1);
    auto banner = Part("Pictures")->Get<Banner>();
    banner->InitList({"", "", ""});
    Run(1);
    std::vector<int> shown;
    // The first look is one second after the start and the others follow at the interval of the
    // slides, so each falls well between two turns. After the last picture it begins again: 0, 1,
    // 2, 0.
    for (int i = 0; i < 4; ++i, Run(Banner::autoDragTime))
        shown.push_back(banner->Current());
    EXPECT_EQ(shown, (std::vector<int>{0, 1, 2, 0}));
    banner->InitList({"", "", ""});
    Run(0.1);
    shown.clear();
    // After the short drag, autoDragTime + 1 passes and the picture is still 0, so a touch puts
    // off the next slide. After the long drag and the same wait it is 2.
    for (float way : {-30, -900}) { // a look at this one, then a swipe
        ASSERT_TRUE(engine::Touch::Drag(Part("Pictures"), Vector2{way, 0}));
        Run(Banner::autoDragTime + 1);
        shown.push_back(banner->Current());
    }
    EXPECT_EQ(shown, (std::vector<int>{0, 2}));
    banner->MoveToPage(0);
    Run(1);
    const auto pictures = Part("Pictures");
    // Touches are given in pixels of the screen, so the centre of the picture has to be converted
    // first.
    const Vector2 at = engine::Canvas::ToPixel(*pictures, pictures->Rectangle().Area().Centre());
    engine::Touch::Down(at);
    // Both distances are from the first touch, so the finger ends 300 to the left, not 400. The
    // pauses keep this from being a quick swipe, and the picture still has to turn to the next one
    // when the finger is lifted.
    for (float way : {-100, -300}) { // slowly, and less than half way
        engine::Touch::Move(at + Vector2{way, 0});
        Run(0.5);
    }
    engine::Touch::Up();
    Run(1);
    EXPECT_EQ(banner->Current(), 1);
    banner->InitList({""}); // a single picture stays
    Run(12);
    EXPECT_EQ(banner->Current(), 0);
}

TEST_F(GoodsPageTest, OtherPricesLeaveThePictureAsItIs) {
    answers = {Detail("hat"), Detail("hat", R"(, "buy_num": 20)")};
    Open("hat");
    AwaitAnswers(1);
    At(Page)->Get<UIShopDetail>()->Enlarge();
    // Makes the open page ask about its goods again. The second answer differs in buy_num, so the
    // 20 below proves that it was taken in, while the picture has to stay enlarged.
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers(2);
    EXPECT_EQ(At(Page)->Get<UIShopDetail>()->Goods()->buy_num, 20);
    EXPECT_FALSE(Part("Parts")->IsSwitchedOn());
}

TEST_F(GoodsPageTest, ShoesThatAreEnlargedBeforeTheyAreThereShowAllOfTheUser) {
    // The avatar is dressed from this record, so it has to be there before the page opens.
    auto own = Create<VantaClient::UserMouldCustomData>();
    own->mould_gender = 2;
    VantaClient::ElementModule::Instance()->CustomData = own;
    const std::string model = R"(, "element": {"element_id": "fe_sh005", "element_type_id": "4",
        "element_sub_type_id": "5", "model_prefab": "fe_sh005"})";
    answers = {Detail("shoes", model)};
    Open("shoes", model);
    auto page = At(Page)->Get<UIShopDetail>();
    auto stage = At(Page)->GetBelow<AvatarStage>();
    page->Enlarge();
    // Makes sure that enlarging came before the avatar; otherwise the test would pass without
    // trying that order.
    ASSERT_FALSE(stage->Avatar());
    Await([&] { return bool(stage->Avatar()); });
    auto seen = [&] {
        // Gives the camera time to come to rest. Its size is how much is seen: less for the shoes
        // alone, more for the whole user.
        Run(2);
        return stage->Scene()->GetBelow<engine::Camera>()->size;
    };
    const float early = seen();
    page->Shrink();
    EXPECT_LT(seen(), early);
    page->Enlarge();
    // Enlarging with the avatar in place has to end at the same view as enlarging before it was
    // loaded.
    EXPECT_EQ(seen(), early);
}

// For instance after a lost link.
TEST_F(GoodsPageTest, ItStaysOpenWhenItsPricesDontComeAnew) {
    // The unreadable answer is asked for twice before the page gives up, which makes two errors
    // and, with the first question, three questions in all.
    for (int asked = 0; asked < 2; ++asked)
        ExpectError("Http request complete error");
    answers = {Detail("hat"), "<html>"};
    Open("hat");
    AwaitAnswers(1);
    Watcher::Dispatch(ShopModel::PricesChanged);
    AwaitAnswers(3);
    EXPECT_EQ(Shown(), "hat");
    // The failure has to release the button too, or the user would be left with a page that can't
    // sell.
    EXPECT_FALSE(Part("BuyIt")->Get<engine::Button>()->IsBusy());
}

TEST_F(GoodsPageTest, AnAnswerOnItsWayKnowsNothingOfWhatIsDoneMeanwhile) {
    answers = {Detail("hat"), Detail("hat", R"(, "wish": 1)"), Detail("tie")};
    holds = true;
    Open("hat");
    Await([&] { return questions.size() == 1; });
    // The answer was held while the wish was made, so it is older than the wish and must not take
    // it back.
    Watcher::Dispatch(ShopProxy::Wished, std::string("hat"), true);
    holds = false;
    Await([] { return Part("Unwish")->IsActive(); });
    Api::AwaitAnswers(); // otherwise the next question waits for its turn

    Shared<GoodDetail> tie;
    ShopProxy::ShopGoodsInfo("tie",
                             Callback<Shared<GoodDetail>>([&](const auto& told) { tie = told; }));
    // The question about the tie is still open here. Its answer knows of neither the purchase nor
    // the wish, so both must survive when it is merged into the model.
    Watcher::Dispatch(GoodsOrder::Bought, std::vector<std::string>{"tie"});
    ShopModel::Instance()->SetCollected("tie", true);
    Await([&] { return bool(tie); });
    EXPECT_TRUE(ShopModel::Instance()->Owns(*tie));
    EXPECT_TRUE(ShopModel::Instance()->IsCollected("tie"));
}

TEST_F(GoodsPageTest, WhatIsGoneLeadsBack) {
    for (int asked = 0; asked < 2; ++asked) // a single no may be the server's own trouble
        ExpectError("code:404");
    // With no page to go back to, the way back ends with the page closed.
    answers = {R"({"code": "404"})"};
    Open("hat");
    Await([] { return Shown().empty(); });
}

// The pop-up offers to wear it; by then the page has gone, and there may be no avatar either.
TEST_F(GoodsPageTest, WhatWasBoughtIsWornAndSaved) {
    auto own = VantaClient::ElementModule::Instance()->CustomData =
        Create<VantaClient::UserMouldCustomData>();
    own->mould_gender = 2;
    // The dress goes to slot 1 and has to push out the tee in slot 2, while the boots in slot 5
    // stay on.
    own->mould_wear =
        R"({"clothSave": [{"id": 2, "strValue": "tee"}, {"id": 5, "strValue": "boots"}],
                          "clothElementSave": [{"id": 2, "strValue": "t"}, {"id": 5, "strValue": "b"}]})";
    // One answer serves each question here: it has what is needed both for reading the look and
    // for saving it.
    answers = {R"({"code": "0", "mould_id": "1", "mould_data": {"mould_wear": "{}"}})"};
    auto garment = [](const char* model, const char* slot) {
        return engine::FromJson<GoodBase>(
            *Json::Parse(Format(R"({"goods_id": "{0}", "goods_type_id": "1", "element":
                {"element_id": "{0}", "element_type_id": "4", "element_sub_type_id": "{1}", "model_prefab": "{0}"} })",
                                model, slot)));
    };
    int saved = 0;
    GoodsLook::Wear({garment("dress", "1")}, [&] { ++saved; });
    // This has to build on the look with the dress, though that isn't saved yet. Starting from the
    // stored look would lose the dress with the second save.
    GoodsLook::Wear({garment("scarf", "11")}, [&] { ++saved; }); // before the first one is saved
    Await([&] { return saved == 2; });
    const auto& asked = questions[1]; // first the client asks what they wear by now
    EXPECT_TRUE(asked.path.contains("mouldSave")) << asked.path;
    const std::string& said = asked.body;
    EXPECT_TRUE(said.contains("dress") && said.contains("boots")) << said;
    EXPECT_FALSE(said.contains("tee")) << said;
    const std::string& next = questions.back().body;
    EXPECT_TRUE(next.contains("dress") && next.contains("scarf")) << next;
}
