// Buses, trains and wheels stand where the server's time says, for everybody.
#include "engine/input/Keys.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Frame.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "net/ServerDay.h"
#include "proto/clients.pb.h"
#include "tests/Await.h"
#include "tests/TemporaryFolder.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"
#include "vehicles/transport/BusController.h"
#include "vehicles/transport/BusRoute.h"
#include "vehicles/transport/TrackBase.h"
#include "vehicles/transport/TrackInfoList.h"
#include "vehicles/transport/TrackManager.h"
#include "vehicles/transport/TrafficSystemController.h"

using Track::TrackInfoList;
using namespace TrafficSystem;
using enum TrafficMoveType;

namespace {

class TransportTest : public World {
protected:
    // To (100, 0, 0) in 20 s, 10 s there, and back in 20 s without a rest.
    static Shared<RoomVehicleDataList> Timetable(const char* nextOfSecond = "1") {
        // A point carries the drive to the next point and the rest after arriving there: the 10 s
        // of point 1 are spent at point 2. With "1" as the next of point 2 the bus goes round in
        // 50 s; with "0" the way ends there.
        auto bus = Create<RoomVehicleDataList>();
        bus->vehicle_stime = "05:00:00";
        bus->vehicle_etime = "20:00:25";
        auto add = [&](const char* id, const char* next, const char* place, const char* drives,
                       const char* stands) {
            auto point = Create<RoomVehicleLineList>();
            point->scene_vehicle_line_point_id = id;
            point->scene_vehicle_line_point_nid = next;
            point->scene_vehicle_line_point_pos = place;
            point->scene_vehicle_line_point_tonext = drives;
            point->scene_vehicle_line_point_tostop = stands;
            bus->vehicle_line_list.push_back(point);
        };
        add("1", "2", "0;0;0", "20", "10");
        add("2", nextOfSecond, "100;0;0", "20", "0");
        return bus;
    }
    static constexpr double Hour = 3600;
};

} // namespace

TEST_F(TransportTest, ABusIsWhereItsTimetableSays) {
    BusRoute route(*Timetable());
    struct Case {
        double second;
        TrafficMoveType state;
        float x, ahead;
    };
    // 5:00:55 is 5 s into the second round, a quarter of the way, so x is 25. From 5:00 to 20:00
    // are exactly 1080 rounds, so the end at 20:00:25 falls into the rest at point 2. There the
    // bus stays at 100, still facing the way it came.
    for (const auto& [second, state, x, ahead] :
         {Case{4 * Hour, NoStart, 0, 1}, Case{5 * Hour, Move, 0, 1},
          Case{5 * Hour + 5, Move, 25, 1}, Case{5 * Hour + 25, Stop, 100, 1},
          Case{5 * Hour + 30, Move, 100, -1}, Case{5 * Hour + 40, Move, 50, -1},
          Case{5 * Hour + 55, Move, 25, 1}, Case{20 * Hour + 26, End, 100, 1},
          Case{23 * Hour, End, 100, 1}}) {
        SCOPED_TRACE(second);
        auto now = route.At(second);
        EXPECT_EQ(now.state, state);
        EXPECT_NEAR(now.position.x, x, 0.01f);
        EXPECT_EQ(now.direction.x, ahead);
    }
}

TEST_F(TransportTest, ARouteThatEndsIsDrivenOnceADay) {
    // The only drive takes 20 s: after 10 s the bus is at 50, and an hour later it is still where
    // the way ended.
    BusRoute route(*Timetable("0"));
    EXPECT_EQ(route.At(5 * Hour + 10).position.x, 50);
    EXPECT_EQ(route.At(6 * Hour).state, End);
    EXPECT_EQ(route.At(6 * Hour).position.x, 100);
}

TEST_F(TransportTest, ABusWithoutAWayStandsStill) {
    auto bus = Timetable();
    // A round now takes no time at all, and dividing by its length would give a position that
    // isn't finite.
    for (const auto& point : bus->vehicle_line_list)
        point->scene_vehicle_line_point_tonext = point->scene_vehicle_line_point_tostop = "0";
    EXPECT_TRUE(std::isfinite(BusRoute(*bus).At(6 * Hour).position.x));
    // The one point left names a next one that isn't in the list; the bus stands at its own place.
    bus->vehicle_line_list.resize(1);
    EXPECT_EQ(BusRoute(*bus).At(6 * Hour).position, Vector3());
    bus->vehicle_line_list.clear();
    EXPECT_EQ(BusRoute(*bus).At(6 * Hour).state, End);
}

