#include "engine/editing/UndoSteps.h"

namespace engine {

constexpr std::size_t MostSteps = 100; // what they keep may be large

UndoSteps::Together::Together(UndoSteps& steps) : steps_(steps) {
    if (steps_.together_++ == 0)
        steps_.isOpen_ = false;
}

UndoSteps::Together::~Together() {
    if (--steps_.together_ == 0)
        steps_.isOpen_ = false;
}

void UndoSteps::Add(Change change) {
    if (isRunning_)
        return; // a listener of the change that is undone or done again: no step of its own
    begins();
    steps_.resize(done_);
    if (isOpen_ && done_ > 0) {
        steps_.back().push_back(std::move(change));
        return;
    }
    steps_.push_back({std::move(change)});
    if (steps_.size() > MostSteps)
        steps_.erase(steps_.begin());
    done_ = steps_.size();
    isOpen_ = together_ > 0;
    changed();
}

void UndoSteps::Undo() {
    begins();
    if (!CanUndo() || isRunning_)
        return;
    isOpen_ = false;
    const auto step = steps_[--done_]; // what it calls may clear the list
    Run([&] {
        for (auto change = step.rbegin(); change != step.rend(); ++change)
            change->undo();
    });
}

void UndoSteps::Redo() {
    begins();
    if (!CanRedo() || isRunning_)
        return;
    isOpen_ = false;
    const auto step = steps_[done_++];
    Run([&] {
        for (const Change& change : step)
            change.redo();
    });
}

void UndoSteps::Run(const std::function<void()>& changes) {
    struct Running {
        bool& is;
        ~Running() { is = false; }
    };
    {
        Running running{isRunning_ = true};
        changes();
    }
    changed();
}

void UndoSteps::Clear() {
    steps_.clear();
    done_ = 0;
    isOpen_ = false;
    changed();
}

} // namespace engine
