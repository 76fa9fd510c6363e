/*
 * Runs the game server over datagrams: bytes from a client gather in its Link, are cut into frames
 * by Read, and go to Login or, once the link has a user, through Do to a handler or the game of
 * the room. Users live in users_ by id and apart from their links, so a lost link leaves the user,
 * his room and his team in place until Update or Lose decides to Forget him. Links, users and
 * gatherings hold plain pointers to each other, which works because map entries don't move, and
 * which asks for every pointer to be cleared before its target is erased. Update has to be called
 * regularly, for it alone drives the socket, the games and late messages.
 */
#include "localserver/Rooms.h"

#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/Manners.h"
#include "localserver/Trouble.h"
#include "localserver/World.h"
#include "localserver/games/Game.h"
#include "net/socket/MessageCoding.h"
#include "proto/Descriptor.h"
#include "proto/clients.pb.h"
#include "proto/msg.pb.h"
#include "proto/result.pb.h"
#include "proto/user.pb.h"

#include <set>

using engine::UdpAddress;
using engine::UdpSocket;

// A socket that can't be opened ends in an Error thrown out of the Rooms constructor, before
// `running` is set.
UdpSocket OpenOnLoopback(int port) {
    auto socket = UdpSocket::Open(UdpAddress::Parse("127.0.0.1:" + ToText(port)).value());
    if (!socket)
        throw Error(socket.error());
    return std::move(*socket);
}

static Rooms* running = nullptr;

// placeKept comes in seconds and is held in milliseconds, so 60 becomes 60000. The callbacks hold
// `this`, so the object has to stay where it was built.
Rooms::Rooms(int port, int placeKept)
    : server_(OpenOnLoopback(port)), placeKept_(placeKept * 1000) {
    running = this;
    server_.received = [this](Client& client, std::string_view message) { Read(client, message); };
    server_.left = [this](Client& client) { Lose(client); };
}

// Needs a Rooms built before, since `running` is null until then.
Rooms& Rooms::Get() { return *running; }

std::string Rooms::Address() const { return server_.Address().ToText(); }

void Rooms::Update(std::uint32_t now) {
    // now_ moves on first, so that what runs below, such as Lose stamping lostAt or Send counting
    // a delay, goes by the new time. The difference is unsigned and stays right when the clock
    // wraps round.
    const double passed = (now - std::exchange(now_, now)) / 1000.;
    // Clients send a heartbeat every second.
    server_.patience = int((10 + Trouble::Meets("rooms").delay) * 1000);
    server_.Update(now);
    // Forget erases from users_, which would break the loop over it, so those to go are collected
    // first. Pointers to the other entries outlast each erase.
    std::vector<User*> gone;
    for (auto& [id, user] : users_) {
        if (user.client && Trouble::Meets("rooms/" + id).breaks)
            user.client->Close();
        // A game that still awaits somebody holds his place beyond placeKept_.
        bool isAwaited = user.room && user.room->game && user.room->game->Awaits(id);
        if (!user.client && !user.isResident && !isAwaited && now - user.lostAt > placeKept_)
            gone.push_back(&user);
    }
    for (User* user : gone)
        Forget(*user);
    UpdateGames(passed);
    // Each entry is taken out before it is called, so a call may add to late_ without disturbing
    // the one that runs. Entries due at the same time keep the order in which they were added.
    while (!late_.empty() && late_.begin()->first <= now_)
        late_.extract(late_.begin()).mapped()();
}

// Robots and residents don't keep a game going, and an empty room doesn't either. A visitor whose
// link is lost still counts, as he stays in room.users until he is forgotten.
void Rooms::EndDeserted(Gathering& room) {
    if (!room.game || std::ranges::any_of(room.users, &User::IsVisitor))
        return;
    room.game->Close();
    room.game = nullptr;
}

// Waiting is paid off from the time that passes, and games get only the rest. With 2.5 seconds to
// wait and updates of 1 second, played_ stands still twice, then gains 0.5, then 1 each time.
void Rooms::UpdateGames(double passed) {
    waits_ += Trouble::Meets("games/wait").delay;
    const double waited = std::min(waits_, passed);
    waits_ -= waited;
    played_ += passed - waited;
    for (auto next = rooms_.begin(); next != rooms_.end();) {
        Gathering& room = next->second;
        EndDeserted(room);
        if (room.game)
            room.game->Update(played_);
        // LeaveRoom spares a room that has a game, so a game may send its last player away during
        // Update without the entry vanishing under this iterator. Such a room goes in a later
        // round, once EndDeserted has closed the game.
        next = room.users.empty() && !room.game ? rooms_.erase(next) : std::next(next);
    }
}

