/*
 * Runs a change on some pieces and records it for undo if their looks differ afterwards. The looks
 * are read before and after, and each set goes into the step as a callback that puts it back. What
 * was recorded last is kept per world, so that quick changes to the same pieces extend that step.
 */
#include "building/LookStep.h"

using DecorateStep::OperatingStepsData, DecorateStep::StepType;
using Looks = std::vector<BuildObject::Look>;

namespace {
struct Last {
    Shared<OperatingStepsData> step;
    LookStep::Pieces pieces;
    double time = 0;
};
PerWorld<Last> last;
} // namespace

static Looks LooksOf(const LookStep::Pieces& pieces) {
    Looks looks;
    for (const auto& piece : pieces)
        looks.push_back(piece->GetLook());
    return looks;
}

static Callback<> Showing(const LookStep::Pieces& pieces, const Looks& looks) {
    return [=] {
        for (std::size_t i = 0; i < pieces.size(); ++i)
            if (pieces[i])
                pieces[i]->SetLook(looks[i]);
    };
}

void LookStep::Take(const Pieces& pieces, const std::function<void()>& change) {
    constexpr double Pause = 0.5;
    const Looks before = LooksOf(pieces);
    change();
    const Looks after = LooksOf(pieces);
    // An empty list ends here too, as both sets are empty, so pieces[0] below exists.
    if (after == before)
        return;
    // While a finger moves on the palette, colours change in each frame: that is one step.
    const bool goesOn = last->step && last->step == OperatingStepManager::GetRevokeData() &&
                        last->pieces == pieces && Clock::Now() < last->time + Pause;
    // The pause counts from the latest change: changes at 0, 0.4 and 0.8 seconds make one step.
    // Only the state after it is replaced, so undo still returns to the look before the first.
    last->time = Clock::Now();
    if (goesOn)
        return last->step->SetStepData(Showing(pieces, after));
    last->pieces = pieces;
    last->step = Create<OperatingStepsData>(pieces[0].Get(), StepType::look);
    last->step->SetRevokeData(Showing(pieces, before));
    last->step->SetStepData(Showing(pieces, after));
    OperatingStepManager::AddSteps(last->step);
}
