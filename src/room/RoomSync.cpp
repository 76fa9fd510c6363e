/*
 * Takes the user into a room, keeps the list of the others there, and leads back after a lost
 * link. RoomJoin notes the wanted room in the temp fields and sends the request; RoomJoinOk copies
 * them to the cur fields, and a set curroomid is what counts as being in a room. From then on
 * UserComIn and UserLevel keep ListRoomUserInfo and rolecount in step. RoomLevel clears this
 * state, while Reconnection keeps enough of it to ask for the same room again.
 */
#include "room/RoomSync.h"

#include "assets/cache/PTController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/AppSettings.h"
#include "config/PhoneKeys.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/files/Preferences.h"
#include "hub/DataReportCtr.h"
#include "hub/HomeController.h"
#include "hub/doors/JumpInSceneCtr.h"
#include "hub/team/PlayMateManager.h"
#include "net/socket/Networker.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/GameExit.h"
#include "room/GameReconnectController.h"
#include "room/NetWorkerFennor.h"
#include "room/PlayerSync.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/RoomService.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(RoomSync, Singleton<RoomSync>)

using engine::Preferences;

// -- Into a room ----------------------------------------------------------------------------------------

bool RoomSync::StartJoin(const std::string& roomid, const std::string& sceneid,
                         MSceneType roomtype) {
    // A set curroomid blocks any new join, so RoomLevel has to come first; Reconnection unsets it
    // by hand for the same reason.
    if (IsInRoom()) {
        Log::Error("当前同步已经处于游戏中");
        return false;
    }
    Log::Info(
        Format("RoomJoin:roomid:{0}   sceneid:{1}  roomtype:{2}", roomid, sceneid, int(roomtype)));
    PalluPlatformSDK::GetInstance()->TaEvent("roomjoin_request");
    if (auto games = GameReconnectController::GetInstance())
        games->CloseView(); // a "no" to going back to the old game would now leave this room
    tempsceneid = sceneid;
    mSceneType = roomtype;
    askedAt_ = Clock::SinceStart();
    return true;
}

void RoomSync::RoomJoin(const Shared<RoomData>& roomData, const std::string& sceneid,
                        MSceneType roomtype, bool isjoin) {
    if (unanswered_ > 0 && m_roomData == roomData)
        return; // asked for already, as some games do it, too
    PTController::Instance()->IsStartScenestatistics(false);
    if (!StartJoin(roomData->room_id, sceneid, roomtype))
        return;
    Watcher::Dispatch(MessageTypes::loadprogressdes, Translated("Request room assignment..."));
    PalluPlatformSDK::GetInstance()->SceneTimeStart();
    m_roomData = roomData;
    temproomid = roomData->room_id;
    // temproomid is set by now, which RoomJoinOk insists on, so a restored game gets through there
    // although no request is sent or counted here.
    if (!isjoin)
        return;
    auto or_ = [](const std::string& text, const std::string& other) {
        return text.empty() ? other : text;
    };
    Protos::RoomJoinRequest request;
    // An invitation's room goes before the room's own id, and RoomIdOrigin names the line if there
    // is one. With invite_sceneid "77", room_id "12" and no line, RoomId is "77" and RoomIdOrigin
    // "12".
    request.RoomId = or_(roomData->invite_sceneid, roomData->room_id);
    request.RoomIdOrigin = or_(RoomDoors::Now().line, roomData->room_id);
    request.RoomType = std::uint32_t(roomtype);
    request.SceneId = sceneid;
    request.TeamId = roomData->TeamId;
    request.Jcode = roomData->Jcode;
    request.StageId = roomData->stageId;
    ++unanswered_;
    NetworkController::GetInstance()->RoomJoinRequest(request);
}

// Leaves temproomid and m_roomData alone. Reconnection passes the server's own room here, and
// temproomid must still hold the id that RoomJoinOk will copy to curroomid.
void RoomSync::RoomJoin(const std::string& roomid, const std::string& sceneid,
                        MSceneType roomtype) {
    if (!StartJoin(roomid, sceneid, roomtype))
        return;
    Protos::RoomJoinRequest request;
    request.RoomId = roomid;
    request.RoomType = std::uint32_t(roomtype);
    request.SceneId = sceneid;
    ++unanswered_;
    NetworkController::GetInstance()->RoomJoinRequest(request);
}

