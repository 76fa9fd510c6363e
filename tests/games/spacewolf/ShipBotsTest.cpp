// Players on the ship that aren't people: to everybody else they are, through several games. The only links to the game server
// here are theirs.
#include "config/GameDefine.h"
#include "engine/data/Zip.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKTypes.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/bots/SKAICtr.h"
#include "games/spacewolf/bots/SKAISocketService.h"
#include "games/spacewolf/bots/SKRobotController.h"
#include "games/spacewolf/bots/SKRobotSocketService.h"
#include "games/spacewolf/bots/SkPathStatisticsCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/spacewolf.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/TemporaryFolder.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

using engine::Files;
using Network::MessageInfo, Network::Opcode;
using enum eSKEvent;

namespace {

// Acts as the game server for bots that look like players: it sends them messages and checks what
// they ask for and where they say they stand. Come brings one bot through login, joining and
// sitting down, and Tell, Happens and GiveTask then lead it through stages, tasks, alarms, votes
// and deaths. Short walks are written to disk beforehand, so a bot with a task has a path to
// follow without a download. What the server has received is never cleared within a test, so the
// counts grow from step to step. Later tests look at the choice of seats, the loading of walks and
// the recording of new ones.
constexpr float outside = 20; // the x at which the walks of this test end
// As many as Names returns: 1 to 30 without 20 makes 29, and l1 to l5 make 34.
constexpr int walks = 34;

std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (int i = 1; i <= 30; ++i) {
        if (i <= 5)
            names.push_back("l" + ToText(i));
        // There is no walk 20, so it must not be asked for either.
        if (i != 20)
            names.push_back(ToText(i));
    }
    return names;
}

class ShipBots : public NetworkTest {
protected:
    ShipBots() {
        auto room = Create<RoomData>();
        room->room_type = int(MSceneType::TAIKONGSHA);
        LightSceneController::GetInstance()->roomData = room;
        RoomSync::GetInstance()->sceneId = "ship";
        LRSCfg::SetDataBySK({{"Player", 10}});
        auto scene = Create<Node>("scenenode");
        // Seat 4 stands at x = 4, so a position alone tells which seat a bot has taken.
        for (int seat = 1; seat <= 10; ++seat)
            Create<Node>("bornpos", scene)->SetPosition({float(seat), 0, 0});
        SKReadyGameCtr::Instance()->InitChairs();
        // Differs for each walk, by which NeverRunOutOfWalks tells them apart.
        float number = 0;
        for (const std::string& name : Names()) {
            Protos::PlayerPathRecord walk;
            // Twenty places from x = 1 to x = 20, running at all but the last. A bot that has
            // finished is therefore seen as "20 idle".
            for (int i = 0; i < 20; ++i) {
                auto& place = walk.SyncUserPositions.emplace_back();
                place.X = outside - 19 + float(i);
                place.Z = number;
                place.Ani = i < 19 ? "run" : "idle";
            }
            ++number;
            // Goes where the game keeps walks that it has downloaded, so they are found there by
            // their names.
            EXPECT_TRUE(
                Files::Write(GameDefine::SetDataPath() + "SKpath/path" + name, walk.Serialize()));
        }
    }

    // One that is in the room and has its seat.
    Ref<SKAISocketService> Come(int seat) {
        Protos::SRobotCreatePush push;
        // The control character has to be gone when the bot logs in as "Bot", and the damaged
        // looks below must not keep it from coming.
        push.Nickname = "Bo\rt";
        push.MouldData = "{damaged";
        push.Sit = std::uint32_t(seat);
        SKAICtr::Instance()->CreateAiConnect(push);
        // Time to connect and log in. The two answers after it come in the order in which the bot
        // waits for them: first the room, then the seat.
        Run(0.2);
        Tell(Opcode::RoomJoinResponse);
        Tell(Opcode::SPrepareResponse);
        return Node::FindBehaviour<SKAISocketService>();
    }
    // An empty message has no bytes whatever its type, so the default will do for each opcode
    // whose content doesn't matter. As a response it carries no error.
    void Tell(Opcode id, const Protos::Message& message = Protos::SStageFinishPush()) {
        // Reaches each link there is, which means that several bots all hear it.
        server->SendAll({id, message});
        Run(0.1);
    }
    void Happens(eSKEvent topic, const std::vector<std::string>& targets = {}) {
        Protos::SEventPush push;
        push.E.Make().Topic = std::uint32_t(topic);
        push.E->Targets = targets;
        Tell(Opcode::SEventPush, push);
    }
    void GiveTask(int id) {
        Protos::STaskFlushResponse response;
        response.Task.emplace_back().TaskId = std::uint32_t(id);
        Tell(Opcode::STaskFlushResponse, response);
        AwaitWrites(); // and the walk is read
    }

