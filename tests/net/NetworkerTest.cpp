/*
 * Follows the client's link to a game server through login, heartbeat, sleep, loss and return,
 * with a server that lives in the test and is stepped together with the client. Many tests
 * connect, destroy the server to break the link, run on until the silence is noticed, and put a
 * new server on the same port. What that one receives shows what the client says again and what it
 * drops. The times given to Run build on each other: about six seconds until a loss is noticed,
 * three more until the user gets a choice, ten for an attempt.
 */
#include "app/Attention.h"
#include "core/events/LoadWatcher.h"
#include "engine/device/Device.h"
#include "engine/gfx/Window.h"
#include "net/Begun.h"
#include "net/socket/NetCheck.h"
#include "net/socket/NetDispatcher.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "server/commands/Sharing.h"
#include "tests/net/NetworkTest.h"

using Network::MessageInfo;
using Network::Opcode;

namespace {

class NetworkerTest : public NetworkTest {
protected:
    static Ref<Node> Part(const std::string& path) {
        return Node::FindInWorld("UGUI/UILayerSys/ReconnetView/UIReconnect/" + path);
    }
    static bool Shows(const char* part) { return bool(Part(part)); }
    bool IsCovered() { return ReconnectController::GetInstance()->InReconnect(); }
};

} // namespace

TEST_F(NetworkerTest, ConnectsAndLogsIn) {
    int first = 0, second = 0;
    network->ConnectServer({[&] { ++first; }});
    network->ConnectServer({[&] { ++second; }}); // ignored: one attempt at a time
    Run(0.2);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 0);
    EXPECT_EQ(server->connections, 1);
    ASSERT_EQ(server->received.size(), 1);
    auto request = *Protos::LoginRequest::Parse(server->received[0].Message);
    EXPECT_EQ(request.UserId, "7001");
    EXPECT_EQ(request.Token, "secret");
    network->ConnectServer({[&] { ++second; }}); // once more, for the next login
    Run(0.2);
    EXPECT_EQ(second, 1);
    // The token has gone over the link twice by now, and no line of the log may show it.
    for (const std::string& line : log)
        EXPECT_EQ(line.find("secret"), line.npos) << line;
}

TEST_F(NetworkerTest, ALinkIsLostWhenTheHeartbeatIsNotAnswered) {
    server->answersHeartbeats = false;
    Connect();
    // With the 0.2 seconds of Connect, 6.1 have passed here and 6.4 after the next run: the link
    // is given up between the two, after six heartbeats without an answer.
    Run(5.9);
    EXPECT_EQ(server->connections, 1);
    Run(0.3);
    EXPECT_EQ(server->heartbeats, 6);
    EXPECT_EQ(server->connections, 2);
}

TEST_F(NetworkerTest, AnAnswerStartsTheHeartbeatAnew) {
    Connect();
    Run(20);
    EXPECT_NEAR(server->heartbeats, 20, 2);
    EXPECT_FALSE(IsCovered());
}

// The phone shows another app.
static void Sleep(double seconds) {
    Attention attention;
    attention.AfterFrame(true);
    // The whole sleep is a single long frame, and the server isn't updated meanwhile.
    engine::RunFrame(seconds);
    attention.AfterFrame(false);
}

TEST_F(NetworkerTest, WhatIsSaidAsThePhoneFallsAsleepArrivesBefore) {
    Connect();
    server->received.clear();
    Networker::GetInstance()->Send({Opcode::RoomLeaveRequest, Protos::RoomLeaveRequest()});
    // No frame of the client follows, so the message has to go out within this very call.
    Attention().AfterFrame(true);
    server->Update(); // while the client stands still
    EXPECT_EQ(server->received.size(), 1);
}

TEST_F(NetworkerTest, AfterSleepTheServerIsAskedWhetherTheLinkLivesOn) {
    Connect();
    // Eight seconds are longer than unanswered heartbeats are borne while awake. Time slept must
    // not count as silence of the server; only the question asked on waking decides, and it is
    // given about two seconds.
    Sleep(8);
    Run(3);
    EXPECT_EQ(server->connections, 1);
    server.reset();
    Sleep(8);
    EXPECT_FALSE(IsCovered());
    Run(2.1);
    EXPECT_TRUE(IsCovered());
}

