// EYSController: a room of the starship without a game: one walks about and is seen from above.
#pragma once

#include "games/spacewolf/SKRoomController.h"

class EYSController final : public SKRoomController {
    DESCRIBED(EYSController)

    static Ref<EYSController> GetInstance() { return instance; }
    void Init() override;
    void ComeIn(const Shared<RoomData>& room);
    void ClearSceneInfo() override;

private:
    static inline Ref<EYSController> instance;
};
