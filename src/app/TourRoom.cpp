// The tour through a room: the user walks in it, dances, sees who else is there, and goes home.
#include "account/LoginInData.h"
#include "app/Guest.h"
#include "app/Tour.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "net/http/PROTOCOLS.h"
#include "server/NetworkController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneView.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "server/WebController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

using engine::Touch;

// The answer comes in a later frame: the callback sets a flag, and Until lets frames pass until it
// is set. Then the loading view and all other views are closed, so that nothing lies over the
// room.
static void SignIn(Tour& tour) {
    bool isIn = false;
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Device;
    data->token = "somebody who walks";
    WebController::Instance()->Login([&] { isIn = true; }, data, {});
    tour.Until([&] { return isIn; }, "signing in doesn't work", 20);
    LoadController::GetInstance()->CloseView();
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
}

static Vector2 Middle(const std::string& node) {
    return engine::Canvas::ToPixel(*Node::FindInWorld(node), {});
}
static Vector3 Place() { return PlayerController::GetInstance()->GetRolePosition(); }

// Puts a thumb on the stick and pushes it by so many pixels. The thumb stays there, so the avatar
// goes on until the caller lifts it with Touch::Up.
static void Walk(Tour& tour, Vector2 way, double seconds) {
    Vector2 thumb = Middle("sensing");
    Touch::Down(thumb);
    Touch::Move(thumb + way);
    tour.Wait(seconds);
}

// Each step needs the one before: the connection first, then the user's own place in the room,
// then the guest, who enters by the same id. The caller has to let the guest leave.
static Ref<Guest> Join(Tour& tour) {
    auto room = Create<RoomData>();
    room->room_id = room->scene_id = "cloudtop-cafe";
    room->room_name = "Cloudtop café";
    room->room_icon = "rooms/cloudtop-cafe.png";
    bool isConnected = false;
    NetworkController::GetInstance()->ConnectServer([&] { isConnected = true; });
    tour.Until([&] { return isConnected; }, "the game server doesn't answer");
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType::NOR, true);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody lets the user in");
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter(room->room_id);
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    return mia;
}

void TourRoom(Tour& tour) {
    SignIn(tour);
    LandScapeChange::ScreenOrientation(true);
    tour.Wait(1);
    Node::FindInWorld("Splash")->SetActive(false);
    engine::LoadScene("Room", engine::LoadMode::Add);
    tour.Until([] { return engine::Scene::Find("Room"); }, "the room doesn't load");
    // The room was added to the start scene and didn't replace it, so it has to be made the
    // current one.
    engine::Scene::SetCurrent(*engine::Scene::Find("Room"));
    CameraController::GetInstance()->Init();
    // Both scenes may bring a main camera; only one that belongs to a PlayerCamera stays on.
    for (const auto& camera : Node::FindAllWithTag("MainCamera"))
        camera->SetActive(bool(camera->GetAbove<PlayerCamera>()));

    bool stands = false;
    PlayerController::GetInstance()->CreateRole([&] { stands = true; });
    // The avatar has to be there before it can be put at the entrance.
    tour.Until([&] { return stands; }, "the avatar doesn't come", 20);
    PlayerController::GetInstance()->SetRolePosition(Node::FindInWorld("Entrance"));
    PlayerController::GetInstance()->EnableCharacterController(true);
    Watcher::Dispatch(MessageTypes::camerastartpos);
    auto mia = Join(tour);
    brask::uikit::UIManager::Inst()->PushView(EnumUIView::RefreshSceneView);
    tour.Arrive("UIRefreshScene");
    tour.Picture("arrived");

    // Taken before the stick is touched. Half a second in Walk and another half after the picture
    // make about one second of walking, which has to lead further than 0.8.
    Vector3 start = Place();
    Walk(tour, {0, 100}, 0.5);
    tour.Picture("walking");
    tour.Wait(0.5);
    tour.Expect((Place() - start).Length() > 0.8f, "the stick doesn't walk");
    Touch::Up();
    tour.Wait(0.3);
    tour.Picture("stands");
    // About 209 pixels from the middle instead of 100: the further push makes the avatar run.
    Walk(tour, {-200, 60}, 0.6);
    tour.Picture("running");
    Touch::Up();

    tour.Hold("jumpBtn");
    // Hold has already let 0.2 seconds pass, so the height is read about 0.45 seconds after the
    // press, while the avatar is still in the air.
    tour.Wait(0.25);
    tour.Expect(Place().y > 0.5f, "the button doesn't jump");
    tour.Picture("jumping");
    tour.Release();
    // Time to land before the wheel is opened.
    tour.Wait(1);

    tour.Hold("btn_ActionWheel/Button");
    // The finger slides to the entry without leaving the screen; lifting it there makes the
    // choice.
    Touch::Move(Middle("wheel/2"));
    tour.Wait(0.3);
    tour.Picture("wheel");
    Touch::Up();
    tour.Wait(0.6);
    tour.Picture("cheers");

    tour.Tap("yusheBtn");
    tour.Arrive("UIPreAniLandScape");
    tour.Picture("actions");
    tour.Tap("grid1/3");
    tour.Wait(0.3);
    tour.Picture("dances");
    tour.Tap("AniItemContents/2");
    tour.Wait(1);
    tour.Picture("disco");
    tour.Tap("UIPreAniLandScape/Behind");

    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Picture("leaves");
    // The question is only answered with no, so the user is still in the room at the end.
    tour.Tap("btn_Cance");
    tour.Expect(!Node::FindInWorld("UIBack"), "the question stays");
    mia->Leave();
}
