// TaskFunView: the page of the tasks: what there is to do, what it brings, and the gift for doing all of it.
#pragma once

#include "tasks/TaskFunModel.h"
#include "ui/mvc/BaseView.h"

class TaskRow;

class TaskFunView final : public brask::uikit::BaseView {
    DESCRIBED(TaskFunView)
    using Type = TaskFunModel::TaskFunType;

    void OnCreate() override;

protected:
    void ParseViewCfgData() override;

private:
    void TaskInit();
    void ShowList(Type type);
    void Refresh();
    void ShowRows();
    void OnReady(const Any&);
    void InitRewardPlane();
    void SetTaskItem(const Ref<TaskRow>& row, const Shared<TaskMsg>& task);
    void TakeGift();
    void ShowOtherPages();
    void ShowWaiting();
    bool IsLoading() const;
    void ShowRest(bool came);
    TaskFunModel::RewardType Gift() const; // for the list that shows

    Ref<TaskFunModel> model;
    Ref<Node> gift, items, others, failed, waiting;
    Type type_ = Type::NewBe;
    std::vector<std::string> rows_; // the tasks' ids
};
