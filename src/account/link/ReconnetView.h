// ReconnetView: what lies over the screen while the game server is out of reach: a spinner, then the
// question whether to try again.
#pragma once

#include "engine/input/PointerEvent.h"
#include "ui/mvc/BaseView.h"

// Most links are back before anybody could read why their tap did nothing.
class LostTap final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(LostTap)
    bool isThere = false;
    void OnPointerDown(const engine::PointerEvent&) override { isThere = true; }
};

class ReconnetView final : public brask::uikit::BaseView {
    DESCRIBED(ReconnetView)
    ReconnetView()
        : BaseView({.mPrefabPath = "Load/UIReconnect", .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void ShowType(bool spinner);
    bool TookTap() const; // that was meant for what lies below

private:
    void OnRetry();
    void OnHome();
    void OnQuit();

    Ref<Node> rot;  // the spinner
    Ref<Node> win;  // the question
    Ref<Node> home; // the question's button out of a room
};
