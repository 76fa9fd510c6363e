/*
 * Maps a model's name to the name of a vehicle behaviour by searching it for fixed words.
 */
#include "vehicles/VehicleKinds.h"

namespace Vehicle {

std::string_view KindOf(std::string_view modelName) {
    struct Kind {
        std::string_view word, behaviour;
    };
    // Order decides for names with two words: "cargo_boat" holds "car" and so gets Car.CarBase
    // before "boat" is tried.
    static constexpr Kind kinds[] = {
        // The first word that the name holds counts.
        {"bike", "TwoWheelVehicle.BikeBase"},
        {"skateboard", "TwoWheelVehicle.SkateboardBase"},
        {"hotairballoon", "HotAirBalloon.HotAirBalloonBase"},
        {"car", "Car.CarBase"},
        {"boat", "Float.BoatBase"},
        {"wheelchair", "Car.WheelChairController"},
        {"jetpack", "Jetpack.JetpackBase"},
    };
    for (const Kind& kind : kinds)
        if (modelName.contains(kind.word))
            return kind.behaviour;
    return "";
}

} // namespace Vehicle
