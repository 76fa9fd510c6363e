// ModelDratfDataS: the models of an unfinished work in the model builder, as the server keeps them.
#pragma once

namespace MoxSaveMaterial {
class SaveMaterialData;
}

class ModelDratfSegment final : public Record {
    DESCRIBED(ModelDratfSegment)

    Vector3 position; // in the world, as the next
    Quaternion rotate;
    Vector3 localscale{1, 1, 1};
    List<Vector3> vertices;
    List<Vector2> uvs; // empty, or one for each vertex, as the next
    List<Vector3> normals;
    int subMeshCount = 0;
    List<Shared<MoxSaveMaterial::SaveMaterialData>> matShader; // one for each sub-mesh
    List<List<int>> triangles;                                 // likewise
};

class ModelDratfDataS final : public Record {
    DESCRIBED(ModelDratfDataS)

    List<Shared<ModelDratfSegment>> modelDratfSegments;

    std::string Write() const; // as JSON
    // Packed, each byte as a number: "31/139/8/...".
    static std::string Pack(const std::string& json);
    static Result<Shared<ModelDratfDataS>> Unpack(const std::string& text);
};
