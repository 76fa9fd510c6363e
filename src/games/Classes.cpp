#include "games/Classes.h"

#include "config/tables/DataController.h"
#include "games/module/MoxGameConfig.h"

void RegisterGamesClasses() {
    using namespace GameClasses;
    for (auto game :
         {&Cooking,    &DJBooth,    &DrawGuess, &Framework,    &Hiding,    &Instruments,
          &Match,      &Parkour,    &Race,      &RaceResults,  &Runner,    &RunnerPages,
          &Scripted,   &Shooter,    &Singing,   &SingingTurns, &Spacewolf, &Stage,
          &StageKinds, &StagePages, &Web,       &Werewolf,     &WhoIsSpy,  &WhoIsSpyViews})
        game();
    Watcher::On(DataController::TablesRead, {&MoxGameConfig::Init});
}
