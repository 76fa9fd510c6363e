// ShipWolves: ten keep a ship going, and two of them are wolves, who bite others to sleep. Whoever finds somebody calls all
// together: they talk, and send one away. One client runs robots for the seats that nobody wants. It gives them a place and
// legs; whom they bite, find and vote for is decided here. ShipWolvesRun.cpp says how a game goes.
#pragma once

#include "localserver/games/TableGame.h"
#include "localserver/games/ship/ShipCrew.h"

#include <set>

class ShipWolves final : public TableGame {
public:
    explicit ShipWolves(const std::string& roomId);

    std::string WhyNotIn(const std::string& userId) const override;
    void Leave(const std::string& userId) override;
    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

protected:
    void Prepare(const std::string&) override {} // robots do it themselves
    void InviteOne() override;
    bool IsOwn(const std::string& userId) override;
    Course Run() override;
    void GiveUp() override { Finish(SKGameResult::GameResultTaskExceeded); }
    void TellSeat(const Player& player, bool isReady) override;
    void TellTurn(const Turn& turn) override;
    void TellVote(const Ballot& ballot) override;

private:
    using Ids = ShipCrew::Ids;

    static constexpr const char* opening = "opening"; // a line of the room's timelines

    struct Alarm { // a meeting that somebody has called
        SKAlarmType type;
        std::string caller;
    };
    struct Story { // which all watch before they begin
        std::uint32_t id;
        double until;
        std::set<std::string> watched;
    };

    // -- How it goes ---------------------------------------------------------------------------------------------------
    void Board();
    Course TellStory();
    Course KeepGoing(); // until somebody calls the others, or it is over
    Course Meet();
    Course SendAway();
    std::optional<SKGameResult> Result() const;
    void Finish(SKGameResult result);

    // -- What people ask for: "" or why not ----------------------------------------------------------------------------
    std::string Sit(const std::string& userId, const Protos::SPrepareRequest& request);
    std::string Bite(const std::string& wolf, const std::string& victim);
    std::string Call(const std::string& userId, SKAlarmType type);
    std::string Advance(const std::string& userId, const Protos::STaskCompleteRequest& request,
                        Protos::STaskCompleteResponse& response);
    std::string HandIn(const std::string& userId, std::uint32_t taskId);
    std::string GiveTask(const std::string& userId, Protos::STaskFlushResponse& response);
    void Count(const std::string& userId, std::uint32_t taskId); // it is done

    // -- Robots, in ShipRobots.cpp -------------------------------------------------------------------------------------
    void LiveAsRobots(); // as long as all may walk
    void BiteAsRobots();
    void LookForBodiesAsRobots();
    void WitnessAsRobots(const std::string& wolf, const std::string& victim);
    void VoteAsRobots();

    // -- Messages ------------------------------------------------------------------------------------------------------
    void Announce(eSKEvent topic, const Ids& users = {}, const Ids& targets = {},
                  Protos::SEvent event = {});
    void TellRoles();
    Protos::SVoteResultPush ResultOfVote(const Ids& out) const;

    ShipCrew crew_;
    std::map<std::string, eSKIdentity> wishes_; // for roles
    std::map<std::uint32_t, double> asked_;     // for a robot on that seat, and when
    std::size_t missed_ = 0;                    // robots that never came
    std::vector<Protos::SEvent> log_;
    std::optional<Story> story_;
    std::optional<Alarm> alarm_;
    std::map<std::string, double> bodies_;    // who fell since the last meeting, and when
    std::map<std::string, double> rested_;    // when wolves can bite again
    std::map<std::string, std::string> seen_; // by robots: which wolf bit somebody
    std::uint32_t round_ = 0, tasks_ = 0;     // done by the crew
    double left_ = 0;                         // seconds to walk about
    bool hasBegun_ = false;                   // the story has been told
    bool mayWalk_ = false;
};
