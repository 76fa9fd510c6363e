// ShapeMaker: builds a mesh from flat faces, whose corners go clockwise seen from the front. Where they meet at a soft
// angle it looks round. Part of the shapes.
#pragma once

#include "engine/draw/Mesh.h"

namespace engine {

class ShapeMaker {
public:
    // Without uvs a picture covers a metre, seen along the nearest axis.
    void Face(const std::vector<Vector3>& corners, const std::vector<Vector2>& uvs = {});
    // Pieces that meet along whole sides, seen from the front, as deep as that along z.
    void Extrude(const std::vector<std::vector<Vector2>>& pieces, float depth);
    // Around the y axis: how far from it and how high, with the inside on the right hand of the way.
    void Turn(const std::vector<Vector2>& profile, int sides);
    void Disc(float radius, float height, int sides, Vector3 facing);

    Ref<Mesh> Finish(std::string name);

private:
    std::vector<Vector3> points_, normals_; // those of the faces
    std::vector<Vector2> uvs_;
    std::vector<std::uint32_t> triangles_;
};

} // namespace engine
