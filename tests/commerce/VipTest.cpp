// VIP time: what the page says about it, and that it is paid for once.
#include "assets/cache/ResourceManager.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/vip/ChargeVIPItem.h"
#include "commerce/vip/GiftVIPWindowController.h"
#include "commerce/vip/UpdataOpenVipUIPlane.h"
#include "commerce/vip/UpdateVIPOperation.h"
#include "commerce/vip/VipUnitConstant.h"
#include "config/tables/CfgManager.h"
#include "core/world/CommonCoroutine.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Progress.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "proto/records/MasterData.h"
#include "room/RoomDoors.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using engine::Button, engine::Device;
using PaymentVIP = PaymentStruct::PaymentVIP;

namespace {

// The reply that takes an order. Its id "17" is the one StoreSays puts into the store's messages,
// so both speak of the same order.
constexpr const char* Ordered = R"({"code": "0", "order_data": {"cpOrderId": "17"}})";

// Sets up a pretended store and a VIP offer, and lets each test play both the server and the
// store. Answers come from `answers`, requests are kept in `questions`, and a call to the store
// only raises `atStore`. Nothing is paid until a test calls StoreSays, so the usual path is: build
// a page, click, wait for `atStore`, let the store speak, then look at the page and at Orders.
class VipTest : public Api {
protected:
    VipTest() {
        brask::utils::CommonCoroutine::Init();
        // The call itself gets an empty reply, which leaves the payment pending until StoreSays
        // tells how it went.
        Device::OnCall("requestPay", [this](const auto&) {
            ++atStore;
            return Json();
        });
        // The order matters: no test picks a pack, and the gift test expects "month", the first
        // one, in its form.
        vip->charge_list = {Pack("month"), Pack("year")};
    }
    // The level table belongs to a singleton that outlives the test, so whatever a test put into
    // it has to be undone here.
    ~VipTest() override { CfgManager::Instance().dic_CFG_vantor_VIPLevel = levels_; }

    static ChargeVIPItem::Pack Pack(const char* id) {
        auto pack = Create<PaymentStruct::MoneyTable>();
        pack->charge_id = pack->charge_desc = pack->charge_name = id;
        return pack;
    }
    // The half second lets the page start up before a test reaches for its parts.
    static Ref<Node> Build(const char* page) {
        auto node = engine::BuildTemplate(page, At("UGUI/UGUIRoot"));
        node->SetActive(true);
        Run(0.5);
        return node;
    }
    // Replaces the whole table with one row, so that a person of level 0 finds no frame and one of
    // level 3 finds "gold". The texture is registered by hand and needs no download. The
    // destructor puts the old table back.
    static void GiveFrameToLevel3() {
        auto level = Create<CFG_vantor_VIPLevel>();
        level->vip_level = "3";
        level->vip_avatar_frame = "gold";
        CfgManager::Instance().dic_CFG_vantor_VIPLevel = {{"3", level}};
        ResourceManager::GetInstance()->AddTexture("gold", engine::MakeTexture(engine::Image(4, 4)),
                                                   DownType::Texture);
    }
    // `message` is the outcome, such as onPaySuccess or onPayCancel. The short run lets the client
    // act on it before the caller goes on.
    static void StoreSays(const char* message) {
        Device::Tell("PalluPlatformSDK", message, R"({"cpOrderId": "17"})");
        Run(0.1);
    }
    // Counts the orders among the requests since `questions` was last cleared. Paths with "Info"
    // are left out because a question about an order has the same beginning as the order itself.
    int Orders() const {
        return int(std::ranges::count_if(questions, [](const auto& question) {
            return question.path.contains("payment/paymentOrder") &&
                   !question.path.contains("Info");
        }));
    }

    int atStore = 0;
    Shared<PaymentVIP> vip = Create<PaymentVIP>();

private:
    // Initialized before the constructor's body and the test run, so it holds the table as it was
    // before any change.
    decltype(CfgManager::dic_CFG_vantor_VIPLevel) levels_ =
        CfgManager::Instance().dic_CFG_vantor_VIPLevel;
};

} // namespace

