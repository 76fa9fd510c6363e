// DMMGameMain: a game of hide-and-seek.
#pragma once

class RoomData;

class DMMGameMain {
public:
    static void InitEntity(const Shared<RoomData>& roomData, const Ref<Node>& gamenode);
};
