/*
 * Forwards a jump as a message to whoever listens, and a rotation as a direct call to the scene
 * controller.
 */
#include "player/hud/RefreshSceneUi.h"

#include "core/events/MessageTypes.h"
#include "scene/RefreshSceneController.h"

DESCRIBE(RefreshSceneUi, BaseView, FIELDS(_movehandle), METHODS(JumpHandle, RotateSceneClcik))

void RefreshSceneUi::JumpHandle() { Watcher::Dispatch(MessageTypes::jumphandle); }
void RefreshSceneUi::RotateSceneClcik() {
    RefreshSceneController::GetInstance()->SceneToPortrait();
}
