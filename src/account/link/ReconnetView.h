// ReconnetView: what lies over the screen while the game server is out of reach: a spinner, then the
// question whether to try again.
#pragma once

#include "ui/mvc/BaseView.h"

class ReconnetView final : public brask::uikit::BaseView {
    DESCRIBED(ReconnetView)
    ReconnetView()
        : BaseView({.mPrefabPath = "Load/UIReconnect", .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void ShowType(bool spinner);

private:
    void OnRetry();
    void OnHome();
    void OnQuit();

    Ref<Node> rot;  // the spinner
    Ref<Node> win;  // the question
    Ref<Node> home; // its way out of a room
};
