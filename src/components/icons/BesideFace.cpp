#include "components/icons/BesideFace.h"

#include "components/icons/FreeParts.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"

constexpr float Radius = 0.42f; // of a head

std::optional<Vector3> OwnFace() {
    static PerWorld<Ref<Node>> top;
    auto player = OwnPlayer();
    if (!player || !player->ThisNode().IsActive()) // who builds isn't to be seen
        return {};
    if (!*top || !(*top)->IsUnder(player->ThisNode()))
        *top = player->ThisNode().FindDeep("Bip001 HeadNub");
    return *top ? std::optional((*top)->Position() - Vector3::Up * Radius) : std::nullopt;
}

Vector2 BesideFace(const Node& sign, float width, Vector2 place) {
    constexpr float Nearest = 1.9f; // from nearer they don't show
    const auto face = OwnFace();
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!face || !camera)
        return place;
    if ((*face - camera->ThisNode().Position()).Length() < Nearest)
        return place;
    auto seen = [&](Vector3 point) {
        return Vector2(ConstantUtils::CalWorldPositionToLocalRect(sign.Parent(), point, camera));
    };
    const Vector2 centre = seen(*face), apart = place - centre;
    const float head = (seen(*face + camera->ThisNode().Right() * Radius) - centre).Length(),
                reach = head + width / 2;
    if (apart.Length() >= reach)
        return place;
    // Right behind a head that moves a little, it stays on its side.
    const float was = sign.LocalPosition().x - centre.x;
    const float side = std::abs(apart.x) < head / 4 ? was : apart.x;
    return {centre.x + std::copysign(std::sqrt(reach * reach - apart.y * apart.y), side), place.y};
}

// The lower edge belongs to the room's buttons, whose taps it would take, and a corner of a wide screen to the stick.
Vector2 AboveButtons(const Node& sign, Vector2 size, float reachesDown, Vector2 place) {
    constexpr float Gap = 8;
    const Node& layer = *sign.Parent();
    const engine::Rect screen = layer.Rectangle().Area();
    const float buttons =
        screen.width > screen.height ? 216 : 600; // upright, the chat lies above the stick
    place.y = std::max(place.y, screen.y + buttons + reachesDown);
    const auto part =
        FreeParts::Under(layer, {place.x - size.x / 2, place.y - reachesDown, size.x, size.y});
    const float most = std::min(screen.width, screen.height) / 2; // what is wider is read
    if (part && part->width < most && part->Top() < screen.Centre().y)
        place.y = part->Top() + Gap + reachesDown;
    return place;
}
