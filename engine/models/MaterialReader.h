// MaterialReader: makes materials and their textures from those of a glTF file, each once.
#pragma once

#include "engine/gfx/Material.h"
#include "engine/models/GltfFile.h"

#include <map>

namespace engine {

class MaterialReader {
public:
    explicit MaterialReader(GltfFile& file) : file_(file) {}

    Ref<Material> Find(const Json& number); // the plain white one for none

    // By their number in the file; -1 for the white one.
    std::map<long long, Ref<Material>> materials;
    std::map<long long, Ref<Texture>> textures;

private:
    void Read(const Json& from, Material& material);
    Ref<Texture> FindTexture(const Json& info);

    GltfFile& file_;
};

} // namespace engine
