// People who walk by the clock, and stop for whoever comes before them: what the user does, and what the others tell.
#include "npc/ai/NPCRoleAiStateController.h"

#include "components/framework/SceneElement.h"
#include "components/framework/TypedComponent.h"
#include "engine/data/Encode.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CharacterController.h"
#include "net/ServerDay.h"
#include "npc/ai/NPCRoleAiStateManager.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "tests/net/NetworkTest.h"

namespace {

// One client with the id 7001 plays against a test server. Pearl walks from x 0 to 50 and back at
// speed 1, so her x on the way out equals the seconds since her start. What others do comes in
// through Hear and Push; what this client tells is read back with Told.
class NPCRoleAiStateTest : public NetworkTest {
protected:
    NPCRoleAiStateTest() {
        BeAt(1000);
        auto controller = PlayerController::GetInstance();
        PlayerSync::Instance()->StartPush();
        Connect();
        AllowErrors("没有animator"); // the user has no body
        auto floor = Create<Node>("floor");
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<engine::BoxCollider>()->SetSize({200, 1, 200});
        user = Create<Node>("user");
        user->SetLayer(engine::Layers::Number("player"));
        // Far outside the radius of 2, so nobody stops her until a test moves the user.
        user->SetPosition({0, 0, -20});
        user->Add<engine::CharacterController>();
        engine::SetField(*controller, "_role", user->Add<Player>());
        settings->onlyId = "pearl";
        settings->mMoveState = "Point";
        settings->mRadius = 2;
        settings->mRadiusAngle = 180;
        settings->mInteractiveAction = "wave";
        for (int i = 0; i < 2; ++i) {
            auto state = Create<ObjComponentConfig::NPCRoleAiStateComponentDataList1>();
            state->Id = i ? "b" : "a";
            state->NextId = i ? "a" : "b";
            state->Pos = {i ? 50.f : 0.f, 0, 0};
            state->MoveSp = 1;
            settings->mState1.push_back(state);
        }
    }
    // Sets the clock of the server and the day of the client to the same moment. The zone is
    // subtracted since the day adds it again; the extra day keeps the sum from falling below zero,
    // which would become a huge number in the unsigned cast.
    void BeAt(int second) { // of the day
        const int time = second + ServerDay::Length - ServerDay::Zone();
        server->ahead = time - Clock::SinceStart();
        ServerDay::Hear(std::uint64_t(time));
    }
    Ref<NPCRoleAiStateController> Place() {
        auto element = Create<Node>("npc")->Add<SceneElement>();
        EXPECT_TRUE(NPCRoleAiStateManager::InitObject({element, {}, {}, settings}));
        return NPCRoleAiStateManager::GetInstance()->Find("pearl");
    }
    void Hear(const std::string& key, const std::string& text) { SharedKeys::Tell(key, text, {}); }
    // As the room tells of it.
    void Push(const std::string& holder, float start, float now) {
        Protos::SyncVehicle record;
        record.HI = now;
        record.X = now - start;
        record.WH = Format("{0}|{1}|a|0", holder, start);
        Protos::SyncPush push;
        auto& values = push.UserState.Make().Values;
        values["7002"] = "where somebody is"; // a value of another kind, which comes first
        values["pearl"] = record.Serialize();
        NPCRoleAiStateManager::GetInstance()->SyncPush(push);
    }
    static void Beside(const char* userId) {
        auto other = Create<Protos::RoomUserInfo>();
        other->UserInfo.Make().UserId = userId;
        RoomSync::GetInstance()->ListRoomUserInfo.push_back(other);
    }
    // Returns the values of the sync requests since the last call and empties the server's list. A
    // call whose result is dropped therefore serves to forget what was sent so far.
    std::vector<Map<std::string, std::string>> Told() {
        std::vector<Map<std::string, std::string>> all;
        for (const auto& message : server->received)
            if (message.Opcode == std::uint16_t(Network::Opcode::SyncRequest))
                all.push_back(
                    Protos::SyncRequest::Parse(message.Message).value().UserState.Make().Values);
        server->received.clear();
        return all;
    }

    Ref<Node> user;
    Shared<ObjComponentConfig::NPCRoleAiStateComponentData> settings =
        Create<ObjComponentConfig::NPCRoleAiStateComponentData>();
};

} // namespace

