// The obstacle race as simple clients run it, with the robots that they are asked for.
#include "engine/data/Encode.h"
#include "proto/clients.pb.h"
#include "proto/sugarman.pb.h"
#include "tests/localserver/GameServerTest.h"

namespace {

// The server asks a client to bring robots. The fixture does so with further guests and keeps
// them, so that they stay in the race and tests can cross in their name.
class ServerRaceTest : public GameServerTest {
protected:
    Ref<Guest> Seat(const std::string& name) {
        auto guest = Enter(name, "obstacle-race");
        GetReady(guest);
        return guest;
    }
    // Doesn't wait for the response, which stays with the guest for a test that wants to look at
    // it.
    static void GetReady(const Ref<Guest>& guest) {
        Protos::MPrepareRequest request;
        request.Ready = true;
        guest->Send(Opcode::MPrepareRequest, request);
    }
    // A robot goes by the id from the push and has no token, and both must be set before it
    // enters.
    void AddRobot(const Protos::MRobotCreatePush& push) {
        auto robot = Create<Guest>(Server().Api(), "Robot");
        robot->id = push.RobotId;
        robot->token.clear();
        robot->Enter("obstacle-race");
        GetReady(robot);
        robots.push_back(robot);
    }
    // Brings the robots that somebody is asked for, until the stage begins.
    Protos::MStageStartPush Begin(const Ref<Guest>& host) {
        Protos::MStageStartPush start;
        // Takes all messages at each look and drops the kinds not handled here, such as responses.
        // A test that needs one of those has to read it before calling Begin.
        Await([&] {
            for (const auto& info : std::exchange(host->played, {})) {
                if (Opcode(info.Opcode) == Opcode::MRobotCreatePush)
                    AddRobot(*Protos::MRobotCreatePush::Parse(info.Message));
                else if (Opcode(info.Opcode) == Opcode::MPreparePush)
                    Learn(*Protos::MPreparePush::Parse(info.Message));
                else if (Opcode(info.Opcode) == Opcode::MStageStartPush)
                    start = *Protos::MStageStartPush::Parse(info.Message);
            }
            // Stages count from 1, so 0 means that no start has come yet.
            return start.StageIndex > 0;
        });
        return start;
    }
    // Returns the whole response, as the tests read the place in the order of arrival from
    // CrossIndex, with 1 for the first.
    Protos::MStageCrossResponse Cross(const Ref<Guest>& guest) {
        guest->Send(Opcode::MStageCrossRequest, Protos::MStageCrossRequest());
        return Next<Protos::MStageCrossResponse>(guest, Opcode::MStageCrossResponse);
    }

    // In the order in which they were asked for.
    std::vector<Ref<Guest>> robots;
    std::map<std::string, Protos::MPreparePush> runs; // the runs of the robots over each course

private:
    void Learn(const Protos::MPreparePush& push) {
        // People get ready without lines, so runs holds robots alone. A later push about the same
        // robot replaces the earlier one.
        if (push.Ready && !push.StageLines.empty())
            runs[push.UserId] = push;
    }
};

// A server that is less kind than ours.
class StrangeServerRaceTest : public ServerRaceTest {
    // Makes the same server behave differently, so that clients don't come to rely on more than
    // they are promised.
    std::vector<std::string> Options() const override { return {"--manners", "strange"}; }
};

} // namespace

