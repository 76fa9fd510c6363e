// ObstacleRace: up to nine run over three courses, one after the other. Whoever doesn't reach the end of one in time is out. Clients
// run robots for the seats that nobody wants; how these get over a course is in RaceRuns.
#pragma once

#include "localserver/games/Game.h"
#include "proto/sugarman.pb.h"

#include <set>

class ObstacleRace final : public Game {
public:
    explicit ObstacleRace(const std::string& roomId);

    std::string WhyNotIn(const std::string& userId) const override;
    void Enter(const std::string& userId) override;
    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;
    bool Awaits(const std::string& userId) const override { return isPlaying_ && Find(userId); }

protected:
    void Prepare(const std::string&) override {} // robots do it themselves
    void InviteOne() override;
    bool IsOwn(const std::string& userId) override;
    std::size_t Needed() const override;
    void Seated(const Player& player, bool isReady) override;
    void Begin() override;
    void Play(double seconds) override;
    void Gone(const std::string& userId) override;

private:
    enum { Waits, Runs, Over } phase_ = Waits;

    std::string Cross(const std::string& userId, Protos::MStageCrossResponse& response);
    void StartStage();
    void EndStage();
    void GivePrizes() const;
    void Finish();
    bool IsDecided() const;  // and people look at the result
    bool IsAnyoneIn() const; // of those with a client
    Protos::MPreparePush AboutSeat(const Player& player, bool isReady) const;
    std::vector<std::string> Running() const;

    std::uint32_t stage_ = 0;                      // from 1 on
    std::map<std::string, std::uint32_t> crossed_; // this stage's finish: who, and their places
    std::set<std::string> out_;
    double began_ = 0, until_ = 0; // the stage
    int robots_ = 0;               // how many were asked for
    std::map<std::string, decltype(Protos::MPreparePush::StageLines)> runs_; // of robots
};
