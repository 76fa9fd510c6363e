/*
 * Makes the inventory's types known to the engine and hooks its tools and chips into scenes,
 * shared keys and visits. Garden and pets do the same through functions of their own, called at
 * the end.
 */
#include "inventory/Classes.h"

#include "components/framework/SceneElement.h"
#include "core/world/Visit.h"
#include "inventory/bag/BagView.h"
#include "inventory/bag/BagViewUICenter.h"
#include "inventory/bag/BagXiangQing.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/bag/UIBagView.h"
#include "inventory/events/ChipBinderComponent.h"
#include "inventory/events/ChipCollectController.h"
#include "inventory/events/ChipCollectView.h"
#include "inventory/events/HotEventCtr.h"
#include "inventory/events/HotEventView.h"
#include "inventory/garden/Classes.h"
#include "inventory/pets/Classes.h"
#include "inventory/tools/BagToolCtr.h"
#include "inventory/tools/UIBagToolCtr.h"
#include "room/SharedKeys.h"

void RegisterInventoryClasses() {
    engine::RegisterTypes<UIBagEnterCtr, UIBagEnterView, BagEnterView, UIBagCtr, UIBagView, BagView,
                          BagTopic, BagViewUICenter, BagThingItem, BagActivities, BagXiangQing,
                          BagMulUse>();
    engine::RegisterTypes<UIBagToolCtr, UIBagToolView, BagToolView>();
    engine::RegisterTypes<ChipCollectController, ChipCollectItem, ChipCollectMono, ChipCollectView,
                          HotEventCtr, HotEventView>();
    engine::RegisterTypes<ObjComponentConfig::ChipBinderSaveData>();
    // Scene elements of this component class are made by InitObject; its save data is registered
    // just before.
    SceneElement::Make(ComponentClass::ChipBinderSave, &ChipBinderComponent::InitObject);
    SharedKeys::HearText("BagToolID",
                         [](const std::string&, const SharedBy&) {}); // others' tools don't show
    // The controller is fetched when the visit ends, not here, so registering doesn't need it to
    // exist yet.
    Visit::Ends(Visit::Doing, [] { BagToolCtr::GetInstance()->CleatList(); });
    RegisterGardenClasses();
    RegisterPetClasses();
}
