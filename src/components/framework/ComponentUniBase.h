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
//   DESCRIBE(LightBinderComponent, TypedComponent) // .cpp
//
// Base is TypedComponent, or a class of its kind that several of them share.
#pragma once

#include "components/framework/TypedComponent.h"

template <class T, class Base = TypedComponent>
class ComponentUniBase : public Base {
public:
    using Data = T;
    Shared<T> data;

    void Init(ComponentClass kind, const Ref<SceneElement>& element, const Shared<T>& record,
              const Ref<TriggerExtendComponent>& trigger = {},
              const Shared<ObjComponentConfig::BoxExtendSaveData>& box = {},
              const Shared<ObjComponentConfig::IconPositonSaveData>& icon = {}) {
        this->cEnumType = kind;
        this->m_selement = element;
        data = record;
        this->m_TriggerExtendComponent = trigger;
        this->boxdata = box;
        this->icondata = icon;
        this->InitComplete();
    }
};
