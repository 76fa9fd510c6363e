/*
 * Drives both ends of the protocol by hand: the tests pass in the time, collect the datagrams that
 * an End sends and hand them to the other. No socket or real clock is involved, so the same calls
 * give the same bytes. The first tests compare single datagrams with ones written out in hex, or
 * check when something is sent again. Talk then joins two ends through a BadLine in each direction
 * and checks that all messages arrive once and in order, also while a test feeds in extra
 * datagrams.
 */
#include "engine/net/Kcp.h"
#include "tests/net/BadNetwork.h"
#include "tests/net/UsualKcp.h"

#include <gtest/gtest.h>

using engine::Kcp;

namespace {

// Reads pairs of hex digits. Spaces may stand between pairs but not within one.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size();) {
        if (hex[i] == ' ') {
            ++i;
            continue;
        }
        bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
        i += 2;
    }
    return bytes;
}

// One end with everything it has sent.
struct End {
    // The callback holds `this`, so an End must stay where it was made.
    explicit End(const Kcp::Settings& settings = {}, std::uint32_t conversation = 0x0A0B0C0D)
        : kcp(conversation, settings, [this](auto datagram) { sent.emplace_back(datagram); }) {}
    // Taking the datagrams empties the list, so the next look shows just what was sent since.
    std::vector<std::string> Sent() { return std::exchange(sent, {}); }
    Kcp kcp;
    std::vector<std::string> sent;
};

// conversation | command fragment window | time | number | next | size | data
const std::string hello =
    Bytes("0d0c0b0a 51 00 8000 e8030000 00000000 00000000 05000000") + "hello";
// Numbers have their low byte first: e8030000 is 1000, the time of the datagram that is confirmed,
// sent back unchanged. The next number, 1, says that all before it has arrived.
const std::string helloReceived = Bytes("0d0c0b0a 52 00 8000 e8030000 00000000 01000000 00000000");

TEST(Kcp, SpeaksTheProtocolByteForByte) {
    End a;
    a.kcp.Send("hello");
    a.kcp.Update(1000);
    EXPECT_EQ(a.Sent(), std::vector{hello});

    End b;
    EXPECT_TRUE(b.kcp.Input(hello));
    EXPECT_EQ(b.kcp.Receive(), "hello");
    // The answer carries the 1000 from hello, not the 1040 of this clock.
    b.kcp.Update(1040);
    EXPECT_EQ(b.Sent(), std::vector{helloReceived});

    EXPECT_TRUE(a.kcp.Input(helloReceived));
    EXPECT_EQ(a.kcp.Waiting(), 0);
    // Far beyond any first timeout: what is confirmed isn't sent again.
    a.kcp.Update(5000);
    EXPECT_TRUE(a.Sent().empty());
}

TEST(Kcp, CutsLongMessagesAndFillsDatagrams) {
    // A header takes 24 bytes, which leaves 60 - 24 = 36 for data. The 38 characters become 36 and
    // 2, and the fragment field counts the pieces still to come: 1, then 0. The second piece
    // leaves room for "end" with a header of its own: 24 + 2 + 24 + 3 = 53.
    End a({.mtu = 60});
    a.kcp.Send("abcdefghijklmnopqrstuvwxyz0123456789.."); // 36 fit
    a.kcp.Send("end");
    a.kcp.Update(0);
    EXPECT_EQ(a.Sent(),
              (std::vector{Bytes("0d0c0b0a 51 01 8000 00000000 00000000 00000000 24000000") +
                               "abcdefghijklmnopqrstuvwxyz0123456789",
                           Bytes("0d0c0b0a 51 00 8000 00000000 01000000 00000000 02000000") + ".." +
                               Bytes("0d0c0b0a 51 00 8000 00000000 02000000 00000000 03000000") +
                               "end"}));

    EXPECT_FALSE(a.kcp.Send(""));
    // One byte more than 127 pieces hold. What is refused leaves nothing in the queue, so the
    // three segments from above remain.
    EXPECT_FALSE(a.kcp.Send(std::string(36 * 127 + 1, 'x')));
    EXPECT_EQ(a.kcp.Waiting(), 3);
}

// Another window's worth goes out as soon as the first has arrived.
TEST(Kcp, WaitsForNoRound) {
    End a({.sendWindow = 1});
    a.kcp.Send("hello");
    a.kcp.Send("more");
    a.kcp.Update(1000);
    EXPECT_EQ(a.Sent(), std::vector{hello});
    a.kcp.Input(helloReceived);
    // One millisecond after the last update, so the freed window is used without waiting for an
    // interval to pass.
    a.kcp.Update(1001);
    ASSERT_EQ(a.sent.size(), 1);
    EXPECT_TRUE(a.sent[0].ends_with("more"));
}

