// The user's team, as the server tells of it: whatever it says and when, the user ends up in one team or in none.
#include "account/channel/UIChangeAccountControl.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/TextChatScrollList.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "hub/doors/JumpSceneComponent.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMateSceneController.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/UIPlayMate.h"
#include "hub/team/UIPlayMate_Bottom.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "proto/chat.pb.h"
#include "proto/records/RoomData.h"
#include "proto/team.pb.h"
#include "social/friends/MakingFriendProxy.h"
#include "tasks/panel/TaskWays.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/HiddenPages.h"
#include "ui/widgets/BackKey.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using Network::Opcode;

namespace {

// Plays the server's part by hand. Tell and its wrappers push messages down the link, Asked reads
// what the client sent back, and Members reads what PlayMateManager holds as the team; the lists
// come over HTTP from local instead. Nearly throughout, 7001 is the user.
class TeamTest : public NetworkTest {
protected:
    TeamTest() {
        for (auto [id, name] :
             {std::pair(EnumUIController::PlayMateController, "PlayMateController"),
              std::pair(EnumUIController::PlayMateIconController, "PlayMateIconController"),
              std::pair(EnumUIController::PlayMatePopController, "PlayMatePopController"),
              std::pair(EnumUIController::PlayMateSceneController, "PlayMateSceneController"),
              std::pair(EnumUIController::PlayMateFriendController, "PlayMateFriendController")})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
        *PROTOCOLS::URL = local.Api();
        MainAccountData::Instance()->token = Create<Guest>(local.Api(), "Anna")->token;
        MainAccountData::Instance()->userBase->avatar = nullptr; // some have none
        Connect();
    }

    void Tell(Opcode id, const Protos::Message& message) {
        // The wait lets the client handle the message before the next line looks. A test that
        // wants two messages in one frame calls server->SendAll itself for the first.
        server->SendAll({id, message});
        Run(0.1);
    }
    // An answer; without a result, all is well.
    template <class M>
    void Answer(Opcode id, M response, const std::string& refusal = "") {
        // An empty refusal counts as success, so a refusal without words can't be made here. The
        // response is a copy: a test can refuse with a message and later send the same object as
        // accepted.
        if (!refusal.empty()) {
            response.Result.Make().Code = 1;
            response.Result->Msg = refusal;
        }
        Tell(id, response);
    }
    void BeIn(std::uint64_t id, const std::vector<std::string>& users) {
        // This is the server's answer to a join, sent whether or not the client has asked. The
        // first of the users leads, so the list must not be empty.
        Protos::TeamJoinResponse response;
        response.TeamInfo.Make().TeamId = id;
        response.TeamInfo->Master = users[0];
        for (const auto& user : users)
            response.TeamInfo->Users.emplace_back().UserId = user;
        Answer(Opcode::TeamJoinResponse, response);
    }
    void HearLeave(const std::string& userId, const std::string& master) {
        Protos::TeamLeavePush push;
        push.UserId = userId;
        push.Master = master;
        Tell(Opcode::TeamLeavePush, push);
    }
    void AcceptLeave(const std::string& userId) {
        Protos::TeamLeaveResponse response;
        response.UserId = userId;
        Answer(Opcode::TeamLeaveResponse, response);
    }

    // What the user's client has asked the server since the last time.
    std::string Asked() {
        // Gives requests time to arrive. The exchange below then empties the list, so a second
        // call tells just what came after the first. Kinds of request not named below are skipped:
        // an empty result means none of these six, not silence on the link.
        Run(0.1);
        std::string asked;
        for (const auto& info : std::exchange(server->received, {}))
            if (Opcode(info.Opcode) == Opcode::TeamJoinRequest)
                asked += Format("join {0} ", Protos::TeamJoinRequest::Parse(info.Message)->TeamId);
            else if (Opcode(info.Opcode) == Opcode::TeamLeaveRequest)
                asked += "leave " + Protos::TeamLeaveRequest::Parse(info.Message)->UserId + " ";
            else if (Opcode(info.Opcode) == Opcode::TeamBackRequest)
                asked += "back ";
            else if (Opcode(info.Opcode) == Opcode::TeamSwitchSceneRequest)
                asked += "to " + Protos::TeamSwitchSceneRequest::Parse(info.Message)->RoomId + " ";
            else if (Opcode(info.Opcode) == Opcode::Team2RoomRequest)
                asked += "go ";
            else if (Opcode(info.Opcode) == Opcode::TeamTransferMasterRequest)
                asked += "follow " +
                         Protos::TeamTransferMasterRequest::Parse(info.Message)->Master + " ";
        return asked;
    }
    // "1001* 7001": who leads has a star.
    std::string Members() const {
        // In the order in which the manager keeps them, with a space after each, the last one
        // included; without a team the result is empty.
        std::string members;
        if (auto team = teams->GetTeamInfo())
            for (const auto& user : team->Users)
                members += user.UserId + (user.UserId == team->Master ? "* " : " ");
        return members;
    }
    static bool IsOpen(const char* page) { return bool(Node::FindInWorld(page)); }
    static void Open(GameCustomEvent page) {
        Emvc::Inst()->EventBus()->Broadcast(page);
        World::Run(0.1);
    }

