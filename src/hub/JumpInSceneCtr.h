// JumpInSceneCtr: the doors that lead from one room into another.
#pragma once

#include "ui/mvc/BaseController.h"

class JumpInSceneCtr final : public brask::uikit::BaseController {
    DESCRIBED(JumpInSceneCtr)

    static Ref<JumpInSceneCtr> GetInstance() { return instance; }

    void Init() override;
    bool GetIsLeaveTeam(); // whether those who play together part at this door; asked once

private:
    static inline Ref<JumpInSceneCtr> instance;
    bool mIsLeaveTeam = false;
};
