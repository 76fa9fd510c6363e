/*
 * Registers what the games need: the way out first, then each game's own list of classes.
 */
#include "games/Classes.h"

#include "config/tables/DataController.h"
#include "games/module/MoxGameConfig.h"
#include "room/GameExit.h"

void RegisterGamesClasses() {
    using namespace GameClasses;
    GameExit::Register(); // before the games, which hear of the user's way out through it
    for (auto game : {&Cooking,    &DJBooth, &DrawGuess,    &Hiding,    &Instruments,  &Match,
                      &Parkour,    &Race,    &RaceResults,  &Runner,    &RunnerPages,  &Scripted,
                      &Shooter,    &Singing, &SingingTurns, &Spacewolf, &Stage,        &StageKinds,
                      &StagePages, &Web,     &Werewolf,     &WhoIsSpy,  &WhoIsSpyViews})
        game();
    // The configuration reads nothing here; its Init runs when the tables have been announced as
    // read.
    Watcher::On(DataController::TablesRead, {&MoxGameConfig::Init});
}
