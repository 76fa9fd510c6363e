// HandleFormView: HandleForm as a view, with the number of people who are there.
#pragma once

#include "ui/mvc/BaseView.h"

class HandleForm;

class HandleFormView final : public brask::uikit::BaseView {
    DESCRIBED(HandleFormView)

    void OnCreate() override;
    void OnDestroy() override;
    void ShowRoleCount(const Any& others);

protected:
    void ParseViewCfgData() override;

private:
    Ref<HandleForm> handleForm;
};
