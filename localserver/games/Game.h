// Game: what people play in a room of a game's type. Rooms tells it who sends something, leaves or is lost for a while; it
// keeps the seats, fills them with people of the server's own, and begins when all are taken. A new game adds its rules and
// a line in Game::In:
//
//   Answer<Protos::DMMHideRequest, Protos::DMMHideResponse>(
//       Opcode::DMMHideRequest, [this](const std::string& userId, const auto&, auto&) { return WhyNotHide(userId); });
//
// Whoever takes a seat does so with the game's own message, people of the server's own too: see Prepare.
#pragma once

#include "localserver/Manners.h"
#include "localserver/Rooms.h"
#include "localserver/games/Company.h"
#include "proto/result.pb.h"

#include <functional>

class Game {
public:
    using Opcode = Rooms::Opcode;

    static std::shared_ptr<Game> In(const std::string& roomId); // none: nothing is played there
    virtual ~Game() = default;

    // -- What Rooms tells ------------------------------------------------------------------------------------------------
    void Update(double now); // in seconds, while somebody with a client is there
    void Hear(const std::string& userId, Opcode id, const std::string& body);
    virtual void See(const std::string& userId, const std::string& key, const std::string& value);
    virtual void Enter(const std::string&) {}
    virtual void Leave(const std::string& userId);
    void Lose(const std::string& userId); // the link, perhaps for a moment
    void Close();                         // nobody is there any more

    virtual std::string WhyNotIn(const std::string& userId) const;  // "" lets them in
    virtual bool Awaits(const std::string&) const { return false; } // however long they are lost
    // What `reader` may know of it; not all are told the same.
    virtual void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const = 0;

protected:
    struct Player {
        std::string id;
        std::uint32_t seat; // from 1 on
    };

    Game(const std::string& roomId, std::size_t seats)
        : room_(roomId), company_(roomId), seats_(seats) {}

    // -- Rules -----------------------------------------------------------------------------------------------------------
    virtual void Prepare(const std::string& companion) = 0; // sends what clients send for a seat
    // Somebody to take a free seat, and who they are: they come when people wait, give way to them, and meet no trouble.
    virtual void InviteOne();
    virtual bool IsOwn(const std::string& userId) { return company_.Find(userId); }
    virtual void Seated(const Player& player, bool isReady) = 0; // tells the others
    virtual void Begin() = 0;                                    // all seats are taken
    virtual void Play(double seconds) = 0;                       // ten times a second until the end
    virtual void Gone(const std::string& userId) = 0; // in the middle of it, and so is the seat
    virtual void Lost(const std::string&) {}
    virtual std::size_t Expected() const { return 0; }    // for whom seats are left
    virtual std::size_t Needed() const { return seats_; } // to begin
    void End(); // all stand up; whoever likes gets ready again

