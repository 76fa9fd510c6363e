/*
 * Checks how a socket session connects, reads, fails and ends, with bots that talk over UDP to a
 * game server in the same process or to bare sockets. When the link stands, the session calls the
 * bot's Login, which sends the login request; after that each message goes to Read and an ending
 * with an error is noted in the bot. Nothing moves by itself: Run drives the server, the bad link
 * if there is one, and the frames in turn, so a test has to call it between an action and its
 * check.
 */
#include "net/socket/Session.h"

#include "tests/World.h"
#include "tests/net/BadNetwork.h"
#include "tests/net/GameServer.h"

using Network::ErrorCode;
using Network::MessageInfo;
using Network::Opcode;

namespace {

// A link of its own, as bots have.
class Bot final : public Object {
    DESCRIBED(Bot)
    Bot(const std::string& name, const std::string& address)
        : name(name), session(Create<Network::Session>(
                          address, Callback<>{this, &Bot::Login},
                          Callback<ErrorCode>{this, [this](ErrorCode code) { error = code; }},
                          Callback<MessageInfo>{this, &Bot::Read})) {}

    void Login() {
        ++logins;
        session->Send(MessageInfo(Opcode::LoginRequest));
    }
    // The number is noted before the body is parsed, so a message whose body makes this throw
    // still shows in read.
    void Read(const MessageInfo& info) {
        read.push_back(info.Opcode);
        if (Opcode(info.Opcode) == Opcode::SyncPush)
            for (const auto& [key, value] :
                 Protos::SyncPush::Parse(info.Message)->UserState->Values)
                heard += key + value + " ";
    }
    // The text goes under the bot's own name, so when "a" says 0, the others note "a0 ".
    void Say(const std::string& text) {
        Protos::SyncRequest request;
        request.UserState.Make().Values[name] = text;
        session->Send({Opcode::SyncRequest, request});
    }

    std::string name;
    int logins = 0;
    ErrorCode error = ErrorCode::ERR_Success;
    std::vector<std::uint16_t> read;
    std::string heard;
    // Declared last, so the fields its callbacks write to exist before it is made. The Ref turns
    // empty when the session ends.
    Ref<Network::Session> session;
};
DESCRIBE(Bot, Object)

class SessionTest : public World {
protected:
    // The millisecond of slack is for rounding: five frames of 0.02 may add up to a hair less than
    // 0.1, which would otherwise cost a sixth.
    void Run(double seconds) {
        for (double end = Clock::SinceStart() + seconds; Clock::SinceStart() < end - 0.001;) {
            if (server)
                server->Update();
            if (network)
                network->Update(std::uint32_t(Clock::SinceStart() * 1000));
            engine::RunFrame(0.02);
        }
    }
    std::unique_ptr<GameServer> server = std::make_unique<GameServer>();
    std::unique_ptr<BadNetwork> network;
};

} // namespace

TEST_F(SessionTest, ConnectsWithTheServersFirstWordAndEndsWhenDestroyed) {
    auto bot = Create<Bot>("ann", server->Address());
    bot->Say("too early"); // there is no link yet, so nobody hears it
    Run(0.2);
    EXPECT_EQ(server->connections, 1);
    EXPECT_EQ(bot->logins, 1);
    // 4 is the server's first word, which opens the link, and 11 the answer to the login. The
    // server in turn has got the login request, 10, and not the early words.
    EXPECT_EQ(bot->read, (std::vector<std::uint16_t>{4, 11}));
    ASSERT_EQ(server->received.size(), 1);
    EXPECT_EQ(server->received[0].Opcode, 10);

    Destroy(bot->session);
    Run(0.1);
    server->SendAll(MessageInfo(Opcode::RoomDismissPush));
    Run(0.2);
    EXPECT_EQ(bot->read.size(), 2);
}

