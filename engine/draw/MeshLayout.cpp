/*
 * Packs the separate arrays of a mesh into one run of bytes, point after point, and describes that
 * layout as vertex fields. The Write() for blend weights does the packing; the plain one calls it
 * without weights, and the one for coarser shapes adds their points behind that result. They share
 * one scratch memory, so a span they return holds only until the next call. Sizes and point
 * numbers are not checked here: Mesh::Mistake() must have found nothing wrong before.
 */
#include "engine/draw/MeshLayout.h"

#include "engine/draw/Mesh.h"
#include "engine/draw/Simplify.h"

#include <cstring>

namespace engine {

namespace {

// These members, Fields() and the shader that reads them have to change together.
struct Point {
    Vector3 place;
    std::uint32_t normal;
    Vector2 uv;
    std::uint32_t colour;
    std::uint16_t lightUv[2];
};

// Point comes first, so its fields have the same offsets with and without a skin.
struct SkinnedPoint {
    Point point;
    std::uint16_t bones[4];
    std::uint8_t weights[4];
};

// Red goes into the lowest byte, alpha into the highest. Adding 0.5 rounds to the nearest number:
// 0.5 becomes 128, and anything above 1 becomes 255.
std::uint32_t Bytes(Colour c) {
    auto part = [](float value) {
        return std::uint32_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return part(c.r) | part(c.g) << 8 | part(c.b) << 16 | part(c.a) << 24;
}

// Coordinates outside 0 to 1 are clamped, so a light map can't repeat.
std::uint16_t Short(float fraction) {
    return std::uint16_t(std::clamp(fraction, 0.0f, 1.0f) * 65535 + 0.5f);
}

// Whole numbers that come to 255 exactly, or else points would shrink towards the origin.
void WriteWeights(const BoneWeights& from, SkinnedPoint& to) {
    float sum = 0;
    for (float weight : from.weights)
        sum += std::max(weight, 0.0f);
    // Each weight is rounded down and the largest takes what is left. 0.5, 0.25 and 0.25 give 127,
    // 63 and 63, together 253, so the first becomes 129. Without any weight above 0, a single bone
    // gets all 255.
    int left = 255, largest = 0;
    for (int i = 0; i < 4; ++i) {
        to.bones[i] = from.bones[i];
        to.weights[i] = sum > 0 ? std::uint8_t(std::max(from.weights[i], 0.0f) / sum * 255) : 0;
        left -= to.weights[i];
        if (from.weights[i] > from.weights[largest])
            largest = i;
    }
    to.weights[largest] = std::uint8_t(to.weights[largest] + left);
}

// Resizing keeps the bytes already there, which the Write() for coarser shapes needs, and keeps
// the memory for the next mesh.
std::vector<std::byte>& Scratch(std::size_t size) {
    static std::vector<std::byte> scratch;
    scratch.resize(size);
    return scratch;
}

} // namespace

std::vector<VertexField> MeshLayout::Fields(bool isSkinned) {
    using Type = VertexField::Type;
    std::vector<VertexField> fields{{0, 3, Type::Float, offsetof(Point, place)},
                                    {1, 4, Type::Direction, offsetof(Point, normal)},
                                    {2, 2, Type::Float, offsetof(Point, uv)},
                                    {3, 4, Type::Fraction, offsetof(Point, colour)},
                                    {4, 2, Type::ShortFraction, offsetof(Point, lightUv)}};
    if (isSkinned) {
        fields.push_back({5, 4, Type::Short, offsetof(SkinnedPoint, bones)});
        fields.push_back({6, 4, Type::Fraction, offsetof(SkinnedPoint, weights)});
    }
    return fields;
}

int MeshLayout::BytesPerPoint(bool isSkinned) {
    return isSkinned ? sizeof(SkinnedPoint) : sizeof(Point);
}

void MeshLayout::Append(std::vector<std::byte>& points, Vector3 place, Vector2 uv, Colour colour) {
    Point point{.place = place,
                .normal = PackDirection(Vector3::Up),
                .uv = uv,
                .colour = Bytes(colour),
                .lightUv = {}};
    const auto* bytes = reinterpret_cast<const std::byte*>(&point);
    // The bytes are those of Fields(false), so they can't be mixed with skinned points.
    points.insert(points.end(), bytes, bytes + sizeof(Point));
}

std::span<const std::byte> MeshLayout::Write(const Mesh& mesh) {
    return Write(mesh, std::span<const float>());
}

std::span<const std::byte> MeshLayout::Write(const Mesh& mesh,
                                             const std::vector<SimpleShape>& shapes) {
    // Also fills the scratch memory with the mesh's own points. The mesh must have at least one,
    // or this divides by zero.
    const std::size_t each = Write(mesh).size() / mesh.Points().size();
    std::size_t count = mesh.Points().size();
    for (const SimpleShape& shape : shapes)
        count += shape.points.size();
    // May move the bytes, so pointers into them are taken only afterwards.
    std::vector<std::byte>& bytes = Scratch(count * each);
    std::byte* to = &bytes[mesh.Points().size() * each];
    for (const SimpleShape& shape : shapes)
        for (const SimpleShape::Point& point : shape.points) {
            // A new point takes everything, bones and weights included, from the mesh's point it
            // came from; then its normal alone is replaced.
            std::memcpy(to, &bytes[point.from * each], each);
            const std::uint32_t normal = PackDirection(point.normal);
            std::memcpy(to + offsetof(Point, normal), &normal, sizeof normal);
            to += each;
        }
    return bytes;
}

std::span<const std::byte> MeshLayout::Write(const Mesh& mesh,
                                             std::span<const float> blendWeights) {
    static std::vector<Vector3> points, normals;
    // Blending works on copies, so the mesh keeps its shape. Being static, they reuse their memory
    // from call to call.
    points = mesh.Points();
    normals = mesh.Normals();
    for (std::size_t i = 0; i < std::min(blendWeights.size(), mesh.BlendShapes().size()); ++i) {
        // A weight of 50 moves points half the way. Nothing is clamped, so 200 moves them twice as
        // far, and several shapes add up.
        float part = blendWeights[i] / 100;
        if (part == 0)
            continue;
        const BlendShape& shape = mesh.BlendShapes()[i];
        for (std::size_t k = 0; k < shape.points.size(); ++k)
            points[shape.points[k]] += shape.moves[k] * part;
        if (!normals.empty())
            for (std::size_t k = 0; k < shape.turns.size(); ++k)
                normals[shape.points[k]] += shape.turns[k] * part;
    }

    bool isSkinned = !mesh.Weights().empty();
    std::size_t each = BytesPerPoint(isSkinned);
    std::vector<std::byte>& bytes = Scratch(points.size() * each);
    for (std::size_t i = 0; i < points.size(); ++i) {
        SkinnedPoint written{};
        Point& point = written.point;
        point.place = points[i];
        // Normalised only now, because the turns added above change the length.
        point.normal = PackDirection(normals.empty() ? Vector3::Up : normals[i].Normalised());
        if (!mesh.Uvs().empty())
            point.uv = mesh.Uvs()[i];
        point.colour = mesh.Colours().empty() ? ~0u : Bytes(mesh.Colours()[i]);
        // A mesh without coordinates for the light map uses those of its pictures instead.
        const auto& lightUvs = mesh.Uvs(mesh.Uvs(Mesh::LightMap).empty() ? 0 : Mesh::LightMap);
        if (!lightUvs.empty()) {
            point.lightUv[0] = Short(lightUvs[i].x);
            point.lightUv[1] = Short(lightUvs[i].y);
        }
        if (isSkinned)
            WriteWeights(mesh.Weights()[i], written);
        // Without a skin, each is the size of Point alone, and the bones and weights behind it are
        // left out.
        std::memcpy(&bytes[i * each], &written, each);
    }
    return bytes;
}

} // namespace engine
