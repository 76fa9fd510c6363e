/*
 * Runs a race: whoever enters the winning point asks to cross, and whoever falls is brought back.
 * Until a revive point has triggered, a revival leads back to the seat; after that, it only sets
 * the camera and shows an effect.
 */
#include "games/stage/kinds/DANGameStage_Race.h"

#include "components/rules/TriggerEventComponent.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/DryCourse.h"
#include "player/PlayerController.h"

namespace Mox_HL {

DESCRIBE(DANGameStage_Race, DANGameStage)

void DANGameStage_Race::OnLoadGenerate() { DryCourse(*stagenode); }

void DANGameStage_Race::Listen(bool on) {
    DANGameStage::Listen(on);
    Hearing(this, on)(EventType::OnPlayerRevive, &DANGameStage_Race::OnPlayerRevive);
}

void DANGameStage_Race::OnTriggerEventComponent(const TriggerEventComponentData& data, bool isenter,
                                                bool) {
    if (isenter && data.eventkey == "Winpoint")
        AskToCross();
}

// Traps only feel who plays, so this looks for who has fallen off the course before the start.
void DANGameStage_Race::OnStagePlaying() {
    DANGameStage::OnStagePlaying();
    constexpr float Fallen = 2;
    auto self = Self();
    // With a seat at height 5, the user goes back from 2.9 but not from 3. It is looked at just
    // once, when play begins.
    if (self &&
        PlayerController::GetInstance()->GetRolePosition().y < SeatPoint(*self).place.y - Fallen)
        BackToSeat();
}

void DANGameStage_Race::OnTriggerComponent(Trigger trigger, const Shared<ComponentData>&) {
    // Once true it stays true, as triggers of other kinds do not reset it.
    hasGate_ |= trigger == Trigger::TriggerRevivePoint;
}

void DANGameStage_Race::OnPlayerRevive() {
    if (!hasGate_)
        return BackToSeat();
    CameraToStart();
    if (auto avatar = OwnPlayer())
        avatar->PlayEffect("tx001", 1, {0, -1.1f, 0});
}

} // namespace Mox_HL
