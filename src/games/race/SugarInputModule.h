// SugarInputModule: what the user's thumbs are at in the obstacle race. It knows the stick also while the racer can't follow
// it, so that a held one counts again as soon as the racer is back on its feet.
#pragma once

class SugarInputModule final : public Behaviour {
    DESCRIBED(SugarInputModule)

    Vector2 MoveInput;
    Vector2 CameraInput; // of the last drag

protected:
    void Created() override;

private:
    void OnMoveInput(float x, float y) { MoveInput = {x, y}; }
    void OnCameraInput(float x, float y) { CameraInput = {x, y}; }
};
