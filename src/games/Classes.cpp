#include "games/Classes.h"

#include "config/tables/DataController.h"
#include "games/module/MoxGameConfig.h"

void RegisterGamesClasses() {
    using namespace GameClasses;
    for (auto game : {&DrawGuess, &Framework, &Match, &Runner, &Shooter, &Stage})
        game();
    Watcher::On(DataController::TablesRead, {&MoxGameConfig::Init});
}
