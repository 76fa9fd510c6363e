#include "hub/HomeController.h"

#include "room/RoomData.h"
#include "scene/CustomSceneInfo.h"
#include "scene/CustomScenesData.h"
#include "scene/RefreshSceneSpawn.h"

DESCRIBE(HomeController, brask::uikit::BaseController)

void HomeController::Init() {
    BaseController::Init();
    instance = this;
    NotYetBuilt();
}

void HomeController::JumpToRefreshScene(const Shared<RoomData>&, int, const Callback<>&, bool,
                                        const Shared<CustomScenesData>&,
                                        const Shared<CustomSceneInfo>&) {
    NotYetBuilt();
}
void HomeController::InToScene(const Shared<RoomData>&, const Ref<RefreshSceneSpawn>&) {
    NotYetBuilt();
}
void HomeController::BackHome(const Callback<>&, int) { NotYetBuilt(); }
void HomeController::BackHome1(const Callback<>&) { NotYetBuilt(); }
void HomeController::BackHomeFromLoading() { NotYetBuilt(); }
