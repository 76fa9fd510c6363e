// LRSCameraCtr: moves the room's camera in a game of werewolves. Each view takes the place of the one before it.
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Tween.h"
#include "games/framework/StepTimer.h"
#include "player/HeldCamera.h"

class LRSCameraCtr final : public CSingletion<LRSCameraCtr> {
    DESCRIBED(LRSCameraCtr)
    LRSCameraCtr();

    void StartCominGame();                                          // flies in
    void TargetCameraMove(const Ref<Node>& target, float duration); // in front of somebody
    void ToPlayer();                         // behind whom it follows, as in other rooms
    void ToPlayer(const Callback<>& action); // glides there: to the user's ghost
    void ToFristCamera();                    // through the user's eyes
    void SetFirstToTarget(const Ref<Node>& target);
    void ClearFirstCamera();
    void ToDead(const Ref<Node>& head);
    void Reset(bool isdestory);

private:
    Ref<Node> CameraTran() const;
    Ref<Node> Take(); // from whoever moves it
    void EachFrame(void (LRSCameraCtr::*update)());
    void HideSelf(bool hide);
    void SetInput(float x, float y);
    void UpdateRotate();
    void Deadupdate();
    void Arrive();

    HeldCamera held_;
    bool isHidden_ = false;  // the user's avatar
    engine::Tween watching_; // runs the view's update in each frame

    // Through the user's eyes. Both angles are away from how they sit, -90 to 90.
    bool isrotating = false;
    Ref<Node> PT; // the avatar
    float startrotate = 0;
    float currotate = 0, turnsTo_ = 0;
    float offsetx = 0;   // where the finger goes
    bool islerp = false; // turns by itself

    Ref<Node> deadtarget; // the eyes of who lies there

    StepTimer oncereadygameTimer;
    Callback<> arrived_; // at the ghost
};
