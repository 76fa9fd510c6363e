// FireworkController: tells the others in the room of the user's firework.
#pragma once

#include "ui/mvc/BaseController.h"

class FireworkController final : public brask::uikit::BaseController {
    DESCRIBED(FireworkController)

    // In the hand or put away; with `isTurnShow` it is thrown, and `speft` goes up.
    static void FireworkSync(bool isFunOn, const std::string& itemId, const std::string& speft = "",
                             bool isTurnShow = false);
};
