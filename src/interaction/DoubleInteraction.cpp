/*
 * Runs what two people do together, for the user and for others in the room. SendAction makes a
 * pair and sends an invitation; ReceiverInvite handles the steps that come back, starting a pair
 * on Accept and letting go on the closing ones. intsactiList holds the pairs, whether asked or
 * started, while uiddouble on an avatar names the one it is engaged with, so both have to be
 * brought up to date when something ends. Accepts whose people aren't all here yet wait in AiWait
 * until AiCreatSure finds both avatars.
 */
#include "interaction/DoubleInteraction.h"

#include "chat/heads/VoiceUISet.h"
#include "chat/panel/CommonChatMono.h"
#include "components/CLoadComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "interaction/DoubleActionInviteUI.h"
#include "interaction/DoubleInteractActionUI.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(DoubleInteraction, Singleton<DoubleInteraction>)

using Protos::SendPlayerInter;

constexpr float Deep = 0.2f; // nobody hugs under water

static bool IsUnderWater() { return OwnPlayer() && OwnPlayer()->UnderWaterDepth() > Deep; }

// Why the user can't do anything with others now; "" when they can.
static std::string WhyNot() {
    auto busy = CLoadComponent::GetInstance();
    if (IsUnderWater())
        return "水中禁止交互";
    if (!busy->IsInteraction_ing())
        return "";
    const std::string why = busy->InteractionContent();
    return why.empty() ? "当前状态无法进行交互" : why;
}

static Ref<Ai> AvatarOf(const std::string& userId) {
    return AiController::GetInstance()->GetAi(userId);
}
// HoldHand has to stay the last kind: numbers from 0 to 9 pass, and a kind added after it would be
// turned away.
static bool IsKind(int number) { return number >= 0 && number <= int(DoubleAction::HoldHand); }
static void Say(const std::string& userId, DoubleAction kind, int step) {
    NetworkController::GetInstance()->PushDoublePersonAction(userId, int(kind), step);
}

void DoubleInteraction::Share() {
    SharedKeys::Hear<SendPlayerInter>(
        "PushDoublePersonAction",
        [](const SendPlayerInter& message, const SharedBy& by) {
            if (by.userId == message.SendUserID) // nobody speaks for others
                GetInstance()->ReceiverInvite(message, by.isInitial);
        },
        Lasting::Yes, [](const SendPlayerInter& message) { return message.Type < Close; });
    RoomService::Register([]() -> Ref<RoomService> { return GetInstance(); });
}

void DoubleInteraction::Created() {
    Singleton::Created();
    DoubleActionInviteUI::ForgetMuted();
    Watcher::On(MessageTypes::AiCreatSure, {this, &DoubleInteraction::AiCreatSure});
    Watcher::On(MessageTypes::cancelDoubleAction, {this, &DoubleInteraction::CancelDoubleAction});
    Watcher::On(MessageTypes::roomoffline, {this, &DoubleInteraction::OnLinkLost});
    Watcher::On(MessageTypes::BlockThisUser, {this, &DoubleInteraction::OnBlocked});
    Watcher::On("TakeRideReconnect", {this, &DoubleInteraction::OnOwnLinkLost});
}

void DoubleInteraction::PerFrame() {
    // The list also holds pairs of other people; when the user is in none of them,
    // CancelDoubleAction does nothing.
    if (!intsactiList.empty() && IsUnderWater())
        CancelDoubleAction();
}

Routine DoubleInteraction::Wait(float seconds, Callback<> then) {
    co_await Seconds(seconds);
    then();
}

// -- Asking ---------------------------------------------------------------------------------------------------------

// The user is busy from now on, and has a button to let go.
static void SetBusy() {
    PlayerController::GetInstance()->Take(
        {DoubleInteraction::GetInstance(), &DoubleInteraction::CancelDoubleAction},
        UseInteractionState::doubleActionImageCard);
    Watcher::Dispatch(MessageTypes::closeUniversal_but, true, 0);
}

