// DANGameStage_MuTouRen: people run towards a doll while she looks away. Whoever moves while she looks at them is out.
#pragma once

#include "games/stage/DANGameStage.h"

namespace Mox_HL {

class DANGameStage_MuTouRen : public DANGameStage {
    DESCRIBED(DANGameStage_MuTouRen)

protected:
    void OnLoadStage() override;
    void Listen(bool on) override;
    void OnStageStart() override;
    void OnStageOver() override;
    void OnStageCross() override;
    void OnPlayerCrossed(const std::string& userId) override;
    void OnPlayerOut(const std::string& userId) override;
    void OnTriggerEventComponent(const TriggerEventComponentData& data, bool isenter,
                                 bool loop) override;

private:
    void InitRoleCont(); // the doll
    void MTR_EStageNpcLookBackPush(const Protos::EStageNpcLookBackPush& push);
    void Turn(bool towardsPlayers);
    void Sweep(bool left);
    void SetMuTouRenTouLight(bool on);
    void movehandleInput(float x, float y);
    void jumphandle();
    void Fall(const Ref<GamePlayer>& player);

    Ref<Node> mMuTouRenTou;    // her head; none in a scene without her
    Vector3 mMuTouRenTouAngle; // how it looks away
    bool isWatching_ = false;
    Vector2 mMoveHand; // the stick
};

} // namespace Mox_HL
