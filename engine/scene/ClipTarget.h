// ClipTarget: what a curve changes, found once by its field's name.
#pragma once

#include "engine/scene/Behaviour.h"
#include "engine/scene/ClipKeys.h"

#include <optional>

namespace engine {

class ClipTarget {
public:
    enum class Kind {
        Position,
        Rotation,
        Angles,
        Scale,
        Active,
        AnchoredPosition,
        Size,       // of a node
        BlendShape, // of its mesh
        Float,
        Bool,
        Int,
        Vector2,
        Vector3,
        Colour // fields of a behaviour
    };

    // None when the node has no such field.
    static std::optional<ClipTarget> Find(const Ref<Node>& node, std::string_view field);

    Kind GetKind() const { return kind_; }
    int Parts() const; // how many numbers it has
    const Ref<Node>& GetNode() const { return node_; }

    // Nothing happens once the node or the behaviour is gone.
    ClipValue Read() const;
    void Write(const ClipValue& value) const;

private:
    ClipTarget(Kind kind, const Ref<Node>& node, const Ref<Behaviour>& owner = {},
               void* field = nullptr, int shape = -1)
        : kind_(kind), shape_(shape), node_(node), owner_(owner), field_(field) {}
    void WriteNode(Node& node, const float* n, bool isOne) const;
    void WriteField(Behaviour& owner, const float* n, bool isOne) const;

    Kind kind_;
    int shape_;
    Ref<Node> node_;
    Ref<Behaviour> owner_;
    void* field_;
};

} // namespace engine
