// ModelReader: fills a model from a glTF file.
#pragma once

#include "engine/models/MaterialReader.h"
#include "engine/models/Model.h"

#include <map>
#include <set>

namespace engine {

class ModelReader {
public:
    static Result<Ref<Model>> Make(GltfFile& file, std::string name);

private:
    ModelReader(GltfFile& file, Model& model) : file_(file), model_(model), materials_(file) {}
    void Read(); // what is wrong is the file's mistake
    void AddNode(const Json& number, int parent, const std::string& path, int depth);
    void ReadPlace(const Json& node, Model::Part& part);
    void AddMesh(const Json& node, Model::Part& part);

    GltfFile& file_;
    Model& model_;
    MaterialReader materials_;
    std::map<long long, int> parts_; // by the nodes' numbers
    std::map<long long, std::string> paths_;
    std::map<std::pair<long long, long long>, Ref<Mesh>> meshes_; // with their skins
};

} // namespace engine
