/*
 * Links the pixels of a picture to the places where they are seen on a mesh. The constructor works
 * once in the picture: it notes for each pixel a triangle and the shares of its corners, and Widen
 * adds a margin. SetPlaces then works in the view: it builds a grid of the nearest depths and a
 * box for each tile, and empties the lists of seen places. PixelsOf fills such a list when asked,
 * by putting a pixel's shares onto the placed corners and comparing depths. It reads places_, so
 * SetPlaces has to come first.
 */
#include "engine/painting/SeenMesh.h"

#include "engine/draw/SkinnedMeshRenderer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

constexpr int TileSide = PaintedPicture::TileSide;
constexpr float Nothing = std::numeric_limits<float>::max(); // the depth where there is no mesh

// More than 0 when a, b and c go round to the left.
static float Turn(Vector2 a, Vector2 b, Vector2 c) {
    // The size of the result is twice the triangle's area. Fill and SetPlaces only use ratios of
    // such values, so the factor of two drops out.
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}
static Vector2 Flat(Vector3 v) { return {v.x, v.y}; }

static Rect Around(Vector2 a, Vector2 b, Vector2 c) {
    return Rect::FromCorners({std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                             {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})});
}

// Calls `take` with each whole place in a triangle and its shares of the corners b and c.
template <class Take>
static void Fill(Vector2 a, Vector2 b, Vector2 c, int width, int height, Take take) {
    const float whole = Turn(a, b, c);
    // A triangle without area has no shares, and the divisions below would be by zero.
    if (std::abs(whole) < 1e-12f)
        return;
    const Rect area = Around(a, b, c);
    constexpr float Edge = 1e-4f; // what lies on an edge belongs to both sides
    // Kept within the grid, since `take` uses x and y as indices without checking them.
    const int left = std::clamp(int(std::floor(area.x)), 0, width),
              right = std::clamp(int(std::ceil(area.Right())) + 1, 0, width),
              low = std::clamp(int(std::floor(area.y)), 0, height),
              high = std::clamp(int(std::ceil(area.Top())) + 1, 0, height);
    for (int y = low; y < high; ++y)
        for (int x = left; x < right; ++x) {
            const Vector2 p{float(x) + 0.5f, float(y) + 0.5f};
            // With a = (0, 0), b = (4, 0), c = (0, 4) the whole is 16, and the middle of the first
            // cell, (0.5, 0.5), gets 2 / 16 = 0.125 for both b and c. Dividing by the signed whole
            // makes this work whichever way the corners go round.
            const float shareB = Turn(a, p, c) / whole, shareC = Turn(a, b, p) / whole;
            if (shareB >= -Edge && shareC >= -Edge && shareB + shareC <= 1 + Edge)
                take(x, y, shareB, shareC);
        }
}

// -- The picture on the mesh ---------------------------------------------------------------------------

SeenMesh::SeenMesh(const Mesh& mesh, const PaintedPicture& picture)
    : uvs_(mesh.Uvs()), size_{float(picture.Picture().Width()), float(picture.Picture().Height())},
      tiles_(picture.TileCount()) {
    // Without a part, or without one uv for each point, triangles_ stays empty and no pixel is
    // ever seen.
    if (mesh.SubMeshCount() > 0 && uvs_.size() == mesh.Points().size())
        triangles_ = mesh.Triangles(0);
    for (int i = 0; i < picture.TileCount(); ++i) {
        const auto area = picture.AreaOf(i);
        tiles_[i].pixels.resize(std::size_t(area.width) * area.height);
    }
    for (int i = 0; i < int(triangles_.size() / 3); ++i) {
        Vector2 corners[3];
        for (int k = 0; k < 3; ++k) { // pictures run from the top
            const Vector2 uv = uvs_[triangles_[i * 3 + k]];
            corners[k] = {uv.x * size_.x, (1 - uv.y) * size_.y};
        }
        Cover(i, corners, picture);
    }
    Widen(picture);
}

