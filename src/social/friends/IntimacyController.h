// IntimacyController: how close friends are to each other. No server tells it yet, so all are equally close.
// Not in use yet: GetUserRelationship, GetOtherIntimacy.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"

class IntimacyModel final : public brask::uikit::BaseModel {
    DESCRIBED(IntimacyModel)

    int GetUserRelationship(const std::string& userId) const; // -1 when there is none

    Map<std::string, int> userId2Intimacy;
};

class IntimacyController final : public brask::uikit::BaseController {
    DESCRIBED(IntimacyController)

    float GetOtherIntimacy(const std::string&) const { return 1; }
};