void DoubleInteraction::SendAction(DoubleAction action, const Ref<Ai>& ai) {
    // An avatar engaged with anybody can't be asked. If it is engaged with the user, a request
    // between the two is already open, and the toast says so.
    if (!ai->uiddouble.empty())
        return Toast(ai->uiddouble == OwnId() ? "正在请求中" : "与他人交互中");
    if (const std::string why = WhyNot(); !why.empty())
        return Toast(why);
    auto pair = GetInteractTypeSet(OwnPlayer(), ai); // may end an older pair
    // Comes after the pair is made, so that the end of an older pair is over before the user is
    // marked busy for the new one.
    SetBusy();
    // The pair exists from here on but hasn't started; that waits for the other's Accept.
    pair->InitiativeSend(action);
    ai->SelectSend(int(action));
    Say(ai->AiUserId, action, Invite);
}

// Sends the given closing step, then lets go on this side: ends the user's pair if it is with this
// avatar, and frees the avatar if it is engaged with the user. Used for giving up, for closing and
// for acknowledging, so the caller picks the step.
void DoubleInteraction::InitiatInviterefuse(int ActionType, const Ref<Ai>& ai, int type) {
    Say(ai->AiUserId, DoubleAction(ActionType), type);
    if (auto pair = GetStopRole(); pair && pair->IsOf(ai))
        pair->InviteEnd();
    ai->isselectDo = false;
    if (ai->uiddouble == OwnId()) // whether they answer or not
        ai->AiCancelState();
}

// Tells the room, too: newcomers would still see the two together.
void DoubleInteraction::OnGone(const Ref<Ai>& ai) {
    if (auto pair = GetStopRole(); pair && pair->IsOf(ai))
        Say(ai->AiUserId, pair->currentDoubleEnum, Close);
    // Cleared before End, which takes back an open card. Its callback then finds that they are no
    // longer engaged with the user and shows a toast, and no Refuse goes to somebody who has left.
    ai->uiddouble.clear();
    End(ai);
}

// Their place in the room is kept for a while, but nobody waits for them in their arms.
void DoubleInteraction::OnLinkLost(const std::string& userId, int isLost) {
    auto ai = AvatarOf(userId);
    if (!isLost || !ai)
        return;
    // Read before anything is ended below, since PutAside still needs to know who carried whom.
    const auto with = GetStopAi(ai);
    const auto carrier = with && with->Carries(ai) ? with->OtherThan(ai) : nullptr;
    // The user's own pair is closed for the whole room. For a pair of others only the local avatar
    // is reset, and only when it is being carried.
    if (auto pair = GetStopRole(); pair && pair->IsOf(ai))
        InitiatInviterefuse(int(pair->currentDoubleEnum), ai, Close);
    else if (carrier || ai->uiddouble == OwnId()) // who asked would hear no answer
        ai->AiCancelState();
    if (carrier) // otherwise they would stand inside the other one until they are back
        InteractTypeSet::PutAside(*ai, *carrier, with->currentDoubleEnum);
}

void DoubleInteraction::OnOwnLinkLost() {
    const auto pair = GetStopRole();
    const auto other = pair ? pair->OtherThan(OwnPlayer()).As<Ai>() : nullptr;
    // Asked before the cancel, while the pair is still whole. The shared pointer keeps the pair
    // alive, so its kind can be read afterwards.
    const bool carries = other && pair->Carries(other);
    CancelDoubleAction();
    if (carries)
        InteractTypeSet::PutAside(*other, *OwnPlayer(), pair->currentDoubleEnum);
}

void DoubleInteraction::OnBlocked(const std::string& userId) {
    // An open card of theirs is answered with no. A pair with them is cancelled below, and pairs
    // between others go on.
    DoubleActionInviteUI::TakeBack(userId);
    auto pair = GetStopRole();
    if (auto ai = AvatarOf(userId); ai && pair && pair->IsOf(ai))
        CancelDoubleAction();
}

void DoubleInteraction::CancelDoubleAction() {
    auto pair = GetStopRole();
    if (!pair)
        return;
    // The pair knows its two roles but the message needs an avatar's id, so the partner is looked
    // up among all avatars. Cancel, unlike Close, makes the other side answer with Acknowledge.
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (ai && pair->IsOf(ai))
            return InitiatInviterefuse(int(pair->currentDoubleEnum), ai, Cancel);
    pair->InviteEnd(); // the other is gone already
}

// -- What the others say -----------------------------------------------------------------------------------------------

static bool IsFor(const SendPlayerInter& message, const std::string& userId) {
    // A message to Nobody ends things with whoever the partner is, so it matches every id.
    return message.BeinterUserID == userId || message.BeinterUserID == DoubleInteraction::Nobody;
}

