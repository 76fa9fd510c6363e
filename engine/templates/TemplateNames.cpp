/*
 * Turns names written in a template into theme values, assets, nodes or behaviours, as seen from
 * one node. Numbers and colours are returned, while references are written into the caller's
 * field. Searches for nodes gather candidates by name, drop those that don't fit the field's type
 * and succeed only if one is left. A success doesn't clear `complaint`, so it has a meaning only
 * right after a miss.
 */
#include "engine/templates/TemplateNames.h"

#include "engine/base/Type.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Behaviour.h"
#include "engine/ui/Theme.h"

namespace engine {

std::optional<double> TemplateNames::FindNumber(std::string_view name) {
    const Theme& theme = Theme::Current();
    // Lengths come first, so a time that shares its name with a length is never reached.
    if (const float* length = theme.lengths.Find(name))
        return *length;
    if (const float* time = theme.times.Find(name))
        return *time;
    complaint = "the theme has no length \"" + std::string(name) + "\"";
    return {};
}

std::optional<Colour> TemplateNames::FindColour(std::string_view name) {
    if (const Colour* colour = Theme::Current().colours.Find(name))
        return *colour;
    if (auto colour = Colour::Parse(name); colour && !node_.HasRectangle())
        return colour; // only the UI is bound to the theme; lights and materials aren't
    complaint = "the theme has no colour \"" + std::string(name) + "\"";
    return {};
}

namespace {

// The node itself or one of its behaviours, whichever the field takes.
bool Refer(Node& node, const ValueType& type, void* field) {
    // The node is tried before its behaviours, and the first that fits is taken. Callers that only
    // ask whether something fits pass a null field.
    if (type.Refer(field, &node))
        return true;
    for (Behaviour* behaviour : node.Behaviours())
        if (type.Refer(field, behaviour))
            return true;
    return false;
}

// Whether the path leads from somewhere above the node to it: "List/Title".
bool EndsWith(const Node& node, std::string_view path) {
    // For "List/Title" the node must be named Title and its direct parent List. Parents are
    // followed past the node where the search began, so List may be that node itself.
    std::size_t slash = path.rfind('/');
    if (node.Name() != path.substr(slash == path.npos ? 0 : slash + 1))
        return false;
    return slash == path.npos || (node.Parent() && EndsWith(*node.Parent(), path.substr(0, slash)));
}

// Leaves out the start node itself, and goes on below a match, so nested nodes of the same name
// are all found.
void Collect(Node& node, std::string_view path, std::vector<Node*>& found) {
    for (Node* child : node.Children()) {
        if (EndsWith(*child, path))
            found.push_back(child);
        Collect(*child, path, found);
    }
}

} // namespace

// Looks below the node first, then below each node above it.
bool TemplateNames::FindObject(std::string_view name, const ValueType& type, void* field) {
    // A field for an asset is settled here: its name is never tried as a node.
    if (const Type* target = type.TargetType(); target && IsAsset(*target)) {
        auto asset = FindAsset(*target, name);
        if (!asset)
            complaint = asset.error();
        return asset && type.Refer(field, asset->Get());
    }
    if (name == ".")
        return Refer(node_, type, field);
    for (Node* top = &node_; top; top = top->Parent().Get()) {
        // What Find gives wins over namesakes deeper down, which then aren't gathered and can't
        // make the name ambiguous.
        Ref<Node> direct = top->Find(name);
        std::vector<Node*> found;
        if (direct)
            found.push_back(direct.Get());
        else
            Collect(*top, name, found);
        // Misfits go before the count: of two nodes "Title", only one of which has the wanted
        // behaviour, that one is the answer. If none fits, the search goes on one node higher.
        std::erase_if(found, [&](Node* node) { return !Refer(*node, type, nullptr); });
        if (found.size() > 1) {
            complaint =
                "there are several nodes \"" + std::string(name) + "\": write more of the path";
            return false;
        }
        if (found.size() == 1)
            return Refer(*found[0], type, field);
        // Collect adds only children, so the name of the root has to be compared separately.
        if (!top->Parent() && top->Name() == name && Refer(*top, type, field))
            return true;
    }
    const Type* target = type.TargetType();
    complaint = "there is no node \"" + std::string(name) + "\"";
    if (target && target != &Node::StaticType())
        complaint += " with a " + std::string(target->ShortName());
    return false;
}

// Unlike FindObject, it has no preference for a direct match, doesn't search from the nodes above
// and leaves `complaint` as it was.
bool TemplateNames::FindBelow(std::string_view name, const ValueType& type, void* field) {
    std::vector<Node*> found;
    Collect(node_, name, found);
    std::erase_if(found, [&](Node* node) { return !Refer(*node, type, nullptr); });
    return found.size() == 1 && Refer(*found[0], type, field);
}

bool TemplateNames::FindAbove(const ValueType& type, void* field) {
    for (Node* node = &node_; node; node = node->Parent().Get())
        for (Behaviour* behaviour : node->Behaviours())
            if (behaviour != asking_ && type.Refer(field, behaviour))
                return true;
    complaint = "no behaviour at or above the node has this method";
    return false;
}

} // namespace engine
