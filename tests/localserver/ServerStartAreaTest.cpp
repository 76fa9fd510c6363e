// Races from a start area at the local server, as simple clients run them.
#include "proto/paoku.pb.h"
#include "tests/localserver/GameServerTest.h"

namespace {

class ServerStartAreaTest : public GameServerTest {
protected:
    static Protos::PaokuPrepareResponse Join(const Ref<Guest>& guest, unsigned needed = 4,
                                             bool manual = false) {
        Protos::PaokuPrepareRequest request;
        request.GameType = 1;
        request.Player = needed;
        request.StartManual = manual;
        request.WaitDuration = 5;
        request.GameDuration = 120;
        guest->Send(Opcode::PaokuPrepareRequest, request);
        return Next<Protos::PaokuPrepareResponse>(guest, Opcode::PaokuPrepareResponse);
    }
    static void AwaitStart(const Ref<Guest>& guest) {
        Next<Protos::PaokuGameStartPush>(guest, Opcode::PaokuGameStartPush);
    }
    static void AwaitEnd(const Ref<Guest>& guest) {
        Next<Protos::PaokuGameFinishPush>(guest, Opcode::PaokuGameFinishPush);
    }
    static void Leave(const Ref<Guest>& guest, unsigned game) {
        Protos::PaokuLeaveNotify leave;
        leave.GameId = game;
        guest->Send(Opcode::PaokuLeaveNotify, leave);
    }
    static void Pass(const Ref<Guest>& guest, unsigned game) {
        Protos::PaokuPassNotify notify;
        notify.GameId = game;
        notify.IsPass = true;
        guest->Send(Opcode::PaokuPassNotify, notify);
    }
};

} // namespace

TEST_F(ServerStartAreaTest, TwoRaceAgainstTheServersOwnAndOneWaitsForTheNextRace) {
    auto ann = Enter("Ann", "cloud-run"), ben = Enter("Ben", "cloud-run"),
         cleo = Enter("Cleo", "cloud-run");
    const unsigned game = Join(ann).PaokuInfo->GameId;
    EXPECT_EQ(Join(ben).PaokuInfo->Users.size(), 2u);
    EXPECT_EQ(Next<Protos::PaokuPreparePush>(ann, Opcode::PaokuPreparePush).UserId, ben->id);
    Hurry(10);
    AwaitStart(ann);
    AwaitStart(ben);
    EXPECT_NE(Join(cleo).Result->Code, 0);
    Pass(ann, game); // passes the line with the countdown still on
    Await([&, until = Clock::SinceStart() + 1] { return Clock::SinceStart() > until; });
    Pass(ben, game + 1); // the line of another race
    Pass(ben, game);
    auto first = Next<Protos::PaokuPassPush>(ann, Opcode::PaokuPassPush);
    EXPECT_EQ(first.UserId, ben->id);
    EXPECT_GT(first.CostTime, 5u);

    Leave(ann, game);
    EXPECT_EQ(Next<Protos::PaokuLeavePush>(ben, Opcode::PaokuLeavePush).UserId, ann->id);
    AwaitEnd(ben);  // the server's own are through, too
    AwaitEnd(cleo); // now she can join
    const unsigned next = Join(cleo).PaokuInfo->GameId;
    AwaitStart(cleo);
    EXPECT_NE(Join(ben).Result->Code, 0);
    Leave(cleo, next);
    AwaitEnd(ben); // nobody runs any more
}

TEST_F(ServerStartAreaTest, SomeRacesWaitUntilSomebodyAsks) {
    auto ann = Enter("Ann", "cloud-run");
    Protos::PaokuStartNotify start;
    start.GameId = Join(ann, 1, true).PaokuInfo->GameId;
    Hurry(10);
    Await([&, until = Clock::SinceStart() + 1] { return Clock::SinceStart() > until; });
    for (const auto& message : ann->played)
        EXPECT_NE(message.Opcode, int(Opcode::PaokuGameStartPush));
    EXPECT_EQ(Join(ann, 1, true).Result->Code, 0); // comes back after a broken link
    ann->Send(Opcode::PaokuStartNotify, start);
    AwaitStart(ann);
    Hurry(100);
    AwaitEnd(ann); // nobody gets there, so the race ends when its time runs out
}
