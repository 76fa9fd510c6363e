// SwPoolManager: makes water of the pools that stand in a scene, and air of the pockets below it, and lets the
// user swim up and down there. Swimming itself is Player's.
#pragma once

#include "core/Singleton.h"

class SceneElement;

class SwPoolManager final : public CSingletion<SwPoolManager> {
    DESCRIBED(SwPoolManager)
    SwPoolManager();

    static void OnPlaced(SceneElement& element);
    void SetPool(Node& pool); // its surface is "water_col/face"
    void SetAir(Node& pocket);

private:
    void OnSwimUpBtnChange(bool pressed);
    void OnSwimDownBtnChange(bool pressed);

    bool up_ = false, down_ = false; // held
};
