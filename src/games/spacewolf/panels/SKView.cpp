/*
 * Connects the page of the game with its buttons and with messages from outside. OnInit
 * subscribes, and OnCreate then looks up the nodes which those handlers switch, so such messages
 * may come only after it. The clicks are passed on to the controllers and views that do the work.
 */
#include "games/spacewolf/panels/SKView.h"

#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "games/spacewolf/SKResetCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "player/actions/AniController.h"
#include "proto/records/RoomData.h"
#include "room/GameExit.h"
#include "room/RoomSync.h"
#include "tasks/carousel/UICarouselChartCtr.h"

DESCRIBE(SKView, brask::uikit::BaseView)

void SKView::OnInit() {
    BaseView::OnInit();
    BindMsg(GameCustomEvent::LRSGameStartDoSomething, {this, &SKView::LRSGameStartDoSomething});
    Watcher::On(SKmessages::SKshowmovehandle, {this, &SKView::ShowMoveHandle});
    Watcher::On(LRSmessages::LRSshowyusheanibtn, {this, &SKView::ShowYuSheAni});
}

void SKView::OnCreate() {
    BaseView::OnCreate();
    // Each path must lead to a node with a Button. The node is returned so that a caller can keep
    // it, as yusheBtn does.
    auto button = [this](const char* path, void (SKView::*click)()) {
        auto node = mFrameObj->Find(path);
        node->Get<engine::Button>()->clicked.Add({this, click});
        return node;
    };
    button("backBtn", &SKView::BackHome);
    button("More/tipbtn", &SKView::TipClick);
    yusheBtn = button("More/yusheBtn", &SKView::YuSheClick);
    voices = mFrameObj->Find("More/Voices");
    moveHandle = mFrameObj->Find("moveHandle");
    mParentHolder->SetFirstSibling(); // below the last game's results
}

void SKView::BackHome() { SKResetCtr::Instance()->BackHome(false); }
void SKView::YuSheClick() { SendMessage(GameCustomEvent::OPEN_PREANI_VIEW, AniFromType::lrs); }

void SKView::TipClick() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    // Without a room, or without a guide for its scene, the click does nothing.
    const auto* guide =
        room ? CfgManager::Instance().dic_vantor_guide_scene.Get(room->scene_id) : nullptr;
    if (guide)
        SendMessage(GameCustomEvent::OPEN_UICAROUSEL_CHART_FOROTHER_VIEW,
                    UICarouselChartCtr::Slides{.json = (*guide)->guide_content});
}

// Also called for who comes back into a game.
void SKView::LRSGameStartDoSomething() {
    GameExit::GetInstance()->Begin();
    voices->SetActive(false); // from now on the game says who talks
    // Lifts the shield on voices, so that one left on from before doesn't outlast the start.
    LRSVoiceCtr::Instance()->ShieldVoice(false);
}
