// ChatConversation: what two people wrote to each other, as far as it is here: the server's pages, what was said since
// the newest of them came, and what is still on its way. No message stands in it twice, however many come in while
// somebody reads older pages.
#pragma once

#include "chat/messages/JsonChatDataList.h"

#include <span>

class JsonChatData;

class ChatLine final : public Record {
    DESCRIBED(ChatLine)
    enum State { Kept, New, Sending, Failed }; // New ones come once more with the next newest page

    ChatLine() = default;
    explicit ChatLine(const Shared<JsonChatDataList>& message, State state = Kept)
        : message(message), state(state) {}
    // A new line of the user's own.
    static Shared<ChatLine> Written(int sub_type, const std::string& content,
                                    const std::string& extend = "");
    bool IsUnsent() const { return state == Sending || state == Failed; }

    Shared<JsonChatDataList> message;
    State state = Kept;
    bool hasTime = false; // the time stands above it
};

class ChatConversation {
public:
    using Line = Shared<ChatLine>;
    static constexpr int TimeDelay = 600; // seconds from one time to the next

    const std::vector<Line>& Lines() const { return lines_; }
    int NextPage() const { return page_ + 1; }
    bool IsComplete() const { return page_ > 0 && page_ >= pages_; }

    // Page 1, at first or once more. What was read before stays, unless more than that page came since. Returns the
    // lines of which nobody knew any more whether they had arrived: they have. What the other one brought and the page
    // lacks still stays below it, and so does what the user said if that was after the page was asked for.
    enum class Asked { Since, Before };
    std::vector<Line> TakeNewest(const JsonChatData& page, Asked asked = Asked::Since);
    int Brought() const;                     // how many such lines there are
    void DropBrought();                      // the server never got them
    int TakeOlder(const JsonChatData& page); // how many lines it brought
    void Add(const Line& line);
    // How many lines of the other one a page brings that weren't in any before.
    int NewIn(const JsonChatData& page) const;
    // Whether a message that somebody brings may have come with a page already.
    bool MayHave(const JsonChatDataList& message) const;
    // What two records of one message have in common.
    static std::string Says(const JsonChatDataList& message);

private:
    bool Has(const Text& id) const;
    std::vector<Line> TakeArrived(const JsonChatData& page);
    void TakeBrought(const JsonChatData& page);
    static void SetTimes(std::span<const Line> lines, std::int64_t last = 0);
    std::int64_t LastTime() const;

    std::vector<Line> lines_;
    int page_ = 0, pages_ = 0;
};
