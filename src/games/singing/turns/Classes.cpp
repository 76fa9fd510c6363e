/*
 * Connects singing in turns with the rest of the program: its types, its server messages, its kind
 * of room and its hooks for the scene and the shared keys. ComeIn is what the kind of room runs on
 * entering, and the page it asks for is the one that later receives the messages.
 */
#include "games/Classes.h"

#include "components/framework/SceneElement.h"
#include "games/singing/turns/RobHeadMonoUI.h"
#include "games/singing/turns/RobSongClip.h"
#include "games/singing/turns/RobSongCommads.h"
#include "games/singing/turns/RobSongMono.h"
#include "games/singing/turns/RobSongRobotController.h"
#include "games/singing/turns/RobSongSettlement.h"
#include "games/singing/turns/RobSongSettlementItem.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "room/GameProcedure.h"
#include "room/RoomKind.h"
#include "room/SharedKeys.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"

// RobSongController answers the RobSongView message by opening or showing the page. The request to
// join comes after it, because the commands drop what the server says while there is no page.
static void ComeIn(const Shared<RoomData>& room) {
    LightSceneController::GetInstance()->OpenPage();
    SendMessage(GameCustomEvent::RobSongView, room);
    GameProcedure::JoinOrRestore(room);
    LoadController::GetInstance()->PreLoadOk(false);
}

void GameClasses::SingingTurns() {
    engine::RegisterTypes<RobSongController, RobSongView, RobSongMono, RobHeadMonoUI, RobSongClip,
                          RobSongSettlement, RobSongSettlementItem, RobSongRobotController>();
    engine::RegisterTypes<RobSongPrepareResponse, RobSongPreparePush, RobSongGameStartPush,
                          RobSongGrabResponse, RobSongGEventPush, RobSongGameFinishPush>();
    RoomKind::Add(MSceneType::RobSong, {.comeIn = &ComeIn,
                                        .robots = "RobSongRobotPanel",
                                        .people = RoomKind::Drawn,
                                        .back = RoomKind::Restored,
                                        .offer = "您之前参与的游戏正在进行中,是否继续游戏?"});
    SceneElement::WhenPlaced(&RobSongView::AddSongDancePoint);
    SharedKeys::Hear<Protos::OpenKRCPlane>("OpenKRCPlane", &RobSongView::OnPanel);
    // The page is looked up at each call, since it needn't exist yet when this is registered. The
    // result is null without a controller or a page.
    RoomService::Register([]() -> Ref<RoomService> {
        auto controller = RobSongController::Instance;
        return controller ? controller->robSongView : nullptr;
    });
}
