#include "social/feed/DongTaiController.h"

#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(DongTaiController, brask::uikit::BaseController)

void DongTaiController::Init() {
    BaseController::Init();
    instance = this;
}
void DongTaiController::JumpToDongTai(const Json&) { FeatureDoor::NotYetBuilt(); }