// -- Links -------------------------------------------------------------------------------------------

void Rooms::Read(Client& client, std::string_view message) {
    Link& link = links_[&client];
    link.bytes += message;
    // One message may bring several frames or a piece of one, so this goes on until the decoder
    // finds no whole frame. An error closes the link, while an empty result waits for more bytes.
    while (true) {
        auto frame = Network::MessageCoding::DecodeforProto(link.bytes);
        if (!frame)
            return client.Close();
        if (!*frame)
            return;
        // Before a login only SYN and LoginRequest have an effect; other frames are dropped.
        Opcode id = Opcode((*frame)->Opcode);
        if (id == Opcode::SYN)
            client.Send(Network::MessageCoding::EncodeforProto({id, Protos::SYN()}));
        else if (id == Opcode::LoginRequest)
            Login(client, (*frame)->Message);
        else if (link.user)
            Do(*link.user, id, (*frame)->Message);
    }
}

// A handler goes before the game, so a game hears only opcodes that the table lacks. Without a
// handler and a game the message is dropped.
void Rooms::Do(User& user, Opcode id, const std::string& body) {
    if (auto handler = handlers.find(id); handler != handlers.end())
        (this->*handler->second)(user, body);
    else if (user.room && user.room->game)
        user.room->game->Hear(user.id, id, body);
}

// Robot players come without a token, on links of their own beside that of a signed-in user.
std::string Rooms::WhyNot(const std::string& userId, const std::string& token) const {
    if (token.empty()) {
        // Visitors with a lost link count too while users_ still holds them. An id that belongs to
        // an account is refused here, since it has to come with its token.
        bool isAnyoneHere =
            std::ranges::any_of(users_, [](const auto& user) { return user.second.IsVisitor(); });
        return userId.empty() || Accounts::ById(userId) || !isAnyoneHere
                   ? "Nobody brought this robot"
                   : "";
    }
    auto account = Accounts::ByToken(token);
    return account && account->Id() == userId ? "" : "Please sign in again";
}

// A body that can't be read becomes an empty request, which WhyNot refuses for its empty id.
void Rooms::Login(Client& client, const std::string& body) {
    auto request = Parse<Protos::LoginRequest>(body);
    Protos::LoginResponse response;
    response.Result.Make().Msg = WhyNot(request.UserId, request.Token);
    // A link carries one user for its whole life, so a second login on it is refused as well, with
    // Code 1 but an empty Msg.
    bool isRefused = !response.Result->Msg.empty() || links_[&client].user;
    response.Result->Code = isRefused;
    if (isRefused)
        return void(
            client.Send(Network::MessageCoding::EncodeforProto({Opcode::LoginResponse, response})));

    User& user = users_[request.UserId];
    // Has to be asked before id and client are set below: a new entry still has an empty id, and
    // only somebody known without a link was lost.
    bool wasLost = !user.id.empty() && !user.client;
    if (user.client) { // a link of which nobody knows yet that it's lost
        // The old link lets go of the user before it closes, so that Lose finds nobody there and
        // neither clears the new client nor tells the room that he went offline.
        links_[user.client].user = nullptr;
        user.client->Close();
    }
    links_[&client].user = &user;
    user.client = &client;
    user.id = request.UserId;
    user.isBot = request.Token.empty();
    Protos::UserInfo info = request.UserInfo.Make();
    info.UserId = user.id;
    if (user.room)
        MergeExt(user.info, info.Ext); // who comes back still holds the same
    else
        user.info = info;
    Send(user, Opcode::LoginResponse, response);
    if (!user.room)
        return;
    // Others heard of the loss only if Lose ran, so a link that was merely replaced brings no
    // push.
    if (wasLost) {
        Protos::RoomOnlinePush push;
        push.UserId = user.id;
        SendToOthers(user, Opcode::RoomOnlinePush, push);
    }
    Protos::RoomRestorePush offer;
    offer.RoomId = user.room->name;
    offer.RoomType = user.room->info.RoomType;
    const auto& game = user.room->game; // whoever only stands there has nothing to go back to
    // Offered in a game room when no game runs yet or when the running one still awaits him, but
    // not to somebody who only watches it.
    offer.GameStatus = IsGame(offer.RoomType) && (!game || game->Awaits(user.id));
    Send(user, Opcode::RoomRestorePush, offer);
}

