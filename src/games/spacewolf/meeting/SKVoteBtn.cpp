/*
 * Keeps a vote button over a player's avatar. The point above the avatar is worked out anew in
 * each late frame and turned into a place on the page. A click hands the user's id to
 * PlayerChoice, which runs the choice.
 */
#include "games/spacewolf/meeting/SKVoteBtn.h"

#include "engine/draw/Camera.h"
#include "games/spacewolf/SKUser.h"
#include "games/table/PlayerChoice.h"
#include "player/others/AvatarOf.h"
#include "util/ConstantUtils.h"

DESCRIBE(SKVoteBtn, Behaviour, METHODS(Click))

void SKVoteBtn::SetData(const Shared<SKUser>& user) {
    kUser = user;
    Follow();
}
void SKVoteBtn::Click() { PlayerChoice::Instance()->Choose(kUser->UserId); }

std::optional<Vector3> SKVoteBtn::Above() const {
    auto avatar = kUser ? AvatarOf(kUser->UserId) : nullptr;
    if (!avatar)
        return std::nullopt;
    return avatar->ThisNode().Position() + Vector3{0, 1.3f, 0};
}

void SKVoteBtn::Follow() {
    constexpr Vector3 OutOfSight{0, 1080, 0};
    auto camera = engine::Camera::Main();
    auto point = Above();
    // With no camera, no avatar or a point out of view, the button is moved away, not switched
    // off, so a later frame can bring it back.
    if (!camera || !point || !ConstantUtils::IsInView(*point, camera))
        return ThisNode().SetLocalPosition(OutOfSight);
    Vector2 place = ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), *point, camera);
    ThisNode().SetLocalPosition({place.x, place.y, 0});
}
