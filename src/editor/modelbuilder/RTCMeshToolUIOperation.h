// RTCMeshToolUIOperation: the bars with what is changed (models, points, edges, faces), what the handles do, and how they
// stand.
#pragma once

#include "engine/editing/Editor.h"
#include "engine/modelling/MeshTool.h"

namespace engine {
class CanvasGroup;
class Toggle;
class ToggleGroup;
} // namespace engine

class RTCMeshToolUIOperation final : public Behaviour {
    DESCRIBED(RTCMeshToolUIOperation)

    Ref<engine::CanvasGroup> thisSelfCanvas() const { return m_canvasGroup; }

protected:
    void Created() override;
    void FirstRun() override;

private:
    void OnObject(bool isOn) { SetMode(isOn, engine::MeshMode::Object); }
    void OnVertex(bool isOn) { SetMode(isOn, engine::MeshMode::Vertex); }
    void OnEdge(bool isOn) { SetMode(isOn, engine::MeshMode::Edge); }
    void OnFace(bool isOn) { SetMode(isOn, engine::MeshMode::Face); }
    void SetMode(bool isOn, engine::MeshMode mode);
    void OnPivotMode(bool isOn);
    void OnPivotRotation(bool isOn);
    void OnTool(bool isOn, engine::EditTool tool);

    void OnModeChanged(engine::MeshMode oldMode);
    void OnPivotModeChanged();
    void OnPivotRotationChanged();
    void OnToolChanged();

    // Any of them may be missing.
    Ref<engine::Toggle> m_objectToggle, m_vetexToggle, m_edgeToggle, m_faceToggle,
        m_pivotModeToggle, m_pivotRotationToggle;
    Ref<engine::Toggle> Move, Turn, Size;
    Ref<engine::ToggleGroup> m_toggleGroup; // of the first four
    Ref<engine::CanvasGroup> m_canvasGroup;
    Ref<engine::MeshTool> m_tool;
    Ref<engine::Editor> m_rte;
};
