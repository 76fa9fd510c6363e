/*
 * Keeps the toggles in step with the editor and the mesh tool, in both directions. A toggle that
 * the user changes sets the mode, pivot, turning or tool; their change events come back to the
 * On...Changed methods, which set toggles silently so that no circle arises. Created connects the
 * toggles and the editor, FirstRun the mesh tool.
 */
#include "editor/modelbuilder/RTCMeshToolUIOperation.h"

#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(RTCMeshToolUIOperation, Behaviour,
         FIELDS(m_objectToggle, m_vetexToggle, m_edgeToggle, m_faceToggle, m_pivotModeToggle,
                m_pivotRotationToggle, Move, Turn, Size, m_toggleGroup))

using engine::EditTool, engine::MeshMode, engine::PivotMode, engine::PivotRotation, engine::Toggle;

void RTCMeshToolUIOperation::Created() {
    m_canvasGroup = ThisNode().GetOrAdd<engine::CanvasGroup>();
    m_rte = engine::Editor::Inst();
    // Skips toggles that this bar lacks. `heard` is a method for some and a lambda for others,
    // hence auto.
    auto listen = [this](const Ref<Toggle>& toggle, auto heard) {
        if (toggle)
            toggle->changed.Add({this, heard});
    };
    using This = RTCMeshToolUIOperation;
    listen(m_objectToggle, &This::OnObject);
    listen(m_vetexToggle, &This::OnVertex);
    listen(m_edgeToggle, &This::OnEdge);
    listen(m_faceToggle, &This::OnFace);
    listen(m_pivotModeToggle, &This::OnPivotMode);
    listen(m_pivotRotationToggle, &This::OnPivotRotation);
    listen(Move, [this](bool isOn) { OnTool(isOn, EditTool::Move); });
    listen(Turn, [this](bool isOn) { OnTool(isOn, EditTool::Rotate); });
    listen(Size, [this](bool isOn) { OnTool(isOn, EditTool::Scale); });
    m_rte->pivotChanged.Add({this, &This::OnPivotModeChanged});
    m_rte->turningChanged.Add({this, &This::OnPivotRotationChanged});
    m_rte->toolChanged.Add({this, &This::OnToolChanged});
}

void RTCMeshToolUIOperation::FirstRun() {
    m_tool = engine::MeshTool::Inst();
    m_tool->modeChanged.Add({this, &RTCMeshToolUIOperation::OnModeChanged});
    // The events only tell of later changes, so the present state is shown once by hand.
    OnModeChanged(m_tool->Mode());
    OnPivotModeChanged();
    OnPivotRotationChanged();
    OnToolChanged();
}

// -- What the user chooses ---------------------------------------------------------------------------------------------

void RTCMeshToolUIOperation::SetMode(bool isOn, MeshMode mode) {
    // Going from points to faces switches one toggle off and another on; only the one going on may
    // set a mode. Before FirstRun there is no tool, and the change is ignored.
    if (isOn && m_tool)
        m_tool->SetMode(mode);
}
void RTCMeshToolUIOperation::OnPivotMode(bool isOn) {
    // Here off is a choice as well, so both values are passed on.
    m_rte->SetPivot(isOn ? PivotMode::Center : PivotMode::Pivot);
}
void RTCMeshToolUIOperation::OnPivotRotation(bool isOn) {
    m_rte->SetTurning(isOn ? PivotRotation::Global : PivotRotation::Local);
}
void RTCMeshToolUIOperation::OnTool(bool isOn, EditTool tool) {
    if (isOn)
        m_rte->SetTool(tool);
}

// -- What is shown -------------------------------------------------------------------------------------------------------

static void Show(const Ref<Toggle>& toggle, bool isOn) {
    if (toggle)
        toggle->SetOnSilently(isOn);
}

void RTCMeshToolUIOperation::OnModeChanged(MeshMode) {
    // The event's argument is the old mode, so the new one is asked of the tool.
    const MeshMode mode = m_tool->Mode();
    // No toggle stands for Custom. The group must allow none before all are switched off, and in
    // the other modes it demands one again.
    if (m_toggleGroup)
        m_toggleGroup->SetAllowsNone(mode == MeshMode::Custom);
    if (m_toggleGroup && mode == MeshMode::Custom)
        m_toggleGroup->SetAllOff();
    const std::pair<Ref<Toggle>, MeshMode> toggles[] = {{m_objectToggle, MeshMode::Object},
                                                        {m_vetexToggle, MeshMode::Vertex},
                                                        {m_edgeToggle, MeshMode::Edge},
                                                        {m_faceToggle, MeshMode::Face}};
    for (const auto& [toggle, of] : toggles)
        if (of == mode)
            Show(toggle, true);
}

void RTCMeshToolUIOperation::OnPivotModeChanged() {
    Show(m_pivotModeToggle, m_rte->Pivot() == PivotMode::Center);
}
void RTCMeshToolUIOperation::OnPivotRotationChanged() {
    Show(m_pivotRotationToggle, m_rte->Turning() == PivotRotation::Global);
}
void RTCMeshToolUIOperation::OnToolChanged() {
    const EditTool tool = m_rte->Tool();
    // View has no toggle, so the last one stays lit. What is neither Move nor Rotate is shown as
    // Size.
    if (tool != EditTool::View)
        Show(tool == EditTool::Move ? Move : tool == EditTool::Rotate ? Turn : Size, true);
}
