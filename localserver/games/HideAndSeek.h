// HideAndSeek: one seeks, the others become furniture. Who has been found watches; each time somebody else seeks.
#pragma once

#include "localserver/games/Game.h"
#include "localserver/games/HousePaths.h"
#include "proto/dmm.pb.h"

class HideAndSeek final : public Game {
public:
    explicit HideAndSeek(const std::string& roomId);

    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

protected:
    void Prepare(const std::string& companion) override;
    void Seated(const Player& player, bool isReady) override;
    void Begin() override;
    void Play(double seconds) override;
    void Gone(const std::string& userId) override;

private:
    enum Identity { Hider = 1, Seeker };
    enum { Counting, Hiding, Seeking } phase_ = Counting;

    std::string Hide(const std::string& userId);
    std::string Strike(const std::string& userId, const Protos::DMMAtkRequest& request,
                       Protos::DMMAtkResponse& response);
    std::string ChooseSeeker();
    void Finish(Identity winner);

    static void Disguise(const Companion& own, bool on);
    static void HoldBat(const Companion& own, bool on);
    void HideAway(Companion& own);
    void Search(Companion& own);

    std::map<std::string, Protos::DMMUser> roles_; // by the players' ids
    std::vector<std::string> came_;                // in the order in which they first got ready
    std::set<std::string> sought_;                 // whose turn it was
    std::set<std::string> hidingPlaces_;           // of the server's own who have one
    double until_ = 0;
    HousePaths house_;
};
