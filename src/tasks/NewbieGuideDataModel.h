// NewbieGuideDataModel: how far the user is in each of the guides.
#pragma once

#include "tasks/NewbieGuideConfig.h"
#include "ui/mvc/BaseModel.h"

class NewbieGuideDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NewbieGuideDataModel)

    bool CheckIsGuide(GuideType type);           // whether it is in use
    std::string GuideJumpRoomId(GuideType type); // the room that its step takes place in, or ""
};
