#include "player/Classes.h"

#include "player/AnimatorEditorEvent.h"
#include "player/CameraInputTouch.h"
#include "player/PlayerCamera.h"
#include "player/PlayerSet.h"

void RegisterPlayerClasses() {
    engine::RegisterTypes<AnimatorEditorEvent, CameraInputTouch, PlayerCamera, PlayerSet>();
}