bool Rooms::IsGame(std::uint32_t roomType) {
    using enum MSceneType;
    static const std::set games = {LRS12, WHOISSPY, TAIKONGSHA, RobSong, SugarRun, School};
    return games.contains(MSceneType(roomType));
}

// Robots, and people in neither a room nor a team, have no place to keep and are forgotten at
// once. For the rest lostAt starts the time after which Update forgets them.
void Rooms::Lose(Client& client) {
    auto link = links_.find(&client);
    if (link == links_.end())
        return;
    if (User* user = link->second.user) {
        // Cleared first, so that nothing sent further down goes to the closing client.
        user->client = nullptr;
        user->lostAt = now_;
        if (user->isBot || (!user->room && !TeamOf(user->id))) {
            Forget(*user);
        } else {
            Protos::RoomOfflinePush push;
            push.UserId = user->id;
            SendToOthers(*user, Opcode::RoomOfflinePush, push);
            if (user->room && user->room->game)
                user->room->game->Lose(user->id);
        }
    }
    links_.erase(link);
}

// The user is erased last, because the room and the team need his id and room.users holds a
// pointer to him. The reference is dead afterwards.
void Rooms::Forget(User& user) {
    if (auto account = Accounts::ById(user.id))
        account->kept.Set("last_time", Now());
    LeaveRoom(user);
    TakeFromTeam(user.id);
    users_.erase(user.id);
}

// Without a link the message is lost, not kept for later. SYN and a refused login go straight to
// the client and so miss the rewording by Manners.
void Rooms::Send(User& user, Opcode id, const Protos::Message& message) {
    if (!user.client)
        return;
    Network::MessageInfo info(id, message);
    if (Manners::AreStrange())
        info = {id, *Manners::Said(message)};
    user.client->Send(Network::MessageCoding::EncodeforProto(info));
}

void Rooms::SendToOthers(User& user, Opcode id, const Protos::Message& message) {
    if (user.room)
        for (User* other : user.room->users)
            if (other != &user)
                Send(*other, id, message);
}

// -- For answers -------------------------------------------------------------------------------------

bool Rooms::IsOnline(const std::string& userId) const {
    auto user = users_.find(userId);
    return user != users_.end() && (user->second.client || user->second.isResident);
}

// Walks through all gatherings, since several can share one RoomId under different names.
// Residents and visitors with a lost link are among the people, robots are not.
std::vector<std::string> Rooms::PeopleIn(const std::string& roomId) const {
    std::vector<std::string> people;
    for (const auto& [name, room] : rooms_)
        for (const User* user : room.users)
            if (!user->isBot && room.info.RoomId == roomId)
                people.push_back(user->id);
    return people;
}

std::string Rooms::RoomOf(const std::string& userId) const {
    auto user = users_.find(userId);
    return user == users_.end() || !user->second.room ? "" : user->second.room->info.RoomId;
}

void Rooms::Send(const std::string& userId, Opcode id, const Protos::Message& message,
                 double late) {
    if (late > 0) {
        Shared<Protos::Message> kept(message.GetDescriptor().make(&message));
        // The id is captured by value and looked up only when the time comes, so whoever has gone
        // by then gets nothing. A `late` of 1.5 means 1500 milliseconds after now_.
        late_.emplace(now_ + std::uint32_t(late * 1000), [=, this] { Send(userId, id, *kept); });
        return;
    }
    if (auto user = users_.find(userId); user != users_.end())
        Send(user->second, id, message);
}

void Rooms::Notify(const std::string& userId, int event_type, const Json& data) {
    // The order gives the numbers that are sent, so Private has to stay 2.
    enum Channel { World, Team, Private };
    Protos::MsgPush push;
    push.Msg.Make().MType = Private;
    push.Msg->Target = userId;
    constexpr int ofServices = 9998; // event types from here on
    // Type 9997 comes from "0" and type 9998 from "77".
    if (Manners::AreStrange())
        push.Msg->Sender.Make().UserId = event_type < ofServices ? "0" : "77";
    push.Msg->Content = Json::Object({{"event_type", event_type}, {"data", data}}).Write();
    Send(userId, Opcode::MsgPush, push);
}

