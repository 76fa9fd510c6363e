// ToyGunController: what people do with a toy gun in their hand, whichever it is. The user's own takes the joystick and the
// buttons, and tells the room of each move; those of others only show what their users do.
#pragma once

#include "core/module/ManagerBase.h"

class ToyGun;
namespace engine {
class Animator;
}

class ToyGunController : public ManagerBase {
protected:
    virtual Ref<ToyGun> Gun() const = 0; // none until one is taken
    virtual Ref<engine::Animator> Body() const = 0;
    virtual void PutAway() = 0; // something else needs the hands

    void Listen(bool on) override;
    void Destroyed() override { Clear(); }

    bool IsOwn() const;
    void HoldControls(bool holds);                        // the user's
    void Play(const std::string& state);                  // of the arms, here and for the others
    void Tell(const std::string& parameter, float value); // of their legs, to the others
    void Walk(Vector2 stick, float pace);
    void FireClick(bool down);
    void ReLoad();

private:
    void OnTaken();
    Routine IETellAgain();

    Map<std::string, float> told_;
    Routine tellingAgain_;
};
