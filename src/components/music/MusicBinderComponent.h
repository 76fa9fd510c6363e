// MusicBinderComponent: a music box that stands in a room.
#pragma once

class MusicBinderComponent final : public Behaviour {
    DESCRIBED(MusicBinderComponent)

    // All of the scene.
    static void BackGroundMusci(bool mute);
    static void BackGroundMusciVolume(bool isLower, float part); // of their own volumes
};
