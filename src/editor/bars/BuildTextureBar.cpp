#include "editor/bars/BuildTextureBar.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/ThridPlayerCameraController.h"
#include "components/icons/BesideFace.h"
#include "components/icons/FreeParts.h"
#include "engine/ui/CanvasGroup.h"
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

Vector2 BuildTextureBar::Beside(Vector2 place) const {
    return BesideFace(ThisNode(), ThisNode().Rectangle().Width(), place);
}

void BuildTextureBar::ClearBar() { Clear(); }
void BuildTextureBar::OnClick() { clicked(this); }

void BuildTextureBar::PerFrame() {
    constexpr float reach = 8;
    FollowBar::PerFrame();
    auto editor = BuildingManager::Current();
    const Node* user = OwnPlayer() ? &OwnPlayer()->ThisNode() : nullptr;
    if (user && !user->IsActive() && editor) // they look at it from all sides
        user = &editor->thridcamera->ThisNode();
    bool isNear = !user || (user->Position() - CurFollowPos()).Length() < reach;
    bool isBusy = editor && editor->buildmanager->getcurbuild(); // with a thing
    bool isCovered = // by what stands beside the parent, or over it
        !ThisNode().Parent()->Rectangle().Area().Contains(Vector2(ThisNode().LocalPosition())) ||
        FreeParts::Touch(ThisNode());
    bool shows = mfollowtargt && mfollowtargt->IsActive() && isNear && !isBusy && !isCovered &&
                 ConstantUtils::IsInView(CurFollowPos());
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(shows ? 1 : 0);
    group->SetBlocksPointers(shows);
}
