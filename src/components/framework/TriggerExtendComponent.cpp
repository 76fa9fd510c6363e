/*
 * Works out how the user is placed in the trigger boxes around them, and turns changes of that
 * into start and stop calls and an icon to tap. InitObject() finds or builds the one box of an
 * element and registers a callback for each component kind in _dicEvent. FeelUser() compares the
 * boxes around the user with those of the step before and gives each a Presence through Become(),
 * which calls the Enter callbacks and offers the icon. A tap comes back through
 * IconClickEventHandler() to the Click callbacks. While m_ComponentUsed holds a kind, Offer()
 * shows no icon; OfferAgain() is the way back.
 */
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
#include "engine/physics/CharacterController.h"
#include "engine/scene/Frame.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "util/ConstantUtils.h"

using namespace ObjComponentConfig;

DESCRIBE(TriggerExtendComponent, Behaviour)

// -- Setting up ----------------------------------------------------------------------------------------

static Ref<Node> TopNode(const char* name) {
    // One parent for all that is placed in world space, made at its first use. What hangs there
    // doesn't move along with its element.
    auto found = Node::FindInWorld(name);
    return found ? found : Create<Node>(name);
}

static Ref<Node> CreateBox(const std::string& name, const Ref<Node>& parent,
                           const BoxExtendSaveData& data) {
    auto node = Create<Node>(name, parent);
    // BoxesAroundUser() searches this layer alone, so a box on another one would never notice the
    // user.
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
    // As a trigger it can be found by the search but doesn't block the avatar.
    node->Add<engine::BoxCollider>()->SetTrigger(true);
    return node;
}

// The anchor has its own choice between world and local placement, apart from that of the box, so
// the two may hang below different parents.
static Ref<Node> CreateAnchor(const SceneElement& element, const IconPositonSaveData& data) {
    Ref<Node> parent = data.isWorldTransform ? TopNode("triggerIconParent") : &element.ThisNode();
    auto node = Create<Node>("icons_" + element.guid, parent);
    if (data.isWorldTransform)
        node->SetPosition(data.Position);
    else
        node->SetLocalPosition(data.LocalPosition);
    return node;
}

// The components of one element share a box, which is found again by its name. Only the first
// record places it: a second component with another box record gets the box that is there.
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
    // The latest icon record decides path and fading, while the anchor stays where the first one
    // put it. Without any icon record m_SceneElement stays none: Enter callbacks still work, but
    // Offer() shows nothing.
    if (icon) {
        trigger->m_SceneElement = element;
        trigger->m_IconPositonSaveData = icon;
        trigger->m_iconpath = iconName;
        trigger->m_alphaTime = fadeTime;
        if (!trigger->icondataTrans)
            trigger->icondataTrans = CreateAnchor(*element, *icon);
    }
    // A callback that is no longer alive gives way to the new one. That also sets isForWhoSits
    // back to false, so GoOnForWhoSits() has to come after this call.
    auto& registered = trigger->_dicEvent[kind];
    if (!registered.callback.IsAlive())
        registered = {type, callback};
    return trigger;
}

void TriggerExtendComponent::GoOnForWhoSits(ComponentClass kind) {
    _dicEvent[kind].isForWhoSits = true;
}

// Hides the icon first and then offers it again, so it comes back only if another kind here still
// needs it.
void TriggerExtendComponent::Forget(ComponentClass kind) {
    _dicEvent.erase(kind);
    if (ClickIconBoo)
        ClickIconBoo->Group_Hide();
    OfferAgain();
}

void TriggerExtendComponent::Created() {
    CLoadComponent::GetInstance(); // made here, as it calls FeelUser()
    Watcher::On(MessageTypes::SceneQuit, {this, &TriggerExtendComponent::SceneQuit});
}

void TriggerExtendComponent::SceneQuit() {
    presence_ = Presence::Away; // so that nothing is offered on a thing that goes
    // The anchor isn't below this node and wouldn't go with it.
    Destroy(icondataTrans);
    Destroy(&ThisNode());
}

// -- Coming and going ----------------------------------------------------------------------------------

static bool IsRidingOrFishing() {
    auto state = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    return state == UseInteractionState::Vehicle || state == UseInteractionState::Fishing;
}

