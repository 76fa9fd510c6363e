// Editor: what is chosen in an editor of things in space, which handles it has, and what was done. There is one at a time.
//
//   auto editor = Editor::Inst();
//   editor->Select(cube);
//   editor->SetTool(EditTool::Rotate);
//   editor->steps.Undo();
#pragma once

#include "engine/base/Enum.h"
#include "engine/editing/UndoSteps.h"
#include "engine/math/Colour.h"
#include "engine/scene/Behaviour.h"

namespace engine {

ENUM(EditTool, View, Move, Rotate, Scale)
ENUM(PivotMode, Center, Pivot) // the middle of what is chosen, or the chosen thing's own origin
ENUM(PivotRotation, Local, Global)

class Editor final : public Behaviour {
    DESCRIBED(Editor)
    static Ref<Editor> Inst(); // none outside an editor

    // -- What is chosen ---------------------------------------------------------------------------
    Ref<Node> Active() const; // chosen last
    // In the order in which they were chosen, without those that are gone or switched off.
    std::vector<Ref<Node>> Selected() const;
    void Select(const Ref<Node>& node);        // alone; none: nothing is chosen
    void Select(std::vector<Ref<Node>> nodes); // the last one is active
    Listeners<> selectionChanged;              // also when something that was chosen has gone

    Colour outline{1, 1, 1};        // round what is chosen
    void SetOutlined(bool isShown); // it is shown unless this says otherwise

    // -- What the handles do ----------------------------------------------------------------------
    EditTool Tool() const { return tool_; }
    void SetTool(EditTool tool);
    PivotMode Pivot() const { return pivot_; }
    void SetPivot(PivotMode pivot);
    PivotRotation Turning() const { return turning_; }
    void SetTurning(PivotRotation turning);
    Listeners<> toolChanged, pivotChanged, turningChanged;

    UndoSteps steps;

protected:
    void Created() override;
    void LateFrame() override;
    void Destroyed() override;

private:
    void ShowOutlines() const;

    std::vector<Ref<Node>> selected_;
    bool isOutlined_ = true;
    EditTool tool_ = EditTool::Move;
    PivotMode pivot_ = PivotMode::Center;
    PivotRotation turning_ = PivotRotation::Local;
};

} // namespace engine
