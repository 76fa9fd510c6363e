// ObjReader: fills a model from an .obj file, as which the models that users build are stored: one node for
// each group, in the file's order. What they are made of is told elsewhere.
#pragma once

#include "engine/models/Model.h"

#include <map>

namespace engine {

class ObjReader {
public:
    explicit ObjReader(Model& model) : model_(model) {}
    // Users send such files: nothing they say of numbers and sizes is believed.
    Result<void> Read(std::string_view text);

private:
    using Corner = std::array<int, 3>; // its place, picture point and normal in the lists; -1: none

    void ReadLine(std::string_view line);
    std::array<float, 3> ReadNumbers(std::string_view words, int count);
    void ReadFace(std::string_view words);
    Corner ReadCorner(std::string_view word);
    void FinishGroup();
    void Fail(std::string mistake);

    Model& model_;
    std::string mistake_;
    std::size_t budget_ = std::size_t(96) << 20; // of memory
    std::vector<std::array<float, 3>> lists_[3]; // places, picture points, normals

    std::string group_; // its name
    std::map<Corner, std::uint32_t> known_;
    std::vector<Corner> corners_;
    std::vector<std::uint32_t> triangles_;
};

} // namespace engine
