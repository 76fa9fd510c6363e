// Orders: tasks that say which of the tasks in them runs, and when. In a tree's file they are words:
//   sequence: [...]   one after the other, until one fails
//   selector: [...]   the first that doesn't fail
//   random: [...]     any one of them, another each time
//   together: [...]   all at once; over when all are, and failed when one has
//   while: [A, B]     B, for as long as A succeeds; A is asked in each frame
//   not: [...]        turns success into failure and the reverse
//   wait: {seconds: 2, more: 3}   so long, and up to `more` seconds longer
#pragma once

#include "engine/behaviour/Task.h"

#include <vector>

namespace engine {

class Order : public Task {
    DESCRIBED(Order)
    void AddChild(const Ref<Task>& child) override { children_.push_back(child); }
    bool HoldsChildren() const override { return true; }
    void OnStart() override { current_ = 0; }
    void OnEnd() override;

protected:
    std::vector<Ref<Task>> children_;
    std::size_t current_ = 0;
};

class Sequence final : public Order {
    DESCRIBED(Sequence)
    Status OnUpdate() override;
};

class Selector final : public Order {
    DESCRIBED(Selector)
    Status OnUpdate() override;
};

class RandomOrder final : public Order {
    DESCRIBED(RandomOrder)
    void OnStart() override;
    Status OnUpdate() override;
};

class Together final : public Order {
    DESCRIBED(Together)
    void OnStart() override;
    Status OnUpdate() override;

private:
    std::vector<Status> statuses_;
};

class While final : public Order {
    DESCRIBED(While)
    Status OnUpdate() override;
};

class Not final : public Order {
    DESCRIBED(Not)
    Status OnUpdate() override;
};

class WaitTask final : public Task {
    DESCRIBED(WaitTask)
    void OnStart() override;
    Status OnUpdate() override;

    float seconds = 1, more = 0;

private:
    float left_ = 0;
};

} // namespace engine