// Four icons of one tier become one of the next, and the highest tier comes first. So 21 = 16 + 4
// + 1 gives {3, 2, 1}, 63 = 3·16 + 3·4 + 3 gives three of each, and 64 gives a single icon of tier
// 4. Zero and negative grades have no icons.
TEST_F(VipTest, FourIconsMakeTheNextOne) {
    const std::pair<int, std::vector<int>> cases[] = {
        {0, {}},         {3, {1, 1, 1}}, {4, {2}}, {15, {2, 2, 2, 1, 1, 1}},
        {21, {3, 2, 1}}, {64, {4}},      {-5, {}}, {63, {3, 3, 3, 2, 2, 2, 1, 1, 1}}};
    for (const auto& [grade, tiers] : cases)
        EXPECT_EQ(VipUnitConstant::LevelFunc(grade), tiers) << grade;
}

// Of the rows of type "12" the one with the highest open_level counts, and its power_extend names
// the two pictures. Row 2 is there to lose by its level and row 3 by its type, although its level
// 9 is the highest of all.
TEST_F(VipTest, AChatBubbleHasTwoPictures) {
    std::map<std::string, Ref<engine::Texture>> pictures;
    for (const char* name : {"low", "small", "large"}) {
        pictures[name] = engine::MakeTexture(engine::Image(4, 4));
        ResourceManager::GetInstance()->AddTexture(name, pictures[name], DownType::Texture);
    }
    auto& powers = CfgManager::Instance().dic_CFG_vantor_VIP_Prerogative;
    // Empties the table so that only the rows below compete. The fixture restores just the levels,
    // so this table must be put back at the end of the test.
    const auto before = std::exchange(powers, {});
    auto add = [&](const char* id, const char* type, const char* level, const char* extend) {
        auto power = powers[id] = Create<CFG_vantor_VIP_Prerogative>();
        power->power_type = type;
        power->open_level = level;
        power->power_extend = extend;
        return power;
    };
    // Shares its row with the table, so the later change to power_extend is seen by the next
    // lookup.
    auto highest = add("1", "12", "5", "small,large");
    add("2", "12", "1", "low,low");
    add("3", "20", "9", "low,low");
    // The picture arrives through a callback, for which the short run leaves time. If none comes,
    // the result is null.
    auto bubble = [](int index) {
        Ref<engine::Texture> found;
        VipUnitConstant::GetVIPBubble(
            index, Callback<Ref<engine::Texture>>([&](const auto& texture) { found = texture; }));
        Run(0.1);
        return found;
    };
    EXPECT_EQ(bubble(0), pictures["small"]);
    EXPECT_EQ(bubble(1), pictures["large"]);
    EXPECT_FALSE(bubble(2));
    // Three names aren't a pair, so even index 0, which had a picture before, gets none.
    highest->power_extend = "small,large,low";
    EXPECT_FALSE(bubble(0));
    powers = before;
}

// No message comes from the server when the time is over: the client has to notice it by its own
// clock, drop the level to 0 and take the frame off the head.
TEST_F(VipTest, ItsEndIsSeenWhilePlaying) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::VIPPopWindowController, "VIPPopWindowController");
    auto head = engine::BuildTemplate("UI/UIMain", At("UGUI/UGUIRoot"))->FindDeep("Vip");
    auto account = MainAccountData::Instance();
    auto row = CfgManager::Instance().dic_CFG_vantor_VIPLevel["2"] = Create<CFG_vantor_VIPLevel>();
    row->vip_level = "2";
    row->vip_avatar_frame = "gold";
    auto gold = engine::MakeTexture(engine::Image(4, 4));
    ResourceManager::GetInstance()->AddTexture("gold", gold, DownType::Texture);
    // Ends three seconds from now: the look after one second still finds level 2, the one after
    // six seconds finds it gone.
    account->userBase->UpdataVIPInfo(2, account->ServerTime() + 3, 100);
    Run(1);
    EXPECT_EQ(account->userBase->vip_level, 2);
    EXPECT_TRUE(head->Get<engine::Picture>()->Texture());
    EXPECT_EQ(head->Rectangle().AnchoredPosition(), Vector2()) << "around the head";
    Run(5);
    EXPECT_EQ(account->userBase->vip_level, 0);
    EXPECT_FALSE(head->Get<engine::Picture>()->Texture());
}

