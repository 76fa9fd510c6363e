/*
 * Moves the user's avatar out of a ring of seats and turns it to look in over one of them. It
 * checks first whether the avatar is inside at all, then picks a seat, and last sets place, facing
 * and camera yaw together.
 */
#include "games/table/StandBack.h"

#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/others/FreePlace.h"

#include <algorithm>

void StandBack::From(const List<Ref<Node>>& seats) {
    constexpr float Beside = 0.5f, Back = 0.9f, Behind = 0.6f; // of a chair, and behind that
    constexpr float Camera = 4;                                // behind them
    auto controller = PlayerController::GetInstance();
    const Vector3 own = controller->GetRolePosition();
    auto isBefore = [&](const Ref<Node>& seat) {
        return Vector3::Dot(own - seat->Position(), seat->Forward()) > -Beside;
    };
    Vector3 middle;
    for (const auto& seat : seats)
        middle += seat->Position() / float(seats.size());
    // With the user 3 from the middle, a seat at 2.6 still encloses them, one at 2.5 doesn't. An
    // empty list returns below, too, so min_element has a seat to give.
    auto isFartherOut = [&](const Ref<Node>& seat) {
        return Vector3::Distance(seat->Position(), middle) >
               Vector3::Distance(own, middle) - Beside;
    };
    // Some circles are open at one side.
    if (!std::ranges::all_of(seats, isBefore) || std::ranges::none_of(seats, isFartherOut))
        return;
    auto backOf = [&](const Ref<Node>& seat) {
        const Vector3 place = seat->Position() - seat->Forward() * Back;
        return Vector3(place.x, own.y, place.z);
    };
    // Pairs compare the flag first, and false sorts before true: a seat with more than 2 free
    // behind it beats a nearer one with less. If all are blocked, the nearest wins.
    auto effort = [&](const Ref<Node>& seat) { // the nearest one, unless there is a wall
        const Vector3 free = PlayerController::FreeWay(backOf(seat), seat->Forward() * -Camera);
        return std::pair(free.Length() <= Camera / 2, Vector3::Distance(own, seat->Position()));
    };
    const auto seat = *std::ranges::min_element(seats, {}, effort);
    const Vector3 back = backOf(seat);
    controller->SetRolePosition(
        FreePlace::At(back + PlayerController::FreeWay(back, seat->Forward() * -Behind)));
    const float yaw = seat->Angles().y;
    controller->SetRoleEuler({0, yaw, 0});
    Watcher::Dispatch(MessageTypes::cameratargerotatey, yaw);
}
