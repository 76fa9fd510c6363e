/*
 * Makes the cooking classes known, ties the cooker to its kind of component, and starts the
 * listening for other people's meals.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/world/Visit.h"
#include "games/cooking/CookView.h"
#include "games/cooking/CookinMgr.h"
#include "games/cooking/CookingAniView.h"
#include "games/cooking/CookingComponent.h"
#include "games/cooking/CookingView2.h"
#include "games/cooking/KitchenBase.h"
#include "games/cooking/UICiookingCtr.h"

using namespace ObjComponentConfig;

void GameClasses::Cooking() {
    engine::RegisterTypes<CookingAniView, CookingSaveData, Cooking::CookView, Cooking::Cookitem,
                          Cooking::CookingItem2, Cooking::CookingView2, FoodController,
                          FoodHanldeRay, FoodItemData, KitchenBase, UICiookingCtr, UICookingView>();
    PAEditorComponentExtension::Make<CookingComponent>(ComponentClass::CookingSave,
                                                       {.goesOff = true});
    Cooking::CookinMgr::Share();
    // GiveUp destroys the open cooking views at once, so a meal that is already shown is taken
    // back while the room can still hear it.
    Visit::Ends(Visit::Doing, &CookingAniView::GiveUp);
}
