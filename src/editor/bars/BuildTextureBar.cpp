/*
 * Ties a button to a wall or floor, remembers which area and part it stands for, and passes taps
 * to its listeners. IsOffered() decides whether it is to be seen.
 */
#include "editor/bars/BuildTextureBar.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/ThridPlayerCameraController.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Rectangle.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"

DESCRIBE(BuildTextureBar, FollowBar, METHODS(OnClick))

void BuildTextureBar::OnInit(const Ref<Node>& thing) {
    FollowBar::OnInit(thing);
    m_mbuild = thing->Get<BuildObject>();
}

void BuildTextureBar::SetSpeData2(const std::string& sceneid, const std::string& type) {
    cursceneid = sceneid;
    curtype = type;
}

void BuildTextureBar::ClearBar() { Clear(); }
void BuildTextureBar::OnClick() { clicked(this); }

bool BuildTextureBar::IsOffered() const {
    constexpr float reach = 8;
    auto editor = BuildingManager::Current();
    const Node* user = OwnPlayer() ? &OwnPlayer()->ThisNode() : nullptr;
    if (user && !user->IsActive() && editor) // seen from all sides, the camera stands for the user
        user = &editor->thridcamera->ThisNode();
    // Measured from the user or, if the avatar is inactive, from the camera. A distance of 7.9 is
    // near and 8 isn't; with no user at all, everything counts as near.
    bool isNear = !user || (user->Position() - CurFollowPos()).Length() < reach;
    bool isBusy = editor && editor->buildmanager->getcurbuild(); // a thing is chosen
    const Ref<Node> area = ThisNode().Parent();                  // beside the tools
    // The wall's place is converted into the parent's own coordinates, so both sides of the test
    // use the same space.
    const bool isInSight = area->Rectangle().Area().Contains(
        ConstantUtils::CalWorldPositionToLocalRect(area, CurFollowPos(), engine::Camera::Main()));
    return mfollowtargt->IsActive() && isNear && !isBusy && isInSight;
}