TEST_F(NPCRoleAiStateTest, StopsForTheUserAndGoesOnFromThere) {
    auto pearl = Place();
    Run(0.1);
    float before = pearl->Place().x;
    // She is near x 0.1 and walks towards larger x, so 1.5 ahead is inside both her radius and her
    // angle.
    user->SetPosition({before + 1.5f, 0, 0});
    Run(0.5);
    ASSERT_EQ(pearl->LookAtPlayerId(), "7001");
    float stopped = pearl->Place().x;
    auto told = Told();
    ASSERT_FALSE(told.empty());
    // The claim has to be in the first message, as id, holder and action. Her record may follow in
    // a later one.
    EXPECT_EQ(told[0]["NPCRoleAiState_TriggerPlayer"], "pearl|7001|wave");
    EXPECT_TRUE(told.back().contains("pearl")) << "where she is";
    Run(2); // she turns round
    Told();
    Run(3);
    EXPECT_EQ(pearl->Place().x, stopped);
    EXPECT_NEAR(double(Told().size()), 3, 1) << "once a second is enough";

    user->SetPosition({before, 0, -20});
    Run(1);
    EXPECT_EQ(pearl->LookAtPlayerId(), "0");
    // She continues from where she stopped: one second at speed 1. By the clock alone she would
    // have jumped ahead by the more than five seconds that she stood.
    EXPECT_NEAR(pearl->Place().x, stopped + 1, 0.15);
    told = Told();
    ASSERT_FALSE(told.empty());
    EXPECT_TRUE(told.back()["NPCRoleAiState_TriggerPlayer"].starts_with("pearl|0|"));
    // The order inside the message matters here: the record has to be put in before the trigger.
    EXPECT_EQ(told.back().begin()->first, "pearl") << "where she goes on; some read this one only";
    Run(2);
    EXPECT_TRUE(Told().empty()) << "and nothing more";
}

TEST_F(NPCRoleAiStateTest, StandsForOthersToo) {
    Beside("7002");
    auto pearl = Place();
    Hear("NPCRoleAiState_TriggerPlayer", "pearl|7002|bow");
    // 1000 - 990 puts her at x 10, and since she is held she must still be exactly there a second
    // later.
    Push("7002", 990, 1000);
    Run(1);
    EXPECT_EQ(pearl->LookAtPlayerId(), "7002");
    EXPECT_EQ(pearl->Place().x, 10);
    // The user is now 1 away from her, which would be enough to stop her if nobody else held her.
    user->SetPosition({11, 0, 0});
    Run(0.5);
    EXPECT_EQ(pearl->LookAtPlayerId(), "7002") << "taken";
    user->SetPosition({11, 0, -20});
    Run(0.1);
    // A start ten seconds ago fits the x of 10 where she stands, so she goes on without a jump.
    float start = float(ServerDay::Now()) - 10;
    Push("0", start, start + 10);
    Run(2);
    EXPECT_NEAR(pearl->Place().x, float(ServerDay::Now()) - start, 0.1);

    // This time no record follows the trigger, so she has to stop at the place that this client
    // itself works out.
    Hear("NPCRoleAiState_TriggerPlayer", "pearl|7002|bow");
    float stopped = pearl->Place().x;
    Run(1);
    // The list has to be emptied before UserLevel is called, so that the holder is gone from the
    // room when she is released.
    RoomSync::GetInstance()->ListRoomUserInfo.clear(); // their link broke
    NPCRoleAiStateManager::GetInstance()->UserLevel("7002");
    Run(1);
    EXPECT_NEAR(pearl->Place().x, stopped + 1, 0.15);
}

// Both clients must come to the same holder without asking a third. The lower id wins: 7001 keeps
// her against 7002 but yields to 7000.
TEST_F(NPCRoleAiStateTest, TwoWhoComeAtOnceAgreeWhoStays) {
    Beside("7000");
    Beside("7002");
    auto pearl = Place();
    user->SetPosition({1.5f, 0, 0});
    Run(0.5);
    ASSERT_EQ(pearl->LookAtPlayerId(), "7001");
    Hear("NPCRoleAiState_TriggerPlayer", "pearl|7002|bow");
    EXPECT_EQ(pearl->LookAtPlayerId(), "7001");
    Hear("NPCRoleAiState_TriggerPlayer", "pearl|7000|bow");
    EXPECT_EQ(pearl->LookAtPlayerId(), "7000");
    // A short run lets messages already on their way arrive, so that Told can drop them and the
    // next two seconds show only new ones.
    Run(0.1);
    Told();
    Run(2);
    EXPECT_TRUE(Told().empty()) << "the other one tells now";
}

// Each of them had no link when the other one came, and hears only the records.
TEST_F(NPCRoleAiStateTest, TwoWhoEachHeldHerAloneAgreeToo) {
    Beside("7000");
    Beside("7002");
    auto pearl = Place();
    user->SetPosition({1.5f, 0, 0});
    Run(0.5);
    Push("7002", 990, 1000);
    EXPECT_EQ(pearl->LookAtPlayerId(), "7001");
    Push("7000", 990, 1000);
    EXPECT_EQ(pearl->LookAtPlayerId(), "7000");
    Run(0.1);
    Told();
    Run(2);
    EXPECT_TRUE(Told().empty());
}

