// RobSongController: opens the page of a room where people sing in turns.
#pragma once

#include "ui/mvc/BaseController.h"

class RobSongView;

class RobSongController final : public brask::uikit::BaseController {
    DESCRIBED(RobSongController)

    static inline Ref<RobSongController> Instance;
    Ref<RobSongView> robSongView; // none in other rooms

    void Init() override;

private:
    void OnOpen();
};
