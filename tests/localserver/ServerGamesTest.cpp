// Games at the local server, as simple clients play them; the other seats are taken by its own people.
#include "proto/clients.pb.h"
#include "proto/dmm.pb.h"
#include "proto/zodevadi.pb.h"
#include "tests/localserver/GameServerTest.h"

namespace {

// Ready and Cross send a request and hand back the answer unjudged, so a test can expect a refusal
// as well as a success. Loaded works the other way round: it waits for the server's push and then
// answers it.
class ServerGamesTest : public GameServerTest {
protected:
    // The response type chooses the protocol. EPrepareResponse goes out as an EPrepareRequest; any
    // other M becomes a DMMPrepareRequest, which the hiding game uses.
    template <class M>
    static M Ready(const Ref<Guest>& guest, bool wants = true) {
        constexpr bool isParty = std::is_same_v<M, Protos::EPrepareResponse>;
        std::conditional_t<isParty, Protos::EPrepareRequest, Protos::DMMPrepareRequest> request;
        request.Ready = wants;
        guest->Send(isParty ? Opcode::EPrepareRequest : Opcode::DMMPrepareRequest, request);
        return Next<M>(guest, isParty ? Opcode::EPrepareResponse : Opcode::DMMPrepareResponse);
    }
    // Takes the load push of this stage and confirms it. Calls have to follow the order of the
    // stages, since the next load push is compared with the given number.
    static void Loaded(const Ref<Guest>& guest, unsigned stage) {
        EXPECT_EQ(Next<Protos::ERoomLoadPush>(guest, Opcode::ERoomLoadPush).StageIndex, stage);
        guest->Send(Opcode::ERoomLoadCompleteNotify, Protos::ERoomLoadCompleteNotify());
    }
    static int Cross(const Ref<Guest>& guest, unsigned stage) {
        Protos::EStageCrossRequest request;
        request.StageIndex = stage;
        guest->Send(Opcode::EStageCrossRequest, request);
        return Next<Protos::EStageCrossResponse>(guest, Opcode::EStageCrossResponse).Result->Code;
    }
};

} // namespace

// Apart from confirming their loads the two guests do nothing during the match, so none of those
// who get through a stage has asked to cross it.
TEST_F(ServerGamesTest, AMatchOfAllStagesEndsOnThePodium) {
    Hurry(25);
    auto ann = Enter("Ann", "party"), ben = Enter("Ben", "party");
    EXPECT_EQ(Ready<Protos::EPrepareResponse>(ann).Result->Code, 0);
    // Seats count from 1 in the order of getting ready: Ann was first, so Ben has 2.
    EXPECT_EQ(Ready<Protos::EPrepareResponse>(ben).Sit, 2u);
    for (unsigned stage = 1; stage <= 6; ++stage) {
        SCOPED_TRACE(stage);
        Loaded(ann, stage);
        Loaded(ben, stage);
        auto start = Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush);
        EXPECT_EQ(start.StageUsersSeat.size(), 8u);
        auto finish = Next<Protos::EStageFinishPush>(ann, Opcode::EStageFinishPush);
        EXPECT_EQ(finish.StageUsersScore.size(), 8u);
        EXPECT_FALSE(finish.StageCrossUsers.empty()) << "nobody got through";
    }
    auto end = Next<Protos::EGameFinishPush>(ann, Opcode::EGameFinishPush);
    // An assertion that stops the test, because the lines below read the elements 0 and 7.
    ASSERT_EQ(end.EggScore.size(), 8u);
    EXPECT_EQ(end.EggScore[0].Rank, 1u);
    // The list runs from the best to the worst. The strict comparison also rules out a match in
    // which all have the same score.
    EXPECT_GT(end.EggScore[0].Score, end.EggScore[7].Score);
    EXPECT_EQ(Ready<Protos::EPrepareResponse>(ann).Result->Code, 0) << "and again";
}

