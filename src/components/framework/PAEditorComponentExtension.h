// PAEditorComponentExtension: gives a placed object one of its typed components, or the one that is
// there new settings. An area's Classes.cpp says which settings make which component:
//
//   PAEditorComponentExtension::Make<WearClothComponent>(ComponentClass::WearClothSave,
//                                                        {.icon = "wardrobe"});
//
// A component that checks its settings first has an InitObject of its own, which calls the one here.
#pragma once

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerType.h"
#include "components/framework/TypedComponent.h"

// How a component is offered to the user.
struct ComponentOffer {
    TriggerType type = TriggerType::Click;
    const char* icon = "dinj";
    bool goesOff = false; // the icon, when the user leaves the trigger box
    float fadeTime = 0;
};

class PAEditorComponentExtension {
    using ComponentData = ObjComponentConfig::ComponentData;

public:
    template <class T>
    static void Make(ComponentClass kind, const ComponentOffer& offer = {}) {
        SceneElement::Make(
            kind, [=](const SavedComponent& saved) { return InitObject<T>(kind, saved, offer); });
    }
    template <class T>
    static void MakeWithoutBox(ComponentClass kind) {
        SceneElement::Make(kind, [=](const SavedComponent& saved) {
            return InitObject<T>(kind, saved.element, saved.record);
        });
    }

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

    // False without such a record, or when there is neither box nor icon.
    template <class T>
    static bool InitObject(ComponentClass kind, const SavedComponent& saved,
                           const ComponentOffer& offer = {}) {
        const auto& [element, box, icon, record] = saved;
        auto settings = record.As<typename T::Data>();
        if (!settings || (!box && !icon))
            return false;
        auto component = element->ThisNode().GetOrAdd<T>();
        component->Init(kind, element, settings, InitTrigger(component, kind, saved, offer), box,
                        icon);
        if (offer.type == TriggerType::AtOnce)
            component->Play();
        return true;
    }

private:
    static Ref<TriggerExtendComponent> InitTrigger(const Ref<TypedComponent>& component,
                                                   ComponentClass kind, const SavedComponent& saved,
                                                   const ComponentOffer& offer);
};
