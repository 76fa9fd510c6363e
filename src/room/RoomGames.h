// RoomGames: what is played in a room whose scene stands. The game's area says in its Classes.cpp how it begins:
//
//   RoomGames::Add(MSceneType::FPS, &FPSGameMain::InitEntity);
#pragma once

#include "proto/records/MSceneType.h"

class RoomData;

class RoomGames {
public:
    using Game = void (*)(const Shared<RoomData>& room, const Ref<Node>& scene);
    static void Add(MSceneType type, Game game);
    // `scene` holds the things that were built; none where the whole room came as a bundle.
    static void Begin(const Shared<RoomData>& room, const Ref<Node>& scene);
};
