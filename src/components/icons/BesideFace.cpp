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
Vector2 BesideButtons(const Node& sign, Vector2 size, float reachesDown, Vector2 place) {
    constexpr float Gap = 8;
    const Node& layer = *sign.Parent();
    const engine::Rect screen = layer.Rectangle().Area();
    const float buttons =
        screen.width > screen.height ? 216 : 600; // upright, the chat lies above the stick
    const float lowest = screen.y + buttons + reachesDown;
    place.y = std::max(place.y, lowest);

    const std::vector<engine::Rect> parts = FreeParts::In(layer);
    auto under = [&](Vector2 at) {
        const engine::Rect area{at.x - size.x / 2, at.y - reachesDown, size.x, size.y};
        return std::ranges::find_if(parts, [&](const auto& part) { return part.Overlaps(area); });
    };
    const auto part = under(place);
    const float most = std::min(screen.width, screen.height) / 2; // what is larger is read
    if (part == parts.end() || std::min(part->width, part->height * 2) >= most)
        return place;
    std::vector<float> across{place.x}, up{place.y};
    for (const engine::Rect& one : parts) {
        across.insert(across.end(), {one.x - Gap - size.x / 2, one.Right() + Gap + size.x / 2});
        up.insert(up.end(), {one.y - Gap - size.y + reachesDown, one.Top() + Gap + reachesDown});
    }
    // There it is seen whole.
    for (float& x : across)
        x = std::clamp(x, screen.x + Gap + size.x / 2, screen.Right() - Gap - size.x / 2);
    for (float& y : up)
        y = std::clamp(y, lowest, screen.Top() - Gap - size.y + reachesDown);
    Vector2 nearest = place;
    float distance = most; // further away nobody would know whose it is
    for (float x : across)
        for (float y : up) {
            const float way = (Vector2(x, y) - place).Length();
            if (way < distance && under({x, y}) == parts.end()) {
                nearest = {x, y};
                distance = way;
            }
        }
    return nearest;
}
