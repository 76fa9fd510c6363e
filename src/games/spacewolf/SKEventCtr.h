// SKEventCtr: hears each step of the game from the server, remembers it, and passes it on to who deals with it.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKEvent.h"

class SKEventCtr final : public CSingletion<SKEventCtr> {
    DESCRIBED(SKEventCtr)
    SKEventCtr();

    List<Shared<SKEvent>> skevents; // of this game
    Shared<SKEvent> curskevent;     // the newest; none before the game
    int GetRound() const;           // 0 before the game
    bool IsMeeting() const;         // from the alarm to the next round
    int SecondsLeft() const;        // to walk about: the clock rests while people meet
    bool IsOtherGame(const std::vector<Protos::SEvent>& events) const; // than the one that is known
    const List<Shared<SKEvent>>& GetShowEventList() const {
        return desevents;
    } // meetings and their ends

    void EventPush(const Protos::SEvent& event);
    void ReconnectionEvent(const std::vector<Protos::SEvent>& events); // after a lost link
    void Reset(bool isdestory);

private:
    Shared<SKEvent> AddEvent(const Protos::SEvent& event);
    void Deal(const Shared<SKEvent>& event);

    List<Shared<SKEvent>> desevents;
};
