// RoomDoors: rooms that aren't entered like others, since a game is played there. The game's area says in
// its Classes.cpp how one gets in:
//
//   RoomDoors::Add(MSceneType::SugarRun, MSceneType::SugarRun, &SugarGame::Enter);
#pragma once

#include "proto/records/MSceneType.h"

class RoomData;

class RoomDoors {
public:
    using Door = void (*)(const Shared<RoomData>& room, bool isReconnect);
    static void Add(MSceneType first, MSceneType last, Door door); // for all kinds between the two
    static Door Find(MSceneType type);                             // none: it is a room like others
};
