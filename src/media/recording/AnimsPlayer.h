// AnimsPlayer: has an avatar make the moves of a line, and records stretches of it. While it is on, the avatar does nothing
// else.
//
//   auto player = avatar->Add<AnimationsPlayer::AnimsPlayer>(); // beside its Animator
//   player->Prepare(line, {this, &Show::OnReady}, true);
#pragma once

#include "core/util/Latest.h"
#include "media/recording/AnimsLine.h"

namespace engine {
class Animator;
class AnimatorGraph;
class SoundClip;
class SoundSource;
} // namespace engine

namespace AnimationsPlayer {

class AnimsPlayer final : public Behaviour {
    DESCRIBED(AnimsPlayer)

    // Ready once all clips are there: nobody is called if one can't be had, or another line is wanted by then.
    void Prepare(const Shared<LineData>& data, const Callback<>& callback = {},
                 bool autoPlay = false);
    void PreparePlayback(const Shared<RecordData>& record, const Callback<>& callback = {},
                         bool autoPlay = false);
    void StopPlayback() { recordData = nullptr; } // all of the line again

    void Play(bool loops);
    void Pause() { isPlaying = false; }
    void Reset(); // to the start
    void Stop();
    void SetToIdle();
    void SetProgress(float progress);
    bool IsPlaying() const { return isPlaying; }

    void StartRecord();
    Shared<RecordData> StopRecord(); // none before a line is ready
    bool IsRecording() const { return bool(taken_); }
    float RecordTime() const { return recordTime; } // seconds

    void PlayAudio(const Ref<engine::SoundClip>& clip); // again and again

    Callback<float, Frame> onProgressChange;
    Callback<> onPlayEnd; // not while it loops

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void FixedStep() override;

private:
    void LoadClips(const Shared<LineData>& wanted, const Callback<>& callback);
    void PlayOn(int layer, const Shared<engine::Clip>& clip, float time, float weight);
    float Stretch() const; // of the line that plays

    Ref<engine::Animator> animator;
    Ref<engine::SoundSource> audioSource;
    Ref<engine::AnimatorGraph> oldController, recorderController;
    Clips clipDict;
    Line line;
    Latest wanted_{this};
    bool isPrepare = false, isPlaying = false, isLoop = true;
    float curProgress = 0;
    Shared<RecordData> recordData; // that is played back; none: the whole line
    Shared<RecordData> taken_;     // that is being recorded
    float recordProgress = 0, recordTime = 0;
};

} // namespace AnimationsPlayer