// Looked for by position: an avatar that sits, rides or is carried has no collider for contacts.
static std::vector<Ref<TriggerExtendComponent>> BoxesAroundUser() {
    std::vector<Ref<TriggerExtendComponent>> boxes;
    auto user = OwnPlayer();
    auto body = user ? user->Get<engine::CharacterController>() : nullptr;
    // No boxes at all, so FeelUser() makes the user leave those they were in.
    if (!body || !user->ThisNode().IsActive()) // hidden, such as while they build
        return boxes;
    const Vector3 scale = user->ThisNode().Scale();
    const float radius = body->Radius() * std::max(scale.x, scale.z);
    // The capsule is given by the middles of its two round ends, so the radius comes off half the
    // height. At scale 1, height 2 and radius 0.5 put them 0.5 above and below the middle. A body
    // wider than it is high gives 0, which is a ball.
    const Vector3 middle = user->ThisNode().PointToWorld(body->Centre()),
                  up = Vector3::Up * std::max(0.f, body->Height() * scale.y / 2 - radius);
    static const int layer = engine::Layers::Mask({"EditorComponet"});
    for (const auto& part : engine::Physics::FindInCapsule(middle - up, middle + up, radius, layer))
        if (auto box = part->Get<TriggerExtendComponent>())
            boxes.push_back(box);
    return boxes;
}

// What the step before found. Without it nobody would notice that a box was left, as the search
// only tells which ones are around now.
static PerVisit<std::vector<Ref<TriggerExtendComponent>>> around;

void TriggerExtendComponent::FeelUser() {
    // The new list is stored before any callback runs, because one may come back here through
    // OfferAll(). Both loops go over copies, and boxes destroyed meanwhile are skipped.
    const auto now = BoxesAroundUser(), before = std::exchange(*around, now);
    // Leaving comes before entering, so what the old box started is stopped before the next box
    // starts something.
    for (const auto& box : before)
        if (box && std::ranges::find(now, box) == now.end())
            box->Become(Presence::Away);
    // Also for boxes the user was in already: sitting down or putting a rod away changes the
    // presence without a step being taken. Become() ignores what stays the same.
    for (const auto& box : now)
        if (box)
            box->Become(box->Look());
}

// The answer depends on presence_, so the way in matters. Whoever comes in with a rod out Passes,
// but whoever stood there before taking it out still Stands. Without a body, somebody who rides in
// from outside stays Away, so driving through starts nothing, while one who was inside already
// counts as Sits. Needs the user's avatar to exist.
TriggerExtendComponent::Presence TriggerExtendComponent::Look() const {
    using enum UseInteractionState;
    const bool isBusy = IsRidingOrFishing();
    if (OwnPlayer()->HasBody())
        return isBusy && presence_ != Presence::Stands ? Presence::Passes : Presence::Stands;
    if (isBusy && presence_ == Presence::Away)
        return Presence::Away;
    const auto state = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    return state == doubleActionImageCard || state == RideTake ? Presence::Led : Presence::Sits;
}

// Doors also open for who is led or rides: each phone opens them for its own user only, so they would be closed here.
bool TriggerExtendComponent::IsOn(ComponentClass kind, Presence presence) const {
    auto isDoor = [this] {
        // Without an icon record m_SceneElement is none, so the tween is looked for above the box
        // instead.
        auto tween = m_SceneElement ? m_SceneElement->Get<TweenComponent>()
                                    : ThisNode().GetAbove<TweenComponent>();
        return tween && tween->IsSwitch();
    };
    switch (presence) {
    case Presence::Away:
    case Presence::Passes: return false;
    case Presence::Led:
        if (kind == ComponentClass::TweenBinderSave && isDoor())
            return true;
        [[fallthrough]];
    // The kind has to be registered; CallAll() asks only about those in _dicEvent.
    case Presence::Sits: return _dicEvent.Get(kind)->isForWhoSits;
    case Presence::Stands: return true;
    }
    return false;
}

