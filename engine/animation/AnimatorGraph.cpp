/*
 * Turns a YAML description of an animator into the numbered tables that Animator plays from.
 * ReadSheet parses the file and merges it onto the one it is like; Make then builds the graph
 * through Read, ReadLayer and ReadTest, which replace names by indices and return a text at the
 * first mistake, empty if there is none. Parameters and slots get their numbers when they are
 * first mentioned. Clips are left out until ClipOf is asked for them, and Weigh divides a mixed
 * state among its clips.
 */
#include "engine/animation/AnimatorGraph.h"

#include "engine/base/Log.h"
#include "engine/data/Yaml.h"
#include "engine/models/Model.h"

#include <algorithm>

namespace engine {

DESCRIBE(GraphMix, Record, FIELDS(clip, at))
DESCRIBE(GraphState, Record, FIELDS(name, clip, speed, by, mix))
DESCRIBE(GraphChange, Record, FIELDS(from, to, when, after, fade))
DESCRIBE(GraphLayer, Record, FIELDS(name, weight, bones, kinematics, states, changes))
DESCRIBE(GraphSheet, Record, FIELDS(like, clips, parameters, layers))
DESCRIBE(AnimatorGraph, Object)

static void AddTo(GraphSheet& base, const GraphSheet& more) {
    if (!more.clips.empty())
        base.clips = more.clips;
    for (const auto& [name, value] : more.parameters)
        base.parameters[name] = value;
    for (const auto& layer : more.layers) {
        auto known = std::ranges::find(base.layers, layer->name, &GraphLayer::name);
        if (known == base.layers.end()) {
            base.layers.push_back(layer);
            continue;
        }
        for (const auto& state : layer->states)
            (*known)->states.push_back(state);
        for (const auto& change : layer->changes)
            (*known)->changes.push_back(change);
    }
}

// Reads the most distant ancestor first and lays each nearer sheet over it on the way back. The
// depth ends a circle of animators that are like each other.
static Result<Shared<GraphSheet>> ReadSheet(const std::string& name, const ContentFile& file,
                                            int depth = 0) {
    auto text = file.Read();
    auto yaml = text ? Yaml::Parse(*text, name + ".yaml") : Failure(text.error());
    if (!yaml)
        return Failure(yaml.error());
    auto sheet = FromJson<GraphSheet>(yaml->ToJson());
    if (!sheet)
        return Failure("it is no map");
    if (sheet->like.empty())
        return sheet;
    constexpr int Deepest = 8; // a chain this long has a graph that is like itself
    auto other = Content::Find("animators/" + sheet->like + ".yaml");
    if (!other || depth == Deepest)
        return Failure("there is no animator \"" + sheet->like + "\" for it to be like");
    auto base = ReadSheet(sheet->like, *other, depth + 1);
    if (base)
        AddTo(**base, *sheet);
    return base;
}

Result<Ref<Object>> AnimatorGraph::Load(const std::string& name, const ContentFile& file) {
    auto sheet = ReadSheet(name, file);
    if (!sheet)
        return Failure(sheet.error());
    auto graph = Make(name, **sheet);
    if (!graph)
        return Failure(graph.error());
    return *graph;
}

Result<Ref<AnimatorGraph>> AnimatorGraph::Make(std::string name, const GraphSheet& sheet) {
    auto graph = Create<AnimatorGraph>();
    graph->name_ = std::move(name);
    if (std::string mistake = graph->Read(sheet); !mistake.empty()) {
        // The message needs the name from the graph, so it is put together before the half-read
        // graph is destroyed.
        mistake = "the animator \"" + graph->name_ + "\": " + mistake;
        DestroyNow(graph);
        return Failure(mistake);
    }
    return graph;
}

std::string AnimatorGraph::Read(const GraphSheet& sheet) {
    folder_ = sheet.clips;
    // Parameter adds a place to defaults_ for a new name before the subscript is applied, so the
    // index is always within range.
    for (const auto& [name, value] : sheet.parameters)
        defaults_[Parameter(name)] = value;
    if (sheet.layers.empty() || sheet.layers.size() > 32)
        return "it needs 1 to 32 layers";
    for (const auto& from : sheet.layers) {
        Layer& layer = layers_.emplace_back();
        if (std::string mistake = ReadLayer(*from, layer); !mistake.empty())
            return mistake;
    }
    return {};
}

std::string AnimatorGraph::ReadLayer(const GraphLayer& from, Layer& layer) {
    layer = {from.name, from.weight, from.bones, from.kinematics, {}, {}};
    for (const auto& given : from.states) {
        State& state = layer.states.emplace_back(given->name, given->speed);
        for (const std::string& parameter : given->by)
            state.by.push_back(Parameter(parameter));
        for (const auto& mix : given->mix) {
            // Weigh reads one number of `at` for each parameter of the state without checking, so
            // the counts have to agree here.
            if (mix->at.size() != state.by.size())
                return "the clips of " + state.name + " need a number for each parameter";
            state.choices.push_back({SlotOf(mix->clip), mix->at});
        }
        // A single clip is a mix of one. "*" stands for the state's own name: the state "walk"
        // then uses the slot "walk".
        if (given->mix.empty())
            state.choices.push_back({SlotOf(given->clip == "*" ? given->name : given->clip), {}});
    }
    if (layer.states.empty())
        return "a layer has no states";
    // Changes come after all states of the layer, so that they can lead to one listed further
    // down.
    for (const auto& given : from.changes) {
        Change& change = layer.changes.emplace_back(layer.Find(given->from), layer.Find(given->to));
        change.after = given->after;
        change.fade = given->fade;
        // An empty `from` means any state and stays -1. A name that isn't found gives -1 as well,
        // and has to be refused or it would silently apply to every state.
        if (change.to < 0 || (change.from < 0 && !given->from.empty()))
            return "there is no state \"" + (change.to < 0 ? given->to : given->from) + "\"";
        for (const std::string& text : given->when)
            if (std::string mistake = ReadTest(text, change.tests.emplace_back()); !mistake.empty())
                return mistake;
    }
    return {};
}

// "speed>0.5" becomes a comparison with 0.5, "not onGround" becomes equal to 0, and a bare
// "onGround" unequal to 0, for which '!' stands. A parameter named only in a test is created with
// the default 0.
std::string AnimatorGraph::ReadTest(std::string_view text, Test& test) {
    if (std::size_t place = text.find_first_of("=<>"); place != text.npos) {
        auto value = ParseNumber(text.substr(place + 1));
        if (!value)
            return "\"" + std::string(text) + "\" compares with no number";
        test = {Parameter(Trim(text.substr(0, place))), text[place], float(*value)};
    } else if (text.starts_with("not ")) {
        test = {Parameter(Trim(text.substr(4))), '=', 0};
    } else {
        test = {Parameter(Trim(text)), '!', 0};
    }
    return {};
}

static int IndexOf(const auto& list, std::string_view name, auto field) {
    auto found = std::ranges::find(list, name, field);
    return found == list.end() ? -1 : int(found - list.begin());
}

int AnimatorGraph::Layer::Find(std::string_view state) const {
    return IndexOf(states, state, &State::name);
}

int AnimatorGraph::FindParameter(std::string_view name) const {
    return IndexOf(parameters_, name, std::identity());
}

int AnimatorGraph::Parameter(std::string_view name) {
    if (int known = FindParameter(name); known >= 0)
        return known;
    parameters_.emplace_back(name);
    defaults_.push_back(0);
    return int(parameters_.size()) - 1;
}

int AnimatorGraph::FindSlot(std::string_view clip) const {
    return IndexOf(slots_, clip, &Slot::name);
}

int AnimatorGraph::SlotOf(const std::string& clip) {
    if (clip.empty())
        return -1;
    if (int known = FindSlot(clip); known >= 0)
        return known;
    slots_.push_back({clip, {}});
    return SlotCount() - 1;
}

Shared<Clip> AnimatorGraph::ClipOf(int slot) {
    Slot& held = slots_.at(slot);
    // Loading is tried once, whether it succeeds or not, because a playing animator asks again in
    // every frame. A model that doesn't exist is passed over without a message, so a slot can be
    // there just for SetClip; one that can't be read is logged.
    if (std::exchange(held.isLoaded, true) || folder_.empty())
        return held.clip;
    std::string model = folder_ + "/" + held.name;
    if (Model::Exists(model)) {
        if (auto clip = FindClip(model))
            held.clip = *clip;
        else
            Log::Error(clip.error());
    }
    return held.clip;
}

// Each choice counts as far as the place lies on its side of the way to every other one. On a line
// this is the plain mixture of its two neighbours.
void AnimatorGraph::Weigh(const State& state, const std::vector<float>& parameters,
                          std::vector<float>& shares) {
    const auto& choices = state.choices;
    shares.assign(choices.size(), 1);
    float sum = 0;
    // With choices at 0, 1 and 3 and the parameter at 2, the first gets 0 and the others 0.5 each.
    // At 5, beyond the last one, the choice at 3 gets everything.
    for (std::size_t i = 0; i < choices.size(); ++i) {
        for (std::size_t j = 0; j < choices.size(); ++j) {
            float along = 0, way = 0;
            for (std::size_t part = 0; part < state.by.size(); ++part) {
                float step = choices[j].at[part] - choices[i].at[part];
                along += (parameters[state.by[part]] - choices[i].at[part]) * step;
                way += step * step;
            }
            // `way` is 0 for a choice compared with itself or with another at the same place,
            // which must not lead to a division.
            if (way > 0)
                shares[i] = std::min(shares[i], std::clamp(1 - along / way, 0.0f, 1.0f));
        }
        sum += shares[i];
    }
    // With several parameters the shares needn't add up to 1 by themselves. The sum is above 0,
    // since the choice nearest to the place keeps at least half.
    for (float& share : shares)
        share /= sum;
}

} // namespace engine
