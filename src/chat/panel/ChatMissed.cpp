/*
 * Looks for messages that were missed while the link was down and hands them to the listeners of
 * came. OnLinkLost notes the time from which something may be missing; OnLinked then reads the
 * first page of the inbox, and AskChat and AskStrangers fetch the conversations with newer
 * entries. IsNew, for messages brought live, and IsNewInPage, for fetched ones, share heard_, so
 * that one coming both ways counts once. A refused request leads to AskAgain, which repeats the
 * round.
 */
#include "chat/panel/ChatMissed.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "hub/team/PlayMateType.h"
#include "net/http/SharedCall.h"
#include "net/socket/Networker.h"
#include "social/inbox/MyMessageProxy.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatConversation.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "social/notices/NoticeData.h"

DESCRIBE(ChatMissed, Behaviour)

constexpr int Newest = 1, Rows = 20; // the first page

static std::int64_t Now() { return MainAccountData::Instance()->ServerTime(); }

void ChatMissed::Created() {
    Watcher::On(Networker::LinkLost, {this, &ChatMissed::OnLinkLost});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &ChatMissed::OnLinked});
}
void ChatMissed::Destroyed() {
    Watcher::Off(Networker::LinkLost, {this, &ChatMissed::OnLinkLost});
    Watcher::Off(PlayMateType::PM_RECONNECT_OK, {this, &ChatMissed::OnLinked});
}

// -- What the server has ------------------------------------------------------------------------------------

// It is noticed late, after a phone's sleep by far.
void ChatMissed::OnLinkLost() {
    again_.End();
    constexpr int Around = 5; // the two clocks, and what was on its way
    const double silence = Clock::SinceStart() - Networker::GetInstance()->LastAnswer();
    // With a server time of 1000 and 42.7 seconds of silence this gives 1000 - 42 - 5 = 953. A
    // time that is already set stays, as what was missed since then hasn't been fetched yet.
    if (since_ == 0)
        since_ = Now() - std::int64_t(silence) - Around;
}

// Runs after a reconnection and again for each retry of AskAgain. A since_ of 0 means that nothing
// is missing.
void ChatMissed::OnLinked() {
    const auto since = std::exchange(since_, 0); // the link may be lost again before it answers
    if (since == 0)
        return;
    auto came = [=, this](const Shared<JsonMessageMineData>& inbox) {
        for (const auto& row : inbox->list) {
            const bool isNew = row->create_time >= since;
            // A friend's row names the conversation to fetch. The row for strangers leads to a
            // list of its own, which has to be asked for first.
            if (isNew && row->type == int(MessageMineType::HaoYou))
                AskChat(row->user_id, ChatDataModel::FromFriends, since);
            if (isNew && row->type == int(MessageMineType::MoShengRen))
                AskStrangers(since);
        }
    };
    auto refused = [=, this](const Json&) { AskAgain(since); };
    MyMessageProxy::GetMyMessageMine(Newest, Rows, MessagePageType::Messages, {this, came},
                                     {this, refused}, false);
}

// What has come already counts once.
void ChatMissed::AskAgain(std::int64_t since) {
    constexpr int Enough = 5; // somebody may have blocked the user
    // Several requests of one round may fail, and the link may have been lost again meanwhile; the
    // earliest time covers them all, so 953 wins over 980. When the retries end, since_ stays set,
    // and the next reconnection starts from it.
    since_ = since_ == 0 ? since : std::min(since_, since);
    if (again_.LaterOnce({this, &ChatMissed::OnLinked}) > Enough)
        again_.End();
}

void ChatMissed::AskStrangers(std::int64_t since) {
    auto came = [=, this](const List<Shared<NoticeData>>& strangers) {
        for (const auto& one : strangers)
            if (one->master && one->create_time >= since)
                AskChat(one->master->user_id, ChatDataModel::FromStrangers, since);
    };
    SharedCall::Ask(
        PROTOCOLS::message_messageStrangerList, {{"page", Newest}, {"pageSize", Rows}},
        SharedCall::Read("stranger_list.list", Callback<List<Shared<NoticeData>>>(this, came)),
        {this, [=, this](const Json&) { AskAgain(since); }}, Asking::Quiet);
}

void ChatMissed::AskChat(const std::string& userId, int source, std::int64_t since) {
    auto open = ChatController::GetInstance()->mDataModel;
    if (open->GetOriginUserId(ChatDataModel::Private) == userId || // there it is read
        MainAccountData::blockUser->Contains(Text(userId)))
        return;
    auto came = [=, this](const Json& reply) {
        // A reply that gives no page is passed over without a retry; only a refused request is
        // repeated.
        if (auto page = engine::FromJson<JsonChatData>(reply["message_list"]))
            TakePage(*page, since);
    };
    auto refused = [=, this](const Json&) { AskAgain(since); };
    ChatProxy::GetChat(userId, source, Newest, Rows, {this, came}, {this, refused});
}

void ChatMissed::TakePage(const JsonChatData& page, std::int64_t since) {
    for (const auto& message : page.list)
        if (message->isfrom && message->create_time >= since && IsNewInPage(*message, since))
            came(message);
}

// -- Each once ----------------------------------------------------------------------------------------------

static std::string WordsOf(const JsonChatDataList& message) {
    return (message.master ? std::string(message.master->user_id) : "") + "|" +
           ChatConversation::Says(message);
}

void ChatMissed::Remember(const Heard& one) {
    constexpr std::size_t Most = 100;
    heard_.push_back(one);
    // The oldest goes first, so what is remembered stays at 100 entries at most.
    if (heard_.size() > Most)
        heard_.pop_front();
}

bool ChatMissed::IsNewInPage(const JsonChatDataList& message, std::int64_t since) {
    if (std::ranges::find(heard_, message.message_id, &Heard::id) != heard_.end())
        return false;
    const std::string words = WordsOf(message);
    // Matches a message that was brought live, but not one from before the gap that merely said
    // the same. Giving the match its id uses it up: if "ok" was brought twice, two rows of the
    // page find one entry each, and a third is new.
    auto same = std::ranges::find_if(heard_, [&](const Heard& one) {
        return one.id.empty() && one.at >= since && one.words == words;
    });
    if (same != heard_.end()) {
        same->id = message.message_id;
        return false;
    }
    // Not brought yet, so IsNew can still recognise it if it comes live a little later.
    Remember({words, message.create_time, message.message_id, false});
    return true;
}

// Whoever writes brings it a moment after the server has it. Later they say the same once more.
bool ChatMissed::IsNew(const JsonChatDataList& message) {
    constexpr int Moment = 10;
    const std::string words = WordsOf(message);
    // Only entries from a page can match here, and each once. If a page gave "ok" at 1000, the
    // live one at 1004 is the same message; another at 1006 is new, since the entry is marked as
    // brought, and so is a first one at 1010.
    auto same = std::ranges::find_if(heard_, [&](const Heard& one) {
        return !one.wasBrought && one.words == words && Now() - one.at < Moment;
    });
    if (same != heard_.end()) {
        same->wasBrought = true;
        return false;
    }
    Remember({words, Now(), "", true});
    return true;
}
