// GltfFile: the JSON and the numbers of a glTF 2.0 file. Nothing it says of sizes and places is
// believed. The first mistake stays in Mistake(); what is asked for after it comes empty.
#pragma once

#include "engine/data/Json.h"
#include "engine/image/Image.h"

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class GltfFile {
public:
    // Either form, .glb or .gltf; the bytes stay where they are meanwhile. Other files are read from `folder` of
    // content/, if it isn't empty.
    GltfFile(std::string_view bytes, std::string_view folder);

    const std::string& Mistake() const { return mistake_; }
    void Fail(std::string mistake) {
        if (mistake_.empty())
            mistake_ = std::move(mistake);
    }

    const Json& Root() const { return root_; }
    // An entry of a top-level list, such as "meshes", by a number that stands in the file.
    const Json& Entry(std::string_view list, const Json& number);

    int PartsOf(const Json& accessor); // 3 for vectors of three
    // All numbers of an accessor, `parts` each, with whole ones as fractions where it says so.
    std::vector<float> Floats(const Json& accessor, int parts);
    // Whole numbers below `limit`.
    std::vector<std::uint32_t> WholeNumbers(const Json& accessor, int parts, std::uint32_t limit);
    Result<Image> Picture(const Json& number); // by its number in the file
    void DecodePictures();                     // all of them, before they are asked for

private:
    struct View {
        std::string_view bytes;
        std::size_t stride = 0;
    };
    struct Numbers { // of an accessor, as they lie in the file
        std::string_view bytes;
        std::size_t stride = 0, count = 0;
        int type = 0;
        bool isFraction = false;
    };
    void ReadBinary(std::string_view bytes);
    void ReadJson(std::string_view text, std::string_view binary);
    std::string ReadUri(const std::string& uri);
    // It lies in a part of the buffers, in the JSON or beside it.
    std::string ReadPicture(const Json& image);
    View FindView(const Json& number);
    Numbers FindNumbers(const Json& accessor, int parts);
    template <class T, class Take>
    std::vector<T> Read(const Json& accessor, int parts, Take take);

    std::string folder_, mistake_;
    Json root_;
    std::vector<std::string_view> buffers_;
    std::deque<std::string> others_;              // buffers that don't lie in the file's own bytes
    std::map<long long, Result<Image>> pictures_; // decoded before they were asked for
};

} // namespace engine
