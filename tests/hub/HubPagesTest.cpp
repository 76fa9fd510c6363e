// What opens over the hub: gifts, cards for new users, what goes on, and the rooms that one has been to.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/ScrollView.h"
#include "engine/image/Image.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "home/MayGoHome.h"
#include "hub/HomeBannerData.h"
#include "hub/HomeController.h"
#include "hub/HomePageData.h"
#include "hub/HomeTab.h"
#include "hub/banners/TopBannerNode.h"
#include "hub/entries/HomeGridNode.h"
#include "hub/entries/HomeTiTleItem.h"
#include "hub/entries/NewMainItem.h"
#include "hub/jumps/HomeJumpView.h"
#include "hub/party/PartyHouseUI.h"
#include "hub/party/UIPartyHouseCtr.h"
#include "hub/team/PlayMateType.h"
#include "net/http/WebManager.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/OnlineTimePVE.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/RefreshSceneController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "tests/TemplateText.h"
#include "tests/net/Api.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

#include <set>

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Plays the server and the user for the pages over the hub: online gifts, cards for new users,
// activities, visited rooms, banners and party lists. A test registers the controllers it needs
// with Make, sets answers, broadcasts an event through Send, and then compares what is on the
// screen with the questions that were asked. Controllers have to be registered before the event
// that opens their page. Answers are dealt out in the order of the questions, and the last one
// serves for those that follow, so tests clear the questions when a new series of answers has to
// start at its beginning.
class HubPagesTest : public Api {
protected:
    // The controller is registered under the name of its enum value, so one id is enough to find
    // both.
    static void Make(EnumUIController id) {
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    template <class... A>
    static void Send(GameCustomEvent id, const A&... data) {
        // Broadcasting alone isn't enough to look at a page: the short run gives views the frames
        // they need to open, close or lay themselves out.
        Emvc::Inst()->EventBus()->Broadcast(id, data...);
        Run(0.1);
    }
    // Waits until so many questions were asked, and answered.
    void AwaitQuestions(std::size_t count) {
        // A question is counted when it is asked, so the count alone would end the wait before the
        // answer is in. The run afterwards lets the page show what came. More questions than
        // expected also end the wait, so tests that forbid extra ones compare the size themselves.
        Await([&] { return questions.size() >= count && !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    static int CountOf(const std::string& name) {
        int count = 0;
        for (const auto& node : Node::FindBehaviours<engine::Label>())
            count += node->ThisNode().Name() == name;
        return count;
    }
};

} // namespace

TEST_F(HubPagesTest, AGiftCountsDownAndIsTakenOnce) {
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    auto ladder = engine::FromJson<OnlineTimePVE>(
        Json::Parse(R"({"online_id": "1", "online_time": 3599, "online_list": [
            {"online_id": "1", "online_time": "3600"}, {"online_id": "2", "online_time": "7325"}]})")
            .value());
    // The time in the list counts from this moment on. With 3599 of 3600 seconds gone, the first
    // gift is one second away.
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart();
    Send(GameCustomEvent::OnlineRewardView_Open, ladder);
    EXPECT_FALSE(Node::FindInWorld("onlineTime")) << "there is no page for it";

    // The countdown is shown within this view. Without it the same event leaves nothing on the
    // screen, as the check above shows.
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    Send(GameCustomEvent::OnlineRewardView_Open, ladder);
    EXPECT_EQ(TextAt("txtbg"), "00:00:01");
    Tap("bg");
    EXPECT_TRUE(questions.empty()) << "too early";
    Await([] { return TextAt("txtbg") == "Take it"; });
    // A gift that has fallen due must still be there when the page is opened again from the same
    // list, without asking the server.
    Send(GameCustomEvent::OnlineRewardView_Close);
    Send(GameCustomEvent::OnlineRewardView_Open, ladder); // opened on another page
    EXPECT_EQ(TextAt("txtbg"), "Take it");

    // The answer moves on to gift 2 and names the gifts that were taken. There is no gift 9 in the
    // list, and that id must do no harm.
    answers = {R"({"code": "0", "online_id": "2", "online_time": 3600, "online_ids": ["1", "9"],
                   "reward": {"reward_jb": 5}})"};
    std::vector<int> coins;
    Callback<Shared<RewardData>, Callback<>> hear = [&](const auto& reward, const auto&) {
        coins.push_back(reward->reward_jb);
    };
    Watcher::On(MessageTypes::Open_CommonGet_Reward, hear);
    Tap("bg");
    Await([&] { return !coins.empty(); });
    Run(0.1);
    EXPECT_EQ(coins, std::vector{5});
    EXPECT_EQ(questions.size(), 1u);
    EXPECT_EQ(ladder->online_list[0]->status, 2);
    // Gift 2 is due at 7325 seconds and 3600 have passed, which leaves 3725, or 01:02:05. The
    // seconds run on during the test, so they are left out.
    EXPECT_EQ(TextAt("txtbg").substr(0, 6), "01:02:");

