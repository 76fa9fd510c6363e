/*
 * Walks the tree to find nodes by path, name or tag, and to show behaviours to a visitor. The
 * walks go depth first in the order of siblings and stop as soon as a test succeeds, handing the
 * hit up through the recursion. With Inactive::Skip an inactive node is passed over with all below
 * it, which loses no active node, since none can be active there.
 */
#include "engine/scene/NodeLookup.h"

#include "engine/scene/SceneTree.h"

namespace engine {

// The loops run over the lists of the tree itself, so `visit` must not add or remove nodes or
// behaviours.
bool VisitBelow(const Node& node, Inactive inactive, const BehaviourVisit& visit) {
    if (inactive == Inactive::Skip && !node.IsActive())
        return false;
    for (Behaviour* behaviour : node.Behaviours())
        if (visit(*behaviour))
            return true;
    for (const Node* child : node.Children())
        if (VisitBelow(*child, inactive, visit))
            return true;
    return false;
}

bool VisitWorld(Inactive inactive, const BehaviourVisit& visit) {
    for (const Node* node : SceneTree::Tops())
        if (VisitBelow(*node, inactive, visit))
            return true;
    return false;
}

// Whether the node is at the end of `path`, or something below it is.
static Node* FindAlong(const std::vector<Node*>& nodes, std::string_view path, Inactive inactive) {
    // "Panel/List" is split at 5 into "Panel" and, for the children, "List". Without a slash `end`
    // is npos and the name is the whole path.
    std::size_t end = path.find('/');
    std::string_view name = path.substr(0, end);
    for (Node* node : nodes) {
        if (node->Name() != name || (inactive == Inactive::Skip && !node->IsActive()))
            continue;
        if (end == std::string_view::npos)
            return node;
        // Siblings may share a name, so a dead end goes on to the next: if only the second of two
        // nodes "A" has a "B", "A/B" still finds it.
        if (Node* found = FindAlong(node->Children(), path.substr(end + 1), inactive))
            return found;
    }
    return nullptr;
}

template <class Test>
static Node* FirstBelow(const std::vector<Node*>& nodes, Inactive inactive, const Test& test) {
    for (Node* node : nodes) {
        if (inactive == Inactive::Skip && !node->IsActive())
            continue;
        if (test(*node))
            return node;
        if (Node* found = FirstBelow(node->Children(), inactive, test))
            return found;
    }
    return nullptr;
}

Ref<Node> Node::Find(std::string_view path) const {
    if (path.empty())
        return Ref<Node>(const_cast<Node*>(this));
    return Ref<Node>(FindAlong(children_, path, Inactive::Include));
}

Ref<Node> Node::FindDeep(std::string_view name, Inactive inactive) const {
    return Ref<Node>(
        FirstBelow(children_, inactive, [&](const Node& node) { return node.name_ == name; }));
}

Ref<Node> Node::FindInWorld(std::string_view path) {
    // A top node of that name comes before any deeper one.
    if (Node* found = FindAlong(SceneTree::Tops(), path, Inactive::Skip))
        return Ref<Node>(found);
    // A path with a slash has to begin at a top node; only a single name is also sought at every
    // depth.
    if (path.contains('/'))
        return {};
    return Ref<Node>(FirstBelow(SceneTree::Tops(), Inactive::Skip,
                                [&](const Node& node) { return node.name_ == path; }));
}

Ref<Node> Node::FindWithTag(std::string_view tag) {
    return Ref<Node>(FirstBelow(SceneTree::Tops(), Inactive::Skip,
                                [&](const Node& node) { return node.tag_ == tag; }));
}

std::vector<Ref<Node>> Node::FindAllWithTag(std::string_view tag) {
    std::vector<Ref<Node>> all;
    // The test collects and answers false, so the walk goes through all active nodes and its own
    // result is of no use.
    FirstBelow(SceneTree::Tops(), Inactive::Skip, [&](Node& node) {
        if (node.tag_ == tag)
            all.emplace_back(&node);
        return false;
    });
    return all;
}

} // namespace engine
