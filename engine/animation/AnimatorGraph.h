// AnimatorGraph: the states that a kind of figure can be in, and how one leads to the other. All
// animators of that kind share it. A file of content/animators holds it:
//
//   clips: models/clips            # where the states' clips are, each in a file of its name
//   layers:
//     - states:                    # the first is where it begins
//         - {name: idle}
//         - {name: sit, clip: sitdown, speed: 1.5}
//         - {name: reserved}       # no such file: empty until an animator gets a clip for it
//         - {name: still, clip: }  # changes nothing
//         - name: move             # what lies nearest to the parameters
//           by: [moveSpeed]
//           mix: [{clip: walk, at: [2]}, {clip: run, at: [3]}]
//       changes:                   # the first that fits happens
//         - {from: jump, to: idle, after: 1, fade: 0.2} # once over; seconds
//         - {to: die, when: [FpsDie, bloom < 1]}        # from any state
//     - {name: upper, weight: 0, bones: [Spine_02], kinematics: true, states: [...]}
//   parameters: {speed: 1}         # those that don't begin at 0
//   like: person                   # all of that one; what stands here comes in addition
#pragma once

#include "engine/files/Content.h"
#include "engine/scene/Clip.h"

namespace engine {

struct GraphMix : Record {
    DESCRIBED(GraphMix)
    std::string clip;
    std::vector<float> at;
};

struct GraphState : Record {
    DESCRIBED(GraphState)
    std::string name;
    std::string clip = "*"; // the state's name
    float speed = 1;
    std::vector<std::string> by;
    List<Shared<GraphMix>> mix;
};

struct GraphChange : Record {
    DESCRIBED(GraphChange)
    std::string from, to;
    std::vector<std::string> when; // "onGround", "not onGround", "speed > 2", "kind = 1"
    float after = -1;              // how much of the state has played, 1 for all of it
    float fade = 0.1f;
};

struct GraphLayer : Record {
    DESCRIBED(GraphLayer)
    std::string name;
    float weight = 1;
    std::vector<std::string> bones; // with all below them; none: everything
    bool kinematics = false;        // Animator::solving is called for it
    List<Shared<GraphState>> states;
    List<Shared<GraphChange>> changes;
};

struct GraphSheet : Record {
    DESCRIBED(GraphSheet)
    std::string like, clips;
    Map<std::string, float> parameters;
    List<Shared<GraphLayer>> layers;
};

class AnimatorGraph final : public Object {
    DESCRIBED(AnimatorGraph)

    // For FindAsset: "person".
    static Result<Ref<Object>> Load(const std::string& name, const ContentFile& file);
    static Result<Ref<AnimatorGraph>> Make(std::string name, const GraphSheet& sheet);

    const std::string& Name() const { return name_; }

    // -- For the animator: names have become numbers ---------------------------------------------
    struct Test {
        int parameter;
        char relation; // '=', '<', '>' or '!' for "is not"
        float value;
    };
    struct Change {
        int from, to; // from -1: any
        std::vector<Test> tests;
        float after, fade;
    };
    struct Choice {
        int slot; // -1: none
        std::vector<float> at;
    };
    struct State {
        std::string name;
        float speed;
        std::vector<int> by; // parameters
        std::vector<Choice> choices;
    };
    struct Layer {
        std::string name;
        float weight;
        std::vector<std::string> bones;
        bool kinematics;
        std::vector<State> states;
        std::vector<Change> changes;

        int Find(std::string_view state) const; // -1 when there is none
    };
    const std::vector<Layer>& Layers() const { return layers_; }

    int FindParameter(std::string_view name) const; // -1 when nothing asks for it
    const std::vector<float>& Defaults() const { return defaults_; }

    // A slot is a clip's name. What it holds is the same for all, unless an animator has another.
    int FindSlot(std::string_view clip) const;
    int SlotCount() const { return int(slots_.size()); }
    const std::string& SlotName(int slot) const { return slots_[slot].name; }
    Shared<Clip> ClipOf(int slot); // loaded when first asked for

    // How much each choice of the state counts where the parameters are.
    static void Weigh(const State& state, const std::vector<float>& parameters,
                      std::vector<float>& shares);

private:
    struct Slot {
        std::string name;
        Shared<Clip> clip;
        bool isLoaded = false;
    };
    std::string Read(const GraphSheet& sheet); // what is wrong with it, or ""
    std::string ReadLayer(const GraphLayer& from, Layer& layer);
    std::string ReadTest(std::string_view text, Test& test);
    int Parameter(std::string_view name);
    int SlotOf(const std::string& clip);

    std::string name_, folder_;
    std::vector<Layer> layers_;
    std::vector<std::string> parameters_;
    std::vector<float> defaults_;
    std::vector<Slot> slots_;
};

} // namespace engine
