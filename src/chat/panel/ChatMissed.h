// ChatMissed: what people wrote to the user while there was no link. Nobody brings that any more, so the panel gets it
// from the server's pages. A message that comes by both ways counts once.
#pragma once

#include "core/timers/Retry.h"

#include <deque>

class JsonChatData;
class JsonChatDataList;

class ChatMissed final : public Behaviour {
    DESCRIBED(ChatMissed)

    bool IsNew(const JsonChatDataList& message); // that its author has brought
    Listeners<Shared<JsonChatDataList>> came;    // from a page

protected:
    void Created() override;
    void Destroyed() override;

private:
    struct Heard {
        std::string words; // and by whom
        std::int64_t at;   // server seconds
        Text id;           // once a page had it
        bool wasBrought;
    };
    void OnLinkLost();
    void OnLinked();
    void AskAgain(std::int64_t since);
    void AskStrangers(std::int64_t since);
    void AskChat(const std::string& userId, int source, std::int64_t since);
    void TakePage(const JsonChatData& page, std::int64_t since);
    bool IsNewInPage(const JsonChatDataList& message, std::int64_t since);
    void Remember(const Heard& one);

    std::deque<Heard> heard_;
    std::int64_t since_ = 0; // nothing is known of what was written; 0: it is
    Retry again_{this, 3};
};
