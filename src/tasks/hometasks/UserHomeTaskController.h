// UserHomeTaskController: the page of what there is to do at home, with the panels of the first tasks' page.
//
//   SendMessage(GameCustomEvent::OPEN_UserHomeTask_VIEW, int(BeginnerTaskType::TaskList));
//
// Not in use yet: TaskHomeComplete.
#pragma once

#include "tasks/beginner/UIBeginnerTask_TaskList.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

// Filled by OnUserHomeTask_ID, whatever form the id came in.
class UserHomeTaskDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(UserHomeTaskDataModel)
    std::string MTaskId; // the task that was named last
};

// Holds no state: its questions are static, and answers go straight to the callbacks given.
class UserHomeTaskProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(UserHomeTaskProxy)
    using Answer = Callback<Json>;

    static void TaskHome(const Answer& success, const Answer& fail);
    // Takes the reward of the task; the list calls it through Claim.
    static void TaskHomeReceive(int task_id, const Answer& success, const Answer& fail);
    static void TaskHomeComplete(int task_id, const Answer& success, const Answer& fail);
};

// Describes where the page's prefab lies and on which layer it shows; what happens on it is up to
// the panels.
class UserHomeTaskView final : public brask::uikit::BaseView {
    DESCRIBED(UserHomeTaskView)
    UserHomeTaskView()
        : BaseView({.mPrefabPath = "UserHomeTask/UIUserHomeTask",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};

// Owns the page's view and reacts to messages alone, so callers need no pointer to it.
class UserHomeTaskController final : public brask::uikit::BaseController {
    DESCRIBED(UserHomeTaskController)
    void Init() override;

    Ref<UserHomeTaskDataModel> mDataModel;

private:
    // `type` is a BeginnerTaskType sent as an int.
    void OnOpenView(const Any& type);
    void OnCloseView();
    void OnUserHomeTask_ID(const Any& id);

    // Set by opening; OnOpenView checks it before it asks for the frame.
    Ref<UserHomeTaskView> mView;
};

// Keeps the first tasks' list and replaces its questions to the server, its ways and what follows
// a claim.
class UIUserHomeTask_TaskList final : public UIBeginnerTask_TaskList {
    DESCRIBED(UIUserHomeTask_TaskList)
    void Btn_CloseBtnFun() override;

protected:
    void Ask(const Callback<Json>& came, const Callback<Json>& failed) override;
    void Claim(const Task& task, const Callback<Json>& done, const Callback<Json>& failed) override;
    // Opens the receive panel with the server's reply; the task isn't needed for it.
    void OnTaken(const Task& task, const Json& reply) override;
    bool IsGuided() const override { return false; }
    // The way depends on the task alone, not on its index.
    Callback<> WayTo(int index, const Task& task) override;
};

// What the task has brought.
class UIUserHomeTask_TaskReceive final : public UIBeginnerTask_Base {
    DESCRIBED(UIUserHomeTask_TaskReceive)
    void OnShow(const Any& reply) override;

private:
    // Shows the rewards and hides the panel through the callback it gets.
    Ref<RewardSteps> Steps;
};