void DoubleInteraction::ReceiverInvite(const SendPlayerInter& message, bool isstart) {
    // The number comes from another client and later picks the card's question from a table, so
    // one outside the known kinds must stop here.
    if (!IsKind(message.ActionType))
        return Log::Warning("an unknown thing to do together: " + ToText(message.ActionType));
    bool isToMe = message.BeinterUserID == OwnId();
    // For what was already going on when the user came, avatars may not be there yet. Only accepts
    // between others are kept, for AiCreatSure to start; old invitations are dropped.
    if (isstart) {
        if (message.Type == Accept && !isToMe)
            AiWait.push_back(message);
        return;
    }
    // Either of the two can end it. If B's Accept to A is waiting, a Close from B to A matches the
    // first line and one from A to B the second; without this a finished pair would start once
    // both avatars are here.
    if (message.Type >= Close)
        std::erase_if(AiWait, [&](const SendPlayerInter& one) {
            return (one.SendUserID == message.SendUserID && IsFor(message, one.BeinterUserID)) ||
                   (one.BeinterUserID == message.SendUserID && IsFor(message, one.SendUserID));
        });
    // Comes after the waiting list is tidied, because somebody without an avatar yet can still end
    // a waiting pair.
    auto ai = AvatarOf(message.SendUserID);
    if (!ai)
        return;
    auto pair = GetStopRole();
    bool isOurs = isToMe && pair && pair->IsOf(ai); // otherwise the user has given up meanwhile
    // Both tell the room that it is over, whoever is faster: what they told last is what newcomers hear.
    if (message.BeinterUserID == Nobody && pair && pair->IsOf(ai) && pair->HasStarted() &&
        !InteractTypeSet::IsCarried(pair->currentDoubleEnum))
        return pair->OnEnd();
    // The closing steps break out and free the sender's avatar below. Invite and Accept return
    // instead, since they have just marked that avatar as engaged.
    switch (message.Type) {
    case Invite:
        ai->AiDoingInter(message.BeinterUserID);
        if (isToMe)
            OnInvited(message, ai);
        return;
    case Accept:
        ai->AiDoingInter(message.BeinterUserID);
        if (!isToMe)
            return StartBystanders(message);
        if (!isOurs) // tells the room, too, which sees the two together
            return InitiatInviterefuse(message.ActionType, ai, Close);
        if (auto chat = *CommonChatMono::Instance)
            chat->SetCloseImageCard();
        // The pair was made in SendAction and has waited for this answer.
        pair->Start(DoubleAction(message.ActionType));
        return;
    case Refuse:
        if (isOurs) {
            Toast("已拒绝你的邀请");
            InitiatInviterefuse(message.ActionType, ai, Close);
        }
        break;
    case Cancel:
        // The acknowledgement ends the exchange: Cancel is answered with Acknowledge, and
        // Acknowledge isn't answered, so the two sides don't go on replying to each other.
        if (isToMe)
            InitiatInviterefuse(message.ActionType, ai, Acknowledge);
        break;
    case Close:
    case Acknowledge: break;
    default: return;
    }
    // Who is carried refuses others, and is carried on.
    if (ai->uiddouble.empty() || IsFor(message, ai->uiddouble))
        ai->AiCancelState();
}

void DoubleInteraction::OnInvited(const SendPlayerInter& message, const Ref<Ai>& ai) {
    // Switched off again in the callback, which also runs when Show refuses without a card.
    VoiceUISet::FishEffect(message.SendUserID, true, "emote");
    DoubleActionInviteUI::Show({this,
                                [=, this](bool state) {
                                    VoiceUISet::FishEffect(message.SendUserID, false);
                                    ExecuteResponedAction(message, ai, state);
                                }},
                               ai, DoubleAction(message.ActionType));
}

