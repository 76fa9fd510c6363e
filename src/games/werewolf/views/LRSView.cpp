/*
 * Ties the page's buttons and messages to the controllers and panels that do the work. OnInit
 * subscribes to messages that show or hide buttons, ask about leaving or start the game; OnCreate
 * finds the nodes and panels in the prefab. The handlers use what OnCreate finds, so they count on
 * the page being built before a message reaches them. Clicks go out to LRSChairCtr, LRSResetCtr or
 * as messages.
 */
#include "games/werewolf/views/LRSView.h"

#include "engine/controls/Button.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSStartDaojishiplane.h"
#include "games/werewolf/views/LRSTimeTipplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSlevelplane.h"
#include "games/werewolf/views/LRSuserplane.h"
#include "player/actions/AniController.h"

DESCRIBE(LRSView, brask::uikit::BaseView)

void LRSView::OnInit() {
    BindMsg(GameCustomEvent::LRSreadybtnshow, {this, &LRSView::ShowReadyBtn});
    BindMsg(GameCustomEvent::LRSLeavebtnshow, {this, &LRSView::AskToLeave});
    BindMsg(GameCustomEvent::LRSGameStartDoSomething, {this, &LRSView::GameStarts});
    Watcher::On(LRSmessages::LRSshowyusheanibtn, {this, &LRSView::ShowYuSheAni});
}

void LRSView::OnCreate() {
    BaseView::OnCreate();
    // Finds the node, attaches the click and returns the node, so that the buttons which are
    // switched on and off later can be kept. The path must exist in the prefab and carry a Button,
    // as neither is tested.
    auto button = [this](const char* path, void (LRSView::*click)()) {
        auto node = mFrameObj->Find(path);
        node->Get<engine::Button>()->clicked.Add({this, click});
        return node;
    };
    voices = mFrameObj->Find("Actions/Voices");
    yusheBtn = button("Actions/yusheBtn", &LRSView::YuSheClick);
    readyBtn = button("Actions/readyBtn", &LRSView::ReadyClick);
    button("backBtn", &LRSView::BackClick);
    button("More/tipbtn", &LRSView::TipClick);

    // These four sit on the root node of the page itself, the next three on child nodes of their
    // own.
    topView = mFrameObj->Get<LRSTopView>();
    slevelplane = mFrameObj->Get<LRSlevelplane>();
    suserplane = mFrameObj->Get<LRSuserplane>();
    operaPlane = mFrameObj->Get<LRSOperaplane>();
    daojishiplane = mFrameObj->Find("startDaojiPlane")->Get<LRSStartDaojishiplane>();
    tipshowplane = mFrameObj->Find("tipshowPlane")->Get<LRSTipShowplane>();
    timeplane = mFrameObj->Find("timePlane")->Get<LRSTimeTipplane>();
    mParentHolder->SetFirstSibling(); // below the other pages
}

// -- Buttons -----------------------------------------------------------------------------------------------------------

void LRSView::YuSheClick() { SendMessage(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs); }
void LRSView::ReadyClick() {
    LRSChairCtr::Instance()->ClickReady();
    // Goes off at once, without waiting for an answer; ShowReadyBtn can bring it back.
    readyBtn->SetActive(false);
}
void LRSView::BackClick() { LRSResetCtr::Instance()->BackHome(false); }
void LRSView::TipClick() { Watcher::Dispatch(LRSmessages::LRSgametip, true); }

// -- What happens ------------------------------------------------------------------------------------------------------

void LRSView::AskToLeave() { slevelplane->SetShow(true); }

void LRSView::GameStarts() {
    voices->SetActive(false);    // from now on the game says who talks
    slevelplane->SetShow(false); // nobody gets up any more
}