    LocalServer local; // has the lists
    Ref<PlayMateManager> teams = PlayMateManager::GetInstance();
};

} // namespace

TEST_F(TeamTest, AnInvitationIsFollowedOnceTheOldTeamIsLeft) {
    BeIn(1, {"7001"});
    EXPECT_TRUE(IsOpen("UIplaymate"));
    teams->EnterTeamJoinRequest(1, "", 1, "", "", "");
    EXPECT_EQ(Asked(), "") << "the user is there already";
    Tap("SureBtn");

    // Alone in team 1, the user isn't asked. The join has to wait until the server has answered
    // the leave.
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    EXPECT_EQ(Asked(), "leave 7001 ");
    teams->TeamLeaveRequest("1001"); // told that they are sent away, before the answer
    // Somebody else's leave is confirmed while the user's own is still open. Of the two answers
    // just one join may come.
    AcceptLeave("1001");
    AcceptLeave("7001");
    EXPECT_EQ(Asked(), "leave 1001 join 2 ");
    // Nobody was left behind in team 1, so after this refusal there is no way back to take: the
    // next Asked finds no join.
    Answer(Opcode::TeamJoinResponse, Protos::TeamJoinResponse(), "This team is full");
    EXPECT_EQ(TextAt("PublicPlane(Clone)"), "This team is full");
    EXPECT_EQ(Members(), "");
    Tap("SureBtn");
    EXPECT_FALSE(IsOpen("UIplaymate"));

    BeIn(3, {"1001", "7001"});
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    EXPECT_EQ(Asked(), "") << "others are asked about";
    Tap("CloseBtn");
    EXPECT_EQ(Asked(), "");
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    Tap("OkBtn");
    EXPECT_EQ(Asked(), "leave 7001 ");
}

TEST_F(TeamTest, AFullTeamDoesntCostTheOldOne) {
    BeIn(1, {"1001", "7001"});
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    Tap("OkBtn");
    AcceptLeave("7001");
    EXPECT_EQ(Asked(), "leave 7001 join 2 ");
    // The user gave up a team with others in it, so the client asks to return to team 1 by itself.
    Answer(Opcode::TeamJoinResponse, Protos::TeamJoinResponse(), "This team is full");
    EXPECT_EQ(Asked(), "join 1 ");
    BeIn(1, {"1001", "7001"});
    Tap("SureBtn");
    EXPECT_TRUE(IsOpen("UIplaymate"));
    // A second refusal, with no invitation open. The old team must be forgotten once it is
    // rejoined, or the client would ask for it again.
    Answer(Opcode::TeamJoinResponse, Protos::TeamJoinResponse(), "This team is full");
    EXPECT_EQ(Asked(), "") << "of an invitation into another one";
}

// The user has tapped two cards on a slow link. The server has them in the first team.
TEST_F(TeamTest, ARefusalLeavesTheTeamOfAnEarlierInvitation) {
    // Without a team there is nothing to leave, so both joins go out at once. The refusal below
    // names no team; it must not wipe out the one that the first answer brought.
    teams->EnterTeamJoinRequest(1, "", 1, "", "", "");
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    EXPECT_EQ(Asked(), "join 1 join 2 ");
    BeIn(1, {"1001", "7001"});
    Answer(Opcode::TeamJoinResponse, Protos::TeamJoinResponse(), "This team is full");
    EXPECT_EQ(Members(), "1001* 7001 ");
    EXPECT_TRUE(IsOpen("UIplaymate"));

    // Built by hand, since Answer takes an empty refusal for success. The general sentence has to
    // fill in for the missing reason.
    Protos::TeamSwitchSceneResponse stays;
    stays.Result.Make().Code = 1; // the server gives no reason
    Tell(Opcode::TeamSwitchSceneResponse, stays);
    EXPECT_EQ(TextAt("PublicPlane(Clone)"), "That didn't work");
}

