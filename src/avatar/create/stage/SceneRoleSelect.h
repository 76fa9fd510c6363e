// SceneRoleSelect: a ring of boards with ready-made looks, which a finger turns.
#pragma once

#include "avatar/create/stage/SceneRolePaiZi.h"
#include "engine/scene/Tween.h"

class SceneRoleSelect final : public Behaviour {
    DESCRIBED(SceneRoleSelect)
    using Look = SceneRolePaiZi::Look;

    void InitSelect(const List<Look>& list, const Callback<Look>& action);
    void SetPaiShow(int index);    // that many looks further
    void RotateFun(int direction); // 1: to the left, -1: to the right

    // How much of each board there is to see: from one part to another. At 0 the ring goes.
    void SetAllColorA(float s, float e, float time);
    void SetColorOne(float a);

protected:
    void Created() override;
    void PerFrame() override;
    void LateFrame() override;

private:
    List<Look> mUserMouldDataList;
    List<Ref<SceneRolePaiZi>> mPaiZi; // the boards below mPaiZiTran
    int mPaiZiIndex = 0;
    Callback<Look> mCallAction;
    Ref<Node> mPaiZiTran; // turns
    float mPaiZiAngle = 20, mPaiZiAngleTime = 1;
    float dist = 160; // pixels that a finger moves for one turn
    float yaw_ = 0;
    int finger_ = 0; // that turns it
    Vector2 mMouseDown;
    int mCurRotateIndex = 0; // where it is turning
    engine::Tween t1, fade_;
};
