/*
 * Keeps which mesh is edited, in which mode and which of its parts are chosen, and turns taps and
 * handles into changes that can be undone. TapAt finds a part through PartAt and chooses it with
 * SetParts. Handles call Begin, then Move, Rotate or Scale as often as they like, then End, which
 * makes a single step of it all. Steps hold the saved states before and after. Whatever changes
 * the mode, the mesh or the choice calls End first, so that a running pull is recorded with what
 * it belonged to.
 */
#include "engine/modelling/MeshTool.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/editing/MeshRay.h"
#include "engine/editing/SceneView.h"
#include "engine/modelling/MeshPartsView.h"
#include "engine/modelling/MeshState.h"

namespace engine {

DESCRIBE(MeshTool, Behaviour)

static PerWorld<Ref<MeshTool>> now;

Ref<MeshTool> MeshTool::Inst() { return *now; }

// The newest tool becomes the one of its world. Its view is a node below it, on the same layer.
void MeshTool::Created() {
    *now = Ref<MeshTool>(this);
    auto view = Create<Node>("Parts", Ref<Node>(&ThisNode()));
    view->SetLayer(ThisNode().Layer());
    view->Add<MeshPartsView>()->tool = Ref<MeshTool>(this);
}

void MeshTool::FirstRun() {
    if (auto editor = Editor::Inst())
        editor->steps.begins.Add({this, &MeshTool::End});
}

// -- What is chosen ----------------------------------------------------------------------------------

void MeshTool::SetMode(MeshMode mode) {
    if (mode == mode_)
        return;
    // Must come before the mode changes, because AddStep stores the mode with the step. The choice
    // is emptied after it, so listeners to selectionChanged see the new mode.
    End();
    MeshMode old = std::exchange(mode_, mode);
    SetParts({});
    modeChanged(old);
}

void MeshTool::SetWhole(const Ref<EditableMesh>& mesh) {
    if (mesh == whole_)
        return;
    End();
    whole_ = mesh;
    // Set directly, as SetParts would stay silent if nothing had been chosen, and the listeners
    // must still hear of the new mesh.
    parts_ = {};
    selectionChanged();
}

void MeshTool::SetParts(MeshParts parts) {
    if (parts == parts_)
        return;
    End();
    parts_ = std::move(parts);
    selectionChanged();
}

bool MeshTool::IsThere() const {
    return (mode_ == MeshMode::Vertex || mode_ == MeshMode::Edge || mode_ == MeshMode::Face) &&
           whole_ && whole_->ThisNode().IsActive() && !parts_.IsEmpty();
}

// -- Changes -----------------------------------------------------------------------------------------

// What has been done to the mesh since `before` becomes a step, which brings back what was chosen, too.
void MeshTool::AddStep(const MeshParts& partsBefore,
                       const std::shared_ptr<const EditableMesh::State>& before) {
    // Forms are compared by pointer, vertices by value, so a handle that was touched but not moved
    // leaves no step.
    auto after = whole_->Save();
    if (after->form == before->form && after->vertices == before->vertices)
        return;
    // The step may run much later, when the mesh is gone or the tool is busy elsewhere. Part
    // numbers mean something just for this mesh in this mode, so otherwise the choice is left
    // alone. The mesh is restored first, so that the numbers fit it.
    auto go = [tool = Ref<MeshTool>(this), mesh = whole_, mode = mode_](const auto& state,
                                                                        const MeshParts& parts) {
        if (!mesh)
            return;
        mesh->Restore(state);
        if (tool && tool->whole_ == mesh && tool->mode_ == mode)
            tool->SetParts(parts);
    };
    if (auto editor = Editor::Inst())
        editor->steps.Add(
            {[=] { go(before, partsBefore); }, [=, parts = parts_] { go(after, parts); }});
}

void MeshTool::Extrude(float distance) {
    End();
    if (!whole_ || parts_.faces.empty())
        return;
    auto before = whole_->Save();
    MeshParts partsBefore = parts_;
    // The extruded mesh has a choice of its own, which must be in place before AddStep, since that
    // copies parts_ for the way forward.
    parts_ = whole_->Extrude(parts_.faces, distance);
    AddStep(partsBefore, before);
    selectionChanged();
}

void MeshTool::ApplyMaterial(const Ref<Material>& material) {
    End();
    if (!whole_ || parts_.faces.empty())
        return;
    auto before = whole_->Save();
    whole_->SetMaterial(parts_.faces, material);
    AddStep(parts_, before);
}

static void SetActive(const Ref<Node>& node, bool on) {
    if (node)
        node->SetActive(on);
}

Ref<EditableMesh> MeshTool::CreateShape(ShapeKind kind) {
    auto node = Create<Node>(EnumName(kind));
    if (auto view = Node::FindBehaviour<SceneView>())
        node->SetPosition(view->PlacementPoint());
    auto renderer = node->Add<MeshRenderer>();
    auto plain = Create<Material>("surface");
    renderer->SetMaterials({plain});
    renderer->OwnMaterials(); // a copy, which ends with the shape
    DestroyNow(plain);
    auto mesh = node->Add<EditableMesh>();
    mesh->Own(MakeShape(kind));
    // Undoing hides the shape instead of destroying it, so redoing finds the same node, and later
    // steps that refer to its mesh still work.
    if (auto editor = Editor::Inst())
        editor->steps.Add({[=] { SetActive(node, false); }, [=] { SetActive(node, true); }});
    return mesh;
}

// -- Tapping -----------------------------------------------------------------------------------------

bool MeshTool::TapAt(Vector2 pixel) {
    // False means that the tap isn't the tool's business. True also comes back when nothing was
    // hit, and then the choice is emptied.
    auto view = Node::FindBehaviour<SceneView>();
    if (mode_ == MeshMode::Object || mode_ == MeshMode::Custom || !view || !view->camera)
        return false;
    auto node = view->At(pixel);
    auto there = node ? node->GetBelow<EditableMesh>() : Ref<EditableMesh>();
    MeshParts found;
    // A finger at a point or an edge may well stand beside its model.
    if (whole_ && whole_->ThisNode().IsActive() &&
        (mode_ != MeshMode::Face || !there || there == whole_))
        found = PartAt(*view->camera, pixel);
    // PartAt searches whole_, so the other mesh has to be set before the second search. One tap
    // thus changes the model and chooses a part of it.
    if (found.IsEmpty() && there && there != whole_) {
        if (auto editor = Editor::Inst())
            editor->Select(node);
        SetWhole(there);
        found = PartAt(*view->camera, pixel);
    }
    SetParts(std::move(found));
    return true;
}

// Points and edges count as far as a thumb reaches, if nothing of the model lies in front of them.
MeshParts MeshTool::PartAt(const Camera& camera, Vector2 pixel) const {
    const Matrix4 place = whole_->ThisNode().ToWorld();
    auto mesh = whole_->GetMesh();
    if (!mesh)
        return {};
    const Vector2 size = camera.PixelSize();
    // Reaches are given for a shorter side of 1080 pixels; at 2160 the unit is 2, and 64 becomes
    // 128 pixels.
    const float unit = std::min(size.x, size.y) / 1080;
    if (mode_ == MeshMode::Face) {
        auto hit = CastRay(camera.ScreenToRay(pixel), *mesh, place);
        // If the ray misses, eight more are tried in a circle around the finger, and the first
        // that hits wins.
        for (int degrees = 0; !hit && degrees < 360;
             degrees += 45) { // a finger is wider than some faces
            Vector3 aside = Quaternion::FromAxis(Vector3::Forward, float(degrees)) * Vector3::Right;
            hit = CastRay(camera.ScreenToRay(pixel + Vector2(aside) * (24 * unit)), *mesh, place);
        }
        return hit ? MeshParts{.faces = {whole_->FaceOf(hit->subMesh, hit->triangle)}}
                   : MeshParts();
    }

    struct Near {
        float distance;
        int number;
        Vector3 point;
    };
    std::vector<Near> near;
    std::vector<Vector3> seen;
    for (int i = 0; i < whole_->VertexCount(); ++i)
        seen.push_back(camera.WorldToScreen(place.Point(whole_->Vertex(i))));
    const float reach = 64 * unit;
    auto add = [&](int number, Vector3 a, Vector3 b) {
        // An end at or before the near plane has no usable place on the screen.
        if (a.z <= camera.nearest || b.z <= camera.nearest)
            return;
        // The nearest place on the line from a to b, with `along` from 0 to 1. A vertex comes as a
        // line without length: the lower bound avoids 0 / 0 and `along` is 0.
        Vector2 from(a), way(b - a);
        float along = std::clamp(
            Vector2::Dot(pixel - from, way) / std::max(way.LengthSquared(), 1e-6f), 0.0f, 1.0f);
        float distance = Vector2::Distance(pixel, from + way * along);
        if (distance < reach) {
            Vector2 point = from + way * along;
            // Depth isn't even along a line on the screen, but its inverse is: halfway between
            // depths 2 and 10 it is 1 / 0.3 = 3.33, not 6.
            near.push_back(
                {distance, number, {point.x, point.y, 1 / std::lerp(1 / a.z, 1 / b.z, along)}});
        }
    };
    const auto& edges = whole_->Edges();
    if (mode_ == MeshMode::Vertex)
        for (int i = 0; i < int(seen.size()); ++i)
            add(i, seen[std::size_t(i)], seen[std::size_t(i)]);
    else
        for (int i = 0; i < int(edges.size()); ++i)
            add(i, seen[std::size_t(edges[std::size_t(i)].from)],
                seen[std::size_t(edges[std::size_t(i)].to)]);
    std::ranges::sort(near, {}, &Near::distance);
    // Each try casts a ray at the mesh, so a crowded spot ends after the nearest 32.
    constexpr std::size_t tried = 32;
    for (std::size_t i = 0; i < std::min(near.size(), tried); ++i) {
        const Vector3 point = camera.ScreenToWorld(near[i].point);
        const Ray ray = camera.ScreenToRay(Vector2(near[i].point));
        auto hit = CastRay(ray, *mesh, place);
        // The ray also hits the surface that the part lies on, hence the tolerance: at a distance
        // of 10, what is hit before 9.95 hides the part. No hit means that it is free, as at the
        // outline.
        if (hit && hit->distance < Vector3::Distance(ray.origin, point) * 0.995f)
            continue;
        if (mode_ == MeshMode::Vertex)
            return {.vertices = {near[i].number}};
        return {.edges = {edges[std::size_t(near[i].number)]}};
    }
    return {};
}

// -- What the handles do -----------------------------------------------------------------------------

Vector3 MeshTool::Place() const { return whole_->ThisNode().PointToWorld(whole_->Middle(parts_)); }

// As the model stands, but turned so that one axis stands upright on what is chosen.
Quaternion MeshTool::Turn() const {
    auto editor = Editor::Inst();
    if (editor && editor->Turning() == PivotRotation::Global)
        return {};
    Quaternion turn = whole_->ThisNode().Rotation();
    if (parts_.faces.size() != 1)
        return turn;
    // Of the six directions the one closest to the normal is tilted onto it, which turns the
    // handles least. For (0, 0.8, 0.6) that is Up. The small margin keeps the first of equal ones,
    // so rounding can't make the handles jump.
    Vector3 normal = whole_->FaceNormal(parts_.faces[0]), nearest;
    for (Vector3 axis : {Vector3::Right, Vector3::Up, Vector3::Forward})
        for (Vector3 way : {axis, -axis})
            if (Vector3::Dot(way, normal) > Vector3::Dot(nearest, normal) + 1e-4f)
                nearest = way;
    return nearest == Vector3() ? turn : turn * Quaternion::FromTo(nearest, normal);
}

void MeshTool::Begin() {
    End();
    if (!IsThere())
        return;
    // Place and turn are kept from the start, because both would wander with the parts while these
    // are moved.
    pulled_ = whole_->Save();
    pulledPlace_ = Place();
    pulledTurn_ = Turn();
}

// `by` is the whole way since Begin, in the world, not what was added last. So the saved state is
// brought back first: a Move by 1 and then by 2 ends at 2, not 3.
void MeshTool::Pull(const Matrix4& by) {
    if (!pulled_ || !whole_)
        return;
    Matrix4 place = whole_->ThisNode().ToWorld();
    whole_->Restore(pulled_);
    // Read from the right: from the model to the world, the change there, and back.
    whole_->Transform(parts_, place.Inverse() * by * place);
}

void MeshTool::Move(Vector3 way) { Pull(Matrix4::Place(way, {}, Vector3::One)); }

void MeshTool::Rotate(Quaternion by) {
    // The middle of the choice goes to the origin, is turned there and goes back; otherwise the
    // parts would circle around the world's origin.
    Pull(Matrix4::Place(pulledPlace_, by, Vector3::One) *
         Matrix4::Place(-pulledPlace_, {}, Vector3::One));
}

void MeshTool::Scale(Vector3 by) {
    // Scales along the axes that the handles had at the start, about the place where they stood.
    Matrix4 there = Matrix4::Place(pulledPlace_, pulledTurn_, Vector3::One);
    Pull(there * Matrix4::Place({}, {}, by) * there.Inverse());
}

void MeshTool::End() {
    // Emptied before the step is added, so that an End called meanwhile finds nothing and one pull
    // can't become two steps.
    auto before = std::exchange(pulled_, nullptr);
    if (before && whole_)
        AddStep(parts_, before);
}

} // namespace engine
