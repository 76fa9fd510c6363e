/*
 * Derives each frame's angles from two neighbours, a sibling with a model and the parent; until
 * such a sibling is found, it only searches.
 */
#include "ui/older/BjRotate.h"

DESCRIBE(BjRotate, Behaviour, FIELDS(SPEED, XSPEED))

void BjRotate::FirstRun() {
    _parent = ThisNode().Parent();
    getPeer(_parent);
}

void BjRotate::getPeer(const Ref<Node>& par) {
    constexpr int ModelLayer = 7;
    if (!par)
        return;
    for (Node* child : par->Children())
        if (child->ChildCount() > 0 && child->Child(0)->Layer() == ModelLayer)
            _peer = child;
}

void BjRotate::PerFrame() {
    if (!_peer)
        return getPeer(_parent);

    float angle = _peer->Angles().y;
    float turned = angle - std::exchange(NowPeerEulerAngles, angle);
    // From 359 to 1 the difference is -358 although the peer went forward by 2, so the sign is
    // reversed and the step is 20.
    if (std::abs(turned) > 100) // the angle went past 0 or 360
        turned = turned > 0 ? -20 : 20;
    else if (std::abs(turned) > 1.5f)
        turned = turned > 0 ? 20 : -20;
    ThisNode().Turn({0, turned / SPEED, 0});

    // A pitch of -15 becomes 345, which gives a tilt of 15 / 1.5 = 10.
    float lean = std::fmod(_parent->Angles().x + 360, 360.0f);
    if (lean != 0)
        ThisNode().SetLocalAngles({(360 - lean) / XSPEED, 0, 0});
    else
        ThisNode().SetLocalAngles({0, ThisNode().LocalAngles().y, 0});
}
