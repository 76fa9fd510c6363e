// TriggerExtendComponent: the invisible box around a placed object, with the icon that floats there
// while the user stands in it. Entering the box or tapping the icon starts the object's components.
#pragma once

#include "components/framework/ComponentClass.h"
#include "components/framework/TriggerType.h"
#include "core/util/DateTime.h"
#include "core/world/Visit.h"
#include "engine/physics/ContactHandler.h"

class SceneElement;
class ScreenUIIconSet2;
namespace ObjComponentConfig {
class BoxExtendSaveData;
class IconPositonSaveData;
} // namespace ObjComponentConfig

struct CallbackTriggerType {
    TriggerType type = TriggerType::Click; // or Enter
    Callback<bool> callback;               // start or stop
};

class TriggerExtendComponent final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(TriggerExtendComponent)

    // The box of the element, made when there is none. Each kind is registered once: the first
    // callback stays. None without a box record.
    static Ref<TriggerExtendComponent> InitObject(
        ComponentClass kind, const Shared<ObjComponentConfig::BoxExtendSaveData>& box,
        const Ref<SceneElement>& element, TriggerType type, const Callback<bool>& callback,
        const Shared<ObjComponentConfig::IconPositonSaveData>& icon, const std::string& iconName,
        float fadeTime);

    void Forget(ComponentClass kind); // that kind is over; the others go on

    // -- The icon, made when it is first needed. Those that name a kind do nothing unless it is
    // registered here.
    void InitIcon();
    void ExecuteEvent(ComponentClass kind);             // as if the user tapped it
    void ExecuteEvent(ComponentClass kind, bool state); // the next tap gives the other state
    void TweenIconShow(bool show);
    void OfferAgain(); // something is free again, or the user's hands are; see there who calls it
    void IconShow(ComponentClass kind, bool show, float fadeTime); // from now on up to the caller
    void UsedEnd();                                                // and no longer
    void IconClickEventHandler(bool state, const Ref<ScreenUIIconSet2>& icon);

    // Somebody begins or ends to use a component of that kind; meanwhile there is no icon.
    void TriggerGameUsedFunction(ComponentClass kind, bool state);

    bool IsUserThere() const { return isUserThere_; }   // in the box
    bool isHaveTween() const;                           // the element moves
    using Choice = std::function<bool(ComponentClass)>; // none: all of them
    std::vector<Callback<bool>> CallbackList(TriggerType type, const Choice& isMeant = {}) const;
    const Map<ComponentClass, CallbackTriggerType>& DicEvent() const { return _dicEvent; }
    bool IsContryllerTrigger() const { return m_isContryllerTrigger; }
    void SetIsContryllerTrigger(bool hears);

    Ref<ScreenUIIconSet2> ClickIconBoo;
    Listeners<> EnterClickTriggerExit; // the user left the box
    Listeners<> offers;                // components with icons of their own show what is free
    std::vector<ComponentClass> m_ComponentUsed;
    Shared<ObjComponentConfig::BoxExtendSaveData> boxdata;
    Shared<ObjComponentConfig::IconPositonSaveData> icondata;

    static inline PerVisit<std::vector<Ref<TriggerExtendComponent>>> cacheTEx;
    static inline PerVisit<std::vector<Ref<ScreenUIIconSet2>>> screenUIIconSet2s;
    static inline PerVisit<bool> isInteractionState; // the user is busy with some component
    static void OfferAll();         // they have hands again, or there is news for all
    static void FeelWhoIsBrought(); // by the hand, say: no box feels the user then

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void Enabled() override;
    void Destroyed() override;

private:
    void SceneQuit();
    void OnLeft();
    void Offer();
    bool NeedsIcon() const;
    bool HearsTaps(ComponentClass kind) const;
    bool MaySetItsSeatGoing() const;
    void Report(bool state);
    void TellEntered(bool isThere);
    bool IsAroundUser() const;
    void OnBrought();
    void TellBrought(bool isThere);
    Routine WatchWhoSits();
    void CallAll(TriggerType type, bool state, const Choice& isMeant = {}) const;

    Map<ComponentClass, CallbackTriggerType> _dicEvent;
    bool m_isContryllerTrigger = true; // hears who comes and goes
    bool isUserThere_ = false;
    bool cameBusy_ = false;           // so nothing has begun for them yet
    bool sitsHere_ = false;           // the user, whom the box doesn't feel then
    Ref<SceneElement> m_SceneElement; // these only with an icon record
    Shared<ObjComponentConfig::IconPositonSaveData> m_IconPositonSaveData;
    std::string m_iconpath;
    float m_alphaTime = 0;
    Ref<Node> icondataTrans;
    DateTime Excutetimer; // when the use that a tap began did begin
};
