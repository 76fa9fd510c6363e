/*
 * Frames messages on a TCP stream: Put writes the length and then the bytes, and Take undoes this
 * once a whole message is in. Both hold to the same limits.
 */
#include "net/socket/TChannel.h"

namespace Network {

DESCRIBE(TChannel, StreamChannel)

TChannel::TChannel(const std::string& address)
    : StreamChannel(address, ErrorCode::ERR_SocketError, ErrorCode::ERR_PeerDisconnect) {}

bool TChannel::Put(const std::string& message) {
    std::size_t size = message.size();
    if (size < Shortest || size > Longest)
        return false;
    // A size of 300 goes out as 44, 1, 0, 0.
    Write(std::string{char(size), char(size >> 8), char(size >> 16), char(size >> 24)});
    Write(message);
    return true;
}

std::optional<std::string> TChannel::Take(std::string& bytes) {
    if (bytes.size() < 4)
        return std::nullopt;
    auto at = [&](int place) { return std::uint32_t(std::uint8_t(bytes[place])); };
    std::uint32_t size = at(0) | at(1) << 8 | at(2) << 16 | at(3) << 24;
    // Checked before waiting for the body: foreign bytes such as "GET " read as 542393671 and fail
    // at once.
    if (size < Shortest || size > Longest) {
        Log::Error(Format("recv packet size error, 可能是外网探测端口: {0}", size));
        OnError(ErrorCode::ERR_PacketParserError);
        return std::nullopt;
    }
    if (bytes.size() < 4 + size)
        return std::nullopt;
    std::string message = bytes.substr(4, size);
    bytes.erase(0, 4 + size);
    return message;
}

} // namespace Network
