/*
 * Turns the nodes tagged "areabox" into numbered cells and repaints them as the server reports who
 * has taken them. The two team materials are fetched first, since each cell receives both when it
 * is set up. The score is not stored but counted from the cells after each change. A user who
 * falls is put back on their seat.
 */
#include "games/stage/kinds/DANGameStage_TuYa.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/rules/TagComponent.h"
#include "core/events/Hearing.h"
#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/DANGameAreaBox.h"

namespace Mox_HL {

DESCRIBE(DANGameStage_TuYa, DANGameStage)

constexpr const char* RedCells = "party_cell_001";
constexpr const char* BlueCells = "party_cell_003";

// A failed download leaves both materials unset, so the one test at the end covers a missing file
// as well as a missing download.
void DANGameStage_TuYa::OnContinueLoad(const Callback<bool>& go) {
    auto came = [=, this](bool areThere) {
        auto files = ResourceManager::GetInstance();
        if (areThere) {
            redmaterial = files->LoadMaterialByBundle(RedCells);
            bluematerial = files->LoadMaterialByBundle(BlueCells);
        }
        go(redmaterial && bluematerial); // without both colours nobody sees whose a cell is
    };
    DownLoadController::GetInstance()->DownLoadByList({RedCells, BlueCells}, {this, came},
                                                      DownType::Material);
}

void DANGameStage_TuYa::OnLoadGenerate() {
    for (const auto& cell : Tagged("areabox")) {
        auto box = cell->ThisNode().Add<DANGameAreaBox>();
        // The size before the push is the id: 0 for the first box, 1 for the next. OnCellOccupy()
        // uses ids as indexes, so the list must keep this order.
        box->boxid = int(areaboxs.size());
        box->InitMaterial(redmaterial, bluematerial);
        areaboxs.push_back(box);
    }
}

void DANGameStage_TuYa::Listen(bool on) {
    DANGameStage::Listen(on);
    Hearing change(this, on);
    change(EventType::CellOccupy, &DANGameStage_TuYa::OnCellOccupy);
    change(MoxEventType::RayComponentLand, &DANGameStage_TuYa::OnRayComponentLand);
}

DANGameStage::Seat DANGameStage_TuYa::SeatPoint(const DANGameUserData& user) const {
    return SeatOfTeam(user, "revivepoint", 180);
}

// The server tells everybody, those who painted it as well: its last word counts.
void DANGameStage_TuYa::OnCellOccupy(int cellid, int teamid, int) {
    // With 40 boxes the ids 0 to 39 pass; others are dropped, and so is a box that no longer
    // exists.
    if (cellid < 0 || cellid >= int(areaboxs.size()) || !areaboxs[std::size_t(cellid)])
        return;
    // The cell changes hands before the count, so that the score sent below includes it.
    areaboxs[std::size_t(cellid)]->Occupy(teamid);
    HEventMain::Send(EventType::UpdataTeamScore, curredscroe(), curbluescroe());
}

int DANGameStage_TuYa::CellsOf(Team team) const {
    return int(std::ranges::count_if(
        areaboxs, [=](const auto& cell) { return cell && cell->teamid == team; }));
}

void DANGameStage_TuYa::OnRayComponentLand(bool falls) {
    if (falls && IsAlive())
        BackToSeat();
}

} // namespace Mox_HL
