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
#include "room/SharedKeys.h"

void GameClasses::SingingTurns() {
    engine::RegisterTypes<RobSongController, RobSongView, RobSongMono, RobHeadMonoUI, RobSongClip,
                          RobSongSettlement, RobSongSettlementItem, RobSongRobotController>();
    engine::RegisterTypes<RobSongPrepareResponse, RobSongPreparePush, RobSongGameStartPush,
                          RobSongGrabResponse, RobSongGEventPush, RobSongGameFinishPush>();
    SceneElement::WhenPlaced(&RobSongView::AddSongDancePoint);
    SharedKeys::Hear<Protos::OpenKRCPlane>("OpenKRCPlane", &RobSongView::OnPanel);
    RoomService::Register([]() -> Ref<RoomService> {
        auto controller = RobSongController::Instance;
        return controller ? controller->robSongView : nullptr;
    });
}
