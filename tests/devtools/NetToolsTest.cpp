/*
 * Tries the network tools beside the game's own client, against the test server or a bare socket.
 * The fixture sets the address that the tools connect to, takes the client's own commands out of
 * the way and notes in `heard` which messages NetDispatcher raises. The tools raise theirs through
 * that same dispatcher, so `heard` shows what arrived and in which order.
 */
#include "config/AppSettings.h"
#include "devtools/net/KCPClientController.h"
#include "devtools/net/Net_Kcp_Test.h"
#include "devtools/net/Nettest.h"
#include "devtools/net/UDPManager.h"
#include "net/socket/NetDispatcher.h"
#include "tests/net/NetworkTest.h"
#include "tests/web/TestServer.h"

#include <thread>

using Network::MessageInfo;
using Network::Opcode;

namespace {

class NetToolsTest : public NetworkTest {
protected:
    NetToolsTest() {
        AppSettings::Set("developer_rooms", server->Address());
        // The client's own command would log in.
        network->OffCommad(SocketEvent::NameOf(Opcode::Connect));
        // `id` is captured by value, as the loop's variable is gone when a message comes. The
        // listeners are tied to `tools`.
        for (Opcode id : {Opcode::Connect, Opcode::LoginResponse, Opcode::RoomDismissPush})
            NetDispatcher::On<Any>(SocketEvent::NameOf(id),
                                   {tools, [=, this](const Any&) { heard += EnumName(id) + " "; }});
        // This takes away the client's own command and not the listener added above: the first
        // test still hears LoginResponse.
        network->OffCommad(SocketEvent::NameOf(Opcode::LoginResponse));
    }
    bool Logged(std::string_view line) { return std::ranges::count(log, line) > 0; }
    Ref<Node> tools = Create<Node>("Tools");
    std::string heard;
};

} // namespace

TEST_F(NetToolsTest, ASecondLinkRaisesItsMessages) {
    auto client = tools->Add<KCPClientController>();
    client->Init(server->Address());
    // The link needs time to open before something can be sent over it.
    Run(0.2);
    client->Send(MessageInfo(Opcode::LoginRequest));
    Run(0.2);
    EXPECT_EQ(heard, "Connect LoginResponse ");
}

TEST_F(NetToolsTest, TheServerAnswersTheDevelopers) {
    tools->Add<Net_Kcp_Test>();
    Run(0.2);
    EXPECT_EQ(server->heartbeats, 1);
    EXPECT_TRUE(Logged("client recv opcode:13"));
}

TEST_F(NetToolsTest, MessagesTravelInPlainDatagrams) {
    // Port 0 lets the system choose a free one, so the address can be read from the socket only
    // after it is open.
    auto other = engine::UdpSocket::Open(*engine::UdpAddress::Parse("127.0.0.1:0"));
    AppSettings::Set("developer_rooms", other->Local().ToText());
    auto udp = tools->Add<UDPManager>();
    ExpectError("no UDP link");
    udp->SendMsg(MessageInfo(Opcode::RoomDismissRequest));
    udp->Init();
    udp->SendMsg(MessageInfo(Opcode::RoomDismissRequest));
    engine::UdpAddress from;
    // No frame has run since SendMsg, so the datagram must have left at once. Receive also fills
    // `from`, the address that the answers go to.
    std::string frame(*other->Receive(from));
    EXPECT_EQ((*Network::MessageCoding::DecodeforProto(frame))->Opcode, 111);
    // What can't be decoded must be dropped without harm to the message behind it.
    ASSERT_TRUE(other->Send(from, "garbage"));
    ASSERT_TRUE(other->Send(
        from, Network::MessageCoding::EncodeforProto(MessageInfo(Opcode::RoomDismissPush))));
    Run(0.04);
    EXPECT_EQ(heard, "Connect RoomDismissPush ");
}

TEST_F(NetToolsTest, ShowsHowFastDataComes) {
    // 64 << 20 bytes are 67,108,864, which the label tells as 64.000M, with 1,048,576 bytes to an
    // M.
    TestServer content([](const auto&) { return TestServer::Ok(std::string(64 << 20, 'x')); });
    MainAccountData::Instance()->cdn_url = content.Address("");
    auto test = tools->Add<Nettest>();
    test->text = tools->Add<engine::Label>();
    test->ClickDown();
    // The data come in real time, whatever time the frames pretend, hence the sleep. The bound of
    // 10,000 rounds turns a download that hangs into a failure.
    for (int i = 0; i < 10000 && !test->text->Text().ends_with("/64.000M"); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::RunFrame(0.02);
    }
    EXPECT_TRUE(test->text->Text().ends_with("/64.000M")) << test->text->Text();
}
