// VehicleTestDriveSeat: offers a test drive to whoever stands beside a vehicle that is for sale.
#pragma once

#include "engine/physics/ContactHandler.h"

class GeneralBuyComponent;

namespace Vehicle {

class VehicleTestDriveSeat final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(VehicleTestDriveSeat)

    void InitTestDrive(const Ref<GeneralBuyComponent>& generalBuy);

    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

    Ref<GeneralBuyComponent> mGeneralBuy;
    std::string mItemId; // of the goods
    int mRang = 5;       // how near one has to be

private:
    void Offer(bool isNear);
    bool isNear_ = false;
};

} // namespace Vehicle
