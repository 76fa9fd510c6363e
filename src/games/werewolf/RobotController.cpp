#include "games/werewolf/RobotController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(RobotController, Singleton<RobotController>)

void RobotController::AddModle() { FeatureDoor::NotYetBuilt(); }
void RobotController::JianModel() { FeatureDoor::NotYetBuilt(); }
void RobotController::DelAll() { NotYetBuilt(); }
