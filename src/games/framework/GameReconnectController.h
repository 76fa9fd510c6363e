// GameReconnectController: brings users back into a game that went on without them.
#pragma once

#include "ui/mvc/BaseController.h"

class GameReconnectController final : public brask::uikit::BaseController {
    DESCRIBED(GameReconnectController)

    static Ref<GameReconnectController> GetInstance() { return instance; }

    void ResetInGameArg(); // there is no game to return to

private:
    static inline Ref<GameReconnectController> instance;
};