// Calls only what differs between the two presences. From Stands to Sits, a kind with isForWhoSits
// is on in both and hears nothing, while the other Enter kinds are told to stop.
void TriggerExtendComponent::Become(Presence now) {
    const Presence before = std::exchange(presence_, now);
    // The presence is stored even while the box doesn't listen, so it is right when listening
    // begins again.
    if (now == before || !m_isContryllerTrigger)
        return;
    // Relies on the order of Presence: Passes and Stands are on their feet in the box, the values
    // before them are not. So Stands to Sits is leaving, and Passes to Stands is not.
    const bool hasLeft = before >= Presence::Passes && now < Presence::Passes;
    if (hasLeft)
        EnterClickTriggerExit();
    if (now == Presence::Stands && _dicEvent.contains(ComponentClass::GeneralBuySave)) {
        InitIcon();
        Watcher::Dispatch(MessageTypes::TQvTriggerEvent, ClickIconBoo);
    }
    // Stops go out before starts. Whoever ends Passes causes a stop even for kinds that never
    // started, so an Enter callback has to bear a stop without a start.
    CallAll(TriggerType::Enter, false, [=, this](ComponentClass kind) {
        return !IsOn(kind, now) && (IsOn(kind, before) || before == Presence::Passes);
    });
    CallAll(TriggerType::Enter, true, [=, this](ComponentClass kind) {
        // Somebody who puts the rod away beside a door to another room doesn't go through it by that.
        const bool isWayOut = before == Presence::Passes && kind == ComponentClass::JumpSceneSave;
        return IsOn(kind, now) && !IsOn(kind, before) && !isWayOut;
    });
    // Somebody who sat down on a thing they may set going keeps its icon; for others who left it
    // is hidden.
    if (now == Presence::Stands)
        Offer();
    else if (hasLeft && ClickIconBoo && !MaySetItsSeatGoing())
        ClickIconBoo->Group_Hide();
}

void TriggerExtendComponent::Offer() {
    if (!m_SceneElement || !NeedsIcon() || CLoadComponent::GetInstance()->IsInGame())
        return;
    InitIcon();
    // The icon is made even while something is in use, but then it stays hidden until
    // m_ComponentUsed is empty.
    if (ClickIconBoo && m_ComponentUsed.empty())
        ClickIconBoo->Group_Show();
}

// Whether the rope's only seat is taken by somebody who hangs there.
static bool IsTaken(const Ref<SceneElement>& element) {
    auto seat = element && element->Has(ComponentClass::OBIRopeSave)
                    ? element->Get<SingPersonActionComponent>()
                    : nullptr;
    return seat && !seat->HasRoom();
}

// Offers the icon to who stands there already, so that components needn't think of them. Called when an icon is set
// back, somebody else's use ends, people sit down or get up, or the user has ended something.
void TriggerExtendComponent::OfferAgain() {
    // Has to come before the check for Stands, since whoever sits on the thing would be turned
    // away there.
    if (MaySetItsSeatGoing())
        TweenIconShow(true);
    if (presence_ != Presence::Stands || !m_isContryllerTrigger || IsRidingOrFishing())
        return;
    offers();
    // Hidden first, because Offer() only ever shows. If another kind on the rope still hears taps,
    // Offer() brings the icon back.
    if (ClickIconBoo && IsTaken(m_SceneElement))
        ClickIconBoo->Group_Hide();
    Offer();
}
void TriggerExtendComponent::OfferAll() {
    FeelUser(); // the user may just have put a rod away
    for (const auto& box : Node::FindBehaviours<TriggerExtendComponent>())
        box->OfferAgain();
}
void TriggerExtendComponent::HideIcons() {
    // Inactive boxes are included, unlike in OfferAll(), so that none of them keeps its icon up.
    for (const auto& box : Node::FindBehaviours<TriggerExtendComponent>(Inactive::Include))
        if (box->ClickIconBoo)
            box->ClickIconBoo->Group_Hide();
}
// Switching this on offers the icon to who stands there already, but Enter callbacks missed
// meanwhile are not made up for: they wait for the next change of presence.
void TriggerExtendComponent::SetIsContryllerTrigger(bool hears) {
    m_isContryllerTrigger = hears;
    OfferAgain();
}

// False for things that are on their way, until they are back.
bool TriggerExtendComponent::HearsTaps(ComponentClass kind) const {
    const auto* event = _dicEvent.Get(kind);
    if (!event || event->type == TriggerType::Enter || !event->callback.IsAlive())
        return false;
    if (kind == ComponentClass::OBIRopeSave && IsTaken(m_SceneElement))
        return false;
    // Both callers have checked m_SceneElement before they come here.
    auto tween = m_SceneElement->Get<TweenComponent>();
    return kind != ComponentClass::TweenBinderSave || !tween || tween->HearsTaps();
}