    // Makes the second gift due by hand, so that the test needn't wait for an hour.
    ladder->online_list[1]->status = 1;
    ladder->online_time = 7325;
    Send(GameCustomEvent::OnlineRewardView_Open, ladder);
    // The answer has to come after the page was closed, hence the delay. The coins and the new
    // status must arrive all the same, as they belong to the account and not to the page.
    delay = std::chrono::milliseconds(200);
    answers = {
        R"({"code": "0", "online_id": "-1", "online_ids": ["2"], "reward": {"reward_jb": 7}})"};
    Tap("bg");
    Send(GameCustomEvent::OnlineRewardView_Close); // closed before the answer
    Await([&] { return coins.size() == 2; });
    EXPECT_EQ(coins.back(), 7);
    EXPECT_EQ(ladder->online_list[1]->status, 2);
}

TEST_F(HubPagesTest, AGiftIsThereThoughItsAnswerIsLost) {
    // The errors are allowed rather than expected, since how many are logged isn't what this test
    // is about.
    AllowErrors("user/userOnline");
    AllowErrors("Http request complete error");
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    // Writes the list with the given status for gift 1, so list("1") has "status": 1. The S is
    // replaced wherever it stands, so the text can have no other capital S. With 90 seconds gone,
    // gift 1 is past its 60 while gift 2 waits for 600.
    auto list = [](const std::string& status) {
        return engine::Replace(
            R"({"code": "0", "online_id": "1", "online_time": 90, "online_list": [
            {"online_id": "1", "online_time": "60", "status": S, "reward": {"reward_jb": 100}},
            {"online_id": "2", "online_time": "600"}]})",
            "S", status);
    };
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart();
    Send(GameCustomEvent::OnlineRewardView_Open,
         engine::FromJson<OnlineTimePVE>(Json::Parse(list("1")).value()));
    int said = 0;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { ++said; });
    // Taking the gift is refused, and the list that is asked for next says that it is still open.
    // So the user is told once and can try again.
    answers = {R"({"code": "7"})", list("1")};
    Tap("bg");
    AwaitAnswers();
    EXPECT_EQ(said, 1) << "a refusal";
    EXPECT_EQ(TextAt("txtbg"), "Take it");
    // Now the list is refused as well. Still, one tap gives one notice: the count goes from 1 to
    // 2, not to 3.
    answers = {R"({"code": "7"})", R"({"code": "7"})"};
    Tap("bg");
    AwaitAnswers();
    EXPECT_EQ(said, 2) << "and the list, too";

    // Three answers have to be met in their order, so counting starts anew.
    questions.clear();
    // The first answer can't be read, so nobody knows whether the gift was given. The list is then
    // refused once and comes at the next attempt, with status 2 for the gift and the coins that
    // the user has by now.
    answers = {"-", R"({"code": "7"})",
               engine::Replace(list("2"), R"("online_time": 90)",
                               R"("online_time": 90, "user_info": {"jb": 150, "zs": 10})")};
    Tap("bg");
    // The 150 coins come with the last list alone, so seeing them means that it was asked for
    // again without another tap.
    Await([] { return MainAccountData::Instance()->userBase->jb == 150; });
    AwaitAnswers();
    EXPECT_NE(TextAt("txtbg"), "Take it");
}

// Who has their link back is told anew what there is.
TEST_F(HubPagesTest, AGiftThatWasTakenIsNotOfferedByAnOlderAnswer) {
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    const char* const list = R"({"code": "0", "online_id": "1", "online_time": 90, "online_list": [
        {"online_id": "1", "online_time": "60", "status": {0}},
        {"online_id": "2", "online_time": "600"}]})";
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart();
    Send(GameCustomEvent::OnlineRewardView_Open,
         engine::FromJson<OnlineTimePVE>(Json::Parse(Format(list, 1)).value()));
    // In the order of the questions: the list after the reconnection, the answer to the tap, and
    // the list once more. The first is out of date when it arrives, as it still has gift 1 open.
    answers = {Format(list, 1),
               R"({"code": "0", "online_id": "2", "online_time": 90, "online_ids": ["1"]})",
               Format(list, 2)};
    delay = std::chrono::seconds(1);
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    // The delay goes back to nothing once the first question has been asked. So that answer stays
    // slow and the one to the tap overtakes it.
    Await([&] { return questions.size() == 1; });
    delay = {};
    Tap("bg");
    // The third question is the point: a list that was on its way while a gift was taken isn't
    // believed, and a newer one is asked for.
    AwaitQuestions(3);
    // The gift that counts is the second: 600 minus 90 seconds are 510, or 00:08:30 and falling.
    EXPECT_TRUE(TextAt("txtbg").starts_with("00:08:"));
}

