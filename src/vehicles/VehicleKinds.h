// VehicleKinds: which kind of vehicle a model is, by a word in its name. A thing of the scene is a vehicle only if it
// has a seat for a driver.
#pragma once

namespace Vehicle {

ENUM(VehicleKingType, NONE, Boat, Car, HotAirBalloon, Skateboard, Bike, Jetpack,
     END) // END: no kind, for those who only come along
ENUM(VehicleType, landVehicle, airVehicle, waterVehicle)

// The full name of the behaviour of such a model; "" when it is no vehicle.
std::string_view KindOf(std::string_view modelName);

} // namespace Vehicle