// A race that was told to start meanwhile has begun without this phone.
TEST_F(NetworkerTest, WhatWaitedWhileThePhoneSleptIsThatOld) {
    Connect();
    double since = 0;
    NetDispatcher::On<Any>(SocketEvent::NameOf(Opcode::MStageStartPush),
                           Callback<Any>([&](const Any&) { since = Begun::AsTold().Since(); }));
    // Each pair holds when the message was sent and when the phone woke, both counted from falling
    // asleep: {15, 20} makes it 5 seconds old, {2.98, 3} only 0.02. Neither the length of the
    // sleep nor zero would fit all four.
    for (auto [told, woke] : {std::pair(0., 0.02), {0, 5}, {15, 20}, {2.98, 3}}) {
        SleepThrough(MessageInfo(Opcode::MStageStartPush), told, woke);
        EXPECT_NEAR(since, woke - told, 0.05);
    }
}

// After sleep the server is asked whether the link lives. In a busy room, all that happened there comes before the
// answer.
TEST_F(NetworkerTest, AfterSleepALinkWithMuchToTellLivesOn) {
    Connect();
    constexpr int many = 12000;
    for (int i = 0; i < many; ++i)
        server->SendAll(MessageInfo(Opcode::RoomDismissPush));
    Sleep(8);
    // This is well past the two seconds or so after which a silent server is given up, so the
    // messages that stand before the answer must not make the link look dead.
    Run(6);
    EXPECT_EQ(server->connections, 1);
}

TEST_F(NetworkerTest, AClosedLinkHasNoHeartbeat) {
    Connect();
    network->CloseServer();
    // Counted only from the closing on: an open link would send about ten heartbeats in the next
    // ten seconds, and one taken for lost would be covered.
    server->heartbeats = 0;
    Run(10);
    EXPECT_EQ(server->heartbeats, 0);
    EXPECT_FALSE(IsCovered());
    Networker::GetInstance()->Send(MessageInfo(Opcode::RoomDismissRequest)); // to nobody
}

