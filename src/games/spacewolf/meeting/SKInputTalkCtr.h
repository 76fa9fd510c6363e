// SKInputTalkCtr: what people write to each other on the ship, while they wait for a game and in meetings.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKTypes.h"

class SKInputData final : public Record {
    DESCRIBED(SKInputData)
    int sit = -1;           // none
    std::string url, value; // of their head, and what they wrote
    bool islef = false;     // the user's own
};

class SKInputTalkCtr final : public CSingletion<SKInputTalkCtr> {
    DESCRIBED(SKInputTalkCtr)
    SKInputTalkCtr();

    static void Register(); // hears what the others write
    void Send(const std::string& text);
    void Accepter(const std::string& value); // "1002:Hello"
    void TalkOver() { sKInputDatas.clear(); }
    void Reset(const SKReset& reset);

    std::string unsent; // what the user is writing: after a lost link the page is a new one
    List<Shared<SKInputData>> sKInputDatas; // of this turn

private:
    void Show(const std::string& userid, const std::string& url, const std::string& text);
};
