// Werewolves: twelve sit round a fire, and four of them are wolves. By night these choose whom to kill, the witch has two
// potions, and the seer looks at a card; by day all talk and send one away. WerewolvesRun.cpp says how it goes.
#pragma once

#include "localserver/games/TableGame.h"
#include "localserver/games/wolves/WolfCards.h"
#include "localserver/games/wolves/WolfMinds.h"

class Werewolves final : public TableGame {
public:
    explicit Werewolves(const std::string& roomId);

    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

protected:
    void Prepare(const std::string& companion) override;
    Course Run() override;
    void TellSeat(const Player& player, bool isReady) override;
    void TellTurn(const Turn& turn) override;
    void TellVote(const Ballot& ballot) override;
    void SendVote(const std::string& own, const std::string& target) override;
    std::string Choose(const std::string& own, const Ballot& ballot) override;
    std::string Line(const std::string& own) override;
    std::string_view VoiceKey() const override { return "lrsvoice"; }

private:
    using Ids = WolfCards::Ids;
    using Card = WolfCards::Card;

    // What somebody may do now: look at a card, shoot ...
    struct Offer {
        Protos::UserOperationPush push;
        double until = 0;
        bool isOver = false;
        eLRSOpera did = eLRSOpera::OperationCancel;
        std::string target;
    };
    struct Happening {
        Protos::WEvent event = {};
        bool isSecret = false; // its users only know of themselves, and these know whom it hit:
        Ids insiders = {};
    };

    // -- How it goes ---------------------------------------------------------------------------------------------------
    Course Night();
    Course Hunt();      // the wolves'
    Course UsePowers(); // the witch's and the seer's
    Course Dawn();
    Course ElectSheriff();
    Course Discuss();
    Course SendAway();
    Course Speech(std::string_view topic, std::string speaker, double seconds);
    Course Depart(Ids out);           // last words, the hunter's shot, the badge
    Course Shoot(std::string hunter); // whom, says their card
    Course HandOver();                // the badge
    Course Ask(std::vector<Protos::UserOperationPush> offers, double seconds, double atLeast = 0);
    void Finish(LRSGameResult result);
    void GiveUp() override { Finish(LRSGameResult::GameResultRoundExceeded); }

    // -- Messages ------------------------------------------------------------------------------------------------------
    void Announce(eLRSEvent topic, const Ids& users = {}, const Ids& targets = {},
                  const Protos::VoteResultPush* result = nullptr);
    void AnnounceSecretly(eLRSEvent topic, const Ids& users, const Ids& targets = {},
                          const Ids& insiders = {});
    void Add(eLRSEvent topic, Happening& happening); // to the story, which all hear
    static Protos::WEvent EventFor(const Happening& happening, const std::string& reader);
    void TellCards();
    Protos::VoteResultPush Result(const Ids& winners) const; // of the last vote
    std::map<std::string, std::uint32_t> Tickets() const;    // in halves, by day
    std::string Sit(const std::string& userId, const Protos::PrepareRequest& request);
    std::string Decide(const std::string& userId, const Protos::VoteRequest& request);
    std::string Operate(const std::string& userId, const Protos::UserOperationRequest& request,
                        Protos::UserOperationResponse& response);

    WolfCards cards_;
    WolfMinds minds_{cards_};
    std::map<std::string, std::uint32_t> wishes_; // for cards
    std::vector<Happening> story_;
    std::map<std::string, Offer> offers_; // the last ones, by who got them
    std::uint32_t round_ = 0;
    std::map<std::string, LRSKilled> victims_; // of the night, until all are told
};
