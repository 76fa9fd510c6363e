// SKTaskBase: one of the user's tasks on the ship. A kind says where to go first and what using a place does; the base keeps
// count, shows the task's line, and puts the places into the scene.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/spacewolf/SKTypes.h"

class TaskTriggerModel;
namespace Protos {
struct STask;
}

ENUM(SKTriggerFlag, Start = 1, End = 2) // where a task begins, and where it is done

class SKTaskBase : public Object {
    DESCRIBED(SKTaskBase)
    explicit SKTaskBase(const Protos::STask& record);

    static Ref<SKTaskBase> Make(const Protos::STask& record); // none for an unknown kind

    virtual void Start(int line);
    virtual void ReStart() { isstart = true; }            // a round begins
    virtual void Pause();                                 // a meeting does
    virtual void Trigger(const Ref<TaskTriggerModel>&) {} // the user does what can be done there
    virtual void End(bool isfinish);                      // which the server accepts
    virtual void Refused();                               // the server doesn't accept the end
    virtual void Finished() { Finish = true; }
    virtual void Commit() { iscommit = true; }
    virtual void Reset(); // takes away all that it has put anywhere; it can't be used again

    bool IsToDo() const { return !Finish && comnum != neednum; }
    bool TaskComparison(int id) const { return id == taskid; }
    Ref<Node> Getnearest(Vector3 from) const; // of its places; none when there is none to go to

    // The user has been where it begins, even if the server tells the task anew.
    bool hasBegun = false;
    bool iscommit = false; // handed in to the girl
    bool isstart = false;  // the task goes on: no meeting interrupts it
    bool isdestory = false;
    int index = 0; // of its line, from 1
    List<Ref<TaskTriggerModel>> triggermodel;
    Ref<TaskTriggerModel> curtriggermodel; // used last

    bool Finish = false;
    SKTaskType taskType{};
    int taskid = 0, neednum = 0, comnum = 0;

    // From the table; "" without a row there.
    std::string task_name, task_desc, task_dialog_id, task_model, task_model_img, qanda_type,
        task_extend, startmodel, endmodel;

    // Places, angles and how near one has to be. The lists have one entry for each place where it is done.
    Vector3 startpoint, startrotate;
    float startpointrange = 0;
    List<Vector3> endpoint, endrotate;
    List<float> endpointrange;
    List<std::string> endtext; // as the server wrote them

protected:
    void ShowLine() const;

    // Puts a place to go to into the scene: the model, as soon as it is here. `marker` is its name for timelines; `end` counts
    // the places where the task is done.
    void PlaceModel(SKTriggerFlag flag, const std::string& model, const std::string& marker,
                    int end = -1);
    void PlaceTrigger(SKTriggerFlag flag, const std::string& model,
                      const std::string& marker); // without a model there is nothing to see
    void PlaceEndModels();                        // each where the task is done has its own

    void UseUp(const Ref<TaskTriggerModel>& trigger); // its model goes away
    void Complete(const Ref<TaskTriggerModel>& trigger,
                  const std::string& endPointValue = ""); // asks the server

    // Uses up where the task began and goes on, after the line that is told there, if any. A meeting in between ends the line:
    // then it is told anew.
    void AfterStory(const Ref<TaskTriggerModel>& trigger, const Callback<>& next);

private:
    void AddTrigger(const Ref<Node>& node, SKTriggerFlag flag, const std::string& marker, int end);
    void EndStory();
    Ref<TaskTriggerModel> Answered(); // what was asked for first

    List<Ref<TaskTriggerModel>> asked_; // the server hasn't answered yet, the oldest first
    StepTimer patience_;
};
