/*
 * Drives one engine video player, made on first use, that draws into a texture shown in the
 * caller's picture. Play and SetLandPlay store the picture and the callbacks, choose the texture
 * and call Begin; the player's events do the rest. When the film is opened its texture may be
 * resized, when it is prepared the texture goes into the picture and the film starts, and when it
 * ends the caller is told. Both ways share the player, picture, callbacks and flags, so the latest
 * start replaces what an earlier one had set.
 */
#include "media/video/VideoPlayerManager.h"

#include "assets/download/DownLoadController.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(VideoPlayerManager, Singleton<VideoPlayerManager>)

using engine::RenderTexture;

static Ref<RenderTexture> Surface(Vector2 size) {
    auto side = [](float length) {
        // The cast cuts off fractions and the clamp keeps at least one pixel: a screen of 1080 x
        // 1921, halved by Play to 540 x 960.5, gets a texture of 540 x 960.
        return std::clamp(int(length), 1, engine::Texture::LargestSide);
    };
    return Create<RenderTexture>(side(size.x), side(size.y));
}

void VideoPlayerManager::MakePlayer() {
    // The handlers below are added once for each player that is taken up; a second time would have
    // every event handled twice.
    if (videoPlayer)
        return;
    videoPlayer = ThisNode().Get<engine::VideoPlayer>();
    if (!videoPlayer)
        videoPlayer = ThisNode().Add<engine::VideoPlayer>();
    videoPlayer->ended.Add({this, &VideoPlayerManager::VideoCom});
    videoPlayer->opened.Add({this, &VideoPlayerManager::OnOpened});
    videoPlayer->prepared.Add({this, &VideoPlayerManager::PrepareCom});
    videoPlayer->failed.Add({this, &VideoPlayerManager::OnFailed});
}

void VideoPlayerManager::Begin(const std::string& url) {
    // Clears what was set for the film before. That is why Play sets `loops` after Begin, and why
    // FitFilm() and Decorate() would have no effect if called ahead of it.
    fits_ = isPaused_ = isDecoration_ = videoPlayer->loops = false;
    videoPlayer->Stop();
    videoPlayer->SetAddress(url);
}

void VideoPlayerManager::Play(const Ref<engine::Picture>& image, const std::string& url,
                              const Callback<>& ended, bool loop, float volume,
                              const Callback<>& ready, Vector2 size,
                              const Callback<Ref<engine::Texture>>& frame) {
    MakePlayer();
    if (!rt) {
        if (size == Vector2())
            size = {float(engine::Graphics::Width()), float(engine::Graphics::Height())};
        rt = Surface(size / 2);
        rt->SetName("rt");
    }
    videoPlayer->target = rt;
    // Taken off first, so that two films in a row with `frame` don't have it twice, and one
    // without it doesn't log each picture.
    videoPlayer->newPicture.Remove({this, &VideoPlayerManager::FrameReady});
    if (frame)
        videoPlayer->newPicture.Add({this, &VideoPlayerManager::FrameReady});
    targetimg = image;
    videocom = ended;
    readyplay = ready;
    frameReady = frame;
    Begin(url);
    videoPlayer->loops = loop;
    SetVolume(volume);
    // Only prepares the film: PrepareCom starts it, unless Pause() is called in between.
    videoPlayer->Prepare();
}

void VideoPlayerManager::SetLandPlay(const Ref<engine::Picture>& image, const std::string& url,
                                     Vector2 size, const Callback<>& ready, const Callback<>& ended,
                                     bool playNow) {
    MakePlayer();
    auto before = rt1;
    targetimg = image;
    // Compared without fractions, as Surface cuts them off too: 720.5 x 1280 finds its 720 x 1280
    // texture again instead of making another each time.
    if (!rt1 || rt1->Size() != Vector2(std::trunc(size.x), std::trunc(size.y)))
        rt1 = Surface(size); // a film of another shape would be squeezed
    videoPlayer->target = rt1;
    videocom = ended;
    readyplay = ready;
    Begin(url);
    // Only now, as the player has its new target and the earlier film is stopped.
    if (before != rt1)
        Destroy(before);
    if (playNow)
        videoPlayer->Play();
    else
        videoPlayer->Prepare();
    SetVolume(1);
}

