// TypedComponent: what all ComponentUniBase<T> share, whatever their settings. Derive from that.
#pragma once

#include "components/framework/ComponentClass.h"
#include "components/framework/IPriorityLoad.h"

class SceneElement;
class TriggerExtendComponent;
namespace ObjComponentConfig {
class BoxExtendSaveData;
class IconPositonSaveData;
class ComponentData;
} // namespace ObjComponentConfig

// One of them as it was saved with its object, where box and icon may be none.
struct SavedComponent {
    const Ref<SceneElement>& element;
    const Shared<ObjComponentConfig::BoxExtendSaveData>& box;
    const Shared<ObjComponentConfig::IconPositonSaveData>& icon;
    const Shared<ObjComponentConfig::ComponentData>& record;
};

class TypedComponent : public Behaviour, public IPriorityLoad {
public:
    Ref<SceneElement> selement() const { return m_selement; }
    bool isPlay() const { return m_isPlay; }

    virtual void InitComplete() {} // the settings are there
    void Play() override {}
    void Stop() override {}
    virtual void ClickEventHandler(bool on);            // from the trigger box and the icon
    virtual void EnterClickTriggerExit();               // the icon is no longer switched on
    virtual bool IsSwitch() const { return false; }     // one tap starts it, the next one ends it
    virtual bool IsForWhoSits() const { return false; } // what goes on when they sit down there
    virtual void Offer() {} // shows icons of its own to the user, who stands there
    virtual void SwitchKind(bool) {
    } // all of its kind go off, or on again if they start by themselves

    ComponentClass cEnumType = ComponentClass::default_zero;
    Ref<TriggerExtendComponent> m_TriggerExtendComponent; // these three may be none
    Shared<ObjComponentConfig::BoxExtendSaveData> boxdata;
    Shared<ObjComponentConfig::IconPositonSaveData> icondata;

protected:
    Ref<SceneElement> m_selement;
    bool m_isPushSync = false; // box and icon are ignored meanwhile
    bool m_isPlay = false;     // kept by subclasses
};
