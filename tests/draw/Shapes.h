// Shapes: simple meshes and materials for tests of drawing.
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"

// A square of one unit that faces -z.
inline Ref<engine::Mesh> Square() {
    auto mesh = Create<engine::Mesh>("square");
    mesh->SetPoints({{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}});
    mesh->SetUvs({{0, 0}, {0, 1}, {1, 1}, {1, 0}});
    mesh->SetTriangles(0, {0, 1, 2, 0, 2, 3});
    mesh->ComputeNormals();
    return mesh;
}

// Shines by itself, so that its colour doesn't depend on any light.
inline Ref<engine::Material> Glowing(Colour colour) {
    auto material = Create<engine::Material>("surface");
    material->SetColour("_BaseColor", Colour::Black);
    material->SetFloat("_Smoothness", 0);
    material->SetColour("_EmissionColor", colour);
    material->SetKeyword("_EMISSION", true);
    return material;
}

inline Ref<Node> Place(const Ref<engine::Mesh>& mesh, const Ref<engine::Material>& material,
                       Vector3 position, Vector3 scale = Vector3::One) {
    auto node = Create<Node>("Thing");
    node->SetPosition(position);
    node->SetLocalScale(scale);
    auto renderer = node->Add<engine::MeshRenderer>();
    renderer->SetMesh(mesh);
    renderer->SetMaterials({material});
    return node;
}
