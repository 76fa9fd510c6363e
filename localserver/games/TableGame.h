// TableGame: a game round a fire or a table, as wolves and spies play it. People choose a chair of the scene, talk in turn
// and vote. A seat is kept until the game ends, whoever comes later watches, and people of the server's own take the seats
// that nobody wants. A game says how it goes, and puts what happens into its own messages:
//
//   Course Undercover::Run() {
//       co_await Course::Wait{3};
//       for (const Player& player : std::vector(players_))
//           co_await Talk("TALK", player.id, 20);
//       co_await Vote({.topic = "EXILE", .voters = living, .targets = living}, 25);
//       auto winners = Ballot::Winners(ballot_.Tickets());
//       ...                                                // at its end all stand up
//   }
#pragma once

#include "localserver/games/Ballot.h"
#include "localserver/games/Chairs.h"
#include "localserver/games/Course.h"
#include "localserver/games/Game.h"

class TableGame : public Game {
public:
    std::string WhyNotIn(const std::string&) const override { return ""; }
    void Enter(const std::string& userId) override;
    void Leave(const std::string& userId) override;
    bool Awaits(const std::string& userId) const override;

protected:
    TableGame(const std::string& roomId, std::size_t seats); // one chair of the scene for each
    // People of the server's own need chairs; others' clients know where they sit.
    TableGame(const std::string& roomId, std::size_t seats, std::vector<Chair> chairs)
        : Game(roomId, seats), chairs_(std::move(chairs)) {}

    struct Turn { // somebody's to talk
        std::uint32_t id = 0;
        std::string topic, userId;
        double until = 0;
        bool isOpen = false;
    };

    // -- For a game to say -----------------------------------------------------------------------------------------------
    virtual Course Run() = 0;
    virtual void GiveUp() = 0; // all players have left: tells who watches
    virtual void TellSeat(const Player& player, bool isReady) = 0; // to the others
    virtual void TellTurn(const Turn&) {}                          // it begins
    virtual void TellVote(const Ballot&) {}                        // to the voters: it begins
    // What people of the server's own do, if any play. They send what clients send.
    virtual void SendVote(const std::string&, const std::string&) {}
    virtual std::string Choose(const std::string&, const Ballot&) { return ""; } // "" for nobody
    virtual std::string Line(const std::string&) { return ""; } // what they say in their turn
    // Under which clients share how loud they are.
    virtual std::string_view VoiceKey() const { return ""; }
    virtual const char* Pose() const { return "wolf_sit"; } // on their chairs

    // -- Steps of a game -------------------------------------------------------------------------------------------------
    Course Talk(std::string topic, std::string userId, double seconds);
    Course Vote(Ballot ballot, double seconds); // ends when nobody is waited for; see ballot_ then
    std::string EndTurn(const std::string& userId, std::uint32_t turn); // both: "" or why not
    std::string Cast(const std::string& userId, std::uint32_t vote, const std::string& target);

    bool IsHere(const std::string& userId) const; // before a client, or one of the server's own
    bool IsWaitedFor(const std::string& userId) const; // is here, or may be again in a moment
    std::uint32_t SecondsUntil(double then) const;     // as clients count
    // What clients are told of them, in the game's own messages.
    template <class Push>
    Push AsPush(const Turn& turn) const {
        Push push;
        push.TalkId = turn.id;
        push.Topic = turn.topic;
        push.UserId = turn.userId;
        push.T = SecondsUntil(turn.until);
        return push;
    }
    template <class Push>
    Push AsPush(const Ballot& ballot) const {
        Push push;
        push.VoteId = ballot.id;
        push.Topic = ballot.topic;
        push.T = SecondsUntil(ballot.until);
        push.Targets = {ballot.targets.begin(), ballot.targets.end()};
        push.Voters = {ballot.voters.begin(), ballot.voters.end()};
        return push;
    }
    std::uint32_t NewNumber() { return ++number_; }
    void TakePlace(const std::string& own); // one of the server's own goes to their chair

    Ballot ballot_; // the last one
    Turn turn_;

private:
    void Begin() final;
    void Play(double seconds) final;
    void Seated(const Player& player, bool isReady) final;
    void Gone(const std::string&) final {}
    void Lost(const std::string& userId) final { lost_[userId] = now_; }
    std::size_t Expected() const override;
    bool HasPlayers(); // the server's own don't count
    void Speak(const std::string& own, std::uint32_t turn);

    const std::vector<Chair> chairs_;
    Course course_;
    std::map<std::string, double> lost_;     // since when
    std::map<std::string, double> expected_; // who may want a seat, until when
    std::uint32_t number_ = 0;
};