    // Counts from the start of the test, so the request for a seat in Come is included.
    int Count(Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &MessageInfo::Opcode));
    }
    // Where all others see it: "4 idle".
    std::string Seen(const std::string& id) const {
        // Later requests overwrite earlier ones, so the last place that was told is left. It stays
        // empty if the bot has told none.
        std::string seen;
        for (const auto& request : Asked<Protos::SyncRequest>(Opcode::SyncRequest))
            if (const std::string* bytes = request.UserState->Values.Get(id)) {
                // Rounded to whole numbers, as places between two steps of a walk aren't exact.
                auto place = Protos::SyncUserPosition::Parse(*bytes);
                seen = ToText(int(std::lround(place->X))) + " " + place->Ani;
            }
        return seen;
    }
};

} // namespace

TEST_F(ShipBots, DoOneTaskAfterTheOther) {
    auto bot = Come(4);
    auto login = Asked<Protos::LoginRequest>(Opcode::LoginRequest).at(0);
    auto ext = Protos::UserInfoExt::Parse(login.UserInfo->Ext);
    EXPECT_EQ(Protos::UserDataBase::Parse(ext->Values["userData"])->UserName, "Bot");
    EXPECT_EQ(Asked<Protos::SPrepareRequest>(Opcode::SPrepareRequest).at(0).Sit, 4);
    EXPECT_EQ(Seen(bot->robotid), "4 idle");

    // The bot confirms the stage first and asks for a task only when the stage is over.
    Tell(Opcode::SStagePush);
    EXPECT_EQ(Count(Opcode::SStageNotify), 1);
    Tell(Opcode::SStageFinishPush);
    EXPECT_EQ(Count(Opcode::STaskFlushRequest), 1);
    GiveTask(5);
    Happens(EventRoundStart); // the next round is on its way already
    Run(1);
    // One second is too short for the walk, so the bot is still on its way and the task isn't
    // reported as done.
    EXPECT_TRUE(Seen(bot->robotid).ends_with("run") || Seen(bot->robotid).ends_with("walk"));
    EXPECT_EQ(Count(Opcode::STaskCommitRequest), 0);
    Run(20);
    EXPECT_EQ(Seen(bot->robotid), "20 idle");
    // Stops here if there is none, since the next line reads the first one.
    ASSERT_EQ(Count(Opcode::STaskCommitRequest), 1);
    EXPECT_EQ(Asked<Protos::STaskCommitRequest>(Opcode::STaskCommitRequest)[0].TaskId, 5);
    // The answer to a finished task is what makes the bot ask for the next one.
    Tell(Opcode::STaskCommitResponse);
    EXPECT_EQ(Count(Opcode::STaskFlushRequest), 2);
}

TEST_F(ShipBots, StandAtTheirSeatsWhileAllMeet) {
    auto bot = Come(4);
    GiveTask(5);
    Run(0.5);
    Happens(EventAlarm);
    // Must be kept but not begun: the bot stays at its seat during the meeting.
    GiveTask(6); // that answer was on its way already
    Run(20);
    EXPECT_EQ(Seen(bot->robotid), "4 idle");
    EXPECT_EQ(Count(Opcode::STaskCommitRequest), 0);

    Protos::SVoteStartPush vote;
    vote.VoteId = 3;
    Tell(Opcode::SVoteStartPush, vote);
    // Bots take a while to vote, as people do. Nothing is sent after 3.5 seconds, and the vote is
    // there one second later.
    Run(3.5);
    EXPECT_EQ(Count(Opcode::SVoteRequest), 0);
    Run(1);
    EXPECT_EQ(Asked<Protos::SVoteRequest>(Opcode::SVoteRequest).at(0).VoteId, 3);

    Happens(EventRoundStart);
    // The walk for task 6 is read when the round starts, so it has to be there before time goes
    // on.
    AwaitWrites();
    Run(20);
    // The first task that is ever reported is 6. Task 5 was broken off by the alarm and isn't
    // taken up again.
    EXPECT_EQ(Asked<Protos::STaskCommitRequest>(Opcode::STaskCommitRequest).at(0).TaskId, 6);
}

