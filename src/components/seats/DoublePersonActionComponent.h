// DoublePersonActionComponent: a seat for two. Whoever comes first sits alone; when a second one joins, the first
// takes a pose that goes with theirs, and the old one again when they leave.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/seats/DoublePersonActionSaveData.h"
#include "components/seats/SeatComponent.h"

class DoublePersonActionComponent final
    : public ComponentUniBase<ObjComponentConfig::DoublePersonActionSaveData, SeatComponent> {
    DESCRIBED(DoublePersonActionComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears where the others sit

protected:
    void MakePlaces() override;
    bool IsOffered(const SeatPlace& place) const override;
    std::optional<Vector3> WhereToStand(const SeatPlace& place) const override;
    void Tell(int index, bool sits) const override;
    void Adapt() override;
    float LongestHop() const override { return 0.25f; }

private:
    enum { Alone, Second, Together }; // the places
};
