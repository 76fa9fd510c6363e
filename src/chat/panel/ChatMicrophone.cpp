/*
 * Ties together the user's microphone, the button that shows it and the seats of rooms with an
 * owner. Switch hands a wish to PersonalChatVoice, while PerFrame polls the real state and
 * repaints the button, so changes made elsewhere show as well. VoiceJionSure sets the panel up for
 * the kind of room. Seat messages come in through PushUpOrDown; those that need a decision go
 * through Ask to Answer, and seats are then taken or given up in TakeSeat.
 */
#include "chat/panel/ChatMicrophone.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "room/PlayerEnterCinema.h"
#include "room/PlayerEnterShopingCenter.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/CustomUtils.h"

DESCRIBE(ChatMicrophone, Behaviour, FIELDS(button, voiceMai, upVoiceButton, downVoiceButton),
         METHODS(OnVoice, UpVoice, DownVoice))

void ChatMicrophone::Created() {
    // ChatPeople has to be on the same node: the methods below use people_ without a test.
    people_ = Get<ChatPeople>();
    people_->left.Add({this, &ChatMicrophone::OnLeft});
}
void ChatMicrophone::Destroyed() { questions_.Clear(); }

// -- Open or closed -----------------------------------------------------------------------------------------

bool ChatMicrophone::HasVoice() const { return PersonalChatVoice::Instance()->GetVoiceState(); }

void ChatMicrophone::Switch(bool opens) {
    // Passes on the state that the callback reports, not the one that was asked for. It captures
    // nothing, so it doesn't depend on this panel when it is called.
    auto tell = [](bool isOpen) { ChatVoiceSystem::PushVoice_N(isOpen, 0); };
    PersonalChatVoice::Instance()->ChangeMuteStaus(opens, Callback<bool>(tell));
}
void ChatMicrophone::OpenVoice2() { Switch(true); }
void ChatMicrophone::CloseVoice2() { Switch(false); }

void ChatMicrophone::OnVoice() {
    PersonalChatVoice::Instance()->SayItAgain();
    if (HasVoice())
        PalluPlatformSDK::GetInstance()->TaEvent("inscene_close_mic");
    else if (ChatVoiceSystem::access->channelName.empty())
        Toast("语音未接通,别人听不到你");
    Switch(!HasVoice());
}

void ChatMicrophone::OpenVoice() {
    ShowvoiceButton(true);
    if (!HasVoice())
        Switch(true);
}
void ChatMicrophone::CloseVoice() {
    ShowvoiceButton(false);
    Switch(false); // also if the phone is still asking for the microphone
}

// Rooms, services and games close it, too.
void ChatMicrophone::PerFrame() {
    bool isOpen = HasVoice();
    // Repaints only on a change. isOpen_ starts as false, so the button must look closed from the
    // beginning: a closed microphone causes no first repaint.
    if (std::exchange(isOpen_, isOpen) == isOpen)
        return;
    button->Get<engine::Picture>()->SetFill(isOpen ? "second gradient" : "hud");
    button->GetBelow<engine::Icon>(Inactive::Include)->SetIcon(isOpen ? "mic" : "mic-off");
}

// The three conditions are kept apart, so that uncovering the place doesn't bring back a button
// that isn't offered or that the user has lost.
void ChatMicrophone::PlaceButton() { button->SetActive(isOffered_ && mayTalk_ && !isCovered_); }
void ChatMicrophone::ShowvoiceButton(bool show) {
    isOffered_ = show;
    PlaceButton();
}
void ChatMicrophone::Cover(bool isCovered) {
    isCovered_ = isCovered;
    PlaceButton();
}

// -- By the kind of room ------------------------------------------------------------------------------------

template <class T>
static void AddToPlayer() {
    // Does nothing without an own player. GetOrAdd keeps a second joining from adding the
    // component twice.
    if (auto player = OwnPlayer())
        player->ThisNode().GetOrAdd<T>();
}

void ChatMicrophone::VoiceJionSure() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!room)
        return;
    auto voice = PersonalChatVoice::Instance();
    auto kind = VoiceHouseTyple::Normal;
    bool hasSeats = false;
    switch (MSceneType(room->room_type)) {
        using enum MSceneType;
    case NOR:
    case UGCScene:
        // A room of these kinds without an owner has no seats and keeps the Normal list.
        hasSeats = !people_->customScenes->master_uid.empty();
        if (hasSeats) // those who rule the room also give and take the seats
            kind = VoiceHouseTyple::Special;
        break;
    case PARTY:
    case SoulMatch:
        // There are no seats to take here, so the user counts as seated at once. The microphone
        // opens by itself unless PersonalStopMic is set.
        voice->IsUpperWheat = true;
        if (!voice->PersonalStopMic)
            Switch(true);
        if (ThisNode().Find("roleCount")->IsSwitchedOn()) // off while the chat is open in its place
            people_->ShowPeople(true);
        break;
    case PartyCinema: AddToPlayer<PlayerEnterCinema>(); break;
    case ShopingCenter: AddToPlayer<PlayerEnterShopingCenter>(); break;
    default:
        // Here, too, everybody counts as seated, but the microphone is left as it is.
        voice->IsUpperWheat = true;
        if (!RoomKind::Of(*room).hasCards)
            kind = VoiceHouseTyple::None;
    }
    voiceMai->SetActive(hasSeats);
    people_->SetListKind(kind);
    ChatVoiceSystem::PushVoice_N(HasVoice(), 0); // with a seat, where all may talk
}

