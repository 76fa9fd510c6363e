#include "scene/RefreshSceneController.h"

#include "player/hud/RefreshSceneView.h"
#include "room/RoomData.h"
#include "scene/CustomSceneInfo.h"
#include "scene/CustomScenesData.h"
#include "scene/RefreshSceneSpawn.h"

DESCRIBE(RefreshSceneController, brask::uikit::BaseController)

void RefreshSceneController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}
void RefreshSceneController::ComeFormUiEntrance(const Shared<RoomData>&,
                                                const Shared<CustomScenesData>&,
                                                const Shared<CustomSceneInfo>&, int) {
    NotYetBuilt();
}
Ref<Node> RefreshSceneController::GetBornPosition() const { return NotYetBuilt(); }
void RefreshSceneController::PlayerReservedEntrance() { NotYetBuilt(); }
void RefreshSceneController::SceneToLandScape() { NotYetBuilt(); }
void RefreshSceneController::SceneToPortrait() { NotYetBuilt(); }
void RefreshSceneController::ClearRefresh() { NotYetBuilt(); }
