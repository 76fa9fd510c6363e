/*
 * Switches the renderers of a node and its child nodes on or off, while the node itself stays
 * active.
 */
#include "components/framework/ShowParts.h"

#include "engine/draw/Renderer.h"

void ShowParts(Node& thing, bool show, const std::function<bool(const Node&)>& isMeant) {
    for (const auto& mesh : thing.GetAll<engine::Renderer>()) // most models have one at their top
        mesh->SetEnabled(show);
    // A copy, as switching a child may change the list.
    for (Node* part : std::vector(thing.Children()))
        if (!isMeant || isMeant(*part))
            part->SetActive(show);
}
