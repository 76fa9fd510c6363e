// LRSController: the way into a game of werewolves.
#pragma once

class RoomData;

class LRSController {
public:
    static void ComeIn(const Shared<RoomData>& roomData);
};
