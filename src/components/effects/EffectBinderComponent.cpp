/*
 * Starts and stops a set of particle effects on an element and keeps the room in step. What the
 * user does comes in through Play and Stop, which show it here and tell the others; what others do
 * comes in through NetSync. Both ways lead to ShowState, which hides what is there and then plans
 * each effect after its own delay. m_isPlay means that the user's own start still counts, isShown_
 * what should be visible. Delayed calls go through change_ or tap_, so that a newer change cancels
 * the older plans.
 */
#include "components/effects/EffectBinderComponent.h"

#include "assets/download/Fetch.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/Watcher.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Tween.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(EffectBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(EffectSubitemData, Record,
         FIELDS(fxName, fxDesc, fxIcon, fxdelayTime, LocalPosition, LocalRotate, LocalScale))
DESCRIBE(EffectBinderSaveData, ComponentData,
         FIELDS(isloop, delayTime, playType, effectSubitems, restartTime, ison, effectTimeSync))
} // namespace ObjComponentConfig

constexpr auto Kind = ComponentClass::EffectBinderSave;
constexpr const char* Key = "EffectRoomSync";
static bool IsAtOnce(const ObjComponentConfig::EffectBinderSaveData& data) {
    return TriggerType(data.playType) == TriggerType::AtOnce; // each client starts it by itself
}

bool EffectBinderComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    if (!saved.box || !saved.icon || !settings)
        return false;
    // Later loops use the entries without a test, so empty ones have to go here.
    std::erase(settings->effectSubitems, nullptr);
    return PAEditorComponentExtension::InitObject<EffectBinderComponent>(
        Kind, saved, {.type = TriggerType(settings->playType)});
}

void EffectBinderComponent::Share() {
    SharedKeys::Hear<Protos::EffectRoomSync>(Key, &EffectBinderComponent::NetSync);
}
void EffectBinderComponent::NetSync(const Protos::EffectRoomSync& message, const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto effects = element ? element->Get<EffectBinderComponent>() : nullptr;
    if (!effects || !NetworkController::GetInstance()->GivesWay(Key, message, by.userId))
        return;
    if (effects->StaysOn())
        Watcher::Dispatch(RoomEvents::OthersChose, Key, effects->State(message.Isexecute));
    // A stop from somebody else is overruled only for an effect that runs while people stand in
    // it, when the user still does and it is visible. With a time limit, say 5 seconds, the stop
    // is obeyed.
    const bool goesOn = !message.Isexecute && effects->isForUser_ && effects->isShown_ &&
                        // The user still needs it: it goes on without beginning anew.
                        effects->data->effectTimeSync <= 0;
    effects->m_isPlay = goesOn; // false: the user can't end it any more
    if (goesOn)
        effects->TellAgain();
    else
        effects->ShowState(message.Isexecute);
}

// Whether it goes on when the user has left.
bool EffectBinderComponent::StaysOn() const {
    // True for a tapped effect without a time limit that is a switch or loops. A looping one with
    // a limit of 0 stays on; with a limit of 5 it doesn't, as it ends by itself.
    return TriggerType(data->playType) == TriggerType::Click && data->effectTimeSync <= 0 &&
           (data->ison || data->isloop);
}
// What the room is told, whoever has switched it.
std::string EffectBinderComponent::State(bool on) const {
    Protos::EffectRoomSync state;
    state.Guid = selement()->guid;
    state.Isexecute = on;
    return state.Serialize();
}
void EffectBinderComponent::Tell(bool on) const {
    NetworkController::GetInstance()->EffectRoomsSync(on, selement()->guid);
    if (StaysOn())
        Watcher::Dispatch(RoomEvents::BoardShared, Key, State(on));
}

// Tells the others after a pause that it goes on for the user. At once, it would cross the message of who has just
// left, and they would insist on theirs.
void EffectBinderComponent::TellAgain() {
    constexpr float Pause = 1.5f;
    // Several people leaving within the pause lead to one message, as each call cancels the one
    // before. No other plan is lost: only effects of the Enter type without a limit get here, and
    // for those Play plans neither Arm nor End.
    tap_.Next();
    auto tell = [this] {
        // Asked when the pause is over, because Stop doesn't cancel this plan and the user may
        // have stepped out meanwhile.
        if (m_isPlay)
            Tell(true);
    };
    engine::CallLater(this, Pause, tap_.IfWanted(tell)).SetRealTime();
}

void EffectBinderComponent::StepOut() {
    // End passes over what the user hasn't started, so effects that belong to others keep running.
    // Tapped ones without a limit are left on for the room.
    for (const auto& element : SceneElement::WithComponent(Kind))
        if (auto effects = element->Get<EffectBinderComponent>();
            effects && (TriggerType(effects->data->playType) == TriggerType::Enter ||
                        effects->data->effectTimeSync > 0)) // newcomers would still be told of it
            effects->End();
}

// Somebody may have started it before it stood here.
void EffectBinderComponent::InitComplete() {
    // Goes by the last state that each of the others has shared. It is only shown: m_isPlay stays
    // as it is and nothing is told, since the start isn't the user's.
    auto others = AiController::GetInstance();
    for (const auto& [userId, ai] : others->All())
        if (auto last = Protos::EffectRoomSync::Parse(others->StateOf(userId, Key));
            last && last->Isexecute && last->Guid == selement()->guid)
            ShowState(true);
}

// -- Starting and stopping -------------------------------------------------------------------------------------------

