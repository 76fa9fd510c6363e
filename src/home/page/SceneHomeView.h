// SceneHomeView: the page of the user's own home, whose work SceneHomeForm does. SceneHomeController opens it.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class SceneHomeForm;
class SceneHomeTaskView;

class SceneHomeView final : public brask::uikit::BaseView {
    DESCRIBED(SceneHomeView)
    SceneHomeView() : BaseView({.mPrefabPath = "PersonCenter/SceneHomeView"}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override {} // they build on where they were
    void OnDestroy() override;

private:
    Ref<SceneHomeForm> mview;
    Ref<SceneHomeTaskView> mtasks;
};

class SceneHomeController final : public brask::uikit::BaseController {
    DESCRIBED(SceneHomeController)
    void Init() override;

private:
    void OnOpenSceneHome();
    void OnCloseSceneHome();
    void OnSceneJump();

    Ref<SceneHomeView> mview;
};
