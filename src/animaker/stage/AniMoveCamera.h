// AniMoveCamera: moves the main camera round a point while the keys of a show's camera are made. Each move becomes a key.
// One finger pans, two come closer or go away.
// Not in use yet: ChangeEAniCameraMove, TargetPos.
#pragma once

#include "animaker/stage/AniRoPos.h"
#include "animaker/view/MakerModes.h"

class AnimationControl;

class AniMoveCamera final : public Behaviour {
    DESCRIBED(AniMoveCamera)

    static constexpr float mixDistance = 2; // it comes no closer

    // Turns to that point, which it goes on to see in the middle. Without a stage nobody keeps its keys.
    void InitCamera(Vector3 pivot, float speed, const Ref<AnimationControl>& stage);
    void ChangeEAniCameraMove(EAniCameraMove mode) { eAniCameraMove = mode; } // None: it stays
    void ChangePos(const AniRoPos& pose); // no key; the point is as far away as before
    Vector3 TargetPos() const { return targetPos; }

    void MoveRoX(float value); // round the point
    void MoveRoY(float value); // tilts the picture
    void MoveRoZ(float value); // over the point, or below it
    void Move(float x, float y);
    void ScrollFun(float z);

protected:
    void PerFrame() override;

private:
    void Turn(Vector3 axis, float value);
    void Save() const;

    Vector3 targetPos;
    float moveSpeed = 1;
    Ref<AnimationControl> animationControl;
    EAniCameraMove eAniCameraMove = EAniCameraMove::Move;
    std::vector<Vector2> fingers_; // where they were
    float pinch_ = 0;              // how far two of them were apart at first
};
