// TaskFunEenterView: the button over the hub and over rooms that opens the tasks.
#pragma once

#include "ui/mvc/BaseView.h"

class TaskFunEenterView final : public brask::uikit::BaseView {
    DESCRIBED(TaskFunEenterView)
    TaskFunEenterView() : BaseView({.mPrefabPath = "Task/UITaskEnter"}) {}

    void OnCreate() override;
    void OnDestroy() override;

private:
    void OnGuideEnd() { Frame()->SetActive(true); }
};
