#include "avatar/record/ElementModule.h"

#include "avatar/record/SaveData.h"

namespace VantaClient {

DESCRIBE(ElementModule, Object)

Ref<ElementModule> ElementModule::Instance() {
    static Ref<ElementModule> instance;
    if (!instance) {
        instance = Create<ElementModule>();
        instance->CustomData = Create<UserMouldCustomData>();
    }
    return instance;
}

void ElementModule::Begin(const std::string& mouldId) {
    DestroyNow(Instance()); // what somebody else wore and owns
    Instance()->CurMouldId = mouldId;
}

void ElementModule::AddClothes(const List<Shared<UserClothElementData>>& clothes) {
    for (const auto& cloth : clothes)
        if (cloth) // servers also send none
            ClothDic[cloth->element_id] = cloth;
}

void ElementModule::AddClothesOfOthers(const List<Shared<UserClothElementData>>& clothes) {
    auto isFine = [](const std::string& name) { return name.empty() || IsAssetName(name); };
    for (const auto& cloth : clothes) {
        if (!isFine(cloth->model_mapping) || !isFine(cloth->model_mask))
            continue;
        const auto* known = ClothDic.Get(cloth->element_id);
        auto piece = known ? engine::Clone(*known) : cloth;
        piece->model_prefab = cloth->model_prefab;
        piece->model_mapping = cloth->model_mapping;
        piece->model_mapping_json = cloth->model_mapping_json;
        piece->model_mask = cloth->model_mask;
        ClothDic[cloth->element_id] = piece;
    }
}

Shared<UserClothElementData> ElementModule::FindWorn(const std::string& model,
                                                     const std::string& elementId) const {
    const auto* piece = ClothDic.Get(elementId);
    bool isWorn = piece && std::string((*piece)->model_prefab) == model;
    return isWorn ? *piece : nullptr;
}

List<Shared<UserElementThirdTypeData>>
ElementModule::HasThirdType(const std::string& subTypeId) const {
    for (const auto& type : ElementTypeList)
        if (std::string(type->element_sub_type_id) == subTypeId && !type->childrens.empty())
            return type->childrens;
    return {};
}

} // namespace VantaClient
