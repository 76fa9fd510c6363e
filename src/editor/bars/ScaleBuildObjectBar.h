// ScaleBuildObjectBar: makes the chosen thing larger or smaller while one of its buttons is held.
#pragma once

#include "editor/bars/EditBar.h"

class HoldButton;

class ScaleBuildObjectBar final : public EditBar {
    DESCRIBED(ScaleBuildObjectBar)

protected:
    void Created() override;
    void PerFrame() override;
    StepType Kind() const override { return StepType::sca; }

private:
    Ref<HoldButton> up, down;
    bool pointup = false, pointdown = false;
};
