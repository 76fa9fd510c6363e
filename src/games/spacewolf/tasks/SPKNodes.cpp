/*
 * Timeline nodes that put questions and orders to SKDialogCtr. The trigger node tests the user's
 * task once, when it starts, and either ends, so that the timeline goes on, or gives up. The two
 * action nodes give their order and end in the same call, without waiting for a result.
 */
#include "games/spacewolf/tasks/SPKNodes.h"

#include "games/spacewolf/tasks/SKDialogCtr.h"

DESCRIBE(SPK_TaskTriggerNodeData, NodeData, FIELDS(state))
DESCRIBE(SPK_TaskTriggerNode, TriggerNodeBase)
DESCRIBE(SPK_RandomTaskActionNodeData, NodeData)
DESCRIBE(SPK_RandomTaskActionNode, ActionNodeBase)
DESCRIBE(SPK_SubmitTaskActionNodeData, NodeData)
DESCRIBE(SPK_SubmitTaskActionNode, ActionNodeBase)

void SPK_TaskTriggerNode::OnStart(const Any&) {
    using State = SPK_TaskTriggerNodeData::State;
    const auto state = State(About<SPK_TaskTriggerNodeData>().state);
    auto story = SKDialogCtr::Instance();
    switch (state) {
    case State::None:
        // Each case stores its answer in result before logging it, as the step after the switch
        // reads it. A state outside the three leaves the result of the last test standing.
        result = !story->JudgeHaveTask();
        Log::Info(Format("TimeLine SPK_TaskTriggerNode 没任务 {0}", result));
        break;
    case State::Open:
        result = story->JudgeHaveTask() && !story->JudgeTaskIsFinish();
        Log::Info(Format("TimeLine SPK_TaskTriggerNode 有任务未完成 {0}", result));
        break;
    case State::Done:
        result = story->JudgeTaskIsFinish();
        Log::Info(Format("TimeLine SPK_TaskTriggerNode 有完成的任务 {0}", result));
        break;
    }
    if (result)
        return End();
    GiveUp();
    isFinish = true; // nodes that wait for all answers go on without this one
}

void SPK_RandomTaskActionNode::OnStart(const Any&) {
    Log::Info("TimeLine SPK_RandomTaskActionNode");
    SKDialogCtr::Instance()->AllocationTask();
    End();
}

void SPK_SubmitTaskActionNode::OnStart(const Any&) {
    Log::Info("TimeLine SPK_SubmitTaskActionNode");
    SKDialogCtr::Instance()->SubmitTask();
    End();
}
