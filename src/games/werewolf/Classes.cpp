#include "games/Classes.h"

#include "games/werewolf/RobotUiTest.h"

void GameClasses::Werewolf() { engine::RegisterTypes<RobotUiTest>(); }
