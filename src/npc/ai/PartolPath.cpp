/*
 * Picks the next place of a round or a to-and-fro walk, after dropping null entries, and keeps
 * index and direction in its record's fields, so that the walk can go on from there.
 */
#include "npc/ai/PartolPath.h"

DESCRIBE(PartolPath, Record, FIELDS(path, type, indexdir, curIndex))
DESCRIBE(NPCCustomData, Record, FIELDS(path, guid))

Vector3 PartolPath::GetNextPoint() {
    std::erase(path, nullptr);
    if (path.empty())
        return Vector3::Zero;
    int last = int(path.size()) - 1;
    curIndex = std::clamp(curIndex, 0, last); // a saved one may be out of range
    if (curIndex == 0)
        indexdir = 1;
    if (last == 0)
        return path[0]->v3;
    if (curIndex == last && type == PartolType::InvertLoop)
        indexdir = -1;
    // With three places, Loop goes 0, 1, 2, 0 and InvertLoop 0, 1, 2, 1, 0.
    curIndex = curIndex == last && type == PartolType::Loop
                   ? 0
                   : std::clamp(curIndex + (indexdir < 0 ? -1 : 1), 0, last);
    return path[std::size_t(curIndex)]->v3;
}
