// ComponentUniBase: the base of the typed components of placed objects. T is their settings record.
// The element of the object creates them; see PAEditorComponentExtension.
//
//   class LightBinderComponent final
//       : public ComponentUniBase<ObjComponentConfig::LightBinderSaveData> {
//       DESCRIBED(LightBinderComponent)
//       void InitComplete() override; // `data` is there
//       void Play() override;
//       void Stop() override;
//   };
//   DESCRIBE(LightBinderComponent, ComponentUniBase) // .cpp
#pragma once

#include "components/framework/TypedComponent.h"

template <class T>
class ComponentUniBase : public TypedComponent {
public:
    using Data = T;
    Shared<T> data;

    void Init(ComponentClass kind, const Ref<SceneElement>& element, const Shared<T>& record,
              const Ref<TriggerExtendComponent>& trigger = {},
              const Shared<ObjComponentConfig::BoxExtendSaveData>& box = {},
              const Shared<ObjComponentConfig::IconPositonSaveData>& icon = {}) {
        cEnumType = kind;
        m_selement = element;
        data = record;
        m_TriggerExtendComponent = trigger;
        boxdata = box;
        icondata = icon;
        InitComplete();
    }
};
