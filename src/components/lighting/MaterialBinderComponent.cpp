/*
 * Dresses the first mesh below the node in its own material, then tints it, and puts on the photo
 * or catalogue material once that has loaded. own_ keeps what the thing wears by itself, worn_
 * what was last put on. By comparing the mesh with worn_, InitComplete tells its own work from a
 * new cover.
 */
#include "components/lighting/MaterialBinderComponent.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"

DESCRIBE(MaterialBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(MaterialBinderSaveData, ComponentData,
         FIELDS(isPhoneAlbum, texture2dDesc, texture2dIcon, texture2dName, iscolorChange, color))
}

Ref<engine::Renderer> MaterialBinderComponent::Mesh() const {
    return ThisNode().GetBelow<engine::Renderer>(Inactive::Include);
}

void MaterialBinderComponent::InitComplete() {
    auto mesh = Mesh();
    if (!mesh)
        return;
    // The thing has another material since, by a new cover or the editor.
    if (!own_ || mesh->GetMaterial() != worn_)
        own_ = mesh->GetMaterial();
    // Back to the plain material first, so that a tint or texture no longer in the data does not
    // linger.
    mesh->SetMaterial(own_);
    UpdataColor();
    UpdateMAtTexture();
}

void MaterialBinderComponent::UpdateMAtTexture() {
    const std::string name = data->texture2dDesc;
    if (!Mesh() || name.empty())
        return;
    auto wear = [=, this](bool isThere) {
        // The data may have changed during the download: if A was asked for and then B, the late A
        // no longer matches and is dropped.
        auto mesh = isThere && name == data->texture2dDesc ? Mesh() : nullptr;
        if (!mesh)
            return;
        auto assets = ResourceManager::GetInstance();
        // Starts from own_ again, so a photo goes onto the thing's own material and not onto an
        // earlier catalogue one.
        mesh->SetMaterial(own_);
        if (data->isPhoneAlbum) {
            if (auto material = mesh->OwnMaterial()) {
                auto photo = assets->LoadTexture2D(name);
                material->SetTexture("_BaseMap", photo);
                if (material->HasKeyword("_EMISSION"))
                    material->SetTexture("_EmissionMap", photo);
            }
        } else if (auto material = assets->LoadMaterialByBundle(name)) {
            mesh->SetMaterial(material);
            // Its own copy from the start: made later by a change of colour, it would look like a new cover.
            mesh->OwnMaterial();
        }
        // Must come last: the material just put on has no tint yet, and worn_ has to be brought up
        // to date.
        UpdataColor();
    };
    if (data->isPhoneAlbum)
        DownLoadController::GetInstance()->TextureWhenThere(name, {this, [=] { wear(true); }},
                                                            DownType::Mapping);
    else
        DownLoadController::GetInstance()->Download(name, Callback<bool>{this, wear},
                                                    DownType::Material, true);
}

void MaterialBinderComponent::UpdataColor() {
    auto mesh = Mesh();
    auto material = mesh && data->iscolorChange ? mesh->OwnMaterial() : nullptr;
    // Read after OwnMaterial, which may give the mesh a copy. Read earlier, worn_ would differ
    // from the mesh and the next InitComplete would take the copy for a new cover. It is noted
    // without a tint, too.
    worn_ = mesh ? mesh->GetMaterial() : nullptr;
    if (!material)
        return;
    material->SetColour("_BaseColor", data->color);
    if (material->HasKeyword("_EMISSION"))
        material->SetColour("_EmissionColor", data->color);
}
