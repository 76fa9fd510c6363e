/*
 * Shows the buttons for getting in, getting off, test driving and buying, according to what
 * vehicle messages report. Seat and own-vehicle messages set two flags, from which ShowGetOff
 * works out the get-off and buy buttons. A test drive runs from OnOffer, which keeps the goods id,
 * through TestDrive, which requests the goods, to OnGoods, which starts the drive and remembers
 * what may be bought. Buy hands that same reply to the showcase. While a guide is running offers
 * are ignored.
 */
#include "player/hud/VehicleButtons.h"

#include "commerce/showcase/CommodityShowcaseController.h"
#include "commerce/showcase/CommodityShowcaseProxy.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Rectangle.h"
#include "player/hud/GuideHead.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"
#include "vehicles/VehicleManager.h"

DESCRIBE(VehicleButtons, Behaviour,
         FIELDS(driveBtn, rideBtn, getoffBtn, def, other, testdriveBtn, vehiclebuyBtn,
                getoffComponent, mVehicleOtherPlane, Offers),
         METHODS(GetIn, GetOff, GetOffAnimal, TestDrive, Buy))

using brask::uikit::Emvc;
using Vehicle::VehicleManager;
using M = MessageTypes;

constexpr int Outside = -2, Inside = -1; // seat numbers for who is at none, and who sits

void VehicleButtons::Created() {
    OnSeat(Outside);
    Get<GuideHead>()->ended.Add({this, &VehicleButtons::OnGuideEnded});
    Listen(true);
}
void VehicleButtons::Destroyed() { Listen(false); }

// Keeps offered actions to the left of the buttons for the right thumb, whose number changes.
void VehicleButtons::LateFrame() {
    constexpr float Gap = 24;
    const Node& place = *Offers->Parent();
    const Rect usual = place.Rectangle().Area(), buttons = mVehicleOtherPlane->Rectangle().Area();
    const Vector2 low(place.PointToLocal(mVehicleOtherPlane->PointToWorld(buttons.Low())));
    const bool isBeside = mVehicleOtherPlane->IsActive() && low.y + buttons.height > usual.y;
    // Measured in the parent, which this doesn't move, so shifts don't add up over frames. With
    // usual.Right() at 500 and low.x at 400 the offset is 400 - 24 - 500 = -124; with low.x at 600
    // it would be 76, which is cut to 0.
    Offers->Rectangle().SetAnchoredPosition(
        {isBeside ? std::min(low.x - Gap - usual.Right(), 0.f) : 0, 0});
}

// One list serves both Created and Destroyed, so what is added is also what is removed.
void VehicleButtons::Listen(bool on) {
    Hearing change(this, on);
    change(M::VehicleTrigger, &VehicleButtons::OnSeat);
    change(M::VehicleCreateClear, &VehicleButtons::OnOwnVehicle);
    change(M::VehicleOffHide, &VehicleButtons::HideGetOff);
    change(M::getoffIconShow, &VehicleButtons::ShowGetOffAnimal);
    change(M::VehicleTestDrive, &VehicleButtons::OnOffer);
}

// -- In and out ------------------------------------------------------------------------------------------------

void VehicleButtons::OnSeat(int seat) {
    driveBtn->SetActive(seat == 0);
    rideBtn->SetActive(seat > 0);
    if (seat == Inside && !mVehicleIsEnter) // the showcase would lie over the pedals
        SendMessage(GameCustomEvent::CLOSE_CommodityShowcase_VIEW, false);
    // Set after the check above, which needs the old value to notice the moment of sitting down,
    // and before ShowGetOff, which reads the new one.
    mVehicleIsEnter = seat == Inside;
    ShowGetOff();
    mVehicleOtherPlane->SetActive(!mVehicleIsEnter);
    testdriveBtn->SetActive(false);
}
void VehicleButtons::OnOwnVehicle(int state) {
    mVehicleIsCreate = state == 1;
    ShowGetOff();
}

