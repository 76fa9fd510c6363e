/*
 * Keeps one triangle between calls and hands it to Graphics::Draw.
 */
#include "engine/gfx/FullPicture.h"

#include "engine/base/PerWorld.h"
#include "engine/gfx/Material.h"

namespace engine {

namespace {

struct Triangle {
    MeshBuffer mesh{{{0, 2, VertexField::Type::Float, 0}}, 2 * sizeof(float)};

    Triangle() {
        // The long side runs through (1, 1), so the square from -1 to 1 is covered without a seam
        // down its middle.
        const float corners[] = {-1, -1, -1, 3, 3, -1};
        const std::uint32_t indices[] = {0, 1, 2};
        mesh.SetVertices(std::as_bytes(std::span(corners)));
        mesh.SetIndices(indices);
    }
};

} // namespace

void DrawFullPicture(const Material& material, const Graphics::DrawCall& call) {
    static PerWorld<Triangle> triangle;
    Graphics::Draw(triangle->mesh, material, call);
}

} // namespace engine
