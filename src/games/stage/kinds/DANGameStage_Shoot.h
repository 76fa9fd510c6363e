// DANGameStage_Shoot: two teams with toy guns. Each hit is a point.
#pragma once

#include "games/stage/DANGameStage.h"

namespace Mox_HL {

class DANGameStage_Shoot final : public DANGameStage {
    DESCRIBED(DANGameStage_Shoot)

protected:
    void OnContinueLoad(const Callback<bool>& go) override;
    void OnLoadGenerate() override;
    void Listen(bool on) override;
    void OnStageStart() override;
    void OnStagePlaying() override;
    void OnStageOver() override;
    void OnStageSettlement() override { TeamSettlement(); }
    void OnClear() override { PutGunAway(); }
    Seat SeatPoint(const DANGameUserData& user) const override;

private:
    void OnCellOccupy(int cellid, int teamid, int type);
    static void PutGunAway();

    int hits_[2] = {}; // of the red team and the blue one
};

} // namespace Mox_HL
