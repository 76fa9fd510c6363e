// Ten on the ship: simple clients, and the robots that one of them is asked for.
#include "games/spacewolf/SKTypes.h"
#include "proto/spacewolf.pb.h"
#include "tests/localserver/GameServerTest.h"

#include <list>

namespace {

using Role = eSKIdentity;

constexpr const char* ship = "star-ship";

// A client on the ship, played by a person or a robot. The guest collects what the server sends,
// and Play sorts it into events and bodies and gives the answers that the game waits for.
struct Sailor {
    Ref<Guest> guest;
    unsigned seat = 0;
    Role wish = {};
    std::string suspect = {}; // "": they suspect nobody
    std::vector<Protos::SEvent> events = {};
    std::map<int, std::string> bodies = {}; // the last message of each kind

    // AddRobot empties the token, and nothing else tells a robot from a person.
    bool IsRobot() const { return guest->token.empty(); }
    // Gives an empty message if none of this kind has come, so a test that reads too early sees
    // zeros and empty lists.
    template <class M>
    M Last(Opcode id) const {
        auto body = bodies.find(int(id));
        return body == bodies.end() ? M() : M::Parse(body->second).value();
    }
    // The pointer leads into events, so it holds only until the next Play adds to them.
    const Protos::SEvent* Find(eSKEvent topic) const { // the newest one
        auto found = std::find_if(events.rbegin(), events.rend(),
                                  [&](const auto& one) { return one.Topic == unsigned(topic); });
        return found == events.rend() ? nullptr : &*found;
    }
    // Serves for the first game and for each one after it, with the same seat and wish.
    void GetReady() {
        Protos::SPrepareRequest request;
        request.Sit = seat;
        request.Ready = true;
        request.Identity = unsigned(wish);
        guest->Send(Opcode::SPrepareRequest, request);
    }
    void Play() {
        // The messages are taken out of the guest first, so what comes in meanwhile waits for the
        // next round and doesn't disturb the loop.
        for (const auto& info : std::exchange(guest->played, {})) {
            // Has to come before Hear, which reads the message back through Last.
            bodies[int(info.Opcode)] = info.Message;
            Hear(Opcode(info.Opcode));
        }
    }

private:
    void Hear(Opcode id) {
        if (id == Opcode::SEventPush) {
            events.push_back(*Last<Protos::SEventPush>(id).E);
        } else if (id == Opcode::SStagePush) {
            Protos::SStageNotify done;
            done.StageId = Last<Protos::SStageStartPush>(id).StageId;
            guest->Send(Opcode::SStageNotify, done);
        } else if (id == Opcode::STalkPush) {
            Protos::STalkNotify done; // others' turns don't end by it
            done.TalkId = Last<Protos::STalkPush>(id).TalkId;
            guest->Send(Opcode::STalkNotify, done);
        } else if (id == Opcode::SVoteStartPush) {
            Protos::SVoteRequest vote;
            vote.VoteId = Last<Protos::SVoteStartPush>(id).VoteId;
            // Suspect is read when the vote begins, so a test has to set it before it calls the
            // meeting.
            vote.Target = suspect;
            guest->Send(Opcode::SVoteRequest, vote);
        }
    }
};

// Fills a ship with people and the robots that the server asks for, and plays them all in one
// thread. Everything moves through Live: it lets each sailor hear and answer, adds robots and
// gives them work. Waiting is done by LiveUntil, which keeps all of them going, because the game
// would stand still if one client only waited for its own answer.
class ServerShipTest : public GameServerTest {
protected:
    // The reference stays good while robots are added, as a list doesn't move its members.
    Sailor& Board(const std::string& name, unsigned seat, Role wish = {}) {
        sailors.push_back({.guest = Enter(name, ship), .seat = seat, .wish = wish});
        sailors.back().GetReady();
        return sailors.back();
    }
    void Live() {
        // AddRobot appends to this list during the loop. That is allowed for a std::list, and the
        // new robot is reached in the same pass.
        for (Sailor& one : sailors) {
            one.Play();
            // Taking the message out makes sure that one request doesn't bring a new robot in
            // every pass.
            if (auto asked = one.bodies.extract(int(Opcode::SRobotCreatePush)))
                AddRobot(*Protos::SRobotCreatePush::Parse(asked.mapped()));
            if (one.IsRobot())
                Work(one);
        }
    }
    // Lives first and asks afterwards, so done sees what has just arrived.
    void LiveUntil(const std::function<bool()>& done) {
        Await([&] {
            Live();
            return done();
        });
    }
    template <class Response>
    Response Try(Sailor& who, Opcode id, const Protos::Message& request) {
        // The answer to a request has the next number among the opcodes.
        const auto answer = Opcode(int(id) + 1);
        // An answer left over from an earlier try would end the wait at once, before the new one
        // is there.
        who.bodies.erase(int(answer));
        who.guest->Send(id, request);
        LiveUntil([&] { return who.bodies.contains(int(answer)); });
        return who.Last<Response>(answer);
    }
    // Gives the code of the answer, 0 if the bite was accepted.
    int Bite(Sailor& who, const std::string& victim) {
        Protos::SKillRequest request;
        request.UserId = victim;
        return Try<Protos::SKillResponse>(who, Opcode::SKillRequest, request).Result->Code;
    }
    int Call(Sailor& who, SKAlarmType type) {
        Protos::SAlarmRequest request;
        request.Type = unsigned(type);
        return Try<Protos::SAlarmResponse>(who, Opcode::SAlarmRequest, request).Result->Code;
    }
    static int Robots(const std::list<Sailor>& all) {
        return int(std::ranges::count_if(all, &Sailor::IsRobot));
    }

