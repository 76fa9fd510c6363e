/*
 * Joins the boxes of the renderers that GetAllBelow finds; none leave it empty.
 */
#include "engine/draw/Bounds.h"

#include "engine/draw/Renderer.h"

namespace engine {

Box BoundsOf(const Node& thing) {
    Box bounds;
    for (const auto& renderer : thing.GetAllBelow<Renderer>())
        bounds.Add(renderer->Bounds());
    return bounds;
}

} // namespace engine
