// VehicleButtons: getting into vehicles and out of them, and the test drives of those that are for sale.
#pragma once

class VehicleButtons final : public Behaviour {
    DESCRIBED(VehicleButtons)

    // -- For the template ------------------------------------------------------------------------------------
    void GetIn();
    void GetOff();
    void GetOffAnimal();
    void TestDrive();
    void Buy();

protected:
    void Created() override;
    void Destroyed() override;
    void LateFrame() override;

private:
    void Listen(bool on);

    void OnSeat(int seat);
    void OnOwnVehicle(int state);
    void ShowGetOff();
    void HideGetOff() { getoffBtn->SetActive(false); }
    void ShowGetOffAnimal(bool show) { getoffComponent->SetActive(show); }
    void OnOffer(const std::string& goodsId);
    void OnGuideEnded() { mNewGuideIsUse = false; }

    void OnGoods(const Json& reply);
    void OnRefused();

    Ref<Node> driveBtn, rideBtn, getoffBtn, def, other, testdriveBtn, vehiclebuyBtn,
        getoffComponent, mVehicleOtherPlane, Offers;

    bool mVehicleIsEnter = false, mVehicleIsCreate = false; // one sits in any, has an own one
    std::string mVehicleTestDriveId;                        // goods that are offered here
    std::string mTestdriveId;                               // the goods that were driven last
    Json mTestdriveJsonD;
    bool mIsClickTestdrive = false;
    bool mNewGuideIsUse = false; // until it ends nothing is offered
};
