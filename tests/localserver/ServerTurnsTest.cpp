// Singing in turns as simple clients play it: they say that they have a song, lead into it, grab it and tell how it went.
#include "proto/grabsing.pb.h"
#include "tests/localserver/GameServerTest.h"

namespace {

// Plays rounds of singing in turns through the game server's messages, and checks who leads, who
// gets the song and what a score costs. Guests sit down ready, tell which song they have, then
// wait for one event after another and answer it. These waits pass over events of other topics, so
// a test has to ask for them in the order in which a round brings them.
enum Topic {
    RoundBegins = 3,
    LeadBegins = 4,
    GrabOpens = 6,
    GrabEnds = 7,
    SingBegins = 8,
    RoundEnds = 9
};

class ServerTurnsTest : public GameServerTest {
protected:
    Ref<Guest> Seat(const std::string& name) {
        auto guest = Enter(name, "singing-in-turns");
        Protos::GPrepareRequest request;
        request.Ready = true;
        guest->Send(Opcode::GPrepareRequest, request);
        EXPECT_EQ(Next<Protos::GPrepareResponse>(guest, Opcode::GPrepareResponse).Result->Code, 0);
        return guest;
    }
    // A push without an event ends the search with an empty event instead of waiting on.
    static Protos::GEvent Until(const Ref<Guest>& guest, Topic topic) {
        for (;;) {
            auto push = Next<Protos::GEventPush>(guest, Opcode::GEventPush);
            if (!push.E || push.E->Topic == topic)
                return push.E ? *push.E : Protos::GEvent();
        }
    }
    static void Have(const Ref<Guest>& guest, const std::string& song) {
        Protos::GSongDownloadNotify notify;
        notify.SongId = song;
        guest->Send(Opcode::GSongDownloadNotify, notify);
    }
    static bool Grab(const Ref<Guest>& guest, unsigned round) {
        Protos::GrabRequest request;
        request.GrabId = round;
        guest->Send(Opcode::GrabRequest, request);
        return Next<Protos::GrabResponse>(guest, Opcode::GrabResponse).Status;
    }
    static void Tell(const Ref<Guest>& guest, unsigned round, unsigned score) {
        Protos::GrabResultNotify notify;
        notify.GrabId = round;
        notify.Score = score;
        guest->Send(Opcode::GrabResultNotify, notify);
    }
};

} // namespace

TEST_F(ServerTurnsTest, TheFastestSingsAndLosesALifeForABadLine) {
    Hurry(5);
    auto ann = Seat("Ann"), ben = Seat("Ben");
    for (unsigned round : {1u, 2u}) {
        SCOPED_TRACE(round);
        const auto song = Until(ann, RoundBegins).Song->SongId;
        // Ben reports a song, but not the one of this round, so he must be missing among those who
        // may lead.
        Have(ben, "another song");
        Have(ann, song);
        EXPECT_EQ(Until(ann, LeadBegins).Users, std::vector<std::string>{ann->id})
            << "nobody else has the song";
        Protos::GSongLeadSingNotify led;
        led.SongId = song;
        ann->Send(Opcode::GSongLeadSingNotify, led);
        EXPECT_EQ(Until(ann, GrabOpens).Users.size(), 6u);
        // A grab for a round that isn't on is refused and doesn't spoil the right one after it.
        EXPECT_FALSE(Grab(ann, round + 1));
        EXPECT_TRUE(Grab(ann, round));
        EXPECT_FALSE(Grab(ben, round));
        EXPECT_EQ(Until(ann, SingBegins).Users, std::vector<std::string>{ann->id});
        // Ben doesn't sing, so his 100 must not count: the result below is Ann's 80 or 20.
        Tell(ben, round, 100);
        Tell(ann, round, round == 1 ? 80 : 20);
        auto end = Until(ann, RoundEnds);
        EXPECT_EQ(end.GrabResult->Score, round == 1 ? 80u : 20u);
        EXPECT_EQ(end.GrabResult->Status, round == 1);
        // 80 passes and leaves her 2 lives in round 1; 20 fails and leaves 1 in round 2.
        EXPECT_EQ(end.UsersHp[ann->id], round == 1 ? 2u : 1u);
    }
}

TEST_F(ServerTurnsTest, NobodyWaitsForWhoIsGoneOrHasNoSong) {
    Hurry(20);
    auto ann = Seat("Ann"), ben = Seat("Ben");
    Have(ann, Until(ann, RoundBegins).Song->SongId);
    Until(ben, GrabOpens); // though she never led
    ASSERT_TRUE(Grab(ann, 1));
    Until(ben, SingBegins);
    // She leaves in the middle of her song, so no score is ever told and the round ends with 0.
    ann->Leave();
    EXPECT_EQ(Until(ben, RoundEnds).GrabResult->Score, 0u);
    auto end = Next<Protos::GGameFinishPush>(ben, Opcode::GGameFinishPush);
    EXPECT_EQ(end.Round, 12u) << "rounds without any music pass";
    // Ann is gone, yet the final list still has all six.
    EXPECT_EQ(end.Users.size(), 6u);
}
