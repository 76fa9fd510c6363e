// NewbieGuideDataModel: how far the user is in each of the guides.
#pragma once

#include "ui/mvc/BaseModel.h"
#include "ui/mvc/NewbieGuideConfig.h"

class NewbieGuideDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(NewbieGuideDataModel)

    bool CheckIsGuide(GuideType type);           // whether it is in use
    std::string GuideJumpRoomId(GuideType type); // the room that its step takes place in, or ""
};
