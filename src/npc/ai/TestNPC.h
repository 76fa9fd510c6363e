// TestNPC: for who writes a tree: runs the one of its node again and again. A tells the log of the task "triggerEnter".
#pragma once

namespace engine {
class BehaviourTree;
}

class TestNPC final : public Behaviour {
    DESCRIBED(TestNPC)

    void FirstRun() override;
    void PerFrame() override;

    Ref<engine::BehaviourTree> behaviorTree;
};