// -- Residents ---------------------------------------------------------------------------------------

void Rooms::Admit(const Protos::UserInfo& resident) {
    User& user = users_[resident.UserId];
    user.id = resident.UserId;
    user.info = resident;
    // Keeps them in users_ without a client: Update doesn't forget residents, and IsOnline counts
    // them as there.
    user.isResident = true;
}

// Serialized so that handlers and games get the same bytes as from a client, though without a link
// or a login.
void Rooms::Act(const std::string& userId, Opcode id, const Protos::Message& message) {
    if (auto user = users_.find(userId); user != users_.end())
        Do(user->second, id, message.Serialize());
}

void Rooms::Dismiss(const std::string& userId) {
    auto user = users_.find(userId);
    if (user == users_.end())
        return;
    // Both pointers between link and user are cut before Close, so that Lose doesn't forget him a
    // second time.
    if (Client* client = std::exchange(user->second.client, nullptr)) {
        links_[client].user = nullptr;
        client->Close();
    }
    Forget(user->second);
}

std::string Rooms::StateOf(const std::string& userId, const std::string& key) const {
    auto user = users_.find(userId);
    auto* told = user == users_.end() ? nullptr : user->second.state.Values.Get(key);
    return told ? *told : "";
}

// People share their position in the state under their own id as the key. Nothing told and
// something unreadable both give none.
std::optional<Vector3> Rooms::PlaceOf(const std::string& userId) const {
    const std::string told = StateOf(userId, userId);
    if (told.empty())
        return std::nullopt;
    auto place = Protos::SyncUserPosition::Parse(told);
    return place ? std::optional<Vector3>({place->X, place->Y, place->Z}) : std::nullopt;
}

// -- Coming and going --------------------------------------------------------------------------------

Protos::RoomUserInfo Rooms::About(const User& user) {
    Protos::RoomUserInfo about;
    about.UserInfo = user.info;
    about.UserState = user.state;
    return about;
}

// The reader has to be in a room. RoomId becomes the name of this gathering, and the game fills in
// last, with the reader's id, when the users are already listed.
Protos::RoomInfo Rooms::Snapshot(const User& reader) {
    Protos::RoomInfo snapshot = reader.room->info;
    snapshot.RoomId = reader.room->name;
    for (const User* user : reader.room->users)
        snapshot.Users.push_back(About(*user));
    if (reader.room->game)
        reader.room->game->Fill(snapshot, reader.id);
    return snapshot;
}

// Expects a user who has left his former room, which would otherwise keep a pointer to him. The
// state is emptied before the push, so that nothing from the last room reaches the new one.
void Rooms::EnterRoom(User& user, Gathering& room) {
    user.room = &room;
    user.state.Values.clear();
    room.users.push_back(&user);
    if (!user.isResident)
        RememberVisit(user.id, room.info.RoomId);
    Protos::RoomJoinPush push;
    push.UserInfo = About(user);
    SendToOthers(user, Opcode::RoomJoinPush, push);
}

void Rooms::LeaveRoom(User& user) {
    if (!user.room)
        return;
    Protos::RoomLeavePush push;
    push.UserId = user.id;
    // The push and the vehicles need user.room, so both come before it is cleared. The game hears
    // of it when he is no longer among the users.
    SendToOthers(user, Opcode::RoomLeavePush, push);
    LeaveVehicles(user);
    Gathering& room = *std::exchange(user.room, nullptr);
    std::erase(room.users, &user);
    if (room.game)
        room.game->Leave(user.id);
    if (std::ranges::any_of(room.users, &User::IsVisitor))
        return;
    // Robots don't stay by themselves, and the next visitor finds everything in its place.
    for (User* other : room.users)
        if (other->isBot)
            other->room = nullptr;
    std::erase_if(room.users, &User::isBot);
    room.info.State = Protos::StepState();
    room.info.Vehicles.clear();
    // The name is copied because the original lies in the entry that is being erased.
    if (room.users.empty() && !room.game) // the game may be what sent them away, and still at it
        rooms_.erase(std::string(room.name));
}
