/*
 * Shows the world's chat and the team's chat on the team page and sends what the user writes or
 * picks. Incoming lines and the user's own both go through Add, which stores them per channel in
 * said and passes them to Show, which turns them into a message for the scroll list. Because said
 * is shared by all instances of the page, a new one replays it when it is created. World and team
 * are told apart by channel id, and the team's id is built from the current team, so it has to be
 * worked out anew when the team changes.
 */
#include "hub/team/UIPlayMate_Bottom.h"

#include "chat/messages/JsonChatDataList.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/ChatCardItems.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "hub/team/PlayMateManager.h"
#include "hub/team/PlayMateType.h"
#include "social/messages/ChatController.h"
#include "social/messages/UIChatShortcuts.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "ui/widgets/Draft.h"

DESCRIBE(UIPlayMate_Bottom, Behaviour, FIELDS(ChatShow, ChatInput, worldBtn, mChatShortcuts, Emoji),
         METHODS(ShowTeam, Send, ShowShortcuts, ShowEmoji))

using Lines = TextChatScrollList;

// Each team has a channel of its own: the page may stay for another team.
static std::string Team() { return "TEAM " + PlayMateManager::GetInstance()->GetTeamId(); }

// What was said outlives the page, which goes with each trip to a room.
static PerWorld<Map<std::string, std::deque<WorldText>>> said; // by channel

// Selects the world channel first, then replays the stored lines of every channel, not just the
// visible one. Replaying goes through Show and not Add, which would store each line a second time.
void UIPlayMate_Bottom::Created() {
    Watcher::On(PlayMateType::PM_ChatWorld, {this, &UIPlayMate_Bottom::PlayMate_ChatWorldFun});
    Watcher::On(PlayMateType::PM_ChatTeam, {this, &UIPlayMate_Bottom::PlayMate_ChatTeamFun});
    Watcher::On(PlayMateType::PM_WolrdChat_Recruit,
                {this, &UIPlayMate_Bottom::PM_WolrdChat_RecruitFun});
    Watcher::On(PlayMateType::PM_UpdateTeamData_User, {this, &UIPlayMate_Bottom::OnTeam});
    ChatInput->submitted.Add({this, &UIPlayMate_Bottom::OnSubmit});
    mChatShortcuts->Chosen.Add({this, &UIPlayMate_Bottom::SayWords});
    ShowTeam(false);
    for (const auto& [channel, lines] : *said)
        for (const auto& line : lines)
            Show(channel, line);
}
void UIPlayMate_Bottom::Disabled() { // so that they don't cover the page when it comes back
    mChatShortcuts->ThisNode().SetActive(false);
    Emoji->SetActive(false);
}

void UIPlayMate_Bottom::ShowTeam(bool isTeam) {
    isTeam_ = isTeam;
    const std::string channel = isTeam ? Team() : Lines::WorldChannelId;
    ChatShow->ChangeChannel(channel);
    Draft::Show(ChatInput, "line to " + channel); // each channel has its own draft
}
// The team id may differ now, so the same tab is opened again to move the list and the draft to
// the right channel.
void UIPlayMate_Bottom::OnTeam() {
    if (PlayMateManager::GetInstance()->GetTeamInfo()) // without a team the page closes
        ShowTeam(isTeam_);
}

// -- What others say -----------------------------------------------------------------------------------------

static bool IsMine(const WorldText& line) {
    return line.userId == OwnId(); // which shows since it was sent
}

// The user's own lines were already added by Say when they were sent; without the IsMine check
// they would appear twice if the server sends them back.
void UIPlayMate_Bottom::PlayMate_ChatWorldFun(const std::string& text) {
    if (auto line = WorldText::Read(text); line && !IsMine(*line))
        Add(Lines::WorldChannelId, *line);
}
void UIPlayMate_Bottom::PlayMate_ChatTeamFun(const std::string& text) {
    // Unlike the world's handler, this one takes only rich lines; other kinds are dropped.
    if (auto line = WorldText::Read(text); line && line->kind == WorldText::Rich && !IsMine(*line))
        Add(Team(), *line);
}

void UIPlayMate_Bottom::Add(const std::string& channel, const WorldText& line) {
    constexpr std::size_t most = 200;
    // The first line of a channel creates its entry. Each channel keeps its newest 200 lines: the
    // 201st pushes out the oldest.
    auto& lines = (*said)[channel];
    lines.push_back(line);
    if (lines.size() > most)
        lines.pop_front();
    Show(channel, line);
}

void UIPlayMate_Bottom::Show(const std::string& channel, const WorldText& line) {
    Protos::UserChat message;
    message.Userid = message.Usermouldid = line.userId;
    message.UserName = line.name;
    message.AvartImage = line.avatar;
    message.Content = line.content;
    // Stays null for plain lines and for rich ones whose extra text isn't valid JSON; those are
    // shown by their content alone.
    Shared<JsonChatDataList> card;
    if (line.kind == WorldText::Rich)
        if (auto json = Json::Parse(line.extra))
            card = engine::FromJson<JsonChatDataList>(*json);
    // An invitation needs one of the two invite types and a card that ChatInviteItem can read. Any
    // other card is shown as a normal line, and left out when it has no content.
    bool invites = card &&
                   (card->sub_type == int(ChatType::yaoQing_Scene) ||
                    card->sub_type == int(ChatType::playmate)) &&
                   ChatInviteItem::Read(card);
    if (invites || !line.content.empty())
        ChatShow->OnClick(channel, message, invites ? Lines::TypeInvite : Lines::TypeNomalChat,
                          card);
}

// -- What the user says --------------------------------------------------------------------------------------

void UIPlayMate_Bottom::Send() {
    Emoji->SetActive(false);
    ChatInput->Activate(); // keeps the keyboard, also after a second tap
    std::string text = ChatInput->Text();
    // Text that is empty or only spaces isn't sent, and stays in the field.
    if (text.find_first_not_of(' ') == std::string::npos)
        return;
    SayWords(EmojiField::ToSend(text));
    ChatInput->SetText("");
}

void UIPlayMate_Bottom::ShowShortcuts() {
    Emoji->SetActive(false);
    mChatShortcuts->OpenOrClose();
}

void UIPlayMate_Bottom::ShowEmoji() {
    mChatShortcuts->ThisNode().SetActive(false);
    // The shortcuts were closed first, so the two panels don't cover each other.
    Emoji->SetActive(!Emoji->ThisNode().IsSwitchedOn());
    Emoji->SetShow({ChatInput->Get<EmojiField>(), &EmojiField::Add});
}

void UIPlayMate_Bottom::SayWords(const std::string& text) {
    auto words = Create<JsonChatDataList>();
    words->sub_type = int(ChatType::normal);
    words->content = text;
    // Goes to the channel on screen, so a shortcut picked on the world's tab is said to the world.
    Say(ChatShow->GetChannelId(), text, words);
}

void UIPlayMate_Bottom::PM_WolrdChat_RecruitFun(const Shared<JsonChatDataList>& card) {
    worldBtn->SetOn(true); // the card shows there
    Say(Lines::WorldChannelId, "", card);
}

void UIPlayMate_Bottom::Say(const std::string& channel, const std::string& text,
                            const Shared<JsonChatDataList>& card) {
    // Every channel other than the world's is sent as the team's.
    auto origin = channel == Lines::WorldChannelId ? ChatController::Origin::World
                                                   : ChatController::Origin::Team;
    // Stores and shows the line that ChatSend hands back, at once, without waiting for it to come
    // in from the server.
    Add(channel,
        ChatController::GetInstance()->ChatSend(card->sub_type, text, card->extend, origin));
}
