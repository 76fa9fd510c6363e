// GameReconnectView: asks whether to go back into a game that is still going on.
#pragma once

#include "proto/records/MSceneType.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}

class GameReconnectView final : public brask::uikit::BaseView {
    DESCRIBED(GameReconnectView)
    GameReconnectView()
        : BaseView({.mPrefabPath = "SceneModule/UIGameReconnectView",
                    .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void ShowTex(MSceneType type);
    void ShowAwaited(bool isAwaited); // the busy sign lies behind it

private:
    Ref<engine::Label> des, yes;
};
