// GltfText: a small glTF file for tests: a flag of two triangles on two bones, its shape "wide", and
// a clip that lets it wave.
#pragma once

#include "engine/data/Encode.h"
#include "engine/data/Json.h"

#include <cstdint>
#include <string>
#include <vector>

// Builds a small skinned and animated model in memory and writes it in both forms of glTF. The
// constructor passes its number arrays to Add, which packs them into `data` and gives back the
// index by which the JSON refers to them. It then describes meshes, skin and animation, and stores
// the collected accessors and views last. Text puts the data inside the JSON as base64, and Binary
// appends it as a chunk. `json` and `data` are public, so a test can alter them before writing.
class GltfText {
public:
    GltfText() {
        using F = std::vector<float>;
        // Facing z, in the axes of the file: the points run from its left to its right.
        int points = Add("VEC3", F{0, 1, 0, 0, 0, 0, 2, 0, 0, 2, 1, 0});
        int normals = Add("VEC3", F{0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1});
        int uvs = Add("VEC2", F{0, 0, 0, 1, 1, 1, 1, 0});
        // Four joints for each point. The two at the left follow joint 0 and the two at the right
        // joint 1; these are places in the skin's list, not node numbers.
        int joints =
            Add("VEC4", std::vector<std::uint16_t>{0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0});
        int weights = Add("VEC4", F{1, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 1, 0, 0, 0});
        int left = Add("SCALAR", std::vector<std::uint16_t>{0, 1, 2});
        int right = Add("SCALAR", std::vector<std::uint16_t>{0, 2, 3});
        // Offsets, not places: the two points at the right go 1 further, so at full weight the
        // flag is 3 wide instead of 2.
        int wide = Add("VEC3", F{0, 0, 0, 0, 0, 0, 1, 0, 0, 1, 0, 0});
        // Two matrices written column by column. The second moves by -1 in x, which undoes the
        // resting place of Tip at x = 1, so the unmoved skeleton leaves the flag as it is.
        int bind = Add("MAT4", F{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0,  0, 0, 1,
                                 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -1, 0, 0, 1});
        // Shared by all the clip's channels. The first key is at 0.5 s and not at 0, so there is
        // time before the motion begins.
        int times = Add("SCALAR", F{0.5, 1.5});
        // Quaternions as x, y, z, w: first no turn, then 90 degrees about y, since 0.7071 is both
        // the sine and the cosine of 45.
        int turns = Add("VEC4", F{0, 0, 0, 1, 0, 0.70710678f, 0, 0.70710678f}); // to the left
        int still = Add("VEC3", F{1, 0, 0, 1, 0, 0});
        int slides = Add("VEC3", F{0, 0, 0, 3, 0, 0});
        int shapes = Add("SCALAR", F{0, 1});

        using Json = engine::Json;
        auto attributes = Json::Object({{"POSITION", points},
                                        {"NORMAL", normals},
                                        {"TEXCOORD_0", uvs},
                                        {"JOINTS_0", joints},
                                        {"WEIGHTS_0", weights}});
        // Both triangles use the same points and the same shape target; only indices and material
        // differ. The flag is thus one mesh in two parts.
        auto part = [&](int triangles, int material) {
            return Json::Object({{"attributes", attributes},
                                 {"indices", triangles},
                                 {"material", material},
                                 {"targets", Json::Array({Json::Object({{"POSITION", wide}})})}});
        };
        // The order of the nodes matters: Rig is 0, Pole 1, Tip 2 and Flag 3, and the skin's
        // joints and the clip's channels below use these numbers.
        json = *Json::Parse(R"({"asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}],
            "nodes": [{"name": "Rig", "children": [1, 3]},
                      {"name": "Pole", "children": [2]},
                      {"name": "Tip", "translation": [1, 0, 0]},
                      {"name": "Flag", "mesh": 0, "skin": 0}],
            "materials": [{"name": "red", "pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1],
                                                                   "roughnessFactor": 0.25}},
                          {"name": "glass", "alphaMode": "BLEND", "doubleSided": true}]})");
        json.Set("meshes",
                 Json::Array({Json::Object(
                     {{"name", "flag"},
                      {"primitives", Json::Array({part(left, 0), part(right, 1)})},
                      {"extras", Json::Object({{"targetNames", Json::Array({"wide"})}})}})}));
        // The matrices in `bind` stand in the order of this list: Pole first, then Tip.
        json.Set("skins", Json::Array({Json::Object(
                              {{"joints", Json::Array({1, 2})}, {"inverseBindMatrices", bind}})}));
        auto samplers = Json::Array();
        auto channels = Json::Array();
        // The channel takes the number its sampler is about to get, so it has to be added before
        // the sampler.
        auto move = [&](int node, const char* path, int output) {
            channels.Append(
                Json::Object({{"sampler", int(samplers.Size())},
                              {"target", Json::Object({{"node", node}, {"path", path}})}}));
            samplers.Append(Json::Object({{"input", times}, {"output", output}}));
        };
        move(2, "rotation", turns);
        move(2, "translation", still);
        move(1, "translation", slides);
        move(3, "weights", shapes);
        json.Set("animations",
                 Json::Array({Json::Object({{"name", "wave"},
                                            {"samplers", samplers},
                                            {"channels", channels},
                                            {"extras", Json::Object({{"loop", true}})}})}));
        // Only after the last Add, so that the lists are complete.
        json.Set("accessors", accessors_);
        json.Set("bufferViews", views_);
        // No uri here, as the binary form expects for data that comes in its own chunk. Text puts
        // in a buffer with a uri instead.
        json.Set("buffers", Json::Array({Json::Object({{"byteLength", int(data.size())}})}));
    }

    // With the data inside, as .gltf and as .glb.
    std::string Text() const {
        auto whole = json;
        whole.Set(
            "buffers",
            engine::Json::Array({engine::Json::Object(
                {{"byteLength", int(data.size())},
                 {"uri", "data:application/octet-stream;base64," + engine::ToBase64(data)}})}));
        return whole.Write();
    }
    std::string Binary() const {
        // The bytes are taken as they lie in memory, which gives the little-endian order glTF
        // wants on a little-endian machine.
        auto number = [](std::size_t n) {
            auto small = std::uint32_t(n);
            return std::string(reinterpret_cast<const char*>(&small), 4);
        };
        std::string text = json.Write();
        // Chunks must be multiples of 4 bytes long, and JSON is filled up with spaces: 10
        // characters become 12. `data` needs no filling, since Add has done it.
        text.resize((text.size() + 3) / 4 * 4, ' ');
        // The 28 are the file's header of 12 bytes and two chunk headers of 8. "BIN\0" is given
        // its length because its closing zero belongs to the name and would be dropped otherwise.
        return "glTF" + number(2) + number(28 + text.size() + data.size()) + number(text.size()) +
               "JSON" + text + number(data.size()) + std::string("BIN\0", 4) + data;
    }

    engine::Json json;
    std::string data;

