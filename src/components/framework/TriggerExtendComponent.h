// TriggerExtendComponent: the invisible box around a placed object, with the icon that floats there
// while the user stands in it. Entering the box or tapping the icon starts the object's components.
// Not in use yet: IsContryllerTrigger.
#pragma once

#include "components/framework/ComponentClass.h"
#include "components/framework/TriggerType.h"
#include "core/util/DateTime.h"
#include "core/world/Visit.h"

class SceneElement;
class ScreenUIIconSet2;
namespace ObjComponentConfig {
class BoxExtendSaveData;
class IconPositonSaveData;
} // namespace ObjComponentConfig

struct CallbackTriggerType {
    TriggerType type = TriggerType::Click; // or Enter
    Callback<bool> callback;               // start or stop
    bool isForWhoSits = false;             // see TypedComponent
};

class TriggerExtendComponent final : public Behaviour {
    DESCRIBED(TriggerExtendComponent)

    // The box of the element, made when there is none. Each kind is registered once: the first
    // callback stays. None without a box record.
    static Ref<TriggerExtendComponent> InitObject(
        ComponentClass kind, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
        const Ref<SceneElement>& element, TriggerType type, const Callback<bool>& callback,
        const Shared<ObjComponentConfig::IconPositonSaveData>& icon, const std::string& iconName,
        float fadeTime);

    void GoOnForWhoSits(ComponentClass kind); // once it is registered
    void Forget(ComponentClass kind);         // ends only that kind

    // -- The icon, made when it is first needed. Those that name a kind do nothing unless it is
    // registered here.
    void InitIcon();
    void ExecuteEvent(ComponentClass kind);             // as if the user tapped it
    void ExecuteEvent(ComponentClass kind, bool state); // the next tap gives the other state
    void TweenIconShow(bool show);
    void OfferAgain(); // something is free again, or the user's hands are; see there who calls it
    void IconShow(ComponentClass kind, bool show, float fadeTime); // from now on up to the caller
    void UsedEnd();                                                // the icon shows by itself again
    void IconClickEventHandler(bool state, const Ref<ScreenUIIconSet2>& icon);

    // Somebody begins or ends to use a component of that kind; meanwhile there is no icon.
    void TriggerGameUsedFunction(ComponentClass kind, bool state);

    bool IsUserThere() const { return presence_ >= Presence::Passes; } // on their feet
    bool isHaveTween() const;                                          // the element moves
    using Choice = std::function<bool(ComponentClass)>;                // none: all of them
    std::vector<Callback<bool>> CallbackList(TriggerType type, const Choice& isMeant = {}) const;
    const Map<ComponentClass, CallbackTriggerType>& DicEvent() const { return _dicEvent; }
    bool IsContryllerTrigger() const { return m_isContryllerTrigger; }
    void SetIsContryllerTrigger(bool hears);

    Ref<ScreenUIIconSet2> ClickIconBoo;
    Listeners<> EnterClickTriggerExit; // the user left the box
    Listeners<> offers;                // components with icons of their own show what is free
    std::vector<ComponentClass> m_ComponentUsed;

    static void HideIcons();
    static void OfferAll(); // the user's hands are free again, or all icons may have changed
    static void FeelUser(); // in each fixed step

protected:
    void Created() override;

private:
    // How the user is in the box. What starts by itself for them is on or off by this alone, see IsOn().
    enum class Presence {
        Away,
        Sits,
        Led,    // by the hand, or on a ride
        Passes, // with a rod, say: nothing begins for them
        Stands
    };
    void SceneQuit();
    Presence Look() const; // at the user, who is inside
    void Become(Presence now);
    bool IsOn(ComponentClass kind, Presence presence) const;
    void Offer();
    bool NeedsIcon() const;
    bool HearsTaps(ComponentClass kind) const;
    bool MaySetItsSeatGoing() const;
    void Report(bool state);
    void CallAll(TriggerType type, bool state, const Choice& isMeant = {}) const;

    Map<ComponentClass, CallbackTriggerType> _dicEvent;
    bool m_isContryllerTrigger = true; // hears who comes and goes
    Presence presence_ = Presence::Away;
    Ref<SceneElement> m_SceneElement; // this and the next three: none without an icon record
    Shared<ObjComponentConfig::IconPositonSaveData> m_IconPositonSaveData;
    std::string m_iconpath;
    float m_alphaTime = 0;
    Ref<Node> icondataTrans;
    DateTime Excutetimer; // when the use that a tap began did begin
};
