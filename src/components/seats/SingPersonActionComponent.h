// SingPersonActionComponent: a seat, or another place where one person does something. It may have several such places;
// its settings say how many people may be there at once.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "components/seats/SeatComponent.h"
#include "components/seats/SingPersonActionSaveData.h"

class SingPersonActionComponent final
    : public ComponentUniBase<ObjComponentConfig::SingPersonActionSaveData, SeatComponent> {
    DESCRIBED(SingPersonActionComponent)

    static bool InitObject(const SavedComponent& saved);
    static void Share(); // hears where the others sit

    void Offer() override;

protected:
    void Destroyed() override;

    void MakePlaces() override;
    bool IsOffered(const SeatPlace& place) const override;
    std::optional<Vector3> WhereToStand(const SeatPlace& place) const override;
    void Tell(int index, bool sits) const override;
    void OnUser(bool sits) override;

private:
    Icon MakePlaceIcon(const std::string& name, Vector3 at, const SeatPlace& place);
    void Lock(bool isSeated);
    void UseIcon(bool isSeated);
    void UseCamera(bool isSeated);

    std::vector<Ref<Node>> anchors_; // of the icons
    bool isLocked_ = false;          // only the button gets them up
};
