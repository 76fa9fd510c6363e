// Links to game servers that speak TCP or WebSocket.
#include "engine/data/Encode.h"
#include "net/socket/MessageCoding.h"
#include "net/socket/Session.h"
#include "tests/Await.h"
#include "tests/World.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

using Network::ErrorCode;
using Network::MessageInfo;
using Network::Opcode;

namespace {

// Takes one connection and lets the test say what comes over it.
class Listener {
public:
    // Port 0 lets the system pick a free one, which getsockname then tells. Nothing here may
    // block, because the client runs on the same thread and would stand still too.
    Listener() : listener_(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)) {
        sockaddr_in name{};
        name.sin_family = AF_INET;
        name.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof name;
        EXPECT_EQ(::bind(listener_, reinterpret_cast<sockaddr*>(&name), size), 0);
        EXPECT_EQ(::listen(listener_, 1), 0);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&name), &size);
        address = "127.0.0.1:" + std::to_string(ntohs(name.sin_port));
    }
    ~Listener() {
        HangUp();
        ::close(listener_);
    }
    // Takes the connection when first asked, so a test must call this before Write. It gathers
    // bytes until Forget; with no connection yet, recv fails and the result is what was there
    // before.
    const std::string& Received() {
        if (connection_ < 0)
            connection_ = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK);
        char buffer[4096];
        for (ssize_t size; (size = ::recv(connection_, buffer, sizeof buffer, 0)) > 0;)
            received_.append(buffer, std::size_t(size));
        return received_;
    }
    void Forget() { received_.clear(); }
    void Write(const std::string& bytes) {
        // Without MSG_NOSIGNAL, writing to a link the client has closed would kill the whole test
        // run instead of failing here.
        EXPECT_EQ(::send(connection_, bytes.data(), bytes.size(), MSG_NOSIGNAL),
                  ssize_t(bytes.size()));
    }
    void HangUp() {
        // Set to -1 at once, so the destructor doesn't close it a second time.
        if (connection_ >= 0)
            ::close(std::exchange(connection_, -1));
    }
    std::string address;

private:
    int listener_, connection_ = -1;
    std::string received_;
};