// The old team may have ended meanwhile.
TEST_F(TeamTest, WhoIsOutOfTheOldTeamAlreadyCanJoinAnother) {
    BeIn(1, {"7001"});
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    Protos::TeamLeaveResponse none;
    none.UserId = "7001";
    // A refused leave that concerns the user themselves still means that they are out, so the join
    // follows and no notice gets in the way.
    Answer(Opcode::TeamLeaveResponse, none, "Not in this team");
    EXPECT_EQ(Asked(), "leave 7001 join 2 ");
    EXPECT_FALSE(IsOpen("PublicPlane(Clone)"));
}

// The same goes for two wishes, when the second one replaces the first before its answer.
TEST_F(TeamTest, OfARefusedWishTheServerTellsHowThingsAre) {
    BeIn(1, {"7001", "1001", "1002"});
    Protos::TeamBackResponse truth;
    truth.TeamInfo = *teams->GetTeamInfo();
    truth.TeamInfo->Nickname = "lake";
    // Both wishes go out before either is answered. The server grants lake and refuses gone, but
    // by then the later wish has replaced the first; so the client asks with back and takes over
    // what the server holds.
    for (const char* place : {"lake", "gone"})
        teams->TeamSwitchSceneRequest(place, 1, place, place, "");
    for (const char* refusal : {"", "This room is gone"})
        Answer(Opcode::TeamSwitchSceneResponse, Protos::TeamSwitchSceneResponse(), refusal);
    EXPECT_EQ(Asked(), "to lake to gone back ");
    Answer(Opcode::TeamBackResponse, truth);
    EXPECT_EQ(teams->GetTeamInfo()->Nickname, "lake");

    truth.TeamInfo->Master = "1001"; // somebody else leads since, which the user hasn't heard of
    // A refused change of leader is settled in the same way: the star goes to 1001, as the server
    // says, neither staying with 7001 nor going to 1002.
    teams->TeamTransferMasterRequest("1002");
    Answer(Opcode::TeamTransferMasterResponse, Protos::TeamTransferMasterResponse(),
           "Only who leads the team can do that");
    EXPECT_EQ(Asked(), "follow 1002 back ");
    Answer(Opcode::TeamBackResponse, truth);
    EXPECT_EQ(Members(), "7001 1001* 1002 ");
}

// Whatever the user was waiting for as the link broke.
TEST_F(TeamTest, AfterALostLinkTheUserSeesHowThingsAreAndChoosesAgain) {
    Protos::TeamBackResponse back;
    auto loseLink = [&](const char* refusal) {
        // Takes the wish itself off the list, so that what follows shows just what the reconnect
        // causes: one back, and nothing after its answer, even though a wish was open.
        Asked();
        Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
        EXPECT_EQ(Asked(), "back ");
        Answer(Opcode::TeamBackResponse, back, refusal);
        EXPECT_EQ(Asked(), "") << "nothing is done twice";
    };
    teams->CreateTeamJoinRequest();
    loseLink("You are in no team");
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    loseLink("You are in no team");
    EXPECT_FALSE(IsOpen("UIplaymate"));

    back.TeamInfo.Make().TeamId = 2; // the wish did arrive
    back.TeamInfo->Master = "7001";
    for (const char* member : {"7001", "1001"})
        back.TeamInfo->Users.emplace_back().UserId = member;
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    loseLink("");
    EXPECT_EQ(Members(), "7001* 1001 ");
    EXPECT_TRUE(IsOpen("UIplaymate"));

    // Both wishes are open when the link breaks. The server's team has no Nickname, so lake must
    // not survive in what the client holds.
    teams->TeamSwitchSceneRequest("lake", 1, "lake", "lake", "");
    teams->Team2RoomRequest();
    loseLink("");
    EXPECT_EQ(teams->GetTeamInfo()->Nickname, "");
}

TEST_F(TeamTest, AHiddenPageStaysHiddenWhenTheLinkIsBack) {
    BeIn(1, {"7001"});
    Watcher::Dispatch(PlayMateType::PM_CLOSE, false);
    Protos::TeamBackResponse back;
    back.TeamInfo.Make().TeamId = 1;
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    // The same answer comes twice. After a reconnect it must leave the page hidden; after
    // CreateTeamJoinRequest, a wish of the user, it opens the page.
    Answer(Opcode::TeamBackResponse, back);
    EXPECT_FALSE(IsOpen("UIplaymate"));
    teams->CreateTeamJoinRequest();
    Answer(Opcode::TeamBackResponse, back);
    EXPECT_TRUE(IsOpen("UIplaymate"));
}

