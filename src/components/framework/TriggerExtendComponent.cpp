#include "components/framework/TriggerExtendComponent.h"

#include "components/CLoadComponent.h"
#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/motion/TweenComponent.h"
#include "components/seats/SingPersonActionComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Resting.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "proto/records/RoomData.h"
#include "room/AreaWatch.h"
#include "room/RoomSync.h"
#include "util/ConstantUtils.h"

using namespace ObjComponentConfig;

DESCRIBE(TriggerExtendComponent, Behaviour)

// -- Setting up ----------------------------------------------------------------------------------------

static Ref<Node> TopNode(const char* name) {
    auto found = Node::FindInWorld(name);
    return found ? found : Create<Node>(name);
}

static Ref<Node> CreateBox(const std::string& name, const Ref<Node>& parent,
                           const BoxExtendSaveData& data) {
    auto node = Create<Node>(name, parent);
    node->SetLayer(engine::Layers::Number("EditorComponet"));
    if (data.isWorldTransform) {
        node->SetPosition(data.Position);
        node->SetAngles(data.Rotate);
        node->SetLocalScale(data.Scale);
    } else {
        node->SetLocalPosition(data.LocalPosition);
        node->SetLocalAngles(data.LocalRotate);
        node->SetLocalScale(data.LocalScale);
    }
    node->Add<engine::BoxCollider>()->SetTrigger(true);
    return node;
}

static Ref<Node> CreateAnchor(const SceneElement& element, const IconPositonSaveData& data) {
    Ref<Node> parent = data.isWorldTransform ? TopNode("triggerIconParent") : &element.ThisNode();
    auto node = Create<Node>("icons_" + element.guid, parent);
    if (data.isWorldTransform)
        node->SetPosition(data.Position);
    else
        node->SetLocalPosition(data.LocalPosition);
    return node;
}

Ref<TriggerExtendComponent> TriggerExtendComponent::InitObject(
    ComponentClass kind, const Shared<BoxExtendSaveData>& box, const Ref<SceneElement>& element,
    TriggerType type, const Callback<bool>& callback, const Shared<IconPositonSaveData>& icon,
    const std::string& iconName, float fadeTime) {
    if (!box)
        return {};
    std::string name = "Trigger_" + element->guid;
    Ref<Node> parent = box->isWorldTransform ? TopNode("触发器Parent") : &element->ThisNode();
    auto node = parent->Find(name);
    if (!node)
        node = CreateBox(name, parent, *box);

    auto trigger = node->GetOrAdd<TriggerExtendComponent>();
    if (icon) {
        trigger->m_SceneElement = element;
        trigger->m_IconPositonSaveData = icon;
        trigger->m_iconpath = iconName;
        trigger->m_alphaTime = fadeTime;
        if (!trigger->icondataTrans)
            trigger->icondataTrans = CreateAnchor(*element, *icon);
    }
    auto& registered = trigger->_dicEvent[kind];
    if (!registered.callback.IsAlive())
        registered = {type, callback};
    cacheTEx->push_back(trigger);
    trigger->boxdata = box;
    trigger->icondata = icon;
    return trigger;
}

void TriggerExtendComponent::Forget(ComponentClass kind) {
    _dicEvent.erase(kind);
    if (ClickIconBoo)
        ClickIconBoo->Group_Hide();
    OfferAgain();
}

void TriggerExtendComponent::Created() {
    Watcher::On(MessageTypes::SceneQuit, {this, &TriggerExtendComponent::SceneQuit});
}

void TriggerExtendComponent::Destroyed() {
    Watcher::Off(MessageTypes::SceneQuit, {this, &TriggerExtendComponent::SceneQuit});
}

void TriggerExtendComponent::SceneQuit() {
    isUserThere_ = false; // nobody is offered what goes
    Destroy(icondataTrans);
    Destroy(&ThisNode());
}

// -- Coming and going ----------------------------------------------------------------------------------

static bool IsUser(const Ref<engine::Collider>& other) {
    NodeOf user = OwnPlayer();
    NodeOf node = other;
    return user && (node == user || node->Parent() == user);
}

