#include "components/music/MusicLoopControl.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/download/Downloader.h"
#include "engine/scene/Resting.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"

DESCRIBE(MusicLoopControl, Behaviour)

void MusicLoopControl::Created() { source_ = ThisNode().Add<engine::SoundSource>(); }

void MusicLoopControl::AddClip(int loopType, const std::vector<Song>& songs) {
    ClearAll();
    state_ = State::Loads;
    // Rests while the thing is hidden, as a floor of a home is while another one is decorated.
    plays_ = StartRoutine(engine::Resting(AudioPlayFinished(loopType, songs)));
}
void MusicLoopControl::ClearAll() {
    StopRoutine(plays_);
    source_->Stop();
}

void MusicLoopControl::SetMuted(bool muted) { source_->isMuted = muted; }
void MusicLoopControl::SetShare(float share) {
    share_ = share;
    source_->volume = volume_ * share_;
}

// Each song is asked for when its turn comes, and left out if it can't be had. After a round without any, endless music
// tries again, less and less often: the link may have been bad.
Routine MusicLoopControl::AudioPlayFinished(int loopType, std::vector<Song> songs) {
    const bool isRound = loopType >= ForEver && !songs.empty();
    int silentRounds = 0;
    do {
        bool hasPlayed = false;
        for (const Song& song : songs) {
            auto came =
                // Shared, as the routine may end before the answer.
                std::make_shared<std::optional<bool>>();
            DownLoadController::GetInstance()->AlAudioDown(
                song.file, Callback<bool>([came](bool isThere) { *came = isThere; }), true,
                DownType::Music);
            co_await engine::Until([came] { return came->has_value(); });
            auto clip = **came ? ResourceManager::GetInstance()->GetAudioClip(song.file) : nullptr;
            if (!clip) {
                Log::Warning("a song of the room doesn't come: " + song.file);
                continue;
            }
            state_ = State::Heard;
            co_await engine::Seconds(std::max(song.delay, 0.f));
            source_->SetClip(clip);
            source_->space = song.blend;
            source_->nearest = song.near;
            source_->farthest = song.far;
            source_->rolloff = engine::Rolloff::Linear;
            source_->spread = 360;
            volume_ = song.volume;
            source_->volume = volume_ * share_;
            source_->Play();
            hasPlayed |= source_->IsPlaying();
            co_await engine::Until([this] { return !source_->IsPlaying(); });
        }
        if (hasPlayed) {
            silentRounds = 0;
            continue;
        }
        const auto pause = isRound ? DownloadKind::PauseAfter(silentRounds++) : std::nullopt;
        if (!pause)
            break;
        state_ = State::Waits;
        co_await engine::Seconds(*pause);
        state_ = State::Loads;
    } while (isRound);
}