// Asking too early would bring the prices of somebody who is still a VIP. The end is a whole
// second, so the question has to wait for the next one: with an end at 1001 it may come at 1002 at
// the earliest.
TEST_F(VipTest, PricesAreAskedForOnceTheServerCountsItAsOver) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::VIPPopWindowController, "VIPPopWindowController");
    // The result isn't needed. The call makes sure that the model exists while the time runs out.
    ShopModel::Instance();
    auto account = MainAccountData::Instance();
    const int end = account->ServerTime() + 1;
    account->userBase->UpdataVIPInfo(2, end, 100);
    // Stays 0 if the prices are never asked for, which fails the comparison below.
    double asked = 0;
    Watcher::On(ShopModel::PricesChanged, [&] { asked = account->ExactServerTime(); });
    Run(5);
    EXPECT_GE(asked, end + 1);
}

TEST_F(VipTest, ThePageTellsTheWayToTheNextLevel) {
    auto& levels = CfgManager::Instance().dic_CFG_vantor_VIPLevel;
    levels.clear();
    // Makes levels 0 to 3, where levels 2 and 3 begin at 100 and 300 points. `level` may only be
    // raised in the second use, after it has served as the key.
    for (int level = 0; int growth : {0, 0, 100, 300}) {
        auto row = levels[ToText(level)] = Create<CFG_vantor_VIPLevel>();
        row->vip_level = ToText(level++);
        row->vip_growth = ToText(growth);
    }
    auto page = Build("UI/VIP/UpgradeVIP");
    const int now = MainAccountData::Instance()->ServerTime();
    // An end of -1 means for good. With 150 points at level 2, 300 - 150 = 150 are missing, and
    // the bar stands at (150 - 100) / (300 - 100) = 0.25. Level 3 has no next row and level 11 no
    // row at all, so both show a full bar and no way on. A past end or a level below 1 counts as
    // no VIP.
    struct {
        int level, ends, growth;
        const char *title, *until, *way; // "": there is none
        float part;
    } cases[] = {{2, -1, 150, "VIP 2", "For good", "150 more and you are VIP 3", 0.25f},
                 {3, -1, 900, "VIP 3", "For good", "", 1},
                 {0, -1, 0, "VIP", "You aren't VIP yet", "", 1},
                 {2, now - 10, 150, "VIP", "You aren't VIP yet", "", 1},
                 {-3, -1, 150, "VIP", "You aren't VIP yet", "", 1},
                 {11, -1, 150, "VIP 11", "For good", "", 1}};
    // One sheet shows all the cases in turn, so SetData also has to take back what the case before
    // has left, such as the line about the next level.
    for (const auto& expected : cases) {
        vip->vip_level = expected.level;
        vip->vip_etime = expected.ends;
        vip->vip_growth = expected.growth;
        page->FindDeep("Sheet")->Get<UpdateVIPOperation>()->SetData(*vip);
        // A hidden label reads as "", whatever text it still holds.
        auto text = [&](const char* name) {
            auto label = page->FindDeep(name);
            return label->IsActive() ? label->Get<engine::Label>()->Text() : "";
        };
        EXPECT_EQ(text("m_level_text"), expected.title);
        EXPECT_EQ(text("m_ExpirationTime_text"), expected.until);
        EXPECT_EQ(text("m_nextGradePt_text"), expected.way);
        EXPECT_EQ(page->FindDeep("m_prograss_image")->Get<engine::Progress>()->Value(),
                  expected.part);
    }

    auto read = page->FindDeep("Scroll")->Get<engine::ScrollView>();
    // The last case above was level 11, so the first round brings a new level and the second only
    // a new date. Either must scroll the page back to its top.
    for (int ends : {-1, now + 86400}) {
        read->SetOffset({0, 50});
        vip->vip_level = 2;
        vip->vip_etime = ends;
        page->FindDeep("Sheet")->Get<UpdateVIPOperation>()->SetData(*vip);
        EXPECT_EQ(read->Offset(), Vector2()) << "a new level or date shows at once";
    }
}

