// BeginnerTaskController: the page of a newcomer's first tasks, and what they bring while the guide runs.
//
//   BeginnerTaskController::GetInstance()->mDataModel->SetTaskGuideReceiveUse();
#pragma once

#include "net/http/UntilThere.h"
#include "tasks/beginner/BeginnerTaskDataModel.h"
#include "ui/mvc/BaseController.h"

class BeginnerTaskView;

class BeginnerTaskController final : public brask::uikit::BaseController {
    DESCRIBED(BeginnerTaskController)

    static Ref<BeginnerTaskController> GetInstance() { return instance; }

    void Init() override;
    void TakeDone(); // what was done before the guide began, say

    Ref<BeginnerTaskDataModel> mDataModel;

private:
    void OnOpenView(const Any& data);
    void OnCloseView();
    void OnBeginnerTask_ID(const Any& id);
    void OnBeginnerTask_RewardID(const Any& taskId);
    void OnProgress(const Json& daily, const Json& steps);

    static inline Ref<BeginnerTaskController> instance;
    Ref<BeginnerTaskView> mView;
    UntilThere done_{this};
};