void RoomSync::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, const Entering& how) {
    // RoomLevel unsets temproomid, so an answer that arrives after the user has left ends here.
    if (!temproomid.IsSet())
        return Log::Info("你来晚了,房间已经不存在了");
    auto platform = PalluPlatformSDK::GetInstance();
    Log::Info(Format("roomjoin RoomJoinResponse:{0}", Clock::SinceStart() - askedAt_));
    platform->TaEvent("roomjoin_request_com");
    if (!roomInfo)
        return;
    if (m_roomData && m_roomData->room_id == AppSettings::Get("landing_room"))
        platform->TaEvent_af(AppsFlyerEvent::small_world_complete);

    const bool isBack = std::exchange(isComingBack_, false);
    // Has to be worked out before sceneId takes the new room: the server may put a returning user
    // into another one, and then the old voice channel is of no use.
    const bool isSameRoom = isBack && sceneId == roomInfo->RoomId;
    // From here on IsInRoom is true. Compare below depends on it, as UserLevel does nothing
    // outside a room.
    curroomid = temproomid;
    cursceneid = tempsceneid;
    sceneId = roomInfo->RoomId;
    Log::Info(Format("分配的房间:{0}  {1}", std::string(sceneId), how.isReconnect));
    DataReportCtr::Instance()->ReportroomJoinReport(curroomid, sceneId);
    Watcher::Dispatch(ptroomid, std::string(sceneId));
    ChatVoiceSystem::OnArrival();
    // Taken out before it is called, so it runs once and may set a new one for the next join.
    // Whoever sets it also gets no voice channel from here.
    if (auto joined = std::exchange(callbackRoomJion, {}))
        joined(true);
    else if (!isSameRoom || !ChatVoiceSystem::HasChannel()) // a screen may have its own channel
        ChatVoiceSystem::ReconnectNet(sceneId, 2, true, {});

    // Compare and the list's other readers use UserInfo without a check, so entries without it
    // must go first.
    std::erase_if(roomInfo->Users, [](const auto& user) { return !user.UserInfo; });
    Compare(*roomInfo);
    // Set after Compare, whose calls of UserLevel count down from the old number. This total from
    // the server replaces whatever they left.
    rolecount = int(roomInfo->Users.size());
    // The checks of people here rely on the order of the enum: Absent and Free are below Drawn,
    // Drawn is also below Placed, and Placed is also below Moved.
    if (Kind().people < RoomKind::Drawn)
        AiController::GetInstance()->StartAiNumber();
    Watcher::Dispatch("ShowRecordBtn", true);
    for (const auto& user : ListRoomUserInfo)
        AiController::GetInstance()->CreateRoomUser(user, true, roomInfo);
    auto player = PlayerController::GetInstance();
    // Somebody who comes back or whose game is restored keeps their place; only a fresh arrival is
    // moved to a free spot.
    if (how.issync && !isBack && !how.isReconnect && Kind().people < RoomKind::Placed)
        player->SetRolePosition(FreePlace::At(player->GetRolePosition()));
    if (OwnPlayer() && Kind().people < RoomKind::Moved) {
        auto sync = PlayerSync::Instance();
        if (how.issync)
            sync->AddSyncPosition(OwnPlayer());
        sync->StartPush();
        sync->SyncPushOnce();
    }
    RoomService::EachOne(
        [&](RoomService& service) { service.RoomJoinOk(roomInfo, how.isReconnect); });
    Watcher::Dispatch("RoomJoinOK");
    auto scene = RefreshSceneController::GetInstance();
    if (scene && !isBack && !how.isReconnect)
        scene->PlayerReservedEntrance();
}

bool RoomSync::IsOutdated(const std::string& sceneid) {
    // Asked for scene A, then B, the count is 2. A's answer makes it 1 and differs from
    // tempsceneid, so it is outdated; B's makes it 0 and counts. The lower bound holds if an
    // answer comes after Reconnection has reset the count.
    unanswered_ = std::max(unanswered_ - 1, 0);
    return unanswered_ > 0 && sceneid != tempsceneid;
}

void RoomSync::Refused(const std::string& why) {
    Log::Warning("the server doesn't let the user into the room: " + why);
    // Being in a room already, or having left meanwhile, makes the refusal meaningless.
    if (IsInRoom() || !temproomid.IsSet())
        return;
    // The scene stands, but the user would be alone in it.
    if (auto home = HomeController::GetInstance())
        home->BackHome();
    Toast(why.empty() ? "房间错误" : why, 3);
}

