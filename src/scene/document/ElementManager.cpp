/*
 * Keeps the elements that scenes bring, by their id, and makes from one either a record to be
 * placed or a node to be shown. Elements have to be added before GetElement can find them; the two
 * makers take the element itself and don't touch the map.
 */
#include "scene/document/ElementManager.h"

#include "assets/cache/ResourceManager.h"
#include "engine/models/PlacedModel.h"
#include "scene/document/BuildsData.h"

DESCRIBE(ElementManager, CSingletion<ElementManager>)

void ElementManager::SetElementData(const List<Shared<ElementData>>& elements) {
    for (const auto& element : elements)
        AddElementData(element);
}

void ElementManager::AddElementData(const Shared<ElementData>& element) {
    // emplace does nothing for an id that is already there, so whoever holds the first element
    // goes on sharing it with the map.
    if (element)
        elementDic.emplace(element->element_id, element);
}

Shared<ElementData> ElementManager::GetElement(const std::string& id) const {
    const auto* element = elementDic.Get(id);
    return element ? *element : nullptr;
}

Shared<BuildsData> ElementManager::GetBuildsDataByElementData(const Shared<ElementData>& element,
                                                              const std::string& guid) {
    if (!element)
        return {};
    auto placed = Create<BuildsData>();
    placed->guid = guid;
    placed->id = element->element_id;
    // A neutral place: at the origin, not turned, in its own size. The caller moves it from there.
    placed->pos = placed->erot = "0,0,0";
    placed->sca = "1,1,1";
    return placed;
}

Ref<Node> ElementManager::MakeModel(const ElementData& element, const Ref<Node>& parent) {
    auto resources = ResourceManager::GetInstance();
    std::string model = element.model_prefab;
    Ref<Node> node;
    if (element.isobjprefab())
        node = resources->GetPrefabByKey(model);
    else if (resources->ContainsBundle(model)) // not there if its download has failed
        node = resources->LoadPrefabByBundle(model, parent);
    if (!node)
        return {};
    // The parent comes before the colliders, and the node keeps its local place under it.
    node->SetParent(parent, Keep::LocalPlace);
    engine::PlacedModel::AddColliders(*node);
    return node;
}
