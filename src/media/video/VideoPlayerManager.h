// VideoPlayerManager: the one player that pages share, for films in a picture. Whoever starts a film ends what
// another one had started.
//
//   VideoPlayerManager::GetInstance()->Play(photo, path, {this, &Page::OnOver}, true); // round and round
//   VideoPlayerManager::GetInstance()->Stop();                                         // when the page closes
//
// Not in use yet: FramePlay.
#pragma once

#include "core/Singleton.h"

namespace engine {
class Picture;
class RenderTexture;
class Texture;
class VideoPlayer;
} // namespace engine

class VideoPlayerManager final : public Singleton<VideoPlayerManager> {
    DESCRIBED(VideoPlayerManager)

    // `url` is a file or an address. `ended` is called once, `ready` whenever the film begins, `frame` with
    // each picture. The film has half of `size`, or of the screen if that is zero; the first one decides.
    void Play(const Ref<engine::Picture>& image, const std::string& url,
              const Callback<>& ended = {}, bool loop = false, float volume = 1,
              const Callback<>& ready = {}, Vector2 size = {},
              const Callback<Ref<engine::Texture>>& frame = {});
    // With a texture of its own, which has all of `size`.
    void SetLandPlay(const Ref<engine::Picture>& image, const std::string& url, Vector2 size,
                     const Callback<>& ready = {}, const Callback<>& ended = {},
                     bool playNow = true);

    void GoOn();
    void Pause();
    void Stop();
    void SetVolume(float volume);   // 0 to 1
    void FramePlay(float fraction); // goes there
    bool isplaying() const;
    Ref<engine::Texture> GetTexture() const;
    void SetRTSize(float width, float height);
    // Call it right after Play(): the texture is as large as the film, without bars.
    void FitFilm() { fits_ = true; }
    // Call it right after Play(): nobody has tapped for this film, so nobody is told when it can't be played.
    void Decorate() { isDecoration_ = true; }
    void Release();

private:
    void MakePlayer();
    void Begin(const std::string& url);
    void OnOpened();
    void PrepareCom();
    void VideoCom();
    void OnFailed(const std::string& why);
    void FrameReady(const long& frameIdx);

    Ref<engine::VideoPlayer> videoPlayer;
    Ref<engine::RenderTexture> rt, rt1; // of Play, of SetLandPlay
    Callback<> videocom, readyplay;
    Callback<Ref<engine::Texture>> frameReady;
    Ref<engine::Picture> targetimg;
    bool fits_ = false, isPaused_ = false, isDecoration_ = false;
};
