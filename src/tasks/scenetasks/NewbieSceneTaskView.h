// NewbieSceneTaskView: the panel with the goals of a room: a bar of its stages, the reward at their end, and a card for
// each of them.
#pragma once

#include "tasks/scenetasks/NewbieSceneTaskDataModel.h"
#include "ui/mvc/BaseView.h"

class NewbieSceneTaskView final : public brask::uikit::BaseView {
    DESCRIBED(NewbieSceneTaskView)
    NewbieSceneTaskView() : BaseView({.mPrefabPath = "NewbieSceneTask/UINewbieSceneTask"}) {}
    using Status = NewbieSceneTaskData::Status;

    void ShowAllList(const Shared<NewbieSceneTaskData>& tasks);

    void OnCreate() override;

private:
    void NewbieSceneTask_PopFun(const Any& reply);
    void ShowStage(const Ref<Node>& card, int index,
                   const NewbieSceneTaskData::NewbieSceneTaskDataList& stage);
    void ShowReward(const Ref<Node>& place, const Shared<NewbieSceneTaskDataReward>& reward,
                    Status status, int target, const std::string& about);

    HiddenPages controls_; // they would lie over the goals
};
