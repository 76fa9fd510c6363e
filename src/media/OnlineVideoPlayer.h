// OnlineVideoPlayer: plays videos of the online video service on a screen or in the UI.
#pragma once

class OnlineVideoPlayer final : public Behaviour {
    DESCRIBED(OnlineVideoPlayer)

    bool IsPauseRequested() const;
};
