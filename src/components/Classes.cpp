#include "components/Classes.h"

#include "components/framework/BoxExtendSaveData.h"
#include "components/framework/IconPositonSaveData.h"
#include "components/framework/PhysicMaterialComponentData.h"
#include "components/framework/RigidbodyComponentData.h"

// Without their lines here, the records and behaviours of placed objects are left out of the scene.
void RegisterComponentsClasses() {
    using namespace ObjComponentConfig;
    engine::RegisterTypes<BoxExtendSaveData, IconPositonSaveData, PhysicMaterialComponentData,
                          RigidbodyComponentData>();
}
