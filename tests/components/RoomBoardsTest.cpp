// What the room remembers of its boards, beside older clients.
#include "components/boards/RoomBoards.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "proto/clients.pb.h"
#include "tests/components/Thing.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Plays both sides of a room's memory: `SyncPush` and `RoomJoinOk` bring what the server would
// say, `WriteCharFun` is the user writing, and the requests that the test server received show
// what the room was told. The order of those calls is what the tests are about, because it decides
// whose text is kept.
class RoomBoardsTest : public NetworkTest {
protected:
    RoomBoardsTest() { boards = RoomBoards::GetInstance(); }

    // The guid is fixed to "a", which is why the room's key is "WriteCharClient_a" throughout.
    static std::string Message(const std::string& author, const std::string& text) {
        Protos::WriteCharClient message;
        message.Guid = "a";
        message.Userid = author;
        message.Content = text;
        return message.Serialize();
    }
    // What the server was last told to remember.
    std::string InRoom() {
        // The client's requests need a moment to reach the server. Later matches overwrite earlier
        // ones, so the result is the newest text, or an empty one if the room was told nothing
        // since `received` was last cleared.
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

// Otherwise each of two people would see what the other one wrote.
TEST_F(RoomBoardsTest, OfTwoAtATimeTheLastAtTheServerStays) {
    Connect();
    Protos::SyncPush push;
    // In a person's state the key has no guid, while in the room's state it ends in "_a". The guid
    // inside the message connects the two.
    push.UserState.Make().Values["WriteCharClient"] = Message("7002", "hers");
    network->WriteCharFun("mine", "a");
    EXPECT_TRUE(boards->ComesTooLate("WriteCharClient", "a")) << "boards don't show what comes now";
    // This push arrives while the user's own text is still on its way, so the server had it first
    // and it loses. `InRoom` then lets time pass, after which the board accepts others again.
    boards->SyncPush(push);
    EXPECT_EQ(InRoom(), "mine");
    EXPECT_FALSE(boards->ComesTooLate("WriteCharClient", "a"));
    boards->SyncPush(push); // told once more, after the user's own
    EXPECT_EQ(InRoom(), "hers");
}

TEST_F(RoomBoardsTest, TheRoomHasTheLatestText) {
    Connect();
    network->WriteCharFun("mine", "a");
    EXPECT_EQ(InRoom(), "mine");
    Protos::SyncPush push; // an older client tells the people only
    push.UserState.Make().Values["WriteCharClient"] = Message("7002", "hers");
    // The author's client doesn't write to the room's state, so the client whose text was there
    // before does it for them.
    boards->SyncPush(push);
    EXPECT_EQ(InRoom(), "hers");

    server->received.clear();
    push.UserState->Values["WriteCharClient"] = Message("7002", "hers again");
    boards->SyncPush(push);
    // The first push made the text somebody else's, so this client has no more reason to pass on
    // what follows.
    EXPECT_EQ(InRoom(), "") << "the user has nothing there any more";
}

// The last visitor lost the link for so long that the room began anew.
TEST_F(RoomBoardsTest, ARoomThatHasForgottenATextHearsItAgain) {
    Connect();
    network->WriteCharFun("mine", "a");
    EXPECT_EQ(InRoom(), "mine");
    // In the first round the room still has a text, and the user's own mustn't overwrite it. In
    // the second the room has none, and the user's client has to send "mine" again.
    for (bool knows : {true, false}) {
        auto room = Create<Protos::RoomInfo>();
        if (knows)
            room->State.Make().Values["WriteCharClient_a"] = Message("7002", "hers");
        server->received.clear();
        Watcher::Dispatch("TakeRideReconnect");
        boards->RoomJoinOk(room, false);
        EXPECT_EQ(InRoom(), knows ? "" : "mine");
        // Prepares the next round: the user leaves and writes again, so that "mine" is once more
        // the text this client looks after. The `Run` lets that request arrive before `received`
        // is cleared.
        boards->RoomLevel();
        network->WriteCharFun("mine", "a");
        Run(0.1);
    }
}

// If the server kept only one thing for each person, it would tell of the last candle that somebody has lit.
TEST_F(RoomBoardsTest, WhoComesLaterSeesAllThatIsSwitchedOn) {
    Connect();
    StandOnFloor("FE_standard");
    auto place = [](const std::string& name) {
        auto node = Create<Node>(name);
        PlaceThing(node, name,
                   R"({"componentkey": "EffectBinderSave", "playType": 0, "ison": true})");
        return node->Get<EffectBinderComponent>();
    };
    std::vector<Ref<EffectBinderComponent>> candles{place("a"), place("b"), place("c")};
    for (const auto& candle : candles)
        candle->Play();
    candles[1]->Stop();
    Run(0.1);
    // Rebuilds the room's state from the requests, later values replacing earlier ones under the
    // same key. It works only if each candle has a key of its own: then "b" ends as switched off
    // while "a" and "c" stay on.
    auto room = Create<Protos::RoomInfo>();
    for (const auto& info : server->received)
        if (auto request = Protos::SyncRequest::Parse(info.Message);
            info.Opcode == std::uint16_t(Network::Opcode::SyncRequest) && request->RoomState)
            for (const auto& [key, value] : request->RoomState->Values)
                room->State.Make().Values[key] = value;
    // Leaving the room and destroying the candles turns this client into a newcomer, who knows
    // only what `room` says.
    boards->RoomLevel();
    for (const auto& candle : candles)
        DestroyNow(&candle->ThisNode());

    auto burns = [](const Ref<EffectBinderComponent>& candle) {
        auto icon = candle->m_TriggerExtendComponent->ClickIconBoo;
        return icon && icon->m_isclick;
    };
    // "a" is placed before the room's state arrives, "b" and "c" after it, since objects may load
    // on either side of that moment.
    auto early = place("a");
    boards->RoomJoinOk(room, false);
    EXPECT_TRUE(burns(early));
    EXPECT_FALSE(burns(place("b")));
    EXPECT_TRUE(burns(place("c")));
}