TEST_F(HubPagesTest, WhoGoesStraightToARoomHasAGiftThere) {
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    answers = {R"({"code": "0", "online_id": "1", "online_time": 0, "online_list": [
        {"online_id": "1", "online_time": "7325"}]})"};
    // Nothing in this test has filled the account's own list, so the controller has to ask for it
    // before it can show a countdown.
    Send(GameCustomEvent::OnlineRewardView_Open, MainAccountData::Instance()->onlineTime);
    Await([] { return bool(Node::FindInWorld("onlineTime")); });
    // With no time gone, 7325 seconds are 2 hours, 2 minutes and 5 seconds.
    EXPECT_EQ(TextAt("txtbg"), "02:02:05");
}

TEST_F(HubPagesTest, AGiftThatFellDueElsewhereIsThere) {
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    const char* const list = R"({"code": "0", "online_id": "1", "online_time": {0}, "online_list": [
        {"online_id": "1", "online_time": "60", "status": {1}},
        {"online_id": "2", "online_time": "600"}]})";
    answers = {Format(list, 70, 1)};
    // The list is 20 seconds old and says 50, so 70 seconds have passed by now and gift 1 is past
    // its 60. Its status there is still 0, and the server's answer brings the 1.
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart() - 20;
    Send(GameCustomEvent::OnlineRewardView_Open,
         engine::FromJson<OnlineTimePVE>(Json::Parse(Format(list, 50, 0)).value()));
    Await([] { return TextAt("txtbg") == "Take it"; });
}

// A phone that slept had no link, and the server counted nothing.
TEST_F(HubPagesTest, AGiftWaitsForTimeThatCounts) {
    Make(EnumUIController::RefreshSceneController);
    Make(EnumUIController::OnlineRewardController);
    RefreshSceneController::GetInstance()->refreshSceneView = Create<RefreshSceneView>();
    const char* const list = R"({"code": "0", "online_id": "1", "online_time": {0}, "online_list": [
        {"online_id": "1", "online_time": "600"}]})";
    answers = {Format(list, 60)};
    MainAccountData::Instance()->onlineListTime = Clock::SinceStart();
    Send(GameCustomEvent::OnlineRewardView_Open,
         engine::FromJson<OnlineTimePVE>(Json::Parse(Format(list, 50)).value()));
    // One single step of 700 seconds, like a phone that wakes up. By the local clock 750 seconds
    // are over, more than the 600 that the gift takes.
    Run(700, 700);
    Run(1);
    EXPECT_EQ(TextAt("txtbg"), "Take it");
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    // The server counted 60 seconds, so 540 are left, about 00:09:00. The offer has to give way to
    // a countdown again.
    Await([] { return TextAt("txtbg").starts_with("00:0"); });

    // Hidden, for instance for photos.
    Emvc::Inst()->ViewMgr()->GetView(EnumUIView::OnlineRewardView)->Hide();
    // A hidden view still has its list brought up to date, but the answer mustn't make it visible.
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    AwaitQuestions(2);
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("txtbg"));

    Send(GameCustomEvent::OnlineRewardView_Close); // closed, for instance in a game
    // With the view closed, the news of the reconnection mustn't get lost: by the time the page is
    // open again, a third question has to be there.
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    Send(GameCustomEvent::OnlineRewardView_Open, MainAccountData::Instance()->onlineTime);
    AwaitQuestions(3);
}

