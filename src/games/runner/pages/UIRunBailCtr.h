// UIRunBailCtr: opens the page in which one hops to a song. The page's RunBallMgr then waits for GM_EventName::ReadData.
//
//   SendMessage(GameCustomEvent::Open_RunBall, gameId);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIRunBallView final : public brask::uikit::BaseView {
    DESCRIBED(UIRunBallView)
    UIRunBallView() : BaseView({.mPrefabPath = "MusicGame/RunBall"}) {}

    void OnCreate() override;
};

class UIRunBailCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIRunBailCtr)

    void Init() override;

private:
    void OpenView(const Any& gameId);
    Ref<UIRunBallView> uIRunBallView;
};
