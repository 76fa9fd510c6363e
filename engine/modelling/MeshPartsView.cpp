/*
 * Draws the points, edges and faces of the mesh that a tool works on as cards and bands turned to
 * the eye. Follow sets the bounds, empty when there is nothing to show; AddTo then builds two
 * layers, first the mesh's own parts, then the chosen ones. Both layers go through one scratch
 * ribbon, which is written to the layer's buffer and cleared before the next layer begins.
 */
#include "engine/modelling/MeshPartsView.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Ribbon.h"
#include "engine/modelling/MeshState.h"
#include "engine/modelling/MeshTool.h"

namespace engine {

DESCRIBE(MeshPartsView, Renderer)

MeshPartsView::~MeshPartsView() = default;

static const Colour Ink{0.14f, 0.13f, 0.29f, 0.55f}, Paper{1, 1, 1, 1}, Chosen{1, 0.42f, 0.33f, 1};

// Of a finer mesh only what is chosen shows: the rest would cover it.
constexpr std::size_t MostParts = 3000;

void MeshPartsView::Created() {
    Renderer::Created();
    SetCastsShadows(false);
    SetMaterials({SoftDots(), SoftDots()});
    auto chosen = OwnMaterial(1); // seen through the model
    chosen->SetInt("_ZTest", 0);
    chosen->SetQueue(3500);
}

// AddTo uses the tool and its mesh without asking again, so both are tested here. Bounds are
// emptied first, so that a mesh that went away leaves none behind.
void MeshPartsView::Follow() {
    bounds_ = {};
    auto mesh = tool ? tool->Whole() : Ref<EditableMesh>();
    if (mesh && mesh->ThisNode().IsActive() && tool->Mode() != MeshMode::Object && mesh->GetMesh())
        bounds_ = mesh->GetMesh()->Bounds().Placed(mesh->ThisNode().ToWorld()).Grown(0.1f);
}

namespace {

// Draws what is as wide on the screen wherever it stands, a little in front of the surface below it.
class Pen {
public:
    Pen(const DrawView& view, const Matrix4& place) : view_(view), place_(place) {
        const float* m = view.toView.m;
        auto across = [&](Vector3 way, int row) {
            return std::abs(m[row] * way.x + m[row + 4] * way.y + m[row + 8] * way.z);
        };
        // The larger of the two scales belongs to the shorter side of the screen, which spans 2 in
        // clip space. With a scale of 1.5 a unit is 2 / 1080 / 1.5 = 0.00123 at depth 1, so a dot
        // of width 30 at depth 10 is 0.37 wide in the world.
        unit_ = 2 / 1080.0f / std::max({across(view.right, 0), across(view.up, 1), 1e-6f});
        ribbon.Clear();
    }

    Vector3 At(Vector3 local) const {
        Vector3 point = place_.Point(local);
        // Moved 0.4% of the way to the eye, 0.04 at a distance of 10, so that the surface doesn't
        // flicker through.
        return point + (view_.eye - point) * 0.004f;
    }
    void Dot(Vector3 local, float width, Colour colour) {
        Vector3 point = At(local);
        float half = UnitAt(point) * width / 2;
        ribbon.AddCard(point, view_.right * half, view_.up * half, {0, 0, 1, 1}, colour);
    }
    void Line(Vector3 from, Vector3 to, float width, Colour colour) {
        Vector3 a = At(from), b = At(to);
        // Square to both the line and the view, so the band shows its full width. Both ends get
        // the width of their own depth, or the far end would look thinner.
        Vector3 side = Vector3::Cross(b - a, a - view_.eye).Normalised() * (width / 2);
        ribbon.AddEdge(a + side * UnitAt(a), a - side * UnitAt(a), 0.5f, colour, true);
        ribbon.AddEdge(b + side * UnitAt(b), b - side * UnitAt(b), 0.5f, colour, false);
    }

    Ribbon& ribbon = Ribbon::Scratch();

private:
    // On a screen whose shorter side has 1080 of them.
    float UnitAt(Vector3 p) const {
        const float* m = view_.toView.m;
        // Behind the eye the depth is negative; 0 lets the width vanish there instead of turning
        // the band over.
        return unit_ * std::max(m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15], 0.0f);
    }

    const DrawView& view_;
    Matrix4 place_;
    float unit_;
};

} // namespace

void MeshPartsView::AddTo(DrawList& list) {
    const EditableMesh& mesh = *tool->Whole();
    const EditableMesh::State& state = mesh.Now();
    const MeshParts& parts = tool->Parts();
    auto at = [&](int vertex) { return state.vertices[std::size_t(vertex)]; };
    auto exists = [&](int vertex) { return vertex >= 0 && vertex < int(state.vertices.size()); };
    Pen pen(list.View(), mesh.ThisNode().ToWorld());
    // The pen gives points in the world already, so a place of its own would move them twice.
    SetPlace({});
    auto finish = [&](int material) {
        auto& buffer = buffers_[material];
        pen.ribbon.WriteTo(buffer);
        pen.ribbon.Clear();
        if (buffer->IndexCount() > 0)
            list.Add(*this,
                     {.buffer = buffer.get(), .count = buffer->IndexCount(), .material = material});
    };

    // Edges and vertices are counted apart: a finely cut flat face has few edges but many
    // vertices, and then shows its outline without dots.
    if (mesh.Edges().size() <= MostParts)
        for (MeshEdge edge : mesh.Edges())
            pen.Line(at(edge.from), at(edge.to), 5, Ink);
    if (tool->Mode() == MeshMode::Vertex && state.vertices.size() <= MostParts)
        for (Vector3 vertex : state.vertices) {
            // The smaller white dot must come second: it leaves a dark ring 5 wide.
            pen.Dot(vertex, 30, {Ink.r, Ink.g, Ink.b, 1});
            pen.Dot(vertex, 20, Paper);
        }
    finish(0);

    for (int face : parts.faces)
        for (int triangle : state.form->TrianglesOf(face))
            pen.ribbon.AddTriangle(pen.At(at(state.form->Corner(triangle, 0))),
                                   pen.At(at(state.form->Corner(triangle, 1))),
                                   pen.At(at(state.form->Corner(triangle, 2))),
                                   {Chosen.r, Chosen.g, Chosen.b, 0.5f});
    // On whatever colour: bright between white lines.
    for (auto [wider, colour] : {std::pair{1.7f, Paper}, {1.0f, Chosen}}) {
        // The white pass comes first and is 22.1 wide, so the coloured one of 13 leaves about 4.5
        // of white on either side. Chosen numbers may be older than the mesh, hence the test.
        for (MeshEdge edge : parts.edges)
            if (exists(edge.from) && exists(edge.to))
                pen.Line(at(edge.from), at(edge.to), 13 * wider, colour);
        for (int face : parts.faces) {
            const std::vector<int> outline = mesh.FaceVertices(face);
            for (std::size_t i = 0; i < outline.size(); ++i)
                pen.Line(at(outline[i]), at(outline[(i + 1) % outline.size()]), 13 * wider, colour);
        }
        for (int vertex : parts.vertices)
            if (exists(vertex))
                pen.Dot(at(vertex), 30 * wider, colour);
    }
    finish(1);
}

} // namespace engine