void VehicleButtons::ShowGetOff() {
    // With both ids cleared, the buy button below stays hidden during a guide.
    if (GuideHead::IsGuided()) {
        mVehicleTestDriveId.clear();
        mTestdriveId.clear();
    }
    bool isTest = VehicleManager::GetInstance()->IsTestDrive();
    getoffBtn->SetActive(mVehicleIsEnter || mVehicleIsCreate);
    def->SetActive(!isTest);
    other->SetActive(isTest);
    // Reads the switch of getoffBtn, so it has to come after that was set above.
    vehiclebuyBtn->SetActive(isTest && getoffBtn->IsSwitchedOn() && !mTestdriveId.empty());
}

void VehicleButtons::GetIn() {
    if (!GuideHead::Refuses("GuideVehicleEnter"))
        VehicleManager::GetInstance()->PlayerEnterVehicle();
}
void VehicleButtons::GetOff() {
    constexpr int AskedFor = 2;
    VehicleManager::GetInstance()->PlayerExitVehicle(AskedFor);
}
void VehicleButtons::GetOffAnimal() {
    Watcher::Dispatch(M::getoffCar);
    // Comes back through Listen to ShowGetOffAnimal, which hides the button.
    Watcher::Dispatch(M::getoffIconShow, false);
}

// -- Test drives -----------------------------------------------------------------------------------------------

void VehicleButtons::OnOffer(const std::string& goodsId) {
    if (GuideHead::IsGuided())
        mNewGuideIsUse = true;
    // The flag outlasts IsGuided and falls when GuideHead reports its end; until then a new offer
    // changes neither the id nor the button.
    if (mNewGuideIsUse)
        return;
    mVehicleTestDriveId = goodsId;
    testdriveBtn->SetActive(!goodsId.empty());
}

// Asks for the goods each time, as they may have been bought since the last drive.
void VehicleButtons::TestDrive() {
    // A second tap while a request is under way is dropped. OnGoods and OnRefused both release the
    // flag; a new way out of the reply must do so, too.
    if (std::exchange(mIsClickTestdrive, true))
        return;
    auto goods = Emvc::Inst()->ProxyMgr()->GetProxy(EnumgGameProxy::CommodityShowcaseProxy);
    goods.As<CommodityShowcaseProxy>()->ShopGoodsListByGoodsids(
        mVehicleTestDriveId, {this, &VehicleButtons::OnGoods},
        {this, [this](const Json&) { OnRefused(); }});
}
void VehicleButtons::OnGoods(const Json& reply) {
    // Cleared before the reply is checked, so a refused one leaves no earlier goods for sale.
    mTestdriveId.clear();
    auto goods = engine::FromJson<GoodsData>(reply);
    if (!goods || goods->goods_list.empty() || !goods->goods_list[0]->element)
        return OnRefused();
    const auto& offer = *goods->goods_list[0];
    // Offered to buy after the drive.
    mTestdriveId = offer.IsOwned() ? "" : std::string(offer.goods_id);
    // Kept whole, as Buy passes it on to the showcase.
    mTestdriveJsonD = reply;
    mIsClickTestdrive = false; // the manager itself allows only one drive at a time
    VehicleManager::GetInstance()->PlayerTestDriveVehicle(
        offer.element->model_prefab, offer.element->model_id, {this, [this] { OnOffer(""); }});
}
void VehicleButtons::OnRefused() {
    mIsClickTestdrive = false;
    vehiclebuyBtn->SetActive(false);
    CustomUtils::BobAlter("试驾功能请求错误");
}

void VehicleButtons::Buy() {
    if (mTestdriveId.empty())
        return;
    vehiclebuyBtn->SetActive(false);
    SendMessage(GameCustomEvent::OPEN_CommodityShowcase_VIEW, mTestdriveJsonD);
    // Once bought, the empty id keeps the button hidden; otherwise ShowGetOff brings it back if
    // the test drive is still on.
    auto closed = [this](bool isBought) {
        if (isBought)
            mTestdriveId.clear();
        ShowGetOff(); // the drive may have ended meanwhile
    };
    if (auto showcase = CommodityShowcaseController::GetInstance())
        showcase->SetCallAction({this, closed});
}
