/*
 * Hangs an object from ropes and lets avatars ride it. Enter builds the rope rig and puts the
 * object below its weight; Play and Stop begin and end the local user's ride, and NetSync does so
 * for others from their messages. They attach and detach the avatar through PersonLocal, unless
 * the object has a seat component that handles it. m_isPlay guards the user's ride, and waiting_
 * notes who is on an object that doesn't exist yet.
 */
#include "components/motion/RopeCorpComponent.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "components/motion/RopeBinderParentTU.h"
#include "components/seats/SingPersonActionComponent.h"
#include "core/events/Watcher.h"
#include "engine/animation/Follower.h"
#include "engine/scene/Tween.h"
#include "engine/templates/Template.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(RopeCorpComponent, TypedComponent)

bool RopeCorpComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<Data>();
    if (!saved.box || !saved.icon || !settings ||
        !PAEditorComponentExtension::InitObject<RopeCorpComponent>(
            ComponentClass::OBIRopeSave, saved, {.type = TriggerType(settings->triggerType)}))
        return false;
    saved.element->Get<RopeCorpComponent>()->Enter();
    return true;
}

void RopeCorpComponent::Share() {
    SharedKeys::Hear<Protos::RopeRoomSync>("RopeRoomSync_", &RopeCorpComponent::NetSync,
                                           Lasting::Yes, &Protos::RopeRoomSync::Isexecute);
}

// Makes the rope: the thing hangs below its weight from now on.
void RopeCorpComponent::Enter() {
    if (m_ropeBinderParentTU)
        return;
    auto rig = engine::BuildTemplate("Model/Component_Model/rope", ThisNode().Parent());
    rig->SetPosition(ThisNode().Position());
    m_ropeBinderParentTU = rig->Get<RopeBinderParentTU>();
    auto weight = m_ropeBinderParentTU->target();
    weight->damping = data->damping;
    // The object keeps its place in the world, so it doesn't jump on becoming the weight's child.
    ThisNode().SetParent(&weight->ThisNode(), Keep::WorldPlace);
    for (const auto& rope : data->datas)
        if (rope)
            m_ropeBinderParentTU->CreatRope(rope);
    // Runs over a copy, as the body erases from the original. These are riders whose message came
    // before this object did.
    for (const auto& [userId, guid] : Map(*waiting_))
        if (auto ai = AiController::GetInstance()->GetAi(userId); guid == selement()->guid) {
            waiting_->erase(userId);
            if (ai)
                PersonLocal(true, *ai);
        }
}

void RopeCorpComponent::Destroyed() {
    if (!Get<SingPersonActionComponent>()) // a seat lets go of them itself
        for (const auto& ai : ThisNode().GetAllBelow<Ai>(Inactive::Include))
            PersonLocal(false, *ai);
    if (m_ropeBinderParentTU)
        Destroy(&m_ropeBinderParentTU->ThisNode());
}

// -- The user --------------------------------------------------------------------------------------------------------

// Who hangs there has no collider: the box feels them leave on getting on, and come on getting off. Only real steps out
// of it count.
void RopeCorpComponent::ClickEventHandler(bool on) {
    if (TriggerType(data->triggerType) != TriggerType::Enter)
        return ComponentUniBase::ClickEventHandler(on);
    // Getting on brings an off while m_isPlay is true, which leaves wasOn_ set. The on after Stop
    // is then ignored, and the next off, with the user no longer riding, allows a new ride.
    if (on && !wasOn_)
        Play();
    else if (!on && !m_isPlay)
        wasOn_ = false;
}

