#include "editor/tools/FollowBar.h"

#include "engine/draw/Camera.h"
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
    auto camera = engine::Camera::Main();
    if ((!update && !canfollow) || !mfollowtargt || !camera)
        return;
    if (camera->WorldToViewport(CurFollowPos()).z <= 0) // behind it, what is left would be right
        return ThisNode().SetLocalPosition(Vector3(Away));
    Vector2 at =
        ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), CurFollowPos(), camera);
    ThisNode().SetLocalPosition(Vector3(Beside({at.x, at.y + offesty_})));
}

void FollowBar::Clear() {
    canfollow = false;
    OnClear();
    Destroy(&ThisNode());
}
