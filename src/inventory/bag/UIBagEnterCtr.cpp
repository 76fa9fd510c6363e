/*
 * Keeps the bag button in the room and swaps it for the buttons that place a vehicle.
 * UIBagEnterCtr opens and closes the page on messages, and BagEnterView listens to the events that
 * the controller declares. Whether tran_use is switched on is the one record that a vehicle is
 * being placed. SetData starts that state; Sure, Recovery, a failed placement or a room that hides
 * its buttons ends it through BagShow.
 */
#include "inventory/bag/UIBagEnterCtr.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "inventory/BagList.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "vehicles/VehiclePlacement.h"

DESCRIBE(BagEnterView, Behaviour, FIELDS(tran_bg, tran_use, NoRoom, btn_sure),
         METHODS(ClickOn, Sure, Ro, Recovery))
DESCRIBE(UIBagEnterView, brask::uikit::BaseView)
DESCRIBE(UIBagEnterCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The button --------------------------------------------------------------------------------------------------------

void BagEnterView::Created() {
    Watcher::On(UIBagEnterCtr::bagEnterLayerSort, {this, &BagEnterView::LayerSortChange});
    Watcher::On(UIBagEnterCtr::bagEnterTypeChange, {this, &BagEnterView::BagShow});
    Watcher::On(UIBagEnterCtr::bagEnterSetData, {this, &BagEnterView::SetData});
    Watcher::On(RoomButtons::Changed, {this, &BagEnterView::OnButtons});
    // The event tells only of later changes, so the first state is fetched by hand.
    OnButtons();
    placement_ = ThisNode().Add<Vehicle::VehiclePlacement>();
    placement_->changed.Add({this, &BagEnterView::ShowRoom});
    placement_->failed.Add({this, &BagEnterView::Recovery});
}

// Puts the button in front of the room's other buttons, which have come later.
void BagEnterView::LayerSortChange() {
    // The node above this one is moved, among its own siblings: with 4 of them it gets index 3,
    // the last.
    if (auto holder = ThisNode().Parent(); holder && holder->Parent())
        holder->SetSiblingIndex(holder->Parent()->ChildCount() - 1);
}

void BagEnterView::ClickOn() {
    SendMessage(GameCustomEvent::OPEN_BAG_VIEW);
    Watcher::Dispatch(MessageTypes::OpenBagHandle);
}

// -- Placing a vehicle -------------------------------------------------------------------------------------------------

void BagEnterView::SetData(const Shared<BagList>& vehicle) {
    // Without this check BagShow would lead to Recovery at once through OnButtons, and Begin would
    // then start a placement that has no buttons.
    if (!RoomButtons::Shows(RoomButtons::Bag)) // the room hides its buttons
        return;
    BagShow(false);
    ShowRoom(false); // until it is known whether there is room
    // ShowRoom(false) has just switched this on too, but nothing is known about the place yet.
    NoRoom->SetActive(false);
    placement_->Begin(vehicle);
}
void BagEnterView::BagShow(const bool& show) {
    // Must come before OnButtons, which reads it to decide whether the bag button shows.
    tran_use->SetActive(!show);
    places_.HoldIf(!show, RoomButtons::Talk); // the button to talk is in the same place
    OnButtons();
}
// Recovery comes back here through BagShow, but tran_use is off by then, so it ends after one more
// round.
void BagEnterView::OnButtons() {
    const bool isPlacing = tran_use->IsSwitchedOn(), shows = RoomButtons::Shows(RoomButtons::Bag);
    tran_bg->SetActive(shows && !isPlacing);
    if (isPlacing && !shows) // the room hides its buttons
        Recovery();
}
void BagEnterView::ShowRoom(const bool& isFree) {
    btn_sure->SetInteractable(isFree);
    NoRoom->SetActive(!isFree);
}

void BagEnterView::Ro() { placement_->Ro(); }
void BagEnterView::Sure() {
    // When the placement doesn't accept, the buttons stay and the user can go on.
    if (placement_->Sure())
        BagShow(true);
}
void BagEnterView::Recovery() {
    placement_->ClearObj();
    BagShow(true);
}
// When the page goes, an unfinished placement goes with it, as its buttons would be out of reach.
void BagEnterView::Disabled() {
    if (tran_use && tran_use->IsSwitchedOn())
        Recovery();
}

// -- Rooms show it ---------------------------------------------------------------------------------------------------

void UIBagEnterCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_CREATE_BAG_VIEW, {this, &UIBagEnterCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_CREATE_BAG_VIEW, {this, &UIBagEnterCtr::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &UIBagEnterCtr::OnCloseView});
}
void UIBagEnterCtr::OnOpenView() {
    // A second message while the page is there changes nothing, so there are never two buttons.
    if (!uIBagEnterView)
        uIBagEnterView =
            UIManager::Inst()->PushView(EnumUIView::UIBagEnterView).As<UIBagEnterView>();
}
void UIBagEnterCtr::OnCloseView() { UIManager::Close(uIBagEnterView); }
