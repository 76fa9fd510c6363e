// PAEditorComponentExtension: gives a placed object one of its typed components, or the one that is
// there new settings.
//
//   PAEditorComponentExtension::InitObject<WearClothComponent>(
//       ComponentClass::WearClothSave, saved, TriggerType::Click);
#pragma once

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerType.h"
#include "components/framework/TypedComponent.h"

class PAEditorComponentExtension {
    using ComponentData = ObjComponentConfig::ComponentData;
    using BoxExtendSaveData = ObjComponentConfig::BoxExtendSaveData;
    using IconPositonSaveData = ObjComponentConfig::IconPositonSaveData;

public:
    enum class WhenLeft { Nothing, SwitchIconOff }; // when the user leaves the trigger box

    // Without box and icon. False without a record of this component.
    template <class T>
    static bool InitObject(ComponentClass kind, const Ref<SceneElement>& element,
                           const Shared<ComponentData>& record) {
        auto settings = record.As<typename T::Data>();
        if (!settings)
            return false;
        element->ThisNode().GetOrAdd<T>()->Init(kind, element, settings);
        return true;
    }

    // False when there is neither box nor icon.
    template <class T>
    static bool InitObject(ComponentClass kind, const SavedComponent& saved, TriggerType type,
                           WhenLeft whenLeft = WhenLeft::Nothing, float fadeTime = 0,
                           const char* iconName = "dinj") {
        const auto& [element, box, icon, record] = saved;
        if (!box && !icon)
            return false;
        auto component = element->ThisNode().GetOrAdd<T>();
        auto trigger =
            InitTrigger(component, kind, element, box, icon, type, whenLeft, fadeTime, iconName);
        component->Init(kind, element, record.As<typename T::Data>(), trigger, box, icon);
        if (type == TriggerType::AtOnce)
            component->Play();
        return true;
    }

private:
    static Ref<TriggerExtendComponent> InitTrigger(
        const Ref<TypedComponent>& component, ComponentClass kind, const Ref<SceneElement>& element,
        const Shared<BoxExtendSaveData>& box, const Shared<IconPositonSaveData>& icon,
        TriggerType type, WhenLeft whenLeft, float fadeTime, const char* iconName);
};