private:
    // Appends one array to `data`, with a view for its bytes and an accessor for its meaning, and
    // returns the accessor's index. The element type is told by size alone: 4 bytes are marked as
    // float and anything else as unsigned 16-bit, so T should be one of those two.
    template <class T>
    int Add(const char* type, const std::vector<T>& numbers) {
        // Numbers in one element: 1 for SCALAR, 16 for MAT4, and the digit for VEC2 to VEC4.
        // Twelve floats as VEC3 are therefore a count of 4.
        std::size_t parts = type[0] == 'S' ? 1 : type[0] == 'M' ? 16 : std::size_t(type[3] - '0');
        // Noted before the bytes are appended, while the size of `data` is still the offset where
        // they will begin.
        views_.Append(engine::Json::Object({{"buffer", 0},
                                            {"byteOffset", int(data.size())},
                                            {"byteLength", int(numbers.size() * sizeof(T))}}));
        accessors_.Append(engine::Json::Object({{"bufferView", int(views_.Size()) - 1},
                                                {"componentType", sizeof(T) == 4 ? 5126 : 5123},
                                                {"count", int(numbers.size() / parts)},
                                                {"type", type}}));
        data.append(reinterpret_cast<const char*>(numbers.data()), numbers.size() * sizeof(T));
        // Fills up with zeros so that the next array begins at a multiple of 4. Three 16-bit
        // indices take 6 bytes and are followed by 2, which the view's length leaves out.
        data.resize((data.size() + 3) / 4 * 4);
        return int(accessors_.Size()) - 1;
    }
    engine::Json accessors_ = engine::Json::Array(), views_ = engine::Json::Array();
};