// Sizes the texture before the first picture: later it would be dark until pictures come in the new size.
void VideoPlayerManager::OnOpened() {
    const engine::VideoInfo& film = videoPlayer->Info();
    // Read when the film opens rather than in Play, which gives the caller time for FitFilm().
    // Without a known width the texture stays as it is.
    if (fits_ && film.width > 0)
        SetRTSize(float(film.width), float(film.height));
}

void VideoPlayerManager::PrepareCom() {
    if (targetimg) // takes the place of a still
        targetimg->SetTexture(videoPlayer->target);
    // A Pause() during preparation holds the film back until GoOn(), but `ready` is called all the
    // same.
    if (!isPaused_)
        videoPlayer->Play();
    readyplay();
}

void VideoPlayerManager::VideoCom() {
    // Emptied before the call: if it were emptied afterwards, the callback of a film started in
    // there would be lost. A film that goes round finds nothing to call the next time.
    std::exchange(videocom, {})(); // which may start the next one
}

void VideoPlayerManager::OnFailed(const std::string& why) {
    Log::Warning(videoPlayer->Address() + " can't be played: " + why);
    DownLoadController::DropVideo(videoPlayer->Address());
    if (!isDecoration_)
        Toast("当前视频播放错误");
}

void VideoPlayerManager::FrameReady(const long& frameIdx) {
    Log::Info(Format("VideoPlayerManager FrameReady frameIdx:{0}", frameIdx));
    frameReady(GetTexture());
}

void VideoPlayerManager::GoOn() {
    isPaused_ = false;
    if (videoPlayer)
        videoPlayer->Play();
}
void VideoPlayerManager::Pause() {
    isPaused_ = true; // also before it has begun
    if (videoPlayer)
        videoPlayer->Pause();
}
void VideoPlayerManager::Stop() {
    if (videoPlayer)
        videoPlayer->Stop();
}
void VideoPlayerManager::SetVolume(float volume) {
    if (videoPlayer)
        videoPlayer->volume = std::clamp(volume, 0.f, 1.f);
}
void VideoPlayerManager::FramePlay(float fraction) {
    if (videoPlayer)
        videoPlayer->SetFrame(std::lround(double(videoPlayer->FrameCount()) * fraction));
}

bool VideoPlayerManager::isplaying() const { return videoPlayer && videoPlayer->IsPlaying(); }
Ref<engine::Texture> VideoPlayerManager::GetTexture() const {
    return videoPlayer ? videoPlayer->Picture() : nullptr;
}

void VideoPlayerManager::SetRTSize(float width, float height) {
    // The old texture is destroyed last, when neither picture nor player uses it any more. Before
    // the film is prepared only the player's target changes, and PrepareCom shows it later.
    auto before = std::exchange(rt, Surface({width, height}));
    if (targetimg && videoPlayer && videoPlayer->IsPrepared()) // a still may show until then
        targetimg->SetTexture(rt);
    if (videoPlayer)
        videoPlayer->target = rt;
    Destroy(before);
}

void VideoPlayerManager::Release() {
    Stop();
    Destroy(std::exchange(rt, nullptr));
    if (!videoPlayer)
        return;
    videoPlayer->target = nullptr;
    // MakePlayer may find this same player on the node again and adds its handlers anew, so those
    // added before have to go.
    videoPlayer->ended.Remove({this, &VideoPlayerManager::VideoCom});
    videoPlayer->opened.Remove({this, &VideoPlayerManager::OnOpened});
    videoPlayer->prepared.Remove({this, &VideoPlayerManager::PrepareCom});
    videoPlayer->failed.Remove({this, &VideoPlayerManager::OnFailed});
    videoPlayer->newPicture.Remove({this, &VideoPlayerManager::FrameReady});
    videoPlayer = nullptr;
}
