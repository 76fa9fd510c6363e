// SingingInTurns: a song breaks off after its first line, and whoever is the first to say so sings it on. Six play, and each
// has two lives. The music comes from the client of one of them, who leads into the song; people of the server's own have
// none, and only show the words as they sing.
#pragma once

#include "engine/data/Json.h"
#include "localserver/games/TableGame.h"
#include "proto/grabsing.pb.h"

#include <set>

class SingingInTurns final : public TableGame {
public:
    explicit SingingInTurns(const std::string& roomId);

    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

protected:
    Course Run() override;
    void Prepare(const std::string& companion) override;
    void GiveUp() override { Finish(); }
    void TellSeat(const Player& player, bool isReady) override;
    const char* Pose() const override { return "idle"; }

private:
    // What clients are told of, by their numbers.
    enum Topic {
        GameBegins = 2,
        RoundBegins,
        LeadBegins,
        LeadEnds,
        GrabOpens,
        Grabbed,
        SingBegins,
        RoundEnds,
        GameEnds
    };
    using People = std::vector<std::string>;

    Course Round();
    Course Lead(std::string userId);
    Course Grab();
    Course Sing(std::string userId);
    Course SingAsCompanion(std::string own);

    void ChooseSong();
    People In() const;          // who has lives left, in the order of their seats
    bool IsAnyoneIn();          // of those with a client
    std::string Leader() const; // "": no client has the song
    void GrabAsCompanions();
    bool IsGrabbed(const std::string& userId, std::uint32_t round);
    void Judge(const std::string& userId, std::uint32_t score);
    void Tell(Topic topic, const People& users, Protos::GEvent event = {});
    std::vector<Protos::GUser> Singers() const;
    void Finish();

    std::map<std::string, Protos::GUser> singers_; // empty before the game
    std::vector<Protos::GEvent> events_;           // of this game
    std::uint32_t round_ = 0;
    std::vector<std::string> songs_; // still to come
    Protos::GSong song_;             // this round's
    Json words_;
    std::set<std::string> have_; // whose clients have it
    bool isLed_ = false, isGrabOpen_ = false;
    std::string singer_;
    std::optional<std::uint32_t> score_;
};