void EffectBinderComponent::Play() {
    m_isPlay = true;
    // Remembered apart from m_isPlay, since NetSync needs to know that the user is still standing
    // there, not just that they started it.
    isForUser_ = TriggerType(data->playType) == TriggerType::Enter;
    ShowState(true);
    if (IsAtOnce(*data))
        return;
    Tell(true);
    // Cancels what the last start had planned. With a restart time of 2 and a limit of 5, a tap at
    // 0 plans the end for 5; a second tap at 3 drops that, and it ends at 8.
    tap_.Next();
    auto later = [this](float seconds, void (EffectBinderComponent::*what)()) {
        engine::CallLater(this, seconds, tap_.IfWanted(this, what)).SetRealTime();
    };
    // A switch isn't armed by time, as ShowState sets its trigger at each change. A negative
    // restart time leaves the trigger as it is.
    if (!data->ison && TriggerType(data->playType) == TriggerType::Click && data->restartTime >= 0)
        later(data->restartTime, &EffectBinderComponent::Arm);
    if (data->effectTimeSync > 0)
        later(data->effectTimeSync, &EffectBinderComponent::End);
}

void EffectBinderComponent::End() {
    if (m_isPlay) // stopped by the user, it may be somebody else's now
        Stop();
}
void EffectBinderComponent::Stop() {
    isForUser_ = false;
    // The flag is cleared in either case, but only the Enter type returns here. A tapped effect
    // goes on to be switched off even if somebody else had started it.
    if (!std::exchange(m_isPlay, false) && TriggerType(data->playType) == TriggerType::Enter)
        return; // ended before the user stepped out, it may be somebody else's now
    ShowState(false);
    if (!IsAtOnce(*data))
        Tell(false);
}

// Switching on brings back only effects that start at once; the others wait for their trigger.
// Switching off hides any of them. The room isn't told.
void EffectBinderComponent::SwitchKind(bool on) { ShowState(on && IsAtOnce(*data)); }

void EffectBinderComponent::Arm() {
    if (m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, false);
}

// -- What shows ------------------------------------------------------------------------------------------------------

void EffectBinderComponent::ShowState(bool state) {
    // Set before anything is planned, because a load that finishes later looks at it to decide
    // whether to start.
    isShown_ = state;
    // Drops effects still waiting for their delay. With delays of 0 and 2 seconds, switching off
    // after 1 keeps the second from appearing.
    change_.Next();
    // The next tap switches it back, whoever has switched it.
    if (IsSwitch() && m_TriggerExtendComponent)
        m_TriggerExtendComponent->ExecuteEvent(Kind, state);
    // Done for a start as well, so that one that is already running begins anew with its delays.
    for (const auto& [number, effect] : _dicParticals)
        if (effect)
            effect->SetActive(false);
    if (!state)
        return;
    auto later = [this](float seconds, const std::function<void()>& what) {
        return engine::CallLater(this, seconds, change_.IfWanted(what));
    };
    for (const auto& effect : data->effectSubitems)
        later(effect->fxdelayTime, [=, this] { Show(effect); });
    // Ends it here, too: the phone that started it may be asleep by then.
    if (data->effectTimeSync > 0 && !IsAtOnce(*data))
        later(data->effectTimeSync, [this] { ShowState(false); }).SetRealTime();
}

void EffectBinderComponent::Show(const Effect& effect) {
    // The position in the list is the key, not the bundle's name, so two entries with the same
    // bundle keep separate nodes.
    const std::string number =
        ToText(std::ranges::find(data->effectSubitems, effect) - data->effectSubitems.begin());
    auto show = [=, this](const Ref<Node>& node) {
        auto& known = _dicParticals[number];
        if (known && known != node)
            Destroy(node); // it was started twice while it loaded
        else
            known = node;
        // The load may have failed, or the effect may have been switched off meanwhile. In the
        // second case the node is kept for the next start.
        if (known && isShown_)
            Start(known, effect);
    };
    if (auto known = _dicParticals[number])
        return show(known);
    LoadParticle(effect, &ThisNode(), {this, show});
}

void EffectBinderComponent::Start(const Ref<Node>& node, const Effect& effect) const {
    node->SetLocalPosition(effect->LocalPosition);
    node->SetLocalAngles(effect->LocalRotate);
    node->SetLocalScale(effect->LocalScale);
    node->SetActive(true);
    for (const auto& particles : node->GetAllBelow<engine::Particles>(Inactive::Include)) {
        // Only adds looping: particles that loop in their bundle go on doing so when the setting
        // is off.
        particles->loops |= data->isloop;
        particles->Play();
    }
}

void EffectBinderComponent::ShowAt(const Ref<Node>& copy) const {
    // The copy may contain the effects that were already loaded below the original. They are
    // removed by name, or they would show beside the ones loaded next.
    for (const auto& [number, shown] : _dicParticals)
        if (auto still = shown ? copy->Find(shown->Name()) : nullptr)
            Destroy(still);
    for (const auto& effect : data->effectSubitems) {
        auto start = [=, this](const Ref<Node>& node) {
            // Loading hands over no node when the effect can't be had; the other effects still
            // start.
            if (node)
                Start(node, effect);
        };
        engine::CallLater(copy, effect->fxdelayTime,
                          [=, this] { LoadParticle(effect, copy, {this, start}); });
    }
}

void EffectBinderComponent::LoadParticle(const Effect& effect, const Ref<Node>& parent,
                                         const Callback<Ref<Node>>& callback) {
    FetchCopy(effect->fxDesc, DownType::Fx, callback, parent);
}
