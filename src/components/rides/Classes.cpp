/*
 * Registers the record types of rides and carriers, ties two component classes to the functions
 * that set up their objects, and gives RoomService a function that fetches the manager when it is
 * called, not here.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/rides/RoleInObjectSyncManager.h"
#include "components/rides/TakeRideComponent.h"
#include "components/rides/TakeRideSaveData.h"

using namespace ObjComponentConfig;

void ComponentClasses::Rides() {
    engine::RegisterTypes<RoleInObjectSyncComponentData, SwerveNodeSegment, TakeRideAnimatorSegment,
                          TakeRideSaveData>();
    SceneElement::Make(ComponentClass::TakeRideSave, &TakeRideComponent::InitObject);
    TakeRideComponent::Share();
    SceneElement::Make(ComponentClass::RoleInObjectSyncComponent,
                       &RoleInObjectSyncManager::InitObject);
    RoomService::Register(
        []() -> Ref<RoomService> { return RoleInObjectSyncManager::GetInstance(); });
}
