#include "localserver/Rooms.h"

#include "net/socket/MessageCoding.h"

using engine::UdpAddress;
using engine::UdpSocket;

static UdpSocket Open(int port) {
    auto socket = UdpSocket::Open(UdpAddress::Parse("127.0.0.1:" + ToText(port)).value());
    if (!socket)
        throw Error(socket.error());
    return std::move(*socket);
}

Rooms::Rooms(int port) : server_(Open(port)) {
    server_.received = [this](Client& client, std::string_view message) { Read(client, message); };
    server_.left = [this](Client& client) { Remove(client); };
    server_.patience = 10000; // clients send a heartbeat every second
}

std::string Rooms::Address() const { return server_.Address().ToText(); }

// -- Messages ----------------------------------------------------------------------------------------

void Rooms::Read(Client& client, std::string_view message) {
    User& user = users_[&client];
    user.client = &client;
    user.bytes += message;
    while (true) {
        auto frame = Network::MessageCoding::DecodeforProto(user.bytes);
        if (!frame)
            return client.Close();
        if (!*frame)
            return;
        Opcode id = Opcode((*frame)->Opcode);
        auto handler = handlers.find(id);
        bool isAllowed = !user.id.empty() || id == Opcode::SYN || id == Opcode::LoginRequest;
        if (handler != handlers.end() && isAllowed)
            (this->*handler->second)(user, (*frame)->Message);
    }
}

void Rooms::Send(User& user, Opcode id, const Protos::Message& message) {
    user.client->Send(Network::MessageCoding::EncodeforProto({id, message}));
}

void Rooms::SendToOthers(User& user, Opcode id, const Protos::Message& message) {
    if (user.room)
        for (User* other : user.room->users)
            if (other != &user)
                Send(*other, id, message);
}

// -- Coming and going --------------------------------------------------------------------------------

Protos::RoomUserInfo Rooms::About(const User& user) {
    Protos::RoomUserInfo about;
    about.UserInfo = user.info;
    about.UserState = user.state;
    return about;
}

Protos::RoomInfo Rooms::Snapshot(const Room& room) {
    Protos::RoomInfo snapshot = room.info;
    for (const User* user : room.users)
        snapshot.Users.push_back(About(*user));
    return snapshot;
}

void Rooms::EnterRoom(User& user, Room& room) {
    user.room = &room;
    user.state.Values.clear();
    room.users.push_back(&user);
    Protos::RoomJoinPush push;
    push.UserInfo = About(user);
    SendToOthers(user, Opcode::RoomJoinPush, push);
}

void Rooms::LeaveRoom(User& user) {
    if (!user.room)
        return;
    Protos::RoomLeavePush push;
    push.UserId = user.id;
    SendToOthers(user, Opcode::RoomLeavePush, push);
    std::erase(user.room->users, &user);
    if (user.room->users.empty())
        rooms_.erase(user.room->info.RoomId);
    user.room = nullptr;
}

void Rooms::Remove(Client& client) {
    if (auto user = users_.find(&client); user != users_.end()) {
        LeaveRoom(user->second);
        users_.erase(user);
    }
}