static bool IsRidingOrFishing() {
    auto state = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    return state == UseInteractionState::Vehicle || state == UseInteractionState::Fishing;
}

void TriggerExtendComponent::OnTriggerEnter(const Ref<engine::Collider>& other) {
    if (!IsUser(other))
        return;
    isUserThere_ = true;
    cameBusy_ = IsRidingOrFishing();
    if (!m_isContryllerTrigger || cameBusy_)
        return;
    if (_dicEvent.contains(ComponentClass::GeneralBuySave)) {
        InitIcon();
        Watcher::Dispatch(MessageTypes::TQvTriggerEvent, ClickIconBoo);
    }
    TellEntered(true);
    Offer();
}

void TriggerExtendComponent::Offer() {
    if (!m_SceneElement || !NeedsIcon() || CLoadComponent::GetInstance()->IsInGame())
        return;
    InitIcon();
    if (ClickIconBoo && m_ComponentUsed.empty())
        ClickIconBoo->Group_Show();
}

// Somebody may hang on the rope who has its only seat.
static bool IsTaken(const Ref<SceneElement>& element) {
    auto seat = element && element->Has(ComponentClass::OBIRopeSave)
                    ? element->Get<SingPersonActionComponent>()
                    : nullptr;
    return seat && !seat->HasRoom();
}

// Whoever leaves the room puts the rod away, too, and doesn't go through the door beside them.
static bool IsNoDoor(ComponentClass kind) { return kind != ComponentClass::JumpSceneSave; }

// Components needn't think of who stands there already. This follows by itself when their icon is set back, when
// somebody else's use ends, when people sit down or get up, and when the user has ended whatever it was.
void TriggerExtendComponent::OfferAgain() {
    if (MaySetItsSeatGoing())
        TweenIconShow(true);
    if (!isUserThere_ || !m_isContryllerTrigger || IsRidingOrFishing())
        return;
    if (std::exchange(cameBusy_, false)) // with a rod, which is put away now
        CallAll(TriggerType::Enter, true, IsNoDoor);
    offers();
    if (ClickIconBoo && IsTaken(m_SceneElement))
        ClickIconBoo->Group_Hide();
    Offer();
}
void TriggerExtendComponent::OfferAll() {
    for (const auto& box : Node::FindBehaviours<TriggerExtendComponent>())
        box->OfferAgain();
}
void TriggerExtendComponent::SetIsContryllerTrigger(bool hears) {
    m_isContryllerTrigger = hears;
    OfferAgain();
}

// What was sent off needs no icon before it is back.
bool TriggerExtendComponent::HearsTaps(ComponentClass kind) const {
    const auto* event = _dicEvent.Get(kind);
    if (!event || event->type == TriggerType::Enter || !event->callback.IsAlive())
        return false;
    if (kind == ComponentClass::OBIRopeSave && IsTaken(m_SceneElement))
        return false;
    auto tween = m_SceneElement->Get<TweenComponent>();
    return kind != ComponentClass::TweenBinderSave || !tween || tween->HearsTaps();
}

// Whoever sits there has left the box, and still can halt the swing.
bool TriggerExtendComponent::MaySetItsSeatGoing() const {
    if (!m_SceneElement || !HearsTaps(ComponentClass::TweenBinderSave))
        return false;
    auto seat = m_SceneElement->Get<SingPersonActionComponent>();
    auto user = OwnPlayerSet();
    return seat && user && user->seat == seat && !seat->data->isExcuteGenerIcon;
}

bool TriggerExtendComponent::NeedsIcon() const {
    if (_dicEvent.contains(ComponentClass::SingPersonActionSave)) {
        if (isHaveTween()) {
            Log::Info("动作和动画");
            return false;
        }
        if (_dicEvent.contains(ComponentClass::YueQiSave)) {
            Log::Info("动作和乐器");
            return false;
        }
    }
    auto seat = m_SceneElement->Get<SingPersonActionComponent>();
    if (seat && seat->data->isExcuteGenerIcon)
        return false;
    return std::ranges::any_of(_dicEvent,
                               [this](const auto& item) { return HearsTaps(item.first); });
}

