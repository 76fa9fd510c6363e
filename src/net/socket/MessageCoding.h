// MessageCoding: messages as the frames that travel. High bytes first: id (2), type (1), length of
// the body (4), body.
#pragma once

#include "net/socket/MessageInfo.h"

namespace Network {

class MessageCoding {
public:
    static constexpr std::size_t HeaderSize = 7;
    static constexpr std::size_t LongestBody = 16 << 20;

    static std::string EncodeforProto(const MessageInfo& info);

    // Takes the first frame off the bytes that have come in; none while a part is still to come.
    // After a failure nothing in these bytes can be told from the other.
    static Result<std::optional<MessageInfo>> DecodeforProto(std::string& bytes);
};

} // namespace Network