TEST_F(TransportTest, ABusRollsWithClosedDoorsAndOpensThemAtAStop) {
    // 29 hours are 5 o'clock on the next day. The extra day keeps the unsigned time above zero
    // once the zone is subtracted. The bus is 15 s under way, so after 2 s more it is at 17 / 20
    // of 100, which is 85.
    ServerDay::Begin(std::uint64_t(29 * Hour + 15) - ServerDay::Zone());
    auto bus = engine::BuildTemplate("Model/bus");
    bus->Add<TrafficSystemController>()->InitTraffic(*Timetable());
    auto door = bus->Find("son/Door/Front");
    auto rolling = bus->Find("Rolling")->Get<engine::SoundSource>();
    Run(2);
    EXPECT_NEAR(bus->Position().x, 85, 0.5f);
    EXPECT_EQ(door->LocalAngles().y, 0);
    EXPECT_TRUE(rolling->IsPlaying());
    // 22 s into the round: it arrived 2 s ago, and in that time the doors have opened. Their 85 is
    // an angle and has nothing to do with the 85 above.
    Run(5);
    EXPECT_EQ(bus->Position().x, 100);
    EXPECT_NEAR(door->LocalAngles().y, 85, 0.1f);
    EXPECT_FALSE(rolling->IsPlaying());
}

// Both forms describe the same way. Between its places the train goes on smoothly, and turns the short way.
TEST_F(TransportTest, ATrainGoesRoundItsTrack) {
    for (const char* text :
         {R"({"l": [{"p": "0|0|0", "r": "0|350|0"}, {"p": "4|0|0", "r": "0|10|0"}], "t": "10"})",
          "0|0|0$0|350|0&4|0|0$0|10|0*10"}) {
        SCOPED_TRACE(text);
        // In the short form | parts numbers, $ parts place from rotation, & parts points, and *
        // comes before the time of a whole round. Of these 10 s each of the two legs takes 5, so
        // at 1002.5 the train is halfway, at x = 2. The second argument moves it on by as many
        // points: 3 from the start ends at the second point, x = 4.
        auto track = TrackInfoList::Read(text);
        ASSERT_TRUE(track);
        EXPECT_NEAR(track->At(1002.5, 0).pos.x, 2, 0.001f);
        // From 350 to 10 degrees the short way leads through 0. The remainder makes 0 and 360
        // count as equal.
        EXPECT_NEAR(std::remainder(track->At(1002.5, 0).rot.y, 360), 0, 0.001f);
        EXPECT_NEAR(track->At(1002.5, 1).pos.x, 2, 0.001f); // on its way back
        EXPECT_NEAR(track->At(1000, 3).pos.x, 4, 0.001f);
    }
    // Refused are texts without points, a time of 0, and a missing time.
    for (const char* text : {"", "{}", "*10", "0|0|0$0|0|0*0", "0|0|0$0|0|0"})
        EXPECT_FALSE(TrackInfoList::Read(text)) << text;
}

TEST_F(TransportTest, ATrainCatchesUpBeforePeopleTakeTheirSteps) {
    auto train = Create<Node>("train");
    train->Add<Track::TrackBase>()->InitTrack(TrackInfoList::Read("0|0|0$0|0|0&400|0|0$0|0|0*1000"),
                                              0);
    Run(1);
    // Holds what a physics step sees of the train. It is shared and captured by value, so that the
    // callback doesn't depend on this function's variables.
    auto before = std::make_shared<float>(0);
    engine::OnStage(engine::Stage::FixedStep, [=] { *before = train->Position().x; });
    Run(10, 10);
    // If the train moved after the steps, the last value they saw would lag behind its final
    // position.
    EXPECT_EQ(*before, train->Position().x);
}

