#include "games/stage/kinds/DANGameStage_Shoot.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/rules/TagComponent.h"
#include "core/module/HEventMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/DryCourse.h"
#include "player/PlayerController.h"
#include "player/guns/TPSWeaponConfig.h"

#include <algorithm>

namespace Mox_HL {

DESCRIBE(DANGameStage_Shoot, DANGameStage)

using DANGame::TPSWeaponConfig, DANGame::TPSWeaponData;

// Everybody's: the first of the designers' table, as in rooms.
static Shared<TPSWeaponData> Gun() {
    const auto& guns = *TPSWeaponConfig::danweaponconfig;
    return guns.empty() ? nullptr : guns.begin()->second;
}

void DANGameStage_Shoot::OnContinueLoad(const Callback<bool>& go) {
    if (!Gun())
        return go(false);
    auto came = [=](const std::string&, const Ref<AssetBundle>& bundle) { go(bool(bundle)); };
    ABLoader::Start(Gun()->gun_model, ABLoader::Loaded(this, came));
}

void DANGameStage_Shoot::OnLoadGenerate() { DryCourse(*stagenode); }

void DANGameStage_Shoot::OnRegEvent() {
    HEventMain::Register<int, int, int>(EventType::CellOccupy,
                                        {this, &DANGameStage_Shoot::OnCellOccupy});
}
void DANGameStage_Shoot::OnDisRegEvent() {
    HEventMain::UnRegister<int, int, int>(EventType::CellOccupy,
                                          {this, &DANGameStage_Shoot::OnCellOccupy});
}

// The server counts hits, and tells each as a cell that the team has taken.
void DANGameStage_Shoot::OnCellOccupy(int, int teamid, int) {
    ++hits_[teamid == 2];
    HEventMain::Send(EventType::UpdataTeamScore, hits_[0], hits_[1]);
}

// Four places for each team.
DANGameStage::Seat DANGameStage_Shoot::SeatPoint(const DANGameUserData& user) const {
    constexpr unsigned OfTeam = 4;
    const bool isBlue = user.TeamId == 2;
    auto camps = Tagged("team", isBlue ? "blue" : "red");
    auto points = camps.empty() ? nullptr : camps[0]->ThisNode().Find("pointnode");
    if (!points || points->ChildCount() == 0)
        return DANGameStage::SeatPoint(user);
    int seat = int((std::max(user.Sit, 1u) - 1) % OfTeam);
    return {points->Child(seat % points->ChildCount())->Position(), isBlue ? 90.f : -90.f};
}

void DANGameStage_Shoot::OnStageStart() {
    DANGameStage::OnStageStart();
    PlayerController::GetInstance()->IsContorl = false; // nobody leaves the camp yet
}

void DANGameStage_Shoot::OnStagePlaying() {
    DANGameStage::OnStagePlaying();
    PlayerController::GetInstance()->IsContorl = true;
    auto avatar = OwnPlayer();
    auto model = avatar ? ResourceManager::GetInstance()->LoadPrefab(Gun()->gun_model, {}, "", true)
                        : nullptr;
    if (model)
        avatar->PlayTPS(model, Gun());
}

void DANGameStage_Shoot::OnStageOver() {
    DANGameStage::OnStageOver();
    PutGunAway();
}
void DANGameStage_Shoot::PutGunAway() {
    if (auto avatar = OwnPlayer())
        avatar->ExitTPS();
}

} // namespace Mox_HL
