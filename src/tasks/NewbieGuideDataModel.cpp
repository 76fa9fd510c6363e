#include "tasks/NewbieGuideDataModel.h"

DESCRIBE(NewbieGuideDataModel, brask::uikit::BaseModel)

bool NewbieGuideDataModel::CheckIsGuide(GuideType) { return NotYetBuilt(); }
std::string NewbieGuideDataModel::GuideJumpRoomId(GuideType) { return NotYetBuilt(); }
