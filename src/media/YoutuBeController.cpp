/*
 * Plays one address at a time, once or round and round, and tells the caller how it ended. Both
 * Play methods go through Begin, which stops what played before; stopping, running out and failing
 * all meet in End. There the callbacks are let go, so each belongs to one playing only.
 */
#include "media/YoutuBeController.h"

#include "engine/gfx/RenderTexture.h"
#include "engine/video/VideoPlayer.h"
#include "media/OnlineVideoPlayer.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(YoutuBeController, Behaviour)

void YoutuBeController::Created() {
    Singleton::Created();
    player_ = ThisNode().Add<engine::VideoPlayer>();
    m_youtubePlayer = ThisNode().Add<OnlineVideoPlayer>();
    m_youtubePlayer->videoPlayer = player_;
    player_->prepared.Add({this, &YoutuBeController::OnPrepared});
    player_->ended.Add({this, [this] { End(PlayEnd::Over); }});
    auto failed = [this](const std::string& why) {
        Log::Warning("this can't be played: " + why);
        End(PlayEnd::Failed);
    };
    player_->failed.Add({this, failed});
    m_youtubePlayer->failed.Add({this, failed});
}

void YoutuBeController::Begin(const std::string& url) {
    Stop();
    SetVolume(1);
    isOn_ = true;
    m_youtubePlayer->Play(url);
}

void YoutuBeController::Play(const std::string& url, const Callback<>& started,
                             const Callback<PlayEnd>& ended) {
    isRound_ = false;
    endtime = -1;
    Begin(url);
    // Set only after Begin, whose Stop calls the ended_ of the film before; set earlier, the new
    // callback would hear Stopped for a film that hadn't begun.
    startcallback = started;
    ended_ = ended;
}

void YoutuBeController::Play(const std::string& url, float start, float end,
                             const Callback<PlayEnd>& ended) {
    // A negative part keeps the old value: after 0.1 to 0.5, a start of 0.25 with AsBefore as the
    // end gives 0.25 to 0.5.
    if (start >= 0)
        starttime = std::min(start, 1.f);
    if (end >= 0)
        endtime = std::min(end, 1.f);
    isRound_ = true;
    Begin(url);
    ended_ = ended;
}

void YoutuBeController::SayIfFailed(const PlayEnd& how) {
    if (how == PlayEnd::Failed)
        Toast("当前视频播放错误");
}

void YoutuBeController::OnPrepared() {
    if (isRound_)
        m_youtubePlayer->SkipToPercent(starttime);
    std::exchange(startcallback, {})();
}

void YoutuBeController::PerFrame() {
    // With 0.25 to 0.5 of 200 seconds, it jumps back to 50 once 100 is passed. An end at 1 is left
    // to the player's own ending, which End turns into a new round.
    if (isRound_ && player_->IsPlaying() && endtime > starttime &&
        player_->Time() > endtime * player_->Info().length)
        m_youtubePlayer->SkipToPercent(starttime);
}

void YoutuBeController::End(PlayEnd how) {
    if (how == PlayEnd::Over && isRound_ && endtime > 0) {
        m_youtubePlayer->SkipToPercent(starttime);
        return player_->Play();
    }
    // Cleared before ended_ is called, so that a Play from there stays marked as on.
    isOn_ = false;
    startcallback = {};
    std::exchange(ended_, {})(how); // which may play the next one
}

void YoutuBeController::Stop() {
    m_youtubePlayer->Stop();
    End(PlayEnd::Stopped);
}

void YoutuBeController::GiveBack() {
    // isOn_ doesn't tell whose film it is, so a page has to stop its own first.
    if (!isOn_)
        (*gaveBack)();
}

double YoutuBeController::Time() const { return player_->Time(); }
void YoutuBeController::SetVolume(float v) { player_->volume = std::clamp(v, 0.f, 1.f); }

Ref<engine::Texture> YoutuBeController::GetRenderTexture() {
    if (!player_->target)
        SetRenderTexture(512, 256);
    return player_->target;
}
void YoutuBeController::SetRenderTexture(int width, int height) {
    const auto& now = player_->target;
    // Another size makes a new texture, so whoever shows the old one has to ask for it again.
    if (!now || now->Width() != width || now->Height() != height)
        player_->target = Create<engine::RenderTexture>(width, height);
}
