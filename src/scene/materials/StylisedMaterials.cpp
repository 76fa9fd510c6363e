/*
 * Turns the stored JSON text of a model's surfaces into engine materials and puts them on its
 * renderers. Show parses the text, then looks in `known`, a table kept for each world, and makes
 * only what is missing there. The key is the whole text, so things with equal texts and equal
 * materials of their own get the same results. LetGo and Clear go through that table to release
 * them.
 */
#include "scene/materials/StylisedMaterials.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/AssetUse.h"
#include "engine/draw/Renderer.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "scene/materials/SaveMaterialData.h"

using engine::Material;
using MoxSaveMaterial::SaveMaterialData;

static void AddPicture(const Ref<Material>& material, const char* value, const std::string& name) {
    if (name.empty())
        return;
    // `name` is copied, as the picture may come after this call has returned. Of `value` only the
    // pointer is copied, which holds because the callers pass literals.
    auto show = [=] {
        if (auto picture = ResourceManager::GetInstance()->LoadTexture2D(name))
            material->SetTexture(value, picture);
    };
    DownLoadController::GetInstance()->TextureWhenThere(name, {material, show}, DownType::Mapping);
}

List<Shared<SaveMaterialData>> StylisedMaterials::Records(const std::string& shard) {
    List<Shared<SaveMaterialData>> records;
    auto json = shard.empty() ? Json() : Json::Parse(shard);
    if (!json)
        Log::Warning("the surfaces of a model are no JSON: " + json.error());
    else
        for (const Json& one : json->Items()) {
            auto record = engine::FromJson<SaveMaterialData>(one);
            records.push_back(record ? record
                                     : Create<SaveMaterialData>()); // the others keep their places
        }
    return records;
}

// Made from these records, for each renderer: by the material that it has by itself.
using Made = std::vector<Map<Ref<Material>, Ref<Material>>>;
static PerWorld<std::map<std::string, Made>> known;

// Works on a copy, so the renderer's own material stays as it was. An empty slot starts from
// "stylised".
static Ref<Material> Make(const Shared<SaveMaterialData>& record, const Ref<Material>& own) {
    auto material = own ? own->Copy() : Create<Material>("stylised");
    RTCAdvanceComponent::Apply(record, *material);
    if (const auto& pictures = record->textureMaps) {
        AddPicture(material, "_BaseMap", pictures->_BaseMap);
        AddPicture(material, "_BumpMap", pictures->_BumpMap);
        AddPicture(material, "_EmissionMap", pictures->_EmissionMap);
    }
    return material;
}

void StylisedMaterials::Show(const std::string& shard,
                             const std::vector<Ref<engine::Renderer>>& renderers) {
    auto records = Records(shard);
    Made& made = (*known)[shard];
    // Equal texts give equally many records, so this makes room at the first call and changes
    // nothing later.
    made.resize(records.size());
    // With 3 records and 5 renderers the last two keep their materials.
    for (std::size_t i = 0; i < std::min(records.size(), renderers.size()); ++i) {
        auto materials = renderers[i]->Materials();
        for (auto& material : materials) {
            // A first meeting adds an empty entry, which Make fills. Each slot of renderer i gets
            // its values from record i.
            auto& shown = made[i][material];
            if (!shown)
                shown = Make(records[i], material);
            material = shown;
        }
        renderers[i]->SetMaterials(materials);
    }
}

static void LetGoOfAll(const Made& made) {
    for (const auto& surfaces : made)
        for (const auto& [own, material] : surfaces)
            if (material)
                engine::LetGoOf(material);
}

void StylisedMaterials::LetGo(const std::string& shard) {
    if (auto made = known->find(shard); made != known->end())
        LetGoOfAll(made->second);
}

void StylisedMaterials::Clear() {
    // Released before the table is emptied, since nothing else here knows these materials.
    for (const auto& [shard, made] : *known)
        LetGoOfAll(made);
    known->clear();
}