TEST_F(ServerGamesTest, WhoHasFallenOffTheHoneycombEarnsNothingWhileSomebodyIsLeft) {
    Hurry(25);
    auto ann = Enter("Ann", "party-honeycomb");
    Ready<Protos::EPrepareResponse>(ann);
    Loaded(ann, 1);
    Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush);
    std::set<std::string> fallen;
    Protos::EStageFinishPush finish;
    Await([&] {
        // The request is repeated on each look until a response with code 0 puts Ann among the
        // fallen; after that nothing more is sent.
        if (!fallen.contains(ann->id)) { // the stage may not have begun
            Protos::EStageOutRequest out;
            out.StageIndex = 1;
            ann->Send(Opcode::EStageOutRequest, out);
        }
        // Taking the whole list and leaving an empty one handles each message once. Kinds not
        // named here are dropped.
        for (const auto& message : std::exchange(ann->played, {}))
            if (message.Opcode == int(Opcode::EStageOutPush))
                fallen.insert(Protos::EStageOutPush::Parse(message.Message)->UserID);
            else if (message.Opcode == int(Opcode::EStageFinishPush))
                finish = *Protos::EStageFinishPush::Parse(message.Message);
            else if (message.Opcode == int(Opcode::EStageOutResponse) &&
                     Protos::EStageOutResponse::Parse(message.Message)->Result->Code == 0)
                fallen.insert(ann->id);
        // StageIndex stays 0 until a finish push has been parsed, as the stages count from 1.
        return finish.StageIndex > 0;
    });
    ASSERT_EQ(finish.StageUsersScore.size(), 8u);
    // With seven or fewer fallen, whoever is among them must have 0 points: 10 points for one of
    // three fallen would fail. Once all eight have fallen nobody is left, and points are allowed.
    for (const auto& [id, points] : finish.StageUsersScore)
        EXPECT_FALSE(points > 0 && fallen.size() < 8 && fallen.contains(id)) << id;
}

TEST_F(ServerGamesTest, WhoPaintsLastHasTheCellOnAllScreens) {
    Hurry(4);
    std::vector<Ref<Guest>> guests;
    // The order of the names matters: the checks below need the first two in one team and the last
    // in the other.
    for (const char* name : {"Ann", "Cleo", "Dan", "Eve", "Ben"})
        Ready<Protos::EPrepareResponse>(guests.emplace_back(Enter(name, "party-short")));
    // A loop of its own, because Loaded blocks until its push comes and would hold up guests who
    // aren't ready yet.
    for (const auto& guest : guests)
        Loaded(guest, 1);
    // References into the vector, which must not grow from here on.
    const auto &ann = guests.front(), &ben = guests.back();
    auto teams = Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush).StageUsers;
    EXPECT_EQ(teams[ann->id], teams[guests[1]->id]) << "they came together";
    EXPECT_NE(teams[ann->id], teams[ben->id]);
    Next<Protos::EStageStartPush>(ben, Opcode::EStageStartPush);
    // Both sides claim team 2, though Ann and Ben are in different teams. So one of them claims
    // wrongly, and the checks show that the server goes by the seat and not by the notice.
    auto paint = [](const Ref<Guest>& guest, unsigned cell) {
        Protos::EStageCellOccupyNotify notice;
        notice.CellId = cell;
        notice.TeamId = 2; // whatever they say
        guest->Send(Opcode::EStageCellOccupyNotify, notice);
    };
    // Each call uses up one push, so the calls have to match the cells that were really announced.
    auto owner = [](const Ref<Guest>& guest) {
        return Next<Protos::EStageCellOccupyPush>(guest, Opcode::EStageCellOccupyPush);
    };
    paint(ann, 7);
    EXPECT_EQ(owner(ann).TeamId, teams[ann->id]);
    EXPECT_EQ(owner(ben).Type, 1u) << "nobody had it";
    // There is no such cell. If it were announced all the same, the next push would carry 5000
    // instead of 7 and the loop below would fail.
    paint(ann, 5000);
    paint(ben, 7);
    for (const auto& guest : {ann, ben}) {
        auto taken = owner(guest);
        EXPECT_TRUE(taken.CellId == 7 && taken.TeamId == teams[ben->id] && taken.Type == 2);
    }
    EXPECT_NE(Cross(ann, 1), 0) << "there is nothing to cross";
    Server().Make("rooms/" + ben->id, "break=1&times=1");
    // That Ben has gone shows on Ann's side as a push about him with Ready off.
    auto gone = Next<Protos::EPreparePush>(ann, Opcode::EPreparePush);
    EXPECT_TRUE(gone.UserId == ben->id && !gone.Ready);
}

TEST_F(ServerGamesTest, AMatchGoesOnWithoutWhoDoesNotLoadItsStage) {
    Hurry(15);
    Server().Make("games/loading", "delay=5");
    auto ann = Enter("Ann", "party-short"), ben = Enter("Ben", "party-short");
    Ready<Protos::EPrepareResponse>(ann);
    // Ben gets ready but never confirms his load, so the start that Ann awaits must come without
    // him: eight seats less one leaves 7.
    Ready<Protos::EPrepareResponse>(ben);
    Loaded(ann, 1);
    auto start = Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush);
    EXPECT_FALSE(start.StageUsers.contains(ben->id));
    EXPECT_EQ(start.StageUsers.size(), 7u);
    auto cleo = Enter("Cleo", "party-short");
    EXPECT_TRUE(cleo->heard.contains("A game is running here")) << cleo->heard;
    Loaded(ann, 2);
    auto last = Next<Protos::EPreparePush>(ben, Opcode::EPreparePush);
    // Pushes about others are passed over. The first one about Ben must already be the one that
    // unseats him, so this relies on his getting ready not being pushed to himself.
    while (last.UserId != ben->id)
        last = Next<Protos::EPreparePush>(ben, Opcode::EPreparePush);
    EXPECT_FALSE(last.Ready);
    // Ann's second stage has to begin first; before that, silence on Ben's side would prove
    // nothing.
    Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush);
    EXPECT_TRUE(ben->played.empty()) << "he hears no more of it";
}

