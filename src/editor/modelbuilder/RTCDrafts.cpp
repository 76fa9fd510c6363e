// What the model builder keeps on the server of an unfinished work.
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/modelbuilder/ModelDratfDataS.h"
#include "editor/modelbuilder/ModelSaving.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCHeadToolUI.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "engine/draw/Bounds.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/SceneView.h"
#include "engine/gfx/TextureImage.h"
#include "engine/modelling/EditableMesh.h"
#include "engine/web/WebForm.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "ui/stack/UILoading.h"

using engine::Mesh, engine::MeshRenderer;
using SharedCall::Form;

// -- Writing and reading ---------------------------------------------------------------------------------------------------

static Shared<ModelDratfSegment> ToSegment(const MeshRenderer& renderer) {
    // Holds one model with its place, mesh and surfaces. The triangles are kept as one list per
    // submesh, in order, which is what ToMesh relies on to rebuild them.
    auto segment = Create<ModelDratfSegment>();
    const Node& node = renderer.ThisNode();
    const Mesh& mesh = *renderer.GetMesh();
    segment->position = node.Position();
    segment->rotate = node.Rotation();
    segment->localscale = node.LocalScale();
    segment->vertices.assign(mesh.Points().begin(), mesh.Points().end());
    segment->uvs.assign(mesh.Uvs().begin(), mesh.Uvs().end());
    segment->normals.assign(mesh.Normals().begin(), mesh.Normals().end());
    segment->subMeshCount = mesh.SubMeshCount();
    segment->matShader = RTCAdvanceComponent::ShaderMat(renderer.Materials());
    for (int i = 0; i < mesh.SubMeshCount(); ++i) {
        const auto& corners = mesh.Triangles(i);
        segment->triangles.emplace_back().assign(corners.begin(), corners.end());
    }
    return segment;
}

// What was deleted or joined into another model is still there, switched off.
std::string RTCBuilderModelCreaat::SaveModelData(const Ref<Node>& parent) {
    // Looks at direct children only. The text isn't packed yet: both callers pass it through
    // ModelDratfDataS::Pack before it is sent, kept or compared.
    auto draft = Create<ModelDratfDataS>();
    for (const Node* child : parent->Children())
        if (auto renderer = child->Get<MeshRenderer>(); renderer && child->IsActive())
            draft->modelDratfSegments.push_back(ToSegment(*renderer));
    return draft->Write();
}

static Ref<Mesh> ToMesh(const ModelDratfSegment& segment) {
    auto mesh = Create<Mesh>();
    mesh->SetPoints({segment.vertices.begin(), segment.vertices.end()});
    mesh->SetUvs({segment.uvs.begin(), segment.uvs.end()});
    mesh->SetNormals({segment.normals.begin(), segment.normals.end()});
    // The present count is the index of the next submesh, so the lists are appended in turn: the
    // first becomes 0, the second 1. The number of lists decides here, not the stored
    // subMeshCount.
    for (const auto& corners : segment.triangles)
        mesh->SetTriangles(mesh->SubMeshCount(), {corners.begin(), corners.end()});
    return mesh;
}

void RTCBuilderModelCreaat::ResolveModelDratfData(const Ref<Node>& parent,
                                                  const Shared<ModelDratfDataS>& draft) {
    // Adds to what the parent already holds and clears nothing.
    for (const auto& segment : draft->modelDratfSegments) {
        auto mesh = segment ? ToMesh(*segment) : Ref<Mesh>();
        // A damaged model is logged and left out, and the rest of the draft still loads. An empty
        // segment gives a null mesh, so that is tested before the mesh is asked for anything.
        if (!mesh || mesh->Points().empty() || !mesh->Mistake().empty()) {
            Log::Error("a model of the draft is damaged: " + (mesh ? mesh->Mistake() : "none"));
            continue;
        }
        auto model = Create<Node>("model");
        model->SetPosition(segment->position);
        model->SetRotation(segment->rotate);
        model->SetLocalScale(segment->localscale);
        auto renderer = model->Add<MeshRenderer>();
        const auto materials = RTCAdvanceComponent::DataToMat(segment->matShader);
        Dress(*renderer, {materials.begin(), materials.end()});
        model->SetParent(parent);
        // The bundle that a model came from isn't written in a segment, so no pathModelURL is set
        // here.
        model->Add<RTCModelMeshIntersect>();
        model->Add<engine::EditableMesh>()->Own(mesh);
    }
}

// -- Saving it ---------------------------------------------------------------------------------------------------------------

