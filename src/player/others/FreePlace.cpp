#include "player/others/FreePlace.h"

#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"

#include <algorithm>

static bool IsTaken(Vector3 place) {
    return std::ranges::any_of(AiController::GetInstance()->All(), [&](const auto& other) {
        const auto& ai = other.second;
        return ai && Vector3::Distance(ai->ThisNode().Position(), place) < 0.8f * FreePlace::Width;
    });
}

Vector3 FreePlace::First(std::initializer_list<Vector3> places) {
    const Vector3 first = *places.begin();
    auto free = std::ranges::find_if(places, [&](Vector3 place) {
        const Vector3 way = place - first; // there may be a wall
        return !IsTaken(place) && PlayerController::FreeWay(first, way) == way;
    });
    return free == places.end() ? first : *free;
}
