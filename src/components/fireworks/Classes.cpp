/*
 * Registers the firework controller and model, then lets the model begin its sharing.
 */
#include "components/Classes.h"

#include "components/fireworks/FireworkController.h"
#include "components/fireworks/FireworkModel.h"

void ComponentClasses::Fireworks() {
    engine::RegisterTypes<FireworkController, FireworkModel>();
    FireworkModel::Share();
}
