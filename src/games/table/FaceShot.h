// FaceShot: where games put the room's camera so that it sees somebody's face from above. Who asks holds the camera, and has
// ended what else moved it.
#pragma once

class FaceShot {
public:
    // In a circle of twelve, their two neighbours are in the picture, and nobody behind the heads at its edges.
    static constexpr float Distance = 3.5f;
    static void FlyTo(const Ref<Node>& camera, const Node& who, float seconds); // from far away
    static void MoveTo(const Ref<Node>& camera, const Ref<Node>& who, float seconds); // 0: at once
};
