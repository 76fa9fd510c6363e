/*
 * Registers the framework's saved records and components with the engine's types. Pgamecomponent
 * and PgamecomponentItem are separate entries, as each type is registered by itself.
 */
#include "components/Classes.h"

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/Pgamecomponent.h"
#include "components/framework/PhysicMaterialComponentData.h"
#include "components/framework/RigidbodyComponentData.h"
#include "components/framework/SceneElement.h"

using namespace ObjComponentConfig;

void ComponentClasses::Framework() {
    engine::RegisterTypes<BoxExtendSaveData, IconPositonSaveData, Pgamecomponent,
                          PgamecomponentItem, PhysicMaterialComponentData, RigidbodyComponentData,
                          SceneElement>();
}
