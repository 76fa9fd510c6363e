/*
 * Lets the mesh shown by the MeshRenderer on the same node be read and reshaped. Reading goes
 * through Now, which first makes sure the mesh is this component's own and then reads it into a
 * State, kept until the mesh's version changes. A change copies that State, alters the copy and
 * hands it to Show, which writes it into the mesh. A State is not altered once it is kept, so Save
 * and Restore merely pass pointers around.
 */
#include "engine/modelling/EditableMesh.h"

#include "engine/base/Type.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/modelling/MeshState.h"

#include <unordered_map>

namespace engine {

DESCRIBE(EditableMesh, Behaviour)

EditableMesh::~EditableMesh() {
    // Whatever sits in mesh_ is owned, be it a copy from TakeMesh or a mesh handed to Own.
    if (mesh_)
        DestroyNow(mesh_);
}

// -- What there is -----------------------------------------------------------------------------------

void EditableMesh::Created() { TakeMesh(); } // what was copied goes its own way

// Giving the same mesh again must not destroy it. The old state is dropped because the new mesh
// might happen to carry the same version number.
void EditableMesh::Own(const Ref<Mesh>& mesh) {
    if (mesh_ && mesh_ != mesh)
        Destroy(mesh_);
    mesh_ = mesh;
    state_ = nullptr;
    ThisNode().GetOrAdd<MeshRenderer>()->SetMesh(mesh);
}

void EditableMesh::TakeMesh() const {
    auto renderer = Get<MeshRenderer>();
    Ref<Mesh> shown = renderer ? renderer->GetMesh() : Ref<Mesh>();
    // Nothing to do without a shown mesh, or when the own one is already shown, which is the case
    // from the second call on.
    if (!shown || shown == mesh_)
        return;
    // The renderer was given another mesh in the meantime, so the earlier copy has no more use.
    if (mesh_)
        Destroy(mesh_);
    mesh_ = Create<Mesh>(shown->Name()); // without bones and other shapes, which nobody could cut
    mesh_->SetPoints(shown->Points());
    mesh_->SetNormals(shown->Normals());
    for (int channel : {0, 1})
        mesh_->SetUvs(shown->Uvs(channel), channel);
    mesh_->SetColours(shown->Colours());
    for (int i = 0; i < shown->SubMeshCount(); ++i)
        mesh_->SetTriangles(i, shown->Triangles(i));
    renderer->SetMesh(mesh_);
    state_ = nullptr;
}

Ref<Mesh> EditableMesh::GetMesh() const { return TakeMesh(), mesh_; }

const EditableMesh::State& EditableMesh::Now() const {
    TakeMesh();
    // Without a mesh there is no version to compare; the empty state made below serves until one
    // appears.
    if (state_ && !mesh_)
        return *state_;
    if (state_ && mesh_->Version() == version_) {
        // Others may have given it new materials.
        const auto& materials = Get<MeshRenderer>()->Materials();
        if (materials != state_->materials) {
            // A copy, since the kept state may be in someone's hands through Save. Its form
            // pointer stays the same, so Show still sees that the triangles have not changed.
            auto dressed = std::make_shared<State>(*state_);
            dressed->materials = materials;
            state_ = dressed;
        }
        return *state_;
    }
    auto state = std::make_shared<State>();
    if (mesh_) {
        if (mesh_->Normals().empty())
            mesh_->ComputeNormals();
        *state = State::Read(*mesh_);
        // Read after ComputeNormals, so that a version raised by it doesn't make the next call
        // read all over again.
        version_ = mesh_->Version();
        state->materials = Get<MeshRenderer>()->Materials();
    }
    state_ = state;
    return *state_;
}

unsigned EditableMesh::Version() const { return Now(), version_; }

int EditableMesh::VertexCount() const { return int(Now().vertices.size()); }
// A number out of range throws, as at() checks it; a negative one becomes huge and throws too.
Vector3 EditableMesh::Vertex(int vertex) const { return Now().vertices.at(std::size_t(vertex)); }
const std::vector<MeshEdge>& EditableMesh::Edges() const { return Now().form->edges; }
int EditableMesh::FaceCount() const { return Now().form->FaceCount(); }

// Sides that two triangles of the face walk in opposite directions cancel out, and the rest is the
// outline. For triangles 0 1 2 and 0 2 3, the side 2-0 meets 0-2 and both go, leaving 0-1, 1-2,
// 2-3 and 3-0.
std::vector<int> EditableMesh::FaceVertices(int face) const {
    const State& state = Now();
    std::unordered_multimap<int, int> sides;
    for (int triangle : state.form->TrianglesOf(face))
        for (int i = 0; i < 3; ++i) {
            int from = state.form->Corner(triangle, i),
                to = state.form->Corner(triangle, (i + 1) % 3);
            auto [first, end] = sides.equal_range(to);
            auto back =
                std::find_if(first, end, [&](const auto& side) { return side.second == from; });
            if (back != end)
                sides.erase(back); // within the face
            else if (from != to)
                sides.emplace(from, to);
        }
    // A face with holes has several outlines, of which the longest goes around it.
    std::vector<int> longest;
    float most = 0;
    while (!sides.empty()) {
        std::vector<int> outline;
        float length = 0;
        int at = sides.begin()->first;
        // Follows each side to the one that begins where it ends, erasing as it goes, so the walk
        // must come to an end even where outlines touch in a vertex.
        for (auto side = sides.begin(); side != sides.end(); side = sides.find(at)) {
            outline.push_back(at);
            at = side->second;
            sides.erase(side);
        }
        for (std::size_t i = 0; i < outline.size(); ++i)
            length +=
                Vector3::Distance(Vertex(outline[i]), Vertex(outline[(i + 1) % outline.size()]));
        if (length > most) {
            most = length;
            longest = std::move(outline);
        }
    }
    return longest;
}

Vector3 EditableMesh::FaceNormal(int face) const {
    Vector3 normal;
    for (int triangle : Now().form->TrianglesOf(face))
        normal += Now().TriangleNormal(triangle);
    return normal.Normalised();
}

Vector3 EditableMesh::Middle(const MeshParts& parts) const {
    Vector3 sum;
    std::vector<int> vertices = Now().VerticesOf(parts);
    for (int vertex : vertices)
        sum += Vertex(vertex);
    // With no vertices the sum is divided by 1 and the middle is zero.
    return sum / float(std::max<std::size_t>(vertices.size(), 1));
}

int EditableMesh::FaceOf(int subMesh, int triangle) const {
    const MeshForm& form = *Now().form;
    // faceOf counts triangles through all submeshes in a row: if submesh 0 has 12, triangle 3 of
    // submesh 1 is number 15.
    for (int i = 0; i < subMesh; ++i)
        triangle += int(form.triangles.at(std::size_t(i)).size() / 3);
    return form.faceOf.at(std::size_t(triangle));
}

// -- Changes -----------------------------------------------------------------------------------------

void EditableMesh::Show(std::shared_ptr<const State> next) {
    // Taken before anything is written. It stays valid until the last line, because state_ holds
    // the form that long.
    const MeshForm* shown = Now().form.get();
    if (!mesh_)
        return;
    next->WriteTo(*mesh_, shown);
    // Noting the version after the write lets Now go on with this state instead of reading the
    // mesh back.
    version_ = mesh_->Version();
    if (next->form.get() != shown)
        Get<MeshRenderer>()->SetMaterials(next->materials);
    state_ = std::move(next);
}

void EditableMesh::Move(const MeshParts& parts, Vector3 way) {
    Transform(parts, Matrix4::Place(way, {}, Vector3::One));
}

void EditableMesh::Transform(const MeshParts& parts, const Matrix4& by) {
    // Works on a copy that shares its form with the old state, as only places move here.
    auto next = std::make_shared<State>(Now());
    std::vector<int> vertices = next->VerticesOf(parts);
    for (int vertex : vertices) {
        Vector3& place = next->vertices[std::size_t(vertex)];
        place = by.Point(place);
    }
    next->Bend(vertices);
    Show(std::move(next));
}

MeshParts EditableMesh::Extrude(const std::vector<int>& faces, float distance) {
    auto next = std::make_shared<State>(Now());
    next->Extrude(faces, distance);
    Show(std::move(next));
    return {.faces = faces}; // they keep their numbers
}

void EditableMesh::SetMaterial(const std::vector<int>& faces, const Ref<Material>& material) {
    auto next = std::make_shared<State>(Now());
    next->SetMaterial(faces, material);
    Show(std::move(next));
}

// Now runs first, so that state_ is filled and up to date. Later changes put another State in its
// place, and the saved one remains as it was.
std::shared_ptr<const EditableMesh::State> EditableMesh::Save() const { return Now(), state_; }

void EditableMesh::Restore(const std::shared_ptr<const State>& state) { Show(state); }

} // namespace engine
