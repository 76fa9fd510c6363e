// CheckShapeShiftTool: stands beside the user's avatar, and outlines the nearest thing that it could turn into.
#pragma once

#include "core/module/ManagerBase.h"

class SceneElement;

class CheckShapeShiftTool final : public ManagerBase {
    DESCRIBED(CheckShapeShiftTool)

    Ref<SceneElement> GetNearElements() const; // within reach, else none
    void ShowShapeShift();
    void ClearShapeShift();
    const Ref<SceneElement>& Current() const { return curelement; }

protected:
    void OnAwake() override;
    void OnClear() override;

private:
    Routine ILoopCheck();

    Ref<SceneElement> curelement;
};