static Form WholeDraft(const Ref<Node>& models) {
    // The icon is missing here on purpose: Store adds it once the picture has been uploaded.
    Form form{{"element_sub_type_id", 0},
              {"element_third_type_id", 0},
              {"element_name", Translated("草稿")},
              {"element_prefab", ""},
              {"element_shard", ""},
              {"element_prefab_json",
               ModelDratfDataS::Pack((*RTCBuilderModelCreaat::Instance)->SaveModelData(models))},
              {"is_sell", -1}};
    // Others may have placed what is published: it stays as it is until it is published anew.
    if (*RTCEditorMono::element_id != ModelSaving::PublishedId())
        form["element_id"] = *RTCEditorMono::element_id;
    return form;
}

// The second request of a save. The form is a copy, so the caller's draft stays without the icon.
static void Store(Form form, const Json& stored, const Callback<std::string>& done) {
    form["element_icon"] = stored["icon"].AsText();
    ModelSaving::Save(form, done);
}

// Uploads the picture first, because the draft has to name where it was stored. Whatever fails
// here, the user is told and done gets an empty id.
static void Send(const Form& draft, const std::string& icon, const Callback<std::string>& done) {
    auto refused = [=](const Json& refusal) {
        ModelSaving::SayWhy(refusal);
        done("");
    };
    // Photograph gives "" when it fails. That ends as a refusal with an empty reply, and nothing
    // is sent.
    if (icon.empty())
        return refused(Json::Object());
    engine::WebForm files;
    files.Add("token", MainAccountData::Instance()->token)
        .AddFile("icon", icon, "text.png", "image/png");
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadElement, files,
        [=](const Json& reply) { Store(draft, reply["upload_info"], done); }, refused);
}

// The whole model as it is seen just now, without the table: cut out like the world's own goods.
static std::string Photograph(const Ref<Node>& models, const engine::Camera& view) {
    constexpr int side = 512;
    // The camera has to see a ball round the whole box, whose radius is half the diagonal. The
    // ball just touches the edges of the view at radius / sin(half the angle): radius 1 and 60
    // degrees give 1 / 0.5 = 2.
    const engine::Box all = engine::BoundsOf(*models);
    const float radius = all.Size().Length() / 2,
                distance = radius / std::sin(view.fieldOfView / 2 * engine::DegreesToRadians);
    auto node = Create<Node>("Photographer");
    node->SetRotation(view.ThisNode().Rotation());
    // Backs away along its own line of sight, so the picture keeps the direction of the user's
    // view with the models in the middle.
    node->SetPosition(all.Centre() - node->Forward() * distance);
    auto camera = node->Add<engine::Camera>();
    // Halfway between the camera and the ball: with distance 2 and radius 1 this is 0.5, so
    // nothing of the models is cut off.
    camera->nearest = (distance - radius) / 2;
    // 2048 pixels a side, brought down to 512 below, so 4 by 4 rendered pixels go into each final
    // one.
    camera->target = Create<engine::RenderTexture>(4 * side, 4 * side); // for smooth edges
    camera->fieldOfView = view.fieldOfView;
    camera->layers = view.layers;
    camera->clear = engine::CameraClear::Colour;
    camera->colour = {1, 1, 1, 0}; // edges have some of it
    camera->hasEffects = false;
    auto show = [table = Node::FindInWorld("RTCEditor/Table")](bool isShown) {
        if (table)
            for (const auto& renderer : table->GetAllBelow<engine::Renderer>())
                renderer->SetEnabled(isShown);
    };
    // The table is hidden just for this one Render call and is back before the method goes on.
    show(false);
    camera->Render();
    show(true);
    // The pixels must be read before the target is destroyed. The target is destroyed by itself,
    // apart from the camera's node.
    auto photo = engine::ReadImage(*camera->target).Scaled(side, side).ToPng();
    engine::DestroyNow(camera->target);
    engine::DestroyNow(node);
    if (!photo)
        Log::Error(photo.error());
    return photo.value_or("");
}

// The screen is covered until the end, so that nothing is saved twice.
void RTCHeadToolUI::SaveDraft(const Callback<bool>& callback) {
    // With nothing to save the callback gets false at once, before the screen is covered.
    auto models = Node::FindInWorld("Model_Parent");
    if (!models || !models->GetBelow<MeshRenderer>())
        return callback(false);
    UILoading::Instance()->Show();
    // Written before any request goes out. OnSaved later receives this same text, so the builder
    // remembers what was really sent and not what the models have become since.
    const Form draft = WholeDraft(models);
    Callback<std::string> done = [=, builder = *IRTCStartMono::Inst](const std::string& id) {
        UILoading::Instance()->Hide();
        if (!id.empty() && builder) // the builder may have closed, or opened another work
            builder->OnSaved(id, draft.at("element_prefab_json"));
        callback(!id.empty());
    };
    auto panels = *RTCMobileSceneExtension::Instance;
    // The marks are hidden just for the picture, which is finished when Photograph returns.
    panels->ShowMarks(false);
    const std::string icon = Photograph(models, *Node::FindBehaviour<engine::SceneView>()->camera);
    panels->ShowMarks(true);
    Send(draft, icon, done);
}
