// ComponentConfig: the kinds of components that the component editor offers, and the way from saved
// texts to records.
//
//   if (auto record = ComponentConfig::TurnToData(text)) ...
#pragma once

#include "components/framework/ComponentClass.h"
#include "components/framework/ComponentData.h"
#include "core/module/HDictionary.h"

namespace ObjComponentConfig {

struct componentinfor {
    int componentid = 0;
    std::string prefab; // the editor's panel, below ComponentAssetPath
    std::string componentname;
    Shared<ComponentData> data; // none while the kind has no record class
};

class ComponentConfig {
public:
    static constexpr const char* ComponentAssetPath = "UI/DECAddComponentView/ComponnetUI/";

    ComponentConfig();
    HDictionary<std::string, componentinfor> components; // by the names of their kinds

    void AddData(ComponentClass kind, const std::string& label, const std::string& panel,
                 bool istrigger = false, bool hlstatic = false, bool isInstance = false,
                 int priority = 0);

    // None for a text that is no record of a known class.
    static Shared<ComponentData> TurnToData(const std::string& text);
    static Shared<ComponentData> ReadData(const Json& json);
};

} // namespace ObjComponentConfig
