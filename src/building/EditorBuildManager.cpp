/*
 * Keeps at most one object open for editing, in curbuild. A click comes in as the
 * RayClickDownHGObject event and goes to SetGizm, which closes what was open before it decides
 * whether to open the clicked object. Closing places the object and clears the editor's tool.
 * BuildToBottom events are passed on to the open object, if there is one.
 */
#include "building/EditorBuildManager.h"

#include "assets/bundles/ResourcesMgr.h"
#include "building/BuildObject.h"
#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "editor/tools/ToolMain.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Material.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"

DESCRIBE(EditorBuildManager, ManagerBase)

void EditorBuildManager::OnInit() {
    ManagerBase::OnInit();
    openeditor = false;
}

void EditorBuildManager::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::RayClickDownHGObject, &EditorBuildManager::OnRayClickDownHGObject);
    change(MoxEventType::BuildToBottom, &EditorBuildManager::OnBuildToBottom);
}
void EditorBuildManager::OnClear() {
    ManagerBase::OnClear();
    ClearGizm();
}

void EditorBuildManager::OnRayClickDownHGObject(const Ref<HGObject>& object) {
    SetGizm(object.As<BuildObject>());
}

void EditorBuildManager::OnBuildToBottom(const Ref<BuildObject>& build) {
    if (curbuild)
        curbuild->OnBuildToBottom(build);
}

void EditorBuildManager::SetGizm(const Ref<BuildObject>& build) {
    // Must be worked out before ClearGizm, which empties curbuild; later, a second click on the
    // open object would look like a first one and open it again.
    bool isOpen = build && build == curbuild;
    ClearGizm();
    if (!build || isOpen || isClosed)
        return;
    // An object without data or element counts as not editable, unless it is fresh from the
    // catalogue.
    auto entry = build->mbuildata ? build->mbuildata->elementData : nullptr;
    if (!build->isnewcreate && !(entry && entry->caneditor(ugceditor)))
        return;
    curbuild = build;
    curgobj = &build->ThisNode();
    build->GetEditor();
    openeditor = true;
}

void EditorBuildManager::ClearGizm() {
    // curbuild is emptied first, so a nested call during PlaceBuild finds nothing to close and
    // returns.
    auto closed = std::exchange(curbuild, nullptr);
    if (!closed)
        return;
    closed->PlaceBuild();
    if (auto tools = ToolMain::Instance())
        tools->ClearTool();
    if (auto player = OwnPlayer())
        player->SetPlayerRot(true);
}

void EditorBuildManager::OnChangeBuildObject() {
    if (curgobj)
        curbuild = curgobj->Get<BuildObject>();
}

Ref<engine::Material> EditorBuildManager::GetBuildMaterial() {
    return brask::assetmanager::ResourcesMgr::Load<engine::Material>(
        "Material/SceneEditor/buildmesh");
}

static Ref<engine::Mesh> Cube() {
    auto mesh = Create<engine::Mesh>("cell");
    std::vector<Vector3> corners;
    // The bits of i choose the side on x, y and z: corner 5 is 4 + 1, so (0.5, -0.5, 0.5).
    for (int i = 0; i < 8; ++i)
        corners.push_back(
            Vector3(i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f));
    mesh->SetPoints(corners);
    mesh->SetTriangles(0, {0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 4, 2, 2, 4, 6,
                           1, 3, 5, 3, 7, 5, 2, 6, 3, 3, 6, 7, 0, 1, 4, 1, 5, 4});
    mesh->ComputeNormals();
    return mesh;
}

Ref<Node> EditorBuildManager::MakeBox(const std::string& name, const Ref<Node>& parent) {
    // One mesh per world serves each box, so changing it through one box changes the others.
    static PerWorld<Ref<engine::Mesh>> cube;
    if (!*cube)
        *cube = Cube();
    auto box = Create<Node>(name, parent);
    auto shown = box->Add<engine::MeshRenderer>();
    shown->SetMesh(*cube);
    shown->SetMaterials({GetBuildMaterial()});
    return box;
}
