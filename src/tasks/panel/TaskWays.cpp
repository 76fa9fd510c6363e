/*
 * Turns a task's jump string into a move to another page or room. Go splits the string and packs
 * the move into a callback, and FromHub decides whether it can run now or the user must be brought
 * to the hub first. The task page is hidden by whichever step goes on, so a room jump keeps it
 * until the room's data has come.
 */
#include "tasks/panel/TaskWays.h"

#include "config/account/MainAccountData.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "hub/NewMainController.h"
#include "hub/stage/Home3DMainManager.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "social/centre/UIMyCenterCtr.h"

static void OpenFans() { UIMyCenterCtr::GetInstance()->OpenFanAndFollow(true, OwnId()); }

static void OpenPage(const std::string& target) {
    auto tab = [](HomeTab tab) { SendMessage(GameCustomEvent::OPEN_HOME_VIEW, tab); };
    if (target == "freecoins")
        SendMessage(GameCustomEvent::PayMoneyViewPage, 2);
    else if (target == "xiaoxi")
        tab(HomeTab::xiaoxi);
    else if (target == "zudui")
        PlayMateManager::GetInstance()->CreateTeamJoinRequest(); // whose answer opens its page
    else if (target == "ugc")
        tab(HomeTab::buildcenter);
    else if (target == "shangcheng")
        SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    else if (target == "yuyin")
        SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
    else if (target == "dongtai")
        tab(HomeTab::dongtai);
    else if (target == "fensi")
        OpenFans();
    else if (target == "nielian")
        NewMainController::GetInstance()->OpenFaceEdit();
    else if (target == "zhuye")
        tab(HomeTab::home);
}

static void EnterRoom(const std::string& roomId) {
    auto enter = [](const Shared<RoomData>& room) {
        SendMessage(GameCustomEvent::ON_HIDE_TASK, true);
        PlayMateManager::GetInstance()->NewsFeed_RoomJump(room->scene_id, room->room_id, 0, "");
    };
    // Only the id is known here, while the jump needs the scene too, so the room's record is read
    // first.
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}},
                   SharedCall::Read("room_data", Callback<Shared<RoomData>>(enter)));
}

void TaskWays::Go(const std::string& task_jump_id) {
    // "enterother|dongtai" gives the command "enterother" and the target "dongtai". Without a bar,
    // npos makes substr take the whole string, so "enterhome" works with an empty target.
    auto bar = task_jump_id.find('|');
    const std::string command = task_jump_id.substr(0, bar);
    const std::string target = bar == std::string::npos ? "" : task_jump_id.substr(bar + 1);
    // Captures copies, since ToHub takes the callback and may run it after Go has returned.
    auto go = [=] {
        // Returns before the hiding below, because EnterRoom does that itself once it has the
        // room.
        if (command == "enterscene" && !target.empty())
            return EnterRoom(target);
        SendMessage(GameCustomEvent::ON_HIDE_TASK, true);
        if (command == "enterother")
            OpenPage(target);
        else if (command == "enterhome")
            Home3DMainManager::GetInstance()->OpenUserHome();
    };
    FromHub(go);
}

void TaskWays::FromHub(const Callback<>& go) {
    if (!Whereabouts::Current())
        return go();
    SendMessage(GameCustomEvent::CLOSE_DriftBottle_VIEW);
    SendMessage(GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW);
    HomeController::GetInstance()->ToHub(go);
}