TEST_F(ServerRaceTest, WhoReachesTheEndOfEachCourseWins) {
    Hurry(10);
    auto ann = Seat("Ann"), ben = Seat("Ben");
    auto start = Begin(ann);
    // Ann, Ben and seven robots make 9.
    EXPECT_EQ(start.StageUsers.size(), 9u);
    EXPECT_EQ(runs.size(), 7u) << "the others can't show how all of them run";
    EXPECT_EQ(Cross(ann).CrossIndex, 1u);
    EXPECT_EQ(Cross(ann).CrossIndex, 1u) << "she touched it twice";
    // Her second touch used up no place, so the robot is second and not third.
    EXPECT_EQ(Cross(robots[0]).CrossIndex, 2u);
    auto end = Next<Protos::MStageFinishPush>(ann, Opcode::MStageFinishPush);
    EXPECT_TRUE(end.StageCrossUsers.contains(ann->id) && !end.StageCrossUsers.contains(ben->id));
    auto second = Next<Protos::MStageStartPush>(ann, Opcode::MStageStartPush);
    EXPECT_EQ(second.StageIndex, 2u);
    // Ann and the first robot are the two who crossed; Ben and the other six robots are out.
    EXPECT_EQ(second.StageUsers.size(), 2u);
    EXPECT_NE(Cross(ben).Result->Code, 0) << "he is out";

    ann->LoseLink(); // her link is back before the stage ends
    ann->Connect();
    // The snapshot makes sense only once she is back in the room.
    Await([&] { return ann->isIn; });
    auto race = *Snapshot(ann).SugarMan;
    EXPECT_TRUE(race.Stage->StageIndex == 2 && race.Stage->StageStatus == 1);
    // One course for each of the three stages of the race.
    EXPECT_EQ(race.StageRoom.size(), 3u);
    // The robot goes first this time, so Ann's 2 shows that the places are counted afresh in each
    // stage.
    Cross(robots[0]);
    EXPECT_EQ(Cross(ann).CrossIndex, 2u);
    EXPECT_EQ(Next<Protos::MStageStartPush>(ann, Opcode::MStageStartPush).StageIndex, 3u);
    Cross(ann);
    Cross(robots[0]);
    Next<Protos::MStageFinishPush>(ann, Opcode::MStageFinishPush);
    Next<Protos::MGameFinishPush>(ann, Opcode::MGameFinishPush);
    // The room must take her for another race after the end.
    GetReady(ann);
    auto again = Next<Protos::MPrepareResponse>(ann, Opcode::MPrepareResponse);
    EXPECT_EQ(again.Result->Code, 0) << again.Result->Msg;
}

TEST_F(ServerRaceTest, WhoComesLaterSeesARobotRunInTheSameWay) {
    Hurry(10);
    auto ann = Seat("Ann");
    AddRobot(Next<Protos::MRobotCreatePush>(ann, Opcode::MRobotCreatePush));
    auto told = Next<Protos::MPreparePush>(ann, Opcode::MPreparePush);
    // Ben enters after the robot was announced, so the server has to tell him of it again, with
    // the lines it gave before.
    auto later = Next<Protos::MPreparePush>(Seat("Ben"), Opcode::MPreparePush);
    ASSERT_EQ(later.UserId, told.UserId);
    EXPECT_FALSE(told.StageLines.empty());
    // The lines are compared in their encoded form, course by course, so even one different
    // position would show.
    for (const auto& [course, run] : told.StageLines)
        EXPECT_EQ(*later.StageLines.Get(course), run) << course;
}

TEST_F(ServerRaceTest, ItIsOverWithoutPeople) {
    Hurry(10);
    auto ann = Seat("Ann");
    Begin(ann);
    // Robots alone must not keep the race going, or Ben would never get in.
    ann->Leave();
    auto ben = Enter("Ben", "obstacle-race");
    Await([&] {
        // Entering is tried again on each look, because the race may not be over at the first.
        if (!ben->isIn)
            ben->Enter("obstacle-race");
        return ben->isIn;
    });
    EXPECT_TRUE(ben->isIn) << ben->heard;
}