// If the thing has a seat, the seat takes the avatar.
void RopeCorpComponent::Play() {
    auto player = OwnPlayer();
    if (!player || m_isPlay || !m_ropeBinderParentTU)
        return;
    // wasOn_ stays true if the seat refuses, so an Enter box has to be left before it tries again.
    m_isPlay = wasOn_ = true;
    if (auto seat = Get<SingPersonActionComponent>()) {
        if (!seat->Use(true)) { // the seat may be taken by now
            m_isPlay = false;
            return EnterClickTriggerExit();
        }
    } else {
        PlayerController::GetInstance()->Take({this, &RopeCorpComponent::Stop}, {},
                                              PlayerController::Stick::Free);
        // Position sync ends before the avatar is hung on the object, and Stop takes it up again
        // only after the avatar is back where it was.
        PlayerSync::Instance()->RemoveSyncPositionBase(player);
        PersonLocal(true, *player);
        player->Stand(Player::Softly); // ends a jump or swimming
        Watcher::On("TakeRideReconnect", {this, &RopeCorpComponent::Stop}); // the link is lost
    }
    player->Get<PlayerSet>()->AddIPriorityLoad(this); // the avatar's next action ends this one
    auto hook = m_ropeBinderParentTU->source_transform();
    // Only the hook is pulled; the weight goes after it, which gives the bounce. A distanceSpace
    // of 8 counts as 5, a negative one as 0.
    engine::MoveLocalTo(hook, {0, -std::clamp(data->distanceSpace, 0.f, 5.f), 0},
                        data->durationTime);
    NetworkController::GetInstance()->RopeRoomSync(true, selement()->guid);
    if (auto button = m_TriggerExtendComponent ? m_TriggerExtendComponent->ClickIconBoo : nullptr)
        button->Group_Hide();
}

void RopeCorpComponent::Stop() {
    // The flag is cleared before anything else, so a further call, such as from Disabled after a
    // normal stop, ends here and sends no second message.
    if (!std::exchange(m_isPlay, false))
        return;
    Watcher::Off("TakeRideReconnect", {this, &RopeCorpComponent::Stop});
    auto hook = m_ropeBinderParentTU->source_transform();
    // A pull still under way would go on moving the hook after the reset, so it is ended first.
    engine::KillTweens(hook);
    hook->SetLocalPosition({});
    NetworkController::GetInstance()->RopeRoomSync(false, selement()->guid);
    auto player = OwnPlayer();
    if (player)
        player->Get<PlayerSet>()->RemoveIPriorityLoad(this);
    if (auto seat = Get<SingPersonActionComponent>()) {
        seat->Use(false);
    } else if (player) {
        PersonLocal(false, *player);
        PlayerSync::Instance()->AddSyncPosition(player);
        PlayerSync::Instance()->StartPush();
        PlayerController::GetInstance()->GiveBack({this, &RopeCorpComponent::Stop});
    }
    EnterClickTriggerExit(); // the next tap gets the user on again
}

void RopeCorpComponent::PersonLocal(bool on, RoleBase& avatar) {
    Node& node = avatar.ThisNode();
    bool isUser = OwnPlayer() == Ref<RoleBase>(&avatar);
    avatar.SetEnableCharacterController(!on);
    if (on && isUser) {
        // Taken before the node gets its new parent, and for the user alone: on getting off, the
        // user returns to this spot, while others stay where the swing has them.
        m_startPositon = node.Position();
        m_startrotate = node.Angles();
    }
    const auto ai = Ref<RoleBase>(&avatar).As<Ai>();
    if (on && ai) { // to their newest place, as the steps to it are still played
        node.SetPosition(ai->NewestPosition());
        ai->IsStopUpdata = ai->IsAnimatorStopUpdata = true;
        ai->SetSyncAniState("idle");
    }
    node.SetParent(on ? &ThisNode() : nullptr, Keep::WorldPlace);
    if (on)
        return;
    node.Persist();
    if (ai)
        ai->GetOff();
    if (isUser) {
        node.SetPosition(m_startPositon);
        node.SetAngles(m_startrotate);
    }
}

// -- The others ------------------------------------------------------------------------------------------------------

void RopeCorpComponent::NetSync(const Protos::RopeRoomSync& message, const SharedBy& by) {
    auto element = SceneElement::Find(message.Guid);
    auto rope = element ? element->Get<RopeCorpComponent>() : nullptr;
    auto ai = AiController::GetInstance()->GetAi(by.userId);
    // The latest message replaces what was noted: somebody who got off before the object came must
    // not be hung on it by Enter.
    waiting_->erase(by.userId);
    if (!element && message.Isexecute)
        (*waiting_)[by.userId] = message.Guid;
    // A seat has messages of its own.
    if (!rope || !ai || element->Has(ComponentClass::SingPersonActionSave))
        return;
    // A repeated on changes nothing, and an off is obeyed only while they still hang on this very
    // object.
    const bool hangs = ai->ThisNode().Parent() == Ref<Node>(&rope->ThisNode());
    if (hangs != message.Isexecute) // not if they sit elsewhere by now
        rope->PersonLocal(message.Isexecute, *ai);
}
