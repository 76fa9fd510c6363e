#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/web/HTMLLinkComponent.h"
#include "games/web/MiniGameController.h"
#include "games/web/MiniGameForm.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ui/mvc/GameCustomEvent.h"

// Some rooms are only a game.
static bool IsWebGame(const RoomData& room) {
    constexpr int first = 50, last = 99;
    return room.room_type >= first && room.room_type <= last;
}
static void OpenWebGame(const Shared<RoomData>& room, bool) {
    SendMessage(GameCustomEvent::OPEN_MINIGAME_VIEW);
    if (auto game = MiniGameForm::Instance())
        game->LoadMiniGame(room);
}

void GameClasses::Web() {
    engine::RegisterTypes<MiniGameController, MiniGameView, MiniGameForm,
                          ObjComponentConfig::HTMLLinkSaveData>();
    RoomDoors::Add({RoomDoors::Kind::Page, &IsWebGame, &OpenWebGame});
    SceneElement::Make(ComponentClass::HTMLLinkSave, &HTMLLinkComponent::InitObject);
}
