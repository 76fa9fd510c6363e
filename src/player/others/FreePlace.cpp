#include "player/others/FreePlace.h"

#include "player/Footing.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

#include <algorithm>

// Also from above: one would land on their head.
static bool IsTaken(Vector3 place) {
    constexpr float Tall = 2;
    return std::ranges::any_of(AiController::GetInstance()->All(), [&](const auto& other) {
        const auto& ai = other.second;
        if (!ai || (OwnPlayer() && ai->ThisNode().IsUnder(OwnPlayer()->ThisNode())))
            return false; // whom the user leads comes along
        const Vector3 way = ai->ThisNode().Position() - place;
        return std::abs(way.y) < Tall &&
               Vector3(way.x, 0, way.z).Length() < 0.8f * FreePlace::Width;
    });
}

Vector3 FreePlace::First(std::initializer_list<Vector3> places) {
    const Vector3 first = *places.begin();
    auto free = std::ranges::find_if(places, [&](Vector3 place) {
        const Vector3 way = place - first; // there may be a wall, or an edge
        return !IsTaken(place) && PlayerController::FreeWay(first, way) == way &&
               (place == first || Footing::CanStepTo(place, first));
    });
    return free == places.end() ? first : *free;
}

Vector3 FreePlace::At(Vector3 place) {
    const Vector3 aside = Vector3::Right * Width, ahead = Vector3::Forward * Width;
    return First({place, place + aside, place - aside, place + ahead, place - ahead});
}

Vector3 FreePlace::Towards(Vector3 from, Vector3 way) {
    return At(from + PlayerController::FreeWay(from, way));
}
