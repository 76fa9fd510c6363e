/*
 * Opens scenes in the world, with or without the user's avatar, and closes them again. A plain
 * scene is made by Build; one with a bundle goes through OpenBundle, then FillBundle, which sets
 * the saved things into the bundle's scene. PlaceAvatar brings the player in before the caller
 * hears of it. Forget takes the former scene down and moves `shown_` on, and later steps are
 * wrapped with its IfWanted, so Forget has to come before the wrapping. Failures end in
 * _BackOnlyScene, which goes back through Return.
 */
#include "scene/RoomSceneController.h"

#include "assets/scenebundle/ABLoaderManager.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "inventory/pets/SimplePetMgr.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/SScenesManager.h"
#include "scene/bundles/LightMapDeserial.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/light/SceneVolume.h"
#include "scene/materials/ReadBuildMaterial.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(RoomSceneController, brask::uikit::BaseController)

void RoomSceneController::Init() {
    // The base is set up before `instance` makes this controller reachable for others.
    BaseController::Init();
    instance = this;
}

// -- Building ----------------------------------------------------------------------------------------------------

void RoomSceneController::Open(Page page, const Shared<CustomScenesData>& scene) {
    // Page::None leaves the loading view and its sizes as they are. Callers that opened a page
    // earlier pass it on to Build, so that the sizes they added aren't cleared.
    if (page == Page::None)
        return;
    RoomDoors::SetOut();
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, page == Page::Wide);
    auto load = LoadController::GetInstance();
    // Drops the sizes of the scene before, so that the bar counts only this one. Without a scene
    // the size isn't known yet and nothing is added.
    load->ClearSize();
    if (scene)
        load->AddSize(scene);
}

// The loading view's button to the hub. Pages in front of a backdrop don't offer it: they would be lost, too.
static void ShowWayOut() { Watcher::Dispatch(LoadController::ShowLoadingClose, true); }

void RoomSceneController::Build(const Shared<CustomScenesData>& scene, const Way& way,
                                const Callback<>& stands) {
    // First of all, as it clears the spawn that is set below, and `built` must be wrapped after
    // shown_ has moved on.
    Forget();
    Open(way.page, scene);
    _refreshSceneSpawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
    // Before Inti, which puts in default surfaces if none were set.
    _refreshSceneSpawn->SetBuildMaterialData(way.materials);
    auto built = [=, this] {
        // Read only now, because the born point is a thing of the scene and doesn't exist before
        // it was made.
        _borntran = _refreshSceneSpawn->GetBornPos();
        stands();
    };
    _refreshSceneSpawn->Inti(scene, shown_.IfWanted(built), way.build);
}

Callback<> RoomSceneController::Failed(const Callback<>& lost) {
    // Wrapped here, so callers can use the result as it is. The loading view is closed before
    // going back, since Return may open it anew for the way.
    return shown_.IfWanted([=, this] {
        Toast("房间错误");
        LoadController::GetInstance()->CloseView();
        _BackOnlyScene(lost, false);
    });
}

void RoomSceneController::OpenBundle(const std::string& bundle, const std::string& sceneId,
                                     const Callback<>& opened, const Callback<>& lost) {
    // Made once for both ways to fail: the download didn't succeed, or it did but holds no scene
    // of that name.
    auto fail = Failed(lost);
    auto open = shown_.IfWanted([=] {
        if (engine::SceneExists(bundle))
            SScenesManager::GetInstance()->OpenScene(bundle, opened);
        else
            fail();
    });
    ABLoaderManager::GetInstance()->LoadRemoteResource(
        sceneId, bundle, bundle, true,
        Callback<bool>(this, [=](bool isThere) { isThere ? open() : fail(); }));
}

void RoomSceneController::FillBundle(const Shared<CustomScenesData>& scene, int kind,
                                     const Way& way, const Callback<>& stands) {
    bool isBaked = LightMapSceneType(kind) == LightMapSceneType::bake;
    // Looked up in the open world, so the bundle's scene has to be open before this is called.
    // Without the node there are no maps, and the scene is filled all the same.
    auto node = isBaked ? Node::FindInWorld("scenenode") : nullptr;
    auto maps = node ? node->GetOrAdd<LightMapDeserial>() : nullptr;
    _lightMapSceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    _lightMapSceneSpawn->SetBuildMaterialData(way.materials);
    auto built = [=, this] {
        // Waits until the things stand, as the indices are set on what is below the spawn's node.
        if (maps)
            maps->SetObjLightmapIndex(&_lightMapSceneSpawn->ThisNode());
        _borntran = _lightMapSceneSpawn->GetBornPos();
        // Saved things go first, then a node of the bundle's own scene. If that is missing too,
        // PlaceAvatar uses the default position.
        if (!_borntran)
            _borntran = Node::FindInWorld("bornpos");
        stands();
    };
    _lightMapSceneSpawn->Inti(scene, shown_.IfWanted(built), LightMapSceneType(kind),
                              way.build.iseditor);
}

