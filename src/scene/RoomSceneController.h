// RoomSceneController: scenes that are shown without a room around them.
#pragma once

#include "ui/mvc/BaseController.h"

class RoomSceneController final : public brask::uikit::BaseController {
    DESCRIBED(RoomSceneController)

    static Ref<RoomSceneController> GetInstance() { return instance; }

    void Init() override;
    // Enters the room of a server's record.
    void RankToRefreshScene(const Json& jsonData, const Callback<>& act = {});

private:
    static inline Ref<RoomSceneController> instance;
};
