// LookDownCamera: lets the camera of its node look at a place from above. It flies there, and the stick moves it over the
// plan.
// Not in use yet: StartBackAxisLook.
#pragma once

#include "core/module/ManagerBase.h"

class LookDownCamera final : public ManagerBase {
    DESCRIBED(LookDownCamera)

    void SetEnable(bool enable) { caninput = enable; }
    void StartChangeAxisLook(Vector3 target, float duration, const Callback<>& cb = {});
    void StartBackAxisLook(float duration, const Callback<>& cb = {}); // to where it came from
    void OnPlayerMove(float x, float y);

protected:
    void Listen(bool on) override;
    void OnUpdate() override;
    void OnClear() override;

private:
    Routine Fly(Vector3 position, Quaternion rotation, float duration, Callback<> cb);

    bool caninput = true; // not while it flies
    Vector3 movement;
    Vector3 initialPosition;
    Quaternion initialRotation;
};
