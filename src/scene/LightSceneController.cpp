/*
 * Brings the user into a room whose scene is a bundle, as a chain of callbacks: ComeNewScene
 * stores the room, GetRoomData fetches missing records, LoadBundle and OpenScene get the scene up,
 * and SceneLoadOk hands it to the baked or the unbaked builder. SetRole takes up the chain once
 * the scene is built and ends in Join or in the room kind's own comeIn. The waiting steps are
 * wrapped by entry_.IfWanted, so a newer entry or Forget, which both call entry_.Next, drops them.
 * A set roomData is what marks the user as being in such a room.
 */
#include "scene/LightSceneController.h"

#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "chat/panel/CommonChatSystemController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "hub/HomeController.h"
#include "inventory/pets/SimplePetMgr.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/SScenesManager.h"
#include "scene/bundles/BakeSceneCtr.h"
#include "scene/bundles/NoBakeSceneCtr.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(LightSceneController, Singleton<LightSceneController>)

// -- In ----------------------------------------------------------------------------------------------------------

// Only the hall of shows, as it is part of the feed.
static bool IsUpright(const RoomData& room) {
    return MSceneType(room.room_type) == MSceneType::DDT;
}

void LightSceneController::Register() {
    RoomDoors::Add({RoomDoors::Kind::Bundle,
                    [](const RoomData& room) { return !room.scene_hp.empty(); },
                    [](const Shared<RoomData>& room, bool isBack) {
                        ResourceManager::GetInstance()->CleraTexture();
                        // What the doors already know of the room goes along. Without a scene
                        // record, GetRoomData fetches both.
                        const auto& way = RoomDoors::Now();
                        GetInstance()->ComeNewScene(room, isBack, way.info, way.scene);
                    }});
}

void LightSceneController::ComeNewScene(const Shared<RoomData>& room, bool isReconnect,
                                        const Shared<CustomSceneInfo>& info,
                                        const Shared<CustomScenesData>& scene) {
    Log::Info(Format("the room {0} has the scene {1}", std::string(room->room_id),
                     std::string(room->scene_hp)));
    // Comes before the fields are set, so that replies to an earlier entry can't write over them.
    // The callbacks wrapped below belong to this entry.
    entry_.Next();
    IsReconnect = isReconnect;
    roomData = room;
    customScenesData = scene;
    curCustomScenesInfo = info;
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW,
                      GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW})
        SendMessage(page, true);
    auto open = entry_.IfWanted([this] {
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        SendMessage(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(roomData->scene_bg));
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
        GetRoomData(entry_.IfWanted([this] {
            // Decided only here, as it needs the scene's info, which may just have been fetched,
            // and before anything of the bundle is downloaded.
            RoomDoors::KeepsOut(curCustomScenesInfo)
                ? HomeController::GetInstance()->BackHomeFromLoading()
                : LoadBundle();
        }));
    });
    // An upright room opens at once. For the others the loading starts only when the screen has
    // been turned.
    if (IsUpright(*room))
        open();
    else
        LandScapeChange::ScreenOrientation(true, open);
}

void LightSceneController::GetRoomData(const Callback<>& then) {
    // The scene record alone decides: if it is missing, an info that was passed in is replaced by
    // the fetched one, too.
    if (customScenesData)
        return then();
    auto refused = [this](const Json& reply) { Fail(reply["message"].AsText()); };
    auto known = [=, this](const auto& scene, const auto& info) {
        customScenesData = scene;
        curCustomScenesInfo = info;
        then();
    };
    RefreshSceneProxy::GetRoomSceneData(roomData->room_id, entry_.IfWanted(known), {},
                                        entry_.IfWanted(refused));
}

void LightSceneController::LoadBundle() {
    const std::string bundle = roomData->scene_hp;
    if (!IsUpright(*roomData)) {
        auto load = LoadController::GetInstance();
        // Cleared first, or the sizes of an earlier entry would count towards this one. The
        // elements and the scene's own bundle are added separately.
        load->ClearSize();
        load->AddSize(customScenesData);
        load->AddSceneSize(bundle, customScenesData->scene_hp_size);
    }
    // Both are wrapped on their own, and the loader's single callback just picks one by its bool;
    // if the entry is outdated, neither does anything.
    auto open = entry_.IfWanted([this] { OpenScene(); });
    auto fail = entry_.IfWanted([this] { Fail(""); });
    ABLoaderManager::GetInstance()->LoadRemoteResource(
        roomData->scene_id, bundle, bundle, true,
        Callback<bool>(this, [=](bool isThere) { isThere ? open() : fail(); }));
}

