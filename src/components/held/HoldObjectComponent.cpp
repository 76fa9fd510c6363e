/*
 * Hangs copies of a placed thing on the avatars that hold it and keeps clients in step about that.
 * Play and Stop deal with the user's own copy and send messages. NetSync, OnAvatar and ShowOnAll
 * learn from messages or the last shared state what others hold, and lead to ShowOn, which
 * replaces the copy on one avatar. PlayerSet lists what is held at each place, so list and copies
 * have to change together.
 */
#include "components/held/HoldObjectComponent.h"

#include "avatar/body/CustomRoleController.h"
#include "chat/panel/CommonChatMono.h"
#include "components/effects/EffectBinderComponent.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(HoldObjectComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(HoldObjectSaveData, ComponentData,
         FIELDS(holdPosiiton, LocalPosition, LocalRotate, LocalScale))
}

constexpr const char* Key = "HoldComponentSync";

bool HoldObjectComponent::InitObject(const SavedComponent& saved) {
    return saved.box && saved.icon &&
           PAEditorComponentExtension::InitObject<HoldObjectComponent>(
               ComponentClass::HoldObjectSave, saved);
}

void HoldObjectComponent::Share() {
    SharedKeys::Hear<Protos::HoldComponentSync>(Key, &HoldObjectComponent::NetSync);
    Watcher::On(MessageTypes::AiCreatSure, {&HoldObjectComponent::OnAvatar});
}

// -- The copies ------------------------------------------------------------------------------------------------------

Ref<Node> HoldObjectComponent::BoneOf(const Node& avatar, int place) {
    constexpr const char* bones[] = {"Hand_L", "Hand_R",   "Foot_L",
                                     "Foot_R", "Spine_03", "Bip001 HeadNub"};
    auto body = avatar.GetBelow<VantaClient::CustomRoleController>(Inactive::Include);
    // The place comes from saved data; one outside 0 to 5 gives no bone instead of a read past the
    // table.
    const bool isKnown = place >= 0 && place < int(std::size(bones));
    return body && isKnown ? body->GetBonePos(bones[place]) : nullptr;
}

Ref<Node> HoldObjectComponent::MakeCopy(const RoleBase& avatar) const {
    auto bone = BoneOf(avatar.ThisNode(), data->holdPosiiton);
    if (!bone)
        return {};
    auto copy = ConstantUtils::CopyMeshGameobject(selement());
    copy->SetParent(bone);
    // The saved position, angles and scale are relative to the bone, so they are set once the copy
    // hangs there.
    copy->SetLocalPosition(data->LocalPosition);
    copy->SetLocalAngles(data->LocalRotate);
    copy->SetLocalScale(data->LocalScale);
    if (auto effects = Get<EffectBinderComponent>())
        effects->ShowAt(copy);
    return copy;
}

void HoldObjectComponent::Destroyed() {
    // The copies hang on the avatars' bones and not below this thing, so they have to be destroyed
    // one by one.
    Destroy(m_Instanceparent);
    for (const auto& [userId, copy] : aiGames)
        Destroy(copy);
}

// -- The user --------------------------------------------------------------------------------------------------------

static void ShowDropButton(bool show) {
    if (auto hud = *CommonChatMono::Instance)
        hud->holdButton->ThisNode().SetActive(show);
}

static bool HasDropButton() { // some games hide the room's buttons
    auto hud = *CommonChatMono::Instance;
    return hud && hud->ThisNode().IsActive();
}

void HoldObjectComponent::Play() {
    const bool hasButton = HasDropButton();
    if (m_isPlay && !hasButton) // without a button, a tap on its place puts it back
        return Stop();
    auto hands = OwnPlayerSet();
    // exchange sets the flag and tells what it was, so a second Play with the button on screen
    // changes nothing. Without a PlayerSet the test ends before it, and the flag stays false.
    if (!hands || std::exchange(m_isPlay, true))
        return;
    // Without a button, its own icon has to stay.
    m_TriggerExtendComponent->SetIsContryllerTrigger(!hasButton);
    // Has to come before TellAgain, whose message is read from this list.
    hands->AddHold(data->holdPosiiton, this, false);
    m_Instanceparent = MakeCopy(*OwnPlayer());
    TellAgain();
    Watcher::On(MessageTypes::RoomJoinOK, {this, &HoldObjectComponent::TellAgain});
    ShowDropButton(true);
}

// Also called when the user is new to the room after a long time without a link.
void HoldObjectComponent::TellAgain() {
    if (auto hands = OwnPlayerSet())
        NetworkController::GetInstance()->SyncPushHold(true, hands->RetHoldString());
}