// The old question isn't about the new team, whatever it was about.
TEST_F(TeamTest, AnOldQuestionLeavesTheNewTeamAlone) {
    BeIn(1, {"7001", "1001"});
    // Brings up the question, as 1001 is in team 1 too. Before it is answered the user is sent
    // away and lands in team 2, so OkBtn must send no leave.
    Tap("closeBtn");
    EXPECT_TRUE(IsOpen("PublicPlane(Clone)"));
    HearLeave("7001", "1001"); // sent away meanwhile
    BeIn(2, {"7001", "1002"});
    Tap("OkBtn");
    EXPECT_EQ(Asked(), "");
    EXPECT_TRUE(IsOpen("UIplaymate"));
    Tap("SureBtn"); // closes the notice, which waited
    EXPECT_TRUE(IsOpen("UIplaymate"));
    EXPECT_FALSE(IsOpen("PublicPlane(Clone)"));
}

TEST_F(TeamTest, KnowsWhoIsThere) {
    BeIn(1, {"1001", "7001"});
    Protos::TeamJoinPush comes;
    comes.UserInfo.Make().UserId = "1002";
    server->SendAll({Opcode::TeamJoinPush, comes}); // twice in one frame
    Tell(Opcode::TeamJoinPush, comes);
    EXPECT_EQ(Members(), "1001* 7001 1002 ");
    // Though the push names 1002 as leader, it is about somebody who isn't in the list, so neither
    // the members nor the star may change.
    HearLeave("1009", "1002");
    EXPECT_EQ(Members(), "1001* 7001 1002 ") << "a stranger left";
    EXPECT_FALSE(teams->GetIsMaster());
    HearLeave("1001", "7001");
    EXPECT_EQ(Members(), "7001* 1002 ");
    EXPECT_EQ(TextAt("PlayNowBtn"), "Go together") << "the user leads now";
}

TEST_F(TeamTest, WhoIsSentAwaySeesNothingOfTheTeamAnyMore) {
    for (auto [opens, page] :
         {std::pair(GameCustomEvent::OPEN_PlayMateFriend_VIEW, "UIPlayMateFriend"),
          std::pair(GameCustomEvent::OPEN_PlayMateScene_VIEW, "UIPlayMateScene")}) {
        BeIn(1, {"1001", "7001"});
        Open(opens);
        EXPECT_TRUE(IsOpen(page));
        HearLeave("7001", "1001");
        Tap("SureBtn");
        EXPECT_FALSE(IsOpen(page) || IsOpen("UIplaymate"));
    }
}

TEST_F(TeamTest, WhoSignsOutLeavesIt) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIChangeAccountControl,
                                                 "UIChangeAccountControl");
    const std::string user = OwnId();
    BeIn(7001, {"7001", user});
    Asked();
    UIChangeAccountControl::Inst()->Logout();
    EXPECT_EQ(Asked(), "leave " + user + " ") << "the others would wait for them";
}

TEST_F(TeamTest, AMembersMenuKnowsWhatHappensMeanwhile) {
    BeIn(1, {"1001", "7001", "1002"});
    // Opens the menu of 1002. With 1001 gone, 1002 moves up from the third place to the second
    // while the menu is open.
    Tap("slot3");
    HearLeave("1001", "7001"); // who leads now
    auto height = [] { return At("UIPlayMateIcon")->FindDeep("Pop")->Position().y; };
    const float besideThem = height();
    // The menu must hold on to the person, not to the place: the transfer still names 1002.
    Tap("transferBtn");
    EXPECT_EQ(Asked(), "follow 1002 ");
    Tap("slot2");
    EXPECT_TRUE(IsOpen("UIPlayMateIcon"));
    // The menu has now been opened at the second place itself; the one that was open as 1002 moved
    // up must have stood within 20 of it.
    EXPECT_NEAR(height(), besideThem, 20) << "it stood beside whoever had moved up";
    HearLeave("1002", "7001");
    EXPECT_FALSE(IsOpen("UIPlayMateIcon"));

    BeIn(1, {"1001", "7001"});
    Tap("slot2");
    HearLeave("7001", "1001");
    Tap("SureBtn");
    EXPECT_FALSE(IsOpen("UIPlayMateIcon"));
}

