// Node: its copies.
#include "engine/base/Type.h"
#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

#include <unordered_map>

namespace engine {

namespace {

// The described fields of a class, found once.
struct FieldPlace {
    std::ptrdiff_t offset; // from the Behaviour
    const ValueType* value;
    void* In(Behaviour& behaviour) const { return reinterpret_cast<char*>(&behaviour) + offset; }
};

// Walks the members on the first call for a type and answers later ones from the map. Offsets
// count from the Behaviour part, whichever base class owns the field, so they fit every object of
// exactly this type. The returned reference stays good, since an unordered_map doesn't move its
// elements when it grows.
const std::vector<FieldPlace>& FieldsOf(Behaviour& behaviour) {
    static std::unordered_map<const Type*, std::vector<FieldPlace>> known;
    const Type& type = behaviour.GetType();
    auto [found, isNew] = known.try_emplace(&type);
    if (isNew)
        type.EachValue([&](const Member& member, const Type& owner) {
            if (member.kind == Member::Kind::Field)
                found->second.push_back({static_cast<char*>(member.In(owner.Address(behaviour))) -
                                             reinterpret_cast<char*>(&behaviour),
                                         member.value});
        });
    return found->second;
}

} // namespace

// What one run of CopyAs has made: `copies` leads from each original node or behaviour to its
// copy, `behaviours` holds the pairs whose fields are still to be filled.
struct NodeCopier {
    std::unordered_map<Object*, Object*> copies;
    std::vector<std::pair<Behaviour*, Behaviour*>> behaviours;
};

// Everything is made while the copy is switched off, so that its behaviours first run when all of it
// stands.
void Node::CopyInto(Node& copy, NodeCopier& copier) const {
    copier.copies.emplace(const_cast<Node*>(this), &copy);
    copy.tag_ = tag_;
    copy.layer_ = layer_;
    copy.position_ = position_;
    copy.rotation_ = rotation_;
    copy.scale_ = scale_;
    // These two go along with rotation_, so that LocalAngles of the copy returns the very angles
    // that were given.
    copy.angles_ = angles_;
    copy.anglesOf_ = anglesOf_;
    if (rectangle_)
        copy.AddRectangle().CopyFrom(*rectangle_);
    for (Behaviour* behaviour : behaviours_) {
        // Its fields stay unfilled for now, as they may refer to something that is made later in
        // this walk.
        auto made = copy.AddBehaviour(behaviour->GetType());
        made->enabled_ = behaviour->enabled_;
        copier.copies.emplace(behaviour, made.Get());
        copier.behaviours.emplace_back(behaviour, made.Get());
    }
    for (Node* child : children_) {
        auto made = Create<Node>(child->name_, &copy);
        // Needs no Follow: the child was made below an inactive node and is inactive itself until
        // CopyAs calls Follow at the top.
        made->switchedOn_ = child->switchedOn_;
        child->CopyInto(*made, copier);
    }
}

Ref<Node> Node::CopyAs(std::string name, const Ref<Node>& parent, Keep keep) const {
    KeepMemory keepMemory;
    auto copy = Create<Node>(std::move(name));
    // Create made an active top node; both flags have to be off before CopyInto adds the first
    // behaviour.
    copy->active_ = copy->switchedOn_ = false;
    NodeCopier copier;
    CopyInto(*copy, copier);

    // Null stands for an object outside the copied part.
    auto replace = [&](Object* object) {
        auto found = copier.copies.find(object);
        return found == copier.copies.end() ? nullptr : found->second;
    };
    for (auto [from, to] : copier.behaviours)
        for (const FieldPlace& field : FieldsOf(*from)) {
            field.value->Copy(field.In(*to), field.In(*from));
            if (field.value->HoldsReferences())
                field.value->Redirect(field.In(*to), replace);
        }

    // The copy is still a top node, so its local place is its world place, which SetParent then
    // keeps.
    if (keep == Keep::WorldPlace) {
        copy->SetLocalPosition(Position());
        copy->SetLocalRotation(Rotation());
        copy->SetLocalScale(Scale());
    }
    copy->SetParent(parent, keep);
    // Only now may the copy run: its fields are filled and it stands below its final parent.
    copy->switchedOn_ = switchedOn_;
    copy->Follow();
    return copy;
}

} // namespace engine
