// AniBoneMoveChange: the pad that drags the end of the chosen chain, whose other bones bend after it; or the whole
// avatar, when its hips or itself are chosen.
#pragma once

#include "animaker/stage/AniManager.h"
#include "engine/animation/Kinematics.h"
#include "engine/input/PointerEvent.h"

class AniBoneMoveChange : public Behaviour, public engine::PointerHandler {
    DESCRIBED(AniBoneMoveChange)

    void Init(const Ref<AniManager>& manager) { bonePicture = manager; }
    // If that one is dragged; its bones stay where they are.
    void Stop(const Ref<AniManager>& manager);

    void Disabled() override { Stop(bonePicture); }
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override;

private:
    void Solve();
    void MoveKnob(Vector2 way);
    void End();

    Ref<AniManager> bonePicture; // whose bones the next drag moves
    Ref<AniManager> dragged_;    // whose it moves now
    BonePicTarget bonePicTarget; // the end of the chain
    std::vector<engine::ChainLink> chain_;
    Vector3 target; // where its end is to come
    int finger_ = 0;
};

// The same on the mark of a bone, which is dragged itself.
class AniBoneMove final : public AniBoneMoveChange {
    DESCRIBED(AniBoneMove)
    void SetAniManager(const Ref<AniManager>& manager) { Init(manager); }
};
