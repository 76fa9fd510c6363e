/*
 * Loads the builder's panels and keeps the mesh tool, the selection and the handles on the same
 * mesh. FirstRun fetches the tool, which Extend needs: it adds the panels, connects the tool in
 * BuildModel and may show the guide. A change of mode goes through OnModeChanged, which settles
 * m_currenPbMesh, to MeshSelectionFunction, which chooses a first part or the whole model.
 * RTCFooterToolUI writes m_currenPbMesh too, when a model is chosen.
 */
#include "editor/modelbuilder/RTCMobileSceneExtension.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCMeshToolUIOperation.h"
#include "editor/modelbuilder/RTCServices.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/ui/CanvasGroup.h"
#include "tasks/carousel/CarouselChartView.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(RTCMobileSceneExtension, Behaviour, FIELDS(viewRoot, uiTotal))

using engine::EditableMesh, engine::Editor, engine::MeshMode, engine::MeshParts;

void RTCMobileSceneExtension::Created() { *Instance = this; }

void RTCMobileSceneExtension::FirstRun() {
    m_tool = engine::MeshTool::Inst();
    Extend();
}

// -- Panels --------------------------------------------------------------------------------------------------------------

void RTCMobileSceneExtension::Extend() {
    m_meshTools = AddWindowTool("MeshTool");
    m_headViewTool = AddWindowTool("HeadViewTool");
    m_movehandleTool = AddWindowTool("MoveHandle");
    m_GameModelView = AddWindowTool("modelView");
    m_footerToolView = AddWindowTool("FooterTool");
    m_RTCApplyPlaneView = AddWindowTool("ApplyPlaneView");
    m_ModelUpdataView = AddWindowTool("ModelUpdata");
    m_CameraPhotoView = AddWindowTool("CameraPhoto");
    BuildModel();
    constexpr int seen = 1;
    // The guide opens by itself until it has been closed once, which stores 1 under this key.
    if (GameTool::GetInt("Carousel") != seen)
        ShowGuide();
}

// The result is empty if the panel can't be loaded, so whoever uses the panels checks them first.
Ref<Node> RTCMobileSceneExtension::AddWindowTool(const std::string& name) {
    auto panel = ConstantUtils::LoadResouces<Node>("UI/RTCBuildProView/bar/" + name, viewRoot);
    if (panel)
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(panel);
    return panel;
}

void RTCMobileSceneExtension::SetCanvasGroup(const Ref<Node>& panel, bool active) {
    if (panel)
        ConstantUtils::SetCanvasGroup(panel, active, active ? 1 : 0, 0);
}

// Only the modes and the shapes are switched. The bar at the top stays usable, so one can still
// undo or leave while a model is to be chosen.
void RTCMobileSceneExtension::BuildUpdataSet(bool active) {
    auto set = [active](const Ref<engine::CanvasGroup>& panel) {
        panel->SetInteractable(active);
        panel->SetAlpha(active ? 1 : 0.4f); // so that everybody sees that it doesn't answer
    };
    if (auto modes = m_meshTools ? m_meshTools->Get<RTCMeshToolUIOperation>() : nullptr)
        set(modes->thisSelfCanvas());
    if (auto shapes = m_GameModelView ? m_GameModelView->Get<RTCBuilderModelUI>() : nullptr)
        set(shapes->thisSelfCanvas());
}

// False clears the view for a picture, true brings everything back.
void RTCMobileSceneExtension::CameraHide(bool active) {
    for (const auto& panel : {m_meshTools, m_headViewTool, m_GameModelView})
        SetCanvasGroup(panel, active);
    ShowMarks(active);
}

void RTCMobileSceneExtension::ShowMarks(bool active) {
    if (auto view = Node::FindBehaviour<engine::SceneView>(); view && view->handles)
        view->handles->ThisNode().SetActive(active);
    // This also stops taps from choosing models, since `taken` in BuildModel looks at whether this
    // node is active.
    m_tool->ThisNode().SetActive(active);
    // Outlines come back only for whole models; in the other modes OnModeChanged has switched them
    // off.
    Editor::Inst()->SetOutlined(active && m_tool->Mode() == MeshMode::Object);
}

// -- The guide -------------------------------------------------------------------------------------------------------------

void RTCMobileSceneExtension::OpenVideo() { ShowGuide(); }

