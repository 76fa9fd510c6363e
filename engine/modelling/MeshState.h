// MeshState: all of a mesh that is edited: how its triangles hang together, which only cutting changes, and where its
// vertices stand. Part of EditableMesh.
#pragma once

#include "engine/modelling/EditableMesh.h"

namespace engine {

struct MeshForm {
    std::vector<int> vertexOf, bendOf; // of each point; those of one bend have a normal in common
    std::vector<Vector2> uvs[2];
    std::vector<Colour> colours;
    std::vector<std::vector<std::uint32_t>> triangles; // of each sub-mesh
    std::vector<int> faceOf;                           // of each triangle, through all sub-meshes

    // What follows from these.
    std::vector<std::uint32_t> corners; // of all triangles
    std::vector<MeshEdge> edges;        // between faces, in order
    // Those of a face stand from its start to the next one's.
    std::vector<int> facesStart{0}, trianglesOfFaces;

    int FaceCount() const { return int(facesStart.size()) - 1; }
    std::span<const int> TrianglesOf(int face) const; // none for one that isn't there
    int Corner(int triangle, int corner) const {      // its vertex
        return vertexOf[corners[std::size_t(triangle * 3 + corner)]];
    }
    void Finish();
};

struct EditableMesh::State {
    std::shared_ptr<const MeshForm> form = std::make_shared<MeshForm>();
    std::vector<Vector3> vertices, bends;
    std::vector<Ref<Material>> materials;

    static State Read(const Mesh& mesh);
    void WriteTo(Mesh& mesh, const MeshForm* written) const; // the form that it has already

    Vector3 TriangleNormal(int triangle) const;                // as long as the triangle is large
    std::vector<int> VerticesOf(const MeshParts& parts) const; // rising
    void Bend(const std::vector<int>& moved);                  // the normals around these vertices
    void Extrude(const std::vector<int>& faces, float distance);
    void SetMaterial(const std::vector<int>& faces, const Ref<Material>& material);
};

} // namespace engine