class StreamChannelTest : public World {
protected:
    void Connect(const std::string& address) {
        session = Create<Network::Session>(
            address, Callback<>{[this] { isConnected = true; }},
            Callback<ErrorCode>{[this](ErrorCode code) { error = code; }},
            Callback<MessageInfo>{[this](const MessageInfo& info) {
                // Notes the number and the size of the body, so a message 11 with three bytes
                // becomes "11:3 ".
                heard += ToText(info.Opcode) + ":" + ToText(info.Message.size()) + " ";
            }});
    }
    void AwaitBytes(const std::string& bytes) {
        // Waits for enough bytes and then compares them all, so bytes too many are noticed as
        // well. Forgets them, so the next wait starts from nothing.
        Await([&] { return server.Received().size() >= bytes.size(); });
        EXPECT_EQ(server.Received(), bytes);
        server.Forget();
    }
    // A handshake, seen from the server.
    void Upgrade() {
        Connect("ws://" + server.address + "/rooms");
        Await([&] { return server.Received().ends_with("\r\n\r\n"); });
        std::string request = server.Received();
        EXPECT_TRUE(request.starts_with("GET /rooms HTTP/1.1\r\nHost: " + server.address));
        // The key is 16 bytes in Base64, which makes 24 characters. The client checks that the
        // answer was computed from it, so it can't be a fixed text.
        std::string key = request.substr(request.find("Key: ") + 5, 24);
        server.Forget();
        server.Write("HTTP/1.1 101 Switching Protocols\r\nSec-WebSocket-Accept: " +
                     engine::ToBase64(engine::Sha1(key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11")) +
                     "\r\n\r\n");
    }

    Listener server;
    Ref<Network::Session> session;
    bool isConnected = false;
    ErrorCode error = ErrorCode::ERR_Success;
    std::string heard;
};

// Message 113 without a body, and 11 with three bytes.
const std::string dismiss("\0\x71\1\0\0\0\0", 7), login("\0\x0B\1\0\0\0\3abc", 10);

} // namespace

TEST_F(StreamChannelTest, TcpMessagesComeBehindTheirLength) {
    Connect("tcp://" + server.address);
    Await([&] { return isConnected; });
    auto mark = session->Send(MessageInfo(Opcode::RoomDismissPush));
    // Over TCP four bytes with the length go in front, lowest byte first: 7 for a header without a
    // body.
    AwaitBytes(std::string("\7\0\0\0", 4) + dismiss);
    ASSERT_TRUE(mark);
    Await([&] { return session->HasArrived(*mark); });

    std::string both = std::string("\7\0\0\0", 4) + dismiss + std::string("\x0A\0\0\0", 4) + login;
    // Each byte gets a frame of its own, so the lengths and headers arrive in pieces too.
    for (char byte : both) { // as unkindly as it can come
        server.Write({byte});
        Run(0.02);
    }
    EXPECT_EQ(heard, "113:0 11:3 ");
    // Now all at once, with the end right behind it. Both messages must be read before the end is
    // reported.
    server.Write(both);
    server.HangUp();
    Await([&] { return error != ErrorCode::ERR_Success; });
    EXPECT_EQ(heard, "113:0 11:3 113:0 11:3 ") << "what came before the end counts";
    EXPECT_EQ(error, ErrorCode::ERR_PeerDisconnect);
    EXPECT_FALSE(session);
}

TEST_F(StreamChannelTest, WhatWasSaidLastStillArrives) {
    Connect("tcp://" + server.address);
    Await([&] { return isConnected; });
    session->Send(MessageInfo(Opcode::RoomDismissPush));
    // No frame has run since Send, so the message may still be waiting in the session when it is
    // destroyed.
    Destroy(session);
    AwaitBytes(std::string("\7\0\0\0", 4) + dismiss);
}

TEST_F(StreamChannelTest, OverTcpASenselessLengthEndsTheLink) {
    Connect("tcp://" + server.address);
    Await([&] { return isConnected; });
    // Called only to take the connection, which Write needs.
    server.Received();
    ExpectError("recv packet size error");
    server.Write("\xFF\xFF\xFF\xFF");
    Await([&] { return !session; });
    EXPECT_EQ(error, ErrorCode::ERR_PacketParserError);
}

TEST_F(StreamChannelTest, WebSocketMessagesAreWrappedAndMasked) {
    Upgrade();
    Await([&] { return isConnected; });
    session->Send(MessageInfo(Opcode::RoomDismissPush));
    // Two bytes of header, four of mask and seven of message make 13.
    Await([&] { return server.Received().size() >= 13; });
    std::string frame = server.Received();
    // 0x82 is a whole binary message. In 0x87 the high bit says that it is masked, and the rest is
    // the length, 7.
    EXPECT_EQ(frame.substr(0, 2), "\x82\x87");
    // The mask stands in bytes 2 to 5 and is used over and over: byte 6 goes with 2, byte 10 with
    // 2 again.
    for (int i = 0; i < 7; ++i)
        EXPECT_EQ(frame[6 + i] ^ frame[2 + i % 4], dismiss[i]) << i;
    server.Forget();

    // The message comes in two parts, 4 and 6 bytes of its 10, with a ping between them. The ping
    // must neither break the message nor reach the reader.
    server.Write("\x02\x04" + login.substr(0, 4) + "\x89\x02hi" + "\x80\x06" + login.substr(4));
    Await([&] { return heard == "11:3 "; });
    Await([&] { return server.Received().size() >= 8; });
    // 0x8A is the pong, and 0x82 here means masked with two bytes, as many as the ping had. With
    // the mask that makes 8.
    EXPECT_EQ(server.Received().substr(0, 2), "\x8A\x82") << "no answer to the ping";
    server.Write(std::string("\x88\0", 2));
    Await([&] { return !session; });
    EXPECT_EQ(error, ErrorCode::ERR_WebsocketPeerReset);
}

TEST_F(StreamChannelTest, AWebSocketTakesNoGiants) {
    Upgrade();
    Await([&] { return isConnected; });
    // 0x7F says that the length follows in eight bytes, here 0x10000 or 65536. No body is sent, so
    // the announced length alone must end the link.
    server.Write(std::string("\x82\x7F\0\0\0\0\0\1\0\0", 10));
    Await([&] { return !session; });
    EXPECT_EQ(error, ErrorCode::ERR_WebsocketMessageTooBig);
}

TEST_F(StreamChannelTest, WhereNobodySpeaksItThereIsNoLink) {
    Connect("ws://" + server.address);
    Await([&] { return server.Received().ends_with("\r\n\r\n"); });
    // Anything but 101 means that the server won't change to WebSocket, so the link ends before
    // isConnected is set.
    server.Write("HTTP/1.1 404 Not Found\r\n\r\n");
    Await([&] { return !session; });
    EXPECT_EQ(error, ErrorCode::ERR_WebsocketConnectError);
    server.HangUp();

    Connect("tcp://127.0.0.1:1");
    Await([&] { return !session; });
    EXPECT_EQ(error, ErrorCode::ERR_SocketError);
}
