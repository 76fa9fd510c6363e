// Networker: sends messages to the game server and tells by a heartbeat whether it is still there. A
// link that is lost is made anew by whoever hears of it, see ReconnectController.
//
//   Networker::GetInstance()->Send({Opcode::RoomLeaveRequest, request});
#pragma once

#include "core/events/EventBus.h"
#include "net/socket/MessageInfo.h"

namespace brask {
class InGameTimer;
}
class SocketService;

class Networker final : public Behaviour {
    DESCRIBED(Networker)

    static constexpr float Heartbeat = 1; // seconds from one to the next, about; see ServerDay
    static constexpr float ReconnectTime = 6.1f; // without an answer until the link counts as lost

    // On Watcher.
    static constexpr Event<> LinkLost{"Networker.LinkLost"};
    static constexpr Event<double> RateFlow{"RateFlow"}; // kilobytes, for each message sent

    // Milliseconds to a server and back, once somebody has measured them.
    static inline PerWorld<float> ping;

    // Where the game server is, as the login's reply tells: "127.0.0.1:7000".
    static inline PerWorld<std::string> address;

    static Ref<Networker> GetInstance() { return instance; }

    void ConnectServer(); // a new link; NetworkController logs in over it
    void CloseServer();
    void Send(const Network::MessageInfo& info); // dropped while there is no link
    // What somebody says: sent again after the next login if the link breaks before it has arrived.
    // Of a `state` only the last value waits.
    void SendSurely(const Network::MessageInfo& info, const std::string& state = "");
    void SendKept();   // after a login, once the user is back in the room
    void ForgetRoom(); // the user leaves it: what still waits isn't for the next one
    bool IsSaid(const std::string& state); // its last value isn't on its way any more

    void StartHeartTime();                    // after the login
    bool HasLink() const { return bool(d); }  // from then on, until it is lost or closed
    std::optional<std::uint32_t> SendHeart(); // by itself every second; see SocketService::SendMsg
    void HeartResponse();                     // the server has answered
    double Silence() const;                   // seconds since it did; 0 while there is no link
    void AndroidToEngine_SendHeart(); // called by the phone while the client is in the background

    void Created() override;
    void AppFocused(bool focused) override;

private:
    void AwaitAnswer();
    void StopHeart();
    void Reconnect();
    void ForgetArrived();

    struct Kept {
        Network::MessageInfo info;
        std::string state;                 // its key; "" for what happens once
        std::optional<std::uint32_t> mark; // none: not yet sent over this link

        bool EndsWithRoom() const;
    };
    std::vector<Kept> kept_;

    static inline Ref<Networker> instance;
    Ref<SocketService> socketService;
    Shared<brask::InGameTimer> d; // runs until the link counts as lost; none: no heartbeat
    double curReconnectTime = 0;  // when the last answer came, on our own clock
    std::optional<std::uint32_t> askedAwake_; // the first heartbeat after a sleep, until its answer
};