TEST_F(TeamTest, ALostLinkShowsWhetherTheTeamIsStillThere) {
    BeIn(1, {"1001", "7001"});
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    EXPECT_EQ(Asked(), "back ");
    Answer(Opcode::TeamBackResponse, Protos::TeamBackResponse(), "You are in no team");
    EXPECT_FALSE(IsOpen("UIplaymate"));
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "You're no longer in the team");
    // The join goes out with no leave before it, which shows that the manager has let go of team
    // 1.
    teams->EnterTeamJoinRequest(2, "", 1, "", "", "");
    EXPECT_EQ(Asked(), "join 2 ");
}

TEST_F(TeamTest, WhoLeadsHandsItOnOrSendsSomebodyAway) {
    BeIn(12, {"7001", "1001"});
    EXPECT_EQ(teams->Invitation()->num, 2);
    EXPECT_GT(teams->Invitation()->numMax, 2);
    auto tapMember = [&](const char* then) {
        Asked();
        // Index 1 is the place of 1001; the user's own comes before it. The list of requests is
        // emptied first, so that the expectation after the call sees just what these taps caused.
        Tap(&Node::FindBehaviours<UIPlayMate_Center_FriendItem>()[1]->ThisNode());
        Tap(then);
    };
    tapMember("transferBtn");
    EXPECT_EQ(Asked(), "follow 1001 ");
    tapMember("removeBtn");
    EXPECT_EQ(Asked(), "") << "it asks first";
    Tap("OkBtn");
    EXPECT_EQ(Asked(), "leave 1001 ");
}

TEST_F(TeamTest, APhraseGoesToTheChatThatShows) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    BeIn(12, {"1001", "7001"});
    for (const auto& [tab, target] : {std::pair("pmBtn", "12"), std::pair("worldBtn", "0")}) {
        Tap(tab);
        Tap("kuaiJieBtn");
        server->received.clear();
        Tap("Let's dance");
        Run(0.1);
        // Other requests may travel meanwhile, so the chat's are picked out before counting.
        // ASSERT stops the test if there isn't exactly one, since element 0 is read right after.
        std::erase_if(server->received,
                      [](const auto& info) { return Opcode(info.Opcode) != Opcode::ChatRequest; });
        ASSERT_EQ(server->received.size(), 1u);
        auto sent = Protos::ChatRequest::Parse(server->received[0].Message);
        EXPECT_EQ(sent->Target, target);
        EXPECT_TRUE(sent->Content.contains("|Let's dance|")) << sent->Content;
        EXPECT_FALSE(IsOpen("ShortcutsShow"));
    }
}

TEST_F(TeamTest, WhatOnePicksFromClosesBeforeThePageAndWithIt) {
    BeIn(12, {"1001", "7001"});
    for (auto [button, list] : {std::pair("kuaiJieBtn", "ShortcutsShow"), {"Smile", "Emoji"}}) {
        Tap(button);
        Run(0.1);
        ASSERT_TRUE(IsOpen(list));
        BackKey::Button()->Click();
        Run(0.1);
        EXPECT_FALSE(IsOpen(list));
        EXPECT_TRUE(IsOpen("UIplaymate"));

        Tap(button);
        // A list that is open while the pages are hidden has to be closed by the time they return;
        // it must not pop up again over the page.
        HiddenPages elsewhere;
        elsewhere.Hide();
        Run(0.1);
        elsewhere.Show();
        EXPECT_TRUE(IsOpen("UIplaymate"));
        EXPECT_FALSE(IsOpen(list)) << "when it comes back";
    }
}

