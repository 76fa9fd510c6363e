/*
 * Registers the player's classes with the engine and ties two clean-ups to the ends of a visit.
 * Both clean-ups look up what they work on when they run, not when they are registered, so this
 * function needs neither a player nor a scene.
 */
#include "player/Classes.h"

#include "core/world/Visit.h"
#include "player/AnimatorEditorEvent.h"
#include "player/CameraHandle.h"
#include "player/CameraInputTouch.h"
#include "player/MovePhotoCamera.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/RubbishController.h"
#include "player/actions/AniItems.h"
#include "player/actions/AniUi.h"
#include "player/actions/PreAniView.h"
#include "player/hud/ActionWheel.h"
#include "player/hud/ActivityButtons.h"
#include "player/hud/CameraDrag.h"
#include "player/hud/ExitPanel.h"
#include "player/hud/GuideHead.h"
#include "player/hud/HandleForm.h"
#include "player/hud/HandleFormView.h"
#include "player/hud/InDoorLoadUi.h"
#include "player/hud/JumpButton.h"
#include "player/hud/PropBtnView.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "player/hud/RefreshSceneUi.h"
#include "player/hud/RefreshSceneView.h"
#include "player/hud/VehicleButtons.h"

void RegisterPlayerClasses() {
    // The types are template arguments, so a type added to one of these lists needs its header
    // included above.
    engine::RegisterTypes<AnimatorEditorEvent, CameraInputTouch, PlayerCamera, PlayerSet,
                          Rubbish>();
    engine::RegisterTypes<CameraHandle, VantaClient::MovePhotoCamera, HandleForm, HandleFormView,
                          InDoorLoadUi>();
    engine::RegisterTypes<RefreshSceneView, RefreshSceneUi, RefreshSceneSliderUi, MoveHandle,
                          MoveHandleCopy, ActionWheel, ExitPanel, ExitPanelRow>();
    engine::RegisterTypes<ActivityButtons, VehicleButtons, GuideHead, JumpButton, CameraDrag,
                          PropBtnView>();
    engine::RegisterTypes<AniController, PreAniDataModel, PreAniProxy, PreAniView,
                          PreAniLandScapeView, AniUi, AniItemTop, AniItemContent>();
    // What the hands hold is let go when the doing ends. The user's avatar may have no PlayerSet
    // at that moment, and then there is nothing to clear.
    Visit::Ends(Visit::Doing, [] {
        if (auto hands = OwnPlayerSet())
            hands->ClearHold();
    });
    // Parking belongs to the end of the scene, a different end from the one above, so finishing an
    // activity doesn't park the controller.
    Visit::Ends(Visit::Scene, [] { PlayerController::GetInstance()->Park(); });
}
