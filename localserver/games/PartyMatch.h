// PartyMatch: eight people play one stage after the other, and the best three stand on the podium. games.yaml says which
// stages; their rules are PartyStage.
#pragma once

#include "localserver/games/Game.h"
#include "localserver/games/PartyStage.h"

class PartyMatch final : public Game {
public:
    explicit PartyMatch(const std::string& roomId);

    void See(const std::string& userId, const std::string& key, const std::string& value) override;
    void Fill(Protos::RoomInfo& snapshot, const std::string& reader) const override;

    // -- For its stages ----------------------------------------------------------------------------------------------------
    std::uint32_t StageIndex() const { return index_; } // from 1 on
    double Now() const { return now_; }
    template <class Message>
    void TellAll(Opcode id, const Message& message) {
        TellPlayers(id, message);
    }

protected:
    void Prepare(const std::string& companion) override;
    void Seated(const Player& player, bool isReady) override;
    void Begin() override;
    void Play(double seconds) override;
    void Gone(const std::string& userId) override;
    void Lost(const std::string& userId) override {
        LeaveSeat(userId);
    } // their client leads them home

private:
    std::string Cross(const std::string& userId, const Protos::EStageCrossRequest& request,
                      Protos::EStageCrossResponse& response);
    std::string Fall(const std::string& userId, const Protos::EStageOutRequest& request);
    std::string WhyNot(const std::string& userId, std::uint32_t stage, bool isPossible) const;

    void DrawStages();
    void Load();
    void Open(); // for all who have loaded it
    void Start();
    void Finish();
    void Next();

    std::vector<Protos::EStageRoom> stages_;
    std::uint32_t index_ = 1;
    enum { Loading, Opening, Playing, Over } phase_ = Over;
    std::unique_ptr<PartyStage> stage_;
    std::set<std::string> loaded_; // it, by their ids
    double until_ = 0, started_ = 0;
    std::uint32_t crossed_ = 0;
    std::map<std::string, std::uint32_t> points_; // of the whole match
};
