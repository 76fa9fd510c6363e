// Rooms: the game server. Whoever is in a room gets what the others there do. Answers of the API reach
// people through it as well:
//
//   Rooms::Get().Send(userId, Opcode::RoomGameRewardPush, push);
//   Rooms::Get().Notify(userId, 9998, progress); // the chat hub's event_type and data
#pragma once

#include "engine/net/KcpServer.h"
#include "net/socket/MessageInfo.h"
#include "proto/room.pb.h"
#include "proto/team.pb.h"
#include "proto/userinfo.pb.h"

#include <functional>
#include <map>
#include <memory>

class Game;

engine::UdpSocket OpenOnLoopback(int port); // 0 is a free one

class Rooms {
public:
    using Opcode = Network::Opcode;

    // Port 0 is a free one. Whoever loses the link keeps his place in the room for some seconds.
    explicit Rooms(int port = 0, int placeKept = 60);
    static Rooms& Get(); // the one that runs

    std::string Address() const;
    void Update(std::uint32_t now); // a clock in milliseconds

    static bool IsGame(std::uint32_t roomType); // to which whoever lost the link can return
    bool IsOnline(const std::string& userId) const;
    std::vector<std::string> PeopleIn(const std::string& roomId) const; // their ids
    std::string RoomOf(const std::string& userId) const;                // "" when they are in none
    // Nothing happens when the user isn't there. With `late` it comes so many seconds later, after what others hear of
    // it.
    void Send(const std::string& userId, Opcode id, const Protos::Message& message,
              double late = 0);
    void Notify(const std::string& userId, int event_type, const Json& data);

    // Somebody who needs no client: what Act sends counts as theirs. Rooms are full without them.
    void Admit(const Protos::UserInfo& resident);
    void Act(const std::string& userId, Opcode id, const Protos::Message& message);
    void Dismiss(const std::string& userId);                         // one of them, or a robot
    std::optional<Vector3> PlaceOf(const std::string& userId) const; // none: they haven't told yet
    std::string StateOf(const std::string& userId, const std::string& key) const; // what they share

private:
    using Client = engine::KcpServer::Client;

    struct Gathering;
    struct User {
        std::string id;
        Client* client = nullptr; // none while the link is lost
        std::uint32_t lostAt = 0;
        bool isBot = false, isResident = false;
        Protos::UserInfo info;
        Protos::State state; // in the room
        Gathering* room = nullptr;

        bool IsVisitor() const { return !isBot && !isResident; }
    };
    // The people in a room. Strange servers have several of them for one room, and name them otherwise.
    struct Gathering {
        std::string name;
        Protos::RoomInfo info; // without the users
        std::vector<User*> users;
        std::shared_ptr<Game> game; // none: nothing is played there
    };
    struct Link {
        std::string bytes; // of a frame that has not come whole
        User* user = nullptr;
    };

    // -- One for each message of the game server, see RoomMessages.cpp and TeamMessages.cpp -----------
    using Handler = void (Rooms::*)(User&, const std::string& body);
    template <class M>
    static M Parse(const std::string& body) { // an empty one, if it can't be read
        return M::Parse(body).value_or(M());
    }
    static const std::map<Opcode, Handler> handlers;
    void Heartbeat(User& user, const std::string&);
    void SetUser(User& user, const std::string& body);
    void Chat(User& user, const std::string& body);
    void Join(User& user, const std::string& body);
    void Leave(User& user, const std::string& body);
    void Restore(User& user, const std::string&);
    void Sync(User& user, const std::string& body);
    void RideVehicle(User& user, const std::string& body);
    void PlayMusic(User& user, const std::string& body);
    void SendGift(User& user, const std::string& body);
    void JoinTeam(User& user, const std::string& body);
    void LeaveTeam(User& user, const std::string& body);
    void TravelWithTeam(User& user, const std::string&);
    void ComeBackToTeam(User& user, const std::string&);
    void SwitchTeamScene(User& user, const std::string& body);
    void TransferTeam(User& user, const std::string& body);

    // -- Links ----------------------------------------------------------------------------------------
    void Read(Client& client, std::string_view message);
    void Do(User& user, Opcode id, const std::string& body);
    void Login(Client& client, const std::string& body);
    std::string WhyNot(const std::string& userId,
                       const std::string& token) const; // "" lets them in
    void Lose(Client& client);
    void Forget(User& user); // also in his room and team
    void Send(User& user, Opcode id, const Protos::Message& message);

    // -- Rooms ----------------------------------------------------------------------------------------
    void SendToOthers(User& user, Opcode id, const Protos::Message& message); // of his room
    void EnterRoom(User& user, Gathering& room);
    void LeaveRoom(User& user);
    void UpdateGames(double passed);
    static void EndDeserted(Gathering& room); // only people of the server's own are left
    static void LeaveVehicles(User& user);
    static Protos::RoomUserInfo About(const User& user);
    static Protos::RoomInfo Snapshot(const User& reader); // of his room
    static void MergeExt(Protos::UserInfo& into, const std::string& ext);
    // "" lets him in. `there` is none while nobody is in the room.
    std::string WhyNotIn(const User& user, const std::string& roomId, const Gathering* there) const;
    static bool IsFull(const Gathering& there, const User& newcomer);
    Gathering* FindGathering(const std::string& asked, const User& user); // none: he would open one
    std::string NewName(const std::string& roomId);
    void Rename(Gathering& room);

    // -- Teams ----------------------------------------------------------------------------------------
    Protos::TeamInfo* TeamOf(const std::string& userId);
    void SendToTeam(const Protos::TeamInfo& team, Opcode id, const Protos::Message& message,
                    const std::string& but = "");
    void TakeFromTeam(const std::string& userId);

    engine::KcpServer server_;
    std::uint32_t now_ = 0;
    double played_ = 0;                                        // the time of games, in seconds
    double waits_ = 0;                                         // and for how long it stands still
    std::uint32_t placeKept_;                                  // in milliseconds
    std::multimap<std::uint32_t, std::function<void()>> late_; // what is said later, by when
    std::map<Client*, Link> links_;
    std::map<std::string, User> users_;      // by id
    std::map<std::string, Gathering> rooms_; // by name
    int newestName_ = 0;
    std::map<std::uint64_t, Protos::TeamInfo> teams_;
    std::uint64_t newestTeam_ = 0;
};
