#include "scene/materials/StylisedMaterials.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "engine/gfx/Material.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "scene/materials/SaveMaterialData.h"

using engine::Material;
using MoxSaveMaterial::SaveMaterialData;

static void AddPicture(const Ref<Material>& material, const char* value, const std::string& name) {
    if (name.empty())
        return;
    auto show = [=](bool isThere) {
        auto picture = isThere ? ResourceManager::GetInstance()->LoadTexture2D(name) : nullptr;
        if (picture && material)
            material->SetTexture(value, picture);
    };
    DownLoadController::GetInstance()->TextureDown(name, show, DownType::Mapping);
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

List<Ref<Material>> StylisedMaterials::Read(const std::string& shard) {
    static PerWorld<std::map<std::string, List<Ref<Material>>>> known;
    auto [found, isNew] = known->try_emplace(shard);
    if (!isNew)
        return found->second;
    auto records = Records(shard);
    found->second = RTCAdvanceComponent::DataToMat(records, false);
    for (std::size_t i = 0; i < records.size(); ++i)
        if (const auto& pictures = records[i]->textureMaps) {
            AddPicture(found->second[i], "_BaseMap", pictures->_BaseMap);
            AddPicture(found->second[i], "_BumpMap", pictures->_BumpMap);
            AddPicture(found->second[i], "_EmissionMap", pictures->_EmissionMap);
        }
    return found->second;
}
