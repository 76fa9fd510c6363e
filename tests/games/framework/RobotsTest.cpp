// Players that aren't people, and the user beside them.
#include "core/events/MessageTypes.h"
#include "games/framework/robots/GameRobotServiceMain.h"
#include "games/framework/robots/MoxGameRobotService.h"
#include "games/race/robots/SugarRobotManager.h"
#include "games/spacewolf/bots/SpaceWolfRobotMain.h"
#include "games/werewolf/RobotController.h"
#include "games/werewolf/WolfRobot.h"
#include "net/socket/NetDispatcher.h"
#include "proto/clients.pb.h"
#include "proto/sugarman.pb.h"
#include "proto/werewolf.pb.h"
#include "proto/zodevadi.pb.h"
#include "tests/net/TwoClients.h"
#include "tour/Guest.h"

using Mox_HL::MoxGameRobotService;
using Network::MessageInfo, Network::Opcode;

namespace {

// Runs robots against the test's server, which records what they send. Robots need the setting
// match_robots and a room to go to, so the fixture provides both.
class RobotsTest : public TwoClients {
protected:
    RobotsTest() {
        AppSettings::Set("match_robots", "on");
        RoomSync::GetInstance()->sceneId = "room";
    }

    // What robots have said since the last time.
    std::string Heard() {
        std::string all;
        for (const auto& info : std::exchange(server->received, {}))
            all += EnumName(Opcode(info.Opcode)) + " ";
        return all;
    }
    // The server lets them into the room.
    void LetIn() {
        Run(0.2);
        server->SendAll(MessageInfo(Opcode::RoomJoinResponse));
        Run(0.1);
    }

    Ref<MoxGameRobotService> service = MoxGameRobotService::GetInstance();
};

} // namespace

TEST_F(RobotsTest, TheyAreReadyAndLoadEachStage) {
    AppSettings::Set("match_robots", "");
    EXPECT_FALSE(service->AddRobot(MSceneType::DAN));
    AppSettings::Set("match_robots", "on");

    auto robot = service->AddRobot(MSceneType::DAN);
    LetIn();
    EXPECT_EQ(Heard(), "LoginRequest RoomJoinRequest EPrepareRequest ");
    server->SendAll(MessageInfo(Opcode::ERoomLoadPush));
    Run(0.2);
    // The second push starts the wait anew: 0.4 s after the first there is still no word, and 0.4
    // s after the second there is one report, not two.
    server->SendAll(MessageInfo(Opcode::ERoomLoadPush)); // another game at once
    Run(0.2);
    EXPECT_EQ(Heard(), "");
    Run(0.2);
    EXPECT_EQ(Heard(), "ERoomLoadCompleteNotify ");
    server->heartbeats = 0;
    Run(3);
    // One heartbeat a second.
    EXPECT_EQ(server->heartbeats, 3);

    auto other = service->AddRobot(MSceneType::DMM);
    EXPECT_NE(other->robotid, robot->robotid);
    // The robot says goodbye before it goes, so its RoomLeaveRequest stands in front of the other
    // one's login.
    robot->Clear();
    LetIn();
    EXPECT_EQ(Heard(), "RoomLeaveRequest LoginRequest RoomJoinRequest DMMPrepareRequest ");
    service->RobotRequest(MessageInfo(Opcode::DMMHideRequest));
    // This request is to go out after 0.1 s, but the service is cleared before that, so neither it
    // nor a login of the new robot is ever heard.
    service->AddRobot(MSceneType::DMM)->RobotRequest(MessageInfo(Opcode::DMMAtkRequest), 0.1f);
    service->Clear();
    Run(0.3);
    EXPECT_EQ(Heard(), "DMMHideRequest RoomLeaveRequest ") << "nobody stands there for ever";
}

