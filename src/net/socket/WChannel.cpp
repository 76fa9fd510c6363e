/*
 * Speaks the client's side of a WebSocket over a TCP stream. Begin sends the HTTP request, and
 * Take first waits for the answer to it; only when TakeAnswer has found the right proof does
 * OnConnect make the channel usable. From then on Take cuts frames off the front of the received
 * bytes, answers pings and gathers the parts of a message in message_, while Put sends each
 * message as one masked binary frame.
 */
#include "net/socket/WChannel.h"

#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"

namespace Network {

DESCRIBE(WChannel, StreamChannel)

static constexpr std::size_t LongestAnswer = 16384; // of HTTP

static std::string HostOf(const std::string& address) {
    return address.substr(0, address.find('/'));
}

// The base is built before host_ exists, so HostOf runs again for it. path_ needs host_ to be
// declared before it.
WChannel::WChannel(const std::string& address)
    : StreamChannel(HostOf(address), ErrorCode::ERR_WebsocketConnectError,
                    ErrorCode::ERR_WebsocketRecvError),
      host_(HostOf(address)), path_(address.substr(host_.size())),
      key_(engine::ToBase64(engine::RandomBytes(16))) {}

// -- The handshake -----------------------------------------------------------------------------------

void WChannel::Begin() {
    Write(Format("GET {0} HTTP/1.1\r\nHost: {1}\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                 "Sec-WebSocket-Key: {2}\r\nSec-WebSocket-Version: 13\r\n\r\n",
                 path_.empty() ? "/" : path_, host_, key_));
}

void WChannel::TakeAnswer(std::string& bytes) {
    std::size_t end = bytes.find("\r\n\r\n");
    if (end == bytes.npos) {
        // An answer may come in pieces, so its start is left in bytes for the next call, but only
        // up to this limit.
        if (bytes.size() > LongestAnswer)
            OnError(ErrorCode::ERR_WebsocketConnectError);
        return;
    }
    std::string answer = bytes.substr(0, end + 2);
    // Only the answer is removed; frames that came right behind it stay for Take, which goes on
    // with them in the same call.
    bytes.erase(0, end + 4);
    std::string proof =
        engine::ToBase64(engine::Sha1(key_ + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11"));
    bool isProven = false;
    // Header names may come in any case, so only the name is compared in lower case. The proof is
    // base64, where case counts; it starts after the 21 characters of the name and colon.
    for (const std::string& line : engine::Split(answer, "\r\n"))
        isProven |= engine::ToLower(line).starts_with("sec-websocket-accept:") &&
                    engine::Trim(std::string_view(line).substr(21)) == proof;
    if (answer.starts_with("HTTP/1.1 101") && isProven)
        return OnConnect();
    Log::Warning("no WebSocket: " + answer.substr(0, answer.find('\r')));
    OnError(ErrorCode::ERR_WebsocketConnectError);
}

// -- Frames (RFC 6455, 5.2) --------------------------------------------------------------------------

static constexpr std::uint8_t Last = 0x80, Reserved = 0x70, KindBits = 0x0F; // of the first byte
static constexpr std::uint8_t Masked = 0x80, SizeBits = 0x7F;                // of the second
// Sizes below these stand in the second byte; in place of others it says how many bytes follow.
static constexpr std::uint8_t SizeInTwoBytes = 126, SizeInEightBytes = 127;

void WChannel::SendFrame(Kind kind, std::string_view content) {
    std::size_t size = content.size();
    std::string frame = {char(Last | kind)};
    // 300 bytes are sent as 254, 1, 44: the mask bit with 126, then the size, high byte first. Two
    // bytes are enough because Put refuses more than 65535.
    if (size < SizeInTwoBytes)
        frame += char(Masked | size);
    else
        frame += {char(Masked | SizeInTwoBytes), char(size >> 8), char(size)};
    std::string mask = engine::RandomBytes(4); // clients mask what they send
    frame += mask;
    for (std::size_t i = 0; i < size; ++i)
        frame += char(content[i] ^ mask[i % 4]);
    Write(frame);
}

bool WChannel::Put(const std::string& message) {
    if (message.size() > Longest)
        return false;
    SendFrame(Binary, message);
    return true;
}

void WChannel::TooLong(std::uint64_t size) {
    SendFrame(Close, "\x03\xF1" + Format("message too big: {0}", size)); // status 1009
    OnError(ErrorCode::ERR_WebsocketMessageTooBig);
}

std::optional<std::string> WChannel::Take(std::string& bytes) {
    if (!IsConnected()) {
        // OnConnect and OnError may end this channel, so self is asked before IsConnected.
        Ref<WChannel> self = this;
        TakeAnswer(bytes);
        if (!self || !IsConnected())
            return std::nullopt;
    }
    while (bytes.size() >= 2) {
        auto at = [&](std::size_t place) { return std::uint64_t(std::uint8_t(bytes[place])); };
        std::uint64_t size = at(1) & SizeBits;
        std::size_t header = size == SizeInEightBytes ? 10 : size == SizeInTwoBytes ? 4 : 2;
        if (bytes.size() < header)
            return std::nullopt;
        // The 126 or 127 only told the width, so the real size is read anew: 126, 1, 44 gives 1 *
        // 256 + 44 = 300.
        if (header > 2)
            size = 0;
        for (std::size_t i = 2; i < header; ++i)
            size = size << 8 | at(i);
        auto kind = Kind(at(0) & KindBits);
        bool isLast = at(0) & Last, isMasked = at(1) & Masked;
        // A server must not mask, and Begin asks for no extension that would use the reserved
        // bits. Kinds 3 to 7 and above 10 have no meaning here.
        if (isMasked || (at(0) & Reserved) || (kind > Binary && kind < Close) || kind > Pong) {
            OnError(ErrorCode::ERR_WebsocketRecvError);
            return std::nullopt;
        }
        // Size is tested alone first, as a huge 64-bit size could wrap round in the sum. 60000
        // bytes gathered and 10000 more are refused before the content is awaited.
        if (size > Longest || message_.size() + size > Longest) {
            TooLong(message_.size() + size);
            return std::nullopt;
        }
        if (bytes.size() < header + size)
            return std::nullopt;
        std::string content = bytes.substr(header, size);
        bytes.erase(0, header + size);
        if (kind == Close) {
            OnError(ErrorCode::ERR_WebsocketPeerReset);
            return std::nullopt;
        }
        if (kind == Ping)
            SendFrame(Pong, content);
        // Pings and pongs may come between the parts of a message and must not get into message_.
        if (kind >= Close)
            continue;
        message_ += content;
        if (isLast)
            return std::exchange(message_, {});
    }
    return std::nullopt;
}

} // namespace Network
