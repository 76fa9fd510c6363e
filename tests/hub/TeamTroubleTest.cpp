// A team, and what others can do to it, or a tap in the wrong place.
#include "engine/ui/Label.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "hub/team/PlayMateType.h"
#include "hub/team/UIPlayMatePop.h"
#include "net/http/PROTOCOLS.h"
#include "proto/team.pb.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/Guest.h"
#include "ui/stack/AskedNow.h"

using brask::uikit::Emvc;

namespace {

// Sets up a signed-in user on a local server of its own, with the team controllers registered, and
// lets the tests push teams and invitations at them. Team news goes out through the server,
// invitations go straight to Watcher or the event bus, and taps then answer what has come up. The
// tests check how many cards show, in which order, and what a tap reaches.
class TeamTroubleTest : public NetworkTest {
protected:
    TeamTroubleTest() {
        for (auto [id, name] :
             {std::pair(EnumUIController::PlayMateController, "PlayMateController"),
              std::pair(EnumUIController::PlayMateIconController, "PlayMateIconController"),
              std::pair(EnumUIController::PlayMatePopController, "PlayMatePopController"),
              std::pair(EnumUIController::PlayMateSceneController, "PlayMateSceneController"),
              std::pair(EnumUIController::PlayMateFriendController, "PlayMateFriendController"),
              std::pair(EnumUIController::ImageCard2Controller, "ImageCard2Controller")})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, name);
        *PROTOCOLS::URL = local.Api();
        MainAccountData::Instance()->token = Create<Guest>(local.Api(), "Anna")->token;
        MainAccountData::Instance()->userBase->avatar = "";
        Connect();
    }
    // The first id becomes the master, so the list must not be empty. The server pushes the team
    // unasked, and the short run gives the message time to arrive.
    void BeInTeam(const std::vector<std::string>& users) {
        Protos::TeamJoinResponse team;
        team.Result.Make();
        team.TeamInfo.Make().TeamId = 1;
        team.TeamInfo->Master = users[0];
        for (const auto& id : users)
            team.TeamInfo->Users.emplace_back().UserId = id;
        server->SendAll({Network::Opcode::TeamJoinResponse, team});
        Run(0.1);
    }
    LocalServer local;
};

} // namespace

TEST_F(TeamTroubleTest, TheChatOnAMembersCardLeadsSomewhere) {
    AllowErrors("");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    int chats = 0;
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
        brask::uikit::DataListener([&chats](const Any&) { ++chats; }));
    auto mia = Create<Guest>(local.Api(), "Mia");
    BeInTeam({"7001", mia->id});
    Tap("slot2");
    Tap("profileBtn");
    // FindInWorld comes first because the card may not be there yet, and At() is to be asked only
    // about a button that exists.
    Await([] { return Node::FindInWorld("btn_Chat") && CanTap(At("btn_Chat")); });
    Run(0.5);
    Tap("btn_Chat");
    Run(0.3);
    EXPECT_EQ(chats, 1);
}

TEST_F(TeamTroubleTest, TwoQuickTapsRefuseOneInvitation) {
    std::string refused;
    for (const char* from : {"Mia", "Theo"}) {
        auto invite = Create<PlayMatePopInvite>();
        invite->userId = from;
        // The sender is captured by value, as the loop variable is gone by the time a card is
        // refused. The string then tells who was refused, how often and in which order.
        invite->cancelAction = [&refused, from] { refused += from; };
        SendMessage(GameCustomEvent::OPEN_PlayMatePop_VIEW, invite);
    }
    Run(1);
    // Looks the card up afresh on each call, since after a refusal another one may have taken its
    // place. A card has to be on show.
    auto later = [] {
        return Node::FindBehaviour<UIPlayMatePop_Invite>()->ThisNode().FindDeep("CloseBtn");
    };
    Tap(later());
    // No time runs between the two taps, so this one must not reach Theo's card. If it did, the
    // string would already be "MiaTheo".
    Tap(later());
    EXPECT_EQ(refused, "Mia");
    Run(0.3);
    Tap(later());
    EXPECT_EQ(refused, "MiaTheo");
}