// Hands BringIn two steps: `place` puts the avatar at the born point, `enter` ends the loading
// view and lets the avatar move. `_borntran` has to be set before, which Build and FillBundle do
// ahead of calling `stands`.
void RoomSceneController::PlaceAvatar(const Callback<>& then) {
    auto place = shown_.IfWanted([this] {
        auto player = PlayerController::GetInstance();
        if (_borntran)
            player->SetRolePosition(_borntran);
        else
            player->SetRolePosition(Vector3());
        Watcher::Dispatch(MessageTypes::camerastartpos);
        // Not set when the scene came from a bundle, as FillBundle makes the other spawn.
        if (_refreshSceneSpawn)
            _refreshSceneSpawn->SetPlayer(&player->roles()->ThisNode());
    });
    auto enter = shown_.IfWanted([=] {
        LoadController::GetInstance()->PreLoadOk(false);
        PlayerController::GetInstance()->EnableCharacterController(true);
        then();
    });
    PlayerController::GetInstance()->BringIn(place, enter);
}

// -- With the user's avatar --------------------------------------------------------------------------------------

void RoomSceneController::CreateScene(const Shared<CustomScenesData>& scene,
                                      const std::string& sceneid,
                                      const Callback<Spawn, Ref<LightMapSceneSpawn>>& action,
                                      bool) {
    // These pages are closed before the screen turns; from then on the loading view is what the
    // user sees.
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW,
                      GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW})
        SendMessage(page, true);
    Forget();
    // Left unwrapped on purpose: Build calls Forget again, which moves shown_ on, and a callback
    // wrapped here would belong to the scene before. Build and FillBundle wrap it themselves.
    auto stands = [=, this] {
        PlaceAvatar({this, [=, this] { action(_refreshSceneSpawn, _lightMapSceneSpawn); }});
    };
    const Callback<> lost = [] { HomeController::GetInstance()->BackHomeFromLoading(); };
    auto open = [=, this](const Shared<MoxSaveMaterial::ReadBuildMaterial>& materials) {
        // No page, since `ask` has opened it already and added the bundle's size.
        Way way{Page::None, {.iseditor = true, .priority = true}, materials};
        if (scene->scene_hp.empty())
            return Build(scene, way, stands);
        auto fill = [=, this] { FillBundle(scene, scene->scene_hp_type, way, stands); };
        OpenBundle(scene->scene_hp, sceneid, shown_.IfWanted(fill), lost);
    };
    // Runs once the screen has turned. The surfaces are asked for before anything is built, so
    // `open` has them for either kind of scene.
    auto ask = shown_.IfWanted([=, this] {
        Open(Page::Wide, scene);
        ShowWayOut(); // the answer may take long, and every other page is closed
        if (!scene->scene_hp.empty())
            LoadController::GetInstance()->AddSceneSize(scene->scene_hp, scene->scene_hp_size);
        // Doesn't open without the surfaces, as the next save would delete them all.
        auto refused = [fail = Failed(lost)](const Json&) { fail(); };
        RefreshSceneProxy::InitBuildMap(sceneid, shown_.IfWanted(open), {this, refused});
    });
    LandScapeChange::ScreenOrientation(true, ask);
}

void RoomSceneController::CreateScene(const Shared<CustomScenesData>& scene,
                                      const Callback<Spawn>& action) {
    // No materials are given, so the spawn gets default ones. Without `priority` everything on the
    // ground floor is made before the avatar comes in.
    Build(scene, {Page::Wide, {.iseditor = true}},
          [=, this] { PlaceAvatar({this, [=, this] { action(_refreshSceneSpawn); }}); });
}

void RoomSceneController::CreateSceneBG(const Shared<CustomScenesData>& scene,
                                        const Callback<Spawn>& action) {
    // Shows the loading page upright and, with no editing and no priority, makes the whole ground
    // floor first.
    Build(scene, {Page::Upright},
          [=, this] { PlaceAvatar({this, [=, this] { action(_refreshSceneSpawn); }}); });
}

