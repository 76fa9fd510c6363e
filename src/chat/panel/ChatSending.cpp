// What the user says: CommonChatSystemView's input.
#include "chat/heads/VoiceUISet.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/ChatColours.h"
#include "chat/panel/ChatFriends.h"
#include "chat/panel/ChatLoudspeaker.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "platform/PalluPlatformSDK.h"
#include "server/NetworkController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatConversation.h"
#include "ui/dialogs/UniversalHnit.h"

#include <cmath>

// MakePicks shows these as they stand and sends the same text, without translating it.
const std::vector<std::string> CommonChatSystemView::ShortCutWord = {
    "Let's dance", "Wanna play together?", "Wanna be friends?", "Follow me~~<sprite=9>",
    "Have you joined our fan group yet?"};

using Messages = TextChatScrollList;

static Protos::UserChat OwnMessage(const std::string& text, Colour colour) {
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::UserChat message;
    // Both ids are the user's own, which is how later checks know the message as theirs. The
    // colour goes out as three parts, which ColourOf reads back.
    message.Userid = message.Usermouldid = std::string(user.user_id);
    message.UserName = std::string(user.nickname);
    message.AvartImage = std::string(user.avatar);
    message.Content = text;
    message.CreatTime = 5;
    message.VipLevel = user.vip_level;
    message.VipEtime = user.vip_etime;
    message.DanmuColor = {colour.r, colour.g, colour.b};
    return message;
}

void CommonChatSystemView::PushChatContent() {
    std::string text = SendInformation->Text();
    PushChatContent(text);
}

void CommonChatSystemView::OnSend() {
    PushChatContent();
    SendInformation->Activate(); // keeps the keyboard for the next text
}

// Typed text and picked phrases both end up here. The mute is checked first and holds for all
// channels, letters to friends too. After that each channel has its own way out, and AddMessage
// shows the text at once without waiting for an answer.
void CommonChatSystemView::PushChatContent(const std::string& text) {
    if (PersonalChatVoice::Instance()->PersonalStopMic)
        return Toast("你已被禁止发言");
    const std::string channel = textChatScrollList->GetChannelId();
    // Trimmed only for this test: blanks alone aren't sent, but other text goes out with its
    // blanks.
    if (engine::Trim(text).empty())
        return;
    if (channel.empty()) { // no friend is chosen: there are none, or they didn't come
        friends->RefreshFriendList();
        return Toast("选择一位好友");
    }
    auto message = OwnMessage(text, colours_->Chosen());
    Shared<JsonChatDataList> letter;
    if (channel == Messages::RoomChannelId) {
        // OnRoomChat skips adding the user's own messages, so the AddMessage below is what puts
        // this one into the list.
        NetworkController::GetInstance()->SyncPushChatContent(message);
        SendMessage(GameCustomEvent::DanmuView_Open,
                    std::vector<Any>{std::string(message.Usermouldid), text, message.DanmuColor});
    } else if (channel == Messages::WorldChannelId) {
        if (loudspeaker_->IsOn())
            return loudspeaker_->Say(text);
        ChatLoudspeaker::SendWorldMsg(text, WorldText::Plain);
    } else {
        auto line = ChatLine::Written(int(ChatType::normal), text);
        // The list gets the message that belongs to the line being sent, not just its text. When
        // the line changes, OnLineChanged redraws.
        letter = line->message;
        ChatController::GetInstance()->Send(channel, line);
    }
    AddMessage(channel, message, Messages::TypeNomalChat, letter);
    textChatScrollList->OnSaid(channel, text);
}

void CommonChatSystemView::OnLineChanged(const Shared<ChatLine>&) {
    textChatScrollList->Refresh();
    ShowProtext();
}

void CommonChatSystemView::OnToldWorld(const std::string& text) {
    // White, whatever colour is chosen for the room.
    AddMessage(Messages::WorldChannelId, OwnMessage(text, Colour::White));
    textChatScrollList->OnSaid(Messages::WorldChannelId, text);
}

