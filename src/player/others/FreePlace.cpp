/*
 * Tries the wanted place first, then sixteen spots in two rings around it, and falls back to the
 * wanted place if none will do.
 */
#include "player/others/FreePlace.h"

#include "player/Footing.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"

#include <algorithm>

Vector3 FreePlace::At(Vector3 place) {
    constexpr float Width = 0.7f, Tall = 2; // of somebody, with a little air
    const auto others = AiController::GetInstance()->Places();
    auto isTaken = [&](Vector3 place) { // also when somebody is right below
        return std::ranges::any_of(others, [&](Vector3 other) {
            const Vector3 way = other - place;
            // Sideways the limit is 0.8 * 0.7 = 0.56 m, so somebody 0.6 m away leaves the place
            // free, and somebody 0.5 m away takes it.
            return std::abs(way.y) < Tall && Vector3(way.x, 0, way.z).Length() < 0.8f * Width;
        });
    };
    if (!isTaken(place))
        return place;
    const float ahead = OwnPlayer() ? OwnPlayer()->ThisNode().Angles().y : 0;
    // The near ring at 0.7 m is tried in full before the one at 1.4 m, each starting straight
    // ahead of the user and turning by 45 degrees.
    for (float far : {Width, 2 * Width})
        for (float aside = 0; aside < 360; aside += 45) {
            const Vector3 way =
                Quaternion::FromAngles({0, ahead + aside, 0}) * Vector3::Forward * far;
            // FreeWay has to give back the way unchanged; any other result rules the spot out.
            if (!isTaken(place + way) && PlayerController::FreeWay(place, way) == way &&
                Footing::CanStepTo(place + way, place))
                return place + way;
        }
    return place;
}
