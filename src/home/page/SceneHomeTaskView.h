// SceneHomeTaskView: what there is to do at home, beside the furniture. It hears what the user does, tells the server, and
// takes the stars for it at once.
// Not in use yet: SendCompleteTaskByIndex, CurCompleteTask.
#pragma once

#include "building/HomeTasks.h"
#include "core/module/MoxForm.h"
#include "net/http/UntilThere.h"

#include <set>

class SceneHomeTaskView final : public MoxForm {
    DESCRIBED(SceneHomeTaskView)

    class SceneHomeTaskData final : public Record {
        DESCRIBED(SceneHomeTaskData)
        Text task_id, task_type_id; // the second is a HomeTaskType
        Text task_name;
        int task_need_num = 0, task_finish_num = 0;
        int task_status = 0; // 1: done, 2: its stars were taken
        int task_reward_jb = 0, task_reward_zs = 0;
        Text task_type_prop; // what it must be done with; "": anything
    };

    void OpenForm() override;
    void CloseForm() override;
    void SendCompleteTaskByIndex(int index, const Callback<>& action); // after its stars came
    bool CurCompleteTask() const;                                      // all of them are done

protected:
    void OnAwake() override;
    void Listen(bool on) override;

private:
    using Task = Shared<SceneHomeTaskData>;
    void LoadTasks(bool takes); // the stars of what is done
    void ShowRows();
    void OnHomeTask(const HomeTaskType& type, const std::string& what);
    void SendComplete(const Task& task);
    void SendReveiceReward(const Task& task);
    void ShowComplete(const Task& task);

    Ref<Node> viewpan, showtaskpan, completeitem;
    UntilThere list_{this}, stars_{this};
    bool takes_ = false;                                      // with the list that is on its way
    List<Task> showdatas;                                     // unset until they come
    std::vector<std::pair<HomeTaskType, std::string>> early_; // what the user did before
    double changed_ = -1;                                     // when one went on
    Callback<> hometaskaction;
    std::set<std::string> asked_; // tasks whose stars are on the way
};
