/*
 * Looks four times a second for the nearest shape component within reach, and moves the outline
 * when the choice changes. curelement is the one thing outlined, so its stroke is taken off before
 * the next is set, and OnClear takes off the last.
 */
#include "player/hud/CheckShapeShiftTool.h"

#include "components/framework/GameComponentManager.h"
#include "components/framework/SceneElement.h"

DESCRIBE(CheckShapeShiftTool, ManagerBase)

void CheckShapeShiftTool::OnAwake() {
    ManagerBase::OnAwake();
    StartRoutine(ILoopCheck());
}
void CheckShapeShiftTool::OnClear() {
    ManagerBase::OnClear();
    StopAllRoutines(); // until the frame ends, they would outline the thing again
    ClearShapeShift();
    Destroy(this);
}

Routine CheckShapeShiftTool::ILoopCheck() {
    for (;;) {
        co_await Seconds(0.25);
        ShowShapeShift();
    }
}

Ref<SceneElement> CheckShapeShiftTool::GetNearElements() const {
    constexpr float Reach = 3.5f;
    auto things = Mox_HL::GameComponentManager::Instance();
    Ref<SceneElement> nearest;
    float least = Reach;
    for (const auto& thing : things ? things->GetDMMShapeComponents() : List<Ref<SceneElement>>()) {
        float distance = (thing->ThisNode().Position() - ThisNode().Position()).Length();
        // With none chosen yet, exactly 3.5 still counts. After that only a nearer thing wins, so
        // of two at 2.0 the first stays.
        if (nearest ? distance >= least : distance > Reach)
            continue;
        least = distance;
        nearest = thing;
    }
    return nearest;
}

void CheckShapeShiftTool::ShowShapeShift() {
    auto nearest = GetNearElements();
    if (nearest == curelement)
        return;
    ClearShapeShift();
    curelement = nearest;
    if (curelement)
        curelement->SetStroke(true);
}
void CheckShapeShiftTool::ClearShapeShift() {
    if (curelement)
        curelement->SetStroke(false);
    curelement = nullptr;
}
