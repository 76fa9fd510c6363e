// Parties and strangers, at the local server: what one taps leads somewhere, and always ends.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "config/AppSettings.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "hub/HomeController.h"
#include "hub/match/UISoulSettleMentCtr.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "player/others/Ai.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "social/friends/MakingFriendProxy.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/HiddenPages.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// Each test gets its own local server and an account signed in there before its body starts. Pages
// are opened by broadcast events and worked by clicks and taps. What came of it is read back from
// the node tree, the notice on screen and the room held by HomeController. Answers arrive later,
// so a test waits with Await until the state it needs is there, and checks at once only what must
// hold without an answer.
class PartyTest : public NetworkTest {
protected:
    PartyTest() {
        for (auto [id, name] :
             {std::pair(EnumUIController::UIPartyNewCtr, "UIPartyNewCtr"),
              std::pair(EnumUIController::UICreatePartyCtr, "UICreatePartyCtr"),
              std::pair(EnumUIController::UISoulMatchCtr, "UISoulMatchCtr"),
              std::pair(EnumUIController::UISoulSettleMentCtr, "UISoulSettleMentCtr"),
              std::pair(EnumUIController::HomeController, "HomeController"),
              std::pair(EnumUIController::SceneDetailsController, "SceneDetailsController"),
              std::pair(EnumUIController::RefreshSceneController, "RefreshSceneController")})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
        Emvc::Inst()->ModelMgr()->RegistAndInit(EnumGameModel::UISoulSettleMentModel,
                                                "UISoulSettleMentModel");
        AllowErrors("code:7");        // the server refuses some of this
        AllowErrors("AniController"); // it is enough that the way into a room begins
        // The account is reached through a static and would outlive a test, so it is emptied
        // before this one signs in.
        MainAccountData::Instance() = nullptr;
        // Must be set before MainLogin, so that the sign-in starts from the local server's launch
        // config.
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody";
        // The inner callback writes to this local by reference, so the constructor may not return
        // before Await has seen it turn true. Login is started only from MainLogin's own callback,
        // never beside it.
        bool isIn = false;
        SignIn::GetInstance()->MainLogin(
            [&] { SignIn::GetInstance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
    }
    static void Open(GameCustomEvent page) { Emvc::Inst()->EventBus()->Broadcast(page); }
    // Gives null if the page is not in the world or has no such node. Callers that go straight on
    // with -> rely on the page being open.
    static Ref<Node> In(std::string_view page, std::string_view name) {
        auto frame = Node::FindInWorld(page);
        return frame ? frame->FindDeep(name) : nullptr;
    }
    // A missing page counts as 0, the same as an empty list, so this can be polled while the page
    // is still opening or loading.
    static int Parties() {
        auto cards = In("PartyView", "Cards");
        return cards ? int(cards->Children().size()) : 0;
    }
    // Empty as long as no room is held, which is how the tests tell that nobody was taken
    // anywhere.
    static std::string Entered() {
        auto room = HomeController::GetInstance()->roomData;
        return room ? std::string(room->room_name) : "";
    }
    static std::string Toast() {
        auto toast = Node::FindBehaviour<UniversalHnit>();
        return toast ? toast->ThisNode().GetBelow<engine::Label>()->Text() : "";
    }
    // Presses the Button itself. The page, the node and its Button must all exist, since no null
    // is checked here.
    static void Click(std::string_view page, std::string_view name) {
        In(page, name)->Get<engine::Button>()->Click();
    }

    // A member, so it already runs when the constructor's body asks for its web address.
    LocalServer local;
};

} // namespace

TEST_F(PartyTest, AFailedListTakesATapAndTabsChangeIt) {
    // Each refusal is used up by one request. The first round of the loop meets the refused tabs,
    // and its tap on Again leads on to the refused rooms. The second tap gets both through.
    local.Make("room/roomPartyTabList", "refuse=7&times=1");
    local.Make("room/roomList", "refuse=7&times=1");
    Open(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    for (int i = 0; i < 2; ++i) { // the tabs, and then the rooms
        Await([] { return In("PartyView", "Failed")->IsActive(); });
        Click("PartyView", "Again");
    }
    Await([] { return Parties() == 5; });
    // Opening it twice may not fill the tabs twice: one template and five tabs make six children.
    Open(GameCustomEvent::OPEN_PARTY_NEW_VIEW); // the page is open already
    auto tabs = In("PartyView", "Tabs")->FindDeep("Content");
    ASSERT_EQ(tabs->Children().size(), 6u); // after their template
    // Child 0 is the template, so this is the third tab, which has a single party.
    Tap(tabs->Child(3));
    Await([] { return Parties() == 1; });
}

TEST_F(PartyTest, NoPageIsLeftOutAfterALateAnswer) {
    auto mia = Create<Guest>(local.Api(), "Mia");
    // With the five parties already at the server this makes 25, more than the 20 that are shown
    // at first. The rest must come from a second request.
    for (int i = 0; i < 20; ++i)
        mia->Ask("room/roomPartyCreate", {{"party_name", "Tea"}, {"scene_id", "moon-garden"}});
    Open(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    Await([] { return Parties() == 20; });
    auto tabs = In("PartyView", "Tabs")->FindDeep("Content");
    Tap(tabs->Child(3));
    Await([] { return Parties() == 1; });
    // Only the next request is slow, the one for the first tap below. Since the taps go 1, 3, 1,
    // its answer belongs to the very tab that is open when it arrives, so comparing tabs would not
    // be enough to tell that it is stale.
    local.Make("room/roomList", "delay=0.6&times=1");
    Tap(tabs->Child(1)); // the answer to this comes last
    Tap(tabs->Child(3));
    Tap(tabs->Child(1));
    Await([] { return Parties() == 20; });
    // The lambda fixes its deadline once, when it is made. One second outlasts the delay of 0.6,
    // so the stale answer has come before the list is scrolled.
    Await([late = Clock::SinceStart() + 1] { return Clock::SinceStart() > late; });
    local.Make("room/roomList", "refuse=7&times=1");
    auto list = In("PartyView", "List")->Get<engine::ScrollView>();
    // Scrolling to the end asks for the next rooms, and that request is refused. The 20 cards must
    // stay, and Again must ask for the same stretch: 20 + 5 = 25. Had the late answer been counted
    // as a page, the last five would be passed over.
    list->SetOffset({0, list->Room().y});
    Await([] { return In("PartyView", "Failed")->IsActive(); });
    EXPECT_EQ(Parties(), 20);
    Click("PartyView", "Again");
    Await([] { return Parties() == 25; });
}

TEST_F(PartyTest, WhoeverGoesOnStopsSearching) {
    auto mia = Create<Guest>(local.Api(), "Mia");
    mia->Enter("70001");
    Await([&] { return mia->isIn; });
    Open(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
    // This node is active just while a search is running, so it stands for the search in the
    // checks below.
    auto search = In("PartyView", "Any")->FindDeep("More");
    Click("PartyView", "Any");
    EXPECT_TRUE(search->IsActive());
    Click("PartyView", "Throw");
    EXPECT_FALSE(search->IsActive());
    Await([] { return Parties() == 5; });
    Click("PartyView", "Any");
    // Cards are found by the text of their label, so the order of the list does not matter.
    for (const auto& card : In("PartyView", "Cards")->Children())
        if (card->FindDeep("Name")->Get<engine::Label>()->Text() == "Golden hour")
            card->Get<engine::Button>()->Click();
    EXPECT_FALSE(search->IsActive()) << "they are asked about VIP";
    HintBillboard::TakeBack();
    // The delay keeps the answer back until Throw has been clicked. The wait of one second then
    // makes sure it has come, so an empty room name means it was dropped and not merely late.
    local.Make("room/roomPartyRandNew", "delay=0.3&times=1");
    Click("PartyView", "Dance");
    Click("PartyView", "Throw");
    Await([late = Clock::SinceStart() + 1] { return Clock::SinceStart() > late; });
    EXPECT_EQ(Entered(), "") << "they fill in the form";
    // This time the match page is opened during the delay. The room is entered all the same, and
    // then all three pages must go, including the form left open by Throw.
    local.Make("room/roomPartyRandNew", "delay=0.3&times=1");
    Click("PartyView", "Dance");
    Click("PartyView", "btn_SoulMatch");
    ASSERT_TRUE(Node::FindInWorld("SoulMatch"));
    Await([] { return Entered() == "Kitchen disco"; });
    for (const char* page : {"PartyView", "CreatePartyView", "SoulMatch"})
        Await([=] { return !Node::FindInWorld(page); });
}

TEST_F(PartyTest, OnesOwnOpensOrSaysWhyNot) {
    Open(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    auto places = [] { return In("CreatePartyView", "Cards"); };
    // More than two children means the template and at least two places. The cases below reach up
    // to child 3.
    Await([&] { return places()->Children().size() > 2; });
    const char* const page = "CreatePartyView";
    // Go checks the place first, then the price, then the name, and shows a notice for the first
    // that fails. Nothing is sent to the server until all three pass.
    Click(page, "Go");
    EXPECT_EQ(Toast(), "Choose a place first");
    Click(page, "obj_sceneItem(Clone)");
    Click(page, "Go");
    EXPECT_EQ(Toast(), "Your party needs a name");
    auto& purse = *MainAccountData::Instance()->userBase;
    struct {
        int place, coins, diamonds; // places that cost 200 coins, and 30 diamonds
        bool isEnough;
    } cases[] = {{1, 200, 0, true}, {1, 199, 999, false}, {2, 0, 30, true}, {2, 999, 29, false}};
    // The name is still empty, so a place that can be paid for gets as far as the notice about the
    // name, and any other text means the price stopped it. Each price is tried at its edge: 200
    // coins pass and 199 do not, even beside 999 diamonds, as one currency never pays for the
    // other.
    for (const auto& c : cases) {
        purse.jb = c.coins;
        purse.zs = c.diamonds;
        places()->Child(c.place + 1)->Get<engine::Button>()->Click(); // after their template
        Click(page, "Go");
        EXPECT_EQ(Toast() == "Your party needs a name", c.isEnough) << c.coins << " " << c.diamonds;
    }
    // Child 1 is place 0, neither of the two priced above. The purse still holds the 999 coins and
    // 29 diamonds of the last case.
    places()->Child(1)->Get<engine::Button>()->Click();
    auto name = In(page, "Name")->Get<engine::InputField>();
    name->SetText("Pancakes");
    // After a refusal the form must be as it was: the button free again, the name kept, and
    // nothing added to the history, which takes a name only once its party exists.
    local.Make("room/roomPartyCreate", "refuse=7&times=1");
    Click(page, "Go");
    EXPECT_TRUE(In(page, "Go")->Get<engine::Button>()->IsBusy());
    Await([&] { return !In(page, "Go")->Get<engine::Button>()->IsBusy(); });
    EXPECT_EQ(name->Text(), "Pancakes");
    EXPECT_EQ(GameTool::GetString("CreateHistroy"), "");
    EXPECT_FALSE(In(page, "Earlier")->IsActive());
    Click(page, "Go");
    Await([] { return Entered() == "Pancakes"; });
    EXPECT_FALSE(Node::FindInWorld(page));

    Open(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    // The history now holds the one name that succeeded. Clicking its chip puts it into the field.
    Click(page, "Earlier");
    EXPECT_TRUE(In(page, "HistroyName(Clone)")->Find("Label")->IsActive());
    Click(page, "HistroyName(Clone)");
    EXPECT_EQ(In(page, "Name")->Get<engine::InputField>()->Text(), "Pancakes");

    // The page has to be gone before the history is rewritten, so that the next opening reads the
    // new text.
    Open(GameCustomEvent::ClOSE_CREATE_PARTY_VIEW);
    Await([&] { return !Node::FindInWorld(page); });
    // Split at the commas, trimmed and rid of repeats, this gives two chips: "Tea" and "cake".
    GameTool::SetString("CreateHistroy", "Tea, cake,cake");
    Open(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    std::vector<std::string> names;
    // The chips share their parent with the template, which is switched off and so not counted.
    for (const auto& chip : In(page, "HistroyName")->Parent()->Children())
        if (chip->IsSwitchedOn())
            names.push_back(chip->Find("Label")->Get<engine::Label>()->Text());
    EXPECT_EQ(names, (std::vector<std::string>{"Tea", "cake"}));
}

TEST_F(PartyTest, WhoFollowsAFriendMeanwhileIsOfferedNoSecondParty) {
    Open(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    const char* const page = "CreatePartyView";
    Await([&] { return In(page, "Cards")->Children().size() > 2; });
    Click(page, "obj_sceneItem(Clone)");
    In(page, "Name")->Get<engine::InputField>()->SetText("Pancakes");
    Click(page, "Go");
    // Nothing is awaited between Go and this call, so the party is created while the player is
    // already on the way elsewhere. They are told about it but not taken into it.
    RoomDoors::TurnPage(); // called to their team's room
    Await([] { return Toast() == "Your party is on. You find it among the parties"; });
    Await([&] { return !Node::FindInWorld(page); });
    EXPECT_EQ(Entered(), "");
}

TEST_F(PartyTest, AMatchEndsInARoomOrWithANotice) {
    // Short and few tries let the page give up well within the 3 seconds allowed below.
    MainAccountData::Instance()->party_rand_each_time = 0.1f;
    MainAccountData::Instance()->party_rand_max_times = 3;
    Open(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    ASSERT_TRUE(Node::FindInWorld("SoulMatch"));
    Await([] { return !Node::FindInWorld("SoulMatch"); }, 3);
    EXPECT_TRUE(Toast().contains("Nobody is home")) << Toast();

    local.Make("room/roomPartyRandOne", "refuse=7"); // refused at each try
    Open(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    Await([] { return !Node::FindInWorld("SoulMatch"); }, 3);
    EXPECT_EQ(Entered(), "");

    // Whoever were asked whether to try again would be matched after the page has gone.
    AllowErrors("roomPartyRandOne");
    local.Make("room/roomPartyRandOne", "break=1");
    Open(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    Await([] { return !Node::FindInWorld("SoulMatch"); }, 3);
    EXPECT_TRUE(Toast().contains("No connection")) << Toast();
    // The broken connection was set without a number of times, so it must be lifted before Mia
    // asks at the same address.
    local.Make("room/roomPartyRandOne", "");

    auto mia = Create<Guest>(local.Api(), "Mia");
    std::string hers;
    // Asks on Mia's behalf and keeps the room's id. It stays empty, and the result false, while
    // nobody has been found for her.
    auto look = [&] {
        hers = mia->Ask("room/roomPartyRandOne")["room_info"]["room_id"].AsText();
        return !hers.empty();
    };
    look(); // she may be the first or the second
    Open(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    // Joining a team while the match page is open has to end the search, and no room may be
    // entered afterwards.
    PlayMateManager::GetInstance()->EnterTeamJoinRequest(2, "", 1, "", "", "");
    Await([] { return !Node::FindInWorld("SoulMatch"); }, 3);
    EXPECT_EQ(Entered(), "") << "they have gone to a friend's team";
    Open(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    Await([] { return Entered() == "Two strangers"; }, 3);
    // If her first request already gave her a room, that id is kept. Otherwise she was the one
    // waiting, and asking again now yields the room made when the player came. Both must hold the
    // same id.
    EXPECT_TRUE(!hers.empty() || look());
    EXPECT_EQ(hers, std::string(HomeController::GetInstance()->roomData->room_id));
}

TEST_F(PartyTest, AMatchTakesOneOfFiveChances) {
    // The first round reads 5 and spends one chance, the second must read 4. The page is closed in
    // between so that it reads the number anew.
    for (const char* left : {"5", "4"}) {
        Open(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
        auto chances = In("PartyView", "btn_SoulMatch")->FindDeep("More")->Get<engine::Label>();
        Await([&] { return chances->Text().starts_with(left); });
        Open(GameCustomEvent::ClOSE_PARTY_NEW_VIEW);
        // Mia asks first, so somebody is waiting when the player's own request arrives. Failures
        // are ignored, so only a real answer sets hasMet.
        Create<Guest>(local.Api(), "Mia")->Ask("room/roomPartyRandOne");
        bool hasMet = false;
        SharedCall::Ask("room/roomPartyRandOne", {},
                        Callback<Json>([&](const Json&) { hasMet = true; }), &SharedCall::Ignore);
        Await([&] { return hasMet; });
    }
}

TEST_F(PartyTest, OnlyWhoHasMetSomebodyHearsOfIt) {
    // Plays a visit without the server: join, then leave. RoomJoinOK is what marks the player as
    // really inside, so leaving it out stands for a join that failed.
    auto stay = [](MSceneType type, bool wasInside) {
        auto room = Create<RoomData>();
        room->room_id = "70099";
        RoomSync::GetInstance()->RoomJoin(room, "moon-garden", type, false);
        if (wasInside)
            Watcher::Dispatch(MessageTypes::RoomJoinOK);
        RoomSync::GetInstance()->RoomLevel();
    };
    // True if the settlement page appears after a visit to a match room.
    auto comesBack = [=](bool wasInside) {
        stay(MSceneType::SoulMatch, wasInside);
        Open(GameCustomEvent::OPEN_SOULMATCH_SETTLEMENT_VIEW);
        return bool(Node::FindInWorld("SoulSettleMent"));
    };
    auto meet = [] { UISoulSettleMentCtr::Model()->InitDate("Lola", ""); };
    meet();
    // Somebody was met here, but the next visit is to an ordinary room. What is remembered must
    // not survive until the later match, in which nobody was met.
    stay(MSceneType::SoulMatch, true);
    stay(MSceneType::NOR, true); // called away by a friend
    EXPECT_FALSE(comesBack(true)) << "nobody was there this time";
    meet();
    EXPECT_FALSE(comesBack(false)); // the room was full
    meet();
    // The one case with both conditions: somebody was met, and the player was inside.
    EXPECT_TRUE(comesBack(true));
    EXPECT_TRUE(*LandScapeChange::isLandscape);
    HiddenPages somebody;
    // The settlement page lies on its side. Hiding it must turn the screen upright and showing it
    // must turn it back, or the pages beneath would be drawn sideways.
    somebody.Hide();
    EXPECT_FALSE(*LandScapeChange::isLandscape) << "all others stand";
    somebody.Show();
    EXPECT_TRUE(*LandScapeChange::isLandscape);
    HomeController::CloseOverHub(Emvc::Inst()->ViewMgr()->Shown());
    EXPECT_FALSE(*LandScapeChange::isLandscape);
}

TEST_F(PartyTest, AStrangerIsRatedOnce) {
    // Pushed directly, because the event opens this page only for those who have met somebody.
    brask::uikit::UIManager::Inst()->PushView(EnumUIView::UISoulSettleMentView);
    Click("SoulSettleMent", "GoodButton");
    const std::string thanks = Toast();
    EXPECT_NE(thanks, "");
    // The second tap must change nothing, so the notice from the first is still the one shown.
    Click("SoulSettleMent", "BadButton");
    EXPECT_EQ(Toast(), thanks);
}

TEST_F(PartyTest, AnInvitationSaysWhetherItArrived) {
    for (auto [id, name] :
         {std::pair(EnumUIController::InviteFriendControl, "InviteFriendControl"),
          std::pair(EnumUIController::CommonChatSystemController, "CommonChatSystemController")})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
    auto mia = Create<Guest>(local.Api(), "Mia");
    mia->Enter("moon-garden");
    Await([&] { return mia->isIn; });
    // They follow each other, so Mia stands in both lists and can be looked for in either.
    bool follows = false;
    SharedCall::Ask("circle/friendFollow", {{"user_id_f", mia->id}},
                    Callback<Json>([&](const Json&) { follows = true; }), &SharedCall::Ignore);
    Await([&] { return follows; });
    mia->Ask("circle/friendFollow", {{"user_id_f", OwnId()}});
    // Puts the player into Mia's room without joining it. Both ids are set, as for somebody who is
    // already inside.
    RoomSync::GetInstance()->curroomid = RoomSync::GetInstance()->sceneId = "moon-garden";

    const char* const page = "InviteFriendForm";
    // Each is refused once. The list then offers a row to tap for another try, and the invitation
    // leaves its button in place so that it can be sent again.
    local.Make("circle/friendFollowList", "refuse=7&times=1");
    local.Make("room/roomFriendInvite", "refuse=7&times=1");
    Open(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
    Await([] { return bool(Node::FindInWorld("Failed")); });
    Tap("Failed");
    // Ends on the followed ones, so the invitation below is sent from that list.
    for (const char* list : {"FanBtn", "FollowBtn"}) {
        Tap(list);
        Await([] { return bool(Node::FindInWorld("Invite")); });
    }
    Tap("Invite");
    Await([] { return !Toast().empty(); });
    EXPECT_FALSE(Node::FindInWorld("Invited"));
    Tap("Invite");
    Await([] { return bool(Node::FindInWorld("Invited")); });
    EXPECT_EQ(Toast(), "Done");
    Tap("FanBtn");
    EXPECT_TRUE(Node::FindInWorld("Invited")) << "the other list asks her again";
    Tap("FollowBtn");
    // The bare node made next has no animator, and the error this logs is expected. It has to be
    // announced before Ai is added.
    ExpectError("没有animator");
    auto avatar = Create<Node>("Mia")->Add<Ai>();
    avatar->AiUserId = mia->id;
    auto user = Create<Protos::RoomUserInfo>();
    user->UserInfo.Make().UserId = mia->id;
    auto& here = RoomSync::GetInstance()->ListRoomUserInfo;
    // The user list must name her before the message goes out, so that both agree that she is
    // here. Then she can be neither invited nor shown as invited.
    here.push_back(user);
    Watcher::Dispatch(MessageTypes::AiCreatSure, avatar); // her avatar has come
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("Invited"));
    EXPECT_FALSE(Node::FindInWorld("Invite"));
    // Cleared before the message, so that she is no longer found in the room when it is handled.
    // Her earlier invitation must be forgotten too, or the button would not return.
    here.clear();
    Watcher::Dispatch(MessageTypes::RoomLeave, mia->id);
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("Invite")) << "nobody can ask her back";

    Tap("FanBtn");
    // Compares whole label texts anywhere below the list of fans.
    auto isAsked = [&](const std::string& name) {
        auto names = In(page, "Fans")->GetAllBelow<engine::Label>();
        return std::ranges::any_of(names, [&](auto& label) { return label->Text() == name; });
    };
    EXPECT_FALSE(isAsked("Ben"));
    auto ben = Create<Guest>(local.Api(), "Ben");
    ben->Ask("circle/friendFollow", {{"user_id_f", OwnId()}});
    // Sent by hand in place of the news of a new follower. The open list must take him in without
    // being tapped again.
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string(ben->id));
    Await([&] { return isAsked("Ben"); });
    Tap("closeBtn");
    EXPECT_FALSE(Node::FindInWorld(page));
}
