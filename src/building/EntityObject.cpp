/*
 * Remembers two sets of the materials worn by the object's renderers: initmaterials, its own, and
 * startmaterials, what it returns to after a tint. BlueModel and RedModel paint over the renderers
 * that InitBuild collected, and ColorModel puts startmaterials back. InitMaterial must run before
 * the first tint, or there is nothing right to return to.
 */
#include "building/EntityObject.h"

#include "assets/bundles/ResourcesMgr.h"
#include "engine/draw/MeshRenderer.h"
#include "proto/records/ItemData.h"

DESCRIBE(EntityObject, HGObject)

using engine::Material;
using engine::Renderer;

void EntityObject::OnInit() { HGObject::OnInit(); }

void EntityObject::OnClear() {
    HGObject::OnClear();
    ClearMaterial();
}

Shared<ItemData> EntityObject::mitemdata() const { return getdata().As<ItemData>(); }

// -- Its own materials -------------------------------------------------------------------------------------------

engine::WornMaterials EntityObject::Now() const {
    return engine::WornMaterials(ThisNode().GetAllBelow<Renderer>(Inactive::Include));
}

// Both sets start out equal. A later StartSaveMaterial moves only the one that ColorModel returns
// to.
void EntityObject::InitMaterial() {
    initmaterials = Now();
    StartSaveMaterial();
}
// Call it while untinted: it records what is worn now, a tint included.
void EntityObject::StartSaveMaterial() { startmaterials = Now(); }
void EntityObject::ClearMaterial() { initmaterials.PutBack(); }

// -- Tints -------------------------------------------------------------------------------------------------------

Ref<Material> EntityObject::Tint(const char* name) {
    return brask::assetmanager::ResourcesMgr::Load<Material>(std::string("Material/SceneEditor/") +
                                                             name);
}

void EntityObject::Paint(const std::vector<Ref<Renderer>>& renderers,
                         const Ref<Material>& material) {
    for (const auto& renderer : renderers)
        if (renderer)
            renderer->SetAllMaterials(material);
}

// Going from blue straight to red needs no restoring between, since Paint replaces the materials
// and leaves the saved sets alone. Asking for the same tint again returns false, which spares the
// repainting.
bool EntityObject::BeginTint(bool red) {
    if (red ? redmodel : greenmodel)
        return false;
    redmodel = red;
    greenmodel = !red;
    return true;
}

void EntityObject::BlueModel() {
    if (BeginTint(false))
        Paint(mrenders, Tint("buildblue"));
}
void EntityObject::RedModel() {
    if (BeginTint(true))
        Paint(mrenders, Tint("builderror"));
}

void EntityObject::ColorModel(bool getcolor) {
    if (!getcolor && !greenmodel && !redmodel)
        return;
    startmaterials.PutBack();
    greenmodel = redmodel = false;
}

// Hidden parts count too, skinned meshes don't. Three indices make a triangle: submeshes of 36 and
// 6 indices give 42 / 3 = 14.
int EntityObject::GetModelFaceCount() const {
    std::size_t corners = 0;
    for (const auto& renderer : ThisNode().GetAllBelow<engine::MeshRenderer>(Inactive::Include))
        if (auto mesh = renderer->GetMesh())
            for (int part = 0; part < mesh->SubMeshCount(); ++part)
                corners += mesh->Triangles(part).size();
    return int(corners / 3);
}
