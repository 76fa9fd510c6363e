// OnlineVideoPlayer: plays the film of a web page on a VideoPlayer. The page says in its head what it is called
// and where its film lies, as pages do that others may show.
//
//   player->videoPlayer = screen;
//   player->Play("https://films.example/slow-train");
#pragma once

namespace engine {
class VideoPlayer;
class WebRequest;
} // namespace engine

class OnlineVideoPlayer final : public Behaviour {
    DESCRIBED(OnlineVideoPlayer)

    // "" when the page can't be read.
    static void LoadTitle(const std::string& page, const Callback<std::string>& done);
    // Its address; "" when the page holds none.
    static void FindFilm(const std::string& page, const Callback<std::string>& done);

    Ref<engine::VideoPlayer> videoPlayer;
    void Play(const std::string& page);
    void Stop();
    void Pause();
    void Resume();
    bool IsPauseRequested() const { return isPaused_; }
    void SkipToPercent(float part); // 0 to 1

    Listeners<std::string> failed; // the page holds no film, or can't be read

private:
    void OnPage(const Shared<engine::WebRequest>& request);

    Shared<engine::WebRequest> asking_;
    bool isPaused_ = false;
};
