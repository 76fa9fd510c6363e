/*
 * Steers somebody along one of two point lists, the main slide or its branch, with CurPath as the
 * one in force. GetNextPathPoint may move CurPath to the branch, and RestartPath puts it back on
 * the main list.
 */
#include "games/race/flow/SugarHuashuiPath.h"

#include "games/race/flow/PointPath.h"

DESCRIBE(SugarHuashuiPath, Record)

static List<Ref<Node>> PointsBelow(const Ref<Node>& node) {
    List<Ref<Node>> points;
    for (Node* point : node->Children())
        points.push_back(point);
    return points;
}

SugarHuashuiPath::SugarHuashuiPath(const Ref<Node>& main, const Ref<Node>& other)
    : MainPath(Create<PointPath>("Main", PointsBelow(main))),
      OtherPath(Create<PointPath>("Other", PointsBelow(other))), CurPath(MainPath) {}

void SugarHuashuiPath::RestartPath(Vector3 place) {
    CurPath = MainPath;
    MainPath->GetNearest(place);
}

// Whoever comes nearer to the branch than to the slide takes it, and is on the slide again at its end.
Ref<Node> SugarHuashuiPath::GetNextPathPoint(Vector3 place) {
    // Tested only on the main list, so nobody on the branch is switched again before its end.
    if (CurPath == MainPath && OtherPath->FirstDis(place) < MainPath->CurDis(place)) {
        CurPath = OtherPath;
        // The branch begins at its first point, wherever an earlier ride left the index.
        OtherPath->CurIndex = 0;
    }
    auto next = CurPath->GetNextPoint(place);
    if (CurPath == OtherPath && next == OtherPath->pathList.back() && OtherPath->CurPoint() == next)
        RestartPath(next->Position());
    return next;
}

Vector3 SugarHuashuiPath::GetPathDir(Vector3 place) { return CurPath->GetPathDirByCurIndex(place); }
