// ReleaseSceneController: opens the page that publishes a scene, see ReleaseSceneForm.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class ReleaseSceneForm;

class ReleaseSceneView final : public brask::uikit::BaseView {
    DESCRIBED(ReleaseSceneView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<ReleaseSceneForm> mview;
};

class ReleaseSceneController final : public brask::uikit::BaseController {
    DESCRIBED(ReleaseSceneController)

    void Init() override;

private:
    void OnOpenRelaseScene();
    void OnCloseRelaseScene();

    Ref<ReleaseSceneView> mview;
};
