// TaskController: the older page of the tasks, the numbers on its tabs, and the ways to where tasks are done.
#pragma once

#include "tasks/older/TaskDataModel.h"
#include "tasks/older/TaskJumpType.h"
#include "ui/mvc/BaseController.h"

class TaskView;

class TaskController final : public brask::uikit::BaseController {
    DESCRIBED(TaskController)

    static Ref<TaskController> GetInstance() { return instance; }

    void Init() override;
    bool ChickIsHave() const; // whether the page is in front

    Ref<TaskDataModel> mDataModel;

private:
    void OnOpenView();
    void OnCloseView();
    void OnTask_Update_num_reduce(const int& daily, const int& achievements);
    void OnUpdateTaskComplete(const Json& daily, const Json& achievements);
    void TaskSceneJump(const Any& jump);
    void Task_Scene_Jump_Add(const Any& jump);
    void TaskSceneJumpJupde(const Any& callback);
    void Jump(const TaskJumpData& jump);
    void OpenFeed(const std::string& tab);
    void OpenUGC(const std::string& tab);
    static void OpenSceneDetails(const std::string& RoomId);

    static inline Ref<TaskController> instance;
    Ref<TaskView> mView;
    Shared<TaskJumpData> mJumpType; // the last one, until a page takes it
};