TEST_F(NetworkerTest, TheUserIsLoggedInAgainWhenTheServerComesBack) {
    Connect();
    // The next server must take the same port, since the client is told the address only once, by
    // the fixture.
    int port = server->Port();
    server.reset();
    Run(7);
    EXPECT_TRUE(Shows("rot"));
    EXPECT_FALSE(Shows("win"));
    Tap(Part("rot")); // a tap that was meant for what lies below
    server = std::make_unique<GameServer>(port);
    Run(1);
    EXPECT_FALSE(IsCovered());
    EXPECT_TRUE(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")) << "nobody says it was lost";
    ASSERT_EQ(server->received.size(), 1);
    EXPECT_EQ(server->received[0].Opcode, 10);
    Run(3);
    EXPECT_GE(server->heartbeats, 2);
}

TEST_F(NetworkerTest, WhatIsSaidWhileTheLinkIsDownArrivesLater) {
    auto say = [this](const char* words) {
        Protos::ChatRequest line;
        line.Content = words;
        network->SyncPushWorldChatContent(line);
    };
    auto heard = [this] {
        std::string words;
        for (const auto& info : std::exchange(server->received, {}))
            if (info.Opcode == std::uint16_t(Opcode::ChatRequest))
                words += Protos::ChatRequest::Parse(info.Message)->Content + " ";
        return words;
    };
    Connect();
    say("one");
    Run(0.2);
    EXPECT_EQ(heard(), "one ");
    int port = server->Port();
    server.reset();
    say("two"); // the link is lost, but nobody knows yet
    Run(7);
    say("three");
    server = std::make_unique<GameServer>(port);
    Run(1);
    // "two" went into a dead link and "three" came when the loss was known. Both arrive, in the
    // order they were said, and "one", which had arrived before, isn't repeated.
    EXPECT_EQ(heard(), "two three ");
    network->ConnectAnew();
    Run(1);
    EXPECT_EQ(heard(), "");
}

TEST_F(NetworkerTest, WhoMaySpeakIsToldOnceTheLinkIsBack) {
    Connect();
    const int port = server->Port();
    server.reset();
    network->SyncPushManagerSet({});
    network->SyncPushVoiceUpOrDownSet({});
    network->SyncPushBlackSet({});
    network->SyncPushOnerForbid({});
    network->SyncPushAllForbid({});
    Run(7);
    server = std::make_unique<GameServer>(port);
    Run(1);
    // Each of the five calls shows up as one key in the UserState of a SyncRequest, so the joined
    // keys reveal any that is lost, doubled or out of order.
    std::string told;
    for (const auto& info : server->received)
        if (info.Opcode == int(Opcode::SyncRequest))
            for (const auto& [key, value] :
                 Protos::SyncRequest::Parse(info.Message)->UserState->Values)
                told += key + " ";
    EXPECT_EQ(told, "manager VoiceUporDown Black ToUserStopMic AllForbid ");
}

// Servers may have forgotten everybody, so each login tells what lasts, but not what only happened.
TEST_F(NetworkerTest, EachLoginTellsWhatTheUserHasWithThem) {
    auto heard = [this] {
        std::string told;
        // The values are in Ext, a message packed within the message; userData is skipped, so that
        // told holds just what this test has set.
        auto add = [&](const char* by, const Protos::UserInfo& user) {
            for (const auto& [key, value] : Protos::UserInfoExt::Parse(user.Ext)->Values)
                if (key != "userData")
                    told += by + key + "=" + value + " ";
        };
        for (const auto& info : std::exchange(server->received, {}))
            if (info.Opcode == std::uint16_t(Opcode::LoginRequest))
                add("login: ", *Protos::LoginRequest::Parse(info.Message)->UserInfo);
            else if (info.Opcode == std::uint16_t(Opcode::SetUserRequest))
                add("", *Protos::SetUserRequest::Parse(info.Message)->UserInfo);
        return told;
    };
    Connect();
    network->SetUserRequest("PetsCreate", "cat");
    network->SetUserRequest("PushMoxPlayClip", "wave");
    Run(0.2);
    EXPECT_EQ(heard(), "PetsCreate=cat PushMoxPlayClip=wave ");
    int port = server->Port();
    server.reset();
    for (const char* pet : {"dog", "cow", "fox"})
        network->SetUserRequest("PetsCreate", pet);
    Run(7);
    server = std::make_unique<GameServer>(port);
    Run(1);
    // The pet comes twice: the login carries what lasts, and the request that waited follows it.
    // Of dog, cow and fox, which waited under one key, only the last is sent. PushMoxPlayClip is
    // in neither, as it only happened and was told before.
    EXPECT_EQ(heard(), "login: PetsCreate=fox PetsCreate=fox ");
    network->ConnectAnew();
    Run(1);
    EXPECT_EQ(heard(), "login: PetsCreate=fox ");
}

// The server keeps what people hold, and shows it in the next room, too.
TEST_F(NetworkerTest, WhatIsPutDownBeforeOneLeavesIsTold) {
    Connect();
    int port = server->Port();
    server.reset();
    Sharing::PushSurely("Step", Protos::UserChat()); // only meant for the room that is left
    network->SetUserRequest("HoldComponentSync", "nothing");
    network->RoomLevelRequest({});
    Run(7);
    server = std::make_unique<GameServer>(port);
    Run(1);
    std::vector<int> told;
    for (const auto& info : server->received)
        told.push_back(info.Opcode);
    // Three messages waited, but two follow the login: leaving the room drops the Step, keeps the
    // SetUserRequest and leaves it ahead of the RoomLeaveRequest.
    EXPECT_EQ(told, (std::vector{int(Opcode::LoginRequest), int(Opcode::SetUserRequest),
                                 int(Opcode::RoomLeaveRequest)}));
}

TEST_F(NetworkerTest, AttemptsGoOnUntilTheServerIsBack) {
    Connect();
    int port = server->Port();
    server.reset();
    Run(60);
    EXPECT_TRUE(Shows("win"));
    server = std::make_unique<GameServer>(port);
    // The attempt under way may have begun before the server was back and has to run out first;
    // the rest is for the next one.
    Run(16); // an attempt lasts ten seconds
    EXPECT_FALSE(IsCovered());
    EXPECT_GE(server->heartbeats, 1);
}

TEST_F(NetworkerTest, WhoeverWaitsForTheFirstLoginWaitsThroughFailures) {
    int port = server->Port(), logins = 0;
    server.reset();
    network->ConnectServer({[&] { ++logins; }});
    // Longer than one attempt, so the callback has to be handed on to a later one, and still be
    // called just once.
    Run(12);
    EXPECT_TRUE(IsCovered());
    server = std::make_unique<GameServer>(port);
    Run(16);
    EXPECT_EQ(logins, 1);
}

TEST_F(NetworkerTest, WhoeverComesWhileTheLinkIsOnItsWayBackWaitsForIt) {
    Connect();
    bool isIn = false;
    network->ConnectAnew();
    // A second call during a first login is ignored, but one that comes during ConnectAnew is kept
    // and called when that login is done.
    network->ConnectServer([&] { isIn = true; });
    Run(1);
    EXPECT_TRUE(isIn);
}

TEST_F(NetworkerTest, AfterThreeSecondsTheUserMayTryAgainOrLeave) {
    Connect();
    server.reset();
    Run(6.5 + 3);
    EXPECT_FALSE(Shows("rot"));
    EXPECT_EQ(TextAt("UGUI/UILayerSys/ReconnetView/UIReconnect/win/Box/Title"),
              "The connection is lost");
    // Trying again starts the three seconds anew, so "win" is gone now and back after 3.1.
    Tap(Part("win")->FindDeep("surelevelBtn"));
    EXPECT_TRUE(Shows("rot"));
    Run(3.1);
    EXPECT_TRUE(Shows("win"));
    Tap(Part("win")->FindDeep("cancellevelBtn"));
    EXPECT_TRUE(engine::Window::WasClosed());
}

TEST_F(NetworkerTest, TheUserLearnsWhyHeIsNotLetInAgain) {
    Connect();
    int port = server->Port();
    server.reset();
    server = std::make_unique<GameServer>(port);
    server->loginCode = 5;
    server->loginMessage = "You are on another phone";
    Run(30);
    EXPECT_FALSE(IsCovered());
    // The count is that of the new server. The loss is noticed after some six of the 30 seconds,
    // so in all the rest nobody has tried again unasked.
    EXPECT_EQ(server->connections, 1) << "it is no lost connection";
    EXPECT_EQ(TextAt("UGUI/UILayerGuide/SignInQuestion/Box/More"), "You are on another phone");
    server->loginCode = 0;
    Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
    Run(3);
    EXPECT_FALSE(IsCovered());
    EXPECT_GE(server->heartbeats, 2);
}

// Each login ends the link of the other device, which logs in again.
TEST_F(NetworkerTest, TwoDevicesOfOnePersonEndWithAQuestion) {
    Connect();
    int port = server->Port(), logins = 0;
    auto lose = [&] {
        logins += server->connections;
        server.reset();
        server = std::make_unique<GameServer>(port);
        Run(7);
    };
    Run(20); // it takes a while until somebody takes the other device
    for (int i = 0; i < 10; ++i)
        lose();
    // These are the first login and five more after losses. The sixth loss brings the question
    // instead of a login, so the servers of the last four rounds that are counted here see nobody.
    EXPECT_EQ(logins, 6);
    EXPECT_EQ(TextAt("UGUI/UILayerGuide/SignInQuestion/Box/Title"),
              "Your account may be in use on another device");
    Tap("UGUI/UILayerGuide/SignInQuestion/Box/Buttons/Again");
    // Were the earlier losses still counted, the first of these four would bring the question
    // back; the answer has to start the count anew.
    for (int i = 0; i < 4; ++i)
        lose();
    EXPECT_EQ(server->connections, 1) << "now it is for the other device to ask";
}

TEST_F(NetworkerTest, AServerThatNeverAnswersTheLoginIsLost) {
    server->answersLogins = false;
    network->ConnectServer({});
    // Here the link itself stands and only the login gets no answer, which must count as a loss,
    // too.
    Run(7);
    EXPECT_TRUE(IsCovered());
    server->answersLogins = true;
    Run(12);
    EXPECT_FALSE(IsCovered());
}

TEST_F(NetworkerTest, TellsWhenTheDeviceLosesItsNetwork) {
    std::string heard;
    LoadWatcher::On(NetCheck::_netcheck, {network, [&](bool is) { heard += is ? "on " : "off "; }});
    Run(1);
    engine::Device::Pretend().network = engine::Network::None;
    Run(1);
    EXPECT_EQ(heard, "off ");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "No connection");
    engine::Device::Pretend().network = engine::Network::Mobile;
    Run(1);
    EXPECT_EQ(heard, "off on ");

    // When the network is gone just as somebody asks, they wait for the news that it is back.
    engine::Device::Pretend().network = engine::Network::None;
    // No frame has run since the network went, so the call has to look at the device itself. It
    // must also remember what it saw, or the next look would find no change and nobody would hear
    // "on". The loss isn't told as "off", which is why two "on" stand in a row below.
    EXPECT_FALSE(NetCheck::getcurNetimmediately());
    engine::Device::Pretend().network = engine::Network::Mobile;
    Run(1);
    EXPECT_EQ(heard, "off on on ");
}
