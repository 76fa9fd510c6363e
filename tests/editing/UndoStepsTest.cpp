/*
 * Checks how UndoSteps groups, undoes and redoes changes, using a counter whose Set adds an undo
 * and a redo for each change. Together joins all changes made while it lives, and one nested
 * inside adds no step of its own.
 */
#include "engine/editing/UndoSteps.h"

#include <gtest/gtest.h>

using engine::UndoSteps;

struct Counted {
    int value = 0;
    UndoSteps steps;
    void Set(int next) {
        // The old value is copied into the undo, so it stays right whatever comes later.
        const int before = std::exchange(value, next);
        steps.Add({[=, this] { value = before; }, [=, this] { value = next; }});
    }
};

TEST(UndoStepsTest, WhatIsDoneTogetherIsOneStep) {
    Counted counted;
    counted.Set(1);
    {
        UndoSteps::Together one(counted.steps);
        counted.Set(2);
        {
            UndoSteps::Together inner(counted.steps);
            counted.Set(3);
        }
        counted.Set(4);
    }
    counted.Set(5);
    std::vector<int> values;
    while (counted.steps.CanUndo()) {
        counted.steps.Undo();
        values.push_back(counted.value);
    }
    // Undoing 5 gives 4, the group of 2, 3 and 4 goes at once to 1, then 0.
    EXPECT_EQ(values, (std::vector{4, 1, 0}));
    counted.steps.Redo();
    counted.steps.Redo();
    EXPECT_EQ(counted.value, 4);
    counted.Set(9); // after a new step, nothing can be done again
    EXPECT_FALSE(counted.steps.CanRedo());
}

TEST(UndoStepsTest, WhoHearsOfAnUndoneChangeAddsNoStep) {
    Counted counted;
    counted.Set(1);
    // This undo calls Set itself, which adds a step in the middle of Undo. Were that step kept,
    // nothing could be redone and the next Undo wouldn't reach 0.
    counted.steps.Add({[&] { counted.Set(7); }, [] {}});
    counted.steps.Undo();
    EXPECT_TRUE(counted.steps.CanRedo());
    counted.steps.Undo();
    EXPECT_EQ(counted.value, 0);
}
