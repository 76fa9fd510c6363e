// TemplateNames: what names mean in a template, seen from one of its nodes: lengths and colours of
// the theme, assets, other nodes and their behaviours.
#pragma once

#include "engine/base/ValueNames.h"
#include "engine/scene/Node.h"

namespace engine {

class TemplateNames final : public ValueNames {
public:
    // `asking` has the field: what it calls is never itself, or a click would go on without end.
    explicit TemplateNames(Node& node, const Behaviour* asking = nullptr)
        : node_(node), asking_(asking) {}

    std::string complaint; // why the last name wasn't found

    std::optional<double> FindNumber(std::string_view name) override;
    std::optional<Colour> FindColour(std::string_view name) override;
    bool FindObject(std::string_view name, const ValueType& type, void* field) override;
    bool FindAbove(const ValueType& type, void* field) override;

    // The one node below that has this name and fits; several are none.
    bool FindBelow(std::string_view name, const ValueType& type, void* field);

private:
    Node& node_;
    const Behaviour* asking_;
};

} // namespace engine
