/*
 * Turns a placed object back into the record that is saved for it. GetSaveData reads ids from
 * mbuildata and the placement from the node, and takes over from the record it was built from what
 * the node can't tell. The material names come from materialdata, which looks through the
 * renderers below the node.
 */
#include "home/manager/BuildObject.h"

#include "components/framework/SceneElement.h"
#include "editor/records/ItemData.h"
#include "engine/draw/Renderer.h"
#include "scene/BuildsData.h"
#include "scene/ElementData.h"

DESCRIBE(BuildObject, EntityObject)

// In hundredths, halves to the even one.
static std::string Written(Vector3 value) {
    // 0.125 becomes 12.5, then 12, and is written as 0.12; 0.375 becomes 0.38.
    auto round = [](float number) {
        return ToText(std::nearbyint(number * 100) / 100 + 0.f);
    }; // never -0
    return Format("{0},{1},{2}", round(value.x), round(value.y), round(value.z));
}

Shared<BuildsData> BuildObject::GetSaveData(bool savelocalpos) const {
    const Node& node = ThisNode();
    auto saved = Create<BuildsData>();
    saved->id = mbuildata->elementData->element_id;
    saved->bag_id = mbuildata->elementData->bag_id;
    saved->pos = Written(savelocalpos ? node.LocalPosition() : node.Position());
    saved->erot = Written(savelocalpos ? node.LocalAngles() : node.Angles());
    saved->sca = Written(node.LocalScale());
    saved->material = materialdata();
    // A newly placed object has no earlier record, so these three stay as Create made them.
    if (const auto& before = mbuildata->elementbuilddata) {
        saved->guid = before->guid;
        saved->lightdata = before->lightdata;
        saved->w = before->w;
    }
    if (auto element = Get<SceneElement>())
        for (const std::string& component : element->GetSaveComponent())
            saved->objcomponents.push_back(component);
    if (!maincolor.empty())
        saved->maincolor = maincolor;
    return saved;
}

std::string BuildObject::materialdata() const {
    const auto& before = mbuildata->elementbuilddata;
    // Names are written only if materials were changed now or in an earlier save; otherwise the
    // object keeps its own.
    if (!setmaterial && (!before || before->material.empty()))
        return "";
    std::string names;
    for (const auto& renderer : ThisNode().GetAllBelow<engine::Renderer>(Inactive::Include)) {
        const auto& materials = renderer->Materials();
        if (!names.empty())
            names += ",";
        if (!materials.empty() && materials[0])
            names += engine::ToLower(materials[0]->Name());
    }
    return names;
}

float BuildObject::getbuildheight() const {
    // The height is relative to this object, not to the world.
    auto top = ThisNode().Find("toppos");
    return top ? top->LocalPosition().y : 0;
}