void RoomSceneController::CreateScene_DT(const Shared<CustomScenesData>& scene,
                                         const Callback<Spawn>& action, bool isload,
                                         const Callback<>& act) {
    // The camera, the pet and the caller come before the scene's view is opened, so `action` can
    // prepare what that view shows.
    auto there = [=, this] {
        Watcher::Dispatch(MessageTypes::camerastartposDDT);
        const auto& user = *MainAccountData::Instance()->userBase;
        if (!user.pets_id.empty())
            SimplePetMgr::GetInstance()->UseFun(user.user_id, user.pets_id);
        action(_refreshSceneSpawn);
        SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
        Watcher::Dispatch(RefreshSceneSliderUi::RefreshSceneBtnShow, false, act);
    };
    // Without `isload` no loading page is opened here; PlaceAvatar still ends with PreLoadOk.
    Build(scene, {isload ? Page::Upright : Page::None}, [=, this] { PlaceAvatar({this, there}); });
}

void RoomSceneController::OpenLand(const Shared<CustomScenesData>& home, const Callback<>& opened,
                                   const Callback<>& lost) {
    Forget();
    Open(Page::Wide, home);
    ShowWayOut();
    // Only sets light and sky; no spawn is made, so sceneData and the born point stay empty. A
    // bundle brings a scene of its own, which is why the volume goes over it instead of being made
    // from scene_light.
    auto light = shown_.IfWanted([=] {
        auto volume = SceneVolume::GetInstance();
        if (home->scene_hp.empty())
            volume->CreateVolume(home->scene_light);
        else
            volume->CreateOverBundle(
                home->scene_data ? std::string(home->scene_data->lightRenderData) : "");
        if (home->scene_data)
            volume->SetSky(home->scene_data->sceneskymaterial);
        opened();
    });
    // Without a bundle there is nothing to load, and `opened` runs before this method returns.
    if (home->scene_hp.empty())
        return light();
    LoadController::GetInstance()->AddSceneSize(home->scene_hp, home->scene_hp_size);
    OpenBundle(home->scene_hp, home->scene_id, light, lost);
}

void RoomSceneController::GetSceneAndRole(const Shared<RoomData>& room,
                                          const Callback<Spawn>& action) {
    Forget();
    // The scene isn't known before the reply, so the page opens without a size.
    Open(Page::Upright, nullptr);
    // Shared by the button on the loading page and a refused request. With `true`, Return doesn't
    // open another loading view on the way.
    Callback<> back{this, [this] { _BackOnlyScene({}, true); }};
    LoadController::GetInstance()->ShowWayBack(back);
    auto known = [=, this](const Shared<CustomScenesData>& scene, const auto&) {
        const Way way{Page::None, {.priority = true}};
        // Not wrapped, as Build may call Forget first. Which spawn is set depends on the way
        // taken; Forget emptied both, so the one for bundles is there only if this room used it.
        auto stands = [=, this] {
            PlaceAvatar({this, [=, this] {
                             action(_lightMapSceneSpawn ? _lightMapSceneSpawn : _refreshSceneSpawn);
                         }});
        };
        if (room->scene_hp.empty())
            return Build(scene, way, stands);
        // The kind is taken from the room, just like the bundle's name, and not from the scene in
        // the reply.
        auto fill = [=, this] { FillBundle(scene, room->scene_hp_type, way, stands); };
        OpenBundle(room->scene_hp, room->scene_id, shown_.IfWanted(fill), {});
    };
    RefreshSceneProxy::GetRoomSceneData(room->room_id, shown_.IfWanted(known), {},
                                        {this, [back](const Json& refusal) {
                                             SharedCall::SayRefused(refusal);
                                             LoadController::GetInstance()->CloseView();
                                             back();
                                         }});
}

// -- Without anybody ---------------------------------------------------------------------------------------------

void RoomSceneController::CreateScene(const Shared<CustomScenesData>& scene,
                                      const Callback<Spawn>& action, bool isload) {
    // Nobody is brought in, so the loading view has to be ended here; elsewhere PlaceAvatar does
    // that.
    Build(scene, {isload ? Page::Upright : Page::None}, [=, this] {
        if (isload)
            LoadController::GetInstance()->PreLoadOk(false);
        action(_refreshSceneSpawn);
    });
}

