/*
 * Checks the wire form of messages both ways: a two-byte id, a byte of 1, a four-byte body length
 * and the body, with the high byte first in both numbers. The decoder works on one buffer that
 * grows as bytes come in, and cuts a frame off its front only when it is whole.
 */
#include "net/socket/MessageCoding.h"
#include "proto/chat.pb.h"

#include <gtest/gtest.h>

using Network::MessageCoding;
using Network::MessageInfo;
using Network::Opcode;
using namespace std::string_literals;

namespace {

TEST(MessageCoding, WritesFrames) {
    EXPECT_EQ(MessageCoding::EncodeforProto(MessageInfo(Opcode::SYN)), "\0\4\1\0\0\0\0"s);
    EXPECT_EQ(MessageCoding::EncodeforProto(MessageInfo(Opcode::LoginRequest)),
              "\0\x0a\1\0\0\0\0"s);

    Protos::ChatRequest chat;
    chat.ChatType = 2;
    EXPECT_EQ(MessageCoding::EncodeforProto({Opcode::DMMGameFinishPush, chat}),
              "\3\x94\1\0\0\0\2\x08\2"s);
    chat.Content = std::string(300, 'x');
    auto frame = MessageCoding::EncodeforProto({Opcode::ChatRequest, chat});
    EXPECT_EQ(frame.substr(3, 4), "\0\0\1\x31"s); // 2 + 3 + 300
    EXPECT_EQ(frame.size(), 7 + 305);
}

TEST(MessageCoding, CutsFramesOffWhatHasComeIn) {
    std::string bytes;
    auto take = [&](const std::string& more) {
        bytes += more;
        auto info = MessageCoding::DecodeforProto(bytes);
        EXPECT_TRUE(info);
        return *info ? ToText((*info)->Opcode) + ":" + (*info)->Message : "-";
    };
    EXPECT_EQ(take("\0\x65\1\0\0\0"s), "-");
    EXPECT_EQ(take("\5hell"s), "-");
    EXPECT_EQ(take("o"s), "101:hello");
    EXPECT_EQ(bytes, "");
    // Two frames come in at once, but one call hands out just the first; 0x0384, which is 900,
    // stays in the buffer for the next.
    EXPECT_EQ(take("\0\4\1\0\0\0\0"s + "\3\x84\1\0\0\0\1x"s), "4:");
    EXPECT_EQ(take(""), "900:x");
    EXPECT_EQ(take(""), "-");

    bytes = "\0\4\1\xFF\0\0\0"s; // a length that nobody sends
    EXPECT_FALSE(MessageCoding::DecodeforProto(bytes));
}

} // namespace
