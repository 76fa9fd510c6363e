// Undercover: who is the spy? Eight know a word, two of them another one. All say something about theirs in turn, then vote
// somebody out. Words, and what people of the server's own say of them, are in games.yaml.
#pragma once

#include "localserver/games/TableGame.h"
#include "proto/undercover.pb.h"

class Undercover final : public TableGame {
public:
    explicit Undercover(const std::string& roomId);

    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

protected:
    Course Run() override;
    void Prepare(const std::string& companion) override;
    void TellSeat(const Player& player, bool isReady) override;
    void TellTurn(const Turn& turn) override;
    void TellVote(const Ballot& ballot) override;
    void SendVote(const std::string& own, const std::string& target) override;
    std::string Choose(const std::string& own, const Ballot& ballot) override;
    std::string Line(const std::string& own) override;
    std::string_view VoiceKey() const override { return "GameTalkVoice"; }

private:
    enum Identity { Common = 1, Spy = 2 };
    enum Winner { Draw = 1, Commons, Spies };
    enum Status { Preparing, Full, Started, Talking, Voting };
    enum Topic { FullTopic = 1, StartTopic, VoteTopic, TalkStart, TalkDone, VoteStart };
    using People = std::vector<std::string>;

    Course Round(People speakers, People targets); // its result is in winners_
    People Alive() const;                          // in the order of their seats
    int Count(Identity identity) const;            // of those who are still in
    std::optional<Winner> WhoHasWon() const;
    void Deal();
    std::string Vote(const std::string& userId, const Protos::UVoteRequest& request);
    void TellResult();
    void Finish(Winner winner);
    void GiveUp() override { Finish(Draw); }
    void Tell(Topic topic, const People& users, const Protos::UVoteResultPush* result = nullptr);

    std::map<std::string, Protos::UUser> roles_; // empty before the game
    std::vector<Protos::UEvent> events_;
    Status status_ = Preparing;
    std::uint32_t round_ = 0;
    People winners_; // of the last vote
    std::vector<std::string> hints_;
    std::map<std::string, std::size_t> said_; // how many of them, by whom
};
