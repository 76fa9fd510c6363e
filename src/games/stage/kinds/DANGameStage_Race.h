// DANGameStage_Race: a course to run. Whoever reaches its end is through; whoever falls is back at the last gate.
#pragma once

#include "games/stage/DANGameStage.h"

namespace Mox_HL {

class DANGameStage_Race final : public DANGameStage {
    DESCRIBED(DANGameStage_Race)

protected:
    void OnLoadGenerate() override;
    void Listen(bool on) override;
    void OnStagePlaying() override;
    void OnTriggerComponent(Trigger trigger, const Shared<ComponentData>& data) override;
    void OnPlayerCrossed(const std::string& userId) override { HidePlayer(userId); }
    void OnTriggerEventComponent(const TriggerEventComponentData& data, bool isenter,
                                 bool loop) override;

private:
    void OnPlayerRevive();

    bool hasGate_ = false; // to come back to
};

} // namespace Mox_HL
