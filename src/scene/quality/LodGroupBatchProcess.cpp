/*
 * Copies the levels of `Lod` to every child and fills the first with the child's own renderers.
 */
#include "scene/quality/LodGroupBatchProcess.h"

#include "engine/draw/DetailLevels.h"
#include "engine/draw/MeshRenderer.h"

DESCRIBE(LodGroupBatchProcess, Behaviour, FIELDS(Lod), METHODS(AddLodGroup))

void LodGroupBatchProcess::AddLodGroup() {
    for (Node* child : std::vector(ThisNode().Children())) {
        auto group = child->GetOrAdd<engine::DetailLevels>();
        // Emptied first, so that a second run replaces the levels and doesn't add to them.
        group->levels.clear();
        // Cloned, because the first level's renderers are changed below.
        for (const auto& level : Lod->levels)
            group->levels.push_back(engine::Clone(level));
        if (group->levels.empty())
            continue;
        group->levels[0]->renderers.clear();
        for (const auto& renderer : child->GetAllBelow<engine::MeshRenderer>())
            group->levels[0]->renderers.emplace_back(renderer);
    }
}