// Such a peer hands a message over once all of it lies in its window: a longer one would block it.
TEST(Kcp, TheLongestMessageFitsIntoTheWindowOfOthers) {
    End a;
    std::vector<std::string> answers;
    UsualKcp b(0x0A0B0C0D, false, [&](auto datagram) { answers.emplace_back(datagram); });
    // 676 bytes and a header of 24 fill a datagram of 700. A window of 128 has room for 127
    // pieces.
    std::string longest(127 * 676, 'x');
    EXPECT_FALSE(a.kcp.Send(longest + "x"));
    EXPECT_TRUE(a.kcp.Send(longest) && a.kcp.Send("end"));
    std::vector<std::string> received;
    for (std::uint32_t now = 0; now < 1000; now += 20) {
        a.kcp.Update(now);
        for (const auto& datagram : a.Sent())
            b.Input(datagram);
        b.Update(now);
        for (const auto& datagram : std::exchange(answers, {}))
            EXPECT_TRUE(a.kcp.Input(datagram));
        while (auto message = b.Receive())
            received.push_back(*message);
    }
    EXPECT_TRUE(received == (std::vector{longest, std::string("end")}));
}

TEST(Kcp, ResendsWhatWasOvertakenAtOnceAndTheRestAfterATimeout) {
    End a;
    a.kcp.Send("one");
    a.kcp.Update(0);
    a.kcp.Send("two");
    a.kcp.Update(20);
    // Drops the first sending of both, so that what is found later was sent again.
    a.Sent();
    // The peer says that only the second has arrived.
    a.kcp.Input(Bytes("0d0c0b0a 52 00 8000 14000000 01000000 00000000 00000000"));
    a.kcp.Update(40);
    ASSERT_EQ(a.sent.size(), 1);
    EXPECT_TRUE(a.Sent()[0].ends_with("one"));

    // Sent again at 40, it waits 200 ms until 240 and 300 until 540. The next 450 end at 990,
    // which the steps of 20 make 1000, and 675 more end at 1675, which makes 1680.
    std::vector<int> times;
    for (int now = 60; now < 2000; now += 20) {
        a.kcp.Update(now);
        if (!a.Sent().empty())
            times.push_back(now);
    }
    // Of a wait of 200 ms, then half as long again each time.
    EXPECT_EQ(times, (std::vector{240, 540, 1000, 1680}));
}

TEST(Kcp, WaitsWhileThePeerHasNoRoomAndGoesOnWhenItReads) {
    End a, b({.receiveWindow = 4});
    for (int i = 0; i < 12; ++i)
        a.kcp.Send(std::to_string(i));
    std::uint32_t now = 0;
    // The clock goes on from one call to the next, so run(now + 20) below is a single step.
    auto run = [&](std::uint32_t until) {
        for (; now < until; now += 20) {
            a.kcp.Update(now);
            b.kcp.Update(now);
            for (const auto& datagram : a.Sent())
                b.kcp.Input(datagram);
            for (const auto& datagram : b.Sent())
                a.kcp.Input(datagram);
        }
    };
    run(3000);
    EXPECT_EQ(a.kcp.Waiting(), 4); // four wait to be read, and four more behind them

    std::string all;
    for (int i = 0; i < 100; ++i) {
        while (auto message = b.kcp.Receive())
            all += *message + " ";
        run(now + 20);
    }
    EXPECT_EQ(all, "0 1 2 3 4 5 6 7 8 9 10 11 ");
}

// The word that there is room again can get lost. Whoever waits for it asks.
TEST(Kcp, AsksForRoom) {
    End a;
    a.kcp.Send("hello");
    a.kcp.Update(0);
    // Confirms hello but names a window of 0, so the next message has to stay back.
    a.kcp.Input(Bytes("0d0c0b0a 52 00 0000 00000000 00000000 01000000 00000000"));
    a.Sent();
    a.kcp.Send("more");
    // Ends with the first datagram, which must be the question and not "more".
    for (std::uint32_t now = 20; a.sent.empty() && now < 20000; now += 20)
        a.kcp.Update(now);
    EXPECT_EQ(a.Sent(),
              std::vector{Bytes("0d0c0b0a 53 00 8000 00000000 00000000 00000000 00000000")});
    End b;
    b.kcp.Input(Bytes("0d0c0b0a 53 00 8000 00000000 00000000 00000000 00000000"));
    b.kcp.Update(0);
    EXPECT_EQ(b.Sent(),
              std::vector{Bytes("0d0c0b0a 54 00 8000 00000000 00000000 00000000 00000000")});
}

// -- Bad networks ------------------------------------------------------------------------------------

// Two ends that send each other messages of all lengths, and what came of it.
struct Talk {
    explicit Talk(const Faults& faults) : toB(faults, 1), toA(faults, 2) {}

