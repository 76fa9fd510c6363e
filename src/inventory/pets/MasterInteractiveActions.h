// The two kinds of things that users do with their pets: TouchMasterInteractiveAction, which one looks at from near, and
// FollowMasterInteractiveAction, with which one walks about.
#pragma once

#include "inventory/pets/BaseMasterInterAction.h"

class TouchMasterInteractiveAction final : public BaseMasterInterAction {
    DESCRIBED(TouchMasterInteractiveAction)
    void OnStart() override;
    void RotateMaster(float x) override;

protected:
    void OnStartFollow() override;

private:
    void LookCloser();
    float curRotValue = 0, curDepthValue = 0; // of the hands: to the right, and ahead
};

class FollowMasterInteractiveAction final : public BaseMasterInterAction {
    DESCRIBED(FollowMasterInteractiveAction)

protected:
    void OnStartFollow() override;
    void OnEndFollow() override;
};