// What the server's words stand for, on large buttons and in the row below the banners.
TEST_F(HubPagesTest, EveryEntryLeadsWhereItSays) {
    std::string heard;
    auto bus = Emvc::Inst()->EventBus();
    using enum GameCustomEvent;
    // These events are heard without data, while those in the second loop carry a value, which is
    // added to the name. That is how "OPEN_HOME_VIEW" for one tab differs from the same event for
    // another.
    for (auto page :
         {MainHomeActivityCenterView_Open, OPEN_SOULMATCH_VIEW, OPEN_SHOP_VIEW, OPEN_PARTY_NEW_VIEW,
          ON_COLLECTIONSCENE_OPEN, OPEN_MAIN_VIEW, OPEN_GUCCREATE_VIEW, OPEN_DONGTAI_VIEW})
        bus->AddListener(page, brask::uikit::Listener([&, page] { heard = EnumName(page); }));
    for (auto page :
         {OPEN_HOME_VIEW, PayMoneyViewPage, ShowMainMoreInfoByGame, OPEN_CHARACTER_VIEW})
        bus->AddListener(page, brask::uikit::DataListener([&, page](const Any& where) {
                             heard = EnumName(page);
                             if (where.Is<int>())
                                 heard += " " + ToText(where.As<int>());
                         }));
    auto tab = [](HomeTab tab) { return "OPEN_HOME_VIEW " + ToText(int(tab)); };
    const std::pair<const char*, std::string> buttons[] = {
        {"enterOther|playscene", tab(HomeTab::home)},
        {"enterOther|createugc", tab(HomeTab::buildcenter)},
        {"enterOther|dongtai", tab(HomeTab::dongtai)},
        {"enterOther|freecredits", "PayMoneyViewPage 2"},
        {"enterOther|activity", "MainHomeActivityCenterView_Open"},
        {"enterOther|yuyinpipei", "OPEN_SOULMATCH_VIEW"},
        {"enterOther|shopcenter", "OPEN_SHOP_VIEW"},
        {"enterOther|tomorrow", ""},
        {"enterMoon|1", ""}};
    // An empty text as the expected event means that the click must do nothing at all, which holds
    // for unknown targets as well as for unknown verbs.
    for (const auto& [extend, opens] : buttons) {
        auto data = Create<NewMainButtonData>();
        data->home_button_extend = extend;
        auto button = Create<Node>("button")->Add<NewMainItem>();
        button->InitData(data);
        button->Click();
        // Takes what was heard and empties it in one go. Otherwise an entry that does nothing
        // would seem to repeat the one before it.
        EXPECT_EQ(std::exchange(heard, ""), opens) << extend;
    }
    const std::pair<const char*, const char*> entries[] = {
        {"enterTab|6", "ShowMainMoreInfoByGame 6"},
        {"enterOther|collection", "ON_COLLECTIONSCENE_OPEN"},
        {"enterOther|paidui", "OPEN_PARTY_NEW_VIEW"},
        {"enterOther|shopcenter", "OPEN_SHOP_VIEW"},
        {"enterOther|huodong", "MainHomeActivityCenterView_Open"},
        {"enterOther|avatar", "OPEN_CHARACTER_VIEW"},
        {"enterOther|tomorrow", ""},
        {"enterMoon|1", ""},
        {"tomorrow", ""}};
    // Unlike the buttons, which work on a bare node, these entries come with a label and an icon
    // that SetData can fill.
    auto row = BuildText(R"(
HomeTiTleItem: {titletext: Label, title_icon: Icon}
/Icon: {texture: }
/Label: {text: }
)",
                         At("UGUI/UILayerSys"));
    for (const auto& [extend, opens] : entries) {
        auto data = Create<HomeTitleData>();
        data->title_extend = extend;
        // Each entry gets a fresh copy of the template, so no data is left over from the one
        // before.
        auto entry = row->Copy(row->Parent())->Get<HomeTiTleItem>();
        entry->SetData(data);
        entry->OnClick();
        EXPECT_EQ(std::exchange(heard, ""), opens) << extend;
    }
}

TEST_F(HubPagesTest, AButtonThatTheServerDoesntNameIsntThere) {
    auto grid = BuildText(R"(
HomeGridNode:
/1: {NewMainItem: }
/2: {NewMainItem: }
)",
                          At("UGUI/UILayerSys"));
    // There are two places and data for one. The place without data is switched off rather than
    // left empty.
    grid->Get<HomeGridNode>()->SetData({Create<NewMainButtonData>()});
    EXPECT_TRUE(grid->Find("1")->IsActive());
    EXPECT_FALSE(grid->Find("2")->IsActive());
}

