// The part of SceneDetailsController that brings users into rooms, and fetches what these need while their page is read.
#include "assets/cache/PTController.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "commerce/payment/PayMoneyController.h"
#include "config/account/MainAccountData.h"
#include "core/events/LoadWatcher.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/SceneDetailsView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

void SceneDetailsController::ToScene() {
    // The cases are tried in order: a scene for sale, a callback given by the opener, a DDT room,
    // then any other room. Only the last is held to the VIP limit by MayEnter.
    if (!_detailView)
        return;
    if (offered_)
        return OfferCopy(offered_);
    if (jumpcallback) {
        // The member is emptied before the callback runs, so a callback that comes back to this
        // method can't run a second time.
        std::exchange(jumpcallback, {})();
        return ClearScene();
    }
    if (MSceneType(roomData->room_type) == MSceneType::DDT) {
        SendMessage(GameCustomEvent::OPEN_DDTC, Any()); // no post
        Watcher::Dispatch("DDTEnterDDTFun");
        return ClearScene();
    }
    if (!MayEnter(*roomData))
        return;
    PTController::Instance()->IsStartScenestatistics(true);
    ToSceneByGoogle(roomData, 1);
}

static AssetSourceFrom SourceOf(const std::string& pack) {
    return pack.empty() ? AssetSourceFrom::CDN : AssetSourceFrom::GooglePack;
}

// A level equal to the limit is enough: limit 3 lets level 3 in and stops level 2. A refusal opens
// the VIP offer at once, so this is for a tap and not for a silent test.
bool SceneDetailsController::MayEnter(const RoomData& room) {
    if (MainAccountData::Instance()->userBase->vip_level >= room.vip_limit)
        return true;
    PayMoneyController::OfferVip("升级VIP进入此场景");
    return false;
}

// The page's own records may be old: its owner may have built on meanwhile.
void SceneDetailsController::ToSceneByGoogle(Shared<RoomData> room, int fromtype) {
    // The records themselves are compared, not their ids: the line chosen on the page counts only
    // for the page's own record. As room is held by value, it outlives a reset of roomData.
    const bool isChosenHere = room == roomData;
    RoomDoors::Enter(room, {.from = fromtype, .line = isChosenHere ? Onlineroom_id : ""});
}

void SceneDetailsController::OnDoorOpens(const Shared<RoomData>& room) {
    // Pack and source are set before the page closes, for either kind of door, since they describe
    // the room now being entered.
    googlePackName = ABLoaderManager::GetGooglePackName(room->scene_id);
    assetSourceFrom = SourceOf(googlePackName);
    if (RoomDoors::Find(*room).kind == RoomDoors::Kind::Page) // the place below the page stays
        return _CloseScene();
    ABLoaderManager::GetInstance()->ClearAllLoadTask();
    ClearScene();
}

// -- What it needs is fetched while its page is read -----------------------------------------------------------------

static void ShowProgress(float part) {
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue, part);
}

void SceneDetailsController::DownLoad() {
    auto type = roomData ? roomData->room_type : 0;
    if (!roomData || (type >= 5 && type <= 7)) // games bring their own
        return;
    // Three steps follow one another: the scene_hp bundle, the store's pack, then the bundles of
    // the elements. Each continuation passes through opened_.IfWanted, because the next step reads
    // roomData, which is empty once no page is open.
    SceneHpDownLoad(opened_.IfWanted([this] {
        ShowProgress(0.3f);
        GoogleDownLoad(opened_.IfWanted([this] { SceneDataDownLoad(); }));
    }));
}

void SceneDetailsController::SceneHpDownLoad(const Callback<>& com) {
    const std::string bundle = roomData->scene_hp;
    if (bundle.empty())
        return com();
    // The result is ignored, here and in GoogleDownLoad: a failed download doesn't stop the steps
    // after it. With nothing to fetch, com runs at once.
    ABLoaderManager::GetInstance()->LoadRemoteResource(roomData->scene_id, bundle, bundle, true,
                                                       [com](bool) { com(); });
}

void SceneDetailsController::GoogleDownLoad(const Callback<>& com) {
    const std::string pack = ABLoaderManager::GetGooglePackName(roomData->scene_id);
    if (pack.empty())
        return com();
    ABLoaderManager::GetInstance()->DownLoadPack(pack, [com](bool) { com(); });
}

void SceneDetailsController::SceneDataDownLoad() {
    if (!roomData || !customScenesData)
        return;
    ShowProgress(0.5f);
    List<std::string> bundles;
    // Each model is asked for once, however many elements use it; object prefabs and elements
    // without a model are left out.
    for (const auto& element : customScenesData->element_data)
        if (!element->isobjprefab() && !element->model_prefab.empty() &&
            !bundles.Contains(element->model_prefab))
            bundles.push_back(element->model_prefab);
    const std::string pack = ABLoaderManager::GetGooglePackName(roomData->scene_id);
    // The task is kept in things_ so that GiveUpDownloads can end it.
    things_ = ABLoaderManager::GetInstance()->AddABLoadTask(
        customScenesData->scene_id, bundles, opened_.IfWanted([] { ShowProgress(1); }), {},
        SourceOf(pack), pack, true);
}

void SceneDetailsController::GiveUpDownloads() {
    if (!_detailView) // the downloads may be for the room that is being entered
        return;
    if (!roomData->scene_hp.empty())
        DownLoadController::GetInstance()->RemoveAbHandle(roomData->scene_hp);
    if (things_)
        ABLoaderManager::GetInstance()->GiveUp(things_);
}

void SceneDetailsController::LoadSize(const std::string& elename, const int& pro, const bool&,
                                      const bool&) {
    // Progress of any other download is ignored, and a size of 0 must not get to the division
    // below.
    if (!roomData || roomData->scene_hp.empty() || roomData->scene_hp != elename ||
        !customScenesData || customScenesData->scene_hp_size <= 0)
        return;
    // This download fills the first 0.3 of the bar: 500 of 1000 gives 0.15. DownLoad and
    // SceneDataDownLoad then set 0.3, 0.5 and 1.
    ShowProgress(float(pro) / float(customScenesData->scene_hp_size) * 0.3f);
}
