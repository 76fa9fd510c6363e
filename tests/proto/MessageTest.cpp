/*
 * Checks how messages turn into bytes and text and back, and how they copy, compare and merge.
 * Bytes are written as hex in the tables; they go through FromHex into a message that is looked up
 * by its name, and what comes out is held against the same row. Damaged input has to come back as
 * an error and not as a half-read message. The later tests work on the typed messages directly,
 * where parts inside a message may be absent.
 */
#include "engine/base/Any.h"
#include "engine/base/Create.h"
#include "engine/data/Encode.h"
#include "proto/Descriptor.h"
#include "proto/cdr.pb.h"
#include "proto/clients.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

using namespace std::string_literals;

// Two digits make one byte, so "0a04" gives the bytes 10 and 4. A single digit left at the end is
// dropped, and std::stoi throws on a pair that starts with no hex digit.
std::string FromHex(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < hex.size(); i += 2)
        bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

// The name must be a known one, since what FindMessage gives is used unchecked. An error from
// MergeFrom is handed on, and the message that was begun is dropped with it.
engine::Result<engine::Shared<Protos::Message>> Parse(std::string_view name, std::string_view hex) {
    auto message = Protos::FindMessage(name)->Make();
    if (auto merged = message->MergeFrom(FromHex(hex)); !merged)
        return std::unexpected(merged.error());
    return message;
}

// One row: the message's name, its bytes in hex and the text it prints as. Most rows leave `sent`
// null, which means that writing gives back the very bytes that were read.
struct Exchanged {
    const char* message;
    const char* bytes;
    const char* text;
    const char* sent = nullptr; // what writing gives, when it isn't `bytes`
};

// What peers send and expect, byte for byte.
TEST(MessageTest, ReadsAndWritesWhatPeersSpeak) {
    // The first row in full: 0a 04 is field 1 with four bytes, in which 08 0c is value 12 and 10
    // 03 is color 3; then 12 02 is field 2 with the two characters "t1". A negative number takes
    // ten bytes, as in PokerPreparePush.
    const Exchanged all[] = {
        {"PokerPlayCardsRequest", "0a04080c100312027431",
         R"({ "result": [ { "value": 12, "color": 3 } ], "Guid": "t1" })"},
        {"PokerPrepareResponse", "0a002002", R"({ "Result": { }, "pos": 2 })"},
        {"PokerPreparePush", "20ffffffffffffffffff01", R"({ "pos": -1 })"},
        {"RoomJoinRequest", "48808080801052016a", R"({ "TeamId": "4294967296", "Jcode": "j" })"},
        {"SUser", "5a0303ac02", R"({ "Stage": [ 3, 300 ] })"},
        {"WereWolfInfo", "420a0a06506c61796572100c", R"({ "Setting": { "Player": 12 } })"},
        {"DMMAtkPush", "32060a016b120101", R"({ "Values": { "k": "AQ==" } })"},
        {"RoomInfo", "820100", R"({ "Hop": { } })"},
        {"G2SDisconnectPush", "080112016d1a0161", R"({ "code": 1, "msg": "m", "LocalAddr": "a" })"},
        {"SyncUserPosition", "0d0000c03f", R"({ "X": 1.5 })"},
        {"SyncUserPosition", "0d0000c07f", R"({ "X": "NaN" })"},
        {"UserMould", "2001", R"({ "mouldGerden": 1 })"},
        // Bytes of another form than ours, or with fields that we don't know.
        {"Result", "080112016d2a0178", R"({ "Code": 1, "Msg": "m" })", "080112016d"},
        {"Result", "0a0178080108021000", R"({ "Code": 2 })", "0802"},
        {"Result", "08010800", "{ }", ""},
        {"SUser", "580358ac02", R"({ "Stage": [ 3, 300 ] })", "5a0303ac02"},
        {"RoomJoinPush", "0a050a030a01610a050a03120162",
         R"({ "UserInfo": { "UserInfo": { "UserId": "a", "Ext": "Yg==" } } })",
         "0a080a060a0161120162"},
        {"State", "0a060a01611201310a030a01620a060a0161120132",
         R"({ "Values": { "a": "Mg==", "b": "" } })", "0a060a01611201320a030a0162"},
        {"UserInfo", "0a0361ff62", R"({ "UserId": "a�b" })", "0a0561efbfbd62"},
    };
    for (const Exchanged& exchanged : all) {
        SCOPED_TRACE(exchanged.message + " "s + exchanged.bytes);
        auto message = Parse(exchanged.message, exchanged.bytes);
        // A row that can't be read ends the whole test, because the lines below use the message.
        ASSERT_TRUE(message);
        EXPECT_EQ((*message)->ToText(), exchanged.text);
        EXPECT_EQ(engine::ToHex((*message)->Serialize()),
                  exchanged.sent ? exchanged.sent : exchanged.bytes);
        // The size is worked out apart from the writing, so the two could drift apart unseen.
        EXPECT_EQ((*message)->CalculateSize(), (*message)->Serialize().size());
    }
}

