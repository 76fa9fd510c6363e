/*
 * Each frame finds the user's head, measures how wide it looks on the screen, and sizes this node
 * to match before ScreenPart lays it there. With no place, no camera or a player not shown,
 * ScreenPart gets an empty place.
 */
#include "components/icons/OwnFace.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "player/PlayerController.h"
#include "ui/widgets/ScreenPart.h"

DESCRIBE(OwnFace, Behaviour)

constexpr float Radius = 0.42f; // of a head

std::optional<Vector3> OwnFace::Place() {
    static PerWorld<Ref<Node>> top;
    auto player = OwnPlayer();
    if (!player || !player->ThisNode().IsActive()) // hidden while the user builds
        return {};
    // The deep search runs again only when the kept node is gone or no longer hangs under the
    // present player.
    if (!*top || !(*top)->IsUnder(player->ThisNode()))
        *top = player->ThisNode().FindDeep("Bip001 HeadNub");
    return *top ? std::optional((*top)->Position() - Vector3::Up * Radius) : std::nullopt;
}

void OwnFace::LateFrame() {
    auto place = Place();
    auto camera = engine::Camera::Main();
    if (place && camera && OwnPlayer()->Shown() > 0) {
        const Vector3 side = camera->ThisNode().Right() * Radius,
                      top = *place + Vector3::Up * Radius;
        // Measured between points one Radius left and right of the top: 84 pixels at 2 per unit
        // give 42 units, so a size of 37.8 by 67.2.
        const float width =
            camera->WorldToScreen(top + side).x - camera->WorldToScreen(top - side).x;
        const float unit = engine::Canvas::Of(ThisNode())->PixelsPerUnit();
        ThisNode().Rectangle().SetSize(Vector2(0.9f, 1.6f) * (width / unit));
        place = top;
    } else {
        place.reset();
    }
    Get<ScreenPart>()->Over(place);
}