void DoubleInteraction::ExecuteResponedAction(const SendPlayerInter& message, const Ref<Ai>& ai,
                                              bool state) {
    auto kind = DoubleAction(message.ActionType);
    // The card can stay open for seconds, and the asker may have given up or left meanwhile. Then
    // nothing is sent.
    if (!ai || ai->uiddouble != OwnId())
        return Toast("对方已放弃");
    // Checked again at the moment of a yes, as the user may have become busy since the card
    // appeared. A yes that can't be kept is sent as Refuse.
    const std::string why = state ? WhyNot() : "";
    if (!why.empty())
        Toast(why);
    if (!state || !why.empty())
        return Say(message.SendUserID, kind, Refuse);
    // The asker is the front one here, as in SendAction and StartBystanders, so every client
    // builds the pair the same way round.
    auto pair = GetInteractTypeSet(ai, OwnPlayer());
    SetBusy();
    pair->Start(kind);
    Say(message.SendUserID, kind, Accept);
}

// -- Two others ----------------------------------------------------------------------------------------------------------

void DoubleInteraction::StartBystanders(const SendPlayerInter& message) {
    // Accept is sent by the one who was asked, so its receiver is the asker and goes in front.
    auto front = AvatarOf(message.BeinterUserID), back = AvatarOf(message.SendUserID);
    // Waits only if the room knows this person but the avatar isn't made yet. For an unknown id
    // the message is dropped.
    if (!front && AiController::GetInstance()->GetAIUserInfo(message.BeinterUserID))
        AiWait.push_back(message);
    if (!front || !back)
        return;
    front->AiInterState(back->AiUserId); // also when the user came later
    back->AiInterState(front->AiUserId);
    GetInteractTypeSet(front, back)->Start(DoubleAction(message.ActionType));
}

void DoubleInteraction::AiCreatSure(const Ref<Ai>& ai) {
    for (auto it = AiWait.begin(); it != AiWait.end(); ++it)
        if (it->BeinterUserID == ai->AiUserId || it->SendUserID == ai->AiUserId) {
            // The partner is still missing, so the entry stays for the time their avatar is made.
            if (!AvatarOf(it->BeinterUserID) || !AvatarOf(it->SendUserID))
                continue;
            // Copied because erase destroys the entry, and the iterator can't be used after it
            // either.
            auto message = *it;
            AiWait.erase(it);
            return StartBystanders(message);
        }
}

// -- All pairs --------------------------------------------------------------------------------------------------------------

Shared<InteractTypeSet> DoubleInteraction::GetInteractTypeSet(const Ref<RoleBase>& front,
                                                              const Ref<RoleBase>& back) {
    // Only started pairs are ended here; one that still waits for an answer is left in the list.
    for (const auto& one : {front, back}) // an older pair may not have heard of its end
        if (auto old = GetStopAi(one); old && old->HasStarted())
            old->InviteEnd();
    intsactiList.push_back(Create<InteractTypeSet>(front, back));
    return intsactiList.back();
}

Shared<InteractTypeSet> DoubleInteraction::GetStopRole() const {
    return OwnPlayer() ? GetStopAi(OwnPlayer()) : nullptr;
}
Shared<InteractTypeSet> DoubleInteraction::GetStopAi(const Ref<RoleBase>& ai) const {
    // The first match, started or still waiting; callers that need a running pair have to ask
    // HasStarted.
    for (const auto& pair : intsactiList)
        if (pair->IsOf(ai))
            return pair;
    return nullptr;
}

bool DoubleInteraction::IsWith(const Ref<Ai>& ai) const {
    auto pair = GetStopRole();
    return pair && pair->HasStarted() && pair->IsOf(ai);
}

void DoubleInteraction::End(const Ref<Ai>& ai) {
    DoubleActionInviteUI::TakeBack(ai->AiUserId);
    auto pair = GetStopAi(ai);
    if (!pair)
        return;
    // Found before the pair ends. In a pair that hasn't started the other one hasn't joined, so
    // there is nobody to free.
    auto other = pair->HasStarted() ? pair->OtherThan(ai).As<Ai>() : nullptr;
    pair->InviteEnd();
    if (other && other->uiddouble == ai->AiUserId) // otherwise they are with somebody new
        other->AiCancelState();
}

void DoubleInteraction::ExitScene() {
    DoubleActionInviteUI::Hide();
    DoubleInteractActionUI::Clear();
    // The list is emptied first, so the loop walks a copy of its own even if ending a pair changes
    // intsactiList.
    for (const auto& pair : std::exchange(intsactiList, {}))
        pair->InviteEnd();
    // Waiting accepts belong to the room being left; kept, they could start a pair in the next
    // one.
    AiWait.clear();
}
