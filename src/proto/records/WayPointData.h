// WayPointData: a place of the world on somebody's way.
#pragma once

class WayPointData final : public Record {
    DESCRIBED(WayPointData)

    Vector3 v3;
};
