// MeshReader: makes a mesh from one of a glTF file. Its primitives become sub-meshes.
//
//   Ref<Mesh> mesh = MeshReader(file).Read(json, skin);
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/models/GltfFile.h"

namespace engine {

class MeshReader {
public:
    explicit MeshReader(GltfFile& file) : file_(file) {}

    // Always gives a mesh; what is wrong with it is the file's mistake.
    Ref<Mesh> Read(const Json& mesh, const Json& skin);
    // The numbers of the materials, one for each sub-mesh.
    static std::vector<Json> MaterialsOf(const Json& mesh);

private:
    void AddPrimitive(const Json& primitive);
    void AddPoints(const Json& primitive);
    void AddShapes(const Json& targets, std::uint32_t first, std::size_t count);
    void AddWeights(const Json& attributes, std::size_t count);
    std::vector<std::uint32_t> TrianglesOf(const Json& primitive, std::size_t count);
    std::vector<Vector3> Vectors(const Json& accessor, std::size_t count);

    GltfFile& file_;
    std::uint32_t bones_ = 0;
    const Json* last_ = nullptr; // primitive
    std::size_t first_ = 0;      // of its points
    std::vector<Vector3> points_, normals_;
    std::vector<Vector2> uvs_[2];
    std::vector<Colour> colours_;
    std::vector<BoneWeights> weights_;
    std::vector<std::vector<std::uint32_t>> triangles_;
    std::vector<BlendShape> shapes_;
};

} // namespace engine