// The percentage is rounded down: 11.99 of 14.97 is 19.9 percent off and shows as 19. The currency
// may stand on either side, and a comma works like a point. A higher or equal price, a missing one
// or one without digits gives 0.
TEST_F(VipTest, LowerPricesSayByHowMuchAndForHowLong) {
    const std::tuple<const char*, const char*, int> prices[] = {
        {"€11.99", "€14.97", 19}, {"11,99 €", "14,97 €", 19}, {"€5", "€4.99", 0},
        {"€4.99", "€4.99", 0},    {"€4.99", "", 0},           {"Free", "€4.99", 0}};
    for (const auto& [now, before, percent] : prices)
        EXPECT_EQ(ChargeVIPItem::PercentOff(now, before), percent) << now << " " << before;
    // These lie at the borders: 3660 is an hour and a minute, and hours are counted up to 24, so
    // that "one day" only begins at 90000, which is 25 hours.
    const std::pair<int, const char*> times[] = {{3659, "less than an hour"},
                                                 {3660, "one hour"},
                                                 {89999, "24 hours"},
                                                 {90000, "one day"},
                                                 {172800, "2 days"}};
    for (const auto& [seconds, text] : times)
        EXPECT_EQ(UpdataOpenVipUIPlane::TimeLeft(seconds), text);
}

// Goes through a cancelled payment and then one that succeeds only after the sheet was opened
// anew. The first must free the button and keep the sheet, the second must not close a sheet that
// is meant for another order.
TEST_F(VipTest, IsPaidForOnce) {
    answers = {Ordered};
    auto sheet = Build("UI/VIP/OpenVip");
    auto plane = sheet->Get<UpdataOpenVipUIPlane>();
    plane->Open(vip);
    auto pay = sheet->FindDeep("Pay")->Get<Button>();
    // Clicks twice, as an impatient finger would, and expects one order and one call to the store.
    // Both counts start afresh, so it can be used again once the payment before is over.
    auto order = [&] {
        atStore = 0;
        questions.clear();
        plane->ChargeClick();
        plane->ChargeClick();
        EXPECT_TRUE(pay->IsBusy());
        Await([&] { return atStore == 1; });
        EXPECT_EQ(Orders(), 1);
    };
    order();
    StoreSays("onPayCancel");
    EXPECT_FALSE(pay->IsBusy());
    EXPECT_TRUE(sheet->IsActive());

    order();
    // A copy, because SetDate has to see an end that differs from the one the sheet was opened
    // with. That difference is what closes the sheet.
    auto longer = Clone(vip); // the server tells of the new time before the store answers
    longer->vip_etime = 1000;
    plane->SetDate(longer);
    EXPECT_FALSE(sheet->IsActive());
    plane->Open(longer); // the user wants still more time
    answers = {R"({"code": "0", "order_info": {"ajb": 0, "azs": 0}})"};
    StoreSays("onPaySuccess");
    Run(6);
    // Waits until the work after the payment is done, of which the question for the prices is a
    // part. Looking at the sheet sooner would prove nothing.
    Await([&] { // among others
        return !IsBusy() && std::ranges::any_of(questions, [](const auto& question) {
            return question.path.contains("paymentList");
        });
    });
    EXPECT_TRUE(sheet->IsActive()) << "that was about the other order";
}

