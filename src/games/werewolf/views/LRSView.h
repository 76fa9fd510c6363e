// LRSView: the page over the fire at which wolves and villagers sit. It holds the panels, which the game's controllers call,
// and the user's own buttons. It knows nothing of the game itself: each game gets a new one.
#pragma once

#include "ui/mvc/BaseView.h"

class LRSOperaplane;
class LRSStartDaojishiplane;
class LRSTimeTipplane;
class LRSTipShowplane;
class LRSTopView;
class LRSlevelplane;
class LRSuserplane;

class LRSView final : public brask::uikit::BaseView {
    DESCRIBED(LRSView)
    LRSView()
        : BaseView({.mPrefabPath = "SceneModule/LRS/UILRS", .mRootNodeLayer = UILayer::Popup}) {}

    Ref<LRSTopView> topView;                  // the day, and the time that is left
    Ref<LRSlevelplane> slevelplane;           // asks whether to get up
    Ref<LRSuserplane> suserplane;             // the seats
    Ref<LRSStartDaojishiplane> daojishiplane; // 3, 2, 1
    Ref<LRSOperaplane> operaPlane;            // what the user may do
    Ref<LRSTipShowplane> tipshowplane;        // what happened
    Ref<LRSTimeTipplane> timeplane;           // what the user waits for

    void OnInit() override;
    void OnCreate() override;

private:
    void YuSheClick();
    void ReadyClick();
    void BackClick();
    void TipClick();

    void ShowReadyBtn(const Any& isshow) { readyBtn->SetActive(isshow.As<bool>()); }
    void AskToLeave();
    void GameStarts();
    void ShowYuSheAni(bool isshow) { yusheBtn->SetActive(isshow); } // in the user's own turn

    Ref<Node> voices, yusheBtn, readyBtn;
};
