// TaskFunController: opens the page of the tasks and the button that leads there, and asks the server about them.
#pragma once

#include "tasks/TaskFunModel.h"
#include "ui/mvc/BaseController.h"

class TaskFunEenterView;
class TaskFunView;

class TaskFunController final : public brask::uikit::BaseController {
    DESCRIBED(TaskFunController)

    static Ref<TaskFunController> GetInstance() { return instance; }

    void Init() override;

    // None when the server refused, or when no answer came.
    using Answer = Callback<Json>;
    static void SyncGetAllBaseTask(const Answer& act);
    static void SyncGetTasks(TaskFunModel::TaskFunType type, const Answer& act);
    static void SyncTaskFinish(const std::string& taskId, TaskFunModel::TaskFunType type,
                               const Callback<Json>& taken, const Callback<Json>& refused);
    static void SyncTakeFinalReward(TaskFunModel::RewardType type, const Callback<Json>& taken,
                                    const Callback<Json>& refused);
    static void SyncReferRate(const std::string& task_type, int task_finish_num,
                              const std::string& task_extend);

private:
    void OnOpenTaskView();
    void OnOpenTaskEnterView();
    void OnCloseTaskView(const Any& destroy);
    void OnCloseTaskEnterView(const Any& destroy);

    static inline Ref<TaskFunController> instance;
    Ref<TaskFunView> mView;
    Ref<TaskFunEenterView> eView;
};
