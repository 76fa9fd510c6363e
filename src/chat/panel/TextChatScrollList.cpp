/*
 * Stores chat lines by channel and feeds those of the chosen channel to a list view. A line for
 * the channel on show just sets a flag, and the next frame brings all of them in at once; lines
 * for other channels are merely stored. Whether the list then goes to the end hangs on follows_,
 * which scrolling, the button and the user's own lines change. ShowAll starts the view over after
 * a change of channel, a trim or a return to the screen. Blocked people's lines stay stored and
 * are left out when shown.
 */
#include "chat/panel/TextChatScrollList.h"

#include "chat/messages/ChatText.h"
#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/TextChatItem.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatConversation.h"

#include <algorithm>
#include <ranges>

DESCRIBE(TextChatScrollList, Behaviour, FIELDS(message, nothing))

using engine::ListRow, engine::ListView;

void TextChatScrollList::Created() {
    list_ = Get<ListView>();
    list_->Start(0, this, &TextChatScrollList::OnGetItemByIndex);
    list_->Scroll()->moved.Add({this, [this](Vector2) { OnMoved(); }});
    message->clicked.Add({this, &TextChatScrollList::ToNewest});
    message->ThisNode().SetActive(false);
}

// Lines that came while this was off were stored without telling the list, so it starts over.
void TextChatScrollList::Enabled() { ShowAll(); }

// -- Messages -------------------------------------------------------------------------------------------

// People talk for hours: the oldest go, but never under the eyes of somebody who reads them.
void TextChatScrollList::Trim(ChannelData& channel) {
    // At 601 lines the oldest 101 go and 500 stay. The gap between the two numbers spares the list
    // a rebuild with every further line.
    constexpr std::size_t Most = 600, Kept = 500;
    if (channel.size() > Most)
        channel.erase(channel.begin(), channel.end() - Kept);
}

void TextChatScrollList::OnClick(const std::string& channelId, const Protos::UserChat& user,
                                 ChatType type, const Shared<JsonChatDataList>& data) {
    if (channelId.empty())
        return;
    ChannelData& channel = channelData[channelId];
    channel.push_back({user, type, data});
    // The channel on show isn't trimmed here, because the list still counts on its indexes.
    // PerFrame does that.
    if (channelId != ChooseChannelId || !IsRunning())
        return Trim(channel);
    hasNew_ = true;
    // The user's own line brings them to the end even if they were reading further up; another's
    // line leaves follows_ as it is.
    follows_ |= user.Usermouldid == OwnId();
}

// Shows all lines that came in a frame together.
void TextChatScrollList::PerFrame() {
    if (!std::exchange(hasNew_, false))
        return;
    ChannelData& channel = channelData[ChooseChannelId];
    std::size_t before = channel.size();
    if (follows_)
        Trim(channel);
    // Fewer lines than before means that the front was cut and every index has shifted, so adding
    // rows isn't enough. ShowAll also goes to the end, which is right here, as a trim needs
    // follows_.
    if (channel.size() < before)
        return ShowAll();
    ShowWhetherSilent();
    list_->SetCount(int(channel.size()));
    if (follows_)
        ToNewest();
    else if (!IsUserBlock(channel.back().message.Usermouldid))
        message->ThisNode().SetActive(true);
}

void TextChatScrollList::ChangeChannel(const std::string& channelId) {
    if (channelId == ChooseChannelId)
        return;
    if (input_) {
        // Has to come before ChooseChannelId changes, or the text would be kept under the channel
        // that is being opened.
        drafts_[ChooseChannelId] = input_->Text();
        std::string begun = drafts_[channelId];
        if (channelId != RoomChannelId && channelId != WorldChannelId) {
            // Friends come a moment after their tab: what was written before is for the first one.
            const std::string early = std::exchange(drafts_[""], "");
            begun = begun.empty() ? early : begun;
        }
        input_->SetText(begun);
    }
    ChooseChannelId = channelId;
    if (IsRunning())
        ShowAll();
}

// Compares before clearing: if "hello" was sent and the field now says "hello you", the field
// stays. For a channel that isn't on show the draft is compared instead.
void TextChatScrollList::OnSaid(const std::string& channelId, const std::string& text) {
    if (channelId != ChooseChannelId && drafts_[channelId] == text)
        drafts_.erase(channelId);
    else if (channelId == ChooseChannelId && input_->Text() == text)
        input_->SetText("");
}

// A line is found by its shared data object, not by its text, so two equal lines are told apart.
// One without data counts as not refused.
static bool IsRefused(const std::string& friendId, const Shared<JsonChatDataList>& message) {
    auto chats = ChatController::GetInstance();
    return message && chats && std::ranges::any_of(chats->Unsent(friendId), [&](const auto& line) {
               return line->message == message && line->state == ChatLine::Failed;
           });
}

