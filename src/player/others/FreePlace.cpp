#include "player/others/FreePlace.h"

#include "player/Footing.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

#include <algorithm>

constexpr float Width = 0.7f; // of somebody, with a little air

// Also from above: one would land on their head.
static bool IsTaken(Vector3 place) {
    constexpr float Tall = 2;
    return std::ranges::any_of(AiController::GetInstance()->All(), [&](const auto& other) {
        const auto& ai = other.second;
        if (!ai || (OwnPlayer() && ai->ThisNode().IsUnder(OwnPlayer()->ThisNode())))
            return false; // whom the user leads comes along
        const Vector3 way = ai->ThisNode().Position() - place;
        return std::abs(way.y) < Tall && Vector3(way.x, 0, way.z).Length() < 0.8f * Width;
    });
}

Vector3 FreePlace::At(Vector3 place) {
    if (!IsTaken(place))
        return place;
    const float ahead = OwnPlayer() ? OwnPlayer()->ThisNode().Angles().y : 0;
    for (float far : {Width, 2 * Width})
        for (float aside = 0; aside < 360; aside += 45) {
            const Vector3 way =
                Quaternion::FromAngles({0, ahead + aside, 0}) * Vector3::Forward * far;
            if (!IsTaken(place + way) && PlayerController::FreeWay(place, way) == way &&
                Footing::CanStepTo(place + way, place))
                return place + way;
        }
    return place;
}
