// SKController: the way into the game on the starship.
#pragma once

#include "games/spacewolf/SKRoomController.h"

class SKController final : public SKRoomController {
    DESCRIBED(SKController)

    static Ref<SKController> GetInstance() { return instance; }
    void Init() override;
    void ComeIn(const Shared<RoomData>& roomData); // its scene stands

private:
    static inline Ref<SKController> instance;
};
