// SKTaskCtr: the user's tasks on the ship, and how many all have done together. The server gives the tasks out and counts; the
// first one is what the arrow leads to, and what the girl wants to hear of.
#pragma once

#include "core/Singleton.h"
#include "core/timers/Retry.h"
#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKTypes.h"

#include <set>

class SKGirlModel;
class SKTaskBase;
class TaskJianTouModel;
class TaskTriggerModel;
namespace Protos {
struct Result;
struct STask;
struct STaskCompleteResponse;
struct STaskFlushResponse;
} // namespace Protos

class SKTaskCtr final : public CSingletion<SKTaskCtr> {
    DESCRIBED(SKTaskCtr)
    SKTaskCtr();

    static int FinisNum();             // how many all of them have finished
    static int TaskAmout();            // how many all of them need to finish
    Ref<SKTaskBase> FirstTask() const; // none without a task

    // -- What the server says ------------------------------------------------------------------------------------------------
    using Tasks = std::vector<Protos::STask>;
    void SKSTaskFlushPush(const Tasks& tasks); // new ones in place of the old
    void STaskCompleteResponse(const Protos::STaskCompleteResponse& response);
    void STaskCompletePush(const std::string& userid, int taskid, int count);
    void STaskCommitResponse(const Protos::Result& result);
    void STaskFlushResponse(const Protos::STaskFlushResponse& response);
    void SKTaskReconnect(int taskFinishNum);

    // -- What happens --------------------------------------------------------------------------------------------------------
    void GoOnTask(); // a round begins
    void BaoGao();   // a meeting
    void Dead();
    void ShowTaskPlane(bool show);
    void ShowJianTou(bool show);
    void CreateNpcGirl();
    Ref<Node> GetNpcGirl() const;
    void AskForTasks();
    void SetPlayerTaskStart(); // the girl gives tasks out, or takes one back
    void RemindGirl();         // of who stands beside her already, or has no task
    void TriggerTask(const Ref<TaskTriggerModel>& trigger); // the user came there, or left
    void SureTask();                                        // the user does what can be done here
    void STaskComlpeteRequest(int taskid, const std::string& endPointValue);
    void STaskCommitRequest();
    static std::string GetTaskNameComp(const std::string& name,
                                       int num); // "Collect N" with the number
    void Reset(const SKReset& reset);

    int curtaskFinishNum = 0; // by all
    List<Ref<SKTaskBase>> sKTasks;
    Ref<TaskTriggerModel> taskTriggerModel; // where the user is

private:
    void TellCount() const;
    void AddTask(const Protos::STask& record);
    void ReconnectDeadTaskInfo(int line, const Protos::STask& record) const;
    void Use(const Ref<TaskTriggerModel>& trigger); // none: there is nothing to do here
    void DropTasks();
    void Rest(); // pauses tasks that came outside of a round
    void CreateJianTou();
    void DropJianTou();
    void Refused(const Protos::Result& result); // by the girl
    void AskGirl();
    void AwaitGirl();

    Ref<TaskJianTouModel> jiantoumodel;
    Ref<SKGirlModel> skgirlmodel;
    std::set<int> begun_; // ids of dropped tasks that were begun: the server may tell them anew
    Retry again_{this, 4};
    StepTimer unanswered_;
    bool isRound_ = false;   // tasks can be done
    bool isDue_ = false;     // the girl was to be asked again in a meeting
    bool onlyReads_ = false; // the user is out, and came back: the lines of their tasks show
};
