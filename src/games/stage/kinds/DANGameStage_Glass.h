// DANGameStage_Glass: a floor of panes that give way once somebody steps on them. Whoever falls through is out.
#pragma once

#include "games/stage/DANGameStage.h"

namespace Mox_HL {

class DANGameStage_Glass final : public DANGameStage {
    DESCRIBED(DANGameStage_Glass)

protected:
    void Listen(bool on) override;
    void OnStageStart() override;
    void OnStagePlaying() override;
    void OnPlayerOut(const std::string& userId) override { HidePlayer(userId); }
    void OnTriggerEventComponent(const TriggerEventComponentData& data, bool isenter,
                                 bool loop) override;

private:
    void EStageCellDropPushFun(const Protos::EStageCellDropPush& push);
};

} // namespace Mox_HL