TEST_F(TeamTest, WhatATeamHasSaidStaysThere) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    BeIn(12, {"1001", "7001"});
    Tap("pmBtn");
    Tap("kuaiJieBtn");
    Tap("Let's dance");
    auto lines = Node::FindBehaviour<TextChatScrollList>();
    // Asks for the channel anew on every call and holds lines by reference, so it goes on working
    // when the page has been opened again and lines is set to the new list.
    auto last = [&] { return lines->LastMsg(lines->GetChannelId()); };
    EXPECT_TRUE(last().contains("Let's dance"));
    BeIn(13, {"7002", "1001"}); // the page has stayed open
    EXPECT_EQ(last(), "");

    BeIn(12, {"1001", "7001"});
    auto begun = [] {
        return Node::FindBehaviour<UIPlayMate_Bottom>()->ThisNode().GetBelow<engine::InputField>();
    };
    begun()->SetText("Only for us");
    Open(GameCustomEvent::CLOSE_PLAYMATE_VIEW); // closed for a room
    BeIn(12, {"1001", "7001"});
    // The page comes back on another tab than the team's, where the draft must not show; pmBtn
    // brings it back.
    EXPECT_EQ(begun()->Text(), "") << "here the world would read it";
    Tap("pmBtn");
    EXPECT_EQ(begun()->Text(), "Only for us");
    lines = Node::FindBehaviour<TextChatScrollList>();
    EXPECT_TRUE(last().contains("Let's dance"));
}

TEST_F(TeamTest, NobodyIsAskedIntoTheirOwnTeam) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    BeIn(12, {"1001", "7001"});
    Tap("RecruitBtn");
    Run(0.2);
    const auto card = Node::FindBehaviour<ChatInviteItem>();
    // Both lambdas read the same card each time. No second one is asked for, so it has to follow
    // the team's changes by itself: 2 members, then 1, then open to the user once they are out.
    auto canJoin = [&] { return card->ThisNode().FindDeep("btn_goto")->IsActive(); };
    auto count = [&] { return card->ThisNode().FindDeep("txt_num")->Get<engine::Label>()->Text(); };
    EXPECT_FALSE(canJoin());
    EXPECT_TRUE(count().contains("2")) << count();
    HearLeave("1001", "7001");
    EXPECT_TRUE(count().contains("1")) << count();
    HearLeave("7001", "1001"); // the user is sent away
    EXPECT_TRUE(canJoin());
}

TEST_F(TeamTest, TheWorldIsAskedOnceAndWhereTheUserSeesIt) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    BeIn(12, {"1001", "7001"});
    Tap("pmBtn");
    server->received.clear();
    Tap("RecruitBtn");
    Tap("RecruitBtn");
    Run(0.1);
    EXPECT_EQ(std::ranges::count_if(
                  server->received,
                  [](const auto& info) { return Opcode(info.Opcode) == Opcode::ChatRequest; }),
              1);
    auto lines = Node::FindBehaviour<TextChatScrollList>();
    // The card went to the world while the team's tab was open, so the page has to switch to where
    // the user can see it.
    EXPECT_EQ(lines->GetChannelId(), TextChatScrollList::WorldChannelId);
}

TEST_F(TeamTest, WhoComesBackIsReadyWhileThePageIsHidden) {
    BeIn(1, {"1001", "7001"});
    EXPECT_TRUE(TextAt("ReadyCount").starts_with("1/2")) << TextAt("ReadyCount");
    HiddenPages inARoom;
    inARoom.Hide();
    Protos::TeamBackPush push;
    push.UserInfo.Make().UserId = "1001";
    push.UserInfo->Nickname = "Juniper"; // a name that is new since the last room
    // Arrives while the page is hidden; the count and the new name must both be right once it
    // shows again.
    Tell(Opcode::TeamBackPush, push);
    inARoom.Show();
    EXPECT_TRUE(TextAt("ReadyCount").starts_with("2/2")) << TextAt("ReadyCount");
    auto places = Node::FindBehaviours<UIPlayMate_Center_FriendItem>();
    EXPECT_EQ(places.at(1)->ThisNode().GetBelow<engine::Label>()->Text(), "Juniper");
}

TEST_F(TeamTest, TravelsOnceHoweverOftenItIsTold) {
    for (auto [id, name] :
         {std::pair(EnumUIController::HomeController, "HomeController"),
          std::pair(EnumUIController::LoadController, "LoadController"),
          std::pair(EnumUIController::SceneDetailsController, "SceneDetailsController"),
          std::pair(EnumUIController::RefreshSceneController, "RefreshSceneController")})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
    AllowErrors("AniController"); // it is enough that the way there begins
    BeIn(1, {"1001", "7001"});
    int jumps = 0;
    // Kept as a variable so that Off can name the same callback. It writes to the local jumps, so
    // it has to be taken off before the test ends.
    Callback<> hear = [&] { ++jumps; };
    Watcher::On(MessageTypes::NewSend_SceneJump, hear);
    Protos::Team2RoomResultPush push;
    push.RoomId = "moon-garden";    // tells about it
    push.SceneId = "moon-garden-2"; // the room's copy where they meet
    server->SendAll({Opcode::Team2RoomResultPush, push});
    Tell(Opcode::Team2RoomResultPush, push);
    Await([&] { return jumps > 0; });
    // The first jump ends the wait above, so this goes on for another 0.3 seconds, in which a
    // second jump would show.
    Await([end = Clock::SinceStart() + 0.3] { return Clock::SinceStart() > end; });
    EXPECT_EQ(jumps, 1);
    EXPECT_FALSE(IsOpen("UIplaymate"));
    Watcher::Off(MessageTypes::NewSend_SceneJump, hear);
}

