// TaskFunEenterView: the button over the hub and over rooms that opens the tasks.
#pragma once

#include "tasks/TaskFunModel.h"
#include "ui/mvc/BaseView.h"

class TaskFunEenterView final : public brask::uikit::BaseView {
    DESCRIBED(TaskFunEenterView)

    void ParseViewCfgData() override;
    void OnCreate() override;

private:
    void OnGuideEnd() { Frame()->SetActive(true); }
    void ShowReady(const Any& count);

    Ref<TaskFunModel> model;
};
