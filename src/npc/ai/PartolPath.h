// PartolPath: the places that somebody of a scene goes to, one after the other.
#pragma once

#include "proto/records/WayPointData.h"

ENUM(PartolType, Loop, InvertLoop) // from the last to the first, or back the same way

class PartolPath final : public Record {
    DESCRIBED(PartolPath)

    List<Shared<WayPointData>> path;
    PartolType type = PartolType::Loop;
    int indexdir = 1;
    int curIndex = 0;

    void Init() { curIndex = 0; }
    Vector3 GetNextPoint(); // zero when there is none
};

class NPCCustomData final : public Record {
    DESCRIBED(NPCCustomData)

    Shared<PartolPath> path;
    Text guid;
};
