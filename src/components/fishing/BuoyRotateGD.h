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
    bool IsBitten() const { return state_ == State::Bitten; }
    void Exit(float time = 0); // out of the water; something still tugs for so long

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void PerFrame() override;
    void Destroyed() override;

private:
    enum class State { OnRod, Flies, Bobs, Bitten, PulledIn }; // PulledIn: with a fish
    void Become(State state, float seconds = 0);
    void Land(bool onWater);
    void Splash();
    void Bob();
    bool IsTugged() const { return state_ >= State::Bitten; }
    bool IsOwn() const;
    void FishingPartical(bool state);  // rings on the water
    void FishHacePartical(bool state); // what splashes while something tugs

    State state_ = State::OnRod;
    float left_ = 0; // seconds of it, at most
    Callback<bool> m_callback;
    Ref<engine::RigidBody> rigi;
    Ref<Node> paoPartical, fishingPartical, haveFishPartical;
    Ref<Node> FishGame; // the rod
    engine::Tween dgRobe;
    Vector3 warterPoint; // where it came down
};
