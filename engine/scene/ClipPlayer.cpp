/*
 * Plays one clip at a time by writing the values of its curves to nodes and their behaviours. Play
 * and Show both look the clip up, stop the old one, bind each curve to its target in tracks_ and
 * write a first moment. Only Play also sets clip_ and hooks Advance into the Animation stage,
 * which then moves time_ on frame by frame until Stop unhooks it.
 */
#include "engine/scene/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

namespace engine {

DESCRIBE(ClipPlayer, Behaviour, FIELDS(clips_, speed, playsAtOnce, isRealTime), METHODS(Play, Stop))

bool ClipPlayer::HasClip(std::string_view name) const {
    return std::ranges::any_of(clips_, [name](const auto& clip) { return clip->name == name; });
}

Shared<Clip> ClipPlayer::Find(std::string_view name) const {
    for (const auto& clip : clips_)
        if (name.empty() || clip->name == name)
            return clip;
    throw Error("the node " + ThisNode().Name() + " has no clip \"" + std::string(name) + "\"");
}

Ref<ClipPlayer> ClipPlayer::AddClip(const Shared<Clip>& clip) {
    auto same = std::ranges::find(clips_, clip->name, [](const auto& old) { return old->name; });
    if (same != clips_.end())
        *same = clip;
    else
        clips_.push_back(clip);
    return this;
}

void ClipPlayer::Enabled() {
    if (playsAtOnce)
        Play(atOnce);
}

void ClipPlayer::Play(const std::string& name) {
    // Looked up before Stop, so a name that isn't found throws and leaves the running clip alone.
    auto clip = Find(name);
    Stop();
    Bind(clip);
    clip_ = clip;
    time_ = 0;
    since_ = Clock::FrameCount();
    OnStage(Stage::Animation, {this, &ClipPlayer::Advance});
    ShowAt(0);
}

void ClipPlayer::Stop() {
    if (clip_)
        OffStage(Stage::Animation, {this, &ClipPlayer::Advance});
    clip_ = nullptr;
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    return clip_ && (name.empty() || clip_->name == name);
}

void ClipPlayer::Show(const std::string& name, float time) {
    auto clip = Find(name);
    Stop();
    Bind(clip);
    ShowAt(time);
}

void ClipPlayer::Advance() {
    // Without this, a clip started earlier in the same frame would move on before its first moment
    // was seen.
    if (since_ == Clock::FrameCount()) // it began in this frame
        return;
    Shared<Clip> clip = clip_;
    double length = clip->Length(), before = time_;
    time_ += (isRealTime ? Clock::RealFrameTime() : Clock::FrameTime()) * speed;
    bool isOver = clip->loop == ClipLoop::Once && time_ >= length - 1e-5;
    if (isOver)
        time_ = length;
    ShowAt(clip->Moment(time_));
    if (clip_ == clip) // what it shows may stop it, and so may its events
        clip->CallEvents(ThisNode(), before, time_, [&] { return clip_ == clip; });
    if (!isOver || clip_ != clip)
        return;
    // Stopped before the listeners hear of it, so one that calls Play from `finished` isn't cut
    // off.
    Stop();
    finished(clip->name);
}

void ClipPlayer::Bind(const Shared<Clip>& clip) {
    tracks_.clear();
    for (const auto& curve : clip->curves) {
        if (auto target = ClipTarget::Find(ThisNode().Find(curve->node), curve->field))
            tracks_.push_back({curve, *target});
        else if (!curve->field.starts_with("blendShape.")) // a face may lack some shapes
            Log::Error("the clip " + clip->name + " of the node " + ThisNode().Name() +
                       " can't change " + curve->field + " of \"" + curve->node + "\"");
    }
}

void ClipPlayer::ShowAt(float time) {
    // Play rebuilds tracks_ through Bind, so the size is read anew each round and the track is
    // copied before the write.
    for (std::size_t i = 0; i < tracks_.size(); ++i) { // what is shown may start another clip
        Track track = tracks_[i];
        track.target.Write(track.curve->keys.At(time));
    }
}

} // namespace engine
