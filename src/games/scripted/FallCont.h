// FallCont, Fallboot: for those who write the football game's scripts. The key A gives the ball its class once more, and
// the log tells what touches the node.
#pragma once

#include "engine/physics/ContactHandler.h"

class FallCont : public Behaviour, public engine::ContactHandler {
    DESCRIBED(FallCont)

    void PerFrame() override;
    void OnTriggerEnter(const Ref<engine::Collider>&) override { Log::Info("OnTriggerEnter"); }
    void OnContactEnter(const engine::Contact&) override { Log::Info("OnCollisionEnter"); }

    Ref<Node> mQiu; // the ball
};

class Fallboot final : public FallCont {
    DESCRIBED(Fallboot)
};