// Its track can't be had: by the error the test knows that it was asked for.
TEST_F(TransportTest, ATrainIsBuiltInItsOwnSceneOnly) {
    auto trains = Track::TrackManager::GetInstance();
    auto enter = [&](const char* scene, const char* track) {
        // The reply names the harbour as its scene, and the train is tied to it: joining the attic
        // must not ask for the track.
        Json reply = Json::Object({{"room", Json::Object({{"scene_id", "harbour"}})},
                                   {"train", Json::Object({{"model", "a"}, {"lines", track}})}});
        trains->SetRoomroomSceneDetail(reply);
        trains->RoomJoinOk(scene);
    };
    enter("attic", "only-read-about.json");
    ExpectError("entered.json");
    enter("harbour", "entered.json");
    // The file is asked for in the background, so the error comes some time after joining.
    Await([&] {
        return std::ranges::any_of(log, [](auto& line) { return line.contains("entered.json"); });
    });
}

TEST_F(TransportTest, ATrainsTrackIsAskedForUntilItIsThere) {
    TemporaryFolder folder;
    const std::string track = folder / "track.json";
    auto trains = Track::TrackManager::GetInstance();
    auto enter = [&] {
        // This reply names no scene, and joining asks for the track all the same.
        trains->SetRoomroomSceneDetail(
            Json::Object({{"train", Json::Object({{"model", "a"}, {"lines", track}})}}));
        trains->RoomJoinOk("harbour");
    };
    auto timesTold = [&] {
        return std::ranges::count_if(log, [&](auto& line) { return line.contains(track); });
    };
    ExpectError(track);
    enter();
    Await([&] { return timesTold() == 1; });
    // Now the file can be read, but has no points. That the error changes without entering again
    // shows that the track was asked for a second time.
    ASSERT_TRUE(engine::Files::Write(track, "{}"));
    ExpectError("no train can go on"); // this track has no points
    Run(6);
    Await([&] { return log.back().contains("no train can go on"); });
    ASSERT_TRUE(engine::Files::RemoveFile(track));
    ExpectError(track);
    enter();
    Await([&] { return timesTold() == 3; });
    // Waits twice as long as the 6 s given to the new attempt above. A line more would mean that
    // the asking goes on after leaving.
    trains->ExitRoomClearTraffic();
    Run(12);
    EXPECT_EQ(timesTold(), 3) << "the user has left";
}

// Heartbeats tell whole seconds, and some come late.
TEST_F(TransportTest, AllClientsHaveTheServersTime) {
    // The server's time at which a local day begins, since Now() adds the zone to it. 500 s later
    // it has to say 500.
    const double midnight = 20'000. * ServerDay::Length - ServerDay::Zone();
    ServerDay::Begin(std::uint64_t(midnight) + 500);
    EXPECT_NEAR(ServerDay::Now(), 500, 0.01);
    // Two clocks run at fractions of a second against the whole ones that are sent, and the last
    // passes midnight during the test.
    for (double begin :
         {100., 5000.37, 7.81, ServerDay::Length - 20.}) { // a server with another clock each time
        // The difference between server and client. there() adds it to the local clock and so
        // gives the true server time.
        double ahead = midnight + begin - Clock::SinceStart();
        auto there = [&] { return Clock::SinceStart() + ahead; };
        auto error = [&] {
            // The remainder takes the nearest difference, so that Now() starting again at 0
            // doesn't look like an error of a day.
            return std::remainder(ServerDay::Now() - there() - ServerDay::Zone(),
                                  ServerDay::Length);
        };
        for (int i = 0; i < 55; ++i) {
            if (i == 25) // the client's own clock stood still for a moment
                ahead += 0.45;
            ServerDay::Ask();
            Run(0.02);
            // The server tells its time between question and answer, cut to whole seconds. A
            // single answer can thus be almost a second off, and one in five also takes 0.8 s to
            // arrive.
            auto time = std::uint64_t(there());
            Run(i % 5 == 1 ? 0.8 : 0.02);
            double last = error();
            ServerDay::Hear(time);
            // Hearing an answer may shift the clock by 0.01 at once; larger corrections have to be
            // spread over time. Only the first answer may jump, because it comes from a server
            // with another clock.
            if (i > 0)
                EXPECT_NEAR(error(), last, 0.01) << "nothing jumps";
            // Exact after the first ten answers, and again twenty after the jump of 0.45 s; in
            // between the clock is still catching up.
            if ((i > 10 && i < 25) || i > 45)
                EXPECT_NEAR(error(), 0, 0.1) << begin << ", " << i;
            Run(ServerDay::NextQuestion(1));
        }
        // An answer to an earlier question comes late.
        ServerDay::Begin(std::uint64_t(midnight) + 500);
        // The old time from Begin must not replace what the heartbeats have found out since.
        EXPECT_NEAR(error(), 0, 0.1);
    }
}

