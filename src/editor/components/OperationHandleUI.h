// OperationHandleUI: stands over what a panel of the component editor has chosen in the world, such as an effect or the
// place where somebody sits, and moves, turns and scales it.
#pragma once

#include "engine/input/PointerEvent.h"
#include "ui/widgets/AddGroupBase.h"

class HoldButton;
class PTCMoveGameBase;
class UGUIDargEvent;
namespace engine {
class Button;
}

class OperationHandleUI final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(OperationHandleUI)

    void Enter(const Ref<PTCMoveGameBase>& target); // none: it stays as it is
    void Exit();

    void AddAngle(float angle); // to the left about the vertical axis
    void AddScale(float factor);

    void Group_Hide() override;
    void Group_Show() override;

protected:
    void Created() override;
    void PerFrame() override;

private:
    using PointerEvent = engine::PointerEvent;
    void OnMoveGizmoDragBegin(const PointerEvent& event);
    void OnMoveGizmoDragUpdata(const PointerEvent& event);
    void OnMoveGizmoDragEnd(const PointerEvent&);
    void Hold(bool& way, bool isHeld);
    void LetGo();
    void Follow();

    Ref<PTCMoveGameBase> buildObject;
    Ref<UGUIDargEvent> MoveIcon;
    Ref<engine::Button> Rotate_But, Scale_Min, Scale_Max;
    Ref<HoldButton> Up, Down;
    bool IsUp = false, ISDown = false, isPulled_ = false; // held
    Vector2 grip_; // from the finger to where the thing is seen
};
