/*
 * Wraps non-blocking UDP sockets and the numeric addresses they use. UdpAddress keeps IPv4 and
 * IPv6 in one comparable form; NameOf turns it into the system's form for bind and sendto, and
 * Read turns it back after recvfrom and getsockname. Open makes and binds the socket, and after
 * that neither Send nor Receive waits. Received bytes lie in the socket's one buffer, which the
 * next Receive overwrites.
 */
#include "engine/net/UdpSocket.h"

#include "engine/base/Numbers.h"

#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace engine {

// -- Addresses ---------------------------------------------------------------------------------------

Result<UdpAddress> UdpAddress::Parse(std::string_view text) {
    // The last colon divides host and port, so "::1:7002" gives "::1" and 7002. Without a colon
    // the whole text becomes the host, and the missing port makes it fail below.
    std::size_t colon = text.rfind(':');
    std::string host(text.substr(0, colon));
    auto port = colon == text.npos ? std::nullopt : ParseInteger(text.substr(colon + 1));
    if (host.starts_with('[') && host.ends_with(']'))
        host = host.substr(1, host.size() - 2);
    UdpAddress address;
    // A colon left in the host can only belong to IPv6.
    address.isV6_ = host.find(':') != host.npos;
    // For IPv4, inet_pton fills the first four bytes and the other twelve stay zero, which
    // comparing addresses relies on.
    if (!port || *port < 0 || *port > 65535 ||
        ::inet_pton(address.isV6_ ? AF_INET6 : AF_INET, host.c_str(), address.bytes_.data()) != 1)
        return Failure("not an IP address with a port: " + std::string(text));
    address.port_ = std::uint16_t(*port);
    return address;
}

std::string UdpAddress::ToText() const {
    char text[INET6_ADDRSTRLEN] = {};
    ::inet_ntop(isV6_ ? AF_INET6 : AF_INET, bytes_.data(), text, sizeof text);
    return (isV6_ ? '[' + std::string(text) + ']' : text) + ':' + std::to_string(port_);
}

namespace {

// The system's form of an address.
struct Name {
    // Has room for either kind. `size` starts as that room, because recvfrom and getsockname read
    // it as a limit and then put the real length there.
    sockaddr_storage storage{};
    socklen_t size = sizeof storage;
    sockaddr* Get() { return reinterpret_cast<sockaddr*>(&storage); }
    sockaddr_in& V4() { return reinterpret_cast<sockaddr_in&>(storage); }
    sockaddr_in6& V6() { return reinterpret_cast<sockaddr_in6&>(storage); }
};

// The port goes into network byte order, and `size` becomes the exact length for the kind of
// address.
Name NameOf(bool isV6, const std::uint8_t* bytes, std::uint16_t port) {
    Name name;
    if (isV6) {
        name.size = sizeof(sockaddr_in6);
        name.V6().sin6_family = AF_INET6;
        name.V6().sin6_port = htons(port);
        std::memcpy(&name.V6().sin6_addr, bytes, 16);
    } else {
        name.size = sizeof(sockaddr_in);
        name.V4().sin_family = AF_INET;
        name.V4().sin_port = htons(port);
        std::memcpy(&name.V4().sin_addr, bytes, 4);
    }
    return name;
}

std::uint16_t Read(Name& name, bool& isV6, std::uint8_t* bytes) {
    isV6 = name.storage.ss_family == AF_INET6;
    // Callers may reuse an address. Without this, an IPv4 sender that follows an IPv6 one would
    // keep twelve old bytes and compare as somebody else.
    std::memset(bytes, 0, 16);
    if (isV6)
        std::memcpy(bytes, &name.V6().sin6_addr, 16);
    else
        std::memcpy(bytes, &name.V4().sin_addr, 4);
    return ntohs(isV6 ? name.V6().sin6_port : name.V4().sin_port);
}

std::unexpected<std::string> SystemError(const char* what) {
    return Failure(std::string(what) + ": " + std::strerror(errno));
}

} // namespace

// -- The socket --------------------------------------------------------------------------------------

Result<UdpSocket> UdpSocket::Open(const UdpAddress& local) {
    UdpSocket socket(::socket(local.isV6_ ? AF_INET6 : AF_INET, SOCK_DGRAM, 0));
    if (socket.handle_ < 0)
        return SystemError("no UDP socket");
    ::fcntl(socket.handle_, F_SETFL, O_NONBLOCK);
    ::fcntl(socket.handle_, F_SETFD, FD_CLOEXEC);
    // Here lies what comes while a phone sleeps. What finds no room is repeated seconds later.
    const int received = 262144, sent = 65536;
    ::setsockopt(socket.handle_, SOL_SOCKET, SO_RCVBUF, &received, sizeof received);
    ::setsockopt(socket.handle_, SOL_SOCKET, SO_SNDBUF, &sent, sizeof sent);
    Name name = NameOf(local.isV6_, local.bytes_.data(), local.port_);
    if (::bind(socket.handle_, name.Get(), name.size) != 0)
        return SystemError(("can't use " + local.ToText()).c_str());
    return socket;
}

// All zero bytes mean any local address, and port 0 lets the system choose. The kind must match,
// since an IPv4 socket can't send to an IPv6 address.
Result<UdpSocket> UdpSocket::OpenFor(const UdpAddress& remote) {
    UdpAddress any;
    any.isV6_ = remote.isV6_;
    return Open(any);
}

// The handle left behind is -1, so the destructor of `other` doesn't close the socket that has
// moved here.
UdpSocket::UdpSocket(UdpSocket&& other) noexcept
    : handle_(std::exchange(other.handle_, -1)), buffer_(std::move(other.buffer_)) {}

UdpSocket& UdpSocket::operator=(UdpSocket&& other) noexcept {
    std::swap(handle_, other.handle_);
    buffer_.swap(other.buffer_);
    return *this;
}

UdpSocket::~UdpSocket() {
    if (handle_ >= 0)
        ::close(handle_);
}

// Asks the system, so a port it chose itself is known too. If the call fails, the result is the
// default address with port 0.
UdpAddress UdpSocket::Local() const {
    Name name;
    UdpAddress address;
    if (::getsockname(handle_, name.Get(), &name.size) == 0)
        address.port_ = Read(name, address.isV6_, address.bytes_.data());
    return address;
}

Result<void> UdpSocket::Send(const UdpAddress& to, std::string_view datagram) {
    Name name = NameOf(to.isV6_, to.bytes_.data(), to.port_);
    while (::sendto(handle_, datagram.data(), datagram.size(), 0, name.Get(), name.size) < 0) {
        // A full buffer counts as success and the datagram is dropped. An interrupted call is
        // tried again, and other errors are reported.
        if (errno == EAGAIN || errno == EWOULDBLOCK || errno == ENOBUFS)
            return {};
        if (errno != EINTR)
            return SystemError("can't send");
    }
    return {};
}

std::optional<std::string_view> UdpSocket::Receive(UdpAddress& from) {
    Name name;
    ssize_t size = ::recvfrom(handle_, buffer_.data(), buffer_.size(), 0, name.Get(), &name.size);
    // Nothing waiting and a failed call look the same to the caller. An empty datagram is
    // different: it gives an empty view. The buffer's 65536 bytes exceed the largest ordinary UDP
    // payload, so none is cut off.
    if (size < 0)
        return std::nullopt;
    from.port_ = Read(name, from.isV6_, from.bytes_.data());
    return std::string_view(buffer_.data(), size);
}

} // namespace engine
