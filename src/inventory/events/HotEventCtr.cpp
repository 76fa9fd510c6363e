#include "inventory/events/HotEventCtr.h"

#include "proto/records/RoomData.h"

DESCRIBE(HotEventCtr, brask::uikit::BaseController)

void HotEventCtr::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void HotEventCtr::returnRoomNumAdd() { NotYetBuilt(); }
void HotEventCtr::intoShopNumAdd() { NotYetBuilt(); }
