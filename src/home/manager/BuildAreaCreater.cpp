/*
 * On its first run, fills a box of x by y by height cells from startpos upwards, then copies an
 * outline for each if it has one.
 */
#include "home/manager/BuildAreaCreater.h"

DESCRIBE(BuildAreaCreater, Behaviour, FIELDS(startpos, x, y, height, size, outlineCube))

void BuildAreaCreater::FirstRun() {
    // With size (2, 1, 2), k=3, i=1, j=0 lies at startpos + (6, 1, 0).
    for (int i = 0; i < height; ++i)
        for (int j = 0; j < y; ++j)
            for (int k = 0; k < x; ++k)
                buildCells.push_back(
                    {size, startpos + Vector3(float(k), float(i), float(j)) * size});
    if (!outlineCube)
        return;
    for (const BuildCell& cell : buildCells) {
        auto outline =
            outlineCube->CopyAs(Format("({0}, {1}, {2})", cell.pos.x, cell.pos.y, cell.pos.z));
        outline->SetPosition(cell.pos);
        outline->SetLocalScale(cell.size);
    }
}
