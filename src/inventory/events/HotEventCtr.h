// HotEventCtr: tells of events that run, when the user comes back from a room.
#pragma once

#include "ui/mvc/BaseController.h"

class RoomData;

class HotEventCtr final : public brask::uikit::BaseController {
    DESCRIBED(HotEventCtr)

    static Ref<HotEventCtr> GetInstance() { return instance; }

    void Init() override;
    void returnRoomNumAdd(); // the user came back from one more room
    void intoShopNumAdd();   // and went into the shop once more

    Shared<RoomData> lastRoomData; // that was left last

private:
    static inline Ref<HotEventCtr> instance;
};