void RTCMobileSceneExtension::ShowGuide() {
    const auto* row = CfgManager::Instance().dic_vantor_guide_scene.Get("RTCGuide123456");
    // A guide that is already open isn't loaded a second time.
    if (!row || _chartview)
        return;
    _chartview =
        ConstantUtils::LoadResouces<CarouselChartView>("UI/CarouselChart/CarouselChart", uiTotal);
    if (!_chartview)
        return;
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        &_chartview->ThisNode());
    _chartview->SetData((*row)->guide_content, (*row)->guide_type);
    _chartview->SetAct({this, [this] {
                            GameTool::SetInt("Carousel", 1);
                            // The field is emptied as the view is destroyed, so that OpenVideo can
                            // show the guide again.
                            Destroy(&std::exchange(_chartview, nullptr)->ThisNode());
                        }});
    uiTotal->SetLastSibling();
}

// -- Which mesh is changed ---------------------------------------------------------------------------------------------------

void RTCMobileSceneExtension::BuildModel() {
    using This = RTCMobileSceneExtension;
    // The cast picks one of the two methods named OnModeChanged.
    m_tool->modeChanged.Add({this, static_cast<void (This::*)(MeshMode)>(&This::OnModeChanged)});
    m_tool->selectionChanged.Add({this, &This::SelectionChanged});
    auto view = Node::FindBehaviour<engine::SceneView>();
    // True keeps the tap from the models: an inactive tool takes every tap, an active one decides
    // by TapAt, and without a tool none is taken.
    view->taken = [tool = m_tool](Vector2 pixel) { // nothing is chosen while a picture is taken
        return tool && (!tool->ThisNode().IsActive() || tool->TapAt(pixel));
    };
}

static Ref<EditableMesh> ChosenMesh() {
    auto chosen = Editor::Inst()->Active();
    return chosen ? chosen->Get<EditableMesh>() : Ref<EditableMesh>();
}

void RTCMobileSceneExtension::OnModeChanged(MeshMode) {
    const MeshMode mode = m_tool->Mode();
    // Parts are pulled at by the same handles as models.
    if (auto view = Node::FindBehaviour<engine::SceneView>(); view && view->handles)
        view->handles->SetTarget(mode == MeshMode::Object ? nullptr : &*m_tool);
    Editor::Inst()->SetOutlined(mode == MeshMode::Object);
    if (mode == MeshMode::Object) {
        // Back among whole models, the chosen one counts, or else the one whose parts were edited.
        // In the other modes m_currenPbMesh stays as it was, and its parts are offered.
        auto chosen = ChosenMesh();
        m_currenPbMesh = chosen ? chosen : m_tool->Whole();
    }
    MeshSelectionFunction(mode, m_currenPbMesh, true);
}

// The mesh must exist: MeshSelectionFunction puts up with none, but the selection at the end
// doesn't.
void RTCMobileSceneExtension::OnModeChanged(const Ref<EditableMesh>& mesh, bool isCreatPerfab) {
    m_currenPbMesh = mesh;
    MeshSelectionFunction(m_tool->Mode(), mesh, isCreatPerfab);
    Editor::Inst()->Select(&mesh->ThisNode()); // it stays chosen when the modes for its parts end
}

void RTCMobileSceneExtension::SelectionChanged() { m_currenPbMesh = m_tool->Whole(); }

std::optional<MeshParts> RTCMobileSceneExtension::MeshSelectionFunction(
    MeshMode mode, const Ref<EditableMesh>& mesh, bool isCreatPerfab) {
    // Nothing is returned, and the tool is left alone, if there is no mesh or it was deleted,
    // which only switches it off.
    if (!mesh || !mesh->ThisNode().IsActive())
        return {};
    m_tool->SetWhole(mesh);
    auto footer = *IRTCFooterToolUI::Inst;
    MeshParts parts;
    switch (mode) {
    case MeshMode::Object:
        // Joining ends before the model is selected below, because ending it clears the selection.
        if (footer && isCreatPerfab && footer->isCombine())
            footer->CombineFunchtion();
        if (footer)
            footer->Show();
        Editor::Inst()->Select(&mesh->ThisNode());
        break;
    case MeshMode::Vertex: parts.vertices = {0}; break;
    // The first edge is taken from the mesh itself, which must have at least one.
    case MeshMode::Edge: parts.edges = {mesh->Edges().at(0)}; break;
    case MeshMode::Face: parts.faces = {0}; break;
    case MeshMode::Custom: break;
    }
    // Parts are set for points, edges and faces only, so the bar for whole models goes in these
    // modes, while Custom leaves it as it is.
    if (footer && !parts.IsEmpty())
        footer->Hide();
    m_tool->SetParts(parts);
    return parts;
}
