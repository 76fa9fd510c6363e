/*
 * Leads a node through its runs. Start and Update call the node's own steps through Try, which
 * turns an exception into Fail. End, GiveUp and Destroy all pass through Stop, which ends the
 * routines, gives back what was taken and makes answers of that run unwanted. End reports to the
 * line with the node's data, GiveUp only that the node is gone.
 */
#include "npc/timeline/NodeBase.h"

#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"

DESCRIBE(NodeBase, Object)
DESCRIBE(ActionNodeBase, NodeBase)

std::string NodeBase::Where() const {
    return Format("node:{0} timeline:{1} nodeId:{2}", GetType().Name(),
                  timeLine ? timeLine->Name() : "", nodeData->id);
}

void NodeBase::Start(const Any& data) {
    Log::Info("timeline NodeStart " + Where());
    // A second start closes the old run without a word to the line, so nothing follows from it.
    if (isStart) {
        OnEnd({});
        Stop();
        isStart = false;
    }
    if (nodeData->isWaitInput && timeLine && !timeLine->IsReady(nodeData->id))
        return;
    // Set before OnStart, which may call End at once; set afterwards, they would mark an ended
    // node as running.
    isStart = true;
    isFinish = false;
    run_.Next();
    Try([&] { OnStart(data); });
}

void NodeBase::Update() {
    if (isStart)
        Try([&] { OnUpdate({}); });
}

void NodeBase::Try(const std::function<void()>& step) {
    // Asked before the step, as a step may end the node and then throw. Such an error is only
    // logged: Fail would end the node again and report it twice.
    const auto isRunning = run_.StillWanted();
    try {
        step();
    } catch (const std::exception& error) {
        if (isRunning())
            Fail(error.what());
        else
            Log::Error(Where() + ": " + error.what());
    }
}

void NodeBase::End(const Any& data) {
    Log::Info("timeline 节点结束 " + Where());
    OnEnd(data);
    Stop();
    isStart = false;
    isFinish = true;
    if (timeLine)
        timeLine->OnNodeEnd(nodeData->id, data);
}

void NodeBase::Fail(const std::string& why) {
    Log::Warning("timeline " + why + " " + Where());
    End();
}

void NodeBase::GiveUp(const std::string& why) {
    if (!why.empty())
        Log::Warning("timeline " + why + " " + Where());
    OnEnd({});
    Stop();
    // isFinish stays false, so a node that gave up doesn't count as having run.
    isStart = false;
    if (timeLine)
        timeLine->OnNodeGone();
}

void NodeBase::Stop() {
    run_.Next();
    for (const Routine& routine : std::exchange(routines_, {}))
        engine::StopRoutine(routine);
    taken.GiveBack();
}

void NodeBase::Destroy() {
    OnDestroy();
    Stop(); // also ends a node that waits without running
}

Routine NodeBase::Guarded(Routine routine) {
    std::string wrong;
    try {
        co_await routine;
    } catch (const std::exception& error) {
        wrong = error.what();
    }
    if (!wrong.empty())
        Fail(wrong);
}

Routine NodeBase::StartRoutine(Routine routine) {
    // Those that have ended are swept out here, so the list doesn't grow with a node that starts
    // many.
    std::erase_if(routines_, [](const Routine& each) { return !each.IsRunning(); });
    routines_.push_back(routine); // before it starts, as its first step may end the node
    TimeLineManager::GetInstance()->StartRoutine(Guarded(routine));
    return routine; // the guarded one ends with it
}

// Isn't kept in routines_, so Stop doesn't call it off as it does with DelaySec.
void NodeBase::DelayFrame(const Callback<>& action) {
    TimeLineManager::GetInstance()->AtEndOfFrame(action);
}

static Routine CallAfter(float seconds, Callback<> action) {
    co_await Seconds(seconds);
    action();
}
void NodeBase::DelaySec(float seconds, const Callback<>& action) {
    StartRoutine(CallAfter(seconds, action));
}