TEST_F(ServerGamesTest, AFriendFindsASeatAmongTheServersOwnPeople) {
    auto ann = Enter("Ann", "party-short"), ben = Enter("Ben", "party-short");
    // Refuses one request with code 7, so the same call succeeds on the second try.
    Server().Make("rooms/EPrepareRequest", "refuse=7&times=1");
    EXPECT_EQ(Ready<Protos::EPrepareResponse>(ann).Result->Code, 7);
    EXPECT_EQ(Ready<Protos::EPrepareResponse>(ann).Sit, 1u);
    Hurry(4);
    int others = 0;
    // Ready adds 0 or 1. Seven others and Ann fill the eight seats, so Ben can get one only if
    // somebody makes room; the 8 users at the end show that no ninth was added.
    while (others < 7)
        others += Next<Protos::EPreparePush>(ann, Opcode::EPreparePush).Ready;
    auto seat = Ready<Protos::EPrepareResponse>(ben);
    EXPECT_EQ(seat.Result->Code, 0) << seat.Result->Msg;
    Loaded(ann, 1);
    Loaded(ben, 1);
    EXPECT_EQ(Next<Protos::EStageStartPush>(ben, Opcode::EStageStartPush).StageUsers.size(), 8u);
}

TEST_F(ServerGamesTest, TheDollGrantsOneEndToEachAndHitsCountForTheTeam) {
    Hurry(25);
    auto ann = Enter("Ann", "party");
    Ready<Protos::EPrepareResponse>(ann);
    // The load push of a stage comes after the one before has ended, so three calls in a row lead
    // to stage 3.
    Loaded(ann, 1);
    Loaded(ann, 2);
    Loaded(ann, 3);
    Hurry(4);
    EXPECT_NE(Cross(ann, 3), 0) << "it hasn't begun";
    // The doll looking back is the sign that the stage is under way; the same crossing was refused
    // a moment ago.
    Next<Protos::EStageNpcLookBackPush>(ann, Opcode::EStageNpcLookBackPush);
    EXPECT_NE(Cross(ann, 2), 0) << "another stage";
    EXPECT_EQ(Cross(ann, 3), 0);
    // Having crossed, she may not be out as well. The refusal must also leave her points alone, as
    // the finish shows.
    Protos::EStageOutRequest out;
    out.StageIndex = 3;
    ann->Send(Opcode::EStageOutRequest, out); // claims to be behind the line
    EXPECT_NE(Next<Protos::EStageOutResponse>(ann, Opcode::EStageOutResponse).Result->Code, 0);
    Hurry(25);
    auto finish = Next<Protos::EStageFinishPush>(ann, Opcode::EStageFinishPush);
    EXPECT_GT(finish.StageUsersScore[ann->id], 0u);

    Loaded(ann, 4);
    Hurry(2);
    auto teams = Next<Protos::EStageStartPush>(ann, Opcode::EStageStartPush).StageUsers;
    World::Run(0.1);
    // Hits the last one in the map who is in that team and isn't Ann. The hit travels as a state
    // and has no response, so its effect is seen in the pushes.
    auto shoot = [&](unsigned team) {
        Protos::MoxFpsHitSync hit;
        hit.Userid = ann->id;
        for (const auto& [id, their] : teams)
            if (id != ann->id && their == team)
                hit.Hitplayerid = id;
        ann->SetState("MoxWeaponHitUserSyncChange", hit);
    };
    unsigned own = teams[ann->id];
    // The count before it begins.
    Await([end = Clock::SinceStart() + 2] { return Clock::SinceStart() > end; });
    // Points from before her shots must not be taken for hers.
    ann->played.clear();
    shoot(own); // somebody of the same team
    // Teams are 1 and 2, so 3 - own is the other one: 3 - 1 = 2 and 3 - 2 = 1.
    shoot(3 - own);
    auto point = Next<Protos::EStageCellOccupyPush>(ann, Opcode::EStageCellOccupyPush);
    while (point.TeamId != own) // the others shoot as well
        point = Next<Protos::EStageCellOccupyPush>(ann, Opcode::EStageCellOccupyPush);
    EXPECT_EQ(point.Type, 1u);
}

