// TaskFunView: the page of the tasks: what there is to do, what it brings, and the gift for doing all of it.
#pragma once

#include "tasks/TaskFunModel.h"
#include "ui/mvc/BaseView.h"

class TaskFunView final : public brask::uikit::BaseView {
    DESCRIBED(TaskFunView)
    using Type = TaskFunModel::TaskFunType;

    void OnCreate() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    void TaskInit();
    void ShowList(Type type);
    void Refresh();
    void OnReady(const Any&) { Refresh(); }
    void InitRewardPlane();
    void SetTaskItem(const Ref<Node>& item, const Shared<TaskMsg>& task);
    void TakeGift();
    void ShowOtherPages();
    void ShowRest(bool came);
    TaskFunModel::RewardType Gift() const; // for the list that shows

    Ref<TaskFunModel> model;
    Ref<Node> gift, steps, step, items, node_item, others, failed;
    Type type_ = Type::NewBe;
};
