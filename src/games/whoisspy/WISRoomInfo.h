// WISRoomInfo: the table of "who is the spy?" as this client knows it: who sits where, what has happened, and what is
// going on. WISGame keeps it as the server tells; its pages only read it.
#pragma once

#include "net/Begun.h"
#include "proto/undercover.pb.h"

// What is going on.
ENUM(GameState, GameStatusPrepare, GameStatusFull, GameStatusStart, GameStatusTalk, GameStatusVote)

// By the server's numbers: a step of the game, and who has won: nobody, the commons, the spies.
ENUM(WISGameEvent, EventFull = 1, EventStart, EventVote, EventTalkStart, EventTalkDone,
     EventVoteStart, EventVoteKilled)
ENUM(WISGameResult, pingju = 1, haoren, wodi)

namespace WhoIsSpy {
ENUM(WISPlayerIdentity, Common = 1, Spy)
}

// Somebody with a seat.
class WISUserData final : public Record {
    DESCRIBED(WISUserData)
    WISUserData() = default;
    explicit WISUserData(const std::string& userId, std::uint32_t sit = 0);
    explicit WISUserData(const Protos::UUser& user);

    std::string UserId;
    std::uint32_t Sit = 0;      // 1 to 8
    std::uint32_t Identity = 0; // a WISPlayerIdentity, once it is known
    std::string Word;           // "" until it is known
    std::uint32_t Status = 0;   // 1: voted out
    bool isVoted = false;       // in this vote
    bool isOnline = true;

    bool IsOut() const { return Status == 1; }
    bool IsSpy() const { return Identity == std::uint32_t(WhoIsSpy::WISPlayerIdentity::Spy); }
};

// A step of the game, as it was told.
class WISEvent final : public Record {
    DESCRIBED(WISEvent)
    WISEvent() = default;
    explicit WISEvent(const Protos::UEvent& event);

    List<std::string> Users, Targets;
    std::int64_t CreateTime = 0;
    std::uint32_t Round = 0;
    Shared<Protos::UVoteResultPush> VoteResult; // of a vote
};

class WISRoomInfo final : public Record {
    DESCRIBED(WISRoomInfo)
    WISRoomInfo() = default; // an empty table
    explicit WISRoomInfo(const Protos::UnderCoverInfo& info);

    GameState Status{};
    std::uint32_t Round = 0;
    List<Shared<WISUserData>> Users; // in the order in which they sat down
    List<Shared<WISEvent>> Events;
    // What was going on when the room was entered.
    Shared<Protos::UVoteStartPush> Vote;
    Shared<Protos::UTalkPush> Talk;
    Begun Dealt = Begun::JustNow(); // the words

    Shared<WISUserData> GetUser(const std::string& userId) const; // none without a seat
    Shared<WISUserData> GetUser(std::uint32_t sit) const;         // none on a free seat
    Shared<WISUserData> Self() const;                             // none for who only watches
    void AddUser(const Shared<WISUserData>& user);                // in place of their earlier seat
    void RemoveUser(const std::string& userId);
    void AddEvent(const Protos::UEventPush& push);
    void UpdateStatus(GameState state) { Status = state; }
};

// -- Told on the bus of messages -------------------------------------------------------------------------------------

// A wish for a seat, or to leave it, and what became of it.
class WISGameCancelReadyData : public Record {
    DESCRIBED(WISGameCancelReadyData)
    Shared<WISUserData> UserInfo;
    std::uint32_t Sit = 0;
    bool isReady = false;
};

// The same from the buttons and chairs that offer seats.
class WISGameShowReadyData final : public WISGameCancelReadyData {
    DESCRIBED(WISGameShowReadyData)
    bool IsShow = false;
};

class WISGameTalkData final : public Record { // how loud somebody talks
    DESCRIBED(WISGameTalkData)
    std::string userid;
    float volume = 0; // 0 to 1
};
