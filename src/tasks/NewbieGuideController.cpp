#include "tasks/NewbieGuideController.h"

DESCRIBE(NewbieGuideController, brask::uikit::BaseController)

void NewbieGuideController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
bool NewbieGuideController::NewGuideIsUse(GuideType) { return NotYetBuilt(); }
bool NewbieGuideController::NewGuideJumpScene(const std::string&) { return NotYetBuilt(); }
void NewbieGuideController::UserGuideCompleteAll(GuideType) { NotYetBuilt(); }
