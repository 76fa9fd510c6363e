/*
 * Passes the drags of a finger on to the maker's view, as a turn about the axis given to
 * InitAniRectViewRo. Before that call drags do nothing.
 */
#include "animaker/stage/AniRectViewRo.h"

#include "animaker/view/UIAnimationMaker.h"

DESCRIBE(AniRectViewRo, Behaviour)

void AniRectViewRo::InitAniRectViewRo(const Ref<UIAnimationMaker>& view, EAniRectViewRo kind) {
    uIAnimationMaker = view;
    eAniRectViewRo = kind;
}

void AniRectViewRo::OnDrag(const engine::PointerEvent& event) {
    if (!uIAnimationMaker)
        return;
    // A drag of 20 turns bones by 10; for the camera that is further scaled by the time of the
    // frame.
    Vector2 way = event.delta * 0.5f;
    switch (eAniRectViewRo) {
    case EAniRectViewRo::X: return uIAnimationMaker->RotateX(way.x);
    case EAniRectViewRo::Y: return uIAnimationMaker->RotateY(way.y);
    case EAniRectViewRo::CameraX:
        return uIAnimationMaker->CameraRotateX(way.x * Clock::FrameTime());
    case EAniRectViewRo::CameraY:
        return uIAnimationMaker->CameraRotateY(way.y * Clock::FrameTime());
    case EAniRectViewRo::CameraZ:
        return uIAnimationMaker->CameraRotateZ(way.y * Clock::FrameTime());
    case EAniRectViewRo::None: return;
    }
}
