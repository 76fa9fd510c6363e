/*
 * Keeps one function per room type, the latest added, and calls it when Begin is asked; a type
 * without one starts nothing.
 */
#include "room/RoomGames.h"

#include "proto/records/RoomData.h"

static Map<MSceneType, RoomGames::Game>& Games() {
    static Map<MSceneType, RoomGames::Game> games;
    return games;
}

void RoomGames::Add(MSceneType type, Game game) { Games()[type] = game; }

void RoomGames::Begin(const Shared<RoomData>& room, const Ref<Node>& scene) {
    if (const Game* begin = Games().Get(MSceneType(room->room_type)))
        (*begin)(room, scene);
}
