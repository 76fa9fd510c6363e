// Task: one step of what somebody does by themselves. A BehaviourTree makes it by its class's name, fills
// its described fields from the tree's file, and runs it.
#pragma once

#include "engine/behaviour/Variable.h"
#include "engine/scene/Node.h"

namespace engine {

class BehaviourTree;

class Task : public Object {
    DESCRIBED(Task)

    enum class Status { Failure, Success, Running };

    virtual void OnAwake() {} // once, when the tree has been built
    virtual void OnStart() {}
    virtual Status OnUpdate() { return Status::Success; } // in each frame, until it is over
    virtual void OnEnd() {}                               // also when the tree stops it

    std::string name;        // by which the tree finds it
    Ref<Node> owner;         // whose step it is
    Ref<BehaviourTree> tree; // which it is a part of

    // -- For the tree and for tasks that hold others ------------------------------------------------
    Status Run(); // starts it unless it runs, then goes on with it
    void Stop();  // nothing when it doesn't run
    virtual void AddChild(const Ref<Task>&) {}
    virtual bool HoldsChildren() const { return false; }

private:
    bool isRunning_ = false;
};

} // namespace engine
