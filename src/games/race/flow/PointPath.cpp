/*
 * Keeps a course as a row of points, with CurIndex as the one a runner has got to. GetNearest
 * searches the whole row and sets CurIndex to the closest point, while Advance, behind
 * GetNextPoint and GetPathDirByCurIndex, moves it on by at most one point a call. Both ways share
 * CurIndex, so a search also changes where the next step starts.
 */
#include "games/race/flow/PointPath.h"

#include "engine/draw/Renderer.h"
#include "engine/physics/BoxCollider.h"

#include <algorithm>

DESCRIBE(PointPath, Record)

PointPath::PointPath(std::string name, const List<Ref<Node>>& points)
    : name(std::move(name)), pathList(points) {
    for (const auto& point : pathList) {
        if (auto marker = point->Get<engine::Renderer>())
            marker->SetEnabled(false);
        Destroy(point->Get<engine::BoxCollider>());
    }
}

// The square needs no root and still sorts points by distance: 3 across and 4 along give 25, not
// 5.
static float Square(const Ref<Node>& point, Vector3 place) {
    Vector3 way = point->Position() - place;
    return Vector3::Dot(way, way);
}

Ref<Node> PointPath::GetNext(const Ref<Node>& point) const {
    int index = pathList.IndexOf(point);
    return index >= 0 && index + 1 < int(pathList.size()) ? pathList[std::size_t(index) + 1]
                                                          : nullptr;
}
Ref<Node> PointPath::GetBefore(const Ref<Node>& point) const {
    int index = pathList.IndexOf(point);
    return index > 0 ? pathList[std::size_t(index) - 1] : nullptr;
}

float PointPath::FirstDis(Vector3 place) const { return Square(pathList.front(), place); }
float PointPath::CurDis(Vector3 place) const { return Square(CurPoint(), place); }
float PointPath::NearstDis(Vector3 place) { return Square(GetNearest(place), place); }

Ref<Node> PointPath::GetNearest(Vector3 place) {
    auto nearest = std::ranges::min_element(
        pathList, {}, [&](const auto& point) { return Square(point, place); });
    CurIndex = int(nearest - pathList.begin());
    return *nearest;
}

// None at the end.
Ref<Node> PointPath::Advance(Vector3 place, Ref<Node>& from) {
    // The caller gets the point from before the step, so a direction still runs from there to the
    // next point even when CurIndex moves on. At equal distances the index stays.
    from = CurPoint();
    auto next = GetNext(from);
    if (next && Square(next, place) < Square(from, place))
        ++CurIndex;
    return next;
}

Ref<Node> PointPath::GetNextPoint(Vector3 place) {
    Ref<Node> from;
    auto next = Advance(place, from);
    return next ? next : from;
}

Vector3 PointPath::GetPathDirByCurIndex(Vector3 place) {
    Ref<Node> from;
    auto next = Advance(place, from);
    return next ? next->Position() - from->Position() : Vector3();
}

// The shorter one of the two ways that meet at the nearest point.
Vector3 PointPath::GetPathDir(Vector3 place) {
    auto nearest = GetNearest(place);
    auto before = GetBefore(nearest), after = GetNext(nearest);
    Vector3 here = nearest->Position();
    Vector3 come = before ? here - before->Position() : Vector3();
    Vector3 go = after ? after->Position() - here : Vector3();
    // An end of the row has just one way, which is taken whatever its length; of two equal ways
    // the one that comes in wins.
    return !before || (after && come.Length() > go.Length()) ? go : come;
}
