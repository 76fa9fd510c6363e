// StartAreaMatch: a race in an ordinary room, from a start area to its finish. What it is like, its clients say: they have
// read it in the room. games.yaml says in which rooms, and where people of the server's own run.
#pragma once

#include "localserver/games/Game.h"
#include "proto/paoku.pb.h"

class StartAreaMatch final : public Game {
public:
    static bool IsIn(const std::string& roomId);
    explicit StartAreaMatch(const std::string& roomId);

    std::string WhyNotIn(const std::string&) const override { return ""; }
    void Fill(Protos::RoomInfo&, const std::string&) const override {}

protected:
    std::size_t Needed() const override { return match_.Player; }
    void Prepare(const std::string& companion) override;
    void Seated(const Player& player, bool isReady) override;
    void Begin() override;
    void Play(double seconds) override;
    void Gone(const std::string& userId) override;

private:
    std::string Join(const std::string& userId, const Protos::PaokuPrepareRequest& request,
                     Protos::PaokuPrepareResponse& response);
    void Pass(const std::string& userId, const Protos::PaokuPassNotify& notify);
    Vector3 FreeStart(const std::string& userId) const;
    void Run(Companion& own, double seconds);
    void Finish();

    Protos::PaokuInfo match_; // that people wait for, or run in
    bool isAskedFor_ = false; // somebody wants to begin
    double started_ = 0;      // 0: not yet
    std::set<std::string> through_;
    std::vector<Vector3> way_;
};
