/*
 * Checks how incoming messages find their commands and what those commands tell the rest of the
 * program. Raise passes a message straight to the dispatcher under the event name of its opcode,
 * so a test needs no traffic to set a command off. The tests then read call counters, the text
 * that watchers collected, or the error that was thrown.
 */
#include "core/events/MessageTypes.h"
#include "net/socket/NetDispatcher.h"
#include "proto/chat.pb.h"
#include "server/commands/CommadTable.h"
#include "tests/net/NetworkTest.h"

#include <set>

using Network::MessageInfo;
using Network::Opcode;

namespace {

class CommandsTest : public NetworkTest {
protected:
    // As if the server had sent it.
    static void Raise(const MessageInfo& info) {
        NetDispatcher::Dispatch(SocketEvent::NameOf(info.Opcode), info.Body());
    }
};

class Counter final : public ICommads {
    DESCRIBED(Counter)
    void Execute(const Any&) override { ++calls; }
    int calls = 0;
};
DESCRIBE(Counter, ICommads)

} // namespace

TEST_F(CommandsTest, EveryIdHasOneCommand) {
    std::set<int> ids;
    std::set<std::string_view> names;
    for (const CommadRow& row : CommadTable()) {
        EXPECT_TRUE(ids.insert(int(row.id)).second) << int(row.id);
        // IgnoredCommad may stand in many rows, so the check for duplicates skips it. For other
        // names, insert gives false the second time, which fails the test.
        EXPECT_TRUE(row.commad == "IgnoredCommad" || names.insert(row.commad).second) << row.commad;
        EXPECT_TRUE(row.Make()) << row.commad;
    }
    EXPECT_EQ(ids.size(), 136);
    // A command that is built but misspelt in the table would never be called.
    for (const Type* type : Type::All())
        if (type->Is(ICommads::StaticType()) && type->CanMake() &&
            type->ShortName() != "IgnoredCommad")
            EXPECT_TRUE(names.contains(type->Name())) << type->Name();
}

// An empty message means its fields' defaults, but for games that take it for a mistake.
TEST_F(CommandsTest, SomeIgnoreEmptyMessages) {
    struct Counting final : MessageCommad<Protos::RoomOnlinePush> {
        void Handle(const Protos::RoomOnlinePush&) override { ++calls; }
        int calls = 0;
    };
    auto command = Create<Counting>();
    command->Execute({});
    command->ignoresEmpty = true;
    command->Execute({});
    // These bytes are field 1, length 1 and the letter x. The message isn't empty, so it is
    // handled although ignoresEmpty is set. With the first call that makes two.
    command->Execute(std::string("\n\x01x"));
    EXPECT_EQ(command->calls, 2);

    std::set<int> ignored;
    for (const CommadRow& row : CommadTable())
        if (row.empty == CommadRow::Ignored)
            ignored.insert(int(row.id));
    EXPECT_EQ(ignored, (std::set{601, 801, 804, 806, 807, 812, 813, 814, 815, 816, 817, 818, 819,
                                 820, 822, 825, 827, 1001}));
}

TEST_F(CommandsTest, ScriptsAddCommandsButReplaceNone) {
    auto known = Create<Counter>(), unknown = Create<Counter>();
    network->RegisterCommand(std::uint16_t(Opcode::SyncPush), known);
    network->RegisterCommand(999, unknown);
    Raise(MessageInfo(Opcode::SyncPush));
    Raise(MessageInfo(Opcode(999)));
    // SyncPush has a command already, so the one registered here is never called, while the free
    // id 999 takes its own.
    EXPECT_EQ(known->calls, 0);
    EXPECT_EQ(unknown->calls, 1);

    network->OffCommad("SocketEvent_999");
    // Taking a command off twice does no harm here, whereas NetDispatcher::Off below throws for a
    // listener that is gone.
    network->OffCommad("SocketEvent_999");
    Raise(MessageInfo(Opcode(999)));
    EXPECT_EQ(unknown->calls, 1);
    EXPECT_THROW(NetDispatcher::Off<Any>("SocketEvent_999", {unknown.Get(), &Counter::Execute}),
                 Error);
}

TEST_F(CommandsTest, TellOfUsersAndRewards) {
    std::string heard;
    // Both messages arrive as the same event: 0 stands for somebody who came, anything else for
    // somebody who left.
    Watcher::On(MessageTypes::roomoffline, {network, [&](const std::string& id, int offline) {
                                                heard += id + (offline ? " left, " : " came, ");
                                            }});
    Watcher::On(MessageTypes::Open_Reward,
                {network, [&](const std::string& reward) { heard += reward; }});
    Protos::RoomOnlinePush online;
    online.UserId = "12";
    Raise({Opcode::RoomOnlinePush, online});
    Protos::RoomOfflinePush offline;
    offline.UserId = "12";
    Raise({Opcode::RoomOfflinePush, offline});
    Protos::RoomGameRewardPush reward;
    reward.Reward = "50 coins";
    Raise({Opcode::RoomGameRewardPush, reward});
    EXPECT_EQ(heard, "12 came, 12 left, 50 coins");

    MessageInfo damaged(Opcode::RoomOnlinePush);
    // The second byte promises 127 bytes of text and none follow, so parsing fails, and the error
    // has to get through the dispatcher to the caller.
    damaged.Message = "\x0a\x7f";
    EXPECT_THROW(Raise(damaged), Error);
}
