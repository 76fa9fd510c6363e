// DJMeshUIMono: the place behind a DJ booth. Who stands there taps one of its two keyboards, and its panel opens.
#pragma once

#include "engine/input/Pointers.h"
#include "engine/physics/ContactHandler.h"

class SceneElement;

class DJMeshUIMono final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(DJMeshUIMono)

    static void OnPlaced(SceneElement& element);
    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void PerFrame() override;

private:
    void Press(const engine::Pointers::Finger& finger);
    void Release();

    bool isEnter = false; // the user is there
    Ref<Node> pressed_;   // a keyboard
    int finger_ = 0;      // on it
};
