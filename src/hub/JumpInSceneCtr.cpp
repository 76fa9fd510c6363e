/*
 * Gives out the mIsLeaveTeam flag, which reading it sets back to false.
 */
#include "hub/JumpInSceneCtr.h"

DESCRIBE(JumpInSceneCtr, brask::uikit::BaseController)

void JumpInSceneCtr::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}

bool JumpInSceneCtr::GetIsLeaveTeam() { return std::exchange(mIsLeaveTeam, false); }
