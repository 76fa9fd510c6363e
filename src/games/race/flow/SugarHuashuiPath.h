// SugarHuashuiPath: the slide of a course, with a branch that leads back to it.
// Not in use yet: GetPathDir.
#pragma once

class PointPath;

class SugarHuashuiPath final : public Record {
    DESCRIBED(SugarHuashuiPath)
    SugarHuashuiPath(const Ref<Node>& main,
                     const Ref<Node>& other); // their children are the points

    void RestartPath(Vector3 place); // somebody begins to slide there
    Ref<Node> GetNextPathPoint(Vector3 place);
    Vector3 GetPathDir(Vector3 place);

    Shared<PointPath> MainPath, OtherPath, CurPath;
};
