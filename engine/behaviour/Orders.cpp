/*
 * Tasks that run other tasks, each with its own rule for turning the children's results into one.
 * Sequence and selector keep their place in current_ between frames, and OnStart sets it back.
 * When an order ends or is stopped, OnEnd stops its children too.
 */
#include "engine/behaviour/Orders.h"

#include "engine/base/Type.h"
#include "engine/scene/Clock.h"

#include <algorithm>
#include <random>

namespace engine {

DESCRIBE(Order, Task)
DESCRIBE(Sequence, Order)
DESCRIBE(Selector, Order)
DESCRIBE(RandomOrder, Order)
DESCRIBE(Together, Order)
DESCRIBE(While, Order)
DESCRIBE(Not, Order)
DESCRIBE(WaitTask, Task, FIELDS(seconds, more))

static std::minstd_rand& Chance() {
    static std::minstd_rand chance(std::random_device{}());
    return chance;
}

void Order::OnEnd() {
    for (const Ref<Task>& child : children_)
        if (child) // at the end of a world they may go first
            child->Stop();
}

// A child that succeeds hands over to the next in the same frame; a running one is met again next
// frame at current_, without asking those before it.
Task::Status Sequence::OnUpdate() {
    for (; current_ < children_.size(); ++current_)
        if (Status status = children_[current_]->Run(); status != Status::Success)
            return status;
    return Status::Success;
}

Task::Status Selector::OnUpdate() {
    for (; current_ < children_.size(); ++current_)
        if (Status status = children_[current_]->Run(); status != Status::Failure)
            return status;
    return Status::Failure;
}

void RandomOrder::OnStart() {
    // Both ends of the range can be drawn, hence the - 1: three children give 0, 1 or 2.
    current_ = std::uniform_int_distribution<std::size_t>(0, children_.size() - 1)(Chance());
}
Task::Status RandomOrder::OnUpdate() { return children_[current_]->Run(); }

void Together::OnStart() { statuses_.assign(children_.size(), Status::Running); }
Task::Status Together::OnUpdate() {
    // A child that is over is skipped, since Run would start it again.
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (statuses_[i] == Status::Running)
            statuses_[i] = children_[i]->Run();
    if (std::ranges::count(statuses_, Status::Running))
        return Status::Running;
    return std::ranges::count(statuses_, Status::Failure) ? Status::Failure : Status::Success;
}

Task::Status While::OnUpdate() {
    // A condition that is still Running counts as holding.
    if (children_[0]->Run() == Status::Failure)
        return Status::Failure;
    return children_.back()->Run();
}

Task::Status Not::OnUpdate() {
    Status status = children_[0]->Run();
    if (status == Status::Running)
        return status;
    return status == Status::Success ? Status::Failure : Status::Success;
}

void WaitTask::OnStart() {
    // With seconds 2 and more 3 this is between 2 and 5; a negative more counts as 0.
    left_ = seconds + std::uniform_real_distribution<float>(0, std::max(more, 0.0f))(Chance());
}
Task::Status WaitTask::OnUpdate() {
    left_ -= Clock::FrameTime();
    return left_ <= 0 ? Status::Success : Status::Running;
}

} // namespace engine