    std::list<Sailor> sailors;
    bool areBusy = false; // robots with their tasks

private:
    void AddRobot(const Protos::SRobotCreatePush& push) {
        EXPECT_FALSE(push.Nickname.empty() || push.MouldData.empty());
        Sailor robot{.guest = Create<Guest>(Server().Api(), "Robot"), .seat = push.Sit};
        // The number of sailors makes the id unique, since nobody is taken off the list. It has to
        // be set before the robot enters.
        robot.guest->id = "skrobot:" + ToText(sailors.size());
        robot.guest->token.clear();
        robot.guest->Enter(ship);
        robot.GetReady();
        sailors.push_back(robot);
    }
    void Work(Sailor& robot) const {
        // Robots get ready by themselves after a game, so the next one can start without new ones.
        if (robot.bodies.erase(int(Opcode::SGameFinishPush)))
            robot.GetReady();
        // Added with a plus and not joined with ||, which would leave the second message lying if
        // the first was there. With both there it is 1 + 1 = 2, and the robot still asks for work
        // once.
        const bool isFree = robot.bodies.erase(int(Opcode::SStageFinishPush)) +
                                robot.bodies.erase(int(Opcode::STaskCommitResponse)) >
                            0;
        if (areBusy && isFree)
            robot.guest->Send(Opcode::STaskFlushRequest, Protos::STaskFlushRequest());
        // Work goes in a circle: new tasks come, one is handed in, and the answer to that, even a
        // refusal, makes the robot free to ask again.
        if (auto given = robot.bodies.extract(int(Opcode::STaskFlushResponse))) {
            Protos::STaskCommitRequest done;
            for (const auto& task : Protos::STaskFlushResponse::Parse(given.mapped())->Task)
                done.TaskId = task.TaskId;
            robot.guest->Send(Opcode::STaskCommitRequest, done);
        }
    }
};

} // namespace

TEST_F(ServerShipTest, RobotsFillTheShipAndPlayAgain) {
    areBusy = true;
    Sailor& ann = Board("Ann", 1, Role::Gooder);
    Hurry(10);
    LiveUntil([&] { return ann.bodies.contains(int(Opcode::SGameFinishPush)); });
    // With Ann they are ten.
    EXPECT_EQ(Robots(sailors), 9);
    const auto start = ann.Last<Protos::SGameStartPush>(Opcode::SGameStartPush);
    EXPECT_TRUE(start.Identity == unsigned(Role::Gooder) && start.Teamates.empty());
    const auto end = ann.Last<Protos::SGameFinishPush>(Opcode::SGameFinishPush);
    // The robots are busy here, so the game ends by the tasks.
    EXPECT_EQ(end.Winner, unsigned(SKGameResult::GameResultTaskComplete));
    EXPECT_EQ(std::ranges::count(end.Users, unsigned(Role::Bader), &Protos::SUser::Identity), 2);

    // The first game left its own start among the events, and the wait below would find that one.
    ann.events.clear();
    ann.GetReady();
    LiveUntil([&] { return ann.Find(eSKEvent::EventStart); });
    EXPECT_EQ(Robots(sailors), 9) << "they are the same";
}