TEST_F(SessionTest, SurvivesWhatTheServerAndItsReadersDoWrong) {
    auto bot = Create<Bot>("ann", server->Address());
    Run(0.2);
    bot->read.clear();
    using namespace std::string_literals;
    auto frame = [](Opcode id) { return Network::MessageCoding::EncodeforProto(MessageInfo(id)); };
    // The second frame is cut inside its header of seven bytes, so it must wait for the rest. That
    // comes with a third frame, and both are then read in order.
    server->SendRaw(frame(Opcode::RoomOnlinePush) + frame(Opcode::RoomOfflinePush).substr(0, 3));
    Run(0.1);
    EXPECT_EQ(bot->read, (std::vector<std::uint16_t>{108}));
    server->SendRaw(frame(Opcode::RoomOfflinePush).substr(3) + frame(Opcode::RoomDismissPush));
    Run(0.1);
    EXPECT_EQ(bot->read, (std::vector<std::uint16_t>{108, 109, 113}));

    ExpectError("message 101 RoomJoinResponse is of unknown type 2");
    ExpectError("message 132 SyncPush"); // its body is none, so reading it throws
    // The first two bytes are the number, 0x65 or 101, the third is the type and the last four the
    // length. Neither this nor the empty SyncPush may keep the third message from being read.
    server->SendRaw("\0\x65\2\0\0\0\0"s + frame(Opcode::SyncPush) + frame(Opcode::RoomDismissPush));
    Run(0.1);
    EXPECT_EQ(bot->read.back(), 113);
    EXPECT_EQ(bot->error, ErrorCode::ERR_Success);

    ExpectError("a frame of 4278190080 bytes");
    // The length is read with the highest byte first: 0xFF000000 is 4278190080. Unlike the errors
    // above, this one ends the session.
    server->SendRaw("\0\x65\1\xFF\0\0\0"s);
    Run(0.1);
    EXPECT_EQ(bot->error, ErrorCode::ERR_PacketParserError);
    EXPECT_FALSE(bot->session);
}

TEST_F(SessionTest, GivesUpWithAReason) {
    // The socket is open but nobody reads from it, so the bot's opening gets no answer and no
    // error either.
    auto quiet = engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0"));
    auto unanswered = Create<Bot>("ann", quiet->Local().ToText());
    auto nowhere = Create<Bot>("ben", "game.example:7000"); // names are not looked up
    Run(0.1);
    EXPECT_EQ(nowhere->error, ErrorCode::ERR_SocketError);
    // This makes 10.0 seconds since the start, and the bot still waits. The next tenth takes it
    // past the limit.
    Run(9.9);
    EXPECT_EQ(unanswered->error, ErrorCode::ERR_Success);
    Run(0.1);
    EXPECT_EQ(unanswered->error, ErrorCode::ERR_KcpCantConnect);
    EXPECT_FALSE(unanswered->session);
}

TEST_F(SessionTest, OnlyTheServerIsHeard) {
    auto open = [] { return *engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0")); };
    auto real = open(), stranger = open();
    auto bot = Create<Bot>("ann", real.Local().ToText());
    Run(0.1);
    engine::UdpAddress client;
    std::string opening(real.Receive(client).value_or(""));
    // The first 24 bytes are the KCP header. Behind it stands a whole frame: number 4, type 1, no
    // body.
    EXPECT_EQ(opening.substr(24), std::string("\0\4\1\0\0\0\0", 7));
    std::uint32_t conversation = engine::Kcp::Conversation(opening).value_or(0);
    EXPECT_GE(conversation, 1000);

    // Both give the right answer in the right conversation.
    auto answer = [&](engine::UdpSocket& from) {
        engine::Kcp kcp(conversation, {}, [&](std::string_view datagram) {
            EXPECT_TRUE(from.Send(client, datagram));
        });
        kcp.Send(Network::MessageCoding::EncodeforProto(MessageInfo(Opcode::SYN)));
        kcp.Update(0);
        Run(0.1);
    };
    // The stranger goes first, while the bot still waits for an answer, so that believing him
    // would show as a login.
    answer(stranger);
    EXPECT_EQ(bot->logins, 0);
    answer(real);
    EXPECT_EQ(bot->logins, 1);
}

TEST_F(SessionTest, TwoClientsShareThroughLossAndARestart) {
    // The bad link goes on sending to this address, so the second server must open on the same
    // port.
    int port = server->Port();
    network = std::make_unique<BadNetwork>(*engine::UdpAddress::Parse(server->Address()),
                                           Faults{.loss = 0.1, .delay = 50, .disorder = 20});
    for (int life = 0; life < 2; ++life) {
        auto ann = Create<Bot>("a", network->Address().ToText());
        auto ben = Create<Bot>("b", network->Address().ToText());
        Run(1.5);
        std::string all;
        for (int i = 0; i < 50; ++i) {
            ann->Say(ToText(i));
            all += "a" + ToText(i) + " ";
            if (i % 10 == 0)
                ben->Say(ToText(i));
            Run(0.06);
        }
        Run(2);
        // Exact equality means that nothing was lost, doubled or out of order. Neither bot hears
        // its own words.
        EXPECT_EQ(ben->heard, all);
        EXPECT_EQ(ann->heard, "b0 b10 b20 b30 b40 ");
        // The old server must go before the new one is made, since an assignment alone would make
        // the new one while the port is still taken.
        server.reset(); // it comes back without knowing anybody
        server = std::make_unique<GameServer>(port);
    }
}
