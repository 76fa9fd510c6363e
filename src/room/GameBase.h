// GameBase: the base of the games that the server runs in a room. GameProcedure drives the one that is
// played, and the commands hand it the messages; it overrides what it plays with. A push is the message as
// an Any; FinishPush may get none.
#pragma once

#include "proto/records/MSceneType.h"

namespace Protos {
struct RoomInfo;
}

class RoomData;

class GameBase : public Object {
    DESCRIBED(GameBase)

    virtual MSceneType GameMode() const = 0;

    template <class Game>
    static Ref<GameBase> Make() { // for its RoomKind
        return Create<Game>();
    }

    // -- Its life -----------------------------------------------------------------------------------------------
    // Into its room. A game that has to build a scene first comes there later. A game that goes on is restored, not
    // joined anew.
    virtual void Enter(const Shared<RoomData>& room, bool isReconnect);
    // The room's page opens and the loading page closes, as the user is in.
    virtual bool OpensRoom() const { return true; }
    virtual void Init(const Shared<Protos::RoomInfo>&) {
        IsInit = true;
        AddListener();
    }
    virtual void AddListener() { Listen(true); }
    virtual void RemoveListener() { Listen(false); }
    virtual void Shutdown() { RemoveListener(); }
    virtual void Restart() {}
    virtual bool CheckCanLeave() { return false; } // without being asked
    virtual void Update() {}
    virtual void RestoreGame(const Shared<Protos::RoomInfo>&) {} // after a lost link

    // -- What the server says -------------------------------------------------------------------------------------
    virtual void ReadyResponse(const Any&) {}
    virtual void ReadyPush(const Any&) {}
    virtual void StartPush(const Any&) {}
    virtual void TalkPush(const Any&) {}
    virtual void EventPush(const Any&) {}
    virtual void VoteStartPush(const Any&) {}
    virtual void VoteReponse(const Any&) {}
    virtual void VotePush(const Any&) {}
    virtual void VoteResultPush(const Any&) {}
    virtual void FinishPush(const Any&) {}
    virtual void SyncPush(const Any&) {}
    virtual void StageStart(const Any&) {}
    virtual void StageCrossResponse(const Any&) {}
    virtual void StageCrossPush(const Any&) {}
    virtual void StageEndPush(const Any&) {}
    virtual void LeavePush(const std::string&) {} // of the user with that id
    virtual void AddRobot(const Any&) {}

    void SendMessage(int msgId, const Any& msgData); // to the game's views

    bool IsInit = false;
    bool GameOver = false; // what the server says from then on is about the others' next game
    Shared<Protos::RoomInfo> RoomInfo;

protected:
    virtual void Listen(bool /*on*/) {} // all that it hears, in one list: see Hearing
};
