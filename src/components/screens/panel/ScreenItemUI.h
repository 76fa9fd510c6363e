// ScreenItemUI: one picture of ChatVideoPlay: what the room's screen plays, or the cover of another film. A tap pauses
// the film and goes on with it.
#pragma once

class VideoBinderComponent;
namespace engine {
class Picture;
}

class ScreenItemUI final : public Behaviour {
    DESCRIBED(ScreenItemUI)

    void Enter(); // shows what plays
    void SetRawImage(const std::string& cover);
    void Refresh();
    void OnTap();

private:
    const Ref<VideoBinderComponent>& Screen() const;

    Ref<engine::Picture> picture;
    Ref<Node> Pause; // shows while it is paused
};
