// DANGameStage_TuYa: two teams paint a floor. Whoever has more cells at the end has won.
#pragma once

#include "games/stage/DANGameStage.h"

class DANGameAreaBox;
namespace engine {
class Material;
}

namespace Mox_HL {

class DANGameStage_TuYa final : public DANGameStage {
    DESCRIBED(DANGameStage_TuYa)

    int curredscroe() const { return CellsOf(Red); }
    int curbluescroe() const { return CellsOf(Blue); }

protected:
    void OnContinueLoad(const Callback<bool>& go) override;
    void OnLoadGenerate() override;
    void Listen(bool on) override;
    void OnStageSettlement() override { TeamSettlement(); }
    Seat SeatPoint(const DANGameUserData& user) const override;

private:
    void OnCellOccupy(int cellid, int teamid, int type);
    void OnRayComponentLand(bool falls);
    int CellsOf(Team team) const;

    Ref<engine::Material> redmaterial, bluematerial;
    List<Ref<DANGameAreaBox>> areaboxs; // by their ids
};

} // namespace Mox_HL
