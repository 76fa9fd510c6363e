// GuideVideoController: opens the pictures and films that explain how to use or build a scene:
//
//   SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, sceneId); // std::string; nothing if it has none
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class GuideVideoForm;

class GuideVideoView final : public brask::uikit::BaseView {
    DESCRIBED(GuideVideoView)
    GuideVideoView()
        : BaseView(
              {.mPrefabPath = "PersonCenter/GuideVideoView", .mRootNodeLayer = UILayer::Popup}) {}

    void SetShowData(const std::string& sceneId);
};

class GuideVideoController final : public brask::uikit::BaseController {
    DESCRIBED(GuideVideoController)

    void Init() override;

private:
    void OnOPEN_GUIDEVIDEO_VIEW(const Any& sceneId);
    void OnCLOSE_GUIDEVIDEO_VIEW();

    Ref<GuideVideoView> mview;
};
