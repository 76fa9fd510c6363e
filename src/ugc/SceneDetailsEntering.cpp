// The part of SceneDetailsController that brings users into rooms, and fetches what these need while their page is read.
#include "assets/cache/PTController.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "hub/HomeController.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/Whereabouts.h"
#include "scene/LoadController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "tasks/Deeds.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/SceneDetailsView.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"

void SceneDetailsController::ToScene() {
    if (!_detailView || istouchmistake)
        return;
    if (offered_)
        return OfferCopy(offered_);
    if (jumpcallback) {
        std::exchange(jumpcallback, {})();
        return ClearScene();
    }
    if (MSceneType(roomData->room_type) == MSceneType::DDT) {
        if (!FeatureDoor::IsOpen(GameCustomEvent::OPEN_DDTC))
            return FeatureDoor::SayNotOpen();
        SendMessage(GameCustomEvent::OPEN_DDTC, Any()); // no post
        Watcher::Dispatch("DDTEnterDDTFun");
        return ClearScene();
    }
    if (!MayEnter(*roomData))
        return;
    PTController::Instance()->IsStartScenestatistics(true);
    ToSceneByGoogle(roomData, customScenesData, customSceneInfo, 1);
}

bool SceneDetailsController::MayEnter(const RoomData& room) {
    if (MainAccountData::Instance()->userBase->vip_level >= room.vip_limit)
        return true;
    PayMoneyController::OfferVip("升级VIP进入此场景");
    return false;
}

// The page, which may be whose records these are, forgets them on the way.
void SceneDetailsController::ToSceneByGoogle(Shared<RoomData> room, Shared<CustomScenesData> scene,
                                             Shared<CustomSceneInfo> info, int fromtype) {
    if (!MayEnter(*room))
        return;
    auto enter = [=, this] {
        ToScene(room, scene, info);
        ClearScene();
    };
    auto go = [=, this] {
        FromType = fromtype;
        if (room != roomData) // the choice was made on the page of another one
            Onlineroom_id.clear();
        SetSource(room->scene_id);
        if (googlePackName.empty())
            enter();
        else
            EnterFromPack({this, enter});
        Deeds::Tell(TaskFunID::PlayScene, room->room_id);
    };
    Whereabouts::LeaveFirst({this, go}, HomeController::GetInstance().Get());
}

void SceneDetailsController::EnterFromPack(const Callback<>& enter) {
    istouchmistake = true;
    ++opened_; // of several rooms on their way, the last one counts
    auto arrived = [=, this, opened = opened_](bool isThere) {
        if (opened != opened_) // the user has turned back
            return;
        if (isThere)
            return enter();
        Toast("房间错误");
        HomeController::GetInstance()->BackHomeFromLoading();
    };
    auto load = [=, this] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
        ABLoaderManager::GetInstance()->DownLoadPack(googlePackName, {this, arrived});
    };
    LandScapeChange::ScreenOrientation(true, WhileOpen(load));
}

void SceneDetailsController::SetSource(const std::string& sceneId) {
    googlePackName = ABLoaderManager::GetGooglePackName(sceneId);
    assetSourceFrom = googlePackName.empty() ? AssetSourceFrom::CDN : AssetSourceFrom::GooglePack;
}

void SceneDetailsController::ToScene(const Shared<RoomData>& room,
                                     const Shared<CustomScenesData>& scene,
                                     const Shared<CustomSceneInfo>& info) {
    SetSource(room->scene_id);
    ABLoaderManager::GetInstance()->ClearAllLoadTask();
    HomeController::GetInstance()->Enter(
        {.room = room, .customScenesData = scene, .customSceneInfo = info});
}

// -- What it needs is fetched while its page is read -----------------------------------------------------------------

static void ShowProgress(float part) {
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, part);
}

void SceneDetailsController::DownLoad() {
    auto type = roomData ? roomData->room_type : 0;
    if (!roomData || (type >= 5 && type <= 7)) // games bring their own
        return;
    SceneHpDownLoad(WhileOpen([this] {
        ShowProgress(0.3f);
        GoogleDownLoad(WhileOpen([this] { SceneDataDownLoad(); }));
    }));
}

void SceneDetailsController::SceneHpDownLoad(const Callback<>& com) {
    const std::string bundle = roomData->scene_hp;
    if (bundle.empty())
        return com();
    ABLoaderManager::GetInstance()->LoadRemoteResource(roomData->scene_id, bundle, bundle, true,
                                                       [com](bool) { com(); });
}

void SceneDetailsController::GoogleDownLoad(const Callback<>& com) {
    SetSource(roomData->scene_id);
    if (googlePackName.empty())
        return com();
    ABLoaderManager::GetInstance()->DownLoadPack(googlePackName, [com](bool) { com(); });
}

void SceneDetailsController::SceneDataDownLoad() {
    if (istouchmistake || !roomData || !customScenesData)
        return;
    ShowProgress(0.5f);
    List<std::string> bundles;
    for (const auto& element : customScenesData->element_data)
        if (!element->isobjprefab() && !element->model_prefab.empty() &&
            !bundles.Contains(element->model_prefab))
            bundles.push_back(element->model_prefab);
    auto done = WhileOpen([this] {
        if (!istouchmistake)
            ShowProgress(1);
    });
    things_ = ABLoaderManager::GetInstance()->AddABLoadTask(
        customScenesData->scene_id, bundles, done, {}, assetSourceFrom, googlePackName, true);
}

void SceneDetailsController::GiveUpDownloads() {
    if (!roomData->scene_hp.empty())
        DownLoadController::GetInstance()->RemoveAbHandle(roomData->scene_hp);
    if (things_)
        ABLoaderManager::GetInstance()->GiveUp(things_);
}

void SceneDetailsController::LoadSize(const std::string& elename, const int& pro, const bool&,
                                      const bool&) {
    if (!roomData || roomData->scene_hp.empty() || roomData->scene_hp != elename ||
        !customScenesData || customScenesData->scene_hp_size <= 0)
        return;
    ShowProgress(float(pro) / float(customScenesData->scene_hp_size) * 0.3f);
}