void RoomSceneController::_CreateOnlyScene(const Shared<RoomData>& room,
                                           const Callback<>& loadokcallabck, bool isload,
                                           bool needClose, const Callback<>& lost) {
    Forget();
    // After Forget, which empties it.
    _roomdata = room;
    bool isBundle = !room->scene_hp.empty();
    if (isload) {
        // Bundles are shown wide with the room's picture behind the bar, other scenes upright and
        // without it.
        Open(isBundle ? Page::Wide : Page::Upright, nullptr);
        if (isBundle)
            SendMessage(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(room->scene_bg));
    }
    auto stands = shown_.IfWanted([=] {
        // A bundle's page is ended in any case. For a plain scene `needClose` decides: with false
        // the loading view stays open, and the caller has to end it.
        if (isload && (needClose || isBundle))
            LoadController::GetInstance()->PreLoadOk(false);
        loadokcallabck();
    });
    auto known = [=, this](const Shared<CustomScenesData>& scene,
                           const Shared<CustomSceneInfo>& info) {
        AniController::GetInstance()->SetInHome(info);
        if (isBundle)
            return FillBundle(scene, room->scene_hp_type, {Page::None}, stands);
        // Not through Build, whose Forget would clear _roomdata and move shown_ on although
        // `stands` is wrapped already.
        _refreshSceneSpawn = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
        _refreshSceneSpawn->Inti(scene, stands);
    };
    auto refused = shown_.IfWanted([=, this] {
        LoadController::GetInstance()->CloseView();
        _BackOnlyScene(lost, false); // the bundle's scene may be open by now
    });
    // For a bundle this runs only after its scene is open, so that FillBundle finds the nodes it
    // looks for. A plain room is asked for at once.
    auto ask = shown_.IfWanted([=, this] {
        RefreshSceneProxy::GetRoomSceneData(room->room_id, shown_.IfWanted(known), {},
                                            {this, [refused](const Json&) { refused(); }});
    });
    if (isBundle)
        OpenBundle(room->scene_hp, room->scene_id, ask, lost);
    else
        ask();
}

// -- Away with it ------------------------------------------------------------------------------------------------

void RoomSceneController::Forget() {
    // Moves on before the old spawns are taken away, so that nothing set off by DesBuild still
    // counts as wanted.
    shown_.Next();
    if (_refreshSceneSpawn)
        _refreshSceneSpawn->DesBuild();
    if (_lightMapSceneSpawn)
        _lightMapSceneSpawn->DesBuild();
    // DesBuild destroys the nodes only at the end of the frame. Cleared here, the references can't
    // lead anybody to a scene that is going away.
    _refreshSceneSpawn = nullptr;
    _lightMapSceneSpawn = nullptr;
    _borntran = nullptr;
    _roomdata = nullptr;
}

void RoomSceneController::CloseScene(const Spawn& spawn) {
    // Null equals an empty _refreshSceneSpawn, so after OpenLand, which makes no spawn, closing
    // null goes back as well. While a plain scene stands, null does nothing. A spawn that is no
    // longer the current one is just taken down, without leaving the scene that shows now.
    if (spawn == _refreshSceneSpawn || (spawn && spawn == _lightMapSceneSpawn))
        _BackOnlyScene({}, true);
    else if (spawn)
        spawn->DesBuild();
}

void RoomSceneController::_BackOnlyScene(const Callback<>& backcallback, bool isscenetoscene) {
    // The visit ends before the way back begins, so `backcallback` runs when it is over.
    Visit::End(Visit::Below::Pages);
    Return(backcallback, isscenetoscene);
}

void RoomSceneController::Return(const Callback<>& then, bool isscenetoscene) {
    auto scenes = SScenesManager::GetInstance();
    // The room has a scene of its own, and goes on.
    if (LightSceneController::GetInstance()->IsLightScene())
        return then();
    // Going straight on to another scene, or having no other scene open, needs no loading view.
    // Only the long way below opens one.
    if (isscenetoscene || !scenes->IsAway())
        return scenes->Return(then);
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, false);
    auto load = LoadController::GetInstance();
    load->PreStart({});
    // `isLast` is taken before the return starts and asked when it ends. `then` runs in both
    // cases, as the caller waits for it even if another scene was opened meanwhile.
    scenes->Return({this, [=, isLast = shown_.StillWanted()] {
                        if (isLast()) // another scene may have the loading view by now
                            load->PreLoadOk(false);
                        then();
                    }});
}

// -- Into rooms --------------------------------------------------------------------------------------------------

static Shared<RoomData> ReadRoom(const Json& json) {
    // None when the JSON can't be read as a room. Callers test for that and then do nothing more,
    // so the warning is the only trace.
    auto room = engine::FromJson<RoomData>(json);
    if (!room)
        Log::Warning("this is no room: " + json.Write());
    return room;
}

void RoomSceneController::RankToRefreshScene(const Json& jsonData, const Callback<>& act) {
    auto room = ReadRoom(jsonData);
    // `act` is only passed on to RoomDoors; for an unreadable room it isn't called.
    if (room)
        RoomDoors::Enter(room, {.covered = act});
}
void RoomSceneController::ToSceneByRoomData(const Shared<RoomData>& room, int index) {
    RoomDoors::Enter(room, {.index = index});
}
void RoomSceneController::PersonalcenterToRefreshScene(const Json& jsonData) {
    if (auto room = ReadRoom(jsonData))
        RoomDoors::Enter(room);
}
