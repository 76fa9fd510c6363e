/*
 * Notes the materials that a list of renderers wears at construction, and gives each surviving
 * renderer its own list back on PutBack, as often as that is called.
 */
#include "engine/draw/WornMaterials.h"

namespace engine {

WornMaterials::WornMaterials(const std::vector<Ref<Renderer>>& renderers) {
    for (const auto& renderer : renderers) {
        const auto& materials = renderer->Materials();
        worn_.emplace_back(renderer,
                           std::vector<Held<Material>>(materials.begin(), materials.end()));
    }
}

void WornMaterials::PutBack() const {
    // Passes over renderers that have gone; the record stays as it was.
    for (const auto& [renderer, materials] : worn_)
        if (renderer)
            renderer->SetMaterials({materials.begin(), materials.end()});
}

std::vector<Ref<Renderer>> WornMaterials::Renderers() const {
    std::vector<Ref<Renderer>> renderers;
    for (const auto& [renderer, materials] : worn_)
        if (renderer)
            renderers.push_back(renderer);
    return renderers;
}

} // namespace engine
