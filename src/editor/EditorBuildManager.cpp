/*
 * Keeps the one object that is chosen for editing. A click event reaches SetGizm(), which lets go
 * of the old choice through ClearGizm() before it takes a new one; clearing the manager lets go
 * too.
 */
#include "editor/EditorBuildManager.h"

#include "assets/bundles/ResourcesMgr.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/tools/ToolMain.h"
#include "engine/gfx/Material.h"
#include "home/manager/BuildObject.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"

DESCRIBE(EditorBuildManager, ManagerBase)

void EditorBuildManager::OnInit() {
    ManagerBase::OnInit();
    openeditor = false;
}

void EditorBuildManager::OnRegEvent() {
    ManagerBase::OnRegEvent();
    Watcher::On<Ref<HGObject>>(MoxEventType::RayClickDownHGObject,
                               {this, &EditorBuildManager::OnRayClickDownHGObject});
}
void EditorBuildManager::OnDisRegEvent() {
    ManagerBase::OnDisRegEvent();
    // Has to name the same event, argument type and method as OnRegEvent().
    Watcher::Off<Ref<HGObject>>(MoxEventType::RayClickDownHGObject,
                                {this, &EditorBuildManager::OnRayClickDownHGObject});
}
void EditorBuildManager::OnClear() {
    ManagerBase::OnClear();
    ClearGizm();
}

void EditorBuildManager::OnRayClickDownHGObject(const Ref<HGObject>& object) {
    // An object that is no BuildObject becomes none here, which just drops the choice.
    SetGizm(object.As<BuildObject>());
}

void EditorBuildManager::SetGizm(const Ref<BuildObject>& build) {
    // Read before ClearGizm() empties curbuild. Tapping A chooses it, tapping A again only lets
    // go, and tapping B switches over.
    bool isOpen = build && build == curbuild;
    ClearGizm();
    if (!build || isOpen)
        return;
    auto entry = build->mbuildata ? build->mbuildata->elementData : nullptr;
    // A newly created object needs no entry; others need one that allows editing.
    if (!build->isnewcreate && !(entry && entry->caneditor(ugceditor)))
        return;
    curbuild = build;
    curgobj = &build->ThisNode();
    build->GetEditor();
    openeditor = true;
}

void EditorBuildManager::ClearGizm() {
    // curbuild is emptied before the calls below, so a nested ClearGizm() returns at once.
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
