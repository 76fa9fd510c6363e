// What the client does in a room, at a game server that says what the test wants.
#include "room/RoomSync.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "components/rides/RoleInObjectSyncController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/files/Preferences.h"
#include "games/framework/PlayerNames.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/AIUserInfo.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/userinfo.pb.h"
#include "room/RoomService.h"
#include "room/SharedKeys.h"
#include "scene/LightSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tests/room/LastTold.h"
#include "tour/Guest.h"

using brask::uikit::Emvc;

namespace {

// RoomSync is driven here as the client would drive it, while the test server sends answers and
// pushes built by hand. The tests then look at the list of people, at the requests that the server
// received and at this text, which Listener and some handlers write to and which the fixture
// empties for each test. Messages move only while frames run, so Answer and Push run a moment
// after sending. A room is asked for by its plain id, such as "garden", and the answer names the
// copy that was joined, such as "garden#1"; from then on that copy counts.
std::string told; // what services and keys heard, in short words

// Turns the calls that services get into words in the order of their arrival, so that one
// comparison checks who was told, how often and in which order.
class Listener final : public Object, public RoomService {
public:
    void RoomJoinOk(const Shared<Protos::RoomInfo>&, bool isReconnect) override {
        told += isReconnect ? "restored " : "joined ";
    }
    void UserLevel(const std::string& id) override { told += id + " left "; }
    void RoomLevel() override { told += "out "; }
};
Ref<Listener> listener;

class RoomSyncTest : public NetworkTest {
protected:
    RoomSyncTest() {
        told.clear();
        listener = Create<Listener>();
        // The factory reads the global when it is called, so it hands out the listener of the
        // current test and not the one that existed when it was registered.
        RoomService::Register([]() -> Ref<RoomService> { return listener; });
        *PROTOCOLS::URL = web.Api();
        auto anybody = Create<Guest>(web.Api(), "Juno");
        MainAccountData::Instance()->token =
            anybody->token; // voices are for those who are signed in
        // Only the token was wanted; it has been copied, so the guest needn't stay.
        Destroy(anybody);
        Connect();
    }

    static Shared<RoomData> Room(const std::string& id) {
        auto room = Create<RoomData>();
        room->room_id = id;
        room->scene_id = "scene-" + id;
        return room;
    }
    // The name lies two layers deep: the profile is serialized into the value "userData", and the
    // map around it is serialized again into Ext. Both steps are needed for the client to find it.
    static Protos::RoomUserInfo Person(const std::string& id, const std::string& name = "") {
        Protos::UserDataBase profile;
        profile.UserName = name;
        Protos::UserInfoExt ext;
        ext.Values["userData"] = profile.Serialize();
        Protos::RoomUserInfo user;
        user.UserInfo.Make().UserId = id;
        user.UserInfo->Ext = ext.Serialize();
        return user;
    }
    // Grants the join. The instance is the copy of the room and may differ from the id that was
    // asked for; the scene stays empty unless a test needs it to tell two answers apart.
    void Answer(const std::string& instance, std::initializer_list<const char*> people,
                const std::string& scene = "") {
        Protos::RoomJoinResponse response;
        response.RoomInfo.Make().RoomId = instance;
        response.RoomInfo->SceneId = scene;
        for (const char* id : people)
            response.RoomInfo->Users.push_back(Person(id));
        server->SendAll({Network::Opcode::RoomJoinResponse, response});
        Run(0.1);
    }
    void Push(Network::Opcode id, const Protos::Message& message) {
        server->SendAll({id, message});
        Run(0.1);
    }
    // Tells what the client asked for since the last call, for the exchange leaves an empty list
    // behind. Requests of other kinds are dropped without a word. Since sending takes frames, a
    // Run has to come before it.
    std::string Asked() {
        std::string asked;
        for (const auto& info : std::exchange(server->received, {})) {
            if (info.Opcode == int(Network::Opcode::RoomJoinRequest)) {
                auto request = Protos::RoomJoinRequest::Parse(info.Message);
                asked += "join " + std::string(request->RoomId) + " ";
                if (request->TeamId)
                    asked += "with team " + ToText(request->TeamId) + " ";
            }
            if (info.Opcode == int(Network::Opcode::RoomLeaveRequest))
                asked += "leave ";
            if (info.Opcode == int(Network::Opcode::RoomRestoreRequest))
                asked += "restore ";
        }
        return asked;
    }
    // The ids stand in the order of the list, so a comparison checks the order too.
    std::string Others() const {
        std::string ids;
        for (const auto& user : room->ListRoomUserInfo)
            ids += std::string(user->UserInfo->UserId) + " ";
        return ids;
    }