TEST_F(VipTest, ALowerPriceEndsWhileItsSheetIsOpen) {
    auto sheet = Build("UI/VIP/OpenVip");
    auto plane = sheet->Get<UpdataOpenVipUIPlane>();
    vip->discount_time = 300;
    plane->Open(vip);
    // One single step of 600 seconds, well past the 300 for which the offer holds.
    Run(600, 600);
    plane->ChargeClick();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This offer is over");
    // The click has to lead to the price list, and that is the very first request, so no order
    // went out before it.
    Await([&] { return !questions.empty(); });
    EXPECT_TRUE(questions[0].path.contains("paymentList")) << "for the new prices";

    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::MyMessageController, "MyMessageController");
    // The gift window gets the same offer, now over, and must not order at the old price either.
    auto forFriend = Build("UI/VIP/VipGift/GiftVIPView")->Get<GiftVIPWindow>();
    forFriend->SetData(vip);
    forFriend->SendSelectFriend(Create<MasterData>());
    forFriend->PresentVip();
    // Leaves an order, if there were one, enough time to show up in `questions`.
    Run(6);
    EXPECT_EQ(Orders(), 0);
}

// The store has said yes, the server hasn't yet, and somebody impatient closes the sheet and pays once more.
TEST_F(VipTest, IsPaidForOnceByTheImpatient) {
    // The order is taken, but each later question is answered with 404, so the payment stays
    // unconfirmed for the rest of the test.
    answers = {Ordered, R"({"code": "404"})"};
    AllowErrors("code:404");
    auto sheet = Build("UI/VIP/OpenVip");
    auto plane = sheet->Get<UpdataOpenVipUIPlane>();
    plane->Open(vip);
    plane->ChargeClick();
    Await([&] { return atStore == 1; });
    Run(1);
    StoreSays("onPaySuccess");
    // Closing and opening again must not forget the payment that is still waiting to be confirmed.
    // The next click then gets a message in place of a second order.
    plane->Close();
    plane->Open(vip);
    plane->ChargeClick();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"),
              "Paid! Your VIP time will be here in a moment");
    Run(1);
    EXPECT_EQ(Orders(), 1);
}

// On a slow link the user accepts an invitation before the server has taken the order.
TEST_F(VipTest, TheStoreDoesntComeUpWhereTheUserHasGoneMeanwhile) {
    answers = {Ordered};
    auto sheet = Build("UI/VIP/OpenVip");
    auto plane = sheet->Get<UpdataOpenVipUIPlane>();
    plane->Open(vip);
    plane->ChargeClick();
    // Comes before the answer to the order, which is the moment at which the store would open.
    RoomDoors::SetOut();
    // Ends on either outcome, so that a store that does open is reported by the check below and
    // doesn't leave the test waiting.
    Await([&] { return !sheet->FindDeep("Pay")->Get<Button>()->IsBusy() || atStore > 0; });
    EXPECT_EQ(atStore, 0);
    // Only the interrupted attempt is dropped. A new click brings the store up as usual.
    plane->ChargeClick();
    Await([&] { return atStore == 1; });
}

TEST_F(VipTest, WhatIsPaidAfterThePurseWasClosedCounts) {
    // In order: the order is taken, the payment is confirmed, and the account's new VIP state is
    // told on request.
    answers = {Ordered, R"({"code": "0", "order_info": {"ajb": 0, "azs": 0}})",
               R"({"code": "0", "payment_vip": {"vip_level": 1, "vip_etime": -1}})"};
    auto sheet = Build("UI/VIP/OpenVip");
    sheet->Get<UpdataOpenVipUIPlane>()->Open(vip);
    sheet->Get<UpdataOpenVipUIPlane>()->ChargeClick();
    Await([&] { return atStore == 1; });
    // Takes the plane away together with the sheet, so everything after the store's message has to
    // work without them.
    DestroyNow(sheet);
    StoreSays("onPaySuccess"); // and the server's own message is lost
    Run(6);
    // Level 1 is only in the third answer, so reaching it shows that the client has asked for its
    // state by itself.
    Await([] { return MainAccountData::Instance()->userBase->vip_level == 1; });
}

