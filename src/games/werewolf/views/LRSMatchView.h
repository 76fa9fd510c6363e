// LRSMatchView: the user waits for a table of the wolves' game, and may change their mind.
#pragma once

#include "games/framework/StepTimer.h"
#include "net/Begun.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Label;
}

class LRSMatchView final : public brask::uikit::BaseView {
    DESCRIBED(LRSMatchView)
    LRSMatchView() : BaseView({.mPrefabPath = "SceneModule/LRS/UILRSMatching"}) {}

    void OnCreate() override;
    void OnActive() override;

private:
    void Cancel();
    void ShowTime();

    Ref<engine::Label> waittime;
    Begun begun_ = Begun::JustNow(); // to wait
    StepTimer lootime;
};
