// Guest: another person at the server, for the tour and for tests. It signs in on a device of its own
// and does one thing after the other, as soon as it can:
//
//   auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
//   mia->Enter("moon-garden");
//   mia->Walk({2, 0, 1});
//   mia->Say("Hello");
//   mia->heard                  // "with 1001 with 1002 1001 says Hello "
#pragma once

#include "net/socket/MessageInfo.h"

namespace Network {
class Session;
enum class ErrorCode;
} // namespace Network

class Guest final : public Object {
    DESCRIBED(Guest)
    // Where the API is; the game server, unless it is to be reached another way.
    Guest(const std::string& api, const std::string& name, const std::string& rooms = "");

    void Enter(const std::string& roomId);
    void Leave();
    // Straight there; what is told next doesn't wait for it.
    void Walk(Vector3 to, const std::string& clip = "walk");
    void Do(const std::string& clip);  // while he stands
    void Say(const std::string& text); // to the room
    void DressLike(const std::string& userId);
    void Hold(const std::string& toolId); // of the bag; "" puts it away

    // Without a word to anybody. Connect() comes back, also to the room.
    void LoseLink();
    void Connect();

    // The API as this user sees it. Waits for the reply.
    Json Ask(const std::string& path, Map<std::string, std::string> form = {}) const;
    // To the game server, and to the room: for a while, or for as long as he is there.
    void Send(Network::Opcode id, const Protos::Message& message);
    void Share(const std::string& key, const Protos::Message& message);
    void SetState(const std::string& key, const Protos::Message& message);

    std::string id, token; // an empty token makes a robot
    std::string room;      // where he wants to be
    bool isIn = false;     // and is
    Vector3 position;
    std::string heard; // everything but steps, in short words
    std::string found; // what the others had with them when he came: "1001 has PetsCreate "
    List<Network::MessageInfo> played;   // the messages of games
    Map<std::string, Vector3> positions; // of the others

private:
    void Login();
    void Read(const Network::MessageInfo& info);
    void Hear(const std::string& key, const std::string& value);
    void Join();
    void Update();
    void SendPosition();

    std::string api_, rooms_;
    Json login_;
    Ref<Network::Session> session_;
    bool isLoggedIn_ = false;
    std::vector<Network::MessageInfo> waiting_; // until then
    Vector3 target_;
    std::string does_ = "idle", walks_ = "walk";
    int steps_ = 0;
};