    // Members are made before the body of the constructor runs, so the address of this server is
    // there when it is asked for.
    LocalServer web;
    Ref<RoomSync> room = RoomSync::GetInstance();
};

} // namespace

TEST_F(RoomSyncTest, KnowsWhoIsThere) {
    auto garden = Room("garden");
    garden->TeamId = 12; // otherwise its people would end up in several copies of the room
    room->RoomJoin(garden, "scene", MSceneType::NOR, true);
    Run(0.1);
    EXPECT_EQ(Asked(), "join garden with team 12 ");
    // Asking isn't being there: only the answer puts the user into the room.
    EXPECT_FALSE(room->IsInRoom());
    Answer("garden#1", {"7001", "2", "3"});
    EXPECT_EQ(Others(), "2 3 "); // 7001 is the user
    // The count includes the user, whom the list leaves out: 7001, 2 and 3 make three.
    EXPECT_EQ(room->rolecount, 3);
    EXPECT_EQ(told, "joined ");

    Protos::RoomJoinPush came;
    came.UserInfo = Person("4", "Noor");
    Push(Network::Opcode::RoomJoinPush, came);
    Push(Network::Opcode::RoomJoinPush, came); // told twice, but there only once
    EXPECT_EQ(Others(), "2 3 4 ");
    EXPECT_EQ(AiController::GetInstance()->GetAIUserInfo("4")->GetName(), "Noor");

    Protos::RoomLeavePush left;
    left.UserId = "2";
    Push(Network::Opcode::RoomLeavePush, left);
    EXPECT_EQ(Others(), "3 4 ");
    EXPECT_EQ(told, "joined 2 left ");

    // In spite of its name this leaves the room: it tells the server, empties the list and lets
    // the services know.
    room->RoomLevel();
    Run(0.1);
    EXPECT_EQ(Asked(), "leave ");
    EXPECT_EQ(Others(), "");
    EXPECT_EQ(told, "joined 2 left out ");
}

TEST_F(RoomSyncTest, GamesKnowWhoHasLeftUntilTheNextRoom) {
    Protos::RoomJoinPush came;
    came.UserInfo = Person("4", "Noor");
    Protos::RoomLeavePush left;
    left.UserId = "4";
    room->RoomJoin(Room("ship"), "scene", MSceneType::NOR, true);
    Answer("ship#1", {"7001"});
    Push(Network::Opcode::RoomJoinPush, came);
    EXPECT_EQ(PlayerNames::PlainNameOf("4"), "Noor");
    Push(Network::Opcode::RoomLeavePush, left);
    // A game may still have to name somebody who has gone, so leaving alone doesn't erase the
    // name; joining the next room does.
    EXPECT_EQ(PlayerNames::PlainNameOf("4"), "Noor");

    room->RoomLevel();
    room->RoomJoin(Room("ship"), "scene", MSceneType::NOR, true);
    Answer("ship#2", {"7001"});
    EXPECT_EQ(PlayerNames::PlainNameOf("4"), "") << "there would be more of them with each game";
}

// Ten seconds without a link: somebody has left and somebody has come.
TEST_F(RoomSyncTest, ComesBackWithoutGhosts) {
    room->RoomJoin(Room("garden"), "scene", MSceneType::NOR, true);
    Run(0.1);
    Answer("garden#1", {"2", "3"});
    Protos::RoomJoinPush came;
    came.UserInfo = Person("4");
    Push(Network::Opcode::RoomJoinPush, came);
    // Throws away the first join, so that the next look shows only what the reconnection asked
    // for.
    Asked();
    std::string gone; // who has left, as lists of people and games hear it
    Watcher::On(MessageTypes::RoomLeave,
                Callback<std::string>([&](const std::string& id) { gone += id + " "; }));

    room->Reconnection();
    Run(0.1);
    // The copy is asked for, not "garden", which might lead to another copy with other people.
    EXPECT_EQ(Asked(), "join garden#1 ");
    Answer("garden#1", {"3", "5"});
    // Before the outage 2, 3 and 4 were there, and the answer names 3 and 5. So 2 and 4 are
    // reported as gone, 3 stays without a word, and 5 is new.
    EXPECT_EQ(Others(), "5 3 ");
    // Coming back this way is an ordinary join to the services: they hear "joined", not
    // "restored".
    EXPECT_EQ(told, "joined 2 left 4 left joined ");
    EXPECT_EQ(gone, "2 4 ");
}