void LightSceneController::OpenScene() {
    // A bundle that arrived doesn't prove that the engine knows a scene by this name. Without one,
    // the user is taken home rather than left in the loading view.
    if (!engine::SceneExists(std::string(roomData->scene_hp)))
        return Fail("");
    SScenesManager::GetInstance()->OpenScene(roomData->scene_hp,
                                             entry_.IfWanted([this] { SceneLoadOk(); }));
}

void LightSceneController::SceneLoadOk() {
    if (LightMapSceneType(roomData->scene_hp_type) == LightMapSceneType::bake)
        BakeSceneCtr::GetInstance()->InitScene(customScenesData);
    else
        NoBakeSceneCtr::GetInstance()->InitScene(customScenesData);
}

Ref<Node> LightSceneController::GetBornPosition() const {
    // Only one builder made the scene, and the baked one is asked first. This relies on Forget
    // clearing both: a position left from an earlier baked room would win over that of an unbaked
    // one.
    auto baked = BakeSceneCtr::GetInstance()->GetBornPosition();
    return baked ? baked : NoBakeSceneCtr::GetInstance()->GetBornPosition();
}

void LightSceneController::Fail(const std::string& why) {
    // An empty reason, as from a failed download or a missing scene, shows the general text; a
    // refusal by the server shows its own message.
    Toast(why.empty() ? "房间错误" : why);
    HomeController::GetInstance()->BackHomeFromLoading();
}

void LightSceneController::SetRole(const Ref<Node>& born, const Ref<Node>& things) {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(roomData);
    // Both steps are only prepared here; BringIn is given them to run. Without `born`, the random
    // spot is sought around a default Vector3.
    auto stand = entry_.IfWanted([=] {
        auto player = PlayerController::GetInstance();
        if (born)
            player->SetRolePosition(born);
        player->SetRoleRandomBornPosition(born ? born->Position() : Vector3());
        Watcher::Dispatch(MessageTypes::camerastartpos);
    });
    auto enter = entry_.IfWanted([=, this] {
        PlayerController::GetInstance()->EnableCharacterController(true);
        const RoomKind& kind = RoomKind::Of(*roomData);
        // A kind with its own comeIn replaces Join altogether, so joining the room, opening the
        // page and sending SceneCreateOk are then up to it. The pet follows in both cases.
        kind.comeIn ? kind.comeIn(roomData) : Join(kind, things);
        const auto& user = *MainAccountData::Instance()->userBase;
        if (!user.pets_id.empty())
            SimplePetMgr::GetInstance()->UseFun(user.user_id, user.pets_id);
    });
    PlayerController::GetInstance()->BringIn(stand, enter);
}

void LightSceneController::Join(const RoomKind& kind, const Ref<Node>& things) {
    // The room is joined before its page opens and its game begins. SceneCreateOk goes out last,
    // so its listeners find all of that done.
    RoomSync::GetInstance()->RoomJoin(roomData, roomData->scene_id, MSceneType(roomData->room_type),
                                      true);
    LoadController::GetInstance()->PreLoadOk(false);
    OpenPage();
    if (kind.begin)
        kind.begin(roomData, things);
    Watcher::Dispatch(MessageTypes::SceneCreateOk);
}

void LightSceneController::OpenPage() {
    if (!IsLightScene())
        return;
    AniController::GetInstance()->SetInHome(curCustomScenesInfo);
    // Sent before the chat is opened, as the chat is handed refreshSceneView, which is read right
    // after.
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    SendMessage(
        GameCustomEvent::CommonChatSystemView,
        CommonChatSystemController::Opening{RefreshSceneController::GetInstance()->refreshSceneView,
                                            curCustomScenesInfo, roomData});
    // Kinds whose people are Absent get the chat page but no voices.
    if (RoomKind::Of(*roomData).people != RoomKind::Absent)
        CommonChatSystemController::JoinVoice();
}

// -- Out ---------------------------------------------------------------------------------------------------------

void LightSceneController::Forget() {
    // First, so that no step still waiting can fill the builders or records again after they are
    // cleared.
    entry_.Next();
    BakeSceneCtr::GetInstance()->Clear();
    NoBakeSceneCtr::GetInstance()->Clear();
    IsReconnect = false;
    roomData = nullptr;
    customScenesData = nullptr;
    curCustomScenesInfo = nullptr;
}

// Only sends the user back through the hub; the records here stay until Forget is called, so
// IsLightScene doesn't change by this call itself.
void LightSceneController::GoBackGameScene(const Callback<>& action, WayOut way) {
    auto hub = HomeController::GetInstance();
    way == WayOut::ToHub ? hub->BackHome(action) : hub->BackHome1(action);
}
