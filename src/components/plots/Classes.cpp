#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/plots/PlotSellBoardComponent.h"
#include "components/plots/PlotSellTriggerComponent.h"

using namespace ObjComponentConfig;

void ComponentClasses::Plots() {
    engine::RegisterTypes<PlotSellSaveData, PlotSellTriggerSaveData>();
    SceneElement::Make(ComponentClass::PlotSellSave, &PlotSellBoardComponent::InitObject);
    SceneElement::Make(ComponentClass::PlotSellTriggerSave, &PlotSellTriggerComponent::InitObject);
}