    // -- Messages --------------------------------------------------------------------------------------------------------
    // A rule says why not, or "" and has filled the response. Its id is the one after the request's.
    template <class Request, class Response, class Rule>
    void Answer(Opcode id, Rule rule) {
        heard_[id] = [=, this](const std::string& userId, const std::string& body,
                               const Refusal& refusal) {
            Response response;
            std::string why = refusal.why;
            const Request request = Request::Parse(body).value_or(Request());
            if constexpr (requires { response.VoteId = request.VoteId; })
                response.VoteId = request.VoteId; // a refusal says of which vote, too
            if constexpr (requires { response.TaskId = request.TaskId; })
                response.TaskId = request.TaskId;
            if constexpr (requires { response.Operation = request.Operation; })
                response.Operation = request.Operation;
            if (refusal.code == 0)
                why = rule(userId, request, response);
            response.Result.Make().Msg = why;
            response.Result->Code = refusal.code ? refusal.code : !why.empty();
            // A list of who is there mustn't be overtaken by who comes next.
            constexpr bool isList = requires { response.PaokuInfo; };
            const double late =
                std::max(refusal.delay, Manners::AreStrange() && !isList ? 0.3 : 0.);
            if (!refusal.isSilent)
                Tell(userId, Opcode(int(id) + 1), response, late);
        };
    }
    template <class Message, class Rule>
    void Note(Opcode id, Rule rule) { // for a message without an answer
        heard_[id] = [=](const std::string& userId, const std::string& body,
                         const Refusal& refusal) {
            if (refusal.code == 0)
                rule(userId, Message::Parse(body).value_or(Message()));
        };
    }
    template <class Message>
    void Tell(const std::string& userId, Opcode id, const Message& message, double late = 0) {
        told_.push_back({userId, id, message.Serialize()});
        if (Rooms::Get().RoomOf(userId) == room_) // a seat may wait for somebody who is elsewhere
            Rooms::Get().Send(userId, id, message, late);
    }
    // What somebody was told since the game began, for their snapshot when they come back.
    template <class Message>
    std::vector<Message> Told(const std::string& userId, Opcode id) const {
        std::vector<Message> messages;
        for (const Saying& one : told_)
            if (one.userId == userId && one.id == id)
                messages.push_back(*Message::Parse(one.body));
        return messages;
    }
    // `but` has done it, and has an answer. Strange servers tell them, too.
    template <class Message>
    void TellPlayers(Opcode id, const Message& message, const std::string& but = "") {
        for (const Player& player : players_)
            if (player.id != but || Manners::AreStrange())
                Tell(player.id, id, message);
    }
    template <class Message>
    void TellRoom(Opcode id, const Message& message, const std::string& but = "") {
        for (const std::string& userId : Audience())
            if (userId != but || Manners::AreStrange())
                Tell(userId, id, message);
    }
    // At the end, to who has only watched: nobody is ready any more. Players know it by the result.
    template <class Seat>
    void TellWatchersOfTheEnd(Opcode id) {
        for (const std::string& userId : Audience())
            if (!Find(userId))
                for (const Player& player : players_) {
                    Seat left;
                    left.UserId = player.id;
                    left.Sit = player.seat;
                    Tell(userId, id, left);
                }
    }

    std::vector<std::string> Audience() const; // all people in the room, and robots who play

    // -- Seats and time --------------------------------------------------------------------------------------------------
    // "" when they have one now. People of the server's own give way.
    std::string TakeSeat(const std::string& userId, std::uint32_t seat = 0);
    std::string GetReady(const std::string& userId, bool isReady); // false: not any more
    void LeaveSeat(const std::string& userId);
    Player* Find(const std::string& userId); // none: they have no seat
    const Player* Find(const std::string& userId) const {
        return const_cast<Game*>(this)->Find(userId);
    }
    void After(double seconds, const std::function<void()>& step); // not once the game has ended
    static int Rate(); // how many seconds of a game pass in one; clients are told of these

    const std::string room_;
    Company company_;
    std::vector<Player> players_; // in the order in which they got ready
    const std::size_t seats_;
    bool isPlaying_ = false;
    double now_ = 0; // in seconds of the game, which can be told to hurry

private:
    struct Refusal {
        int code = 0;
        std::string why;
        bool isSilent = false; // the answer never comes
        double delay = 0;      // in seconds, for the answer alone
    };
    struct Saying {
        std::string userId;
        Opcode id;
        std::string body;
    };
    void GoOn();
    void Gather();
    bool DismissOne(); // of the server's own who have a seat; false: there is none

    std::map<Opcode, std::function<void(const std::string&, const std::string&, const Refusal&)>>
        heard_;
    std::multimap<double, std::function<void()>> steps_;
    std::vector<Saying> told_;
    double clock_ = 0, played_ = 0;
    double ended_ = 0;
    // While people gather: since when somebody waits, when the last one was invited, since when all are there.
    double since_ = 0, invited_ = 0, full_ = 0;
};