// In a cinema, for instance, each screen has its own voices.
TEST_F(RoomSyncTest, AMomentWithoutALinkChangesNothingOfWhatOneHears) {
    room->RoomJoin(Room("cinema"), "scene", MSceneType::PartyCinema, true);
    Answer("cinema#1", {});
    // A reference, so that the test sees changes to the channel and can also put the user before
    // another screen.
    std::string& heard = ChatVoiceSystem::access->channelName;
    Await([&] { return heard == "cinema#1"; });
    heard = "screen-7";         // the user stands before that screen
    for (int outage : {1, 2}) { // the second time the new link breaks before the answer, too
        room->Reconnection();
        if (outage == 2)
            room->Reconnection();
        Run(0.1);
        Answer("cinema#1", {});
        EXPECT_EQ(heard, "screen-7") << outage;
    }
    // One join for the first visit, one for the first outage and two for the second, whose first
    // request was never answered. The returns name the copy.
    EXPECT_EQ(Asked(), "join cinema join cinema#1 join cinema#1 join cinema#1 ");
}

TEST_F(RoomSyncTest, ARefusalLeadsHome) {
    using enum EnumUIController;
    // The refusal has to find these controllers when it arrives, so they are set up before the
    // join.
    for (auto id : {LoadController, RefreshSceneController, HomeController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    room->RoomJoin(Room("full"), "scene", MSceneType::NOR, true);
    Protos::RoomJoinResponse response;
    response.Result.Make().Code = 5;
    response.Result->Msg = "Everybody is there already";
    Push(Network::Opcode::RoomJoinResponse, response);
    EXPECT_FALSE(room->IsInRoom());
    // The services hear "out" although the user never was in, so they have to bear it without a
    // "joined" before.
    EXPECT_EQ(told, "out ");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Everybody is there already");

    room->RoomJoin(Room("full"), "scene", MSceneType::NOR, true);
    response.Result->Msg = "You are there already"; // as after a broken link
    // The code is still 5, yet the user is in: an answer that carries a room counts as joined,
    // whatever its result says.
    response.RoomInfo.Make().RoomId = "full#1";
    Push(Network::Opcode::RoomJoinResponse, response);
    EXPECT_TRUE(room->IsInRoom());
    EXPECT_EQ(told, "out joined ");
}

TEST_F(RoomSyncTest, LateAnswersFindNobody) {
    room->RoomJoin(Room("garden"), "scene", MSceneType::NOR, true);
    room->RoomLevel();
    Answer("garden#1", {"2"});
    EXPECT_FALSE(room->IsInRoom());
    EXPECT_EQ(Others(), "");
    // The answer is dropped but leaves a line in the log, which shows that it did arrive and
    // wasn't just slow.
    EXPECT_TRUE(
        std::ranges::any_of(log, [](const auto& line) { return line.contains("你来晚了"); }));
}

TEST_F(RoomSyncTest, TheLastRoomAskedForCounts) {
    room->RoomJoin(Room("garden"), "scene-garden", MSceneType::NOR, true);
    room->RoomLevel();
    room->RoomJoin(Room("beach"), "scene-beach", MSceneType::NOR, true);
    // The user waits for the beach by now. This answer names the scene of the garden, and by that
    // it is recognized as belonging to the earlier request.
    Answer("garden#1", {"2"}, "scene-garden");
    EXPECT_FALSE(room->IsInRoom());
    Answer("beach#1", {"3"}, "scene-beach");
    // This field holds the id of the copy, not that of the scene.
    EXPECT_EQ(room->sceneId, "beach#1");
    EXPECT_EQ(Others(), "3 ");
}

// Only games place their players themselves.
TEST_F(RoomSyncTest, NobodyArrivesInSomebody) {
    auto player = StandOnFloor();
    for (auto type : {MSceneType::NOR, MSceneType::songKtv, MSceneType::RobSong, MSceneType::School,
                      MSceneType::TAIKONGSHA}) {
        // Each type starts from the origin, where the other person stands as well, since an empty
        // SyncUserPosition has zeros for its place.
        player->ThisNode().SetPosition({});
        room->RoomJoin(Room("singing"), "scene", type, true);
        Protos::RoomJoinResponse response;
        response.RoomInfo.Make().RoomId = "singing#1";
        response.RoomInfo->Users = {Person("2")};
        response.RoomInfo->Users[0].UserState.Make().Values["2"] =
            Protos::SyncUserPosition().Serialize();
        Push(Network::Opcode::RoomJoinResponse, response);
        // More than 0.6 from the origin means that the user was moved aside and doesn't stand in
        // the other.
        EXPECT_GT(player->ThisNode().Position().Length(), 0.6f) << EnumName(type);
        room->RoomLevel();
    }
}

// The height isn't set and stays 0, which the comparisons with whole positions rely on.
static Protos::SyncUserPosition Place(float x, float z = 0) {
    Protos::SyncUserPosition place;
    place.X = x;
    place.Z = z;
    place.TrafficID = "0";
    return place;
}

// For instance in a boat, which they leave.
TEST_F(RoomSyncTest, WhoArrivesOnWhatMovesIsSeenToWalkOnLand) {
    auto player = StandOnFloor();
    player->keyvalue = "7001";
    auto boat = Create<Node>("boat");
    boat->SetLocalScale({6, 6, 6});
    auto inside = Create<Node>("inside")->Add<RoleInObjectSyncController>();
    inside->InitObjectSync("boat", boat, "Box");
    Run(0.3);
    // If the avatar weren't on board, the missing parent further down would prove nothing, so the
    // test stops here.
    ASSERT_TRUE(player->ThisNode().Parent()) << "not on board";
    room->RoomJoin(Room("lake"), "scene", MSceneType::NOR, true);
    Answer("lake#1", {});
    player->ThisNode().SetPosition({10, 0, 0});
    // What was told on board mustn't pass for news: the 10 below has to be sent after the step
    // ashore.
    server->received.clear();
    Run(0.5);
    EXPECT_FALSE(player->ThisNode().Parent());
    EXPECT_EQ(LastTold(*server).X, 10);
}

// The opening begins as soon as the scene stands, before the room is joined.
TEST_F(RoomSyncTest, TheOpeningOfARoomIsShownOnce) {
    const std::string key = "timelinecameracove";
    // The memory of what was shown outlives the program, so it is cleared before the test, and
    // again at its end for whoever comes after.
    engine::Preferences::Default().SetText(key, "");
    std::string shown;
    for (int visit = 0; visit < 2; ++visit) {
        // The question is asked before the join, so the room has to be known from here and not
        // from an answer.
        LightSceneController::GetInstance()->roomData = Room("cove");
        shown += ToText(room->GetCameraTimeline());
        room->RoomJoin(Room("cove"), "scene", MSceneType::NOR, true);
        Answer("cove#1", {});
        room->RoomLevel();
        LightSceneController::GetInstance()->roomData = nullptr;
    }
    // The first visit gives 1 and the second 0, joined as text. Below, with no roomData, it is 1
    // again, although this room was shown already.
    EXPECT_EQ(shown, "10");
    EXPECT_EQ(room->GetCameraTimeline(), 1) << "its builder looks at it";
    engine::Preferences::Default().SetText(key, "");
}

// What others do while their avatars are built, or while the user has no link, isn't lost.
TEST_F(RoomSyncTest, OthersAreWhereTheyWentUnseen) {
    auto placeOf = [](const char* id) {
        auto ai = AiController::GetInstance()->GetAi(id);
        // -1 stands for an avatar that isn't built yet; no place in this test has that x.
        return ai ? ai->ThisNode().Position().x : -1;
    };
    room->RoomJoin(Room("garden"), "scene", MSceneType::NOR, true);
    Answer("garden#1", {});
    Protos::RoomJoinPush came;
    came.UserInfo = Person("2");
    Protos::SyncPush walked;
    walked.UserState.Make().Values["2"] = Place(4).Serialize();
    server->SendAll({Network::Opcode::RoomJoinPush, came}); // both in one frame
    server->SendAll({Network::Opcode::SyncPush, walked});
    // The avatar takes a while to build, and the server has to be kept going meanwhile. The
    // position came before the avatar existed, so it must have been kept for it.
    Await([&] {
        server->Update();
        return placeOf("2") != -1;
    });
    Run(1);
    EXPECT_EQ(placeOf("2"), 4);

    room->Reconnection();
    Protos::RoomJoinResponse response;
    response.RoomInfo.Make().RoomId = "garden#1";
    response.RoomInfo->Users = {Person("2"), Protos::RoomUserInfo()}; // the second one is damaged
    // Nobody sends a push after the outage: the new place comes with the answer itself, and the
    // avatar that is already there has to take it over.
    response.RoomInfo->Users[0].UserState.Make().Values["2"] = Place(7).Serialize();
    Push(Network::Opcode::RoomJoinResponse, response);
    Run(1);
    // The damaged entry has no UserInfo; it is skipped, and the person before it is still taken.
    EXPECT_EQ(Others(), "2 ");
    EXPECT_EQ(placeOf("2"), 7);
}

TEST_F(RoomSyncTest, NonsenseOfPeersMovesNobody) {
    room->RoomJoin(Room("garden"), "scene", MSceneType::NOR, true);
    Answer("garden#1", {"uid2", "uid3"});
    Protos::SyncPush push;
    // A reference into the push, so later changes go into the same message and the 3000 strangers
    // are sent along each time.
    auto& values = push.UserState.Make().Values;
    for (int i = 0; i < 3000; ++i)
        values["nobody" + ToText(i)] = "\xff";
    values["uid2"] = Place(2).Serialize();
    Push(Network::Opcode::SyncPush, push);
    Run(0.5);
    // The last number is finite, but close to the limit of a float, so a test for NaN and infinity
    // alone would let it through.
    for (float number : {NAN, INFINITY, -3e38f}) {
        values["uid2"] = Place(number).Serialize();
        values["uid3"] = Place(3, 1).Serialize();
        Push(Network::Opcode::SyncPush, push);
    }
    Run(1);
    auto others = AiController::GetInstance();
    // The bad places are ignored and uid2 stays where the last good one put them, while uid3, told
    // in the same pushes, still moves.
    EXPECT_EQ(others->GetAi("uid2")->ThisNode().Position(), Vector3(2, 0, 0));
    EXPECT_EQ(others->GetAi("uid3")->ThisNode().Position(), Vector3(3, 0, 1));
}

TEST_F(RoomSyncTest, SharedThingsReachWhoeverHearsThem) {
    SharedKeys::HearText("VehicleUserClear", [](const std::string& text, const SharedBy&) {
        told += "clear " + text + " ";
    });
    // Hear parses the value into the given message before it calls the handler; HearText above
    // passes the text on as it is.
    SharedKeys::Hear<Protos::BagToolUseSync>(
        "BagToolID", [](const Protos::BagToolUseSync& tool, const SharedBy& by) {
            told += by.userId + " holds " + std::string(tool.Toolid) + " ";
        });
    Protos::SyncPush push;
    // Nobody listens to the first key; it must neither disturb the second nor leave a word in
    // told.
    push.UserState.Make().Values = {{"UnknownKey", "x"}, {"VehicleUserClear", "bus"}};
    Push(Network::Opcode::SyncPush, push);
    EXPECT_EQ(told, "clear bus ");

    told.clear();
    Protos::BagToolUseSync tool;
    tool.Toolid = "net";
    Protos::UserInfoExt ext;
    ext.Values = {{"BagToolID", tool.Serialize()}, {"HoldComponentSync", "\xff damaged"}};
    Protos::SetUserPush state;
    state.UserId = "2";
    state.UserInfo.Make().UserId = "3"; // the peer claims to be somebody else
    state.UserInfo->Ext = ext.Serialize();
    Push(Network::Opcode::SetUserPush, state);
    // The sender is the UserId of the push, not the id inside its UserInfo, so "2" holds the net.
    // The damaged value beside it doesn't stop the good one.
    EXPECT_EQ(told, "2 holds net ");
}