TEST_F(ShipBots, LieWhereTheyFellUntilTheNextGame) {
    auto bot = Come(4);
    GiveTask(5);
    Run(0.5);
    // The event goes to all, and a bot may fall only if it is among the targets.
    Happens(EventKill, {"somebody else"});
    EXPECT_FALSE(Seen(bot->robotid).ends_with("spacewolf_down"));
    Happens(EventKill, {bot->robotid});
    // Holds the place as well as the pose, so the comparison further down also notices a body that
    // moves.
    std::string fallen = Seen(bot->robotid);
    EXPECT_TRUE(fallen.ends_with("spacewolf_down"));
    // Each of these would set a living bot in motion: back to its seat, to a vote or to its next
    // walk.
    Happens(EventAlarm);
    Tell(Opcode::SVoteStartPush);
    Happens(EventRoundStart);
    AwaitWrites();
    Run(20);
    EXPECT_EQ(Seen(bot->robotid), fallen);
    EXPECT_EQ(Count(Opcode::STaskCommitRequest) + Count(Opcode::SVoteRequest), 0);

    Tell(Opcode::SGameFinishPush);
    Watcher::Dispatch(SKmessages::SKRESETDATA, {SKReset::NextGame});
    Run(4);
    // One request from Come and one for the new game, which the bot sends by itself after a pause.
    EXPECT_EQ(Count(Opcode::SPrepareRequest), 2);
    Tell(Opcode::SPrepareResponse);
    EXPECT_EQ(Seen(bot->robotid), "4 idle");
    GiveTask(7);
    Run(20);
    EXPECT_EQ(Count(Opcode::STaskCommitRequest), 1);

    Watcher::Dispatch(SKmessages::SKRESETDATA, {SKReset::Left});
    // The bot goes away a little later, and then the Ref to it turns empty.
    Run(0.1);
    EXPECT_FALSE(bot);
}

// Somebody else may stand where the robot wanted to go.
TEST_F(ShipBots, KeepTheSeatThatTheServerGaveThem) {
    auto bot = Come(4);
    // It had asked for 4 and the server has put it on 6.
    SKUserCtr::Instance()->SetData(bot->robotid, 6);
    Happens(EventFull);
    Tell(Opcode::SGameFinishPush);
    Watcher::Dispatch(SKmessages::SKRESETDATA, {SKReset::NextGame});
    Run(4);
    // Request 0 is the one for seat 4; request 1 belongs to the next game and has to name the seat
    // that it really had.
    EXPECT_EQ(Asked<Protos::SPrepareRequest>(Opcode::SPrepareRequest).at(1).Sit, 6);
}

TEST_F(ShipBots, ComeAllTogetherWhenAskedFor) {
    // No time passes between the three, so each one must be kept before the link of the one before
    // it stands.
    for (unsigned seat : {2, 3, 4}) {
        Protos::SRobotCreatePush push;
        push.Sit = seat;
        SKAICtr::Instance()->CreateAiConnect(push);
    }
    EXPECT_EQ(SKAICtr::Instance()->All().size(), 3u);
}