// The look is broken JSON inside sound JSON. It is reported as an error, but the racer still logs
// in and joins.
TEST_F(RobotsTest, ARacerWithADamagedLookComesInBare) {
    ExpectError("this is no avatar");
    Protos::MRobotCreatePush push;
    push.RobotId = "racer";
    push.MouldData = R"({"mould_wear": "{damaged"})";
    SugarRobotManager::Instance()->CreatePlayRobot(push);
    LetIn();
    EXPECT_TRUE(Heard().starts_with("LoginRequest RoomJoinRequest "));
}

// The two questions come a second apart, and only the second is answered, about three seconds
// after it was asked. Someone else's turn to talk draws no word from the robot.
TEST_F(RobotsTest, AWolfAnswersTheLatestQuestionOnly) {
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    auto isBusy = [] { return bool(Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask")); };
    auto robots = RobotController::GetInstance();
    RoomSync::GetInstance()->sceneId = "";
    robots->AddBot(); // there is no room to add one to
    Run(0.2);
    EXPECT_FALSE(isBusy());
    robots->Destoryrobot();
    RoomSync::GetInstance()->sceneId = "room";
    robots->AddBot();
    EXPECT_TRUE(isBusy());
    LetIn();
    EXPECT_FALSE(isBusy()) << "no seat is free";
    // The first login is from the bot that had no room, which is why no request to join follows
    // it.
    EXPECT_EQ(Heard(), "LoginRequest LoginRequest RoomJoinRequest ");
    Protos::VoteStartPush vote;
    for (int id : {5, 6}) {
        vote.VoteId = id;
        server->SendAll({Opcode::WolfStartVotePush, vote});
        Run(1);
    }
    Protos::TalkPush talk;
    talk.UserId = "somebody else";
    server->SendAll({Opcode::WolfTalkPush, talk});
    // This makes 2.9 s since the second question. An answer to the first would have been due by
    // now, so the silence shows that it was dropped.
    Run(1.9);
    EXPECT_EQ(Heard(), "");
    Run(0.3);
    // Reads the list without emptying it, so the vote appears once more in what Heard() gives
    // further down.
    ASSERT_EQ(server->received.size(), 1);
    EXPECT_EQ(Protos::VoteRequest::Parse(server->received[0].Message)->VoteId, 6);

    auto robot = Node::FindBehaviour<WolfRobot>();
    talk.UserId = robot->robotid;
    server->SendAll({Opcode::WolfTalkPush, talk});
    Run(3.2);
    EXPECT_EQ(Heard(), "WolfVoteRequest WolfTalkNotify ");
    // The robot goes when the room reports that its own id has left.
    Watcher::Dispatch(MessageTypes::RoomLeave, robot->robotid);
    Run(0.1);
    EXPECT_FALSE(robot);
}

// Until its method is called the robot only takes over the id of the main component; then it logs
// in and joins under that id.
TEST_F(RobotsTest, ATestScenesOwnRobotComesWhenItsButtonSaysSo) {
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    auto robot = Create<Node>()->Add<SpaceWolfSocketService>();
    auto main = Create<Node>()->Add<SpaceWolfRobotMain>();
    main->socketservice = robot;
    Run(0.1);
    EXPECT_EQ(robot->robotid, main->robotid);
    // Called by name, as the scene's button does it.
    ASSERT_TRUE(engine::CallMethod(*robot, "ConnectAndLogin"));
    LetIn();
    ASSERT_EQ(server->received.size(), 2u);
    EXPECT_EQ(Protos::LoginRequest::Parse(server->received[0].Message)->UserId, main->robotid);
    EXPECT_EQ(Protos::RoomJoinRequest::Parse(server->received[1].Message)->RoomType, 17);
}

// Each has a link of its own: whatever happens to it, the user goes on talking.
TEST_F(RobotsTest, TheyAreNeverInTheUsersWay) {
    LocalServer server;
    auto mia = Create<Guest>(server.Api(), "Mia");
    mia->Enter("party-paint");
    Await([&] { return mia->isIn; });
    // A set, so a robot that is announced more than once still counts as one.
    std::set<std::string> ready; // who is ready for the match
    Callback<Any> hear = [&](const Any& body) {
        ready.insert(Protos::EPreparePush::Parse(body.As<std::string>())->UserId);
    };
    NetDispatcher::On<Any>(SocketEvent::NameOf(Opcode::EPreparePush), hear);
    EnterRoom(server.Web(), "first", "party-paint");
    int words = 0;
    // Sends a line from the user and waits until the guest has heard it, which must take less than
    // a second. The words are numbered, so one heard earlier can't pass for this one.
    auto talk = [&](const char* when) {
        std::string word = "word " + ToText(++words);
        Protos::UserChat line;
        line.Userid = line.Usermouldid = OwnId();
        line.Content = word;
        network->SyncPushChatContent(line);
        double start = Clock::SinceStart();
        Await([&] { return mia->heard.contains(word); });
        EXPECT_LT(Clock::SinceStart() - start, 1) << when;
    };

    // Kept so that it can be put back: only the lost robot is to get the address of the silent
    // socket.
    std::string address = *Networker::address;
    for (int i = 0; i < 7; ++i)
        service->AddRobot(MSceneType::DAN);
    // The socket is open but nobody reads from it, so the robot gets no answer at all and has to
    // give up by itself.
    auto quiet = engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0"));
    *Networker::address = quiet->Local().ToText();
    auto lost = service->AddRobot(MSceneType::DAN); // nobody answers this robot
    *Networker::address = address;
    talk("while they come");
    // Counts only ids with "uid" in them, so that the others who are ready don't make up the
    // seven.
    Await([&] {
        return std::ranges::count_if(ready, [](auto& id) { return id.contains("uid"); }) == 7;
    });
    ::Await([&] { return !lost->IsLinked(); }, 4);
    talk("when one is lost");
    service->Clear();
    talk("when they are gone");
    // The user's own link has heard from the server within the last two seconds, so losing the
    // robots hasn't touched it.
    EXPECT_LT(Networker::GetInstance()->Silence(), 2);
}