// Looks from the newest line back for the first that is neither from a blocked person nor refused.
// Get leaves the map as it is, so a channel without lines isn't created by asking.
std::string TextChatScrollList::LastMsg(const std::string& channelId) const {
    const auto* channel = channelData.Get(channelId);
    if (!channel)
        return "";
    for (const auto& item : std::views::reverse(*channel))
        if (!IsUserBlock(item.message.Usermouldid) && !IsRefused(channelId, item.data))
            return "<b>" + engine::PeersText(item.message.UserName) + "</b> " +
                   ChatText::Shown(item.message.Content);
    return "";
}

// -- What shows -------------------------------------------------------------------------------------------

void TextChatScrollList::ShowAll() {
    int count = int(channelData[ChooseChannelId].size());
    ShowWhetherSilent();
    // With friends, and in a team, there may be older messages that aren't in here.
    const bool isForAll = ChooseChannelId == RoomChannelId || ChooseChannelId == WorldChannelId;
    ShowTranslated(nothing->Get<engine::Label>(), isForAll ? "还没有人说话" : "写点什么吧");
    list_->SetCount(count, ListView::Place::Start);
    list_->Refresh();
    if (count > 0)
        list_->MoveTo(count - 1);
    // Set after MoveTo, so that nothing OnMoved made of the jump remains. With offset_ at 0, the
    // next offset above it can't pass for a move up.
    follows_ = true;
    hasNew_ = false;
    offset_ = 0;
    message->ThisNode().SetActive(false);
}

// The hint asks people to say something, which those who are muted can't.
void TextChatScrollList::ShowWhetherSilent() {
    // An empty channel passes all_of, and so does one where only blocked people wrote: both look
    // empty to the user.
    nothing->SetActive((!input_ || input_->IsInteractable()) &&
                       std::ranges::all_of(channelData[ChooseChannelId], [](const ChatItem& item) {
                           return IsUserBlock(item.message.Usermouldid);
                       }));
}

// While this is off there is nothing to do, since Enabled shows everything anew.
void TextChatScrollList::Refresh() {
    if (!IsRunning())
        return;
    ShowWhetherSilent();
    list_->Refresh();
}

void TextChatScrollList::ToNewest() {
    constexpr int Near = 3;
    follows_ = true;
    message->ThisNode().SetActive(false);
    // With 20 lines the last is row 19, and row 16 decides between SnapTo and MoveTo.
    int last = list_->Count() - 1;
    if (list_->IsInSight(last - Near))
        list_->SnapTo(last);
    else
        list_->MoveTo(last);
}

void TextChatScrollList::OnResized() {
    if (follows_ && IsRunning())
        ToNewest();
}

// With 1000 of room, an offset above 960 counts as the end. A list with no room to scroll is at
// its end too, as 0 is above -40.
bool TextChatScrollList::IsAtEnd() {
    constexpr float Near = 40;
    auto scroll = list_->Scroll();
    return scroll->Offset().y > scroll->Room().y - Near;
}

// Only people stop the list from following, by moving it up. Rows may turn out higher than thought, so that there is
// more below.
void TextChatScrollList::OnMoved() {
    // The old offset is swapped for the new one on each call, also when the end is reached, so
    // that the next comparison is with the latest place. With 600 of room, going from 500 to 480
    // is a move up and ends following; a move down short of the end changes nothing for somebody
    // who reads.
    float offset = list_->Scroll()->Offset().y;
    bool isUp = offset < std::exchange(offset_, offset);
    if (IsAtEnd()) {
        follows_ = true;
        message->ThisNode().SetActive(false);
    } else if (isUp) {
        follows_ = false;
    } else if (follows_) {
        list_->SnapTo(list_->Count() - 1);
    }
}

// Blocked lines keep their index and give no row, so list indexes and channel indexes remain the
// same. Each kind of row has a TextChatItem for head, name and text; invitations and gifts have a
// second part for their data.
Ref<ListRow> TextChatScrollList::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    const ChannelData& channel = channelData[ChooseChannelId];
    if (index < 0 || index >= int(channel.size()) ||
        IsUserBlock(channel[index].message.Usermouldid))
        return {};
    const ChatItem& item = channel[index];
    auto row = list->NewRow(item.type == TypeInvite ? "invite"
                            : item.type == TypeSend ? "gift"
                                                    : "line");
    row->Get<TextChatItem>()->SetItemData(item.message, index);
    if (item.type == TypeInvite)
        row->Get<ChatInviteItem>()->Show(item.data);
    else if (item.type == TypeSend)
        row->Get<ChatGiftItem>()->Show(item.data);
    else
        row->Get<TextChatItem>()->SetRefused(IsRefused(ChooseChannelId, item.data));
    return row;
}

// Asked at the time of showing, so lines of somebody who is unblocked come back with the next
// Refresh.
bool TextChatScrollList::IsUserBlock(const std::string& userId) {
    return MainAccountData::blockUser->Contains(userId);
}
