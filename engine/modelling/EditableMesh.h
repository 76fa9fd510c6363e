// EditableMesh: the mesh of the MeshRenderer beside it, whose parts can be chosen and pulled. Points that share a place
// are one vertex; neighbouring triangles that lie in one plane are one face.
//
//   auto cube = node->GetOrAdd<EditableMesh>();
//   cube->Move({.faces = {0}}, {0, 0.5f, 0});
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Behaviour.h"

#include <memory>

namespace engine {

struct MeshEdge {
    int from = 0, to = 0; // vertices
    bool operator==(const MeshEdge&) const = default;
};

// Parts of one mesh, by their numbers.
struct MeshParts {
    std::vector<int> vertices{};
    std::vector<MeshEdge> edges{};
    std::vector<int> faces{};
    bool IsEmpty() const { return vertices.empty() && edges.empty() && faces.empty(); }
    bool operator==(const MeshParts&) const = default;
};

class EditableMesh final : public Behaviour {
    DESCRIBED(EditableMesh)

    ~EditableMesh() override;

    // This node's own: the first call takes a copy in the place of a shared one.
    Ref<Mesh> GetMesh() const;
    void Own(const Ref<Mesh>& mesh); // shows this one, which ends with this node

    int VertexCount() const;
    Vector3 Vertex(int vertex) const; // in the node's space, as all places here
    const std::vector<MeshEdge>& Edges() const;
    int FaceCount() const;
    std::vector<int> FaceVertices(int face) const; // its outline, in order
    Vector3 FaceNormal(int face) const;
    Vector3 Middle(const MeshParts& parts) const;

    // The vertices of the parts; neighbours come along. Normals and bounds follow.
    void Move(const MeshParts& parts, Vector3 way);
    void Transform(const MeshParts& parts, const Matrix4& by);
    // Along their normals, with new faces around them; gives back the faces at the new end.
    MeshParts Extrude(const std::vector<int>& faces, float distance);
    void SetMaterial(const std::vector<int>& faces, const Ref<Material>& material);

    // All of the mesh, to undo a change.
    struct State;
    std::shared_ptr<const State> Save() const;
    void Restore(const std::shared_ptr<const State>& state);

    // -- For those who draw its parts and find them under a finger ----------------------------------
    int FaceOf(int subMesh, int triangle) const;
    unsigned Version() const; // another one after each change
    const State& Now() const; // valid until the next change

protected:
    void Created() override;

private:
    void TakeMesh() const;
    void Show(std::shared_ptr<const State> next);

    // What stood in the mesh when it was last read or written.
    mutable Ref<Mesh> mesh_; // ends with this
    mutable unsigned version_ = 0;
    mutable std::shared_ptr<const State> state_;
};

} // namespace engine