TEST_F(ShipBots, GiveWayToPeople) {
    // No bots are made in this test, so the requests that are counted here come from the user's
    // own link.
    Connect();
    auto sync = SKSync::Instance();
    auto sits = [&](const std::string& id, int seat) {
        Protos::SPreparePush push;
        push.UserId = id;
        push.Sit = std::uint32_t(seat);
        push.Ready = true;
        sync->PreparePush(push);
    };
    // Lists the seats of all requests so far, which shows both their order and that no further one
    // was sent.
    auto asked = [&] {
        Run(0.1);
        std::string seats;
        for (const auto& request : Asked<Protos::SPrepareRequest>(Opcode::SPrepareRequest))
            seats += ToText(request.Sit) + " ";
        return seats;
    };
    Protos::Result refusal;
    refusal.Code = 1;
    sits("8", 1);
    // Seat 1 has a person on it, so seat 2 is asked for.
    SKReadyGameCtr::Instance()->ReadyClick(true);
    sits("skrobot:9", 2);
    // Seat 2 was taken while the request was on its way, so the next one, 3, is tried.
    sync->PrepareResponse(refusal);
    EXPECT_EQ(asked(), "2 3 ") << "somebody was quicker";
    // Seat 3 is still free, so the refusal isn't about the seat, and trying others would be of no
    // use.
    sync->PrepareResponse(refusal);
    EXPECT_EQ(asked(), "2 3 ") << "nobody sits there: it has another reason";
    // Now people sit on 3 to 10 as well as on 1. That leaves seat 2, which a bot holds and has to
    // give up.
    for (int seat = 3; seat <= 10; ++seat)
        sits(ToText(seat + 10), seat);
    SKReadyGameCtr::Instance()->ReadyClick(true);
    EXPECT_EQ(asked(), "2 3 2 ");
    Watcher::Dispatch(SKmessages::SKRESETDATA, {SKReset::Left});
    // The refusal would lead to another try if they were still there, but nobody waits for a seat
    // after leaving.
    sync->PrepareResponse(refusal);
    EXPECT_EQ(asked(), "2 3 2 ") << "they have left the ship meanwhile";
}

TEST_F(ShipBots, LeaveWhenAllSeatsAreTaken) {
    auto bot = Come(4);
    Protos::SPrepareResponse refusal;
    refusal.Result.Make().Code = 1;
    Tell(Opcode::SPrepareResponse, refusal);
    EXPECT_FALSE(bot);
    EXPECT_TRUE(SKAICtr::Instance()->All().empty());
}

TEST_F(ShipBots, NeverRunOutOfWalks) {
    std::vector<float> numbers;
    // One call more than there are walks: the first 34 must differ, and the last one must still
    // get a walk.
    for (int i = 0; i <= walks; ++i)
        SKAICtr::Instance()->GetData([&](const Shared<Protos::PlayerPathRecord>& path) {
            ASSERT_TRUE(path);
            numbers.push_back(path->SyncUserPositions.front().Z);
        });
    AwaitWrites();
    // Has to hold before the next line, which leaves out the last number.
    ASSERT_EQ(numbers.size(), walks + 1);
    std::set<float> first(numbers.begin(), numbers.end() - 1);
    EXPECT_EQ(first.size(), walks) << "nobody takes one twice before all were taken";
}

TEST_F(ShipBots, DownloadAWalkAnewThatWasDamaged) {
    TemporaryFolder content;
    MainAccountData::Instance()->cdn_url = content.Path();
    Protos::PlayerPathRecord walk;
    walk.SyncUserPositions.emplace_back().X = 3;
    // Packs the bytes under the given name, asks for the walk and returns how many places it has,
    // or 0 if none came. The answer must come exactly once, even for a failure.
    auto places = [&](const std::string& name, const std::string& bytes) {
        engine::ZipWriter archive;
        archive.AddFile(name, bytes);
        EXPECT_TRUE(Files::Write(content / "zip/spacewolf/pathnew.zip", *archive.FinishBytes()));
        std::size_t count = 0;
        int answers = 0;
        SKAICtr::Instance()->GetData("new", [&](const Shared<Protos::PlayerPathRecord>& path) {
            ++answers;
            count = path ? path->SyncUserPositions.size() : 0;
        });
        AwaitWrites();
        AwaitWrites(); // it is unpacked first
        EXPECT_EQ(answers, 1) << name;
        return count;
    };
    // The name in the archive leads two folders up from SKpath, which is one above the data
    // folder. Nothing may be written there, and the archive counts as one without the walk.
    EXPECT_EQ(places("../../pathnew", walk.Serialize()), 0);
    EXPECT_FALSE(Files::Exists(GameDefine::SetDataPath() + "../pathnew"));
    // The name is right but the content can't be read as a walk.
    EXPECT_EQ(places("pathnew", "no walk"), 0);
    // Works under the same name right after the damaged one, so that one wasn't kept on disk in
    // place of a new download.
    EXPECT_EQ(places("pathnew", walk.Serialize()), 1);

    ExpectError("pathgone.zip");
    bool isTold = false;
    // A download that fails has to answer as well, with an empty walk.
    SKAICtr::Instance()->GetData("gone", [&](const auto& path) { isTold = !path; });
    AwaitWrites();
    EXPECT_TRUE(isTold) << "it would stand there for ever";
}