void SeenMesh::Cover(int triangle, const Vector2 (&corners)[3], const PaintedPicture& picture) {
    int last = -1;
    Fill(corners[0], corners[1], corners[2], int(size_.x), int(size_.y),
         [&](int x, int y, float b, float c) {
             const int number = y / TileSide * picture.Across() + x / TileSide;
             Tile& tile = tiles_[number];
             // The last column's tiles may be narrower than TileSide, and their rows are stored
             // without gaps. Where triangles share a pixel, the later one has it.
             const int width = picture.AreaOf(number).width;
             tile.pixels[std::size_t(y % TileSide) * width + x % TileSide] = {triangle, b, c};
             // Rows run across tiles, so a wide triangle comes back to each tile again and again.
             // Triangles are covered one after the other, so looking at the last entry is enough
             // to list each once.
             if (number != last && (tile.triangles.empty() || tile.triangles.back() != triangle))
                 tile.triangles.push_back(triangle);
             last = number;
         });
}

// Pictures are drawn smaller than they are, so what lies beside an edge shines through there: it gets the same paint.
void SeenMesh::Widen(const PaintedPicture& picture) {
    constexpr int Margin = 4; // pixels
    const int width = int(size_.x), height = int(size_.y);
    auto at = [&](int x, int y) -> std::pair<int, Pixel*> {
        const int number = y / TileSide * picture.Across() + x / TileSide;
        const int across = std::min(TileSide, width - x / TileSide * TileSide);
        return {number, &tiles_[number].pixels[std::size_t(y % TileSide) * across + x % TileSide]};
    };
    constexpr std::pair<int, int> Sides[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    std::vector<std::pair<int, Pixel>> edge; // by their places, row after row
    // Only collects and writes nothing, so a round grows the margin by one pixel whatever the
    // order of the places. A bare pixel takes over the place of the first covered neighbour, and
    // so it is later seen and painted just where that one is.
    auto look = [&](int place) {
        const int x = place % width, y = place / width;
        if (at(x, y).second->triangle >= 0)
            return;
        for (auto [dx, dy] : Sides) {
            if (x + dx < 0 || y + dy < 0 || x + dx >= width || y + dy >= height)
                continue;
            const Pixel& beside = *at(x + dx, y + dy).second;
            if (beside.triangle < 0)
                continue;
            edge.push_back({place, beside});
            break;
        }
    };
    for (int place = 0; place < width * height; ++place)
        look(place);
    for (int round = 0; round < Margin; ++round) {
        std::vector<int> next; // only what lies beside these pixels
        for (const auto& [place, pixel] : edge) {
            const int x = place % width, y = place / width;
            auto [number, own] = at(x, y);
            *own = pixel;
            // The neighbour may lie in another tile. This one must know the triangle too, or its
            // box in areas_ would leave out the copied pixels. A triangle may be listed twice
            // here, which doesn't change the box.
            auto& triangles = tiles_[number].triangles;
            if (triangles.empty() || triangles.back() != pixel.triangle)
                triangles.push_back(pixel.triangle);
            // Checked before the place is worked out, since one step left of column 0 would
            // otherwise end up in the row above.
            for (auto [dx, dy] : Sides)
                if (x + dx >= 0 && y + dy >= 0 && x + dx < width && y + dy < height)
                    next.push_back(place + dy * width + dx);
        }
        // Pixels side by side have neighbours in common, and each place should be looked at only
        // once.
        std::ranges::sort(next);
        const auto again = std::ranges::unique(next);
        next.erase(again.begin(), again.end());
        edge.clear();
        std::ranges::for_each(next, look);
    }
}

// -- The mesh as it is seen ----------------------------------------------------------------------------

SeenMesh::Corners SeenMesh::CornersOf(int triangle) const {
    const std::uint32_t* points = &triangles_[std::size_t(triangle) * 3];
    return {places_[points[0]], places_[points[1]], places_[points[2]]};
}
// Seen from the front, the corners go round to the right. A triangle seen edge-on gives 0 and
// doesn't count as front.
bool SeenMesh::Corners::IsFront() const { return Turn(Flat(a), Flat(b), Flat(c)) < 0; }

void SeenMesh::SetPlaces(std::vector<Vector3> places) {
    places_ = std::move(places);
    // The triangles' numbers could point past the end of places_, so the mesh then counts as
    // having no triangles: the bounds are empty and nothing is seen.
    if (places_.size() != uvs_.size())
        triangles_.clear();
    const int count = int(triangles_.size() / 3);
    Vector2 low{Nothing, Nothing}, high{-Nothing, -Nothing};
    for (const std::uint32_t point : triangles_) {
        const Vector3& place = places_[point];
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    all_ = count == 0 ? Rect() : Rect::FromCorners(low, high);

    depth_.assign(std::size_t(Cells) * Cells, Nothing);
    double seen = 0, pixels = 0; // areas
    for (int i = 0; i < count; ++i) {
        const Corners corners = CornersOf(i);
        if (!corners.IsFront())
            continue;
        Hide(corners);
        const std::uint32_t* points = &triangles_[std::size_t(i) * 3];
        // Turn is below 0 for front triangles, so taking it away adds a positive area.
        seen -= Turn(Flat(corners.a), Flat(corners.b), Flat(corners.c));
        pixels +=
            std::abs(Turn(uvs_[points[0]], uvs_[points[1]], uvs_[points[2]])) * size_.x * size_.y;
    }
    // The root of an area ratio is a length: 0.04 seen for 40000 pixels makes 0.001 for the side
    // of one. It is a mean over all front triangles, whether or not something hides them.
    pixelSize_ = pixels > 0 ? float(std::sqrt(seen / pixels)) : 0;

    areas_.assign(tiles_.size(), Rect());
    for (std::size_t i = 0; i < tiles_.size(); ++i) {
        tiles_[i].seen.clear();
        bool isFirst = true;
        for (const int triangle : tiles_[i].triangles) {
            // The tiles keep their triangle numbers even when triangles_ has been emptied above.
            if (triangle >= count)
                continue;
            const Corners corners = CornersOf(triangle);
            if (!corners.IsFront())
                continue;
            const Rect area = Around(Flat(corners.a), Flat(corners.b), Flat(corners.c));
            const Rect& before = areas_[i];
            // The box takes in whole triangles, also those that only touch the tile, so TilesIn
            // may name a tile with no pixel in the area, but doesn't miss one. The first box is
            // taken as it is, since joining it to an empty one would pull in the origin.
            areas_[i] =
                isFirst
                    ? area
                    : Rect::FromCorners({std::min(before.x, area.x), std::min(before.y, area.y)},
                                        {std::max(before.Right(), area.Right()),
                                         std::max(before.Top(), area.Top())});
            isFirst = false;
        }
    }
}

std::size_t SeenMesh::CellAt(Vector2 place) const {
    // A place on the far edge gives 1 * 256 and is put into cell 255. The bounds must have a width
    // and a height here: IsAt checks that, and the other callers come with a front triangle, which
    // has both.
    auto cell = [](float part) { return std::size_t(std::clamp(int(part * Cells), 0, Cells - 1)); };
    return cell((place.y - all_.y) / all_.height) * Cells + cell((place.x - all_.x) / all_.width);
}

void SeenMesh::Hide(const Corners& corners) {
    auto cell = [&](Vector3 v) {
        return Vector2{(v.x - all_.x) / all_.width * Cells, (v.y - all_.y) / all_.height * Cells};
    };
    // Triangles come in any order, so a cell keeps the smallest depth, the nearest.
    auto note = [&](std::size_t at, float depth) { depth_[at] = std::min(depth_[at], depth); };
    Fill(cell(corners.a), cell(corners.b), cell(corners.c), Cells, Cells,
         [&](int x, int y, float b, float c) {
             note(std::size_t(y) * Cells + x,
                  corners.a.z + b * (corners.b.z - corners.a.z) + c * (corners.c.z - corners.a.z));
         });
    for (const Vector3& corner :
         {corners.a, corners.b, corners.c}) // small ones hit no cell's middle
        note(CellAt(Flat(corner)), corner.z);
}

bool SeenMesh::IsAt(Vector2 place) const {
    // The sizes are checked first because CellAt divides by them.
    return all_.width > 0 && all_.height > 0 && all_.Contains(place) &&
           depth_[CellAt(place)] != Nothing;
}

// The farthest of the nearest parts there, since a cell beside an edge knows only one of the two sides.
float SeenMesh::DepthAround(Vector2 place) const {
    const int at = int(CellAt(place)), column = at % Cells, row = at / Cells;
    // Cells without mesh are passed over, as their huge depth would let everything through.
    float depth = -Nothing;
    for (int y = std::max(row - 1, 0); y <= std::min(row + 1, Cells - 1); ++y)
        for (int x = std::max(column - 1, 0); x <= std::min(column + 1, Cells - 1); ++x)
            if (const float one = depth_[std::size_t(y) * Cells + x]; one != Nothing)
                depth = std::max(depth, one);
    return depth;
}

std::vector<int> SeenMesh::TilesIn(const Rect& area) const {
    std::vector<int> tiles;
    // A tile without front triangles still has the empty box from SetPlaces and is left out.
    for (std::size_t i = 0; i < areas_.size(); ++i)
        if (areas_[i].Size() != Vector2() && areas_[i].Overlaps(area))
            tiles.push_back(int(i));
    return tiles;
}

const std::vector<Vector2>& SeenMesh::PixelsOf(int number) {
    Tile& tile = tiles_[number];
    if (!tile.seen.empty())
        return tile.seen;
    // A cell holds one depth for a whole patch of slanting surface, which would otherwise hide
    // parts of itself. For a mesh 2 high and less wide this is 0.03, so a layer that close behind
    // another counts as seen too.
    const float slack = std::max(all_.width, all_.height) * 0.015f;
    // Once filled, the list isn't empty even if all its pixels are hidden, so the work is done
    // once for each SetPlaces. The next SetPlaces empties the list that callers hold a reference
    // to.
    tile.seen.assign(tile.pixels.size(), {Hidden, 0});
    for (std::size_t i = 0; i < tile.pixels.size(); ++i) {
        const Pixel& pixel = tile.pixels[i];
        if (pixel.triangle < 0 || triangles_.empty())
            continue;
        const Corners corners = CornersOf(pixel.triangle);
        if (!corners.IsFront())
            continue;
        const Vector3 place =
            corners.a + (corners.b - corners.a) * pixel.b + (corners.c - corners.a) * pixel.c;
        if (place.z <= DepthAround(Flat(place)) + slack)
            tile.seen[i] = Flat(place);
    }
    return tile.seen;
}

// -- Garments ------------------------------------------------------------------------------------------

std::vector<Vector3> SeenMesh::PointsOf(const SkinnedMeshRenderer& renderer) {
    const Mesh& mesh = *renderer.GetMesh();
    std::vector<Vector3> points = mesh.Points();
    // Shapes move the points before the bones do, since their moves are in the mesh's own space.
    // Weights are in hundredths: 50 gives half of each move.
    for (int i = 0; i < int(mesh.BlendShapes().size()); ++i)
        if (const float weight = renderer.BlendWeight(i) / 100; weight != 0) {
            const BlendShape& shape = mesh.BlendShapes()[i];
            for (std::size_t k = 0; k < shape.points.size(); ++k)
                points[shape.points[k]] += shape.moves[k] * weight;
        }
    const Matrix4 own = renderer.ThisNode().ToWorld();
    const auto& bones = renderer.Bones();
    const auto& poses = mesh.BindPoses();
    // A bone that is missing falls back to the renderer's own node, so its points stay with the
    // garment.
    std::vector<Matrix4> moved(poses.size(), own);
    // A bind pose takes a point from the mesh into the bone's space, and the bone's matrix takes
    // it on into the world.
    for (std::size_t i = 0; i < std::min(poses.size(), bones.size()); ++i)
        if (bones[i])
            moved[i] = bones[i]->ToWorld() * poses[i];
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (mesh.Weights().empty() || moved.empty()) {
            points[i] = own.Point(points[i]);
            continue;
        }
        const BoneWeights& weights = mesh.Weights()[i];
        Vector3 place;
        for (int k = 0; k < 4; ++k)
            if (weights.weights[k] > 0 && weights.bones[k] < moved.size())
                place += moved[weights.bones[k]].Point(points[i]) * weights.weights[k];
        points[i] = place;
    }
    return points;
}

} // namespace engine
