// The templates of Node that look for behaviours. Part of Node.h.
#pragma once

#include "engine/scene/Behaviour.h"

#include <functional>

namespace engine {

// Visits the behaviours of a node and all below it, depth first, until `visit` returns true.
using BehaviourVisit = std::function<bool(Behaviour&)>;
// True when `visit` ended the walk, false when everything was seen. With Skip, an inactive start
// node shows nothing, not even its own behaviours.
bool VisitBelow(const Node& node, Inactive inactive, const BehaviourVisit& visit);
bool VisitWorld(Inactive inactive, const BehaviourVisit& visit);

// The cast lets T be the class itself, a base or an interface. The first match in the list wins,
// whether the node is active or not.
template <class T>
Ref<T> Node::Get() const {
    for (Behaviour* behaviour : behaviours_)
        if (T* found = dynamic_cast<T*>(behaviour))
            return Ref<T>(found);
    return {};
}

template <class T>
std::vector<Ref<T>> Node::GetAll() const {
    std::vector<Ref<T>> all;
    for (Behaviour* behaviour : behaviours_)
        if (T* found = dynamic_cast<T*>(behaviour))
            all.emplace_back(found);
    return all;
}

template <class T>
Ref<T> Node::GetBelow(Inactive inactive) const {
    Ref<T> first;
    VisitBelow(*this, inactive, [&](Behaviour& behaviour) {
        // A cast that fails leaves `first` empty, so the walk goes on; the first one that fits
        // makes the result true and ends it.
        first = Ref<T>(dynamic_cast<T*>(&behaviour));
        return bool(first);
    });
    return first;
}

template <class T>
std::vector<Ref<T>> Node::GetAllBelow(Inactive inactive) const {
    // Collected before anything is done with them, so the caller may change the tree while going
    // through the result, which isn't allowed during the visit.
    std::vector<Ref<T>> all;
    VisitBelow(*this, inactive, [&](Behaviour& behaviour) {
        if (T* found = dynamic_cast<T*>(&behaviour))
            all.emplace_back(found);
        return false;
    });
    return all;
}

// Begins with the node itself, so its own behaviour comes before one further up. Inactive nodes
// count as well, unlike in GetBelow by default.
template <class T>
Ref<T> Node::GetAbove() const {
    for (const Node* node = this; node; node = node->parent_)
        if (auto found = node->Get<T>())
            return found;
    return {};
}

template <class T>
Ref<T> Node::FindBehaviour(Inactive inactive) {
    Ref<T> first;
    // Which of several matches comes first depends on the order of the top nodes and of the
    // siblings below them.
    VisitWorld(inactive, [&](Behaviour& behaviour) {
        first = Ref<T>(dynamic_cast<T*>(&behaviour));
        return bool(first);
    });
    return first;
}

template <class T>
std::vector<Ref<T>> Node::FindBehaviours(Inactive inactive) {
    std::vector<Ref<T>> all;
    VisitWorld(inactive, [&](Behaviour& behaviour) {
        if (T* found = dynamic_cast<T*>(&behaviour))
            all.emplace_back(found);
        return false;
    });
    return all;
}

} // namespace engine