TEST_F(ServerRaceTest, RobotsKnowTheirWayToEachFinish) {
    Hurry(10);
    Begin(Seat("Ann"));
    // The finish of each course, under the name by which the robots' lines are stored.
    const std::map<std::string, Vector3> finishes{{"race-clouds", {0, 0, 88.2f}},
                                                  {"race-splash", {0, 0, 89.8f}},
                                                  {"race-works", {0, 3.4f, 88}}};
    for (const auto& [robot, push] : runs)
        for (const auto& [course, finish] : finishes) {
            SCOPED_TRACE(course);
            // A line is a PlayerPathRecord written as Base64.
            auto bytes = engine::FromBase64(*push.StageLines.Get(course)).value();
            auto run = Protos::PlayerPathRecord::Parse(bytes).value().SyncUserPositions;
            auto place = [&](std::size_t i) { return Vector3(run[i].X, run[i].Y, run[i].Z); };
            // The last position must lie near the finish.
            EXPECT_LT(Vector3::Distance(place(run.size() - 1), finish), 3.5f);
            // No step may be 4 long or more, as a robot would then seem to jump. Z is shown on
            // failure because the courses lead along it.
            for (std::size_t i = 1; i < run.size(); ++i)
                EXPECT_LT(Vector3::Distance(place(i), place(i - 1)), 4) << "at " << run[i].Z;
        }
}

// What lifts a racer by four metres would throw an ordinary avatar eighty metres high.
TEST_F(ServerRaceTest, SpringsFitWhoeverIsThrown) {
    // Components are JSON texts inside the JSON of the scene, so each is parsed on its own. The
    // first spring found counts; without one the result is 0, which fits none of the ranges below.
    auto power = [](const Ref<Guest>& guest, const char* room) {
        const Json scene = guest->Ask("room/roomScene", {{"room_id", room}})["scene"];
        for (const Json& thing : scene["scene_data"]["mbuilds"][0].Items())
            for (const Json& text : thing["objcomponents"].Items())
                if (auto component = Json::Parse(text.AsText());
                    component && (*component)["componentkey"].AsText() == "SpringComponent")
                    return (*component)["springpower"].AsFloat();
        return 0.f;
    };
    EXPECT_NEAR(power(Enter("Ann", "race-clouds"), "race-clouds"), 1.4f, 0.3f);
    auto ben = Enter("Ben", "obstacle-race");
    // The same room as Ann asked for, but Ben is in the race while he asks, so his springs must be
    // stronger.
    EXPECT_NEAR(power(ben, "race-clouds"), 7.3f, 0.3f);
    // He is still in the race, but this scene is no course of it, so the power for ordinary
    // avatars applies.
    EXPECT_NEAR(power(ben, "playground"), 1.4f, 0.3f) << "clients ask before they leave";
}

TEST_F(StrangeServerRaceTest, ItTellsBeforeItAnswersAndNothingTwice) {
    Hurry(10);
    auto ann = Seat("Ann");
    // Uses up the response to the request that Seat sent, so that the next one belongs to the
    // second request.
    Next<Protos::MPrepareResponse>(ann, Opcode::MPrepareResponse);
    GetReady(ann);
    auto again = Next<Protos::MPrepareResponse>(ann, Opcode::MPrepareResponse);
    // Getting ready twice is refused here.
    EXPECT_NE(again.Result->Code, 0);
    EXPECT_EQ(Begin(ann).StageLeftTime, 0u) << "nobody promised it";
    // Sent by hand, since Cross would go straight for the response, while here the push comes
    // first.
    ann->Send(Opcode::MStageCrossRequest, Protos::MStageCrossRequest());
    auto push = Next<Protos::MStageCrossPush>(ann, Opcode::MStageCrossPush);
    EXPECT_TRUE(push.UserID == ann->id && push.CrossIndex == 1);
    auto answer = Next<Protos::MStageCrossResponse>(ann, Opcode::MStageCrossResponse);
    EXPECT_TRUE(answer.CrossIndex == 1 && answer.CrossTime == 0);
    auto end = Next<Protos::MStageFinishPush>(ann, Opcode::MStageFinishPush);
    // Get gives a pointer, null if she isn't listed. Her place is 0 here although she crossed as
    // number 1.
    const auto* place = end.StageCrossUsers.Get(ann->id);
    EXPECT_TRUE(place && *place == 0) << "that she is through is promised, her place isn't";
}