TEST_F(NPCRoleAiStateTest, LetsHerGoIfTheClientEndedBeforeHer) {
    auto pearl = Place();
    // The record names this very user as holder, though this client has stopped nobody: it remains
    // from an earlier session. If it were believed, she would stand for ever, as nobody would
    // release her.
    Push("7001", 990, 1000);
    EXPECT_EQ(pearl->LookAtPlayerId(), "0");
    Run(0.1);
    auto told = Told();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_TRUE(told[0]["NPCRoleAiState_TriggerPlayer"].starts_with("pearl|0|"));
    // An absurd start and a time that is no number must both be dropped without touching her walk.
    Push("0", 1e30f, 1000);
    Push("7001", 990, std::nanf(""));
    Run(1);
    // The start of 990 from the first record still counts: after 1.1 seconds she is at 1001.1 -
    // 990 = 11.1.
    EXPECT_NEAR(pearl->Place().x, 11.1, 0.25) << "senseless";
}

TEST_F(NPCRoleAiStateTest, IsFreeWhenTheUserIsSuddenlyElsewhere) {
    auto pearl = Place();
    user->SetPosition({1.5f, 0, 0});
    Run(0.5);
    ASSERT_EQ(pearl->LookAtPlayerId(), "7001");
    // With the controller off and the place changed in one step, the user doesn't walk out of her
    // circle, yet she has to notice the absence within half a second.
    user->Get<engine::CharacterController>()->SetEnabled(false); // the user sits down in a car
    user->SetPosition({0, 0, 60});
    Run(0.5);
    EXPECT_EQ(pearl->LookAtPlayerId(), "0");
}

TEST_F(NPCRoleAiStateTest, WhoComesLaterAsksTheOthers) {
    Beside("7002");
    auto room = Create<Protos::RoomInfo>();
    room->Users.resize(2);
    auto pearl = Place();
    // Two users in the room mean that somebody is there who can be asked. The request carries her
    // id and the start that this client assumes.
    NPCRoleAiStateManager::GetInstance()->RoomJoinOk(room, false);
    NPCRoleAiStateController::UpdateNPCRoleAiList(1000);
    Run(0.1);
    auto told = Told();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0]["NPCRoleAiState_CalibrationRequest"], "pearl|-100");

    Protos::SyncVehicle record;
    record.HI = 1000;
    record.WH = "0|985|a|0";
    // The record itself contains "|" in WH. Base64 has no such character, so the answer still
    // splits cleanly into three parts.
    std::string answer = "pearl|985|" + engine::ToBase64(record.Serialize());
    Hear("NPCRoleAiState_CalibrationPush", answer);
    Run(0.1);
    EXPECT_NEAR(pearl->Place().x, float(ServerDay::Now()) - 985, 0.1);
    Hear("NPCRoleAiState_CalibrationPush", answer);
    // Whoever asks with the same start needs no answer; the one who asks with -100 below differs
    // and gets 985 with the record.
    Hear("NPCRoleAiState_CalibrationRequest", "pearl|985");
    Run(0.1);
    EXPECT_TRUE(Told().empty()) << "they agree";
    Hear("NPCRoleAiState_CalibrationRequest", "pearl|-100");
    // None of these may throw or be answered: the single message counted below belongs to the
    // valid request before them.
    for (const char* senseless : {"", "pearl", "pearl|x", "opal|3", "pearl|nan"})
        Hear("NPCRoleAiState_CalibrationRequest", senseless);
    Run(0.1);
    told = Told();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_TRUE(told[0]["NPCRoleAiState_CalibrationPush"].starts_with("pearl|985|"));
}

TEST_F(NPCRoleAiStateTest, WalksOnAfterMidnight) {
    BeAt(ServerDay::Length - 5);
    auto pearl = Place();
    // She starts 15 seconds before midnight and is at x 10 now, with five seconds of the day left.
    Push("0", ServerDay::Length - 15.f, ServerDay::Length - 5.f);
    Run(1);
    EXPECT_NEAR(pearl->Place().x, float(ServerDay::Now()) - (ServerDay::Length - 15), 0.1);
    Run(8);
    // Nine seconds on, the day has begun again and the clock shows about 4, less than her start.
    // The difference must be taken across midnight for her to keep walking.
    float place = pearl->Place().x;
    Run(1);
    EXPECT_NEAR(pearl->Place().x, place + 1, 0.15);
    // A start of 2 is smaller than the one she has, but belongs to the new day and must replace
    // it: at about second 5 she is near x 3.
    Push("0", 2, 10);
    Run(0.02);
    EXPECT_NEAR(pearl->Place().x, float(ServerDay::Now()) - 2, 0.1) << "today counts";
}
