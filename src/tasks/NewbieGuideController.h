// NewbieGuideController: shows new users step by step what to do.
#pragma once

#include "tasks/NewbieGuideDataModel.h"
#include "ui/mvc/BaseController.h"

class NewbieGuideController final : public brask::uikit::BaseController {
    DESCRIBED(NewbieGuideController)

    static Ref<NewbieGuideController> GetInstance() { return instance; }

    void Init() override;
    bool NewGuideIsUse(GuideType type);                   // whether it runs now
    bool NewGuideJumpScene(const std::string& jumpscene); // whether its step asks for this
    void UserGuideCompleteAll(GuideType type);            // ends it for good

    Ref<NewbieGuideDataModel> mDataModel;

private:
    static inline Ref<NewbieGuideController> instance;
};
