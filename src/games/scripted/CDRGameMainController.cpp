/*
 * Runs the robots' room between OPEN_CDRGameMain and CLOSE_CDRGameMain. Opening moves the user to
 * a random CDRBornPosComponent, if the room has one, and listens for new robots; closing stops
 * listening and destroys the robots in cDRRobots. CreatRobot fills that map when a load ends, and
 * isOpen_ decides whether a late avatar may still stay.
 */
#include "games/scripted/CDRGameMainController.h"

#include "avatar/AIPreLoad.h"
#include "core/events/MessageTypes.h"
#include "games/scripted/CDRBornPosComponent.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/GameExit.h"
#include "server/commands/AvatarMessages.h"
#include "util/GameTool.h"

DESCRIBE(CDRGameMainController, brask::uikit::BaseController)

void CDRGameMainController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_CDRGameMain, {this, &CDRGameMainController::OpenView});
    BindMsg(GameCustomEvent::CLOSE_CDRGameMain, {this, &CDRGameMainController::CloseView});
}

void CDRGameMainController::OpenView(const Any&) {
    // A second opening thus starts afresh: the listener isn't added twice, and the robots of the
    // last round are gone.
    CloseView();
    isOpen_ = true;
    Watcher::On(MessageTypes::AiCreatSure, {this, &CDRGameMainController::AiCreatSure});
    GameExit::GetInstance()->WhenLeft({this, &CDRGameMainController::CloseView});
    auto places = Node::FindBehaviours<CDRBornPosComponent>();
    if (!places.empty()) // near it: others begin there too
        PlayerController::GetInstance()->SetRoleRandomBornPosition(
            places[GameTool::Random(0, int(places.size()))]->ThisNode().Position());
}

void CDRGameMainController::CloseView() {
    // The close message and GameExit may both lead here; whichever comes second finds the flag
    // down and does nothing.
    if (!std::exchange(isOpen_, false))
        return;
    Watcher::Off(MessageTypes::AiCreatSure, {this, &CDRGameMainController::AiCreatSure});
    for (const auto& [uid, robot] : std::exchange(cDRRobots, {}))
        Destroy(robot);
}

// They race: what they say counts when it comes.
void CDRGameMainController::AiCreatSure(const Ref<Ai>& ai) { ai->SetIsNeedDelay(false); }

void CDRGameMainController::CreatRobot(const std::string& uid, int gender, const std::string& wear,
                                       const Callback<Ref<Node>>& callback) {
    if (auto* known = cDRRobots.Get(uid); known && *known)
        return callback(*known);
    Protos::UserMould look;
    look.MouldGerden = gender;
    look.MouldWear = AvatarMessages::StringToVirtual(wear);
    Protos::UserInfoExt ext;
    // The look is packed twice: as an entry of ext.Values, and with ext into the user's Ext.
    ext.Values["UserMould"] = look.Serialize();
    auto robot = Create<Protos::RoomUserInfo>();
    robot->UserInfo.Make().UserId = uid;
    robot->UserInfo->Ext = ext.Serialize();
    auto built = [=, this](const Ref<Node>& avatar, const Shared<AIPreLoad>&) {
        // The game was closed during the load: the avatar goes at once, and the caller hears
        // nothing.
        if (!isOpen_ && avatar)
            return Destroy(avatar);
        if (avatar)
            cDRRobots[uid] = avatar;
        // After a failed load in an open game the caller gets null. Nothing was stored, so the
        // next call for this uid loads again.
        callback(avatar);
    };
    Create<AIPreLoad>()->Load(robot, {this, built});
}
