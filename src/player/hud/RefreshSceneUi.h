// RefreshSceneUi: the least that one needs to walk, as a page of the older view stack.
#pragma once

#include "player/hud/MoveHandle.h"
#include "ui/older/BaseView.h"

class RefreshSceneUi final : public BaseView {
    DESCRIBED(RefreshSceneUi)

    void HideUI() override { _movehandle->Closes(); }
    void JumpHandle();
    void RotateSceneClcik();

private:
    Ref<MoveHandle> _movehandle;
};
