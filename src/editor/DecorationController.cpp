#include "editor/DecorationController.h"

#include "engine/scene/Tween.h"
#include "hub/HomeController.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/FeatureDoor.h"

DESCRIBE(DecorationController, brask::uikit::BaseController)

void DecorationController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_Decoration_VIEW, {this, &DecorationController::OnOpenDecoration});
}

void DecorationController::SetOpenUserId(const std::string&) { NotYetBuilt(); }

// Until there is a page, the user sees the scene for a moment and gets out again.
void DecorationController::OnOpenDecoration() {
    NotYetBuilt();
    FeatureDoor::SayNotOpen();
    auto leave = [] {
        RoomSceneController::GetInstance()->_BackOnlyScene(
            [] { HomeController::GetInstance()->BackHomeFromLoading(); }, true);
    };
    engine::CallLater(this, 2, leave);
}
