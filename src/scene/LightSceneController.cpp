#include "scene/LightSceneController.h"

#include "room/RoomData.h"
#include "scene/CustomSceneInfo.h"
#include "scene/CustomScenesData.h"

DESCRIBE(LightSceneController, Singleton<LightSceneController>)

void LightSceneController::ComeNewScene(const Shared<RoomData>&, bool,
                                        const Shared<CustomSceneInfo>&,
                                        const Shared<CustomScenesData>&) {
    NotYetBuilt();
}
void LightSceneController::SetRole(const Ref<Node>&, const Callback<>&, bool) { NotYetBuilt(); }
void LightSceneController::GoBackGameScene(const Callback<>&, bool, bool) { NotYetBuilt(); }
void LightSceneController::BackHomeFromLoading() { NotYetBuilt(); }
