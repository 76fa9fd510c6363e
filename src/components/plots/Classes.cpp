/*
 * Registers the two saved records of plots and ties their component classes to what builds them:
 * the board through Make, with an Enter trigger, and the plots' owner through its own InitObject.
 */
#include "components/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/SceneElement.h"
#include "components/plots/PlotSellBoardComponent.h"
#include "components/plots/PlotSellTriggerComponent.h"

using namespace ObjComponentConfig;

void ComponentClasses::Plots() {
    engine::RegisterTypes<PlotSellSaveData, PlotSellTriggerSaveData>();
    PAEditorComponentExtension::Make<PlotSellBoardComponent>(ComponentClass::PlotSellSave,
                                                             {.type = TriggerType::Enter});
    SceneElement::Make(ComponentClass::PlotSellTriggerSave, &PlotSellTriggerComponent::InitObject);
}
