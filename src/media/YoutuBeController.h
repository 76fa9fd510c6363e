// YoutuBeController: the one player that music boxes, guides and pages share. Whoever starts something ends what
// another one had started.
#pragma once

#include "core/Singleton.h"

class OnlineVideoPlayer;
namespace engine {
class Texture;
class VideoPlayer;
} // namespace engine

// How it came to an end: somebody stopped it or played something else, it was over, or it can't be played.
enum class PlayEnd { Stopped, Over, Failed };

class YoutuBeController final : public Singleton<YoutuBeController> {
    DESCRIBED(YoutuBeController)

    void Created() override;
    void PerFrame() override;

    // `started` is called once there is something to see and hear, `ended` whatever happens.
    void Play(const std::string& url, const Callback<>& started = {},
              const Callback<PlayEnd>& ended = {});
    // Round and round between two parts of its length, from 0 to 1.
    static constexpr float AsBefore = -1; // for a part that was said last time
    void Play(const std::string& url, float starttime, float endtime,
              const Callback<PlayEnd>& ended = {});
    static void SayIfFailed(const PlayEnd& how); // as `ended`, for what the user has chosen
    void Stop();
    bool IsPlaying() const { return isOn_; }
    double Time() const; // seconds from the start of what plays
    // By a page that closes: unless something else plays, what it had ended may go on.
    void GiveBack();
    static inline PerWorld<Listeners<>> gaveBack;

    void SetVolume(float v); // 0 to 1
    Ref<engine::Texture> GetRenderTexture();
    void SetRenderTexture(int width, int height);

private:
    void Begin(const std::string& url);
    void OnPrepared();
    void End(PlayEnd how);

    Ref<engine::VideoPlayer> player_;
    Ref<OnlineVideoPlayer> m_youtubePlayer;
    Callback<> startcallback;
    Callback<PlayEnd> ended_;
    bool isOn_ = false;
    bool isRound_ = false;
    float starttime = 0, endtime = 1;
};