TEST_F(HubPagesTest, CardsForNewUsersComeOneByOneAlsoWithoutTheirPictures) {
    Make(EnumUIController::HomeJumpController);
    std::string heard;
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_SOULMATCH_VIEW,
                                          brask::uikit::Listener([&] { heard += "match"; }));
    Send(GameCustomEvent::OPEN_HOMEJUMP_VIEW,
         Json::Parse(R"([{"type": 2, "icon": "", "button": "Make"}, {"type": 2, "icon": ""},
                         {"type": 3, "icon": "", "button": "Talk"}, {"type": 5, "icon": ""}])")
             .value());
    // The second card brings no text for its button and gets "Show me". The third isn't closed,
    // because its button is tapped below.
    for (const char* button : {"Make", "Show me", "Talk"}) {
        // A card without its picture still comes, but only after a wait; 3.1 seconds are enough
        // for it.
        Run(3.1);
        EXPECT_EQ(At("Confirm")->GetBelow<engine::Label>()->Text(), button);
        if (button != std::string("Talk"))
            Tap("Close");
    }
    Tap("Confirm");
    EXPECT_EQ(heard, "match");
    // The card of type 5 was next in the list, but whoever has followed a card is shown no more of
    // them.
    EXPECT_FALSE(Node::FindInWorld("UIHomeJump")) << "the third one doesn't come";

    Send(GameCustomEvent::OPEN_HOMEJUMP_VIEW, Json::Parse(R"([{"type": 2, "icon": ""}])").value());
    // The user leaves before the wait is over, so the card that was about to come has to be
    // dropped.
    Send(GameCustomEvent::CLOSE_HOME_VIEW, true); // into a room
    Run(3.1);
    EXPECT_FALSE(Node::FindInWorld("UIHomeJump"));
}

TEST_F(HubPagesTest, TwoQuickTapsPutOffOneCard) {
    // Whatever is asked for, this server sends the same small picture. So the cards come as soon
    // as it is loaded, not after the long wait.
    TestServer pictures(
        [](const TestServer::Question&) { return TestServer::Ok(*engine::Image(4, 1).ToPng()); });
    MainAccountData::Instance()->cdn_url = pictures.Address("");
    Make(EnumUIController::HomeJumpController);
    Send(GameCustomEvent::OPEN_HOMEJUMP_VIEW,
         Json::Parse(R"([{"type": 2, "icon": "moon", "button": "One"},
                         {"type": 2, "icon": "moon", "button": "Two"},
                         {"type": 2, "icon": "moon", "button": "Three"}])")
             .value());
    Await([] { return Node::FindInWorld("Confirm") && CanTap(At("Confirm")); });
    Tap("Close");
    // This second tap comes while the cards change. If it counted, card "Two" would be gone before
    // anyone had seen it.
    Tap("Close");
    EXPECT_EQ(At("Confirm")->GetBelow<engine::Label>()->Text(), "Two");
    // After 0.4 seconds taps count again, so the next one does bring "Three".
    Run(0.4);
    Tap("Close");
    EXPECT_EQ(At("Confirm")->GetBelow<engine::Label>()->Text(), "Three");
}

TEST_F(HubPagesTest, WhoFollowsNobodyYetCantVisitHomes) {
    Make(EnumUIController::HomeJumpController);
    answers = {R"({"code": "0", "user_info": {"follow_num": 0}})"};
    Send(GameCustomEvent::OPEN_HOMEJUMP_VIEW,
         Json::Parse(R"([{"type": 1, "icon": "", "scene_id": "h1"}])").value());
    Run(3.1);
    Tap("Confirm");
    // Someone who follows nobody gets a hint instead of a journey.
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); });
    // The number comes as a text this time and has to be read all the same. That the server is
    // asked again shows that a 0 isn't kept as the final word.
    answers = {R"({"code": "0", "user_info": {"follow_num": "1"}})"};
    bool may = false;
    MayGoHome([&](bool yes) { may = yes; }, {});
    Await([&] { return may; });
    EXPECT_TRUE(questions[1].path.ends_with("user/userInfo")) << questions[1].path;
}

TEST_F(HubPagesTest, ALateAnswerTakesNobodyHomeWhoWentElsewhere) {
    answers = {R"({"code": "0", "user_info": {"follow_num": 5}})"};
    AllowErrors("scene"); // there is no such scene
    for (bool stays : {false, true}) {
        questions.clear();
        // The number goes back to 0 so that the second round has to ask as well, and so that the 5
        // below can only come from its own answer.
        MainAccountData::Instance()->userBase->follow_num = 0;
        HomeJumpView::GoToHome("h1");
        if (!stays)
            RoomDoors::SetOut();
        Await([] { return MainAccountData::Instance()->userBase->follow_num == 5 && !IsBusy(); });
        // Whoever stays causes two questions, one about the user and one about the scene. After
        // SetOut the first is still answered, but the second mustn't follow.
        EXPECT_EQ(questions.size(), stays ? 2u : 1u);
    }
}

