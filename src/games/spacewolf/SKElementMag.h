// SKElementMag: the things of a spaceship that its game needs, by what they are for.
#pragma once

#include "core/Singleton.h"

class SKElementMag final : public Singleton<SKElementMag> {
    DESCRIBED(SKElementMag)

    void Created() override;

    void Init(); // when its scene stands
    void OpenSkDoor(bool isopen);
    void Reset(bool isdestory); // true: the room was left

    List<Ref<Node>> jinggaiobjs; // manholes to hide in
    Ref<Node> baogaochair;       // whoever found a body reports it here
    List<Ref<Node>> skdoor;
    Ref<Node> npcroles; // the girl who has a task

    // Where she stands when she shows up.
    static constexpr Vector3 npcposition{-27, 1.544f, 8.948f}, npcrotate{-180, 180, 180};
};
