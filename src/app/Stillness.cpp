/*
 * Tells for each frame whether the last picture may stay. KeepsPicture gathers the places of the
 * camera and of all people, compares them with those of the frame before and adds up the quiet
 * seconds. What it remembers lies in a State per world, so it has to be asked once per frame: a
 * second call in the same frame would count the time twice.
 */
#include "app/Stillness.h"

#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/RoomSync.h"

#include <algorithm>

namespace {

struct State {
    double since = 0;   // somebody moved, in seconds
    double picture = 0; // the last one was drawn
    std::vector<Vector3> places, before;
};
PerWorld<State> state;

// Of people, and what the user sees them with.
void FindPlaces(const Node& camera, std::vector<Vector3>& places) {
    places = {camera.Position(), camera.Forward()};
    if (auto player = OwnPlayer())
        places.push_back(player->ThisNode().Position());
    for (const auto& [id, other] : AiController::GetInstance()->All())
        if (other)
            places.push_back(other->ThisNode().Position());
}

bool HasAnybodyMoved(const Node& camera) {
    constexpr float Least = 0.001f; // a camera comes to rest slowly
    using engine::Pointers;
    std::swap(state->places, state->before);
    FindPlaces(camera, state->places);
    // Lists of different length are unequal too, so somebody who comes or goes counts as a
    // movement.
    return !std::ranges::equal(state->places, state->before,
                               [](Vector3 a, Vector3 b) { return (a - b).Length() < Least; }) ||
           !Pointers::Down().empty() || !Pointers::Lifted().empty() ||
           !Pointers::KeysDown().empty();
}

} // namespace

bool Stillness::KeepsPicture(double seconds) {
    constexpr double Calm = 5, Shown = 1.0 / 30,
                     Slack = 0.004; // frames come a little early or late
    auto camera = engine::Camera::Main();
    if (!camera || !RoomSync::GetInstance()->IsInRoom()) {
        state->since = 0;
        return false;
    }
    state->since = HasAnybodyMoved(camera->ThisNode()) ? 0 : state->since + seconds;
    state->picture += seconds;
    // At 60 frames a second, 0.0167 is below 0.0293 and the picture stays; the next frame brings
    // 0.0333, so it is drawn and the count starts again.
    if (state->since > Calm && state->picture < Shown - Slack)
        return true;
    state->picture = 0;
    return false;
}
