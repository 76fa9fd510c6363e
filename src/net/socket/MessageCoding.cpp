/*
 * Packs a message behind a seven-byte header and takes such frames off the front of a buffer.
 * Bytes are removed only once a whole frame is there, so a caller can append more and try again.
 */
#include "net/socket/MessageCoding.h"

#include "proto/Message.h"

namespace Network {

MessageInfo::MessageInfo(Network::Opcode id, const Protos::Message& message)
    : Opcode(std::uint16_t(id)), Message(message.Serialize()) {}

std::string MessageCoding::EncodeforProto(const MessageInfo& info) {
    std::size_t size = info.Message.size();
    std::string frame = {
        char(info.Opcode >> 8), char(info.Opcode), char(info.type), char(size >> 24),
        char(size >> 16),       char(size >> 8),   char(size)};
    return frame + info.Message;
}

Result<std::optional<MessageInfo>> MessageCoding::DecodeforProto(std::string& bytes) {
    if (bytes.size() < HeaderSize)
        return std::nullopt;
    // By way of uint8_t, or a signed char from 0x80 up would fill the higher bits with ones.
    auto at = [&](int place) { return std::uint32_t(std::uint8_t(bytes[place])); };
    std::size_t size = at(3) << 24 | at(4) << 16 | at(5) << 8 | at(6);
    // Checked before waiting for the body, so an excessive length fails at once.
    if (size > LongestBody)
        return engine::Failure("a frame of " + ToText(size) + " bytes");
    if (bytes.size() < HeaderSize + size)
        return std::nullopt;
    MessageInfo info;
    info.Opcode = std::uint16_t(at(0) << 8 | at(1));
    info.type = std::uint8_t(at(2));
    info.Message = bytes.substr(HeaderSize, size);
    bytes.erase(0, HeaderSize + size);
    return info;
}

} // namespace Network