TEST_F(HubPagesTest, WhoHasPaidSeesNoOfferForTheFirstTime) {
    Make(EnumUIController::MainHomeActivityCenterController);
    answers = {R"({"code": "0", "activity_list": [
        {"activity_type": "1", "activity_name": "A"}, {"activity_type": "2", "activity_name": "B"},
        {"activity_type": "2", "activity_name": "C"}]})"};
    // In the first round the payment happens while the page is open, in the second it is known
    // from the start. Of the two offers of type 2, B goes and C stays both times.
    for (int time : {1, 2}) {
        Send(GameCustomEvent::MainHomeActivityCenterView_Open);
        AwaitQuestions(1);
        MainAccountData::Instance()->first_pay = true; // the first time, while it is open
        Run(0.1);
        std::string names;
        for (const auto& label : Node::FindBehaviours<engine::Label>())
            if (label->ThisNode().Name() == "Name")
                names += label->Text();
        // The order of the labels isn't what is tested, so the letters are sorted before they are
        // compared.
        std::ranges::sort(names);
        EXPECT_EQ(names, "AC") << time;
        Tap("Back");
    }
    // Opening the page again uses the list that is there. A reconnection makes it old, so the next
    // opening asks once more.
    EXPECT_EQ(questions.size(), 1u);
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK); // other things may go on by now
    Send(GameCustomEvent::MainHomeActivityCenterView_Open);
    AwaitQuestions(2);
}

TEST_F(HubPagesTest, WhatHasEndedMakesRoomForOtherThings) {
    Make(EnumUIController::MainHomeActivityCenterController);
    const long now = MainAccountData::Instance()->ServerTime();
    answers = {
        Format(R"({"code": "0", "activity_list": [{"activity_edate": "{0}"}, {}]})", now + 60),
        R"({"code": "0", "activity_list": [{}]})"};
    // The page opens after about 0, 35, 70 and 105 seconds, and the offer ends after 60. The first
    // two rounds need one question; the third finds the offer over and asks again; the fourth is
    // content with that answer, which has no end date.
    for (std::size_t asked : {1u, 1u, 2u, 2u}) {
        Send(GameCustomEvent::MainHomeActivityCenterView_Open);
        AwaitQuestions(asked);
        Run(0.1);
        EXPECT_EQ(questions.size(), asked);
        Tap("Back");
        Run(35, 0.5); // the offer ends before the third time
    }
}

TEST_F(HubPagesTest, RoomsThatOneHasBeenToComePageByPage) {
    Make(EnumUIController::CollectionSceneController);
    // Writes one page with the rooms from first to last, both included. Each room has its number
    // as id and as name, so a label tells which room it is.
    auto page = [](int first, int last) {
        Json rooms = Json::Array();
        for (int id = first; id <= last; ++id)
            rooms.Append(Json::Object(
                {{"scene_id", ToText(id)}, {"room_id", ToText(id)}, {"room_name", ToText(id)}}));
        return Json::Object({{"code", "0"}, {"scene_list", Json::Object({{"list", rooms}})}})
            .Write();
    };
    // The first question fails. Room 15 is on both pages, as happens when the list moves on
    // between two questions. The last page has 6 rooms where 15 were asked for, which tells that
    // the list ends there.
    answers = {R"({"code": "7"})", page(1, 15), page(15, 20)};
    ExpectError("Http request complete error");
    Send(GameCustomEvent::ON_COLLECTIONSCENE_OPEN);
    AwaitQuestions(1);
    // The same page is asked for again, so the failure must not have moved the count of pages on.
    Tap(At("Failed")->Find("Action"));
    AwaitQuestions(2);
    auto scroll = At("List")->Get<engine::ScrollView>();
    // Going as far as there is room brings the end into sight, which is what makes the list ask
    // for more.
    scroll->SetOffset(scroll->Room());
    Run(0.1);
    AwaitQuestions(3);
    // Pages count from 0, so page=1 is the second one.
    EXPECT_TRUE(questions[2].body.contains("page=1&pageSize=15")) << questions[2].body;
    scroll->SetOffset(scroll->Room());
    Run(0.1);
    auto isThere = [](const std::string& name) {
        return std::ranges::any_of(Node::FindBehaviours<engine::Label>(), [&](const auto& label) {
            return label->ThisNode().Name() == "Name" && label->Text() == name;
        });
    };
    EXPECT_TRUE(isThere("20"));
    EXPECT_EQ(questions.size(), 3u) << "there are no more";

    Watcher::Dispatch(SceneLikes::dianzan_or_Undianzan, std::string("20"), 1);
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("Liked"));

    // The liked rooms are 1 to 3 at first. The like for 20 arrives while the other tab is in
    // front, so the list of likes is asked for again, and the next tap on it has to show room 20.
    answers = {page(1, 3), page(20, 20)};
    questions.clear();
    Tap("btn_like");
    AwaitQuestions(1);
    Tap("btn_been");
    Watcher::Dispatch(SceneLikes::dianzan_or_Undianzan, std::string("20"), 1);
    AwaitQuestions(2);
    Tap("btn_like");
    Run(0.1);
    EXPECT_TRUE(isThere("20"));

    // Entering room 20 fails with 404, after which the list is asked for anew and no longer has
    // it.
    answers = {R"({"code": "404"})", page(1, 3)};
    questions.clear();
    ExpectError("Http request complete error");
    for (const auto& label : Node::FindBehaviours<engine::Label>())
        if (label->ThisNode().Name() == "Name" && label->Text() == "20")
            Tap(&label->ThisNode());
    AwaitQuestions(2);
    EXPECT_TRUE(isThere("1"));
    EXPECT_FALSE(isThere("20")) << "its owner has closed it";
}

