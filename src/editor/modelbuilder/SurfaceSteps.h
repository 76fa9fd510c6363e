// SurfaceSteps: lets the surfaces of models be changed in a way that can be undone.
//
//   for (const auto& material : surfaces.ToChange(model, "_BaseColor"))
//       material->SetColour("_BaseColor", red);
#pragma once

#include "engine/gfx/Material.h"

class SurfaceSteps {
public:
    ~SurfaceSteps();

    // The model's surfaces, as copies that nobody else has. While a finger goes on changing the same value, it is one step.
    const std::vector<Ref<engine::Material>>& ToChange(const Ref<Node>& model,
                                                       std::string_view value);

private:
    std::vector<Ref<engine::Material>> made_; // all of them
    // The step that may go on.
    Ref<Node> model_;
    std::string value_;
    std::vector<Ref<engine::Material>> materials_;
    double time_ = 0;
};