// Invitations come by private messages, from anybody.
TEST_F(TeamTroubleTest, ThirtyInvitationsAreOneCard) {
    // The team ids run from 1 to 30, so the invitations differ in their team and still have to
    // share one card.
    for (int i = 0; i < 30; ++i)
        Watcher::Dispatch(PlayMateType::PM_Pop_Invite,
                          Format(R"({"TeamId": {0}, "userNickName": "Theo"})", i + 1));
    Run(0.1);
    EXPECT_EQ(Node::FindBehaviours<UIPlayMatePop_Invite>().size(), 1u);
}

// Who is in a game would miss their turn.
TEST_F(TeamTroubleTest, InvitationsGiveWayToTheUsersTurn) {
    // With two senders, closing the first card isn't enough: Theo's must not follow it.
    for (const char* from : {"Mia", "Theo"})
        Watcher::Dispatch(PlayMateType::PM_Pop_Invite,
                          Format(R"({"TeamId": 9, "userId": "{0}"})", from));
    ASSERT_TRUE(Node::FindBehaviour<UIPlayMatePop_Invite>());
    AskedNow::ToAct();
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIPlayMatePop"));
}

// One question at a time, and each person has one: the newest.
TEST_F(TeamTroubleTest, InvitationsWaitForEachOther) {
    auto invite = [](const char* from, const char* place) {
        Watcher::Dispatch(
            PlayMateType::PM_Pop_Invite,
            Format(R"({"TeamId": 9, "userId": "{0}", "userNickName": "{0}", "SceneName": "{1}"})",
                   from, place));
    };
    *MainAccountData::blockUser = {"Kim"};
    // Mia's pier replaces her lake and keeps her place before Theo. Kim is blocked, so "home" must
    // not be read at all.
    for (auto [from, place] :
         {std::pair("Mia", "lake"), {"Theo", "garden"}, {"Kim", "home"}, {"Mia", "pier"}})
        invite(from, place);
    // Joining a team while questions wait must not drop them, as Theo's garden is still read
    // afterwards.
    BeInTeam({"7001", "1001"});
    PlayMatePopPublic::Show("Hello", "CLOSE");
    std::string read;
    // Closes one card after another until none is left. Only an invitation has a SceneName, which
    // also decides the button to tap. The notice was asked for last but is read second, before the
    // garden that is still waiting.
    while (auto card = Node::FindBehaviour<UIPlayMatePopCard>()) {
        auto place = card->ThisNode().FindDeep("SceneName");
        read += (place ? place->Get<engine::Label>()->Text() : "notice") + " ";
        ASSERT_EQ(Node::FindBehaviours<UIPlayMatePopCard>().size(), 1u);
        Tap(place ? "CloseBtn" : "SureBtn");
        Run(0.1);
    }
    EXPECT_EQ(read, "pier notice garden ");
    EXPECT_FALSE(Node::FindInWorld("UIPlayMatePop"));
    *MainAccountData::blockUser = {};
}

// Sent away by mistake, and asked again at once: the first notice still lies there.
TEST_F(TeamTroubleTest, AnOldNoticeLeavesTheNewTeamAlone) {
    BeInTeam({"1001", "7001"});
    Protos::TeamLeavePush away;
    away.UserId = "7001";
    away.Master = "1001";
    server->SendAll({Network::Opcode::TeamLeavePush, away});
    Run(0.1);
    BeInTeam({"1001", "7001"});
    // The page of the new team has to be there before the old notice is tapped, or the last check
    // would not tell what the tap did.
    ASSERT_TRUE(Node::FindInWorld("UIplaymate"));
    Tap("SureBtn");
    Run(0.2);
    EXPECT_TRUE(Node::FindInWorld("UIplaymate"));
}
