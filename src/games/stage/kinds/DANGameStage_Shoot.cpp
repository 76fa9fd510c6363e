/*
 * Loads the gun's bundle ahead of the stage, holds the players still until play begins, then puts
 * the gun into the user's hands and takes it back at the end. Hits arrive as CellOccupy events,
 * are summed in hits_ and go out again as the score of both teams.
 */
#include "games/stage/kinds/DANGameStage_Shoot.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "components/rules/TagComponent.h"
#include "core/events/Hearing.h"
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
    // An empty table gives null. OnContinueLoad() turns that into a failed load, which is why
    // OnStagePlaying() can use Gun() without a check.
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

void DANGameStage_Shoot::Listen(bool on) {
    DANGameStage::Listen(on);
    Hearing(this, on)(EventType::CellOccupy, &DANGameStage_Shoot::OnCellOccupy);
}

// The server counts hits, and tells each as a cell that the team has taken.
void DANGameStage_Shoot::OnCellOccupy(int, int teamid, int) {
    // The comparison is the index: Blue counts in hits_[1], any other team in hits_[0]. A hit by
    // Blue turns 2:3 into 2:4.
    ++hits_[teamid == Blue];
    HEventMain::Send(EventType::UpdataTeamScore, hits_[0], hits_[1]);
}

DANGameStage::Seat DANGameStage_Shoot::SeatPoint(const DANGameUserData& user) const {
    return SeatOfTeam(user, "team", -90);
}

void DANGameStage_Shoot::OnStageStart() {
    DANGameStage::OnStageStart();
    PlayerController::GetInstance()->IsContorl = false; // nobody leaves the camp yet
}

void DANGameStage_Shoot::OnStagePlaying() {
    DANGameStage::OnStagePlaying();
    PlayerController::GetInstance()->IsContorl = true;
    auto avatar = OwnPlayer();
    // Without an avatar the prefab is not loaded at all, and without a model the user plays on
    // unarmed.
    auto model =
        avatar ? ResourceManager::GetInstance()->LoadPrefabByBundle(Gun()->gun_model) : nullptr;
    if (model)
        avatar->PlayTPS(model, Gun());
}

void DANGameStage_Shoot::OnStageOver() {
    DANGameStage::OnStageOver();
    PutGunAway();
}
// Runs at the end of a stage and again from OnClear(), so the gun also goes when a stage is
// cleared before its end.
void DANGameStage_Shoot::PutGunAway() {
    if (auto avatar = OwnPlayer())
        avatar->ExitTPS();
}

} // namespace Mox_HL