TEST(MessageTest, RefusesDamagedBytes) {
    // 7b is 15 * 8 + 3, the start of a group in field 15. A reader that calls itself for each
    // group without a limit would run out of stack here.
    std::string groups; // groups inside each other, in a field that nobody knows
    for (int i = 0; i < 100000; ++i)
        groups += "7b";
    // The first round adds only the length 00 to the leading 0a, and each later one a whole
    // "0a00", which makes 300000 empty members in 600000 bytes.
    std::string crowd = "0a"; // more members than any room has
    for (int i = 0; i < 300000; ++i)
        crowd += i ? "0a00" : "00";
    // The numbers behind some rows: 12 05 promises five characters and three follow; ffffffff07 is
    // 2147483647; a number may take ten bytes at most, and the endless one has eleven.
    const std::pair<const char*, std::string> all[] = {
        {"Result", "08"},                       // no value
        {"Result", "1205616263"},               // two characters short
        {"Result", "00"},                       // no field
        {"Result", "0401"},                     // number 0
        {"Result", "08ffffffffffffffffffff01"}, // a number that never ends
        {"Result", "12ffffffff07"},             // 2 GB of text
        {"Result", "12ffffffffffffffffff01"},   // a negative length
        {"Result", "0c"},                       // the end of a group that never began
        {"SyncUserPosition", "0d0000"},         // half a number
        {"SUser", "5a0203ac"},                  // a list that ends inside a number
        {"RoomJoinPush", "0a030a056162636465"}, // a part longer than what it is in
        {"State", "0a060a056162636465"},        // the same in a map
        {"Result", groups},
        {"RoomInfo", crowd},
    };
    for (const auto& [message, bytes] : all)
        EXPECT_FALSE(Parse(message, bytes)) << message << " " << bytes.substr(0, 40);
    // 65 << 20 is 65 MiB, handed over in one piece.
    EXPECT_FALSE(Protos::UserInfo::Parse(std::string(65 << 20, '\0')));
    EXPECT_FALSE(Protos::FindMessage("NoSuchMessage"));
}

TEST(MessageTest, CopiesShareNothing) {
    Protos::RoomUserInfo user;
    user.UserInfo.Make().UserId = "lin";
    user.UserState.Make().Values["lin"] = "here";
    Protos::RoomInfo room;
    // The list holds two copies of one user, so a shared part would show between its members as
    // well as between the rooms.
    room.Users = {user, user};

    Protos::RoomInfo copy = room.Clone();
    EXPECT_EQ(copy, room);
    copy.Users[0].UserInfo->UserId = "wei";
    copy.Users[1].UserState = nullptr;
    EXPECT_EQ(room.Users[0].UserInfo->UserId, "lin");
    EXPECT_EQ(room.Users[1], user);
    EXPECT_FALSE(copy == room);
    // An absent part throws when it is used, so it can't be mistaken for an empty one.
    EXPECT_THROW(copy.Users[1].UserState->Values.clear(), engine::EmptyReference);
}

TEST(MessageTest, ComparesByValue) {
    Protos::State a, b;
    a.Values = {{"x", "1"}, {"y", "2"}};
    b.Values = {{"y", "2"}, {"x", "1"}};
    EXPECT_EQ(a, b) << "the order of a map doesn't count";
    b.Values["x"] = "3";
    EXPECT_FALSE(a == b);

    Protos::SyncPush absent, empty;
    empty.UserState.Make();
    // A part that is there but empty differs from one that is absent.
    EXPECT_FALSE(absent == empty);

    Protos::RobotData robot;
    robot.Pos = {NAN};
    // NaN in a list equals itself, whereas in a single field, as below, it doesn't. So a message
    // with such a field isn't even equal to its own clone.
    EXPECT_EQ(robot, robot.Clone());
    Protos::SyncUserPosition position;
    position.X = NAN;
    EXPECT_FALSE(position == position.Clone());

    Protos::MoxFpsSync first;
    Protos::MoxTpsSync third;
    // The cast picks the comparison of the base class, which has to tell the types apart as well.
    EXPECT_FALSE(static_cast<Protos::Message&>(first) == third);
}

TEST(MessageTest, MergingKeepsTheOrderOfMapsAndWhatTheOtherLacks) {
    Protos::SyncPush push, more;
    push.Step = 7;
    push.UserState.Make().Values = {{"first", "1"}, {"second", "2"}};
    more.UserState.Make().Values = {{"third", "3"}, {"first", "4"}};
    push.MergeFrom(more);

    Protos::SyncPush expected;
    expected.Step = 7;
    // "first" keeps its place and takes the new value, "third" goes to the end, and Step stays 7
    // as the other has none. The bytes are compared because == doesn't see the order of a map.
    expected.UserState.Make().Values = {{"first", "4"}, {"second", "2"}, {"third", "3"}};
    EXPECT_EQ(push.Serialize(), expected.Serialize());
    EXPECT_THROW(push.MergeFrom(Protos::State()), engine::Error);
}

TEST(MessageTest, TextsRefuseUnsetOnes) {
    Protos::UserInfo user;
    user.UserId = engine::Text("lin");
    // The assignment throws before it changes anything, so the old name is still there.
    EXPECT_THROW(user.UserId = engine::Text(), engine::Error);
    EXPECT_EQ(user.UserId, "lin");
}

TEST(MessageTest, TravelsThroughEventsAsWhatItIs) {
    // The name is also found with its package in front. Make is called without the type being
    // known here, and yet the event must answer to Result and to no other message.
    engine::Any event = Protos::FindMessage("protos.Result")->Make();
    EXPECT_TRUE(event.Is<engine::Shared<Protos::Result>>());
    EXPECT_FALSE(event.Is<engine::Shared<Protos::UserInfo>>());

    auto held = engine::Create<Protos::Result>();
    // Clone makes a new message; a plain copy of `held` would point to the same one.
    auto copy = Clone(held);
    copy->Code = 1;
    EXPECT_EQ(held->Code, 0);
}

} // namespace
