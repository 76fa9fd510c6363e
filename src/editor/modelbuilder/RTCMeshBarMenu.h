// RTCMeshBarMenu: shows what the mesh tool can do, each time with a new cube.
#pragma once

#include "engine/modelling/MeshTool.h"

class RTCMeshBarMenu {
public:
    static Ref<Node> CreatePrimitive(); // somewhere around the origin
    static Ref<engine::EditableMesh> CreateAndMakeEditableObject();
    static void SelectFace();
    static void SelectEdge();
    static void SelectVertex();
    static void ExtrudeFace();
    static void MoveFace();
    static void RotateFace();
    static void Scale();
    static void ApplyMaterial();

private:
    static void Select(engine::MeshMode mode, const engine::MeshParts& parts);
};