// New people come before those who are gone leave.
void RoomSync::Compare(const Protos::RoomInfo& roomInfo) {
    List<Shared<Protos::RoomUserInfo>> newcomers, kept;
    for (const auto& user : roomInfo.Users) {
        const std::string& id = user.UserInfo->UserId;
        if (id == OwnId())
            continue;
        // Somebody listed whose avatar hasn't stayed counts as a newcomer: they leave below and
        // are created afresh by RoomJoinOk.
        bool wasThere = IsHere(id) && AiController::GetInstance()->HasStayed(user);
        (wasThere ? kept : newcomers).push_back(Create<Protos::RoomUserInfo>(user));
    }
    auto isKept = [&](const std::string& id) {
        return std::ranges::any_of(kept,
                                   [&](const auto& user) { return user->UserInfo->UserId == id; });
    };
    // Goes over a copy, as UserLevel erases from the list itself. With A, B and C listed and A and
    // D sent, A having stayed, B and C leave and the list becomes D, A.
    for (const auto& user : List(ListRoomUserInfo))
        if (!isKept(user->UserInfo->UserId))
            UserLevel(user->UserInfo->UserId);
    // Not before the loop: UserLevel erases by id and would take out a newcomer who was also in
    // the old list.
    ListRoomUserInfo = newcomers;
    ListRoomUserInfo.insert(ListRoomUserInfo.end(), kept.begin(), kept.end());
}

// -- Others ------------------------------------------------------------------------------------------------

bool RoomSync::IsHere(const std::string& userid) const {
    return std::ranges::any_of(ListRoomUserInfo,
                               [&](const auto& user) { return user->UserInfo->UserId == userid; });
}

void RoomSync::UserComIn(const Shared<Protos::RoomUserInfo>& roomUserInfo) {
    const std::string& id = roomUserInfo->UserInfo->UserId;
    if (!IsInRoom() || id == OwnId())
        return;
    // A repeated arrival must not be counted twice, though the avatar is still passed on below.
    if (!IsHere(id)) {
        ListRoomUserInfo.push_back(roomUserInfo);
        ++rolecount;
    }
    AiController::GetInstance()->CreateRoomUser(roomUserInfo, false);
    // When the one whose user_id the room bears arrives, the scene may have been saved anew, so it
    // is compared with the one shown.
    if (m_roomData && id == m_roomData->user_id)
        RoomDoors::EnterIfChanged(m_roomData);
}

void RoomSync::UserLevel(const std::string& userid) {
    if (!IsInRoom())
        return;
    // Counts down only if the person was listed; the avatar and the services are told in either
    // case.
    if (std::erase_if(ListRoomUserInfo,
                      [&](const auto& user) { return user->UserInfo->UserId == userid; }))
        --rolecount;
    AiController::GetInstance()->GoOut(userid);
    RoomService::EachOne([&](RoomService& service) { service.UserLevel(userid); });
    Watcher::Dispatch(MessageTypes::RoomLeave, userid);
}

void RoomSync::SyncPush(const Protos::SyncPush& syncPush) {
    AiController::GetInstance()->SyncPush(syncPush);
    RoomService::EachOne([&](RoomService& service) { service.SyncPush(syncPush); });
    NetWorkerFennor::GetInstance()->SyncRoom(syncPush);
}

// -- Out of it, and back -----------------------------------------------------------------------------------

void RoomSync::RoomLevel() {
    isComingBack_ = false;
    Watcher::Dispatch("ShowRecordBtn", false);
    auto platform = PalluPlatformSDK::GetInstance();
    platform->TaEvent("levelroom_request");
    if (float seconds = platform->SceneTimeEnd(m_roomData); seconds > 0)
        DataReportCtr::Instance()->ReportroomStayReport(m_roomData->room_id, seconds);
    // The services hear of it while the room's data and kind can still be asked for; these are
    // cleared below.
    RoomService::EachOne([](RoomService& service) { service.RoomLevel(); });
    PersonalChatVoice::Instance()->LeaveChannel(); // the voices would go on without the room

    using Farewell = NetworkController::Farewell;
    // Read before mSceneType falls back to DEF, since Kind() looks it up by that type.
    const auto farewell = Kind().offer ? Farewell::MayReturn : Farewell::Surely;
    // Unsetting temproomid also makes late answers and refusals come to nothing. unanswered_
    // stays, because IsOutdated still has to count the answers under way.
    cursceneid = tempsceneid = temproomid = curroomid = sceneId = nullptr;
    m_roomData = nullptr;
    mSceneType = MSceneType::DEF;
    rolecount = 0;
    ListRoomUserInfo.clear();
    Watcher::Dispatch(ptroomid, std::string());
    if (auto sync = PlayerSync::Instance())
        sync->StopPush();
    AiController::GetInstance()->ClearAll();

    Protos::RoomLeaveRequest request;
    request.UserId = OwnId();
    if (auto doors = JumpInSceneCtr::GetInstance())
        request.LeaveTeam = doors->GetIsLeaveTeam();
    if (request.LeaveTeam)
        // The server leaves the team without telling the client.
        PlayMateManager::GetInstance()->ExitPlayMate();
    NetworkController::GetInstance()->RoomLevelRequest(request, farewell);
}

