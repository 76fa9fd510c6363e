// PauseIcon: shows whether a tap on a video plays or pauses it.
#pragma once

class OnlineVideoPlayer;

class PauseIcon final : public Behaviour {
    DESCRIBED(PauseIcon)

    void FixedStep() override;

private:
    Ref<OnlineVideoPlayer> p;
    Ref<Node> playImage;
    Ref<Node> pauseImage;
};
