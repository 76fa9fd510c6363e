// CheckShapeShiftTool: stands beside the user's avatar, and outlines the nearest thing that it could turn into.
#pragma once

#include "core/module/ManagerBase.h"

class CheckShapeShiftTool final : public ManagerBase {
    DESCRIBED(CheckShapeShiftTool)

protected:
    void OnAwake() override;
    void OnClear() override;
};