// Whoever sits on a thing that moves may start it.
bool TriggerExtendComponent::MaySetItsSeatGoing() const {
    if (!m_SceneElement || !HearsTaps(ComponentClass::TweenBinderSave))
        return false;
    auto seat = m_SceneElement->Get<SingPersonActionComponent>();
    auto user = OwnPlayerSet();
    // The seat has to be the very one the user sits on, not just any seat of the same kind.
    return seat && user && user->seat == seat && !seat->data->isExcuteGenerIcon;
}

bool TriggerExtendComponent::NeedsIcon() const {
    // A seat that also moves or is an instrument gets no icon from Offer(). MaySetItsSeatGoing()
    // lets OfferAgain() show one past this check, once the user sits there.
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

std::vector<Callback<bool>> TriggerExtendComponent::CallbackList(TriggerType type,
                                                                 const Choice& isMeant) const {
    // Collected before any is called, so a callback may register or forget a kind without
    // disturbing the loop over _dicEvent. The choice is also made for all kinds before the first
    // one runs.
    std::vector<Callback<bool>> callbacks;
    for (const auto& [kind, item] : _dicEvent)
        if (item.type == type && (!isMeant || isMeant(kind)))
            callbacks.push_back(item.callback);
    return callbacks;
}

void TriggerExtendComponent::CallAll(TriggerType type, bool state, const Choice& isMeant) const {
    for (const auto& callback : CallbackList(type, isMeant))
        // One that fails doesn't stop the others.
        engine::Guarded("a component", [&] { callback(state); });
}

bool TriggerExtendComponent::isHaveTween() const {
    return m_SceneElement && m_SceneElement->Get<TweenComponent>();
}

void TriggerExtendComponent::TriggerGameUsedFunction(ComponentClass kind, bool state) {
    // Taken out first, so a kind is listed once however often its use is reported. With two kinds
    // in use, the end of one leaves the other listed and the icon hidden.
    std::erase(m_ComponentUsed, kind);
    if (!state)
        return OfferAgain();
    m_ComponentUsed.push_back(kind);
    if (ClickIconBoo)
        ClickIconBoo->Group_Hide();
}

// -- The icon --------------------------------------------------------------------------------------------

void TriggerExtendComponent::InitIcon() {
    // Without an icon record ClickIconBoo stays none, which is why callers test it again after
    // this.
    if (!m_IconPositonSaveData || ClickIconBoo)
        return;
    // A path saved with the thing wins over the name given to InitObject(), and is marked as one
    // from the net.
    bool isNet = !m_IconPositonSaveData->iconPath.empty();
    if (isNet)
        m_iconpath = m_IconPositonSaveData->iconPath;
    ClickIconBoo =
        ScreenUIIconSet2::Init(m_SceneElement->guid, icondataTrans, &m_SceneElement->ThisNode(),
                               m_iconpath, {this, &TriggerExtendComponent::IconClickEventHandler},
                               {.isopClick = true, .isNet = isNet, .alphaTime = m_alphaTime});
}

// The kind is only a condition here: the click goes the way of a real tap and reaches all Click
// callbacks of the box.
void TriggerExtendComponent::ExecuteEvent(ComponentClass kind) {
    InitIcon();
    if (ClickIconBoo && _dicEvent.contains(kind))
        ClickIconBoo->OnClickPoint->Click();
}

void TriggerExtendComponent::ExecuteEvent(ComponentClass kind, bool state) {
    InitIcon();
    // Only the state kept in the icon changes; no callback is called.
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
    // The icon is hidden by now, but nothing starts or stops while the user rides or fishes.
    if (IsRidingOrFishing())
        return;
    // Reported before the callbacks run, as those may change which kinds are registered.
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
        // All Click kinds share one start time, since one tap starts them together. A tap at
        // 10:00:00 and the next at 10:01:30 give a duration of 90 seconds.
        if (state)
            Excutetimer = LocalNow();
        else
            properties.Set("duration",
                           std::chrono::duration<double>(LocalNow() - Excutetimer).count());
        PalluPlatformSDK::GetInstance()->TaEvent(state ? "start_component" : "end_component",
                                                 properties);
    }
}