// -- The seats ------------------------------------------------------------------------------------------------

static void Tell(const std::string& userId, bool upOrDown, int command) {
    CommonChatSystemProxy::Get()->SetVoiceUpOrDown(userId, upOrDown, command);
}

// Sets the voice state, both seat buttons and the talk button together, so that they can't
// disagree. Taking a seat doesn't open the microphone; giving it up closes it.
void ChatMicrophone::TakeSeat(bool takes) {
    auto voice = PersonalChatVoice::Instance();
    voice->UpVoicetimeReset();
    voice->IsUpperWheat = takes;
    if (!takes) // also if the phone is still asking for the microphone
        Switch(false);
    // A seat gives back the right to talk, but leaving one doesn't take it: after DownVoice true
    // stays true and the button remains. PushUpOrDown sets false first, which then stays false
    // until the next seat.
    mayTalk_ = mayTalk_ || takes;
    PlaceButton();
    upVoiceButton->SetActive(!takes);
    downVoiceButton->SetActive(takes);
    ChatVoiceSystem::PushVoice_N(HasVoice(), 0); // tells the others of the seat
}

void ChatMicrophone::UpVoice() {
    // Those who rule the room need nobody's consent. All others depend on the owner's answer, so
    // the owner has to be in the room.
    if (people_->Rules()) {
        TakeSeat(true);
        return Toast("操作成功\n成功上麦");
    }
    const std::string owner = people_->customScenes->master_uid;
    if (!people_->Find(owner))
        return Toast("房主不在房间");
    Tell(owner, true, Wants);
    Toast("操作成功\n发送上麦请求");
}
void ChatMicrophone::DownVoice() {
    TakeSeat(false);
    Toast("操作成功\n成功下麦");
}

void ChatMicrophone::PushUpOrDown(const Protos::VoiceUpOrDown& message, const std::string& sender) {
    if (message.OtheruserId != OwnId())
        return;
    const std::string name = engine::PeersText(message.UserName);
    // Has to come before the test of UpOrDown: a refused invitation also carries false and would
    // otherwise be taken for the loss of the seat. An accepted one needs no more than the toast,
    // as the invited user takes the seat in Answer.
    if (message.VoiceCommand == Answers)
        return Toast(name + " " + Translated(message.UpOrDown ? "同意上麦" : "拒绝上麦"));
    if (!message.UpOrDown) {
        // Set before TakeSeat, which places the button by it.
        mayTalk_ = false;
        TakeSeat(false);
        return CustomUtils::BobAlter(Translated("很遗憾") + "\n" + Translated("您被撤麦了"));
    }
    if (message.VoiceCommand == Lets) {
        TakeSeat(true);
        return CustomUtils::BobAlter("上麦申请已被通过\n成功上麦");
    }
    if (message.VoiceCommand == Wants && people_->Find(sender)) // strangers could ask for ever
        Ask(sender, name);
}

// Those who rule the room invite to a seat, all others want one.
void ChatMicrophone::Ask(const std::string& userId, const std::string& name) {
    // Somebody who isn't found counts as asking for a seat, not as inviting. Such a wish is shown
    // only to those who rule the room, and nothing is shown from blocked users.
    auto person = people_->Find(userId);
    bool invites = person && person->sortLeave != CommonChatPushList::Guest;
    if ((!invites && !people_->Rules()) || MainAccountData::blockUser->Contains(Text(userId)))
        return;
    auto answer = [=, this](bool yes) { Answer(userId, invites, yes); };
    // The number of people is read when the question is shown, not when the message came.
    auto show = [=, this] {
        return HintBillboard::Show_N("提示",
                                     Translated(invites ? "{0}邀请您上麦\n当前房间已有{1}人"
                                                        : "{0}申请上麦\n当前房间已有{1}人",
                                                {name, ToText(people_->userDatas.size())}),
                                     {this, answer}, true, 0.2f, Colour::White, Colour::Clear,
                                     "确定", "取消");
    };
    questions_.Ask(userId, show);
}

// An accepted invitation takes the seat here and sends Answers with true; a refused one only sends
// Answers with false. A granted wish sends Lets, on which the other side takes its seat in
// PushUpOrDown. Answered comes last in every case.
void ChatMicrophone::Answer(const std::string& userId, bool invites, bool yes) {
    if (invites && yes)
        TakeSeat(true);
    if (invites || yes) // whoever is refused a seat isn't told
        Tell(userId, yes, invites ? Answers : Lets);
    Toast(invites ? (yes ? "同意上麦操作成功" : "拒绝上麦操作成功")
                  : (yes ? "同意对方上麦操作成功" : "拒绝对方上麦成功"));
    questions_.Answered();
}

// Drops the question of somebody who has left, as the answer would no longer reach them in the
// room.
void ChatMicrophone::OnLeft(const std::string& userId) { questions_.Forget(userId); }
