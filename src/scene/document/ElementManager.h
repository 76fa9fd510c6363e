// ElementManager: the catalogue, as far as scenes have brought it. What was first said of a thing stays.
#pragma once

#include "core/Singleton.h"
#include "scene/document/ElementData.h"

class BuildsData;

class ElementManager final : public CSingletion<ElementManager> {
    DESCRIBED(ElementManager)

    void SetElementData(const List<Shared<ElementData>>& elements);
    void AddElementData(const Shared<ElementData>& element);
    // None when no scene has brought it.
    Shared<ElementData> GetElement(const std::string& id) const;
    // A new one, to be placed somewhere.
    static Shared<BuildsData> GetBuildsDataByElementData(const Shared<ElementData>& element,
                                                         const std::string& guid);
    // What it looks like, with colliders; none while its model isn't there.
    static Ref<Node> MakeModel(const ElementData& element, const Ref<Node>& parent);

private:
    Map<std::string, Shared<ElementData>> elementDic;
};
