// ClipReader: makes clips from the animations of a glTF file.
#pragma once

#include "engine/models/GltfFile.h"
#include "engine/scene/Clip.h"

#include <map>

namespace engine {

class ClipReader {
public:
    // The paths go by the nodes' numbers; nodes without one are no part of the model.
    ClipReader(GltfFile& file, const std::map<long long, std::string>& paths)
        : file_(file), paths_(paths) {}

    Shared<Clip> Read(const Json& animation);

private:
    // The keys of one thing as the file has them, `parts` numbers for each.
    struct Track {
        std::vector<float> times, numbers;
        int parts = 0;
        bool isStepped = false, isCurved = false; // curved: slope, value and slope for each time

        const float* At(std::size_t key) const {
            return &numbers[(isCurved ? key * 3 + 1 : key) * parts];
        }
        bool IsConstant() const;
    };
    void AddCurves(Clip& clip, const Json& node, const std::string& path, const Json& channel,
                   const Json& sampler);
    void AddShapes(Clip& clip, const Json& node, const std::string& path, const Track& track);
    Track TrackOf(const Json& sampler, int parts);
    ClipKeys KeysOf(const Track& track) const;

    GltfFile& file_;
    const std::map<long long, std::string>& paths_;
    float start_ = 0;
};

} // namespace engine
