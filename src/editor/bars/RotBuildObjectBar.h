// RotBuildObjectBar: turns the chosen thing about an axis of the world: by an eighth with each tap, or for as long as
// the button is held.
#pragma once

#include "editor/bars/EditBar.h"

class HoldButton;
namespace engine {
class Toggle;
}

class RotBuildObjectBar final : public EditBar {
    DESCRIBED(RotBuildObjectBar)

protected:
    void Created() override;
    void PerFrame() override;
    StepType Kind() const override { return StepType::rot; }

private:
    void OnAxis(int axis, bool isHeld);

    Ref<HoldButton> x, y, z;
    Ref<engine::Toggle> tilepan; // on: as long as it is held
    bool down_[3] = {};
};