void TriggerExtendComponent::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (IsUser(other))
        OnLeft();
}

// What was hidden hasn't felt who left. Whoever is still there comes anew.
void TriggerExtendComponent::Enabled() {
    if (isUserThere_)
        OnLeft();
}

void TriggerExtendComponent::OnLeft() {
    isUserThere_ = cameBusy_ = false;
    if (!m_isContryllerTrigger)
        return;
    EnterClickTriggerExit();
    TellEntered(false);
    if (ClickIconBoo && !MaySetItsSeatGoing())
        ClickIconBoo->Group_Hide();
}

// Whoever sits down there has no collider, and so is out of the box. What they see and hear goes on for them.
static bool IsForWhoSits(ComponentClass kind) {
    using enum ComponentClass;
    return kind == VideoBinderSave || kind == MusicBinderSave || kind == EffectBinderSave ||
           kind == EffectModelAttributeSave || kind == ProjectileShootSave;
}

void TriggerExtendComponent::TellEntered(bool isThere) {
    const bool sat = std::exchange(sitsHere_, !isThere && OwnPlayer() && !OwnPlayer()->HasBody() &&
                                                  IsAroundUser());
    auto isMeant = [goesOn = isThere ? sat : sitsHere_](ComponentClass kind) {
        return !goesOn || !IsForWhoSits(kind);
    };
    CallAll(TriggerType::Enter, isThere, isMeant);
    if (sitsHere_)
        StartRoutine(engine::Resting(WatchWhoSits()));
}

bool TriggerExtendComponent::IsAroundUser() const {
    auto isThis = [this](const auto& part) { return &part->ThisNode() == &ThisNode(); };
    auto user = OwnPlayer(); // who isn't to be seen while they build
    return user && user->ThisNode().IsActive() &&
           std::ranges::any_of(AreaWatch::Around(user->ThisNode()), isThis);
}

void TriggerExtendComponent::FeelWhoIsBrought() {
    auto user = OwnPlayer();
    if (!user || user->HasBody() || !user->ThisNode().IsActive() || IsRidingOrFishing())
        return;
    for (const auto& part : AreaWatch::Around(user->ThisNode()))
        if (auto box = part->Get<TriggerExtendComponent>())
            box->OnBrought();
}
void TriggerExtendComponent::OnBrought() {
    if (isUserThere_ || !m_isContryllerTrigger || std::exchange(sitsHere_, true))
        return;
    TellBrought(true);
    StartRoutine(engine::Resting(WatchWhoSits()));
}

// They may be carried away. Getting up ends it, too, and all feel them again.
Routine TriggerExtendComponent::WatchWhoSits() {
    constexpr float Pause = 0.2f;
    while (sitsHere_ && IsAroundUser())
        co_await Seconds(Pause);
    if (std::exchange(sitsHere_, false))
        TellBrought(false);
}

// A door opens on each phone for its own user. They would be led through a closed one, and a horse would stop there.
void TriggerExtendComponent::TellBrought(bool isThere) {
    const auto state = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    const bool isOnWay = state == UseInteractionState::doubleActionImageCard ||
                         state == UseInteractionState::RideTake;
    auto tween = m_SceneElement ? m_SceneElement->Get<TweenComponent>()
                                : ThisNode().GetAbove<TweenComponent>();
    const bool isDoor = tween && tween->IsSwitch() && (isOnWay || !isThere);
    CallAll(TriggerType::Enter, isThere, [=](ComponentClass kind) {
        return IsForWhoSits(kind) || (isDoor && kind == ComponentClass::TweenBinderSave);
    });
}

std::vector<Callback<bool>> TriggerExtendComponent::CallbackList(TriggerType type,
                                                                 const Choice& isMeant) const {
    std::vector<Callback<bool>> callbacks;
    for (const auto& [kind, item] : _dicEvent)
        if (item.type == type && (!isMeant || isMeant(kind)))
            callbacks.push_back(item.callback);
    return callbacks;
}

