/*
 * Takes the user through a door in two halves that run side by side: a page closes over the
 * picture while the next scene loads. GoTo starts both, and both end in Jump, which goes on once
 * uiCanJump and asyncOperation are set. The player's iscutscening is raised at the start, cleared
 * when the scene has completed, and makes TriggerEnterDoor turn back in between.
 */
#include "scene/transitions/SceneChangeController.h"

#include "config/GameDefine.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "scene/SScenesManager.h"
#include "ui/older/UIManager.h"

DESCRIBE(SceneChangeController, Singleton<SceneChangeController>)

constexpr int Outside = 1;

void SceneChangeController::TriggerEnterDoor(const std::string& isindoor, Vector3 outbirthpos,
                                             Vector3 inbirthpos) {
    int area = engine::ToInt(isindoor);
    const std::string* scene = GameDefine::sceneNameById().Get(area);
    auto player = PlayerController::GetInstance();
    if (player->iscutscening) // through one door at a time
        return;
    if (!scene || !engine::SceneExists(*scene))
        return Log::Warning("there is nothing behind the door to " + isindoor);
    // Going from area 1 to area 5 makes itemid 5 and lastitemid 1. This stands after the checks,
    // so a door that leads nowhere changes neither.
    lastitemid = std::exchange(player->itemid, area);
    AiController::GetInstance()->ClearAll();
    if (area == Outside)
        return GotoOutDoor(*scene);
    // emplace leaves an existing entry alone, so a second door to the same area doesn't move its
    // places.
    outbirthposDic.emplace(area, outbirthpos);
    inbirthposDic.emplace(area, inbirthpos);
    GoToIndoor(*scene);
}

void SceneChangeController::GoTo(const std::string& scenename) {
    if (!engine::SceneExists(scenename))
        return Log::Warning("there is no scene " + scenename);
    PlayerController::GetInstance()->iscutscening = true;
    // Both conditions are cleared before either half starts, or a leftover of an earlier change
    // could let Jump through too soon.
    uiCanJump = false;
    asyncOperation = nullptr;
    auto pages = UIManager::GetInstance();
    pages->HideUI(EUiId::HandleForm);
    pages->ShowUI(EUiId::InDoorLoad, EUIRootType::TopUIRoot, true);
    Watcher::Dispatch(MessageTypes::closeloadui, {this, [this] {
                                                      uiCanJump = true;
                                                      Jump();
                                                  }});
    SScenesManager::GetInstance()->LoadScene(scenename, {this, [this](const auto& load) {
                                                             asyncOperation = load;
                                                             Jump();
                                                         }});
}

// Called when the hole has closed and when the scene has loaded; the second call lets the scene in.
void SceneChangeController::Jump() {
    if (!uiCanJump || !asyncOperation)
        return;
    uiCanJump = false;
    auto load = std::exchange(asyncOperation, nullptr);
    // Added before mayActivate is set, so that the load can't complete with nobody listening.
    load->completed.Add({this, [this] {
                             // Cleared before openloadui goes out, since DoorChangeOk hides the
                             // page only while this is false.
                             PlayerController::GetInstance()->iscutscening = false;
                             Watcher::Dispatch(MessageTypes::openloadui,
                                               {this, &SceneChangeController::DoorChangeOk});
                             UIManager::GetInstance()->ShowUI(EUiId::HandleForm,
                                                              EUIRootType::Normal);
                         }});
    load->mayActivate = true;
}

void SceneChangeController::DoorChangeOk() {
    if (!PlayerController::GetInstance()->iscutscening) // the user may be in the next door already
        UIManager::GetInstance()->HideUI(EUiId::InDoorLoad);
}
