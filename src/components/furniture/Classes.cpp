/*
 * Registers the furniture behaviours with the engine; a new class of this area has to join the
 * list.
 */
#include "components/Classes.h"

#include "components/furniture/CommonInter.h"
#include "components/furniture/MealActions.h"
#include "components/furniture/WatchTvInterAction.h"

void ComponentClasses::Furniture() {
    engine::RegisterTypes<CommonInter, DrinkAction, EatAction, FootInterAction,
                          WatchTvInterAction>();
}
