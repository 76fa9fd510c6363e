#include "games/werewolf/RobotController.h"

DESCRIBE(RobotController, Singleton<RobotController>)

void RobotController::AddModle() { NotYetBuilt(); }
void RobotController::JianModel() { NotYetBuilt(); }
void RobotController::DelAll() { NotYetBuilt(); }
