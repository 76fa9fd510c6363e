// PointPath: points of a course in a row, and how far along them somebody is who slides by.
// Not in use yet: NearstDis, GetPathDir.
#pragma once

class PointPath final : public Record {
    DESCRIBED(PointPath)
    PointPath(std::string name, const List<Ref<Node>>& points); // hides their markers

    const Ref<Node>& CurPoint() const { return pathList[std::size_t(CurIndex)]; }
    // None after the last one, or for another path's.
    Ref<Node> GetNext(const Ref<Node>& point) const;
    Ref<Node> GetBefore(const Ref<Node>& point) const;

    // -- From a place: the squares of distances ------------------------------------------------------------------------------
    float FirstDis(Vector3 place) const;
    float CurDis(Vector3 place) const;
    float NearstDis(Vector3 place); // goes there, like the next one
    Ref<Node> GetNearest(Vector3 place);

    // -- On the way: the next point is the current one as soon as it is nearer --------------------------------------------------
    Ref<Node> GetNextPoint(Vector3 place); // where to go
    Vector3 GetPathDirByCurIndex(Vector3 place);
    Vector3 GetPathDir(Vector3 place);

    const std::string name;
    List<Ref<Node>> pathList; // at least one
    int CurIndex = 0;

private:
    Ref<Node> Advance(Vector3 place, Ref<Node>& from);
};
