// WornMaterials: what renderers show now, to give it back to them later. It stays as long, also if nothing else shows it.
//
//   WornMaterials own(node.GetAllBelow<Renderer>(Inactive::Include));
//   ...                                  // all of them in red
//   own.PutBack();
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Held.h"

#include <utility>
#include <vector>

namespace engine {

class WornMaterials {
public:
    WornMaterials() = default;
    explicit WornMaterials(const std::vector<Ref<Renderer>>& renderers);

    void PutBack() const;
    std::vector<Ref<Renderer>> Renderers() const; // those that are still there

private:
    std::vector<std::pair<Ref<Renderer>, std::vector<Held<Material>>>> worn_;
};

} // namespace engine
