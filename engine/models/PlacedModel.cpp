/*
 * Builds the model below its own node when created, then gives the "collider" nodes their boxes
 * and, if wanted, switches off the shadows of the mesh renderers.
 */
#include "engine/models/PlacedModel.h"

#include "engine/base/Type.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"

namespace engine {

DESCRIBE(PlacedModel, Behaviour, FIELDS(model, castsShadows))

void PlacedModel::AddColliders(Node& top) {
    if (top.Name().starts_with("collider"))
        top.Add<BoxCollider>();
    for (Node* node : top.Children())
        AddColliders(*node);
}

void PlacedModel::Created() {
    if (!model)
        return;
    // Both walks start at what Build returned, not at this node.
    Ref<Node> built = model->Build(Ref<Node>(&ThisNode()));
    AddColliders(*built);
    if (!castsShadows)
        for (const auto& renderer : built->GetAllBelow<MeshRenderer>())
            renderer->SetCastsShadows(false);
}

} // namespace engine
