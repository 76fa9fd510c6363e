// UndoSteps: what has been done in an editor, to undo it and do it again.
//
//   steps.Add({[=] { node->SetPosition(before); }, [=] { node->SetPosition(after); }}); // it is done already
//
//   UndoSteps::Together both(steps); // while it lives, all that is added becomes one step
#pragma once

#include "engine/base/Callback.h"

#include <functional>
#include <vector>

namespace engine {

class UndoSteps {
public:
    struct Change {
        std::function<void()> undo, redo;
    };

    class Together {
    public:
        explicit Together(UndoSteps& steps);
        ~Together();
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;

    private:
        UndoSteps& steps_;
    };

    void Add(Change change);
    bool CanUndo() const { return done_ > 0; }
    bool CanRedo() const { return done_ < steps_.size(); }
    void Undo();
    void Redo();
    void Clear();

    // A step is about to be added or undone: whoever is in the middle of one ends it.
    Listeners<> begins;
    Listeners<> changed;

private:
    void Run(const std::function<void()>& changes);

    std::vector<std::vector<Change>> steps_;
    std::size_t done_ = 0; // how many aren't undone
    int together_ = 0;     // Togethers that live
    bool isOpen_ = false;  // the last step takes what comes
    bool isRunning_ = false;
};

} // namespace engine
