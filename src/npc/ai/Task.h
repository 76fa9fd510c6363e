// Task: one step of what the people of a scene do by themselves, such as to play a sound or to go somewhere.
#pragma once

class Task : public Record {
    DESCRIBED(Task)

    enum class Status { Failure, Success, Running };

    virtual void OnStart() {}
    virtual Status OnUpdate() { return Status::Success; } // in each frame, until it is over

    Ref<Node> owner; // whose step it is
};
