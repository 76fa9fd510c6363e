// PlacedModel: shows a model where its node stands, with what people bump into. Scenes are put together
// of them:
//
//   /Sofa: {PlacedModel.model: models/props/sofa, position: [1, 0, -2.5], angles: [0, 90, 0]}
#pragma once

#include "engine/models/Model.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class PlacedModel final : public Behaviour {
    DESCRIBED(PlacedModel)

    // As its node first turns active.
    Ref<Model> model;
    bool castsShadows = true;

    // Nodes of a model whose names begin with "collider" are boxes, as large as their scale. Gives them
    // their shapes; for whoever builds models otherwise.
    static void AddColliders(Node& top);

protected:
    void Created() override;
};

} // namespace engine
