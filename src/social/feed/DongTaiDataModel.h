// DongTaiDataModel: the feed's model. DongTaiNewController keeps the posts.
#pragma once

#include "social/feed/CircleData.h"
#include "ui/mvc/BaseModel.h"

class DongTaiDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(DongTaiDataModel)

    List<Shared<CircleData>> curshowlist = List<Shared<CircleData>>::Empty();
};
