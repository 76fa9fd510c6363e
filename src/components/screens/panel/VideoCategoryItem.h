// VideoCategoryItem: the tab of a shelf of ready-made films, in the panel of a room's screen.
#pragma once

class VideoCategory;
class WatchMovieVideoMono;
namespace engine {
class Label;
class Toggle;
} // namespace engine

class VideoCategoryItem final : public Behaviour {
    DESCRIBED(VideoCategoryItem)

    void SetData(const Ref<WatchMovieVideoMono>& panel, const Shared<VideoCategory>& category,
                 int index);
    void OnChosen(bool isOn);

private:
    Ref<WatchMovieVideoMono> panel_;
    Shared<VideoCategory> m_data;
    Ref<engine::Toggle> m_thisToggle;
    Ref<engine::Label> m_text;
};