TEST_F(TeamTest, NeverCoversARoomThatOneHasChosenMeanwhile) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::HomeController,
                                                 "HomeController");
    // A chosen room counts from the moment roomData is set, loaded or not. The same join opens no
    // page now, and does once it is cleared.
    HomeController::GetInstance()->roomData = Create<RoomData>(); // still loading
    BeIn(1, {"7001"});
    EXPECT_FALSE(IsOpen("UIplaymate"));
    HomeController::GetInstance()->roomData = nullptr;
    BeIn(1, {"7001"});
    EXPECT_TRUE(IsOpen("UIplaymate"));
}

TEST_F(TeamTest, ADoorAsksAboutTheOthers) {
    auto door = Create<Node>("Door")->Add<JumpSceneComponent>();
    std::string leaves;
    // The flag tells whether the user leaves the team on going through: no without a team, yes
    // when alone in one. With others there the question decides, OkBtn for yes and CloseBtn for
    // no.
    Callback<Ref<JumpSceneComponent>, bool> hear = [&](const auto&, bool isLeaveTeam) {
        leaves += isLeaveTeam ? "yes " : "no ";
    };
    Watcher::On(MessageTypes::JumpScene, hear);
    door->Play();
    BeIn(1, {"7001"});
    door->Play();
    EXPECT_EQ(leaves, "no yes ") << "nobody is asked";
    BeIn(1, {"7001", "1001"});
    for (const char* answer : {"OkBtn", "CloseBtn"}) { // both go on
        door->Play();
        door->Play(); // the avatar stepped out of the door and in again
        Run(0.1);
        Tap(answer);
        // One tap has to clear the screen, so the second Play must not have stacked another
        // question.
        EXPECT_FALSE(IsOpen("PublicPlane(Clone)"));
    }
    EXPECT_EQ(leaves, "no yes yes no ");
    door->Play();
    Run(0.1);
    BackKey::Button()->Click();
    Run(0.1);
    EXPECT_FALSE(IsOpen("PublicPlane(Clone)"));
    EXPECT_EQ(leaves, "no yes yes no ") << "the key goes nowhere";
    door->Play();
    EXPECT_TRUE(IsOpen("PublicPlane(Clone)"));
    Watcher::Off(MessageTypes::JumpScene, hear);
}

TEST_F(TeamTest, ADoorThatIsAboutToOpenAsksNoMore) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::JumpInSceneCtr,
                                                 "JumpInSceneCtr");
    // The slow answer keeps the door in the middle of opening while it is played a second time.
    local.Make("room/roomData", "delay=2");
    BeIn(1, {"7001", "1001"});
    auto door = Create<Node>("Door")->Add<JumpSceneComponent>();
    door->data = Create<ObjComponentConfig::JumpSceneSaveData>();
    door->data->roomid = "moon-garden";
    door->Play();
    Run(0.1);
    Tap("CloseBtn");
    door->Play();
    EXPECT_FALSE(IsOpen("PublicPlane(Clone)"));
    // Ends the opening that was under way, after which the door asks as before.
    JumpInSceneCtr::GetInstance()->ResetJump();
    door->Play();
    EXPECT_TRUE(IsOpen("PublicPlane(Clone)"));
}

TEST_F(TeamTest, ATaskForATeamBringsOne) {
    TaskWays::Go("enterother|zudui");
    EXPECT_EQ(Asked(), "back ") << "to the one that the user may still be in";
    Protos::TeamBackResponse none;
    // The client goes on to a join, with 0 as the id, when the server has said that there is no
    // team to come back to.
    Answer(Opcode::TeamBackResponse, none, "There is none");
    EXPECT_EQ(Asked(), "join 0 ");
}

