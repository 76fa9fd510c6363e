/*
 * Turns a field's name into a place that a clip can write to, then reads and writes numbers there
 * without looking the name up again. Find tries the node's own fields first, then blend shapes,
 * then the fields of its behaviours, and keeps the kind with references to node and owner. Read
 * and Write pick the conversion by that kind; kinds before BlendShape belong to the node, the rest
 * need the owner too. Numbers travel as floats in a ClipValue, whatever the field's type is.
 */
#include "engine/scene/ClipTarget.h"

#include "engine/base/Type.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/ui/Rectangle.h"

namespace engine {

static constexpr std::string_view BlendShapePrefix = "blendShape.";

std::optional<ClipTarget> ClipTarget::Find(const Ref<Node>& node, std::string_view field) {
    if (!node)
        return std::nullopt;
    // The order must match the start of Kind, as the index becomes the kind: "scale" is at 3,
    // which is Kind::Scale.
    constexpr std::string_view ofNode[] = {"position", "rotation",         "angles", "scale",
                                           "active",   "anchoredPosition", "size"};
    for (int i = 0; i < int(std::size(ofNode)); ++i)
        if (field == ofNode[i])
            return ClipTarget(Kind(i), node);

    if (field.starts_with(BlendShapePrefix)) {
        auto renderer = node->Get<SkinnedMeshRenderer>();
        Ref<Mesh> mesh = renderer ? renderer->GetMesh() : Ref<Mesh>();
        int shape = mesh ? mesh->FindBlendShape(field.substr(BlendShapePrefix.size())) : -1;
        if (shape < 0)
            return std::nullopt;
        return ClipTarget(Kind::BlendShape, node, renderer, nullptr, shape);
    }

    // In the order of the kinds from Float on: Vector2 is at 3 here, and Float + 3 is
    // Kind::Vector2.
    const ValueType* const ofBehaviour[] = {&ValueTypeOf<float>(),
                                            &ValueTypeOf<bool>(),
                                            &ValueTypeOf<int>(),
                                            &ValueTypeOf<engine::Vector2>(),
                                            &ValueTypeOf<engine::Vector3>(),
                                            &ValueTypeOf<engine::Colour>()};
    std::size_t dot = field.rfind('.');
    // "CardView.speed" gives the owner CardView and the field speed. Without a dot the owner is
    // empty, so the behaviours are tried in turn and the first with a field of a listed type wins;
    // dot + 1 then wraps round to 0 and keeps the whole name.
    std::string_view owner = dot == std::string_view::npos ? "" : field.substr(0, dot);
    for (Behaviour* behaviour : node->Behaviours()) {
        const Type& type = behaviour->GetType();
        if (!owner.empty() && type.Name() != owner && type.ShortName() != owner)
            continue;
        auto [value, place] = FindField(*behaviour, field.substr(dot + 1));
        for (int i = 0; value && i < int(std::size(ofBehaviour)); ++i)
            if (value == ofBehaviour[i])
                return ClipTarget(Kind(int(Kind::Float) + i), node, behaviour, place);
    }
    return std::nullopt;
}

int ClipTarget::Parts() const {
    switch (kind_) {
    case Kind::Active:
    case Kind::BlendShape:
    case Kind::Float:
    case Kind::Bool:
    case Kind::Int: return 1;
    case Kind::AnchoredPosition:
    case Kind::Size:
    case Kind::Vector2: return 2;
    case Kind::Rotation:
    case Kind::Colour: return 4;
    default: return 3;
    }
}

ClipValue ClipTarget::Read() const {
    ClipValue value{.count = Parts()};
    // Copies raw bytes into the floats, so bools and ints are turned into float before they come
    // here.
    auto take = [&](auto from) { std::memcpy(value.numbers, &from, sizeof from); };
    if (!node_ || (kind_ >= Kind::BlendShape && !owner_))
        return {};
    switch (kind_) {
    case Kind::Position: take(node_->LocalPosition()); break;
    case Kind::Rotation: take(node_->LocalRotation()); break;
    case Kind::Angles: take(node_->LocalAngles()); break;
    case Kind::Scale: take(node_->LocalScale()); break;
    case Kind::Active: take(float(node_->IsSwitchedOn())); break;
    case Kind::AnchoredPosition: take(node_->Rectangle().AnchoredPosition()); break;
    case Kind::Size: take(node_->Rectangle().Size()); break;
    case Kind::BlendShape:
        take(static_cast<SkinnedMeshRenderer&>(*owner_).BlendWeight(shape_));
        break;
    case Kind::Float: take(*static_cast<float*>(field_)); break;
    case Kind::Bool: take(float(*static_cast<bool*>(field_))); break;
    case Kind::Int: take(float(*static_cast<int*>(field_))); break;
    case Kind::Vector2: take(*static_cast<engine::Vector2*>(field_)); break;
    case Kind::Vector3: take(*static_cast<engine::Vector3*>(field_)); break;
    case Kind::Colour: take(*static_cast<engine::Colour*>(field_)); break;
    }
    return value;
}

void ClipTarget::Write(const ClipValue& value) const {
    Node* node = node_.Get();
    if (!node || !value.count)
        return;
    // A curve of one number may drive a field of several parts: 2 on a scale gives (2, 2, 2).
    bool isOne = value.count == 1;
    if (kind_ < Kind::BlendShape)
        WriteNode(*node, value.numbers, isOne);
    else if (Behaviour* owner = owner_.Get())
        WriteField(*owner, value.numbers, isOne);
}

void ClipTarget::WriteNode(Node& node, const float* n, bool isOne) const {
    engine::Vector3 vector =
        isOne ? engine::Vector3{n[0], n[0], n[0]} : engine::Vector3{n[0], n[1], n[2]};
    switch (kind_) {
    case Kind::Position: return node.SetLocalPosition(vector);
    case Kind::Rotation: return node.SetLocalRotation({n[0], n[1], n[2], n[3]});
    // One number turns about z alone: 90 gives (0, 0, 90).
    case Kind::Angles: return node.SetLocalAngles(isOne ? engine::Vector3{0, 0, n[0]} : vector);
    case Kind::Scale: return node.SetLocalScale(vector);
    case Kind::Active: return node.SetActive(n[0] > 0.5f);
    case Kind::AnchoredPosition:
        return node.Rectangle().SetAnchoredPosition(engine::Vector2(vector));
    case Kind::Size: return node.Rectangle().SetSize(engine::Vector2(vector));
    default: return;
    }
}

void ClipTarget::WriteField(Behaviour& owner, const float* n, bool isOne) const {
    engine::Vector3 vector =
        isOne ? engine::Vector3{n[0], n[0], n[0]} : engine::Vector3{n[0], n[1], n[2]};
    switch (kind_) {
    case Kind::BlendShape: {
        auto& renderer = static_cast<SkinnedMeshRenderer&>(owner);
        // The mesh may have been changed since Find, so the index is checked against the shapes it
        // has now.
        if (renderer.GetMesh() && shape_ < int(renderer.GetMesh()->BlendShapes().size()))
            renderer.SetBlendWeight(shape_, n[0]);
        return;
    }
    case Kind::Float: *static_cast<float*>(field_) = n[0]; break;
    case Kind::Bool: *static_cast<bool*>(field_) = n[0] > 0.5f; break;
    // Rounded, as a plain cast would cut 2.9 down to 2.
    case Kind::Int: *static_cast<int*>(field_) = int(std::lround(n[0])); break;
    case Kind::Vector2: *static_cast<engine::Vector2*>(field_) = engine::Vector2(vector); break;
    case Kind::Vector3: *static_cast<engine::Vector3*>(field_) = vector; break;
    // One number makes an opaque grey.
    case Kind::Colour:
        *static_cast<engine::Colour*>(field_) =
            isOne ? engine::Colour{n[0], n[0], n[0], 1} : engine::Colour{n[0], n[1], n[2], n[3]};
        break;
    default: break;
    }
    // The value went in through a bare pointer, so the behaviour has to be told. A blend shape
    // returns before this, since it goes through the renderer's own setter.
    owner.FieldsChanged();
}

} // namespace engine
