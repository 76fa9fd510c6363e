#include "npc/ai/TestNPC.h"

#include "engine/behaviour/BehaviourTree.h"
#include "engine/input/Pointers.h"

DESCRIBE(TestNPC, Behaviour, FIELDS(behaviorTree))

void TestNPC::FirstRun() {
    if (!behaviorTree)
        behaviorTree = ThisNode().GetOrAdd<engine::BehaviourTree>();
    behaviorTree->startWhenEnabled = false;
    behaviorTree->restartWhenComplete = true;
    behaviorTree->SetEnabled(true);
    behaviorTree->Start();
}

void TestNPC::PerFrame() {
    const auto& keys = engine::Pointers::KeysDown();
    if (std::ranges::find(keys, engine::Key::A) == keys.end())
        return;
    auto task = behaviorTree->FindTask("triggerEnter");
    Log::Info(task ? "triggerEnter: " + std::string(task->GetType().ShortName())
                   : "there is no triggerEnter");
}
