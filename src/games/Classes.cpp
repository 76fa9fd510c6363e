#include "games/Classes.h"

#include "config/tables/DataController.h"
#include "games/module/MoxGameConfig.h"

void RegisterGamesClasses() {
    using namespace GameClasses;
    for (auto game :
         {&Cooking, &DrawGuess, &Framework, &Hiding, &Match, &Runner, &Scripted, &Shooter,
          &Spacewolf, &Stage, &StageKinds, &StagePages, &Web, &Werewolf, &WhoIsSpy, &WhoIsSpyViews})
        game();
    Watcher::On(DataController::TablesRead, {&MoxGameConfig::Init});
}
