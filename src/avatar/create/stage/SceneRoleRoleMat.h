// SceneRoleRoleMat: the dark figure that grows from the ground, turns white and becomes the avatar.
#pragma once

#include "engine/scene/Tween.h"

class SceneRoleRoleMat final : public Behaviour {
    DESCRIBED(SceneRoleRoleMat)

    void SetMatTween(const Callback<>& action); // all of it, then `action`
    void BlackToWhite(const Callback<>& action);
    void CloseTween(); // stops it; nobody hears of that

    void InitMatBlack(Vector3 color);
    void SetMatFloat(float f); // how much of its height there is to see, in metres
    void SetSonShow(bool isShow);

private:
    void Show(bool isShow);
    Routine Flash(Callback<> action);

    Ref<Node> mMeshRend; // the figure
    Ref<Node> mSon;      // sparks between the two halves
    engine::Tween t1;
};