TEST_F(ServerShipTest, AWolfIsFoundOutAndSentAway) {
    // There are two wolves in a game, and Ann and Cleo wish for both places, so the robots are
    // left on Ben's side.
    Sailor &ann = Board("Ann", 3, Role::Bader), &cleo = Board("Cleo", 4, Role::Bader),
           &ben = Board("Ben", 1, Role::Gooder);
    Hurry(20);
    LiveUntil([&] { return ben.Find(eSKEvent::EventRoundStart); });
    Hurry(1);
    const auto start = ann.Last<Protos::SGameStartPush>(Opcode::SGameStartPush);
    EXPECT_EQ(start.Teamates, std::vector<std::string>{cleo.guest->id});
    // The last to come aboard is a robot.
    const std::string victim = sailors.back().guest->id;
    // Ben is no wolf, and in the next line Cleo is one of Ann's own.
    EXPECT_NE(Bite(ben, victim), 0);
    EXPECT_NE(Bite(ann, cleo.guest->id), 0);
    EXPECT_NE(Bite(ann, victim), 0) << "too early";
    EXPECT_NE(Call(ben, SKAlarmType::Body), 0) << "all are awake";

    // Ben's task: refused once, then done, and the next one is another.
    const auto task = ben.Last<Protos::SGameStartPush>(Opcode::SGameStartPush).Task.at(0);
    Protos::STaskCommitRequest commit;
    commit.TaskId = task.TaskId;
    auto handIn = [&] {
        return Try<Protos::STaskCommitResponse>(ben, Opcode::STaskCommitRequest, commit)
            .Result->Code;
    };
    // Refused because the step for the task hasn't been done yet.
    EXPECT_NE(handIn(), 0);
    Protos::STaskCompleteRequest step;
    step.TaskId = task.TaskId;
    auto advance = [&] {
        return Try<Protos::STaskCompleteResponse>(ben, Opcode::STaskCompleteRequest, step);
    };
    // Makes the server refuse the next such request once with code 7. The refusal has to name the
    // task all the same, and the second try goes through.
    Server().Make("rooms/STaskCompleteRequest", "refuse=7&times=1");
    const auto refusal = advance();
    EXPECT_TRUE(refusal.Result->Code == 7 && refusal.TaskId == task.TaskId);
    EXPECT_TRUE(advance().Finish);
    EXPECT_EQ(handIn(), 0);
    const auto next = Try<Protos::STaskFlushResponse>(ben, Opcode::STaskFlushRequest,
                                                      Protos::STaskFlushRequest());
    ASSERT_EQ(next.Task.size(), 1u);
    EXPECT_NE(next.Task[0].TaskId, task.TaskId);
    // Ann, a wolf, is told the number of finished tasks as well. It is 1, as the robots aren't
    // busy and refused tries don't count.
    EXPECT_EQ(ann.Last<Protos::STaskCompletePush>(Opcode::STaskCompleteNumPush).TaskFinishNum, 1u);

    Hurry(20);
    // Tries again and again until the early time is over and the bite is accepted.
    LiveUntil([&] { return Bite(ann, victim) == 0; });
    Hurry(1);
    LiveUntil([&] { return ben.Find(eSKEvent::EventKill); });
    EXPECT_TRUE(ben.Find(eSKEvent::EventKill)->Users.empty()) << "nobody learns who did it";
    const auto snapshot = Snapshot(ben.guest);
    // Ben's snapshot shows his own role as 1 and 0 for everybody else, so it gives no wolf away.
    for (const auto& user : snapshot.SpaceWolf->Users)
        EXPECT_EQ(user.Identity, user.UserId == ben.guest->id ? 1u : 0u);
    // Cleo votes against her fellow wolf. Ann and the robots suspect nobody, so these two votes
    // decide.
    ben.suspect = cleo.suspect = ann.guest->id; // robots believe people
    EXPECT_EQ(Call(ben, SKAlarmType::Body), 0);
    EXPECT_NE(Call(cleo, SKAlarmType::Emergency), 0) << "they meet already";
    Hurry(10);
    LiveUntil([&] { return ann.Find(eSKEvent::EventExileKilled); });
    EXPECT_EQ(ann.Find(eSKEvent::EventAlarm)->Targets, std::vector<std::string>{victim});
    // May be kept as a reference because nobody lives on after this, so Ann's events don't change.
    const Protos::SEvent& exile = *ann.Find(eSKEvent::EventExileKilled);
    EXPECT_EQ(exile.Targets, std::vector<std::string>{ann.guest->id});
    // Of the two wolves Cleo is left.
    EXPECT_EQ(exile.VoteResult->BaderCount, 1u);
}

TEST_F(ServerShipTest, AGameEndsWithoutWhoRanTheRobots) {
    Sailor &ann = Board("Ann", 1), &ben = Board("Ben", 2);
    Hurry(20);
    LiveUntil([&] { return ben.Find(eSKEvent::EventRoundStart); });
    Hurry(1); // otherwise the meeting ends by the clock
    // Dan comes while a game is running and is not let in. He isn't among the sailors either, so
    // Live doesn't play him.
    EXPECT_FALSE(Enter("Dan", ship)->isIn) << "nobody watches";
    // The robots go together with Ann, which leaves Ben as the only one with a link, and his game
    // still has to finish.
    for (Sailor& one : sailors)
        if (&one == &ann || one.IsRobot())
            one.guest->LoseLink();
    LiveUntil([&] { return ben.bodies.contains(int(Opcode::SGameFinishPush)); });
}
