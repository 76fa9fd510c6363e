// ClipMixer: shows a mixture of clips on the nodes below one, as when walking turns into running. What
// no clip changes is left alone, so sizes and places that others write stay.
//
//   mixer.Begin();
//   mixer.Add(walk, 0.2f, 0.7f); // clips that Bind gave, their moment and their share
//   mixer.Add(run, 0.1f, 0.3f);
//   mixer.EndLayer(0, 1);        // further layers lie over the first
//   mixer.Show();
#pragma once

#include "engine/base/Map.h"
#include "engine/scene/Clip.h"
#include "engine/scene/ClipTarget.h"

namespace engine {

class ClipMixer {
public:
    // A clip with what its curves change here.
    struct Bound {
        Shared<Clip> clip;
        struct Curve {
            Shared<ClipCurve> curve;
            int value;
            bool isAngles;
        };
        std::vector<Curve> curves;
    };

    // Finds what the curves change, by their paths from `top`. Each thing is looked up once, however
    // many clips change it; what isn't there is left out.
    Bound Bind(Node& top, const Shared<Clip>& clip);

    // Layers may be kept to some nodes and what is below them; without names to everything.
    void SetMasks(Node& top, std::vector<std::vector<std::string>> nodes);

    void Begin();
    void Add(const Bound& clip, float moment, float share); // shares of a layer come to 1 at most
    void EndLayer(int layer, float weight);
    void Show();

private:
    using Numbers = float __attribute__((vector_size(16)));
    struct Value {
        ClipTarget target;
        std::uint32_t layers; // that may change it, as bits
        bool isRotation, isShown = false;
        Numbers rest{};         // as it was before any clip changed it
        Numbers layer{}, all{}; // sums of what has been added, and how much of the whole that is
        float layerShare = 0, allShare = 0;
    };
    int FindValue(Node& top, const ClipCurve& curve);
    std::uint32_t LayersOf(Node& top, const Node& node) const;
    static Numbers ReadRest(const Value& value);
    static void Sum(const Value& value, Numbers& sum, Numbers added, float share);

    std::vector<Value> values_;
    Map<std::string, int> known_; // by path and field
    std::vector<std::vector<std::string>> masks_;
};

} // namespace engine
