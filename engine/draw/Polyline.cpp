/*
 * Draws a line through points as one band of triangles. Setting the points also measures a box
 * around them, which Follow() turns into bounds in the world. AddTo() builds the band anew for
 * each list, since its sides depend on where that list's eye stands, gathers it in the shared
 * scratch Ribbon and writes it to the line's own buffer.
 */
#include "engine/draw/Polyline.h"

#include "engine/base/Type.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Ribbon.h"

#include <cmath>

namespace engine {

DESCRIBE(Polyline, Renderer,
         FIELDS(points_, width, endWidth, colours, isClosed, followsNode, isFlat, repeat))

Polyline::~Polyline() = default;

void Polyline::Created() {
    Renderer::Created();
    SetCastsShadows(false);
    if (!GetMaterial())
        SetMaterial(SoftBand());
}

void Polyline::Enabled() {
    Renderer::Enabled();
    FieldsChanged(); // a template sets the fields without this call
}

void Polyline::SetPoints(std::vector<Vector3> points) {
    points_ = std::move(points);
    box_ = {};
    for (Vector3 point : points_)
        box_.Add(point);
}

// Throws when there is no such point. The whole box is measured again, so SetPoints() is cheaper
// for many changes.
void Polyline::SetPoint(int index, Vector3 point) {
    points_.at(index) = point;
    SetPoints(std::move(points_));
}

// At a corner the band is wider, as far as that doesn't make a spike of it.
constexpr float WidestCorner = 2;

// Half the greater width times WidestCorner covers even the widest corner: a band 0.2 wide grows
// the box by 0.2.
void Polyline::Follow() {
    bounds_ = {};
    if (points_.size() > 1)
        bounds_ = (followsNode ? box_.Placed(ThisNode().ToWorld()) : box_)
                      .Grown(std::max(width, endWidth) / 2 * WidestCorner);
}

void Polyline::AddTo(DrawList& list) {
    struct Corner {
        Vector3 at, way; // to the next one
        float along;
    };
    std::vector<Corner> corners;
    Matrix4 place = followsNode ? ThisNode().ToWorld() : Matrix4();
    float length = 0;
    auto add = [&](Vector3 point) {
        if (!corners.empty()) {
            Vector3 way = point - corners.back().at;
            // A point on top of the last one gives no direction to build a side from, so it is
            // left out.
            if (way.Length() < 1e-5f)
                return;
            length += way.Length();
            corners.back().way = way.Normalised();
        }
        corners.push_back({point, {}, length});
    };
    for (Vector3 point : points_)
        add(place.Point(point));
    if (isClosed && !points_.empty())
        add(place.Point(points_[0]));
    if (corners.size() < 2)
        return;
    // The last corner has no next one. In a closed line it lies on the first and shares its way,
    // so both ends meet at the same slant.
    corners.back().way = isClosed ? corners[0].way : corners[corners.size() - 2].way;

    Ribbon& ribbon = Ribbon::Scratch();
    ribbon.Clear();
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Corner& corner = corners[i];
        Vector3 before = i > 0      ? corners[i - 1].way
                         : isClosed ? corners[corners.size() - 2].way
                                    : corner.way;
        Vector3 way = (before + corner.way).Normalised();
        if (way == Vector3()) // the line turns straight back
            way = corner.way;
        // The dot product is the cosine of half the turn. A right angle gives 1 / 0.71, so 1.41
        // times the width; sharper turns stop at 2.
        float widening = 1 / std::max(Vector3::Dot(way, corner.way), 1 / WidestCorner);
        Vector3 facing = isFlat ? -Vector3::Up : corner.at - list.View().eye;
        Vector3 side = Vector3::Cross(way, facing).Normalised();
        float part = corner.along / length;
        side *= std::lerp(width, endWidth, part) / 2 * widening;
        ribbon.AddEdge(corner.at + side, corner.at - side,
                       repeat > 0 ? corner.along / repeat : part, ColourAt(colours, part), i == 0);
    }
    ribbon.WriteTo(buffer_);
    // The corners are in the world already, so the node's place must not be applied again.
    SetPlace({});
    list.Add(*this, {.buffer = buffer_.get(), .count = buffer_->IndexCount()});
}

} // namespace engine
