// HomeController: the hub's tab bar, and the way into every room.
#pragma once

#include "room/RoomData.h"
#include "ui/mvc/BaseController.h"

class HomeController final : public brask::uikit::BaseController {
    DESCRIBED(HomeController)

    static Ref<HomeController> GetInstance() { return instance; }

    void Init() override;
    void BackHomeFromLoading(); // gives up entering a room

    Shared<RoomData> roomData; // the room that is entered or was; none in the hub

private:
    static inline Ref<HomeController> instance;
};
