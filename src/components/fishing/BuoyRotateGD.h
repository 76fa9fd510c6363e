// BuoyRotateGD: the float of a fishing rod while it is out: it flies, bobs on the water, and is tugged at now and then.
// It tells once whether it came down on water.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "engine/scene/Tween.h"

namespace engine {
class RigidBody;
}

class BuoyRotateGD final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(BuoyRotateGD)

    // Away from whoever holds the rod; the more, the longer the way from the float to the tip.
    void Init(float distance, const Callback<bool>& callback, const Ref<Node>& rod);
    void HaveFish(); // from now on they bite
    bool IsBitten() const { return ExitBool; }
    void Exit();           // out of the water
    void Exit(float time); // something still tugs for so long

    void FishingPartical(bool state);  // rings on the water
    void FishHacePartical(bool state); // what splashes while something bites

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    void Land(bool onWater);
    void Bob();
    void SetBite(bool bites);
    bool IsOwn() const;

    Callback<bool> m_callback; // while it flies
    bool isWarter = false;     // it bobs
    bool ExitBool = false;     // something tugs
    bool ishaveFish = false;   // something may come
    Ref<engine::RigidBody> rigi;
    Ref<Node> paoPartical, fishingPartical, haveFishPartical;
    Ref<Node> FishGame; // the rod
    // Seconds: until it bobs anew, is let go, is bitten, has been in the air too long, and may go by itself.
    float timer = 2, exitmer = 0, fished = 0, startTime = 5, delayFish = 5;
    engine::Tween dgRobe;
    Vector3 warterPoint; // where it came down
};
