// The part of RoomDoors that takes the user from where they are into a room.
#include "assets/scenebundle/ABLoaderManager.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/Whereabouts.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/SScenesManager.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

static PerVisit<RoomDoors::Way> now;

const RoomDoors::Way& RoomDoors::Now() { return *now; }

namespace {

struct Entry {
    Shared<RoomData> room;
    RoomDoors::Way way;
    RoomDoors::Door door;
    std::function<bool()> isWanted;
    bool isAgreed = false; // the user was asked whether to leave, and agreed

    Callback<> Next(void (Entry::*step)() const) const {
        return [entry = *this, step] {
            if (entry.isWanted())
                (entry.*step)();
        };
    }
    bool NeedsScene() const;
    void Look();
    void Known();
    void Leave() const;
    void Go() const;
    void End() const;
    void FetchPack() const;
    void Open() const;
};

// Whether the scene is asked for before leaving. For bundles only if the user has something to lose: otherwise it is
// asked for behind the loading page.
bool Entry::NeedsScene() const {
    return door.kind == RoomDoors::Kind::Document ||
           (door.kind == RoomDoors::Kind::Bundle && (Whereabouts::Current() || way.left));
}

void Entry::Look() {
    if (!NeedsScene())
        return Leave();
    if (way.scene)
        return Known();
    auto known = [entry = *this](const Shared<CustomScenesData>& scene,
                                 const Shared<CustomSceneInfo>& info) mutable {
        entry.way.scene = scene;
        entry.way.info = info;
        if (entry.isWanted())
            entry.Known();
    };
    auto refused = [entry = *this](const Json& reply) {
        if (!entry.isWanted())
            return;
        RoomDoors::SayShut(reply);
        Watcher::Dispatch(RoomDoors::Shut);
    };
    RefreshSceneProxy::GetRoomSceneData(
        room->room_id, Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(known), {},
        Callback<Json>(refused));
}

void Entry::Known() {
    if (RoomDoors::KeepsOut(way.info))
        Watcher::Dispatch(RoomDoors::Shut);
    else
        Leave();
}

void Entry::Leave() const {
    if (isAgreed)
        return Go();
    auto isAtOnce = std::make_shared<bool>(true);
    auto agreed = [entry = *this, isAtOnce]() mutable {
        entry.isWanted = RoomDoors::Wish(); // the yes counts, whatever they have tapped meanwhile
        entry.isAgreed = true;
        if (*isAtOnce || !entry.NeedsScene())
            return entry.Go();
        entry.way.scene = nullptr; // loaded anew, as the user may just have saved this scene
        entry.Look();
    };
    Whereabouts::AskFirst(agreed);
    *isAtOnce = false;
}

// Leaves where the user is. Below a page the room goes on.
void Entry::Go() const {
    const bool isPage = door.kind == RoomDoors::Kind::Page;
    Whereabouts::LeaveAll(Next(isPage ? &Entry::Open : &Entry::End),
                          isPage ? HomeController::GetInstance().Get() : nullptr);
}

void Entry::End() const {
    way.left();
    Visit::End();
    SScenesManager::GetInstance()->Return(Next(&Entry::FetchPack));
}

// Some rooms have their bundles in an asset pack of the store.
void Entry::FetchPack() const {
    const std::string pack = ABLoaderManager::GetGooglePackName(room->scene_id);
    if (pack.empty())
        return Open();
    auto arrived = [entry = *this](bool isThere) {
        if (!entry.isWanted())
            return;
        if (isThere)
            return entry.Open();
        Toast("房间错误");
        HomeController::GetInstance()->BackHomeFromLoading();
    };
    auto load = [entry = *this, pack, arrived] {
        if (!entry.isWanted())
            return;
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
        ABLoaderManager::GetInstance()->DownLoadPack(pack, arrived);
    };
    LandScapeChange::ScreenOrientation(true, load);
}

void Entry::Open() const {
    using enum RoomDoors::Kind;
    // Leaving a place has opened the loading page, which these two kinds don't close by themselves.
    if (door.kind == Scripted || door.kind == Page)
        LoadController::GetInstance()->CloseView();
    if (door.kind != Page) // below a page the last way still counts
        *now = way;
    HomeController::GetInstance()->roomData = room;
    Watcher::Dispatch(RoomDoors::Opens, room);
    PalluSDK::PalluPlatformSDK::GetInstance()->ComeInRoom(room, true, way.from);
    if (door.kind != Page) // below a page the camera stays where it is
        Watcher::Dispatch(MessageTypes::camerastartpos);
    door.open(room, way.isBack);
}

} // namespace

void RoomDoors::Enter(const Shared<RoomData>& room, const Way& way) {
    if (!SceneDetailsController::MayEnter(*room))
        return Watcher::Dispatch(Shut);
    Entry entry{room, way, Find(*room), Wish()};
    entry.Look();
}

void RoomDoors::Enter(const std::string& roomId, const Way& way) {
    Callback<Shared<RoomData>> enter = [way](const Shared<RoomData>& room) { Enter(room, way); };
    Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, SharedCall::Read("room_data", enter));
}

static bool IsChanged(const CustomScenesData& saved) {
    auto isOlder = [&](const Ref<RefreshSceneSpawn>& shown) {
        const auto& scene = *shown->sceneData();
        return scene.scene_id == saved.scene_id &&
               engine::ToJson(scene.scene_data) != engine::ToJson(saved.scene_data);
    };
    return saved.scene_data &&
           std::ranges::any_of(Node::FindBehaviours<RefreshSceneSpawn>(), isOlder);
}

void RoomDoors::EnterIfChanged(const Shared<RoomData>& room) {
    auto look = [room, isHere = Still()](const Shared<CustomScenesData>& scene,
                                         const Shared<CustomSceneInfo>& info) {
        if (isHere() && IsChanged(*scene))
            Enter(room, {.index = Now().index, .line = Now().line, .scene = scene, .info = info});
    };
    RefreshSceneProxy::GetRoomSceneData(
        room->room_id, Callback<Shared<CustomScenesData>, Shared<CustomSceneInfo>>(look), {}, {},
        Asking::Quiet);
}