TEST_F(ServerGamesTest, TheFirstToComeSeeksAndThenTheSecond) {
    Hurry(8);
    auto ann = Enter("Ann", "hiding-house"), ben = Enter("Ben", "hiding-house");
    auto eve = Enter("Eve", "hiding-house"); // she only watches
    // An empty name stands for a blow into the air and is sent with Hit off.
    auto strike = [](const Ref<Guest>& seeker, const std::string& whom) {
        Protos::DMMAtkRequest hit;
        hit.Defender = whom;
        hit.Hit = !whom.empty();
        seeker->Send(Opcode::DMMAtkRequest, hit);
        return Next<Protos::DMMAtkResponse>(seeker, Opcode::DMMAtkResponse);
    };
    // The values are those of Identity in the messages. A 0 there means that the role is withheld.
    enum { Hider = 1, Seeker };
    Ready<Protos::DMMPrepareResponse>(ann);
    Ready<Protos::DMMPrepareResponse>(ben);
    EXPECT_EQ(Next<Protos::DMMGameStartPush>(ann, Opcode::DMMGameStartPush).Identity, Seeker);
    EXPECT_EQ(Next<Protos::DMMGameStartPush>(ben, Opcode::DMMGameStartPush).Identity, Hider);
    Next<Protos::DMMDefenderStartPush>(ben, Opcode::DMMDefenderStartPush);
    ben->Send(Opcode::DMMHideRequest, Protos::DMMHideRequest());
    EXPECT_EQ(Next<Protos::DMMHideResponse>(ben, Opcode::DMMHideResponse).Result->Code, 0);
    EXPECT_NE(strike(ann, ben->id).Result->Code, 0) << "she still counts";
    ben->LoseLink();
    ben->Connect();
    ben->Send(Opcode::RoomRestoreRequest, Protos::RoomRestoreRequest());
    auto snapshot = Next<Protos::RoomRestoreResponse>(ben, Opcode::RoomRestoreResponse);
    // Ben is a hider, so his snapshot names the other hiders but gives 0 for Ann instead of
    // telling him that she seeks.
    for (const auto& user : snapshot.RoomInfo->DMM->Users)
        EXPECT_EQ(user.Identity, user.UserId == ann->id ? 0u : unsigned(Hider)) << "of his side";
    // Ends the counting: the strike that was refused before is now allowed to Ann, though still
    // not to Ben, who hides.
    Next<Protos::DMMAttackerStartPush>(ann, Opcode::DMMAttackerStartPush);
    EXPECT_NE(strike(ben, ann->id).Result->Code, 0);
    EXPECT_FALSE(strike(ann, "").Hit);
    EXPECT_TRUE(strike(ann, ben->id).Hit);
    EXPECT_FALSE(strike(ann, ben->id).Hit) << "he is found already";
    ben->LoseLink();
    // Otherwise an older push about somebody getting ready could be taken for the one after the
    // game.
    eve->played.clear();
    Hurry(25);
    auto end = Next<Protos::DMMGameFinishPush>(ann, Opcode::DMMGameFinishPush);
    EXPECT_EQ(end.Winner, unsigned(Hider)) << "the others stay hidden";
    EXPECT_FALSE(Next<Protos::DMMPreparePush>(eve, Opcode::DMMPreparePush).Ready);
    auto& users = end.Users;
    // Ben has no link by now, yet the result must still list him and who found him.
    auto he = std::ranges::find(users, ben->id, &Protos::DMMUser::UserId);
    EXPECT_TRUE(users.size() == 8 && he->Status == 1 && he->KilledBy == ann->id);

    ben->Connect();
    Ready<Protos::DMMPrepareResponse>(ben); // again, and before her
    Ready<Protos::DMMPrepareResponse>(ann);
    EXPECT_EQ(Next<Protos::DMMGameStartPush>(ben, Opcode::DMMGameStartPush).Identity, Seeker);
    Next<Protos::DMMAttackerStartPush>(ben, Opcode::DMMAttackerStartPush);
    ben->Leave(); // by now nobody seeks any more
    EXPECT_EQ(Next<Protos::DMMGameFinishPush>(ann, Opcode::DMMGameFinishPush).Winner,
              unsigned(Hider));

    Ready<Protos::DMMPrepareResponse>(ann); // now one of the server's own seeks
    // Ann strikes nobody in this round, so a hit by another shows that a seeker of the server's
    // own is at work.
    auto found = Next<Protos::DMMAtkPush>(ann, Opcode::DMMAtkPush);
    EXPECT_TRUE(found.Hit && found.Attacker != ann->id);
}
