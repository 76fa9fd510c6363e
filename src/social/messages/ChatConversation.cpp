#include "social/messages/ChatConversation.h"

#include "config/account/MainAccountData.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/UIChatItem.h"

#include <algorithm>
#include <ranges>

DESCRIBE(ChatLine, Record)

Shared<ChatLine> ChatLine::Written(int sub_type, const std::string& content,
                                   const std::string& extend) {
    auto message = Create<JsonChatDataList>();
    message->sub_type = sub_type;
    message->content = content;
    message->extend = extend;
    message->create_time = MainAccountData::Instance()->ServerTime();
    return Create<ChatLine>(message, New);
}

static bool HasId(const ChatConversation::Line& line, const Text& id) {
    return line->state == ChatLine::Kept && !id.empty() && line->message->message_id == id;
}
bool ChatConversation::Has(const Text& id) const {
    return std::ranges::any_of(lines_, [&](const Line& line) { return HasId(line, id); });
}

void ChatConversation::SetTimes(std::span<const Line> lines, std::int64_t last) {
    for (const Line& line : lines) {
        line->hasTime =
            line->message->create_time - last >= TimeDelay && UIChatItem::RowOf(line->message);
        if (line->hasTime)
            last = line->message->create_time;
    }
}
std::int64_t ChatConversation::LastTime() const {
    for (const Line& line : std::views::reverse(lines_))
        if (line->hasTime)
            return line->message->create_time;
    return 0;
}

// Photos are known by their place in the album, which is all that comes with one that is brought.
std::string ChatConversation::Says(const JsonChatDataList& message) {
    Json extend = Json::Parse(message.extend).value_or(Json());
    const auto kind = ChatType(message.sub_type);
    const bool isPhoto = kind == ChatType::photo || kind == ChatType::video;
    return ToText(message.sub_type) + "|" + std::string(message.content) + "|" +
           (extend.IsObject() ? extend["album_id"].AsText()
            : isPhoto         ? std::string(message.extend)
                              : "");
}

static bool IsSame(const JsonChatDataList& one, const JsonChatDataList& other) {
    return std::abs(one.create_time - other.create_time) < ChatConversation::TimeDelay &&
           ChatConversation::Says(one) == ChatConversation::Says(other);
}

// Drops the user's own lines that are new on this page. Returns those that weren't known to have arrived.
std::vector<ChatConversation::Line> ChatConversation::TakeArrived(const JsonChatData& page) {
    std::vector<Shared<JsonChatDataList>> fresh;
    std::ranges::copy_if(page.list, std::back_inserter(fresh), [&](const auto& message) {
        return !message->isfrom && !Has(message->message_id);
    });
    std::vector<Line> arrived;
    auto take = [&](const Line& line) {
        auto same = std::ranges::find_if(
            fresh, [&](const auto& message) { return IsSame(*message, *line->message); });
        if (same == fresh.end())
            return false;
        fresh.erase(same);
        if (line->IsUnsent())
            arrived.push_back(line);
        return true;
    };
    for (bool isUnsent : {false, true}) // of lines that say the same, the sent ones go first
        std::erase_if(lines_, [&](const Line& line) {
            return line->state != ChatLine::Kept && !line->message->isfrom &&
                   line->IsUnsent() == isUnsent && take(line);
        });
    return arrived;
}

static bool IsBrought(const ChatConversation::Line& line) {
    return line->state == ChatLine::New && line->message->isfrom;
}
int ChatConversation::Brought() const { return int(std::ranges::count_if(lines_, &IsBrought)); }
void ChatConversation::DropBrought() { std::erase_if(lines_, &IsBrought); }

// Drops the other one's lines that the page has, and all before them: the page takes their place.
void ChatConversation::TakeBrought(const JsonChatData& page) {
    std::vector<std::string> fresh;
    for (const auto& message : page.list)
        if (message->isfrom && !Has(message->message_id))
            fresh.push_back(Says(*message));
    auto rest = lines_.begin();
    for (auto line = lines_.begin(); line != lines_.end(); ++line) {
        auto same =
            IsBrought(*line) ? std::ranges::find(fresh, Says(*(*line)->message)) : fresh.end();
        if (same == fresh.end())
            continue;
        fresh.erase(same);
        rest = line + 1;
    }
    lines_.erase(std::remove_if(lines_.begin(), rest, &IsBrought), rest);
}

std::vector<ChatConversation::Line> ChatConversation::TakeNewest(const JsonChatData& page,
                                                                 Asked asked) {
    TakeBrought(page);
    std::vector<Line> arrived = TakeArrived(page), ahead;
    std::ranges::copy_if(lines_, std::back_inserter(ahead), [=](const Line& line) {
        return line->IsUnsent() || IsBrought(line) ||
               (asked == Asked::Before && line->state == ChatLine::New);
    });
    std::erase_if(lines_, [](const Line& line) { return line->state != ChatLine::Kept; });
    auto isInPage = [&](const Line& line) {
        return std::ranges::any_of(page.list,
                                   [&](const auto& m) { return HasId(line, m->message_id); });
    };
    auto same = std::ranges::find_if(lines_, isInPage);
    if (same == lines_.end()) { // the page doesn't reach back to the known lines
        lines_.clear();
        page_ = 1;
    } else {
        lines_.erase(same, lines_.end());
    }
    pages_ = page.pageMax;
    std::int64_t last = LastTime();
    std::size_t before = lines_.size();
    for (const auto& message : page.list)
        lines_.push_back(Create<ChatLine>(message));
    lines_.insert(lines_.end(), ahead.begin(), ahead.end());
    SetTimes(std::span(lines_).subspan(before), last);
    return arrived;
}

// New messages push older ones to later pages, so a page may begin with lines that are here already.
int ChatConversation::TakeOlder(const JsonChatData& page) {
    if (page.page != NextPage()) // much has come since it was asked for
        return 0;
    std::vector<Line> older;
    auto first =
        std::ranges::find(lines_, ChatLine::Kept, [](const Line& line) { return line->state; });
    for (const auto& message : page.list)
        if (!Has(message->message_id) &&
            (first == lines_.end() || message->create_time <= (*first)->message->create_time))
            older.push_back(Create<ChatLine>(message));
    page_ = page.page;
    pages_ = page.pageMax;
    SetTimes(older);
    lines_.insert(lines_.begin(), older.begin(), older.end());
    return int(older.size());
}

void ChatConversation::Add(const Line& line) {
    SetTimes(std::span(&line, 1), LastTime());
    lines_.push_back(line);
}

int ChatConversation::NewIn(const JsonChatData& page) const {
    return int(std::ranges::count_if(page.list, [&](const auto& message) {
        return message->isfrom && !Has(message->message_id);
    }));
}

bool ChatConversation::MayHave(const JsonChatDataList& message) const {
    return std::ranges::any_of(lines_, [&](const Line& line) {
        return line->state == ChatLine::Kept && line->message->isfrom == message.isfrom &&
               IsSame(*line->message, message);
    });
}
