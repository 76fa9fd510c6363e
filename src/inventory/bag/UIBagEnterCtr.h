// UIBagEnterCtr: the button that opens the bag, in every room. A RoomButtons keeps it away while the hands are full.
// While a vehicle is being placed, there are buttons for that in its stead:
//
//   Watcher::Dispatch(UIBagEnterCtr::bagEnterSetData, vehicle);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"
#include "ui/stack/RoomButtons.h"

class BagList;
namespace Vehicle {
class VehiclePlacement;
}
namespace engine {
class Button;
}

class BagEnterView final : public Behaviour {
    DESCRIBED(BagEnterView)

    Ref<Node> GetOpenButton() const { return tran_bg; } // for guides, which point at it
    void ClickOn();

    // -- For the buttons of a vehicle that is being placed -------------------------------------------------------------
    void Sure();
    void Ro();
    void Recovery(); // it goes back into the bag

protected:
    void Created() override;
    void Disabled() override; // another page came

private:
    void SetData(const Shared<BagList>& vehicle);
    void BagShow(const bool& show); // false: the buttons for the vehicle
    void OnButtons();
    void ShowRoom(const bool& isFree);
    void LayerSortChange();

    Ref<Node> tran_bg, tran_use, NoRoom;
    Ref<engine::Button> btn_sure;
    Ref<Vehicle::VehiclePlacement> placement_;
    RoomButtons places_; // a vehicle
};

class UIBagEnterView final : public brask::uikit::BaseView {
    DESCRIBED(UIBagEnterView)
    UIBagEnterView() : BaseView({.mPrefabPath = "Bag/UIBagOpen"}) {}
};

class UIBagEnterCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIBagEnterCtr)

    static constexpr Event<bool> bagEnterTypeChange{"BAG_ENTER_TYPE_CHANGE"}; // the button is there
    static constexpr Event<Shared<BagList>> bagEnterSetData{"BAG_ENTER_SET_DATA"};
    static constexpr Event<> bagEnterLayerSort{"BAG_ENTER_LAYER_SORT"};

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    Ref<UIBagEnterView> uIBagEnterView;
};
