/*
 * Connects the games that scripts play with the client. GameClasses::Scripted registers their
 * types and components, tells RoomKind how the school and the CDR room start, and sends rooms
 * listed by the scripts to HotfixGameProcedure. It also passes what people share under certain
 * keys on to Watcher, either parsed as Json or as plain text.
 */
#include "games/Classes.h"

#include "components/framework/PAEditorComponentExtension.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"
#include "core/world/Visit.h"
#include "engine/scene/Tween.h"
#include "games/scripted/CDRBornPosComponent.h"
#include "games/scripted/CDRGameMainController.h"
#include "games/scripted/FallCont.h"
#include "games/scripted/HotfixGameProcedure.h"
#include "games/scripted/MakeUpTestBtn.h"
#include "games/scripted/PokerComponent.h"
#include "proto/records/RoomData.h"
#include "proto/school.pb.h"
#include "room/GameProcedure.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/SharedKeys.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"

using namespace ObjComponentConfig;

// Hands what people share by `key` to the scripts, which hear it on Watcher.
template <class M>
static void ForScripts(const char* key) {
    // There is one such string for each M, set by the first call. So a message type may serve one
    // key only; a second key would be dispatched under the first one's name.
    static const std::string event = key;
    SharedKeys::Hear<M>(key, [](const M& message, const SharedBy&) {
        Watcher::Dispatch<Any>(event, *Json::Parse(message.ToText()));
    });
}

// Scripts give the lesson. They have a second to get ready before the user joins.
static void ComeToLesson(const Shared<RoomData>& room) {
    Watcher::Dispatch(MessageTypes::SceneCreateOk);
    SendMessage(GameCustomEvent::SchoolLrunView_Open);
    LightSceneController::GetInstance()->OpenPage();
    auto join = [room] { GameProcedure::JoinOrRestore(room); };
    engine::CallLater(HotfixGameProcedure::GetInstance(), 1, Visit::Then(join));
    // This doesn't wait for the join, which comes a second later.
    LoadController::GetInstance()->PreLoadOk(false);
}
static void BeginWithRobots(const Shared<RoomData>& room, const Ref<Node>&) {
    SendMessage(GameCustomEvent::OPEN_CDRGameMain, room);
}

void GameClasses::Scripted() {
    engine::RegisterTypes<CDRBornPosSaveData, CDRGameMainController, CDRPropSaveData, FallCont,
                          Fallboot, MakeUpTestBtn, PokerSaveData>();
    using enum ComponentClass;
    PAEditorComponentExtension::MakeWithoutBox<CDRBornPosComponent>(CDRBornPosSave);
    PAEditorComponentExtension::MakeWithoutBox<CDRPropComponent>(CDRPropSave);
    // The table has an InitObject of its own because it can refuse: without scripts that listen
    // for "PokerTable" it isn't set up.
    SceneElement::Make(PokerSave, &PokerComponent::InitObject);

    RoomKind::Add(MSceneType::School,
                  {.comeIn = &ComeToLesson, .people = RoomKind::Drawn, .back = RoomKind::Restored});
    // Unlike the school, this kind sets no comeIn; it only adds a step at the beginning, which
    // opens the CDR game.
    RoomKind::Add(MSceneType::CDR, {.begin = &BeginWithRobots, .people = RoomKind::Placed});
    RoomService::Register([]() -> Ref<RoomService> { return HotfixGameProcedure::GetInstance(); });
    RoomDoors::Add(
        {RoomDoors::Kind::Scripted,
         [](const RoomData& room) { return HotfixRoomsInfo::IsHotfixRoom(room.room_type); },
         [](const Shared<RoomData>& room, bool isBack) {
             HotfixGameProcedure::GetInstance()->Init(*room, isBack);
         }});
    ForScripts<Protos::SchoolOpenMic>("schoolMic");
    ForScripts<Protos::CArrestStudent>("CArrestStudent");
    ForScripts<Protos::WalkState>("SchoolWalk");
    // The underscore belongs to the event as well, so scripts have to listen for "AiScorePush_".
    ForScripts<Protos::AiScorePush>("AiScorePush_");
    // These three pass the text on as it came, so their listeners get a string and not the Json
    // that ForScripts gives.
    SharedKeys::HearText("FootballMoveSync", [](const std::string& text, const SharedBy&) {
        Watcher::Dispatch("FootballMoveSync", text);
    });
    SharedKeys::HearText("FootballUserSyncChange", [](const std::string& text, const SharedBy&) {
        Watcher::Dispatch("FootballUserSyncChange", text);
    });
    // Here the event differs from the key: listeners need MessageTypes::PokerSyncResponse.
    SharedKeys::HearText("PokerTableUserSyncChange", [](const std::string& text, const SharedBy&) {
        Watcher::Dispatch(MessageTypes::PokerSyncResponse, text);
    });
}
