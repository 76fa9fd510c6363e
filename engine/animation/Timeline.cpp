/*
 * Plays clips along a common time, each track on the node bound to it. Find resolves bindings and
 * clips into moved_, and runs again when Play or Bind has cleared isFound_. While it plays,
 * Advance moves the time on in the animation stage, Show poses the nodes for that time, and
 * CallEvents then fires what lies between the old and the new time. SetTime only shows a moment
 * and fires no events.
 */
#include "engine/animation/Timeline.h"

#include "engine/base/Log.h"
#include "engine/models/Model.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

namespace engine {

DESCRIBE(TimelineClip, Record, FIELDS(clip, own, at, length, from, speed, fade))
DESCRIBE(TimelineTrack, Record, FIELDS(name, clips))
DESCRIBE(Timeline, Behaviour, FIELDS(tracks, bindings, length, speed, end, playsAtOnce),
         METHODS(Play, Pause, Stop))

void Timeline::Enabled() {
    if (playsAtOnce)
        Play();
}

void Timeline::Play() {
    if (isPlaying_)
        return;
    isPlaying_ = true;
    isFound_ = false; // others may be bound now, or have changed
    // The first moment is shown right here, so Advance lets the rest of this frame pass without
    // adding its time.
    since_ = Clock::FrameCount();
    OnStage(Stage::Animation, {this, &Timeline::Advance});
    Show();
}

void Timeline::Pause() {
    if (std::exchange(isPlaying_, false))
        OffStage(Stage::Animation, {this, &Timeline::Advance});
}

void Timeline::Stop() {
    bool wasPlaying = isPlaying_ || time_ > 0;
    Pause();
    // Time and playing state are reset before the listeners hear of it, so one of them may call
    // Play() again.
    time_ = 0;
    if (wasPlaying)
        stopped();
}

void Timeline::SetTime(double seconds) {
    time_ = std::clamp(seconds, 0.0, double(Length()));
    Show();
}

// -- Tracks ------------------------------------------------------------------------------------------

void Timeline::Bind(std::string_view track, const Ref<Node>& node) {
    bindings[std::string(track)] = node;
    isFound_ = false;
}

Ref<Node> Timeline::Binding(std::string_view track) const {
    const Ref<Node>* node = bindings.Get(track);
    return node ? *node : Ref<Node>();
}

std::vector<std::string> Timeline::TrackNames() const {
    std::vector<std::string> names;
    for (const auto& track : tracks)
        names.push_back(track->name);
    return names;
}

static Shared<Clip> ClipOf(const TimelineClip& about) {
    // A clip of its own goes before a named one. A name that isn't found is logged and leaves an
    // empty clip, which is passed over later.
    if (about.own || about.clip.empty())
        return about.own;
    auto clip = FindClip(about.clip);
    if (!clip)
        Log::Error(clip.error());
    return clip.value_or(nullptr);
}

float Timeline::LengthOf(const TimelineClip& about, const Shared<Clip>& clip) {
    if (about.length > 0 || !clip)
        return about.length;
    // A clip of 4 s begun at 1 with speed 2 lasts (4 - 1) / 2 = 1.5 s. The lower bound keeps a
    // speed of 0 from dividing by zero.
    return (clip->Length() - about.from) / std::max(std::abs(about.speed), 1e-3f);
}

float Timeline::Length() {
    if (length > 0)
        return length;
    if (!isFound_)
        Find();
    float last = 0;
    for (const auto& moved : moved_)
        for (std::size_t i = 0; i < moved->clips.size(); ++i) {
            const TimelineClip& about = *moved->track->clips[i];
            last = std::max(last, about.at + LengthOf(about, moved->clips[i].clip));
        }
    return last;
}

void Timeline::Find() {
    isFound_ = true;
    moved_.clear();
    for (const auto& track : tracks) {
        auto& moved = *moved_.emplace_back(std::make_unique<Moved>());
        moved.track = track;
        moved.node = Binding(track->name);
        // One entry for each clip of the track, even an empty one, because the other methods use
        // the same index for both lists. Without a node the clip is still kept, as Length counts
        // it.
        for (const auto& about : track->clips) {
            auto clip = ClipOf(*about);
            moved.clips.push_back(moved.node ? moved.mixer.Bind(*moved.node, clip)
                                             : ClipMixer::Bound{clip, {}});
        }
    }
}

// -- Each frame --------------------------------------------------------------------------------------

// A track shows the last clip that has begun, also after its end, until the next one begins.
void Timeline::Show() {
    if (!isFound_)
        Find();
    for (const auto& moved : moved_) {
        const auto& clips = moved->track->clips;
        if (!moved->node)
            continue;
        moved->mixer.Begin();
        float left = 1;
        // From the latest clip back, each takes its share of the weight that is left. With a clip
        // at 2 and a fade of 0.3, time 2.1 gives it a third and leaves two thirds to those before;
        // once the fade is over, nothing is left and the loop ends.
        for (std::size_t i = clips.size(); i-- > 0 && left > 0;) {
            const auto& clip = moved->clips[i].clip;
            double since = time_ - clips[i]->at;
            if (since < -1e-5 || !clip) // sums of frame times fall a little short
                continue;
            since = std::max(since, 0.0);
            float share = since < clips[i]->fade ? left * float(since) / clips[i]->fade : left;
            // Cut only after the share is known; past its end a clip stays at its last moment.
            since = std::min(since, double(LengthOf(*clips[i], clip)));
            moved->mixer.Add(moved->clips[i],
                             clip->Moment(clips[i]->from + since * clips[i]->speed), share);
            left -= share;
        }
        moved->mixer.EndLayer(0, 1);
        moved->mixer.Show();
    }
}

void Timeline::CallEvents(double from, double to) {
    // An event may call Bind, Play or Stop and so have moved_ rebuilt or playing ended. So the
    // sizes are checked each time, and track and node are held as copies.
    for (std::size_t i = 0; i < moved_.size() && isPlaying_; ++i) {
        auto track = moved_[i]->track;
        Ref<Node> node = moved_[i]->node;
        for (std::size_t j = 0; j < track->clips.size() && node; ++j) {
            const TimelineClip& about = *track->clips[j];
            Shared<Clip> clip = i < moved_.size() ? moved_[i]->clips[j].clip : nullptr;
            if (!clip || clip->events.empty() || to < about.at)
                continue;
            double last = LengthOf(about, clip);
            auto moment = [&](double time) {
                // From the timeline's time to the clip's: at 2, from 1 and speed 2 turn 2.5 into 1
                // + 0.5 * 2 = 2. Once the clip is over, both ends of the span fall on the same
                // moment.
                return about.from + std::clamp(time - about.at, 0.0, last) * about.speed;
            };
            clip->CallEvents(*node, moment(from), moment(to), [&] { return isPlaying_ && !!node; });
        }
    }
}

void Timeline::Advance() {
    if (since_ == Clock::FrameCount()) // it began in this frame
        return;
    double before = time_, last = Length();
    time_ += Clock::FrameTime() * speed;
    bool isOver = time_ >= last - 1e-5;
    if (isOver && end == TimelineEnd::Loop && last > 0) {
        // The rest of the old round first, then the new one from 0: with a length of 4, going from
        // 3.9 to 4.2 calls 3.9 to 4 here and 0 to 0.2 below.
        CallEvents(before, last);
        before = 0;
        time_ = std::fmod(time_, last);
    } else if (isOver) {
        time_ = last;
    }
    Show();
    CallEvents(before, time_);
    // Asked again, since an event may have paused or stopped it already.
    if (isOver && end == TimelineEnd::Stop && isPlaying_)
        Stop();
}

} // namespace engine
