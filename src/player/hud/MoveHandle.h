// MoveHandle: the stick that the user's avatar walks by. It stands beside the Joystick of the component
// `joystick`, and tells everybody on MessageTypes::movehandle: inside the ring one walks, beyond it one runs.
// MoveHandleCopy only knows where it points; its ring stays: {joystick: room, Joystick.comes: false}.
#pragma once

enum class UseInteractionState;
namespace engine {
class Joystick;
}

class MoveHandle final : public Behaviour {
    DESCRIBED(MoveHandle)

    // By a page or a dialog, which no thumb would reach through. Keys don't either.
    static bool IsCovered();

    bool GetCanDrag() const; // a thumb is on it
    static bool IsHeld() { return *latest_ && (*latest_)->GetCanDrag(); }
    static Vector2 Way(); // where that thumb points, for who begins to listen
    void OnDragEnd();     // lets go, also when the thumb is still there
    void Closes();        // the same, and the avatar stops in any case
    void SetLrsPos();     // where games want it

protected:
    void Created() override;
    void Destroyed() override;
    void Enabled() override { *latest_ = this; }
    void Disabled() override;
    void PerFrame() override;

private:
    static inline PerWorld<Ref<MoveHandle>> latest_;

    void OnStick(Vector2 way);
    void OnInteraction(bool busy, UseInteractionState state);

    Ref<engine::Joystick> stick_;
};

class MoveHandleCopy final : public Behaviour {
    DESCRIBED(MoveHandleCopy)

    Vector2 output() const; // as long as 1, or nothing
    void Closes();
};
