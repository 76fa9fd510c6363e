// Rooms: the game server. Whoever is in a room gets what the others there do.
#pragma once

#include "engine/net/KcpServer.h"
#include "net/socket/MessageInfo.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"

#include <map>

class Rooms {
public:
    explicit Rooms(int port); // 0: a free one

    std::string Address() const;
    void Update(std::uint32_t now) { server_.Update(now); } // a clock in milliseconds

private:
    using Opcode = Network::Opcode;
    using Client = engine::KcpServer::Client;

    struct Room;
    struct User {
        Client* client = nullptr;
        std::string bytes; // of a frame that has not come whole
        std::string id;    // "" before the login
        Protos::UserInfo info;
        Protos::State state; // in the room
        Room* room = nullptr;
    };
    struct Room {
        Protos::RoomInfo info; // without the users
        std::vector<User*> users;
    };

    // One for each message that the server understands, see RoomMessages.cpp.
    using Handler = void (Rooms::*)(User&, const std::string& body);
    static const std::map<Opcode, Handler> handlers;
    void Connect(User& user, const std::string&);
    void Login(User& user, const std::string& body);
    void Heartbeat(User& user, const std::string&);
    void SetUser(User& user, const std::string& body);
    void Chat(User& user, const std::string& body);
    void Join(User& user, const std::string& body);
    void Leave(User& user, const std::string& body);
    void Restore(User& user, const std::string&);
    void Sync(User& user, const std::string& body);

    void Read(Client& client, std::string_view message);
    void Remove(Client& client);
    void EnterRoom(User& user, Room& room);
    void LeaveRoom(User& user);
    void Send(User& user, Opcode id, const Protos::Message& message);
    void SendToOthers(User& user, Opcode id, const Protos::Message& message); // of his room
    static Protos::RoomUserInfo About(const User& user);
    static Protos::RoomInfo Snapshot(const Room& room);

    engine::KcpServer server_;
    std::map<Client*, User> users_;
    std::map<std::string, Room> rooms_;
};