// Theo already has VIP for good and can't be given more, while Mia gets a month. Her new level
// then has to reach her place in the row, the inbox and the window's own idea of whom it may give
// to.
TEST_F(VipTest, AFriendGetsItWithAFewWords) {
    GiveFrameToLevel3();
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::MyMessageController, "MyMessageController");
    // The first answer is the list of friends for the window, the second takes the order for Mia.
    answers = {R"({"code": "0", "friend": {"list": [{"user_id": "8", "nickname": "Theo",
                  "vip_level": 3, "vip_etime": -1}, {"user_id": "9", "nickname": "Mia",
                  "vip_level": 0, "vip_etime": -1}]}})",
               Ordered};
    auto page = Build("UI/VIP/VipGift/GiftVIPView");
    auto window = page->Get<GiftVIPWindow>();
    window->SetData(vip);
    auto give = page->FindDeep("Present")->Get<Button>();
    auto people = page->FindDeep("People");
    EXPECT_FALSE(give->IsInteractable()) << "nobody is chosen";
    Await([&] { return people->ChildCount() == 2; });
    auto hasFrame = [&](int i) {
        return people->Child(i)->FindDeep("Frame")->Get<engine::Picture>()->IsEnabled();
    };
    EXPECT_TRUE(hasFrame(0)) << "Theo is a VIP";
    EXPECT_FALSE(hasFrame(1));

    people->Child(0)->Get<GiftVIPAvaterItem>()->Choose();
    EXPECT_TRUE(give->IsInteractable());
    window->PresentVip();
    EXPECT_FALSE(give->IsBusy()) << "Theo is a VIP for good";

    people->Child(1)->Get<GiftVIPAvaterItem>()->Choose();
    page->FindDeep("Words")->Get<engine::InputField>()->SetText("For you");
    // The second call finds the first still running and must not order again.
    window->PresentVip();
    window->PresentVip();
    Await([&] { return atStore == 1; });
    EXPECT_EQ(Orders(), 1);
    const std::string& form = questions.back().body;
    // Only the first word of the message is looked for, because the blank after it is encoded in a
    // form.
    for (const char* field : {"uid=9", "charge_id=month", "message=For"})
        EXPECT_TRUE(form.contains(field)) << form;

    answers = {R"({"code": "0", "order_info": {"ajb": 0, "azs": 0},
                  "user_info": {"user_id": "9", "vip_level": 3, "vip_etime": -1}})"};
    StoreSays("onPaySuccess");
    // The clock has to be moved on while waiting, as the confirmation also depends on time
    // passing.
    Await([&] {
        Run(0.1);
        return !give->IsBusy();
    });
    // Choosing Mia again while her old data is still shown must not keep the window at that old
    // data: the last PresentVip below relies on the new one.
    people->Child(1)->Get<GiftVIPAvaterItem>()->Choose(); // before the server has told
    Await([&] { return hasFrame(1); });
    // Mia's place is updated, not joined by a second one.
    EXPECT_EQ(people->ChildCount(), 2);
    const auto* inboxFrame = MyMessageController::GetInstance()->mDataModel->frames.Get("9");
    EXPECT_TRUE(inboxFrame && inboxFrame->level == 3);
    window->PresentVip();
    EXPECT_FALSE(give->IsBusy()) << "Mia is a VIP for good by now";
}

