// Undoing what was done in an editor, and doing it again.
#include "building/OperatingStepManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "tests/World.h"

using namespace DecorateStep;

// A sofa whose only state is a number is moved, and the steps it records are undone and redone.
// Each step carries the place before and the place after; the manager hands the right one back
// through Revoke or Recovery, and the sofa simply takes it over.
class Sofa final : public Object, public IOperatingSteps {
    DESCRIBED(Sofa)
    int place = 0;
    void Revoke(StepType, const Any& data) override { place = data.As<int>(); }
    void Recovery(StepType, const Any& data) override { place = data.As<int>(); }
    void MoveTo(int there) {
        // The exchange sets the new place and yields the old one in one go, so the step keeps both
        // sides of the move.
        auto step = Create<OperatingStepsData>(this, StepType::move);
        step->SetRevokeData(std::exchange(place, there));
        step->SetStepData(there);
        OperatingStepManager::AddSteps(step);
    }
};
DESCRIBE(Sofa, Object)

using OperatingStepTest = World;

TEST_F(OperatingStepTest, UndoneStepsWaitBehindANewOne) {
    auto sofa = Create<Sofa>();
    int told = 0;
    Watcher::On(MoxEventType::RefreshOperatingStep, {[&told] { ++told; }});
    OperatingStepManager::Revoke();
    OperatingStepManager::Recovery();
    EXPECT_EQ(told, 0) << "nothing to undo";

    sofa->MoveTo(1);
    sofa->MoveTo(2);
    OperatingStepManager::Revoke();
    EXPECT_EQ(sofa->place, 1);
    // Step 2 has been undone and waits. The new step from 1 to 3 doesn't discard it, so redoing
    // puts it behind the new one and leads to 2.
    sofa->MoveTo(3);
    OperatingStepManager::Recovery();
    EXPECT_EQ(sofa->place, 2);
    EXPECT_FALSE(OperatingStepManager::CanRecovery());
    // The order is now 1, 3, 2. Undoing 2 gives 1, undoing 3 gives 1 as well, since it also began
    // there, and undoing 1 gives 0.
    for (int left : {1, 1, 0}) {
        OperatingStepManager::Revoke();
        EXPECT_EQ(sofa->place, left);
    }
    EXPECT_FALSE(OperatingStepManager::CanRevoke());
    for (int there : {4, 5})
        sofa->MoveTo(there);
    for (int left : {4, 0}) {
        OperatingStepManager::Revoke();
        EXPECT_EQ(sofa->place, left) << "also after all was undone";
    }
    Destroy(sofa);
    Run(0.02);
    OperatingStepManager::Recovery(); // its sofa is gone
    OperatingStepManager::ClearSteps();
    EXPECT_FALSE(OperatingStepManager::CanRecovery());
    // Twelve up to Destroy: five moves, six undone steps and one redone. The last Recovery and
    // ClearSteps bring the other two.
    EXPECT_EQ(told, 14);
}
