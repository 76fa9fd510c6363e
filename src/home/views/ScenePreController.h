// ScenePreController: opens what lies over both editors and takes one into the room that one makes, and back: see
// ScenePreForm.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class ScenePreForm;

class ScenePreView final : public brask::uikit::BaseView {
    DESCRIBED(ScenePreView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    void OnEditorOpens() const; // one of the two

    Ref<ScenePreForm> mview;
};

class ScenePreController final : public brask::uikit::BaseController {
    DESCRIBED(ScenePreController)

    void Init() override;

private:
    void OnOpenScenePRE();
    void OnCloseScenePRE();

    Ref<ScenePreView> mview;
};
