/*
 * Demonstrates the mesh tool on fresh cubes. Select makes a cube, hands it to the tool, sets the
 * mode and chooses parts; the functions that extrude, pull or colour begin with SelectFace and
 * work on the face it chose. Earlier cubes aren't removed here, so each call adds one.
 */
#include "editor/modelbuilder/RTCMeshBarMenu.h"

#include "engine/draw/MeshRenderer.h"
#include "util/UtilTool.h"

using engine::EditableMesh, engine::MeshMode, engine::MeshTool;

Ref<Node> RTCMeshBarMenu::CreatePrimitive() {
    auto cube = Create<Node>("Cube");
    Vector3 place;
    // Each coordinate lies between -3 and 3, and places outside the ball of radius 3 are drawn
    // again: (2, 2, 2) has length 3.46 and is rejected, (1, 2, 2) has length 3 and stays.
    do {
        auto random = [] { return float(std::rand()) / float(RAND_MAX) * 6 - 3; };
        place = {random(), random(), random()};
    } while (place.Length() > 3);
    cube->SetPosition(place);
    auto renderer = cube->Add<engine::MeshRenderer>();
    renderer->SetMesh(engine::MakeShape(engine::ShapeKind::Cube));
    renderer->SetMaterials({Create<engine::Material>("surface")});
    return cube;
}

Ref<EditableMesh> RTCMeshBarMenu::CreateAndMakeEditableObject() {
    return CreatePrimitive()->Add<EditableMesh>();
}

void RTCMeshBarMenu::Select(MeshMode mode, const engine::MeshParts& parts) {
    auto tool = MeshTool::Inst();
    // The mesh comes first, because the parts are numbers that only mean something within it.
    tool->SetWhole(CreateAndMakeEditableObject());
    tool->SetMode(mode);
    tool->SetParts(parts);
}

void RTCMeshBarMenu::SelectFace() { Select(MeshMode::Face, {.faces = {1}}); }
void RTCMeshBarMenu::SelectEdge() { Select(MeshMode::Edge, {.edges = {{0, 1}}}); }
void RTCMeshBarMenu::SelectVertex() { Select(MeshMode::Vertex, {.vertices = {5}}); }

void RTCMeshBarMenu::ExtrudeFace() {
    SelectFace();
    MeshTool::Inst()->Extrude(5);
}

template <class Change>
static void Pull(Change&& change) {
    RTCMeshBarMenu::SelectFace();
    auto tool = MeshTool::Inst();
    tool->Begin();
    change(*tool);
    tool->End();
}

void RTCMeshBarMenu::MoveFace() {
    Pull([](MeshTool& tool) { tool.Move({1, 1, 1}); });
}
void RTCMeshBarMenu::RotateFace() {
    Pull([](MeshTool& tool) { tool.Rotate(Quaternion::FromAxis(Vector3::Up, 45)); });
}
void RTCMeshBarMenu::Scale() {
    Pull([](MeshTool& tool) { tool.Scale({2, 2, 2}); });
}

void RTCMeshBarMenu::ApplyMaterial() {
    SelectFace();
    auto red = Create<engine::Material>("surface");
    red->SetColour("_BaseColor", Colour(1, 0, 0, 1));
    MeshTool::Inst()->ApplyMaterial(red);
}
