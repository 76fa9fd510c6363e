/*
 * Sets up games that are web pages, with two ways in: a room whose type lies from 50 to 99, and a
 * thing in a room that links to one. Both end in the same form.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "games/web/HTMLLinkComponent.h"
#include "games/web/MiniGameController.h"
#include "games/web/MiniGameForm.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "ui/mvc/GameCustomEvent.h"

// Types of rooms that are only a game.
static constexpr auto First = MSceneType(50), Last = MSceneType(99);
// The message has to come first, since the form exists only while its page is open.
static void OpenWebGame(const Shared<RoomData>& room, bool) {
    SendMessage(GameCustomEvent::OPEN_MINIGAME_VIEW);
    if (auto game = MiniGameForm::Instance())
        game->LoadMiniGame(room);
}

void GameClasses::Web() {
    engine::RegisterTypes<MiniGameController, MiniGameView, MiniGameForm,
                          ObjComponentConfig::HTMLLinkSaveData>();
    RoomKind::Add(First, Last, {.enter = &OpenWebGame, .isPage = true});
    PAEditorComponentExtension::Make<HTMLLinkComponent>(ComponentClass::HTMLLinkSave,
                                                        {.goesOff = true});
}
