// NewbieGuideProxy: tells the server how far the user is in a guide.
#pragma once

#include "ui/mvc/BaseProxy.h"

class NewbieGuideProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(NewbieGuideProxy)

    // With the last row of a stage; `skips` ends the whole guide. The reply has where it goes on, and a reward.
    void UserGuideComplete(const std::string& guide_id, const Callback<Json>& success,
                           const Callback<Json>& fail, bool skips);
};
