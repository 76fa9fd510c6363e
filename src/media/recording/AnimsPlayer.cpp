/*
 * Poses an avatar by hand from the frames of a Line, instead of letting its Animator run. Prepare
 * fetches the clips and builds the line; once that is done, FixedStep moves curProgress on and
 * SetProgress puts the matching frame on two animator layers. A recording stores no poses, only
 * the line and where on it the stretch began and ended. When recordData is set, curProgress counts
 * from 0 to 1 within that stretch rather than within the whole line.
 */
#include "media/recording/AnimsPlayer.h"

#include "avatar/record/ElementModule.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Clock.h"
#include "engine/sound/SoundSource.h"
#include "player/actions/AniController.h"

#include <cmath>

namespace AnimationsPlayer {

DESCRIBE(AnimsPlayer, Behaviour)

// -- Its life ----------------------------------------------------------------------------------------------------------

void AnimsPlayer::Created() {
    animator = ThisNode().Get<engine::Animator>();
    // Kept before Enabled puts the other graph in, so that Disabled can give it back.
    oldController = animator->Graph();
    recorderController = *engine::FindAsset<engine::AnimatorGraph>("anims_player");
    audioSource = ThisNode().GetOrAdd<engine::SoundSource>();
}
void AnimsPlayer::Enabled() { animator->SetGraph(recorderController); }
void AnimsPlayer::Disabled() {
    if (!animator)
        return;
    animator->speed = 1;
    animator->SetGraph(oldController);
}

// -- Getting ready -----------------------------------------------------------------------------------------------------

void AnimsPlayer::Prepare(const Shared<LineData>& data, const Callback<>& callback, bool autoPlay) {
    Stop();
    // Until the new line is built this holds back Play, StartRecord and FixedStep.
    isPrepare = false;
    taken_ = nullptr; // it belongs to the line before
    wanted_.Next();
    auto ready = [=, this] {
        line = Line(data, clipDict);
        // Set before the callback, which may itself call Play or StartRecord; both do nothing on
        // an unprepared line.
        isPrepare = true;
        callback();
        if (autoPlay)
            Play(true);
    };
    LoadClips(data, wanted_.IfWanted(ready));
}

void AnimsPlayer::PreparePlayback(const Shared<RecordData>& record, const Callback<>& callback,
                                  bool autoPlay) {
    if (!record)
        return;
    // Prepare doesn't clear this: a line prepared later also plays only this stretch until
    // StopPlayback is called.
    recordData = record;
    Prepare(record->line, callback, autoPlay);
}

void AnimsPlayer::LoadClips(const Shared<LineData>& wanted, const Callback<>& callback) {
    if (!wanted || wanted->anims.empty())
        return callback();
    // Shared by all the callbacks below. It starts at the full number, so clips that come at once
    // can't finish the count early. A clip that is missing never counts down, and so the callback
    // never runs.
    auto left = std::make_shared<std::size_t>(wanted->anims.size());
    for (const auto& anim : wanted->anims) {
        auto came = [=, this, name = std::string(anim->name)](const Shared<engine::Clip>& clip) {
            if (!clip)
                return Log::Warning("an avatar can't do this: " + name);
            clipDict.emplace(name, clip);
            if (--*left == 0)
                callback();
        };
        AniController::GetInstance()->GetAinRes(anim->name, {this, came});
    }
}

// -- Playing -----------------------------------------------------------------------------------------------------------

void AnimsPlayer::Play(bool loops) {
    if (!isPrepare)
        return;
    isLoop = loops;
    isPlaying = true;
}
void AnimsPlayer::Reset() {
    Pause();
    SetProgress(0);
}
// The order matters: Reset goes through SetProgress, which may set the animator's speed to 0, and
// SetToIdle sets it back to 1.
void AnimsPlayer::Stop() {
    Reset();
    SetToIdle();
}
void AnimsPlayer::SetToIdle() {
    animator->speed = 1;
    for (int layer : {1, 2})
        animator->Play("still", layer);
}

float AnimsPlayer::Stretch() const {
    return recordData ? recordData->endProgress - recordData->startProgress : 1;
}

void AnimsPlayer::SetProgress(float progress) {
    // A plain remainder by 1 would turn place 1 into 0 and jump to the start. A stretch from 0.8
    // to 1.3 at progress 0.6 reaches 1.1, which becomes about 0.1.
    constexpr float Round = 1.0001f; // 1 itself belongs to this round
    if (line.TotalFrameCount() == 0)
        return;
    // The animator must not run on by itself between two calls, as the time in each clip comes
    // from the frame.
    animator->speed = 0;
    curProgress = progress;
    if (recordData)
        progress = std::fmod(recordData->startProgress + Stretch() * progress, Round);
    const Frame* frame = line.GetFrame(progress);
    if (!frame)
        return;
    onProgressChange(progress, *frame);
    // The second clip lies over the first, which therefore counts in full.
    PlayOn(1, frame->clip1, frame->time1, 1);
    // Weight 0 when there is no second clip, or the one from the last fade would still show:
    // PlayOn sets the weight even without a clip.
    PlayOn(2, frame->clip2, frame->time2, frame->clip2 ? frame->weight2 : 0);
}

void AnimsPlayer::PlayOn(int layer, const Shared<engine::Clip>& clip, float time, float weight) {
    const std::string place = "reserved" + ToText(layer);
    animator->SetLayerWeight(layer, std::clamp(weight, 0.f, 1.f));
    if (!clip)
        return;
    if (animator->GetClip(place) != clip)
        animator->SetClip(place, clip);
    animator->Play(place, layer, std::clamp(time, 0.f, 1.f));
}

void AnimsPlayer::FixedStep() {
    if (!isPrepare || !isPlaying || line.totalTime <= 0)
        return;
    // The exact comparison holds because the clamp below yields 1 itself. The step after that
    // starts the next round, or goes back to the start and then tells onPlayEnd.
    if (curProgress == 1) {
        if (!isLoop) {
            Reset();
            return onPlayEnd();
        }
        curProgress = 0;
    }
    SetProgress(curProgress);
    // The part of the stretch that one step covers. Half of a 4 second line lasts 2 seconds, so a
    // step of 0.02 seconds moves it by 0.01. The lower bound keeps an empty stretch from dividing
    // by zero.
    const float time = engine::Clock::FixedStep,
                step = time / (line.totalTime * std::max(Stretch(), 0.0001f));
    curProgress = std::clamp(curProgress + step, 0.f, 1.f);
    if (taken_) {
        // Not clamped or wrapped, unlike curProgress. A recording that starts at 0.9 and runs for
        // 0.3 of the line ends at 1.2, so its length is still end minus start.
        recordProgress += step;
        recordTime += time;
    }
}

void AnimsPlayer::PlayAudio(const Ref<engine::SoundClip>& clip) {
    audioSource->loops = true;
    audioSource->SetClip(clip);
    audioSource->Play();
}

// -- Recording ---------------------------------------------------------------------------------------------------------

void AnimsPlayer::StartRecord() {
    if (!isPrepare)
        return;
    taken_ = Create<RecordData>();
    taken_->line = line.data;
    taken_->startProgress = recordProgress = curProgress;
    recordTime = 0;
}

Shared<RecordData> AnimsPlayer::StopRecord() {
    if (!taken_)
        return nullptr;
    taken_->endProgress = recordProgress;
    // The look is taken when the recording ends, not when it starts.
    taken_->mouldData = VantaClient::ElementModule::Instance()->CustomData;
    return std::exchange(taken_, nullptr);
}

} // namespace AnimationsPlayer
