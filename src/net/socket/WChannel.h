// WChannel: messages over a WebSocket.
#pragma once

#include "net/socket/StreamChannel.h"

namespace Network {

class WChannel final : public StreamChannel {
    DESCRIBED(WChannel)
    explicit WChannel(const std::string& address); // "127.0.0.1:7000/rooms"

    static constexpr std::size_t Longest = 65535; // bytes of a message

private:
    enum Kind : std::uint8_t {
        Continued = 0,
        Text = 1,
        Binary = 2,
        Close = 8,
        Ping = 9,
        Pong = 10
    };

    void Begin() override;
    bool Put(const std::string& message) override;
    std::optional<std::string> Take(std::string& bytes) override;
    void TakeAnswer(std::string& bytes);
    void SendFrame(Kind kind, std::string_view content);
    void TooLong(std::uint64_t size);

    std::string host_, path_, key_;
    std::string message_; // what has come of it
};

} // namespace Network