TEST_F(TeamTest, AListThatFailedTakesATapOrComesWhenItShowsAgain) {
    AllowErrors("code:7");
    // Two ways to a second try: a tap on the notice of failure, or going to another tab and back.
    const std::function<void()> ways[] = {[] { Tap("Failed"); },
                                          [] {
                                              Tap("RecentBtn");
                                              Tap("HotBtn");
                                          }};
    for (const auto& again : ways) {
        // Refuses once, so the retry gets the list. It is set anew in each round because the round
        // before used it up.
        local.Make("room/roomHotForTeam", "refuse=7&times=1");
        Open(GameCustomEvent::OPEN_PlayMateScene_VIEW);
        Await([] { return IsOpen("Failed"); });
        again();
        Await([] { return IsOpen("item(Clone)"); });
        Tap("Back");
        EXPECT_FALSE(IsOpen("UIPlayMateScene"));
    }
}

TEST_F(TeamTest, WhatIsSearchedCountsInTheOtherTabToo) {
    Open(GameCustomEvent::OPEN_PlayMateScene_VIEW);
    List<Shared<CollectSceneData>> rooms;
    for (const char* name : {"Moon garden", "Snow village"}) {
        rooms.push_back(Create<CollectSceneData>());
        rooms.back()->room_id = rooms.back()->scene_name = name;
    }
    PlayMateSceneController::GetInstance()
        ->mDataModel()
        ->PagesOf(PlayMateSceneOrigin::Recent)
        .Add(rooms, 2, &CollectSceneData::room_id);
    auto page = Node::FindInWorld("UIPlayMateScene");
    // Typed before the tab changes, with a capital and a trailing space, and it still has to find
    // Snow village: neither may count, and the words must carry over to the other tab.
    page->FindDeep("Search")->Get<engine::InputField>()->SetText("Village ");
    Tap("RecentBtn");
    auto list = page->FindDeep("Recent");
    EXPECT_EQ(list->GetBelow<engine::ListView>()->Count(), 1);
    EXPECT_EQ(list->FindDeep("item(Clone)")->FindDeep("Name")->Get<engine::Label>()->Text(),
              "Snow village");
}

TEST_F(TeamTest, OnlyFriendsSeeWhoIsThere) {
    LocalServer lively({"--residents", "yes"}); // these people are there all the time
    *PROTOCOLS::URL = lively.Api();
    MainAccountData::Instance()->token = Create<Guest>(lively.Api(), "Anna")->token;
    Open(GameCustomEvent::OPEN_PlayMateFriend_VIEW);
    Tap("RecommendBtn");
    // Waits for a row to be there; on an empty list the check for Online would pass without
    // proving anything.
    Await([] { return IsOpen("InviteBtn"); });
    EXPECT_FALSE(IsOpen("Online"));
}

TEST_F(TeamTest, WhoFollowsBackMeanwhileCanBeInvited) {
    auto anna = Create<Guest>(local.Api(), "Anna"), ben = Create<Guest>(local.Api(), "Ben");
    MainAccountData::Instance()->token = anna->token;
    anna->Ask("circle/friendFollowMulti", {{"uids", ben->id}});
    Open(GameCustomEvent::OPEN_PlayMateFriend_VIEW);
    auto friends = [] {
        return PlayMateFriendController::GetInstance()->mDataModel()->PagesOf(
            PlayMateFriendOrigin::Friends);
    };
    Await([&] { return friends().isComplete; });
    // Counted after the list is complete, so that a page still loading can't pass for the new
    // friend.
    const std::size_t before = friends().rows.size();
    ben->Ask("circle/friendFollowMulti", {{"uids", anna->id}});
    // The client hears of the new follower through this event, given here by hand; the list must
    // then grow without being opened again.
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string(ben->id));
    Await([&] { return friends().rows.size() > before; });
    EXPECT_EQ(friends().rows.back()->user_id, ben->id);
}

TEST_F(TeamTest, ARefusedInvitationCanBeSentAgain) {
    AllowErrors("code:7");
    BeIn(7001, {OwnId()});
    bool isTold = false;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { isTold = true; });
    // Refused once. The mark set below says that this user has been invited, so it has to be taken
    // back when the refusal comes: InviteUser is then true.
    local.Make("message/messagePrivateSend", "refuse=7&times=1");
    auto asked = PlayMateFriendController::GetInstance()->mDataModel();
    asked->SetInviteUser("7"); // as their row does
    PlayMateFriendController::InviteFun("7", "Mia");
    Await([&] { return isTold; });
    EXPECT_TRUE(asked->InviteUser("7"));
}
