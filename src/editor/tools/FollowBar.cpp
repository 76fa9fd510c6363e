/*
 * Moves a node of the screen each frame to where its target appears in the camera. Init sets the
 * target and must come first; the SetFollow calls then add an offset on the screen or in the
 * world. With a ScreenPart the placing is left to that, otherwise the position is worked out here.
 */
#include "editor/tools/FollowBar.h"

#include "engine/draw/Camera.h"
#include "ui/widgets/ScreenPart.h"
#include "util/ConstantUtils.h"

DESCRIBE(FollowBar, Behaviour)

void FollowBar::Init(const Ref<Node>& follower) {
    mfollowtargt = follower;
    followoffest = {};
    SetVisible(true);
    OnInit(follower);
}

void FollowBar::SetFollow(float offesty) {
    offesty_ = offesty;
    // Comes before SetFollowPos, which returns at once unless canfollow is set.
    SetVisible(true);
    SetFollowPos(false);
}
void FollowBar::SetFollow(float x, float y, float z) {
    followoffest = {x, y, z};
    canfollow = true;
}

bool FollowBar::IsVisible() const { return ThisNode().IsSwitchedOn(); }
void FollowBar::SetVisible(bool visible) {
    ThisNode().SetActive(visible);
    canfollow = visible;
}

Vector3 FollowBar::CurFollowPos() const {
    return mfollowtargt ? mfollowtargt->Position() + followoffest : Vector3();
}

void FollowBar::PerFrame() { SetFollowPos(false); }

void FollowBar::SetFollowPos(bool update) {
    constexpr Vector3 Away{1e5f, 0, 0};
    if (!update && !canfollow)
        return;
    // No position is given when there is no target or the bar isn't offered.
    if (auto part = Get<ScreenPart>())
        return part->Over(
            mfollowtargt && IsOffered() ? std::optional(CurFollowPos()) : std::nullopt, offesty_);
    auto camera = engine::Camera::Main();
    if (!mfollowtargt || !camera)
        return;
    // It is moved far off rather than switched off, so canfollow stays set and it returns by
    // itself.
    if (camera->WorldToViewport(CurFollowPos()).z <= 0) // behind the camera it would show mirrored
        return ThisNode().SetLocalPosition(Away);
    Vector2 at =
        ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), CurFollowPos(), camera);
    ThisNode().SetLocalPosition({at.x, at.y + offesty_, 0});
}

void FollowBar::Clear() {
    canfollow = false;
    OnClear();
    Destroy(&ThisNode());
}
