// What people share and stay at: who comes later hears of it, and so does who was away for a moment.
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/NetWorkerFennor.h"
#include "room/SharedKeys.h"
#include "tests/OwnData.h"
#include "tests/World.h"

#include <set>

namespace {

// Sorts shared keys into three kinds: what people are at, what they have in hand and bring along,
// and events that are over at once. The tests feed one person's keys through the ways into a room
// and check which kinds get through. OwnData comes first among the bases, so it is set up before
// World and outlives it.
class LastingKeysTest : protected OwnData, public World {
protected:
    using State = std::map<std::string, std::string>;

    static Shared<Protos::RoomUserInfo> Mia(const State& state) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = "7002";
        for (const auto& [key, value] : state)
            user->UserState.Make().Values[key] = value;
        return user;
    }
    template <class M>
    static std::string By(M message) {
        // The messages name their sender in one of two fields. Which one a type has is settled at
        // compile time, and the id is the same as Mia's.
        if constexpr (requires { message.SendUserID; })
            message.SendUserID = "7002";
        else
            message.Userid = "7002";
        return message.Serialize();
    }
    // The keys that reached their features: these complain about the damaged values.
    std::set<std::string> Told() {
        std::set<std::string> told;
        for (const std::string& line : log)
            if (auto at = line.find("what was shared as "); at != line.npos)
                told.insert(line.substr(at + 19, line.find(' ', at + 19) - at - 19));
        // Each call thus gives what was complained about since the one before.
        log.clear();
        return told;
    }
    // Some keys end in the person's id, while the others name the person just within the message.
    // Both forms must be traced back to Mia.
    const State all = {{"SinglePersonActionSync_7002", By(Protos::SinglePersonActionSync())},
                       {"DoublePersonActionSync_7002", By(Protos::UserRoomAction())},
                       {"RopeRoomSync_7002", By(Protos::RopeRoomSync())},
                       {"TakeRideSync_7002", By(Protos::TakeRideSync())},
                       {"BasketBallInput", By(Protos::BasketBallInput())},
                       {"PushDoublePersonAction", By(Protos::SendPlayerInter())},
                       {"PushShapeShift", By(Protos::ShapeShiftSync())},
                       {"SkierAniamtorControl", By(Protos::SkierAniamtorControl())},
                       {"SkierTransform", By(Protos::SkierTransform())},
                       {"FpsWeapon", By(Protos::FpsWeapon())},
                       {"FpsAnimatorState", By(Protos::FpsAnimatorState())},
                       {"RoomFishing", By(Protos::FishingComponentSync())},
                       // These are over as soon as they are said.
                       {"PushFpsFire", By(Protos::MoxFpsFireSync())},
                       {"PushMoxPlayClip", By(Protos::MoxClipSync())},
                       {"ChatContent", By(Protos::UserChat())}};
    const std::set<std::string> inHand = {"FpsWeapon", "FpsAnimatorState",
                                          "RoomFishing"}, // people bring them along
        events = {"PushFpsFire", "PushMoxPlayClip", "ChatContent"};
};

} // namespace

TEST_F(LastingKeysTest, WhoComesHearsWhatTheOthersAreAt) {
    State damaged;
    std::set<std::string> lasting;
    for (const auto& [key, value] : all) {
        // A lone 0xFF is an unfinished varint, which no protobuf message can begin with. Parsing
        // fails, and the complaint in the log proves that the value has reached its feature.
        damaged[key] = "\xFF";
        if (!events.contains(key))
            lasting.insert(key);
    }
    NetWorkerFennor::GetInstance()->StartRoomAndInitAi(*Mia(damaged));
    // Of the 15 keys, the 12 that aren't events must arrive when the user comes into the room.
    EXPECT_EQ(Told(), lasting);
    NetWorkerFennor::GetInstance()->ReconnectionRoomAndInitAi(*Mia(damaged));
    EXPECT_EQ(Told(), inHand) << "of those who come later than the user";
}

// Servers forget what people were at when they leave.
TEST_F(LastingKeysTest, WhoIsAtNothingAnyMoreHasLeftMeanwhile) {
    for (const auto& [key, value] : all) {
        auto others = AiController::GetInstance();
        // Mia is known with this single key, so the answers below depend on its kind alone.
        others->CreateRoomUser(Mia({{key, value}}), false);
        bool isEvent = events.contains(key) || inHand.contains(key);
        // Now her state has a place but not the key. For something she was at, that means she has
        // left and come back meanwhile. An event or a thing in hand proves nothing, so there she
        // counts as having stayed.
        EXPECT_EQ(others->HasStayed(*Mia({{"7002", "a place"}})), isEvent) << key;
        // With the key still there she has stayed, whatever its value has become.
        EXPECT_TRUE(others->HasStayed(*Mia({{key, "another"}}))) << key;
        // Forgets her, so that the next key starts with nobody known.
        others->ClearAll();
    }
}

// A firework, a hit: nobody shows them for people who had no link.
TEST_F(LastingKeysTest, WhatHappenedUnheardIsOver) {
    // Static, so that the handler needs no capture and what it writes to outlives the test.
    static std::string story;
    SharedKeys::HearText("RoomFishing", [](const std::string& text, const SharedBy& by) {
        story += text + (by.IsOver() ? " before. " : " now. ");
    });
    auto before = Mia({}), now = Mia({});
    Protos::UserInfoExt ext;
    ext.Values["RoomFishing"] = "casts";
    // What is in hand travels in the user info's Ext and not in the UserState.
    now->UserInfo->Ext = ext.Serialize();
    // Found by comparing two states, the news is marked as over. Comparing a state with itself
    // tells nothing, and the update after that is live, so "casts" is heard twice in all: first as
    // before, then as now.
    NetWorkerFennor::GetInstance()->TellNews(*before, *now);
    NetWorkerFennor::GetInstance()->TellNews(*now, *now);
    NetWorkerFennor::GetInstance()->UserInfoSyncData(*now->UserInfo, false);
    EXPECT_EQ(story, "casts before. casts now. ");
}
