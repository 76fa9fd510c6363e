// SKView: the page of a game on the starship. Its panels hear SKmessages; each game gets a new one.
#pragma once

#include "ui/mvc/BaseView.h"

class SKView final : public brask::uikit::BaseView {
    DESCRIBED(SKView)
    SKView()
        : BaseView({.mPrefabPath = "SceneModule/SpaceKill/UISpaceKill",
                    .mRootNodeLayer = UILayer::Popup}) {}

    void OnInit() override;
    void OnCreate() override;

private:
    void BackHome();
    void YuSheClick();
    void TipClick();
    void LRSGameStartDoSomething();
    void ShowMoveHandle(bool show) { moveHandle->SetActive(show); }
    void ShowYuSheAni(bool show) { yusheBtn->SetActive(show); } // while the user talks

    Ref<Node> voices, yusheBtn, moveHandle;
};
