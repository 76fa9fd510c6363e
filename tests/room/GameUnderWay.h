// GameUnderWay: a game in the room that goes on until the test ends.
#pragma once

#include "room/RoomService.h"

class GameUnderWay final : public Object, public RoomService {
public:
    static void Begin() {
        static Ref<GameUnderWay> game;
        Register([]() -> Ref<RoomService> { return game; });
        game = Create<GameUnderWay>();
    }
    bool IsUnderWay() const override { return true; }
};
