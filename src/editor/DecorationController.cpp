#include "editor/DecorationController.h"

#include "editor/DecorationManager.h"
#include "engine/scene/Tween.h"
#include "hub/HomeController.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(DecorationController, brask::uikit::BaseController)

void DecorationController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_Decoration_VIEW, {this, &DecorationController::OnOpenDecoration});
}

// Until there is a page, the user sees the scene for a moment and gets out again.
void DecorationController::OnOpenDecoration() {
    NotYetBuilt();
    FeatureDoor::SayNotOpen();
    engine::CallLater(this, 2, [] {
        DecorationManager::Instance()->CloseSceneDoor(
            false, [] { HomeController::GetInstance()->BackHomeFromLoading(); }, true);
    });
}