using SceneBusTest = OwnAvatar;

// Q and W drive the bus from the first mark to the second and on to the third, with the user if they stand in it.
TEST_F(SceneBusTest, DrivesFromMarkToMark) {
    auto first = Create<Node>("first"), second = Create<Node>("second"),
         third = Create<Node>("third"), node = Create<Node>("bus");
    second->SetPosition({30, 0, 0});
    third->SetPosition({30, 0, 30});
    // The room inside the bus: whoever stands in this trigger is taken along.
    auto room = node->Add<engine::BoxCollider>();
    room->SetTrigger(true);
    room->SetSize({2, 3, 2});
    auto bus = node->Add<CommonVehicle::BusController>();
    // 30 m in 30 s make 1 m each second, so 10 s after the key both bus and user are 10 m further.
    bus->mEndTime = 30;
    bus->mStartTran = first;
    bus->nEndTran = second;
    bus->nOtherTran = third;
    auto press = [&](engine::Key key) {
        engine::Pointers::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = key});
        Run(0.05);
    };
    Run(0.2);
    press(engine::Key::Q);
    Run(10);
    EXPECT_NEAR(node->Position().x, 10, 0.2f);
    EXPECT_NEAR(player->ThisNode().Position().x, 10, 0.3f);
    EXPECT_EQ(player->mTrafficSystemId, "0") << "others see it elsewhere";
    // 35 s in all: the bus stops at its mark and doesn't go beyond.
    Run(25);
    EXPECT_NEAR(node->Position().x, 30, 0.2f);
    press(engine::Key::W);
    Run(10);
    EXPECT_NEAR(node->Position().z, 10, 0.2f);
    EXPECT_NEAR(player->ThisNode().Position().z, 10, 0.3f);
    bus->SyncPos(0, 60, 30, first, second); // half of its time is over
    EXPECT_EQ(node->Position().x, 15);
    // The span is 0, which leaves nothing to divide by, so the bus stays where it is.
    bus->SyncPos(0, 0, 0, second, first); // never
    EXPECT_EQ(node->Position().x, 15);
}

using FerrisWheelTest = OwnAvatar;

TEST_F(FerrisWheelTest, TakesAlongWhoStandsInACabin) {
    auto wheel = engine::BuildTemplate("Model/ferris_wheel");
    auto cabin = wheel->FindDeep("Cabin2");
    cabin->Add<SceneElement>()->guid = "second"; // others know the cabin by that
    PlaceThing(
        wheel, "wheel",
        R"({"componentkey": "TagComponent", "isInstance": true, "tag": "revedavido_wheel"})");
    // The wheel turns by the server's time; a fixed one starts each run at the same angle.
    ServerDay::Hear(1'790'000'027);
    Run(0.1);
    EXPECT_NEAR((cabin->Position() - wheel->Find("Wheel")->Position()).Length(), 3.3f, 0.01f);
    // On the floor's edge: the cabin doesn't take the user along until they stand properly inside.
    player->ThisNode().SetPosition(cabin->PointToWorld({0, -2.15f, 0.9f}));
    Run(0.1);
    EXPECT_EQ(player->mTrafficSystemId, "0") << "only their toes are in it";
    player->ThisNode().SetPosition(cabin->PointToWorld({0, -2.15f, 0}));
    Run(0.5);
    EXPECT_EQ(player->mTrafficSystemId, "second");
    Vector3 began = cabin->Position();
    Run(10);
    // The cabin has moved by more than 2, yet seen from inside it the user is still at the same
    // height, and still belongs to it.
    EXPECT_GT((cabin->Position() - began).Length(), 2);
    EXPECT_EQ(player->mTrafficSystemId, "second");
    EXPECT_NEAR(cabin->PointToLocal(player->ThisNode().Position()).y, -2.2f, 0.1f);
    // What others are sent is the place relative to the cabin, not the one in the world.
    EXPECT_NEAR(player->GetSyncUserPosition().LY, -2.2f, 0.1f) << "others place them elsewhere";
}
