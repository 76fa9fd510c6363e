// Whatever comes over the network breaks none of its readers, and they read no more than came. Also a target for
// libFuzzer: compile with -fsanitize=fuzzer.
#include "engine/net/Kcp.h"
#include "net/socket/MessageCoding.h"

#include <gtest/gtest.h>

#include <random>

// Pieces of the input come as datagrams of the right conversation, then as a stream of frames.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string input(reinterpret_cast<const char*>(data), size);
    std::size_t sent = 0, read = 0;
    engine::Kcp kcp(0x01010101, {}, [&](std::string_view datagram) {
        if (datagram.size() > 700)
            throw std::logic_error("a datagram is too long");
        sent += datagram.size();
    });
    for (std::size_t at = 0, now = 0; at < size; now += 20) {
        kcp.Send("message");
        kcp.Update(std::uint32_t(now));
        std::size_t length = std::uint8_t(input[at]);
        std::string datagram = input.substr(at + 1, length);
        datagram.replace(0, std::min<std::size_t>(4, datagram.size()), 4, '\1');
        kcp.Input(datagram);
        while (auto message = kcp.Receive())
            read += message->size();
        at += length + 1;
    }
    std::string frames = input;
    while (true) {
        auto info = Network::MessageCoding::DecodeforProto(frames);
        if (!info || !*info)
            break;
        read += (*info)->Message.size();
    }
    if (read > 2 * size)
        throw std::logic_error("more was read than came");
    return 0;
}

TEST(Fuzz, NothingFromTheNetworkBreaksItsReaders) {
    std::mt19937 random(11);
    for (int round = 0; round < 3000; ++round) {
        std::string input;
        for (int pieces = int(random() % 30); pieces > 0; --pieces) {
            // A segment that is nearly right gets furthest.
            std::string segment(4, '\1');
            for (int field : {81 + int(random() % 4), int(random() % 3), int(random() % 200), 0})
                segment += char(field);
            for (int i = 0; i < 3; ++i)
                segment += {char(random() % 8), 0, 0, 0};
            std::string data(random() % 20, 'x');
            segment += {char(data.size()), 0, 0, 0};
            segment += data;
            if (random() % 4 == 0)
                segment[random() % segment.size()] = char(random());
            input += char(segment.size()) + segment;
        }
        LLVMFuzzerTestOneInput(reinterpret_cast<const std::uint8_t*>(input.data()), input.size());
    }
}
