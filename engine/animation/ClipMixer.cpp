/*
 * Mixes clips by summing their samples for each thing they change, then writes the sums to the
 * nodes. Curves for the same field of the same node share one entry in values_: Add builds up the
 * sum of a layer, EndLayer lays it over the layers before, and Show fills what is left with the
 * rest value. Bound clips refer to entries by index, so entries are replaced in place but never
 * removed.
 */
#include "engine/animation/ClipMixer.h"

namespace engine {

// Entries bound earlier get their bits anew here; later ones get them in FindValue.
void ClipMixer::SetMasks(Node& top, std::vector<std::vector<std::string>> nodes) {
    masks_ = std::move(nodes);
    for (Value& value : values_)
        if (Node* node = value.target.GetNode().Get())
            value.layers = LayersOf(top, *node);
}

std::uint32_t ClipMixer::LayersOf(Node& top, const Node& node) const {
    // A layer loses its bit only if it has names and none of them covers the node. With masks {}
    // and {Spine_02}, a leg keeps bit 0 and loses bit 1. A name that isn't found covers nothing.
    std::uint32_t layers = ~0u;
    for (std::size_t i = 0; i < masks_.size(); ++i) {
        auto isBelow = [&](const std::string& name) {
            Ref<Node> mask = top.FindDeep(name);
            return mask && node.IsUnder(*mask);
        };
        if (!masks_[i].empty() && std::ranges::none_of(masks_[i], isBelow))
            layers &= ~(1u << i);
    }
    return layers;
}

int ClipMixer::FindValue(Node& top, const ClipCurve& curve) {
    // Angles and rotations change the same thing, so they mix.
    std::string_view field = curve.field == "angles" ? "rotation" : std::string_view(curve.field);
    std::string key = curve.node;
    key += '\n';
    key += field;
    const int* known = known_.Get(key);
    if (known && values_[*known].target.GetNode())
        return *known;
    Ref<Node> node = top.Find(curve.node);
    auto target = ClipTarget::Find(node, field);
    if (!target)
        return -1;

    bool isRotation = target->GetKind() == ClipTarget::Kind::Rotation;
    Value value{*target, LayersOf(top, *node), isRotation};
    // A rotation's rest is read only here, when it is bound; Show reads the others anew each time
    // clips begin to change them.
    if (isRotation)
        value.rest = ReadRest(value);
    if (known) { // another node has taken its place
        // The index stays, so clips that were bound before move the new node as well.
        values_[*known] = value;
        return *known;
    }
    values_.push_back(value);
    return known_[key] = int(values_.size()) - 1;
}

ClipMixer::Bound ClipMixer::Bind(Node& top, const Shared<Clip>& clip) {
    Bound bound{clip, {}};
    if (!clip)
        return bound;
    bound.curves.reserve(clip->curves.size());
    // Curves without a target or without keys are dropped here, so Add need not check for them.
    for (const auto& curve : clip->curves)
        if (int value = FindValue(top, *curve); value >= 0 && curve->keys.Count())
            bound.curves.push_back({curve, value, curve->field == "angles"});
    return bound;
}

ClipMixer::Numbers ClipMixer::ReadRest(const Value& value) {
    ClipValue read = value.target.Read();
    return {read.numbers[0], read.numbers[1], read.numbers[2], read.numbers[3]};
}

// Both signs of a rotation mean the same; those that are added must not cancel out.
void ClipMixer::Sum(const Value& value, Numbers& sum, Numbers added, float share) {
    if (value.isRotation) {
        // A negative dot product means that the signs differ. The first rotation meets a sum of
        // zero and keeps its sign: half of {0, 0, 0, 1} and half of {0, 0, 0, -1} give {0, 0, 0,
        // 1}, not nothing.
        Numbers product = sum * added;
        if (product[0] + product[1] + product[2] + product[3] < 0)
            share = -share;
    }
    sum += added * share;
}

void ClipMixer::Begin() {
    for (Value& value : values_) {
        value.layer = value.all = {};
        value.layerShare = value.allShare = 0;
    }
}

void ClipMixer::Add(const Bound& clip, float moment, float share) {
    if (share <= 0)
        return;
    int near = 0;
    for (const Bound::Curve& curve : clip.curves) {
        Value& value = values_[curve.value];
        float n[4] = {};
        curve.curve->keys.Sample(moment, near, n);
        // One number serves for all parts, as with an even scale: 2 becomes 2, 2, 2.
        if (curve.curve->keys.Parts() == 1 && value.target.Parts() > 1)
            n[1] = n[2] = n[3] = n[0];
        if (curve.isAngles) {
            // A single angle turns about z. Angles become a quaternion before they are summed,
            // because the entry may also get curves that hold rotations.
            bool isFlat = curve.curve->keys.Parts() == 1;
            auto q =
                Quaternion::FromAngles(isFlat ? Vector3{0, 0, n[0]} : Vector3{n[0], n[1], n[2]});
            std::memcpy(n, &q, sizeof n);
        }
        Sum(value, value.layer, Numbers{n[0], n[1], n[2], n[3]}, share);
        // Counted for each value, so a clip that doesn't change this one leaves its share to the
        // layers below.
        value.layerShare += share;
    }
}

void ClipMixer::EndLayer(int layer, float weight) {
    for (Value& value : values_) {
        if (value.layerShare > 0 && weight > 0 && value.layers & (1u << layer)) {
            // Over a full 10, a layer of 20 with share 1 and weight 0.25 gives 10 * 0.75 + 20 *
            // 0.25 = 12.5, and allShare stays 1.
            float share = std::min(value.layerShare * weight, 1.0f);
            value.all *= 1 - share;
            Sum(value, value.all, value.layer, weight);
            value.allShare = value.allShare * (1 - share) + share;
        }
        // Emptied even when the layer was masked or had no weight; otherwise its sum would run
        // into the next layer.
        value.layer = {};
        value.layerShare = 0;
    }
}

void ClipMixer::Show() {
    // By index: a node that is switched on here may bind more.
    for (std::size_t i = 0; i < values_.size(); ++i) {
        Value& value = values_[i];
        bool isChanged = value.allShare > 0;
        // What clips have just stopped changing passes once more and gets its rest value back;
        // after that it is left to others.
        if (!isChanged && !value.isShown)
            continue;
        if (!value.isShown && !value.isRotation)
            value.rest = ReadRest(value); // others may have changed it meanwhile
        value.isShown = isChanged;
        // With an allShare of 0.7 the rest makes up 0.3; with 0 it is all there is.
        if (value.allShare < 0.9999f)
            Sum(value, value.all, value.rest, 1 - value.allShare);
        ClipValue shown{.count = value.target.Parts()};
        std::memcpy(shown.numbers, &value.all, sizeof shown.numbers);
        // A sum of different rotations is shorter than 1 and has to be brought back to that
        // length.
        if (value.isRotation) {
            auto& n = shown.numbers;
            Quaternion q = Quaternion{n[0], n[1], n[2], n[3]}.Normalised();
            std::memcpy(n, &q, sizeof n);
        }
        // A copy, because Write may lead to another Bind, which can grow values_ and leave `value`
        // pointing at freed memory.
        ClipTarget target = value.target;
        target.Write(shown);
    }
}

} // namespace engine
