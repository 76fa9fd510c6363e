#include "player/Classes.h"

#include "player/AnimatorEditorEvent.h"
#include "player/CameraInputTouch.h"
#include "player/PlayerCamera.h"
#include "player/PlayerSet.h"
#include "player/actions/AniItems.h"
#include "player/actions/AniUi.h"
#include "player/actions/PreAniView.h"
#include "player/hud/ActionWheel.h"
#include "player/hud/ExitPanel.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "player/hud/RefreshSceneUi.h"
#include "player/hud/RefreshSceneView.h"

void RegisterPlayerClasses() {
    engine::RegisterTypes<AnimatorEditorEvent, CameraInputTouch, PlayerCamera, PlayerSet>();
    engine::RegisterTypes<RefreshSceneView, RefreshSceneUi, RefreshSceneSliderUi, MoveHandle,
                          MoveHandleCopy, ActionWheel, ExitPanel, ExitPanelRow>();
    engine::RegisterTypes<AniController, PreAniDataModel, PreAniProxy, PreAniView,
                          PreAniLandScapeView, AniUi, AniItemTop, AniItemContent>();
}
