/*
 * Plays the states of a graph on a figure. Each layer keeps a list of states, the newest last and
 * those it still fades over before it; Start appends to that list and Mix trims it. In each frame
 * Advance takes every layer through Step, Change and Mix, shows the result, and calls the clips'
 * events at the end, when their handlers can no longer disturb the mixing. Solve runs apart from
 * this, under its own place in the solving order. Prepare fits layers_, parameters_ and clips_ to
 * graph_, and has to run before they are indexed with the graph's numbers.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Kinematics.h"
#include "engine/base/Log.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"

namespace engine {

DESCRIBE(Animator, Behaviour, FIELDS(graph_, bones_, speed))

void Animator::Enabled() {
    OnStage(Stage::Animation, {this, &Animator::Advance});
    OnSolve(SolveOrder::Looking, {this, &Animator::Solve});
}

// Takes back exactly what Enabled registered. The layers are left alone, so after enabling again
// the states go on from where they stood.
void Animator::Disabled() {
    OffStage(Stage::Animation, {this, &Animator::Advance});
    OffSolve(SolveOrder::Looking, {this, &Animator::Solve});
}

void Animator::SetGraph(const Ref<AnimatorGraph>& graph) {
    graph_ = graph;
    // Forgetting the prepared graph makes Prepare start over even if the same graph is set again.
    prepared_ = nullptr;
    Prepare();
}

// prepared_ remembers which graph the layers, parameters and clips were made for. As graph_ is a
// described field, it can change without SetGraph; the next call here notices that. Preparing
// drops the clips and parameters set before, which is why the setters call it first.
void Animator::Prepare() {
    if (prepared_ == graph_)
        return;
    prepared_ = graph_;
    layers_.clear();
    if (!graph_)
        return;
    parameters_ = graph_->Defaults();
    clips_.assign(graph_->SlotCount(), nullptr);
    std::vector<std::vector<std::string>> masks;
    for (const auto& layer : graph_->Layers()) {
        layers_.push_back({layer.weight, {}});
        masks.push_back(layer.bones);
    }
    mixer_.SetMasks(ThisNode(), std::move(masks));
    // Each layer begins with the first state its graph lists. The graph refuses a layer without
    // states, so from here on no layer's list is empty and back() is allowed on it.
    for (int layer = 0; layer < LayerCount(); ++layer)
        Start(layer, 0, 0, Measure::Seconds, {});
}

// -- States ------------------------------------------------------------------------------------------

void Animator::Play(std::string_view state, int layer, std::optional<float> from) {
    Start(layer, state, 0, Measure::Seconds, from);
}

void Animator::CrossFade(std::string_view state, float share, int layer,
                         std::optional<float> from) {
    Start(layer, state, share, Measure::Lengths, from);
}

void Animator::CrossFadeFor(float seconds, std::string_view state, int layer,
                            std::optional<float> from) {
    Start(layer, state, seconds, Measure::Seconds, from);
}

bool Animator::HasState(std::string_view state, int layer) const {
    return layer >= 0 && layer < LayerCount() && graph_->Layers()[layer].Find(state) >= 0;
}

void Animator::Start(int layer, std::string_view state, float fade, Measure measure,
                     std::optional<float> from) {
    Prepare();
    if (HasState(state, layer))
        Start(layer, graph_->Layers()[layer].Find(state), fade, measure, from);
    else if (graph_)
        Log::Warning(
            Format("the animator {0} has no state {1} in layer {2}", graph_->Name(), state, layer));
}

// Expects a prepared graph and valid numbers; the overload that takes a name sees to both.
void Animator::Start(int layer, int state, float fade, Measure measure, std::optional<float> from) {
    const auto& about = graph_->Layers()[layer].states[state];
    Playing next;
    next.state = state;
    next.number = ++started_;
    // Time counts in lengths, so a state that runs backwards starts at 1, its end. Two negative
    // speeds cancel out and it starts at 0.
    next.time = next.before = from.value_or(speed * about.speed < 0 ? 1.0f : 0.0f);
    TakeClips(layer, next);
    // A share becomes seconds here: 0.2 of a state that lasts 1.5 seconds is a fade of 0.3
    // seconds. The clips must have been taken before, or the length would be the stand-by value 1.
    next.fade = fade * (measure == Measure::Lengths ? LengthOf(next) : 1);
    auto& playing = layers_[layer].playing;
    constexpr std::size_t most = 6; // a caller may fade anew in every frame
    // Without a fade the older states can go at once, but only if the new one has a clip.
    // Otherwise they stay, so that Mix still has something to show. A full list loses its oldest
    // state.
    if (next.fade <= 0 && next.Loudest())
        playing.clear();
    else if (playing.size() == most)
        playing.erase(playing.begin());
    playing.push_back(std::move(next));
}

const Animator::Playing::Voice* Animator::Playing::Loudest() const {
    const Voice* loudest = nullptr;
    for (const Voice& voice : voices)
        if (voice.bound.clip && (!loudest || voice.share > loudest->share))
            loudest = &voice;
    return loudest;
}

// The mean of the clip lengths by share: a quarter of a 2 second clip and three quarters of a 1
// second clip make 1.25. Without any length it is 1, since Step divides by it.
float Animator::LengthOf(const Playing& playing) {
    float length = 0, shares = 0;
    for (const auto& voice : playing.voices)
        if (voice.bound.clip) {
            length += voice.share * voice.bound.clip->Length();
            shares += voice.share;
        }
    return length > 0 ? length / shares : 1;
}

// What the state shows now, and how much of each.
void Animator::TakeClips(int layer, Playing& playing) {
    const auto& state = graph_->Layers()[layer].states[playing.state];
    // The voices are filled in on the first call. A state without a clip name has slot -1 and gets
    // none, which Mix takes for an intended pause and not for a missing clip.
    if (playing.voices.empty())
        for (const auto& choice : state.choices)
            if (choice.slot >= 0)
                playing.voices.push_back({choice.slot, {}, 1});
    // Binding is renewed only where the clip differs from the bound one. This is how a clip from
    // SetClip reaches a state that is already playing.
    for (auto& voice : playing.voices)
        if (auto clip = ClipIn(voice.slot); clip != voice.bound.clip)
            voice.bound = mixer_.Bind(ThisNode(), clip);
    if (playing.voices.size() < 2)
        return;
    std::vector<float> shares;
    AnimatorGraph::Weigh(state, parameters_, shares);
    for (std::size_t i = 0; i < shares.size(); ++i)
        playing.voices[i].share = shares[i];
}

Animator::Moment Animator::Now(int layer) const {
    if (layer < 0 || layer >= int(layers_.size()) || !graph_ || layers_[layer].playing.empty())
        return {};
    const Playing& playing = layers_[layer].playing.back();
    Moment now{graph_->Layers()[layer].states[playing.state].name,
               {},
               float(playing.time),
               LengthOf(playing)};
    if (const auto* voice = playing.Loudest()) {
        now.clip = voice->bound.clip;
        now.loops = now.clip->loop != ClipLoop::Once;
    }
    now.isFading = playing.faded < playing.fade;
    return now;
}

float Animator::LayerWeight(int layer) const {
    return layer >= 0 && layer < int(layers_.size()) ? layers_[layer].weight : 0;
}

void Animator::SetLayerWeight(int layer, float weight) {
    Prepare();
    if (layer >= 0 && layer < int(layers_.size()))
        layers_[layer].weight = std::clamp(weight, 0.0f, 1.0f);
}

// -- Clips and parameters ----------------------------------------------------------------------------

Shared<Clip> Animator::ClipIn(int slot) const {
    return clips_[slot] ? clips_[slot] : graph_->ClipOf(slot);
}

// Before Prepare has run, clips_ can be shorter than the graph's list of slots; then the graph's
// own clip is the answer.
Shared<Clip> Animator::GetClip(std::string_view slot) const {
    int index = graph_ ? graph_->FindSlot(slot) : -1;
    if (index < 0)
        return nullptr;
    return index < int(clips_.size()) ? ClipIn(index) : graph_->ClipOf(index);
}

void Animator::SetClip(std::string_view slot, const Shared<Clip>& clip) {
    Prepare();
    if (int index = graph_ ? graph_->FindSlot(slot) : -1; index >= 0)
        clips_[index] = clip;
    else if (graph_)
        Log::Warning(Format("the animator {0} has no clip {1}", graph_->Name(), slot));
}

void Animator::ResetClips() { std::ranges::fill(clips_, nullptr); }

// The animator's own clips come first. After that only the slot of the same name is tried, and its
// clip counts only if it bears that name too.
Shared<Clip> Animator::FindClip(std::string_view name) const {
    for (const Shared<Clip>& own : clips_)
        if (own && own->name == name)
            return own;
    Shared<Clip> usual = GetClip(name);
    return usual && usual->name == name ? usual : nullptr;
}

std::vector<Shared<Clip>> Animator::Clips() const {
    std::vector<Shared<Clip>> all;
    for (int slot = 0; graph_ && slot < graph_->SlotCount(); ++slot)
        if (auto clip = GetClip(graph_->SlotName(slot)))
            all.push_back(clip);
    return all;
}

float Animator::GetFloat(std::string_view name) const {
    int index = graph_ ? graph_->FindParameter(name) : -1;
    // A const method can't prepare, so until that has happened the graph's defaults answer.
    return index < 0 ? 0 : prepared_ == graph_ ? parameters_[index] : graph_->Defaults()[index];
}

void Animator::SetFloat(std::string_view name, float value) {
    // Preparing after the value was stored would overwrite it with the default.
    Prepare();
    if (int index = graph_ ? graph_->FindParameter(name) : -1; index >= 0)
        parameters_[index] = value;
}

// -- Each frame --------------------------------------------------------------------------------------

void Animator::Advance() {
    Prepare();
    if (!graph_)
        return;
    // A clip that ends calls its last events, even if the next state begins in the same frame.
    struct Last {
        Shared<Clip> clip;
        double from, to;
    };
    std::vector<Last> ended;
    mixer_.Begin();
    for (int layer = 0; layer < int(layers_.size()); ++layer) {
        Step(layer, Clock::FrameTime());
        const Playing& now = layers_[layer].playing.back();
        // True just in the frame that crosses the end for the first time, say from 0.97 to 1.02.
        // With a clip of 2 seconds the events between 1.94 and 2.04 are then due.
        bool ends = now.before < 1 && now.time >= 1 && layers_[layer].weight > 0;
        const auto* voice = ends ? now.Loudest() : nullptr;
        Last last;
        if (voice)
            last = {voice->bound.clip, now.before * voice->bound.clip->Length(),
                    now.time * voice->bound.clip->Length()};
        unsigned number = now.number;
        Change(layer);
        // A new number means that Change has started another state, and CallEvents below will look
        // at that one only. If the state stayed, CallEvents handles its events, so they must not
        // be noted here as well.
        if (last.clip && layers_[layer].playing.back().number != number)
            ended.push_back(last);
        Mix(layer);
    }
    mixer_.Show();
    for (const auto& [clip, from, to] : ended)
        clip->CallEvents(ThisNode(), from, to, [] { return true; });
    // The size is read anew in each round because a handler may exchange the graph and with it the
    // layers.
    for (int layer = 0; layer < int(layers_.size()); ++layer)
        CallEvents(layer);
}

void Animator::Step(int layer, float seconds) {
    for (Playing& playing : layers_[layer].playing) {
        playing.before = playing.time;
        if (std::exchange(playing.isNew, false))
            continue; // its beginning has yet to be shown
        float pace = speed * graph_->Layers()[layer].states[playing.state].speed;
        // Turns seconds into lengths: 0.1 seconds at double pace in a clip of 0.5 seconds move it
        // by 0.4. Fading counts in plain seconds, whatever the pace.
        playing.time += seconds * pace / LengthOf(playing);
        playing.faded += seconds;
    }
}

// Takes the first change in the graph's order whose conditions all hold, at most one for each
// layer and frame. A change without tests needs only its time.
void Animator::Change(int layer) {
    const Playing& now = layers_[layer].playing.back();
    auto isTrue = [&](const AnimatorGraph::Test& test) {
        float value = parameters_[test.parameter];
        switch (test.relation) {
        case '<': return value < test.value;
        case '>': return value > test.value;
        case '=': return value == test.value;
        default: return value != test.value;
        }
    };
    for (const auto& change : graph_->Layers()[layer].changes) {
        // A change from any state has -1 here. It is passed over while its target is playing, or
        // it would start that state anew in every frame.
        bool isFrom = change.from < 0 ? change.to != now.state : change.from == now.state;
        if (!isFrom || (change.after >= 0 && now.time < change.after) ||
            !std::ranges::all_of(change.tests, isTrue))
            continue;
        Start(layer, change.to, change.fade, Measure::Seconds, {});
        // Mix shows the beginning still in this frame, so the next Step may move on at once. A
        // state started from outside waits one Step for that.
        layers_[layer].playing.back().isNew = false;
        // Start has changed the list that `now` refers into, so `now` must not be used any more.
        return;
    }
}

void Animator::Mix(int layer) {
    auto& playing = layers_[layer].playing;
    Playing& newest = playing.back();
    TakeClips(layer, newest);
    // Only now, since whoever starts a state may give it its clip afterwards.
    if (!newest.voices.empty() && !newest.Loudest() && !std::exchange(newest.isMissed, true))
        Log::Warning(Format("the state {0} of the animator {1} has no clip",
                            graph_->Layers()[layer].states[newest.state].name, graph_->Name()));
    float left = 1; // for those that fade out
    // Goes from the newest state to the oldest, each taking its part of what is left. If the
    // newest is a quarter faded in and the one before it half, they get 0.25 and 0.375, and a
    // third that is fully in gets the remaining 0.375.
    for (std::size_t i = playing.size(); i-- > 0;) {
        const Playing& one = playing[i];
        // A state whose clip is missing leaves the one before it on show.
        if (!one.voices.empty() && !one.Loudest())
            continue;
        float share = one.faded < one.fade ? left * one.faded / one.fade : left;
        for (const auto& voice : one.voices)
            if (voice.bound.clip)
                mixer_.Add(voice.bound,
                           voice.bound.clip->Moment(one.time * voice.bound.clip->Length()),
                           share * voice.share);
        left -= share;
        // Nothing older can be seen any more. The state at i stays, so the newest is never
        // removed.
        if (left < 1e-4f) {
            playing.erase(playing.begin(), playing.begin() + i);
            break;
        }
    }
    mixer_.EndLayer(layer, layers_[layer].weight);
}

// Only the newest state calls its events: one that was broken off must not announce its end.
void Animator::CallEvents(int layer) {
    const Playing& playing = layers_[layer].playing.back();
    const auto* voice = playing.Loudest();
    if (!voice || voice->bound.clip->events.empty() || layers_[layer].weight <= 0)
        return;
    // Held here because a handler may start another state or set another clip, which can release
    // the bound one while its events are still being called.
    Shared<Clip> clip = voice->bound.clip;
    double length = clip->Length(), from = playing.before * length, to = playing.time * length;
    unsigned number = playing.number;
    // Asked between events: once a handler has started another state, the rest are dropped.
    // started_ is never reset, so the number differs even after a change of graph.
    clip->CallEvents(ThisNode(), from, to, [&] {
        return layer < int(layers_.size()) && layers_[layer].playing.back().number == number;
    });
}

void Animator::Solve() {
    for (int layer = 0; graph_ && layer < LayerCount(); ++layer)
        if (graph_->Layers()[layer].kinematics)
            solving(layer);
}

// -- The figure --------------------------------------------------------------------------------------

void Animator::SetBones(const Ref<Skeleton>& bones) {
    bones_ = bones;
    figure_.reset();
}

// Built at the first use and kept until SetBones drops it, so a reference to it must not be held
// beyond that call.
const Figure& Animator::GetFigure() {
    if (!figure_)
        figure_.emplace(ThisNode(), bones_);
    return *figure_;
}

void Animator::LookAt(Vector3 target, const Figure::Look& look) {
    GetFigure().LookAt(target, ThisNode().Forward(), ThisNode().Up(), look);
}

} // namespace engine
