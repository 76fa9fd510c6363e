/*
 * Runs the behaviour tree of its node, adding one if there is none, and has it start again when it
 * is complete; the A key logs the type of the task found as triggerEnter.
 */
#include "npc/ai/TestNPC.h"

#include "engine/behaviour/BehaviourTree.h"
#include "engine/input/Keys.h"

DESCRIBE(TestNPC, Behaviour, FIELDS(behaviorTree))

void TestNPC::FirstRun() {
    if (!behaviorTree)
        behaviorTree = ThisNode().GetOrAdd<engine::BehaviourTree>();
    // Set before enabling, so that the Start below is what sets the tree going.
    behaviorTree->startWhenEnabled = false;
    behaviorTree->restartWhenComplete = true;
    behaviorTree->SetEnabled(true);
    behaviorTree->Start();
}

void TestNPC::PerFrame() {
    if (!engine::Keys::WentDown(engine::Key::A))
        return;
    auto task = behaviorTree->FindTask("triggerEnter");
    Log::Info(task ? "triggerEnter: " + std::string(task->GetType().ShortName())
                   : "there is no triggerEnter");
}
