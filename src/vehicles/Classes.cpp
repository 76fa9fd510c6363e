/*
 * Makes the vehicle code known to the rest of the program. Its types go to the engine in groups,
 * two managers are registered as room services, and two hooks are set for scene elements that are
 * placed. VehicleManager::Share is called at the end.
 */
#include "vehicles/Classes.h"

#include "vehicles/TrafficSystemManager.h"
#include "vehicles/VechicleOpenController.h"
#include "vehicles/VehicleCommads.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/VehiclePlacement.h"
#include "vehicles/air/HotAirBalloonBase.h"
#include "vehicles/air/JetpackBase.h"
#include "vehicles/cars/CarBase.h"
#include "vehicles/cars/WheelChairController.h"
#include "vehicles/controls/UIVechicleJoystickEvent.h"
#include "vehicles/controls/UIVechicleOperate_Button.h"
#include "vehicles/controls/VechicleOperateController.h"
#include "vehicles/controls/VechicleOperateView.h"
#include "vehicles/transport/BusController.h"
#include "vehicles/transport/FerrisWheelManager.h"
#include "vehicles/twowheels/BikeBase.h"
#include "vehicles/twowheels/SkateboardBase.h"
#include "vehicles/twowheels/TWVPoliceLights.h"
#include "vehicles/water/BoatBase.h"
#include "vehicles/water/FloatObject.h"

#include "components/framework/SceneElement.h"

using Vehicle::VehicleManager;

void RegisterVehiclesClasses() {
    engine::RegisterTypes<UIVechicleOpen, VechicleOpenController, VechicleOpenView,
                          Vehicle::VehiclePlacement>();
    engine::RegisterTypes<RoomVehicleRideResponseCommad, RoomVehicleRidePushCommad>();
    engine::RegisterTypes<VechicleOperateController, VechicleOperateView, UIVechicleOperate,
                          UIVechicleOperate_Button, UIVechicleJoystickEvent>();
    // By a word in their models' names.
    engine::RegisterTypes<Car::CarBase, Car::WheelChairController>();
    engine::RegisterTypes<TwoWheelVehicle::BikeBase, TwoWheelVehicle::SkateboardBase,
                          Float::BoatBase, HotAirBalloon::HotAirBalloonBase,
                          Jetpack::JetpackBase>();
    engine::RegisterTypes<Float::FloatObject, Float::FloatGObject, TwoWheelVehicle::TWVPoliceLights,
                          TwoWheelVehicle::BikePoliceLights>();
    // Passed as a function that fetches the manager, not as the manager itself. The return type is
    // spelled out so that the function gives the common base, RoomService.
    RoomService::Register([]() -> Ref<RoomService> { return VehicleManager::GetInstance(); });
    // Only the function's address is handed over here; the big wheels add a hook of their own
    // below.
    SceneElement::WhenPlaced(&VehicleManager::RoomCreateVehicle);
    engine::RegisterTypes<CommonVehicle::BusController>(); // in templates
    // TrafficSystemManager overrides RoomJoinOk and RoomLevel, so it is as a RoomService that it
    // learns of rooms being joined and left.
    RoomService::Register([]() -> Ref<RoomService> { return TrafficSystemManager::GetInstance(); });
    SceneElement::WhenPlaced(&FerrisWheel::FerrisWheelManager::OnPlaced);
    // Comes last, when the types, services and hooks above have been handed over.
    VehicleManager::Share();
}
