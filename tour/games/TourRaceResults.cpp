// The results of the obstacle race, as they would be with few racers and with many. The race itself waits at its start.
#include "config/account/MainAccountData.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "net/http/PROTOCOLS.h"
#include "net/socket/Opcode.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/sugarman.pb.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Holds one race at its first stage and feeds it made-up endings. TourRaceResults first waits for
// enough users and avatars; then EndStage writes places into the race's data and announces the
// end, and a GameFinish event brings up the result. The panel is hidden after each ending, so that
// the next one starts from the same race. At last a real new race is asked for.
static SugarGameData& Race() { return *SugarGame::Running()->GameInfo; }

// The first ones, of whom all but `out` get through, the user in that place.
static void EndStage(std::size_t racers, std::size_t out, std::size_t ownPlace) {
    std::vector<std::string> ids;
    for (const auto& user : Race().Users)
        if (user->UserId != OwnId() && ids.size() + 1 < racers)
            ids.push_back(user->UserId);
    // One place was left free for the user above, so ownPlace must lie between 1 and the number of
    // ids plus one. With 5 racers there are four others, and place 5 puts the user at the end.
    ids.insert(ids.begin() + long(ownPlace - 1), OwnId());
    Protos::MStageFinishPush push;
    // Round is set back to 1 each time, so the same stage can end again and again.
    push.StageIndex = Race().Round = 1;
    push.StageUsers = ids;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        // The last ones are out and get place 0. With 8 racers and 2 out, indexes 0 to 5 take
        // places 1 to 6, and 6 and 7 are out.
        const bool isThrough = i + out < ids.size();
        Race().UserStageCross(ids[i], 1, isThrough, isThrough ? unsigned(i + 1) : 0, 0);
        if (isThrough)
            push.StageCrossUsers[ids[i]] = std::uint32_t(i + 1);
    }
    if (out == 0)
        return SugarGame::Running()->StageEndPush(push);
    // Without sending robots away.
    Race().CopyAllOtherModel();
    // Only the models of those who take part are kept. Users stays whole, as the next ending picks
    // its racers from it.
    for (const auto& user : Race().Users)
        if (std::ranges::count(ids, user->UserId) == 0)
            Race().UserModel.erase(user->UserId);
    Watcher::Dispatch(SugarGameEvent::StageEnd, push);
}

void TourRaceResults(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->DressLike("105");
    mia->Enter("obstacle-race");
    tour.Until([&] { return mia->isIn; }, "Mia doesn't get in");
    Protos::MPrepareRequest request;
    request.Ready = true;
    mia->Send(Network::Opcode::MPrepareRequest, request);
    GoTo(tour, "obstacle-race");
    auto areThere = [] {
        auto race = SugarGame::Running();
        // The largest ending needs 8 users, and 7 of them are seen as other avatars.
        return race && race->GameInfo && race->GameInfo->Users.size() >= 8 && SugarGame::Racer() &&
               AiController::GetInstance()->All().size() >= 7;
    };
    tour.Until(areThere, "there are no robots", 120);
    tour.Until([] { return Race().Round == 1; }, "the race doesn't begin", 60);
    tour.Wait(6);
    // In the last ending the user is fifth of five with one out, and so is the one who fails.
    struct {
        std::size_t racers, out, ownPlace;
        const char* name;
    } ends[] = {{8, 0, 3, "eight"}, {8, 2, 2, "six"}, {2, 1, 1, "two"}, {5, 1, 5, "out"}};
    for (const auto& end : ends) {
        EndStage(end.racers, end.out, end.ownPlace);
        tour.Wait(1);
        tour.Picture(Format("{0}-over", end.name));
        tour.Wait(4);
        tour.Picture(Format("{0}-stand", end.name));
        tour.Wait(2);
        tour.Picture(Format("{0}-cheer", end.name));
        // The stage's end doesn't finish the race, which has more stages, so the finish is
        // announced by hand.
        Watcher::Dispatch(SugarGameEvent::GameFinish, SugarGame::Running()->GameInfo);
        tour.Wait(1);
        tour.Picture(Format("{0}-result", end.name));
        // Only the ending with two racers puts the user first, and there the other one should be
        // Mia.
        if (end.ownPlace == 1) {
            tour.Tap("NextBtn");
            tour.Wait(1);
            tour.Picture(Format("{0}-place", end.name));
            tour.Tap("FollowBtn");
            tour.Until([] { return !Node::FindInWorld("FollowBtn"); }, "nobody follows Mia");
            tour.Picture(Format("{0}-follows", end.name));
        }
        Node::FindBehaviour<SugarSettlementPanel>()->Hide();
        tour.Wait(0.5);
    }
    tour.Picture("course");
    mia->Leave(); // or her race goes on
    Watcher::Dispatch(SugarGameEvent::GameFinish, SugarGame::Running()->GameInfo);
    tour.Wait(0.5);
    tour.Tap("AgainBtn");
    tour.Wait(3);
    tour.Picture("leaves");
    // There may be no running game for a while between two races, so that is asked before the
    // racer.
    tour.Until([] { return SugarGame::Running() && SugarGame::Racer(); }, "nobody runs again", 30);
    tour.Arrive("ReadyPerson");
    tour.Picture("again");
    SugarGame::Running()->LeaveGame();
    tour.Arrive("UIHome11", 30);
}