TEST_F(HubPagesTest, PlacesOnTheFreeListCostNothingWhateverTheySay) {
    Make(EnumUIController::UICreatePartyCtr);
    // The same answer serves both lists, so the price of 200 is there each time and the page
    // itself has to put "Free" in its place.
    answers = {R"({"code": "0", "scene_list": {"list": [{"scene_id": "9", "scene_jb": "200"}]}})"};
    // Waits for the entry before it reads the price, because the list is built only when the
    // answer is in.
    auto price = [] {
        Await([] { return bool(Node::FindInWorld("obj_sceneItem(Clone)")); });
        return At("obj_sceneItem(Clone)")->FindDeep("More")->Get<engine::Label>()->Text();
    };
    Send(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    EXPECT_EQ(price(), "200 coins");
    Tap("Free");
    EXPECT_EQ(price(), "Free");
}

TEST_F(HubPagesTest, BannersOfTheShopAreForTheUsersAvatar) {
    // The avatar's gender has to be known before the banners come, as they are sorted out by it.
    MainAccountData::Instance()->userMould->mould_gender = 1;
    Json banners = Json::Array();
    // The target of a banner is JSON written as a text within the JSON of the answer. Of these
    // four banners, two are left.
    for (const char* gender : {"0", "2", "1", "2"})
        banners.Append(Json::Object({{"banner_jump", Format(R"({"gender": "{0}"})", gender)}}));
    answers = {Json::Object({{"code", "0"}, {"banner_list", banners}}).Write()};
    auto row = BuildText(R"(
use: Hub/Banners
TopBannerNode: {bannerGrid: Pictures/Viewport/Content, scrollRect: Pictures, dots: Dots}
TopBannerToShop:
)",
                         At("UGUI/UILayerSys"));
    // No event is sent here: the row asks for its banners of its own accord once it is built.
    AwaitQuestions(1);
    EXPECT_TRUE(questions[0].path.ends_with("shop/shopGoodsBanner")) << questions[0].path;
    EXPECT_EQ(row->GetAllBelow<TopBannerItem>(Inactive::Include).size(), 2u);
}

TEST_F(HubPagesTest, BannersWaitWhileAFingerIsOnThem) {
    auto row = BuildText(R"(
use: Hub/Banners
TopBannerNode: {bannerGrid: Pictures/Viewport/Content, scrollRect: Pictures, dots: Dots}
)",
                         At("UGUI/UILayerSys"));
    row->Get<TopBannerNode>()->ShowBanner({Create<HomeBannerData>(), Create<HomeBannerData>()});
    Run(0.1);
    const Vector2 at = engine::Canvas::ToPixel(*row->Find("Pictures/Viewport"), {});
    engine::Touch::Down(at);
    // The finger moves 80 pixels to the left in two steps and then rests without letting go.
    for (float way : {-40, -80})
        engine::Touch::Move(at + Vector2{way, 0});
    // Neither the 7 seconds under the finger nor the 3 after it may turn the page, so the time of
    // the touch doesn't count towards the next turn.
    Run(7);
    engine::Touch::Up();
    Run(3);
    EXPECT_EQ(row->Find("Pictures")->Get<engine::ItemStops>()->Current(), 0);
}

