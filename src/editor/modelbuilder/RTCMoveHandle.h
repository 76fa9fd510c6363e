// RTCMoveHandle: the stick that moves the view of the model builder. It stands beside the Joystick of the component
// `joystick`.
#pragma once

namespace engine {
class Joystick;
class SceneView;
} // namespace engine

class RTCMoveHandle final : public Behaviour {
    DESCRIBED(RTCMoveHandle)

    bool GetCanDrag() const; // a thumb is on it
    void OnDragEnd();        // lets go, also when the thumb is still there
    void Closes();
    void SetLrsPos(); // where games want it

protected:
    void Created() override;
    void FirstRun() override;
    void PerFrame() override;

private:
    Ref<engine::Joystick> stick_;
    Ref<engine::SceneView> view_;
};
