#include "inventory/Classes.h"

#include "inventory/bag/BagView.h"
#include "inventory/bag/BagViewUICenter.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/bag/UIBagView.h"
#include "inventory/tools/UIBagToolCtr.h"

void RegisterInventoryClasses() {
    engine::RegisterTypes<UIBagEnterCtr, UIBagEnterView, BagEnterView, UIBagCtr, UIBagView, BagView,
                          BagTopic, BagViewUICenter, BagThingItem>();
    engine::RegisterTypes<UIBagToolCtr, UIBagToolView, BagToolView>();
}