// The first message tells the others to take away this thing, the second one what is still held.
void HoldObjectComponent::Stop() {
    // Does nothing for a thing that isn't held. As the flag is cleared first, a call that comes
    // back here from one of the steps below ends at once too.
    if (!std::exchange(m_isPlay, false))
        return;
    Watcher::Off(MessageTypes::RoomJoinOK, {this, &HoldObjectComponent::TellAgain});
    Destroy(std::exchange(m_Instanceparent, nullptr));
    m_TriggerExtendComponent->SetIsContryllerTrigger(true);
    m_TriggerExtendComponent->ExecuteEvent(ComponentClass::HoldObjectSave, false);
    auto network = NetworkController::GetInstance();
    network->SyncPushHold(false, {selement()->guid});
    auto hands = OwnPlayerSet();
    // The copy is gone and the others are told by now; what is left out here is the user's own
    // list, the second message and the drop button.
    if (!hands)
        return;
    hands->RemoveHold(data->holdPosiiton);
    hands->EndUseOf(*selement()); // ends what is done with it, such as playing a guitar
    // Read after RemoveHold, so this thing is no longer in it. If it was at place 0 and another is
    // at 4, the second message names that other one and the drop button stays.
    auto rest = hands->RetHoldString();
    if (!rest.empty())
        network->SyncPushHold(true, rest);
    ShowDropButton(!rest.empty());
}

// -- The others ------------------------------------------------------------------------------------------------------

List<std::string> HoldObjectComponent::HeldBy(const std::string& userId) {
    // A last message with Start false counts as holding nothing. That fits the order in Stop,
    // where a message with Start true follows if anything is left.
    auto last = Protos::HoldComponentSync::Parse(AiController::GetInstance()->StateOf(userId, Key));
    List<std::string> guids;
    if (last && last->Start)
        for (const std::string& guid : last->Guid)
            guids.push_back(guid);
    return guids;
}

void HoldObjectComponent::NetSync(const Protos::HoldComponentSync& message, const SharedBy& by) {
    // Each message names all that they hold, as the user may have missed earlier ones.
    for (const auto& element : SceneElement::WithComponent(ComponentClass::HoldObjectSave))
        if (auto thing = element->Get<HoldObjectComponent>()) {
            // With Start false this is false for each thing, named or not: all copies on that
            // person go, and the second message from Stop brings back the rest.
            bool holds = message.Start &&
                         std::ranges::find(message.Guid, element->guid) != message.Guid.end();
            // Skips things that this person hasn't held here. ShowOn empties an entry but leaves
            // its key, so a thing once held goes on being passed to it.
            if (holds || thing->aiGames.contains(by.userId))
                thing->ShowOn(by.userId, holds);
        }
}

// Avatar and thing may come in any order.
void HoldObjectComponent::OnAvatar(const Ref<Ai>& ai) {
    // Builds a message from the kept state, as the real one may have come before this avatar was
    // there. Start is true even if nothing is held; the empty list then makes holds false for each
    // thing.
    Protos::HoldComponentSync now;
    now.Start = true;
    now.Guid = HeldBy(ai->AiUserId);
    NetSync(now, {ai->AiUserId, true});
}
void HoldObjectComponent::InitComplete() { // its surface, effects and parts are still to come
    engine::CallLater(this, 0, {this, &HoldObjectComponent::ShowOnAll});
}
void HoldObjectComponent::ShowOnAll() {
    // Asks again every 0.2 seconds, since a copy made too early would lack what is still loading.
    if (!selement()->isAllLoaded) {
        engine::CallLater(this, 0.2f, {this, &HoldObjectComponent::ShowOnAll});
        return;
    }
    // For a thing that comes after the avatars; OnAvatar covers the other order.
    for (const auto& [userId, ai] : AiController::GetInstance()->All())
        if (HeldBy(userId).Contains(selement()->guid))
            ShowOn(userId, true);
}

void HoldObjectComponent::ShowOn(const std::string& userId, bool holds) {
    auto ai = AiController::GetInstance()->GetAi(userId);
    // The old copy goes before the avatar is looked at and even if holds is true, so a repeated
    // message doesn't leave two copies on one person.
    if (auto* before = aiGames.Get(userId))
        Destroy(std::exchange(*before, nullptr));
    auto hands = ai ? ai->Get<PlayerSet>() : nullptr;
    if (!hands)
        return;
    if (holds) {
        aiGames[userId] = MakeCopy(*ai);
        hands->AddHold(data->holdPosiiton, this, true);
    } else if (hands->GetHoldObjGuid(data->holdPosiiton) == selement()->guid) {
        // Cleared only while this thing is listed there. If a message swaps A for B at place 1 and
        // B has its turn first, A finds B's guid and leaves the entry alone.
        hands->RemoveHold(data->holdPosiiton);
    }
}
