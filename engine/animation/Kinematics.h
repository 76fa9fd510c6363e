// Kinematics: bends bones so that something comes where it should be. Each can be called at any time;
// what does it in every frame does so after the animation, in its order.
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Node.h"

#include <span>

namespace engine {

// Turns a node by as much as it is from one direction in the world to another.
void TurnBy(Node& node, Vector3 from, Vector3 to, float share = 1);

// Bends an arm or a leg so that its end comes to the target, or as near as it reaches. The joint in
// the middle stays on its side; a straight limb bends towards `side`.
void BendLimb(Node& upper, Node& lower, Node& end, Vector3 target, Vector3 side);

// Bends a chain, its first node first, so that the last one comes nearer to the target. Each node
// turns by its share of what it could do; few rounds leave the rest of the way.
struct ChainLink {
    Ref<Node> node;
    float share = 1;
};
void BendChain(std::span<const ChainLink> links, Node& end, Vector3 target, int rounds = 8);

// The order within the frame's stage Kinematics.
enum class SolveOrder { Looking, Reaching, Swinging };
void OnSolve(SolveOrder order, const Callback<>& work);
void OffSolve(SolveOrder order, const Callback<>& work);

} // namespace engine
