// SeenMesh: where somebody who looks at a mesh sees each pixel of its picture. Places are as they see them: x to the
// right, y up, z away from them, all in the same unit.
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/math/Rect.h"
#include "engine/painting/PaintedPicture.h"

namespace engine {

class SkinnedMeshRenderer;

class SeenMesh {
public:
    // `picture` says how large that is; what covers it is the mesh's first part.
    SeenMesh(const Mesh& mesh, const PaintedPicture& picture);

    void SetPlaces(std::vector<Vector3> places); // one for each point
    const std::vector<Vector3>& Places() const { return places_; }

    bool IsAt(Vector2 place) const; // whether it is seen there
    Rect Bounds() const { return all_; }
    float PixelSize() const { return pixelSize_; } // that the picture's have, as one sees them

    // Tiles whose pixels may be seen in that area, and the places of the pixels of one; x is Hidden for those that
    // nobody sees.
    std::vector<int> TilesIn(const Rect& area) const;
    const std::vector<Vector2>& PixelsOf(int tile);
    static constexpr float Hidden = 1e30f;

    // Where the points of somebody's garment are in the world, as they stand.
    static std::vector<Vector3> PointsOf(const SkinnedMeshRenderer& mesh);

private:
    struct Pixel { // of the picture: a place on a triangle
        std::int32_t triangle = -1;
        float b = 0, c = 0;
    };
    struct Tile {
        std::vector<Pixel> pixels;
        std::vector<std::int32_t> triangles; // that touch it
        std::vector<Vector2> seen;           // empty until somebody asks
    };
    struct Corners {
        Vector3 a, b, c;
        bool IsFront() const;
    };
    Corners CornersOf(int triangle) const;
    void Cover(int triangle, const Vector2 (&corners)[3], const PaintedPicture& picture);
    void Widen(const PaintedPicture& picture);
    void Hide(const Corners& corners);
    std::size_t CellAt(Vector2 place) const;
    float DepthAround(Vector2 place) const;

    std::vector<std::uint32_t> triangles_;
    std::vector<Vector2> uvs_;
    Vector2 size_; // of the picture
    std::vector<Tile> tiles_;

    std::vector<Vector3> places_;
    Rect all_;
    std::vector<Rect> areas_; // of the tiles
    float pixelSize_ = 0;
    // How near the nearest part of the mesh is, in a grid over all of it.
    static constexpr int Cells = 256;
    std::vector<float> depth_;
};

} // namespace engine