    static std::string MessageOf(int number) {
        // The text follows from the number, so the receiver can check it without a list. Number 1
        // has 7919 % 3000 = 1919 letters; every 37th is long enough for 126 pieces, just under the
        // limit.
        int length = number % 37 == 0 ? 85000 : number * 7919 % 3000;
        return std::to_string(number) + ":" + std::string(length, char('a' + number % 26));
    }
    void Step() {
        if (time % 40 == 0 && count < 300) {
            // Both ends send the same number; the count goes up with the second.
            a.kcp.Send(MessageOf(count));
            b.kcp.Send(MessageOf(count++));
        }
        Exchange(a, toB);
        Exchange(b, toA);
        while (auto datagram = toA.Take(time))
            Take(a, *datagram);
        while (auto datagram = toB.Take(time))
            Take(b, *datagram);
        time += 10;
    }
    void Exchange(End& from, BadLine& line) {
        // The ends' clock passes zero at 4096 ms, in the midst of the talk. The line gets the
        // plain time, since it sorts by it and knows nothing of wrapping.
        from.kcp.Update(time + 0xFFFFF000); // which wraps around soon
        for (const auto& datagram : from.Sent()) {
            line.Put(time, datagram);
            allSent += datagram;
        }
    }
    void Take(End& end, const std::string& datagram) {
        EXPECT_TRUE(end.kcp.Input(datagram));
        // After the real datagram and before the messages are read, so that a disturbance can
        // still spoil them.
        disturb(end, datagram);
        while (auto message = end.kcp.Receive())
            received[&end == &a].push_back(*message);
    }
    void Run() {
        // The limit of ten minutes ends a talk that got stuck; the counts below then fail.
        while (time < 600000 && (count < 300 || a.kcp.Waiting() + b.kcp.Waiting() > 0))
            Step();
        for (auto& messages : received) {
            ASSERT_EQ(messages.size(), 300);
            for (int i = 0; i < 300; ++i)
                ASSERT_EQ(messages[i], MessageOf(i)) << i;
        }
    }

    End a, b;
    BadLine toB, toA;
    std::uint32_t time = 0;
    int count = 0;
    // Index 1 holds what came to a, 0 what came to b.
    std::vector<std::string> received[2];
    std::string allSent;
    std::function<void(End&, const std::string&)> disturb = [](End&, const std::string&) {};
};

TEST(Kcp, DeliversAllInOrderOverABadNetwork) {
    for (double loss : {0.0, 0.05, 0.3}) {
        SCOPED_TRACE(loss);
        Talk({.loss = loss, .twice = 0.1, .delay = 50, .disorder = 60}).Run();
    }
}

TEST(Kcp, ReplaysChangeNothingThatIsDelivered) {
    Talk talk({.loss = 0.1, .delay = 30, .disorder = 20});
    std::vector<std::string> seen[2];
    std::mt19937 random(5);
    talk.disturb = [&](End& end, const std::string& datagram) {
        auto& old = seen[&end == &talk.a];
        old.push_back(datagram);
        // The result is left open, since an old datagram may be well formed. Run finds out whether
        // a message came twice or out of order.
        for (int i = 0; i < 3; ++i)
            end.kcp.Input(old[random() % old.size()]);
    };
    talk.Run();
}

// What no peer can have sent leaves both ends as they were: they go on to send the same bytes.
TEST(Kcp, StrangersAndGarbageChangeNothing) {
    Faults faults{.loss = 0.1, .delay = 30, .disorder = 20};
    // The same faults and seeds: as long as both talks send the same datagrams, they lose and
    // delay the same ones.
    Talk quiet(faults), disturbed(faults);
    std::mt19937 random(7);
    disturbed.disturb = [&](End& end, const std::string& datagram) {
        std::string stranger = datagram, command = datagram, future = datagram;
        // Never a change by 0, so the conversation number is surely another one. Commands begin at
        // 81, so the next line stays below them. Byte 19 is the highest of the next number, which
        // lands far beyond anything sent.
        stranger[random() % 4] ^= char(1 + random() % 255);
        command[4] = char(random() % 81);
        future[19] = 0x7F; // confirms what was never sent
        for (const auto& garbage : {stranger, command, future, datagram + "x", std::string(),
                                    datagram.substr(0, datagram.size() - 1)})
            EXPECT_FALSE(end.kcp.Input(garbage));
    };
    for (int i = 0; i < 2000; ++i) {
        quiet.Step();
        disturbed.Step();
    }
    // Compared as a bool, so that a failure doesn't print all the bytes.
    EXPECT_TRUE(quiet.allSent == disturbed.allSent);
    EXPECT_EQ(quiet.received[0].size(), disturbed.received[0].size());
}

} // namespace
