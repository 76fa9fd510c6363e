/*
 * Shows its children only while no other node under the same parent has a renderer, asked anew in
 * each frame.
 */
#include "player/HandLamp.h"

#include "engine/draw/Renderer.h"

#include <algorithm>

DESCRIBE(HandLamp, Behaviour)

void HandLamp::LateFrame() {
    const auto& inHand = ThisNode().Parent()->Children();
    const bool isAlone = std::ranges::none_of(inHand, [this](Node* one) {
        return one != &ThisNode() && one->GetBelow<engine::Renderer>();
    });
    for (Node* part : ThisNode().Children())
        part->SetActive(isAlone);
}