static Colour ColourOf(const Protos::UserChat& message) {
    const auto& parts = message.DanmuColor;
    auto part = [&](std::size_t i) {
        // Parts come from other clients: {2, -1, 0.5} becomes 1, 0, 0.5, and NaN or infinity
        // becomes 1.
        return std::isfinite(parts[i]) ? std::clamp(parts[i], 0.f, 1.f) : 1;
    };
    // The size is checked before part is called, so a short list gives white and is never read
    // past its end.
    return parts.size() < 3 ? Colour::White : Colour(part(0), part(1), part(2));
}

// What is said to the room shows over the head, whichever channel the panel is at.
void CommonChatSystemView::AddMessage(const std::string& channel, const Protos::UserChat& message,
                                      Messages::ChatType type,
                                      const Shared<JsonChatDataList>& data) {
    // Every message is handed to the list with its channel, also while another one is shown.
    textChatScrollList->OnClick(channel, message, type, data);
    bool isShown = channel == textChatScrollList->GetChannelId();
    if (isShown) {
        lastWords_.clear();
        ShowProtext();
    }
    // Room messages only: a world line may carry -1 as its VIP end time, which would overwrite the
    // right one in the person's entry.
    if (channel == Messages::RoomChannelId)
        people->OnSays(message);
    bool isPublic = channel == Messages::RoomChannelId || channel == Messages::WorldChannelId;
    // Room words show in any case, world words only while that channel is open, and letters from
    // friends never, even in their open chat. Blocked people's words are left out.
    if (isPublic && (isShown || channel == Messages::RoomChannelId) &&
        !textChatScrollList->IsUserBlock(message.Usermouldid))
        VoiceUISet::ShowMessage(message.Usermouldid, message.Content, ColourOf(message));
}

// To write it now.
void CommonChatSystemView::TyphonOpenWorldChannel() {
    OnShow(); // the tabs work only once the panel has opened
    Part<engine::Toggle>("btn_world")->SetOn(true);
    loudspeaker_->TurnOn(true);
}

// -- Emoji and phrases -------------------------------------------------------------------------------------

void CommonChatSystemView::AddEmojy(const std::string& text) { SendInformation->Insert(text); }

void CommonChatSystemView::OnPicks() {
    PalluPlatformSDK::GetInstance()->TaEvent("inscene_click_chatface");
    ShowPicks(!picks_->IsSwitchedOn());
}

void CommonChatSystemView::ShowPicks(bool show) {
    // The messages are placed again after each change, once the picks have their new state.
    picks_->SetActive(show);
    PlaceMessages();
}

void CommonChatSystemView::MakePicks() {
    // The node around the picks is a button itself, so a click on it closes them.
    picks_->Get<engine::Button>()->clicked.Add({this, [this] { ShowPicks(false); }});
    auto add = [this](const char* name, const std::string& text,
                      const std::function<void()>& pick) {
        // The sample stays as the pattern for all copies. Each copy is switched on and its label
        // looked for even if inactive, so the sample itself may be hidden.
        auto sample = picks_->FindDeep(name);
        auto made = sample->CopyAs(text, sample->Parent());
        made->SetActive(true);
        made->GetBelow<engine::Label>(Inactive::Include)->SetText(text);
        made->Get<engine::Button>()->clicked.Add({this, pick});
    };
    for (const std::string& phrase : ShortCutWord)
        add("phrase", phrase, [=, this] {
            ShowPicks(false);
            PushChatContent(phrase);
        });
    constexpr int EmojiCount = 29;
    // Counts from 1 up to and including 29, so the last is <sprite=29>. The same string names the
    // copy, fills its label and goes into the input.
    for (int i = 1; i <= EmojiCount; ++i) {
        std::string emoji = Format("<sprite={0}>", i);
        add("item", emoji, [=, this] {
            PalluPlatformSDK::GetInstance()->TaEvent("inscene_send_chatface");
            // Only inserts, and leaves the picks open, so several can be put into one text before
            // it is sent.
            AddEmojy(emoji);
        });
    }
}
