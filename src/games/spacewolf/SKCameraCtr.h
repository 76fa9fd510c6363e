// SKCameraCtr: moves the room's camera in the game on the starship, until ToPlayer() gives it back. Each view takes the place
// of the one before it.
#pragma once

#include "core/Singleton.h"
#include "engine/scene/Tween.h"
#include "player/HeldCamera.h"

struct SKReset;

class SKCameraCtr final : public CSingletion<SKCameraCtr> {
    DESCRIBED(SKCameraCtr)
    SKCameraCtr();

    void StartCominGame();                                            // flies in
    void TargetCameraMove(const std::string& userId, float duration); // in front of somebody
    void TargetCameraMove(const Ref<Node>& target, float duration);
    void ToPlayer();
    void ToFristCamera(); // over the user's shoulder
    void CameraShake(float time);
    void Reset(const SKReset& reset);

private:
    Ref<Node> CameraTran() const;
    Ref<Node> Take(); // from whoever moves it

    engine::Tween shake_;
    HeldCamera held_;
    bool isUsers_ = false; // the view is through the user's eyes, and returns after a lost link
};
