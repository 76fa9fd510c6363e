// UdpSocket: sends and receives datagrams without ever waiting.
#pragma once

#include "engine/base/Errors.h"

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A numeric IP address with a port: "127.0.0.1:7002". Names are not looked up.
class UdpAddress {
public:
    UdpAddress() = default;
    static Result<UdpAddress> Parse(std::string_view text); // IPv6 too: "::1:7002" or "[::1]:7002"
    std::string ToText() const;

    bool IsV6() const { return isV6_; }
    std::uint16_t Port() const { return port_; }
    auto operator<=>(const UdpAddress&) const = default;

private:
    friend class UdpSocket;
    bool isV6_ = false;
    std::array<std::uint8_t, 16> bytes_{};
    std::uint16_t port_ = 0;
};

class UdpSocket {
public:
    // Port 0 lets the system choose one.
    static Result<UdpSocket> Open(const UdpAddress& local);
    // For talking to `remote`: on any port, of the same kind.
    static Result<UdpSocket> OpenFor(const UdpAddress& remote);
    UdpSocket(UdpSocket&& other) noexcept;
    UdpSocket& operator=(UdpSocket&& other) noexcept;
    ~UdpSocket();

    UdpAddress Local() const;
    // A datagram that finds no room is lost, as others are on their way.
    Result<void> Send(const UdpAddress& to, std::string_view datagram);
    // What has arrived next, if anything. It stays readable until the next call.
    std::optional<std::string_view> Receive(UdpAddress& from);

private:
    explicit UdpSocket(int handle) : handle_(handle), buffer_(65536) {}
    int handle_;
    std::vector<char> buffer_;
};

} // namespace engine
