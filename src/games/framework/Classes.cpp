#include "games/Classes.h"

#include "games/framework/GameExit.h"
#include "games/framework/GameReconnectController.h"
#include "games/framework/GameReconnectView.h"
#include "games/framework/MakeUpTestBtn.h"

void GameClasses::Framework() {
    engine::RegisterTypes<GameReconnectController, GameReconnectView, MakeUpTestBtn>();
    GameExit::Register();
}
