// HandleFormView: HandleForm as a view, with the number of people who are there.
#pragma once

#include "ui/mvc/BaseView.h"

class HandleForm;

class HandleFormView final : public brask::uikit::BaseView {
    DESCRIBED(HandleFormView)
    HandleFormView() : BaseView({.mPrefabPath = "SceneModule/UIHandleForm"}) {}

    void OnCreate() override;
    void OnDestroy() override;
    void ShowRoleCount(const Any& others);

private:
    Ref<HandleForm> handleForm;
};