void TriggerExtendComponent::CallAll(TriggerType type, bool state, const Choice& isMeant) const {
    for (const auto& callback : CallbackList(type, isMeant))
        engine::Guarded("a component", [&] { callback(state); }); // one that fails stops no other
}

bool TriggerExtendComponent::isHaveTween() const {
    return m_SceneElement && m_SceneElement->Get<TweenComponent>();
}

void TriggerExtendComponent::TriggerGameUsedFunction(ComponentClass kind, bool state) {
    std::erase(m_ComponentUsed, kind);
    if (!state)
        return OfferAgain();
    m_ComponentUsed.push_back(kind);
    if (ClickIconBoo)
        ClickIconBoo->Group_Hide();
}

// -- The icon --------------------------------------------------------------------------------------------

void TriggerExtendComponent::InitIcon() {
    if (!m_IconPositonSaveData || ClickIconBoo)
        return;
    bool isNet = !m_IconPositonSaveData->iconPath.empty();
    if (isNet)
        m_iconpath = m_IconPositonSaveData->iconPath;
    ClickIconBoo =
        ScreenUIIconSet2::Init(m_SceneElement->guid, icondataTrans, &m_SceneElement->ThisNode(),
                               m_iconpath, {this, &TriggerExtendComponent::IconClickEventHandler},
                               {.isopClick = true, .isNet = isNet, .alphaTime = m_alphaTime});
    auto& icons = *screenUIIconSet2s; // an object that is set up anew gets the icon it had
    if (ClickIconBoo && std::ranges::find(icons, ClickIconBoo) == icons.end())
        icons.push_back(ClickIconBoo);
}

void TriggerExtendComponent::ExecuteEvent(ComponentClass kind) {
    InitIcon();
    if (ClickIconBoo && _dicEvent.contains(kind))
        ClickIconBoo->OnClickPoint->Click();
}

void TriggerExtendComponent::ExecuteEvent(ComponentClass kind, bool state) {
    InitIcon();
    if (ClickIconBoo && _dicEvent.contains(kind))
        ClickIconBoo->m_isclick = state;
    if (!state)
        OfferAgain();
}

void TriggerExtendComponent::TweenIconShow(bool show) {
    InitIcon();
    if (!ClickIconBoo || !_dicEvent.contains(ComponentClass::TweenBinderSave))
        return;
    if (show)
        ClickIconBoo->Group_Show();
    else
        ClickIconBoo->Group_Hide();
}

void TriggerExtendComponent::IconShow(ComponentClass kind, bool show, float fadeTime) {
    InitIcon();
    if (!ClickIconBoo)
        return;
    ClickIconBoo->firstOpen = true;
    if (_dicEvent.contains(kind))
        ConstantUtils::SetCanvasGroup(ClickIconBoo, show, show, fadeTime);
}

void TriggerExtendComponent::UsedEnd() {
    if (ClickIconBoo)
        ClickIconBoo->EndFirstOpen();
}

void TriggerExtendComponent::IconClickEventHandler(bool state, const Ref<ScreenUIIconSet2>& icon) {
    if (icon)
        icon->Group_Hide();
    if (IsRidingOrFishing())
        return;
    Report(state);
    CallAll(TriggerType::Click, state);
}

void TriggerExtendComponent::Report(bool state) {
    auto room = RoomSync::GetInstance()->GetRoomData();
    for (const auto& [kind, item] : _dicEvent) {
        if (item.type != TriggerType::Click)
            continue;
        Json properties = Json::Object({{"guid", m_SceneElement ? m_SceneElement->guid : ""},
                                        {"com_name", EnumName(kind)},
                                        {"scene_name", room ? room->room_name : Text("")}});
        if (state)
            Excutetimer = LocalNow();
        else
            properties.Set("duration",
                           std::chrono::duration<double>(LocalNow() - Excutetimer).count());
        PalluPlatformSDK::GetInstance()->TaEvent(state ? "start_component" : "end_component",
                                                 properties);
    }
}
