// TChannel: messages over TCP, each behind its length in four bytes, lowest first.
#pragma once

#include "net/socket/StreamChannel.h"

namespace Network {

class TChannel final : public StreamChannel {
    DESCRIBED(TChannel)
    explicit TChannel(const std::string& address); // "127.0.0.1:7000"

    static constexpr std::uint32_t Shortest = 2, Longest = 1048560; // bytes of a message

private:
    void Begin() override { OnConnect(); }
    bool Put(const std::string& message) override;
    std::optional<std::string> Take(std::string& bytes) override;
};

} // namespace Network
