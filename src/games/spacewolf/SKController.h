// SKController: the way into a game of wolves in a spaceship.
#pragma once

class RoomData;

class SKController {
public:
    static void ComeIn(const Shared<RoomData>& roomData);
};