// The server is slow to tell of the new levels, so the first friend is still being waited for when
// the second is paid for. Neither may push the other out.
TEST_F(VipTest, TwoFriendsGetTheirFramesAfterOneAnother) {
    GiveFrameToLevel3();
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::MyMessageController, "MyMessageController");
    // Left open after "user_info": each use adds an object and the last brace. One such answer
    // serves both for taking an order and for confirming it.
    const std::string paid = R"({"code": "0", "order_data": {"cpOrderId": "17"},
                                 "order_info": {"ajb": 0, "azs": 0}, "user_info": )";
    // The empty user_info confirms the payment without telling of a new level, so the client has
    // to go on asking.
    answers = {R"({"code": "0", "friend": {"list": [{"user_id": "8"}, {"user_id": "9"}]}})",
               paid + "{}}"};
    auto page = Build("UI/VIP/VipGift/GiftVIPView");
    auto window = page->Get<GiftVIPWindow>();
    window->SetData(vip);
    auto people = page->FindDeep("People");
    auto words = page->FindDeep("Words")->Get<engine::InputField>();
    Await([&] { return people->ChildCount() == 2; });
    for (const std::string id : {"8", "9"}) {
        auto person = Create<MasterData>(); // chosen on the page with all friends
        person->user_id = id;
        window->SendSelectFriend(person);
        words->SetText("For " + id);
        window->PresentVip();
        // `before` is copied when the wait begins while `atStore` is read anew, so each round
        // waits for a call of its own.
        Await([&, before = atStore] { return atStore > before; });
        const bool isFirst = id == "8";
        // The end of the first payment must leave these words alone, since they are no longer the
        // ones that were sent. In the second round nothing changes them, so they are cleared.
        if (isFirst)
            words->SetText("For 9"); // the words for the next one, while this one is paid for
        StoreSays("onPaySuccess");
        Await([&] {
            Run(0.1);
            return !page->FindDeep("Present")->Get<Button>()->IsBusy();
        });
        EXPECT_EQ(words->Text(), isFirst ? "For 9" : "");
    }
    // Now the level is there. The answer names no user, so it fits the question about either
    // friend.
    answers = {paid + R"({"vip_level": 3, "vip_etime": -1}})"};
    Run(20);
    AwaitAnswers();
    // Stops the test here if the count is wrong, because both children are used next.
    ASSERT_EQ(people->ChildCount(), 2);
    for (int i : {0, 1})
        EXPECT_TRUE(people->Child(i)->FindDeep("Frame")->Get<engine::Picture>()->IsEnabled()) << i;
}

// Zoe isn't in the row of friends when she gets her gift, and the server needs several questions
// before it knows her level. Until then the client has to keep asking about her, and afterwards it
// must not sell another gift for her.
TEST_F(VipTest, WhoeverHasItForGoodByNowIsGivenNoMore) {
    AllowErrors("code:404");
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::MyMessageController, "MyMessageController");
    // The answers to five requests: the friends, the order, a confirmation that fails, one that
    // has the end but not yet the level, and the complete one.
    answers = {R"({"code": "0", "friend": {"list": [{"user_id": "8", "nickname": "Theo"}]}})",
               Ordered, R"({"code": "404"})",
               // The server hears of it later.
               R"({"code": "0", "user_info": {"user_id": "99", "vip_etime": -1}})",
               R"({"code": "0", "user_info": {"user_id": "99", "vip_level": 3, "vip_etime": -1}})"};
    auto page = Build("UI/VIP/VipGift/GiftVIPView");
    auto window = page->Get<GiftVIPWindow>();
    window->SetData(vip);
    AwaitAnswers(); // the answer with the friends
    auto people = page->FindDeep("People");
    auto zoe = Create<MasterData>();
    zoe->user_id = "99";
    zoe->nickname = "Zoe";
    window->SendSelectFriend(zoe); // chosen on the page with all friends
    window->PresentVip();
    Await([&] { return atStore == 1; });
    StoreSays("onPaySuccess");
    auto give = page->FindDeep("Present")->Get<Button>();
    // Friends, order and first confirmation make three requests. The fourth and fifth follow about
    // five seconds apart, the fifth because the fourth answer lacked vip_level.
    for (std::size_t asked : {4, 5}) {
        Run(5.1);
        Await([&] { return questions.size() == asked; });
        EXPECT_TRUE(questions.back().body.contains("uid=99")) << questions.back().body;
        AwaitAnswers();
    }
    EXPECT_FALSE(give->IsBusy());
    // Zoe is expected at the front of the row by now. Theo, whose answer had no VIP time, could
    // still be given some, and the button would be busy.
    people->Child(0)->Get<GiftVIPAvaterItem>()->Choose();
    window->PresentVip();
    EXPECT_FALSE(give->IsBusy());
}
