/*
 * Builds the catalogue of components for the editor and turns saved JSON back into settings
 * records. Both ways meet in CreateData, which picks the record class by the component's key. The
 * constructor fills the catalogue through AddData, while TurnToData parses a text and hands it to
 * ReadData, which needs no catalogue.
 */
#include "components/framework/ComponentConfig.h"

namespace ObjComponentConfig {

// The key "BoxExtendSave" asks for the class "ObjComponentConfig.BoxExtendSaveData".
static Shared<ComponentData> CreateData(const std::string& key) {
    return engine::CreateNamed<ComponentData>("ObjComponentConfig." + key + "Data");
}

ComponentConfig::ComponentConfig() {
    AddData(ComponentClass::BoxExtendSave, "触发器", "TriggerExtendComponent");
    AddData(ComponentClass::IconPositonSave, "icon位置", "IconPositionComponent");
    AddData(ComponentClass::SingPersonActionSave, "单人动作", "SingleBinderAcitonComponent");
    AddData(ComponentClass::DoublePersonActionSave, "双人动作", "DoubleBinderAcitonComponent");
    AddData(ComponentClass::EffectBinderSave, "特效绑定", "EffectComponent");
    AddData(ComponentClass::MusicBinderSave, "音乐绑定", "MusicComponent");
    AddData(ComponentClass::VideoBinderSave, "视频墙", "videoComponent");
    AddData(ComponentClass::EffectModelAttributeSave, "特效基础属性",
            "EffectModelAttributeComponent");
    AddData(ComponentClass::MaterialBinderSave, "材质", "MaterialBinderComponent");
    AddData(ComponentClass::LightBinderSave, "灯光", "LightBinderComponent");
    AddData(ComponentClass::NpcBinderSave, "人物", "NpcBinderComponent");
}

void ComponentConfig::AddData(ComponentClass kind, const std::string& label,
                              const std::string& panel, bool istrigger, bool hlstatic,
                              bool isInstance, int priority) {
    std::string key = EnumName(kind);
    auto data = CreateData(key);
    if (data) {
        data->componentkey = key;
        data->isInstance = isInstance;
        data->hlstatic = hlstatic;
        data->collidertrigger = istrigger;
        // Only a priority of exactly 1 counts: 2 is stored as 0, just like the default.
        data->priorityLoad = priority == 1;
    }
    // The entry is added even when no record was created, so users of the catalogue must check
    // `data` before reading it.
    components.Add(key, {.prefab = panel, .componentname = label, .data = data});
}

Shared<ComponentData> ComponentConfig::TurnToData(const std::string& text) {
    auto json = Json::Parse(text);
    if (!json) {
        Log::Warning("a component's settings are no JSON: " + json.error());
        return {};
    }
    return ReadData(*json);
}

Shared<ComponentData> ComponentConfig::ReadData(const Json& json) {
    auto data = CreateData(json["componentkey"].AsText());
    // A record that can't be filled from the JSON is dropped, so callers never get a half-read
    // one.
    return data && FromJson(*data, json) ? data : Shared<ComponentData>();
}

} // namespace ObjComponentConfig
