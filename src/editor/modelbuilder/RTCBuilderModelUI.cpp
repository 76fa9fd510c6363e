/*
 * Brings new models into the builder by three ways that meet in Join. A shape goes there straight
 * from the mesh tool, while a downloaded thing and a copy first pass through ResetPosition, which
 * dresses and places them and records a step. A download is merged into one mesh by AsOne before
 * that. The bar also switches between shapes and things, and shows a hint while no model is
 * active.
 */
#include "editor/modelbuilder/RTCBuilderModelUI.h"

#include "assets/download/Fetch.h"
#include "editor/modelbuilder/JoinMeshes.h"
#include "editor/modelbuilder/ModelScrollView.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "editor/modelbuilder/RTCServices.h"
#include "editor/modelbuilder/SplitByColour.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/modelling/MeshTool.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ThemeValues.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UILoading.h"

#include <algorithm>

DESCRIBE(RTCBuilderModelUI, Behaviour, FIELDS(modelScrollView, Shapes, Things, Hint),
         METHODS(CreateShapeModel, ShowOthers))

using engine::EditableMesh, engine::Editor, engine::MeshRenderer;

void RTCBuilderModelUI::Created() { m_canvasGroup = ThisNode().GetOrAdd<engine::CanvasGroup>(); }

// A test builder doesn't fetch the list of things here, but ShowOthers still asks for it once the
// things are shown without an item.
void RTCBuilderModelUI::FirstRun() {
    auto builder = *IRTCStartMono::Inst;
    builder->SetRTCBuilderModel(this);
    if (!builder->isTest())
        AskForThings();
}

void RTCBuilderModelUI::LateFrame() {
    // Models that were undone or joined stay among the children, switched off, so the test is for
    // active ones and not for an empty list. With no children at all none_of is true as well, and
    // the hint shows.
    const auto& models = (*RTCBuilderModelCreaat::Instance)->m_parent->Children();
    Hint->SetActive(std::ranges::none_of(models, &Node::IsActive));
}

void RTCBuilderModelUI::AskForThings() {
    RTCBuildProProxy::GetModelDataList(
        {this, [this](const auto& models) { modelScrollView->OnClick(models); }});
}

void RTCBuilderModelUI::ShowOthers() {
    // Shapes is flipped first and Things then gets the opposite of the new state, so the two can't
    // both be switched on.
    Shapes->SetActive(!Shapes->IsSwitchedOn());
    Things->SetActive(!Shapes->IsSwitchedOn());
    if (Things->IsSwitchedOn() && !Things->GetBelow<ModelItem>())
        AskForThings(); // they didn't come the first time
}

// -- Shapes --------------------------------------------------------------------------------------------------------------

// Everything in the builder has the surface that is stored with models.
static void Dress(const Ref<MeshRenderer>& renderer) {
    for (const auto& material : renderer->OwnMaterials())
        if (material)
            material->SetShader(engine::Shader::Find("stylised"));
}

// As on the pictures of the shapes, by their numbers.
static constexpr const char* colours[] = {"accent",  "success", "mood_lilac", "accent",  "success",
                                          "accent",  "diamond", "mood_lilac", "diamond", "accent",
                                          "warning", "warning", "mood_lilac"};

// The number is both the engine's kind and the index into colours, so it must lie within 0 to 12.
// Kind 2, for example, gets "mood_lilac". A new kind needs its own entry there.
void RTCBuilderModelUI::CreateShapeModel(int kind) {
    auto model = engine::MeshTool::Inst()->CreateShape(engine::ShapeKind(kind));
    auto renderer = model->Get<MeshRenderer>();
    Dress(renderer);
    renderer->GetMaterial()->SetColour("_BaseColor", engine::Fill(colours[kind]).top);
    Join(model, "");
}

// The last step for each new model. GetOrAdd is used because the node may already have the
// component, as a copy can. Without a scene extension the model still joins the others, but isn't
// announced as chosen.
void RTCBuilderModelUI::Join(const Ref<EditableMesh>& model, const std::string& url) {
    Ref<Node> node = &model->ThisNode();
    node->GetOrAdd<RTCModelMeshIntersect>()->pathModelURL = url;
    auto models = *IRTCBuilderModelCreaat::Inst;
    models->NewGuid(*node);
    models->SetParent(node);
    if (auto view = *RTCMobileSceneExtension::Instance)
        view->OnModeChanged(model, true);
}

// -- Ready-made things, and copies ------------------------------------------------------------------------------------------

// A thing may have parts; a model is one mesh.
static Ref<Node> AsOne(const Ref<Node>& thing) {
    // Uses up the thing: its meshes and materials are gathered first, as its renderers are gone
    // after DestroyNow. The result is null if there was no mesh or it has no points.
    std::vector<Ref<engine::Material>> materials;
    auto mesh = JoinMeshes(thing->GetAllBelow<MeshRenderer>(), materials);
    DestroyNow(thing);
    if (!mesh || mesh->Points().empty())
        return {};
    // Comes before the new node receives the materials and the mesh, so that both are handed over
    // as they stand after the split.
    SplitByColour(*mesh, materials);
    auto model = Create<Node>("thing");
    model->Add<MeshRenderer>()->SetMaterials(materials);
    model->Add<EditableMesh>()->Own(mesh);
    return model;
}

void RTCBuilderModelUI::CreateTemplateModel(const std::string& url) {
    UILoading::Instance()->Show();
    // The answer may come after the bar has gone, hence the test of self. The loading cover is
    // taken away before that test, or it would stay on the screen.
    auto came = [url, self = Ref<RTCBuilderModelUI>(this)](const Ref<Node>& thing) {
        UILoading::Instance()->Hide();
        if (!self)
            return Destroy(thing);
        auto model = thing ? AsOne(thing) : thing;
        if (model)
            self->ResetPosition(model, url);
        else
            Toast("加载失败");
    };
    FetchCopy(url, DownType::SceneDef, Callback<Ref<Node>>(came));
}

// The copy passes on the source's bundle, so a copy of a copy still names it. It is put at the
// view's placement point, not beside its source.
void RTCBuilderModelUI::CopyMode(const Ref<RTCModelMeshIntersect>& model) {
    ResetPosition(model->ThisNode().Copy(), model->pathModelURL);
}

void RTCBuilderModelUI::ResetPosition(const Ref<Node>& model, const std::string& url) {
    auto renderer = model->Get<MeshRenderer>();
    Dress(renderer);
    if (auto view = Node::FindBehaviour<engine::SceneView>()) {
        const Vector3 place = view->PlacementPoint();
        model->SetPosition(place);
        // Measured after the first move, so the box is the one at the new place. With place.y 2
        // and box.low.y 1.5 the model goes up by 0.5, and its underside rests at 2 wherever its
        // own origin lies.
        const engine::Box box = renderer->Bounds();
        model->SetPosition(place + Vector3::Up * (place.y - box.low.y));
    }
    auto editor = Editor::Inst();
    editor->SetTool(engine::EditTool::Move);
    // Undoing switches the model off and keeps the node, so that redoing can bring back the same
    // one.
    editor->steps.Add({[=] { model->SetActive(false); }, [=] { model->SetActive(true); }});
    Join(model->GetOrAdd<EditableMesh>(), url);
}