void RoomSync::Reconnection() {
    // Requests over the old link are no longer waited for. Without this, RoomJoin would take the
    // same room as asked for already and return.
    unanswered_ = 0;
    if (isComingBack_) // the link was lost again before the room's answer
        return RoomJoin(sceneId, cursceneid, mSceneType);
    if (!IsInRoom()) {
        if (temproomid.IsSet() && m_roomData) { // a room was asked for, without an answer yet
            // First the farewell to the last room, which may still wait.
            Networker::GetInstance()->SendKept();
            RoomJoin(m_roomData, tempsceneid, mSceneType, true);
        }
        return;
    }
    Log::Info("当前处于房间,需要重新加入:" + std::string(EnumName(mSceneType)));
    if (Kind().back == RoomKind::Never) {
        if (GameExit::GetInstance()->ShowsResult())
            return;
        HomeController::GetInstance()->BackHome();
        return Toast("连接中断，游戏已经结束", 3);
    }
    // No join here: the game is restored if a service says it is being played, otherwise nothing
    // is sent.
    if (Kind().back == RoomKind::Restored) {
        if (RoomService::IsAnyPlaying(mSceneType))
            GameReconnectController::GetInstance()->RoomRestoreRequest(mSceneType);
        return;
    }
    // With curroomid "12" and sceneId "900", temproomid becomes "12", curroomid is unset so that
    // StartJoin agrees, and "900" is requested. If the answer names "900" again, RoomJoinOk sees
    // the same room and keeps an existing voice channel.
    temproomid = curroomid;
    curroomid = nullptr;
    isComingBack_ = true;
    RoomJoin(sceneId, cursceneid, mSceneType);
}

// -- Questions ------------------------------------------------------------------------------------------

const RoomKind& RoomSync::Kind() const { return RoomKind::Of(mSceneType); }

Shared<RoomData> RoomSync::room_Data() const { return m_roomData; }

Shared<RoomData> RoomSync::GetRoomData() {
    // The hub's room comes first; the light scene's is the fallback.
    if (auto home = HomeController::GetInstance(); home && home->roomData)
        return home->roomData;
    return LightSceneController::GetInstance()->roomData;
}

bool RoomSync::IsAtHome() {
    auto room = GetRoomData();
    return room && room->my_home == 1;
}

Ref<Node> RoomSync::GetAiBornPosition() {
    if (LightSceneController::GetInstance()->IsLightScene())
        return LightSceneController::GetInstance()->GetBornPosition();
    auto scene = RefreshSceneController::GetInstance();
    return scene ? scene->GetBornPosition() : nullptr;
}

// Also works before the room is joined, as the opening begins by then.
int RoomSync::GetCameraTimeline() {
    auto room = m_roomData ? m_roomData : GetRoomData();
    if (!room || room->room_id.empty())
        return 1;
    std::string key = "timelinecamera" + std::string(room->room_id);
    auto& preferences = Preferences::Default();
    if (!preferences.GetText(key).empty())
        return 0;
    // Noted on the phone at the first question, so asking uses the opening up: room "12" gives 1
    // once and 0 from then on. Without a room id nothing is noted and the answer stays 1.
    preferences.SetText(key, "1");
    return 1;
}

bool RoomSync::IsVertical() {
    return Preferences::Default().GetInt(PhoneKeys::IsVertical) == 1 && NotSpecialGameScene();
}

// Types 9 and 42 pass, 10 and 41 don't. The type is that of the last join asked for, even before
// its answer, and DEF after leaving.
bool RoomSync::NotSpecialGameScene() const { return int(mSceneType) < 10 || int(mSceneType) == 42; }
