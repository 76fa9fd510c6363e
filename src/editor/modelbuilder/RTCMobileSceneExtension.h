// RTCMobileSceneExtension: the panels of the model builder, and which model the modes for points, edges and faces change.
#pragma once

#include "engine/modelling/MeshTool.h"

class CarouselChartView;

class RTCMobileSceneExtension final : public Behaviour {
    DESCRIBED(RTCMobileSceneExtension)
    static inline PerWorld<Ref<RTCMobileSceneExtension>> Instance;

    // The panels; none where the template is missing.
    Ref<Node> m_meshTools, m_headViewTool, m_movehandleTool, m_GameModelView, m_footerToolView,
        m_RTCApplyPlaneView, m_ModelUpdataView, m_CameraPhotoView;

    Ref<engine::EditableMesh> m_currenPbMesh; // that modes change

    // A model was made or placed: it becomes the one that is built at, in the present mode.
    void OnModeChanged(const Ref<engine::EditableMesh>& mesh, bool isCreatPerfab);
    // The first point, edge or face of the mesh is chosen, or the model as a whole.
    std::optional<engine::MeshParts> MeshSelectionFunction(engine::MeshMode mode,
                                                           const Ref<engine::EditableMesh>& mesh,
                                                           bool isCreatPerfab);

    void BuildUpdataSet(bool active); // whether modes and shapes answer
    void CameraHide(bool active);     // whether the bars and marks show, for pictures
    void ShowMarks(bool active);      // arrows, outlines and points at what is chosen
    void OpenVideo();                 // the guide

protected:
    void Created() override;
    void FirstRun() override;

private:
    void Extend();
    Ref<Node> AddWindowTool(const std::string& name);
    void BuildModel();
    void OnModeChanged(engine::MeshMode oldMode);
    void SelectionChanged();
    void SetCanvasGroup(const Ref<Node>& panel, bool active);
    void ShowGuide();

    Ref<engine::MeshTool> m_tool;
    Ref<Node> viewRoot, uiTotal; // for panels, and for the guide
    Ref<CarouselChartView> _chartview;
};
