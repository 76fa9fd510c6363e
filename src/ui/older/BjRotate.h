// BjRotate: a background that slowly turns along with what stands beside it, and leans with its
// parent.
#pragma once

class BjRotate final : public Behaviour {
    DESCRIBED(BjRotate)

    void FirstRun() override;
    void PerFrame() override;

private:
    void getPeer(const Ref<Node>& par);

    Ref<Node> _peer; // the last sibling with a model on layer 7
    Ref<Node> _parent;
    float NowPeerEulerAngles = 0; // about the upright axis
    float SPEED = 100;
    float XSPEED = 1.5f;
};
