// JumpSceneComponent: a door in a room that leads to another one. JumpInSceneCtr takes the user through it.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "hub/doors/JumpSceneSaveData.h"

class JumpSceneComponent final : public ComponentUniBase<ObjComponentConfig::JumpSceneSaveData> {
    DESCRIBED(JumpSceneComponent)

    static bool InitObject(const SavedComponent& saved);

    void InitComplete() override;
    void ClickEventHandler(bool on) override;
    void Play() override;

private:
    Routine AwaitUserOutside();
    void Go(bool isLeaveTeam);

    bool isAsking_ = false;
    bool isShut_ = false;
};
