// UIBeginnerTask_TaskList: the list of the first tasks. The first open one has the button "xiangdao", at which the guide
// points.
#pragma once

#include "tasks/beginner/TaskBeginDataList.h"
#include "tasks/beginner/UIBeginnerTask.h"

class TaskRow;
namespace engine {
class Progress;
}

class UIBeginnerTask_TaskList : public UIBeginnerTask_Base {
    DESCRIBED(UIBeginnerTask_TaskList)
    using Task = Shared<TaskBeginDataList>;

    void OnShow(const Any&) override;
    void TaskBegin();
    virtual void Btn_CloseBtnFun();

protected:
    void Created() override;
    virtual void Ask(const Callback<Json>& came, const Callback<Json>& failed);
    virtual void Claim(const Task& task, const Callback<Json>& done, const Callback<Json>& failed);
    virtual void OnTaken(const Task&, const Json&) {}
    virtual bool IsGuided() const { return true; }
    virtual Callback<> WayTo(int index, const Task& task); // none: no way

private:
    void OnCame(const Json& reply);
    void OnFailed(const Json&);
    void ShowList();
    void OpenTaskBeginReceive(const Task& task);

    Ref<engine::Progress> mBar;
    Ref<Node> Rows, Failed;
    List<Task> mJsonDataList; // unset: not told yet
    bool askedAgain_ = false;
};