TEST_F(HubPagesTest, WhoWasSentAwayLearnsForHowLong) {
    Make(EnumUIController::HomeController);
    Send(GameCustomEvent::OPEN_HOME_VIEW, 0);
    MainAccountData::Instance()->servertime = 1766462400;
    auto info = Create<CustomSceneInfo>();
    auto black = Create<BlackName>();
    black->user_id = "7";
    // The end is in milliseconds while ServerTime is in seconds. The LL keeps the sum and the
    // product in 64 bits: 1766462400 + 93600, times 1000, is far beyond 32 bits.
    black->end_time = (MainAccountData::Instance()->ServerTime() + 26LL * 3600) * 1000;
    info->black.push_back(black);
    auto room = Create<RoomData>();
    HomeController::GetInstance()->JumpToRefreshScene(room, 0, {}, false,
                                                      Create<CustomScenesData>(), info);
    Run(0.1);
    auto notice = At("UGUI/UILayerGuide/Custom");
    std::string texts;
    for (const auto& label : notice->GetAllBelow<engine::Label>())
        texts += label->Text();
    EXPECT_TRUE(texts.contains("You can come back in 26 h 0 min")) << texts;
    // The button's label comes last in the notice, so nothing may follow its "OK".
    EXPECT_TRUE(texts.ends_with("OK")) << texts;
    // The refusal comes before the room is taken over, so the hub must not believe that the user
    // is in one.
    EXPECT_FALSE(HomeController::GetInstance()->roomData);
}

TEST_F(HubPagesTest, NobodyWaitsTwiceForAMicrophone) {
    auto info = [](int id, int power) {
        auto made = Create<MaiXuInfo>();
        made->id = id;
        made->power = power;
        return made;
    };
    MaiXuInfoMgr queue;
    // The id 3 comes twice within one call. It keeps its place and the power 1 of its first entry;
    // the 9 is dropped.
    queue.AddOrUpdateInfo({info(3, 1), info(5, 2), info(3, 9)});
    EXPECT_EQ(queue.TotalItemCount(), 2);
    EXPECT_EQ(queue.FindInfoById(3)->power, 1);
    // Two entries have the indexes 0 and 1, so 2 is past the end and finds nothing.
    EXPECT_FALSE(queue.FindInfoByIndex(2));
    // Nobody has the id 4, and removing it changes nothing. Once 3 is gone, 5 moves up to the
    // front.
    queue.RemoveInfo(4);
    queue.RemoveInfo(3);
    EXPECT_EQ(queue.FindInfoByIndex(0)->id, 5);

    Make(EnumUIController::UIPartyHouseCtr);
    // The queue has to be in the model before the page opens, because the page shows what it finds
    // there.
    UIPartyHouseCtr::Model()->infoMgr = queue;
    Send(GameCustomEvent::OPEN_PARTYHOUSE_VIEW);
    EXPECT_EQ(TextAt("Id"), "5");
    UIPartyHouseCtr::Model()->infoMgr.RemoveInfos();
    // Changing the model alone doesn't redraw the list; this event does.
    Watcher::Dispatch(PartyHouseUI::RefeshAllPlayer);
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("Nobody"));
}

TEST_F(HubPagesTest, APartyIsntTakenForThePlaceWhereItIs) {
    Make(EnumUIController::CollectionSceneController);
    // All three rooms lie in scene 5. Those with the same name count as one place, while
    // "Pancakes" is a party with a name of its own and keeps its entry.
    answers = {R"({"code": "0", "scene_list": {"list": [
        {"scene_id": "5", "room_id": "3", "room_name": "Pancakes"},
        {"scene_id": "5", "room_id": "2", "room_name": "Garden"},
        {"scene_id": "5", "room_id": "1", "room_name": "Garden"}]}})"};
    Send(GameCustomEvent::ON_COLLECTIONSCENE_OPEN);
    AwaitQuestions(1);
    std::multiset<std::string> names;
    for (const auto& label : Node::FindBehaviours<engine::Label>())
        if (label->ThisNode().Name() == "Name")
            names.insert(label->Text());
    // A multiset keeps doubles, so a second "Garden" would make the comparison fail.
    EXPECT_EQ(names, (std::multiset<std::string>{"Garden", "Pancakes"}));
}
