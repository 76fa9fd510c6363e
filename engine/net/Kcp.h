// Kcp: one end of a conversation by the KCP protocol. Its messages arrive whole, once and in order,
// though datagrams get lost, doubled and overtaken. It has no socket and no clock of its own:
//
//   Kcp kcp(conversation, {}, [&](std::string_view datagram) { socket.Send(peer, datagram); });
//   kcp.Send("hello");
//   kcp.Input(datagram);    // each that came from the peer
//   kcp.Update(now);        // often, with a clock in milliseconds; sends all that is due at once
//   while (auto message = kcp.Receive())
//       Read(*message);
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Kcp {
public:
    struct Settings {
        int fastResend = 1;      // resends what so many later datagrams have overtaken; 0: never
        int sendWindow = 64;     // segments that may be on their way
        int receiveWindow = 128; // segments that may wait to be read
        int mtu = 700;           // bytes of a datagram
    };
    using Output = std::function<void(std::string_view datagram)>;

    static constexpr int HeaderSize = 24; // of each segment
    // Of a message: many peers take it only when all of it lies in their receive window.
    static constexpr int MaxSegments = 127;

    // Both ends use the same number for the conversation.
    Kcp(std::uint32_t conversation, const Settings& settings, Output output);

    // What a server finds or makes its own end by.
    static std::optional<std::uint32_t> Conversation(std::string_view datagram);
    static bool Begins(std::string_view datagram); // with the first segment of all

    // Datagrams of the same conversation that go beside it, on the same socket: they may get lost,
    // doubled and overtaken, and nobody waits for them.
    struct Beside {
        std::uint32_t conversation;
        std::string_view data;
    };
    static std::string Wrap(const Beside& beside);
    static std::optional<Beside> Unwrap(std::string_view datagram); // none when it is KCP's

    // False, and nothing is sent, when the message is empty or needs more than MaxSegments.
    bool Send(std::string_view message);
    // False, and nothing has changed, when no peer in this conversation can have sent it.
    bool Input(std::string_view datagram);
    std::optional<std::string> Receive();
    std::uint32_t SentAt() const { return sentAt_; } // that message, by the peer's clock
    void Update(std::uint32_t now);

    int Waiting() const { return int(outgoing_.size()); } // segments sent or to be sent

    // Whether the peer has all that had been given to Send() at the time of a Mark().
    std::uint32_t Mark() const { return sendFirst_ + std::uint32_t(outgoing_.size()); }
    bool HasArrived(std::uint32_t mark) const { return std::int32_t(sendFirst_ - mark) >= 0; }

private:
    struct Header;
    struct Outgoing {
        std::string data;
        std::uint8_t fragment; // how many of the same message follow
        bool isAcknowledged = false;
        int timesSent = 0;
        int overtaken = 0; // how often a later one was acknowledged before
        int timeout = 0;
        std::uint32_t sentAt = 0, resendAt = 0;
    };
    struct Incoming {
        std::string data;
        std::uint8_t fragment = 0;
        std::uint32_t sentAt = 0;
        bool isHere = false;
    };
    struct Message {
        std::string data;
        int segments = 0;
        std::uint32_t sentAt = 0;
    };
    struct Acknowledgement {
        std::uint32_t number, time;
    };

    static bool Next(std::string_view& datagram, Header& header, std::string_view& data);
    bool IsOurs(std::string_view datagram) const;
    bool TakeAcknowledgement(const Header& header);
    void Measure(std::uint32_t sentAt);
    void CountOvertaken(const Acknowledgement& latest);
    void ForgetReceived();
    void TakePush(const Header& header, std::string_view data);
    void Assemble();

    void AskForRoom();
    void SendDue(Outgoing& segment, std::uint32_t number);
    void Add(std::uint8_t command, std::uint32_t time, std::uint32_t number,
             std::string_view data = {}, std::uint8_t fragment = 0);
    void Flush();

    std::uint32_t conversation_;
    Settings settings_;
    Output output_;
    std::uint32_t now_ = 0;

    // Sending: the first `inFlight_` have been sent; the first of all has the number `sendFirst_`.
    std::deque<Outgoing> outgoing_;
    std::uint32_t sendFirst_ = 0;
    std::uint32_t inFlight_ = 0;
    std::uint32_t remoteNext_ = 0;     // the peer has all below
    std::uint32_t remoteWindow_ = 128; // and room for so many more
    int timeout_ = 200;
    int roundTrip_ = 0, deviation_ = 0;
    int probeWait_ = 0;
    std::uint32_t nextProbe_ = 0;

    // Receiving: `incoming_` begins with the number `receiveNext_`.
    std::deque<Incoming> incoming_;
    std::uint32_t receiveNext_ = 0;
    Message unfinished_;
    int fragmentsLeft_ = 0;
    std::deque<Message> messages_;
    int unread_ = 0; // segments in `messages_`
    std::uint32_t sentAt_ = 0;
    std::vector<Acknowledgement> acknowledgements_;
    bool tellsRoom_ = false;

    std::string datagram_; // being filled
};

} // namespace engine
