#include "engine/scene/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Rectangle.h"

namespace engine {

DESCRIBE(ClipPlayer, Behaviour, FIELDS(clips_, speed, playsAtOnce, isRealTime), METHODS(Play, Stop))

Shared<Clip> ClipPlayer::Find(std::string_view name) const {
    for (const auto& clip : clips_)
        if (name.empty() || clip->name == name)
            return clip;
    throw Error("the node " + ThisNode().Name() + " has no clip \"" + std::string(name) + "\"");
}

Ref<ClipPlayer> ClipPlayer::AddClip(const Shared<Clip>& clip) {
    clips_.push_back(clip);
    return this;
}

void ClipPlayer::Enabled() {
    if (playsAtOnce)
        Play();
}

void ClipPlayer::Play(const std::string& name) {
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
    if (since_ == Clock::FrameCount()) // it began in this frame
        return;
    Shared<Clip> clip = clip_;
    double length = clip->Length(), before = time_;
    time_ += (isRealTime ? Clock::RealFrameTime() : Clock::FrameTime()) * speed;
    bool isOver = clip->loop == ClipLoop::Once && time_ >= length - 1e-5;
    if (isOver)
        time_ = length;
    double shown = time_;
    if (clip->loop != ClipLoop::Once && length > 0) {
        shown = std::fmod(time_, length);
        if (clip->loop == ClipLoop::BackAndForth && long(time_ / length) % 2)
            shown = length - shown;
    }
    ShowAt(float(shown));
    if (clip_ == clip) // what it shows may stop it, and so may its events
        Call(before, time_);
    if (!isOver || clip_ != clip)
        return;
    Stop();
    finished(clip->name);
}

// The events after `from` up to `to`, those at the very start too. Each round has them again.
void ClipPlayer::Call(double from, double to) {
    constexpr double slack = 1e-5; // sums of frame times fall a little short
    from = from == 0 ? -slack : from + slack;
    to += slack;
    Shared<Clip> clip = clip_;
    double length = clip->Length();
    for (const auto& event : clip->events) {
        double at = event->at;
        if (clip->loop != ClipLoop::Once && length > 0)
            at += std::max(0.0, std::ceil((from - at) / length)) * length;
        if (at <= from || at > to || clip_ != clip)
            continue;
        if (!ThisNode().Send(event->call, event->argument))
            Log::Error(Format("the clip {0} calls {1}, which nothing on the node {2} has",
                              clip->name, event->call, ThisNode().Name()));
    }
}

// -- What the curves change --------------------------------------------------------------------------

void ClipPlayer::Bind(const Shared<Clip>& clip) {
    tracks_.clear();
    for (const auto& curve : clip->curves) {
        if (auto track = TrackOf(curve, ThisNode().Find(curve->node)))
            tracks_.push_back(*track);
        else
            Log::Error("the clip " + clip->name + " of the node " + ThisNode().Name() +
                       " can't change " + curve->field + " of \"" + curve->node + "\"");
    }
}

std::optional<ClipPlayer::Track> ClipPlayer::TrackOf(const Shared<ClipCurve>& curve,
                                                     const Ref<Node>& node) {
    if (!node)
        return std::nullopt;
    std::string_view field = curve->field;
    constexpr std::string_view ofNode[] = {"position", "angles",           "scale",
                                           "active",   "anchoredPosition", "size"};
    for (int i = 0; i < int(std::size(ofNode)); ++i)
        if (field == ofNode[i])
            return Track{curve, node, {}, nullptr, Target(i)};

    const ValueType* const ofBehaviour[] = {&ValueTypeOf<float>(),   &ValueTypeOf<bool>(),
                                            &ValueTypeOf<int>(),     &ValueTypeOf<Vector2>(),
                                            &ValueTypeOf<Vector3>(), &ValueTypeOf<Colour>()};
    std::size_t dot = field.rfind('.');
    std::string_view owner = dot == std::string_view::npos ? "" : field.substr(0, dot);
    for (Behaviour* behaviour : node->Behaviours()) {
        const Type& type = behaviour->GetType();
        if (!owner.empty() && type.Name() != owner && type.ShortName() != owner)
            continue;
        auto [value, place] = FindField(*behaviour, field.substr(dot + 1));
        for (int i = 0; value && i < int(std::size(ofBehaviour)); ++i)
            if (value == ofBehaviour[i])
                return Track{curve, node, behaviour, place, Target(int(Target::Float) + i)};
    }
    return std::nullopt;
}

void ClipPlayer::ShowAt(float time) {
    for (std::size_t i = 0; i < tracks_.size(); ++i) { // what is shown may start another clip
        Track track = tracks_[i];
        ClipValue value = track.curve->At(time);
        if (value.count && track.node && (track.behaviour || track.target < Target::Float))
            Write(track, value);
    }
}

void ClipPlayer::Write(const Track& track, const ClipValue& value) {
    Node& node = *track.node;
    const float* n = value.numbers;
    bool isOne = value.count == 1;
    Vector3 vector = isOne ? Vector3{n[0], n[0], n[0]} : Vector3{n[0], n[1], n[2]};
    switch (track.target) {
    case Target::Position: return node.SetLocalPosition(vector);
    case Target::Angles: return node.SetLocalAngles(isOne ? Vector3{0, 0, n[0]} : vector);
    case Target::Scale: return node.SetLocalScale(vector);
    case Target::Active: return node.SetActive(n[0] > 0.5f);
    case Target::AnchoredPosition:
        return node.Rectangle().SetAnchoredPosition(engine::Vector2(vector));
    case Target::Size: return node.Rectangle().SetSize(engine::Vector2(vector));
    case Target::Float: *static_cast<float*>(track.field) = n[0]; break;
    case Target::Bool: *static_cast<bool*>(track.field) = n[0] > 0.5f; break;
    case Target::Int: *static_cast<int*>(track.field) = int(std::lround(n[0])); break;
    case Target::Vector2:
        *static_cast<engine::Vector2*>(track.field) = engine::Vector2(vector);
        break;
    case Target::Vector3: *static_cast<engine::Vector3*>(track.field) = vector; break;
    case Target::Colour:
        *static_cast<engine::Colour*>(track.field) =
            isOne ? engine::Colour{n[0], n[0], n[0], 1} : engine::Colour{n[0], n[1], n[2], n[3]};
        break;
    }
    track.behaviour->FieldsChanged();
}

} // namespace engine
