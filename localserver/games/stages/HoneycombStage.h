// HoneycombStage: panes that give way a second after somebody steps on them. Who is up there last has earned it.
#pragma once

#include "localserver/games/PartyStage.h"

class HoneycombStage final : public PartyStage {
public:
    HoneycombStage(PartyMatch& match, const std::string& roomId);

    bool CanFall() const override { return true; }
    bool IsDecided() const override;
    void Tick() override;
    void Move(Companion& own, Contestant& who, double seconds) override;
    void Drop(const std::string& pane) override;
    std::uint32_t PointsOf(const Contestant& who) const override;

private:
    struct Pane {
        std::string guid;
        engine::Vector3 place;
        double gone = 0; // from then on; 0: nobody has stepped on it
    };
    bool IsUpThere(const Contestant& who) const;
    const Pane* Below(engine::Vector3 place) const; // none: one stands beside them

    std::vector<Pane> panes_;
    std::set<std::string> last_; // who was up there when anybody was
    std::map<std::string, double> begins_; // those of the server's own, one after the other
};
