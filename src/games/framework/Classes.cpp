/*
 * Registers the reconnect controller and view and the make-up test button; GameExit brings its own
 * registration.
 */
#include "games/Classes.h"

#include "games/scripted/MakeUpTestBtn.h"
#include "room/GameExit.h"
#include "room/GameReconnectController.h"
#include "room/GameReconnectView.h"

void GameClasses::Framework() {
    engine::RegisterTypes<GameReconnectController, GameReconnectView, MakeUpTestBtn>();
    GameExit::Register();
}
