/*
 * Carries bytes over a non-blocking TCP socket. Connect only starts the connection; Update finds
 * out how that went, then writes what Send has queued and appends what came in to `received`.
 * Bytes the system doesn't take stay in `outgoing_` for the next round. `given_` counts all that
 * was ever queued, modulo 2^32, and the marks for HasArrived are places in that count.
 */
#include "engine/net/TcpStream.h"

#include "engine/net/UdpSocket.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <memory>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace engine {

static std::unexpected<std::string> SystemError(int number) {
    return Failure(std::string("TCP: ") + std::strerror(number));
}

Result<TcpStream> TcpStream::Connect(const std::string& address) {
    auto numeric = UdpAddress::Parse(address);
    if (!numeric)
        return Failure(numeric.error());
    // For "[::1]:7002" the cut at the last colon leaves "[::1]", and the brackets go next, as
    // getaddrinfo wants "::1".
    std::string host = numeric->ToText();
    host.resize(host.rfind(':'));
    if (numeric->IsV6())
        host = host.substr(1, host.size() - 2); // of "[::1]"
    // With both parts numeric, getaddrinfo has no name to look up and so doesn't wait for a name
    // server.
    addrinfo hints{};
    hints.ai_flags = AI_NUMERICHOST | AI_NUMERICSERV;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (::getaddrinfo(host.c_str(), std::to_string(numeric->Port()).c_str(), &hints, &found) != 0)
        return Failure("no address: " + address);
    std::unique_ptr<addrinfo, decltype(&::freeaddrinfo)> target(found, &::freeaddrinfo);

    // The stream owns the handle from here on, so each early return below closes it.
    TcpStream stream(::socket(target->ai_family, SOCK_STREAM, 0));
    if (stream.handle_ < 0)
        return SystemError(errno);
    ::fcntl(stream.handle_, F_SETFL, O_NONBLOCK);
    ::fcntl(stream.handle_, F_SETFD, FD_CLOEXEC);
    // Small writes go out at once instead of being held back until earlier ones are acknowledged.
    int on = 1;
    ::setsockopt(stream.handle_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    // EINPROGRESS is the usual answer of a non-blocking socket; Update learns the outcome.
    if (::connect(stream.handle_, target->ai_addr, target->ai_addrlen) != 0 && errno != EINPROGRESS)
        return SystemError(errno);
    return stream;
}

// Starting from -1, the swap leaves `other` with no handle, and its destructor closes nothing.
TcpStream::TcpStream(TcpStream&& other) noexcept : handle_(-1) { *this = std::move(other); }

TcpStream& TcpStream::operator=(TcpStream&& other) noexcept {
    std::swap(handle_, other.handle_);
    std::swap(isConnected_, other.isConnected_);
    std::swap(isEnded_, other.isEnded_);
    std::swap(given_, other.given_);
    outgoing_.swap(other.outgoing_);
    received.swap(other.received);
    return *this;
}

TcpStream::~TcpStream() {
    if (handle_ >= 0)
        ::close(handle_);
}

void TcpStream::Send(std::string_view bytes) {
    outgoing_ += bytes;
    given_ += std::uint32_t(bytes.size());
}

// Counts what the other end's system has acknowledged, which its program may not have read yet.
// With 1000 bytes given, 200 still queued here and 300 unconfirmed, 500 have arrived: mark 500 is
// reached, 501 is not. The signed difference stays right when the count wraps, while the two are
// less than 2^31 apart.
bool TcpStream::HasArrived(std::uint32_t mark) const {
    int unconfirmed = 0; // of what the system has taken
    ::ioctl(handle_, TIOCOUTQ, &unconfirmed);
    std::uint32_t arrived = given_ - std::uint32_t(outgoing_.size()) - std::uint32_t(unconfirmed);
    return std::int32_t(arrived - mark) >= 0;
}

double TcpStream::RoundTrip() const {
    tcp_info info{};
    socklen_t size = sizeof info;
    ::getsockopt(handle_, IPPROTO_TCP, TCP_INFO, &info, &size);
    // The system counts in microseconds: 250000 becomes 0.25.
    return info.tcpi_rtt / 1e6;
}

Result<void> TcpStream::Update() {
    if (isEnded_) // told after what came before has been read
        return Failure("TCP: the other end has closed the connection");
    if (!isConnected_) {
        // A socket becomes writable when connecting has ended either way, so SO_ERROR must tell
        // success from failure. Until then Update succeeds without doing anything.
        pollfd ready{handle_, POLLOUT, 0};
        if (::poll(&ready, 1, 0) <= 0)
            return {};
        int error = 0;
        socklen_t size = sizeof error;
        ::getsockopt(handle_, SOL_SOCKET, SO_ERROR, &error, &size);
        if (error != 0)
            return SystemError(error);
        isConnected_ = true;
    }
    if (auto written = Write(); !written)
        return written;
    Read();
    return {};
}

Result<void> TcpStream::Write() {
    std::size_t written = 0;
    while (written < outgoing_.size()) {
        ssize_t size =
            ::send(handle_, outgoing_.data() + written, outgoing_.size() - written, MSG_NOSIGNAL);
        if (size < 0 && errno == EINTR)
            continue;
        if (size < 0 && (errno == EAGAIN || errno == EWOULDBLOCK))
            break;
        if (size < 0)
            return SystemError(errno);
        written += std::size_t(size);
    }
    outgoing_.erase(0, written);
    return {};
}

void TcpStream::Read() {
    char buffer[16384];
    // At most 16 times 16384 bytes, 262144 in all, are taken in one call, so a fast sender can't
    // hold up the caller.
    for (int i = 0; i < 16; ++i) { // the rest can wait until this much is read
        ssize_t size = ::recv(handle_, buffer, sizeof buffer, 0);
        if (size > 0)
            received.append(buffer, std::size_t(size));
        else if (size < 0 && (errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR))
            return;
        else {
            // Zero bytes mean an orderly close; other errors end the stream too. Only the next
            // Update reports it.
            isEnded_ = true;
            return;
        }
    }
}

} // namespace engine
