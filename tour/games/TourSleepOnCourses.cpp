// Two friends run and hide, and the phone of one sleeps meanwhile.
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/match/UniversalMatchComponent.h"
#include "games/module/MoxGameStateManager.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/kinds/DANGameStage_TuYa.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/games/SleepingPhone.h"

using DANGame::DANGameMain;
using Mox_HL::GameState;
using Sight = SleepingPhone::Sight;
constexpr auto SecondsIn = &SleepingPhone::SecondsIn;

// -- Hide-and-seek -----------------------------------------------------------------------------------------------------

static Sight AtHouse() {
    std::string found;
    for (const auto& user : DMMGameMain::Instance()->gamemodel->useriddic.m_base_TValue())
        if (user->KilledBy.IsSet())
            found += std::string(user->UserId) + " ";
    return {"found: " + found,
            SecondsIn({{"countTimepan", "timetext"}, {"identityCard", "Card/Left"}})};
}

// Each of them seeks once.
void TourSleepAndHide(Tour& tour) {
    SleepingPhone phone(tour, "hiding-house");
    Two& two = phone.two;
    auto is = [](GameState state) {
        return [=] {
            auto game = DMMGameMain::Instance();
            return game && game->GetStateManager()->StateAskedFor() == state;
        };
    };
    for (const std::string game : {"first", "second"}) {
        two.Expect("has a card", [] { return bool(Node::FindInWorld("identityCard")); }, 90);
        two.Live(2); // the time to hide shows once it runs, and the card is read
        if (Node::FindInWorld("Ok")) // a seeker's card closes by itself
            tour.Tap("Ok");
        phone.Sleep(game + " hides", SleepingPhone::Short, &AtHouse);
        phone.Sleep(game + " seeks", SleepingPhone::Long, &AtHouse);
        two.Expect("plays", is(GameState::Playing), 3);
        two.Meet(game + " is played");
        if (two.isFirst)
            MakeTrouble("games", "rate=10");
        two.Expect("it ends", is(GameState::Over), 60);
        if (two.isFirst)
            MakeTrouble("games", "");
        two.Meet(game + " is over");
        if (game == "first")
            tour.Tap("Again");
    }
    phone.GoHome();
}

// -- A match of stages: a lost link ends it for who loses it -----------------------------------------------------------

static Sight OnFloor() {
    auto match = DANGameMain::Instance();
    auto stage = match->mstage.As<Mox_HL::DANGameStage_TuYa>();
    return {Format("{0}: {1} to {2}", EnumName(match->GetStateManager()->StateAskedFor()),
                   stage->curredscroe(), stage->curbluescroe()),
            SecondsIn({{"countTimepan", "timetext"}})};
}

void TourSleepAndPaint(Tour& tour) {
    SleepingPhone phone(tour, "party-paint");
    Two& two = phone.two;
    auto plays = [] {
        auto match = DANGameMain::Instance();
        return match && match->GetStateManager() &&
               match->GetStateManager()->StateAskedFor() == GameState::Playing;
    };
    two.Expect("the match begins", plays, 90);
    phone.Sleep("paint", SleepingPhone::Short, &OnFloor);
    phone.OnlySleep("paint long", SleepingPhone::Long);
    if (two.isFirst)
        two.Expect("plays on", [] { return bool(DANGameMain::Instance()); });
    else
        two.Expect("is home", [] { return bool(Node::FindInWorld("UIHome11")); }, 60);
    two.Live(1);
    tour.Picture("long");
    two.Meet("seen");
    phone.GoHome();
}

// -- The obstacle race -------------------------------------------------------------------------------------------------

static Sight OnCourse() {
    auto race = SugarGame::Running()->GameInfo;
    std::string through;
    for (const auto& user : race->Users)
        if (user->HasCrossed(race->Round))
            through += user->UserId + " ";
    return {Format("stage {0}: {1}", race->Round, through), SecondsIn({{"jishi", "Time"}})};
}

void TourSleepInRace(Tour& tour) {
    SleepingPhone phone(tour, "obstacle-race");
    Two& two = phone.two;
    auto runs = [] {
        auto race = SugarGame::Running();
        return race && race->GameInfo && race->GameInfo->Round == 1 && !race->loadingScene &&
               !Node::FindInWorld("StartObstacle");
    };
    two.Expect("the race begins", runs, 120);
    phone.Sleep("run", SleepingPhone::Short, &OnCourse);
    phone.Sleep("run on", SleepingPhone::Long, &OnCourse);
    phone.GoHome();
}

// -- The race from a start area ----------------------------------------------------------------------------------------

static Sight OverClouds() {
    return {std::string(EnumName(Node::FindBehaviour<UniversalMatchComponent>()->Segment())),
            SecondsIn({{"m_time_Text", ""}})};
}

void TourSleepOnClouds(Tour& tour) {
    SleepingPhone phone(tour, "cloud-run");
    Two& two = phone.two;
    auto is = [](GameSegment segment) {
        return [=] {
            auto area = Node::FindBehaviour<UniversalMatchComponent>();
            return area && area->Segment() == segment;
        };
    };
    two.Expect("the area is there", is(GameSegment::none), 60);
    two.Meet("both are there");
    StandAt({two.isFirst ? 0.f : 1.8f, 0, 2.4f}, 0);
    two.Expect("the countdown begins", is(GameSegment::wait), 60);
    phone.Sleep("countdown", SleepingPhone::Short, &OverClouds);
    phone.Sleep("run", SleepingPhone::Long, &OverClouds);
    phone.GoHome();
}

// -- Parkour: each runs alone, and both begin at once ------------------------------------------------------------------

static Sight OnLevel() { return {"", SecondsIn({{"TimeRect", "Time"}})}; }

void TourSleepInParkour(Tour& tour) {
    SleepingPhone phone(tour, "parkour");
    Two& two = phone.two;
    tour.Arrive("SelectLevel", 60);
    two.Live(1);
    tour.Tap("Close");
    two.Meet("on the level");
    ParkourLevelGame::Running()->StartStage();
    phone.Sleep("level", SleepingPhone::Short, &OnLevel);
    phone.Sleep("level on", SleepingPhone::Long, &OnLevel);
    phone.GoHome();
}
