// FbxExportGameModel: writes what stands below a node as an .obj file, the form in which models that users build are stored.
// engine/models/ObjReader.h reads it.
// Not in use yet: ExportObjs.
#pragma once

namespace engine {
class Material;
class Mesh;
} // namespace engine

class FbxExportGameModel {
public:
    using Materials = std::vector<Ref<engine::Material>>;

    // One file with all meshes, and one with their colours beside it. With `exchangeCoordinate` x is mirrored, as other tools
    // have it; with `compress` places, normals and picture points that are the same are written once. The callback gets
    // whether it worked, and the file.
    static void ExportObj(const Ref<Node>& go, const std::string& outputPath,
                          bool exchangeCoordinate, bool compress,
                          const Callback<bool, std::string>& callback);
    // A file for each mesh, in a folder.
    static void ExportObjs(const Ref<Node>& go, const std::string& outputDir,
                           bool exchangeCoordinate, bool compress);

    // Adds a mesh. The three numbers tell how many places, normals and picture points the file has.
    static void ExportMeshToObj(const Node& trans, const engine::Mesh& mesh, std::string& sw,
                                const Materials& materials, int& currentIndex,
                                int& currentNormalIndex, int& currentUVIndex,
                                bool exchangeCoordinate, bool compress);
    static void ExportMaterialToObj(const engine::Material& mat, std::string& sb);

private:
    // How often each name came in this file.
    static inline PerWorld<Map<std::string, int>> meshNameCountDic;
};
