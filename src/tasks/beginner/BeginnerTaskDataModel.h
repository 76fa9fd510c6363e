// BeginnerTaskDataModel: what a task of the first guide has brought, until the guide lets the user see it.
#pragma once

#include "ui/mvc/BaseModel.h"

class BeginnerTaskDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(BeginnerTaskDataModel)

    void SetTaskId(const std::string& id) { mTaskId_ = id; }
    const std::string& MTaskId() const { return mTaskId_; }

    // The page opens as soon as both have been called, while the guide runs; the later reply counts.
    void SetTaskGuideReceive(const Json& reply);
    void SetTaskGuideReceiveUse();

private:
    void OpenTaskGuideReceive();

    std::string mTaskId_;
    Json mTaskGuideReceive;
    bool mTaskGuideReceiveIsUse = false;
};
