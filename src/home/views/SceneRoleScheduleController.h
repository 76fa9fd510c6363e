// SceneRoleScheduleController: opens the bar that shows how far a new user has come with their character.
#pragma once

#include "proto/records/SceneRoleSelectType.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Progress;
}

// The page with the bar. It learns of the steps by message alone, so the sender needs no reference
// to it.
class SceneRoleScheduleView final : public brask::uikit::BaseView {
    DESCRIBED(SceneRoleScheduleView)
    SceneRoleScheduleView()
        : BaseView({.mPrefabPath = "SceneRoleSchedule/UISceneRoleSchedule",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;

private:
    // Expects a SceneRoleSelectType inside; with anything else the bar stays as it is.
    void BackBtn_RoleCreateFun(const Any& step);

    Ref<engine::Progress> mschedule;
};

class SceneRoleScheduleController final : public brask::uikit::BaseController {
    DESCRIBED(SceneRoleScheduleController)

    static Ref<SceneRoleScheduleController> GetInstance() { return instance; }

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    // Set in Init, so GetInstance gives none before that.
    static inline Ref<SceneRoleScheduleController> instance;
    // Goes to both Open and Close, so that the two act on the same page.
    Ref<SceneRoleScheduleView> mView;
};
