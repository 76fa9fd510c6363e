// What the room remembers of its boards, beside older clients.
#include "components/boards/RoomBoards.h"
#include "proto/clients.pb.h"
#include "tests/net/NetworkTest.h"

namespace {

class RoomBoardsTest : public NetworkTest {
protected:
    RoomBoardsTest() { boards = RoomBoards::GetInstance(); }

    static std::string Message(const std::string& author, const std::string& text) {
        Protos::WriteCharClient message;
        message.Guid = "a";
        message.Userid = author;
        message.Content = text;
        return message.Serialize();
    }
    // What the server was last told to remember.
    std::string InRoom() {
        Run(0.1);
        std::string text;
        for (const auto& info : server->received)
            if (auto request = Protos::SyncRequest::Parse(info.Message);
                info.Opcode == std::uint16_t(Network::Opcode::SyncRequest) && request->RoomState)
                if (const auto* bytes = request->RoomState->Values.Get("WriteCharClient_a"))
                    text = Protos::WriteCharClient::Parse(*bytes)->Content;
        return text;
    }
    Ref<RoomBoards> boards;
};

} // namespace

// Each of two people would see what the other one wrote.
TEST_F(RoomBoardsTest, OfTwoAtATimeTheLastAtTheServerStays) {
    Connect();
    Protos::SyncPush push;
    push.UserState.Make().Values["WriteCharClient"] = Message("7002", "hers");
    network->WriteCharFun("mine", "a");
    EXPECT_TRUE(boards->ComesTooLate("a")) << "boards don't show what comes now";
    boards->SyncPush(push);
    EXPECT_EQ(InRoom(), "mine");
    EXPECT_FALSE(boards->ComesTooLate("a"));
    boards->SyncPush(push); // once more, after it
    EXPECT_EQ(InRoom(), "hers");
}

TEST_F(RoomBoardsTest, TheRoomHasTheLatestText) {
    Connect();
    network->WriteCharFun("mine", "a");
    EXPECT_EQ(InRoom(), "mine");
    Protos::SyncPush push; // of an older client, which tells the people only
    push.UserState.Make().Values["WriteCharClient"] = Message("7002", "hers");
    boards->SyncPush(push);
    EXPECT_EQ(InRoom(), "hers");

    server->received.clear();
    push.UserState->Values["WriteCharClient"] = Message("7002", "hers again");
    boards->SyncPush(push);
    EXPECT_EQ(InRoom(), "") << "the user has nothing there any more";
}

// Its last visitor lost the link for so long that the room began anew.
TEST_F(RoomBoardsTest, ARoomThatHasForgottenATextHearsItAgain) {
    Connect();
    network->WriteCharFun("mine", "a");
    EXPECT_EQ(InRoom(), "mine");
    for (bool knows : {true, false}) {
        auto room = Create<Protos::RoomInfo>();
        if (knows)
            room->State.Make().Values["WriteCharClient_a"] = Message("7002", "hers");
        server->received.clear();
        Watcher::Dispatch("TakeRideReconnect");
        boards->RoomJoinOk(room, false);
        EXPECT_EQ(InRoom(), knows ? "" : "mine");
        boards->RoomLevel();
        network->WriteCharFun("mine", "a");
        Run(0.1);
    }
}
