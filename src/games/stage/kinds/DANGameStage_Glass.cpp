/*
 * Runs the stage with the breaking floor: it sets up the panes at the start, passes on what others
 * have broken, and takes out whoever falls. The user's control is off from OnStageStart until
 * OnStagePlaying, so both have to come in that order.
 */
#include "games/stage/kinds/DANGameStage_Glass.h"

#include "components/rules/TriggerEventComponent.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "games/stage/kinds/DANGameGlassManager.h"
#include "player/PlayerController.h"

namespace Mox_HL {

DESCRIBE(DANGameStage_Glass, DANGameStage)

void DANGameStage_Glass::Listen(bool on) {
    DANGameStage::Listen(on);
    // The same line serves both ways: `on` decides whether the handler is added or taken off.
    Hearing(this, on)(EventType::EStageCellDropPush, &DANGameStage_Glass::EStageCellDropPushFun);
}

void DANGameStage_Glass::OnStageStart() {
    DANGameStage::OnStageStart();
    DANGameGlassManager::GetInstance()->InitMgr(Tagged("fengchao"));
    PlayerController::GetInstance()->IsContorl = false; // nobody can fall before the stage begins
}
void DANGameStage_Glass::OnStagePlaying() {
    DANGameStage::OnStagePlaying();
    PlayerController::GetInstance()->IsContorl = true;
}

void DANGameStage_Glass::EStageCellDropPushFun(const Protos::EStageCellDropPush& push) {
    DANGameGlassManager::GetInstance()->EStageCellDropPush(push.CellId);
}

void DANGameStage_Glass::OnTriggerEventComponent(const TriggerEventComponentData& data,
                                                 bool isenter, bool) {
    // Only entering counts. This merely asks; hiding the player is left to OnPlayerOut.
    if (isenter && data.eventkey == "Losepoint")
        AskToBeOut();
}

} // namespace Mox_HL