// As the content server has them.
TEST_F(ShipBots, WalkRoundTheShipAndBackToTheTable) {
    // Hides the server of the fixture, as the walks come from this one.
    LocalServer server;
    MainAccountData::Instance()->cdn_url = server.Web() + "/content";
    // Removes the short walks that the constructor has written, or they would be found on disk and
    // nothing would be downloaded.
    ASSERT_TRUE(Files::RemoveFolder(GameDefine::SetDataPath() + "SKpath"));
    int came = 0;
    for (const std::string& name : Names())
        SKAICtr::Instance()->GetData(name, [&](const Shared<Protos::PlayerPathRecord>& path) {
            // Counted before anything is checked. A failed ASSERT leaves the callback early, and
            // the Await at the end would otherwise wait in vain.
            ++came;
            ASSERT_TRUE(path) << name;
            const auto& places = path->SyncUserPositions;
            ASSERT_GT(places.size(), 200) << name;
            // The loop starts with the first place as the last one, so its first distance is 0.
            Vector3 table{0.1f, 0.8f, 9.18f}, last{places[0].X, places[0].Y, places[0].Z};
            EXPECT_LT(Vector3::Distance(last, table), 6) << name;
            for (const auto& place : places) {
                Vector3 next{place.X, place.Y, place.Z};
                // Bots are moved from place to place, so a wide gap would be seen as a jump.
                EXPECT_LT(Vector3::Distance(last, next), 0.6f) << name << " jumps";
                last = next;
            }
            // By now this is the final place of the walk, and the next task starts from the table
            // again.
            EXPECT_LT(Vector3::Distance(last, table), 6) << name;
            EXPECT_EQ(places.back().Ani, "idle") << name;
        });
    Await([&] { return came == walks; });
}

TEST_F(ShipBots, OfDevelopersTakeSeatsOneByOne) {
    auto robots = SKRobotController::GetInstance();
    robots->AddBot();
    robots->AddBot();
    Run(0.2);
    Tell(Opcode::RoomJoinResponse); // both are told, and no answer has come yet
    std::set<unsigned> seats;
    for (const auto& request : Asked<Protos::SPrepareRequest>(Opcode::SPrepareRequest))
        seats.insert(request.Sit);
    // The second bot must not ask for the seat that the first has asked for, although the server
    // hasn't confirmed it yet.
    EXPECT_EQ(seats, (std::set<unsigned>{1, 2}));

    Tell(Opcode::SStagePush);
    // They answer one after the other: none after 0.1 seconds, one after 0.4 and both after 0.7.
    EXPECT_EQ(Count(Opcode::SStageNotify), 0);
    Run(0.3);
    EXPECT_EQ(Count(Opcode::SStageNotify), 1);
    Run(0.3);
    EXPECT_EQ(Count(Opcode::SStageNotify), 2);

    Tell(Opcode::SGameFinishPush);
    robots->Ready();
    Run(0.1);
    // Two from joining and one more, as the second bot hasn't had its turn after 0.1 seconds.
    EXPECT_EQ(Count(Opcode::SPrepareRequest), 3);
}

TEST_F(ShipBots, FollowWalksThatDevelopersRecord) {
    PlayerController::GetInstance()->SetRole(MakePlayer());
    auto recorder = SkPathStatisticsCtr::Instance();
    // Records for the given time and returns how many places were saved, or 0 without a file.
    auto length = [&](double seconds, const std::string& name) {
        recorder->StartRecord();
        Run(seconds / 2);
        // A second start must not begin anew, or half of the places would be missing.
        recorder->StartRecord(); // goes on
        EXPECT_FALSE(recorder->StopRecord(""));
        // A name that leads elsewhere is refused, and the recording goes on, so that it can still
        // be saved under a proper one.
        EXPECT_FALSE(recorder->StopRecord("/../../elsewhere"));
        Run(seconds / 2);
        EXPECT_TRUE(recorder->StopRecord(name));
        auto bytes = Files::Read(GameDefine::SetDataPath() + "SkRecord/path" + name);
        return bytes ? int(Protos::PlayerPathRecord::Parse(*bytes)->SyncUserPositions.size()) : 0;
    };
    // Ten places a second, give or take two in all. A recording that began anew in the middle
    // would have about 20.
    EXPECT_NEAR(length(4, "new"), 40, 2);
    EXPECT_NEAR(length(2, "new"), 20, 2); // in place of the longer one
}
