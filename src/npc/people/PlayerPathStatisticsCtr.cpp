/*
 * Samples the user's place on a looping timer and sends the collected walk in one call.
 * StartRecord notes the scene and starts the timer, LoopSyncPush adds places, and StopRecord stops
 * the timer, serialises and sends. The state is in `paths`, from which timecount is derived.
 */
#include "npc/people/PlayerPathStatisticsCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/timers/TimeManager.h"
#include "engine/data/Encode.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(PlayerPathStatisticsCtr, CSingletion<PlayerPathStatisticsCtr>)

int PlayerPathStatisticsCtr::timecount() const {
    return paths ? int(paths->SyncUserPositions.size()) : 0;
}

void PlayerPathStatisticsCtr::StartRecord() {
    // A record that was stopped but not sent yet still has places, so it also blocks a new start
    // until StopRecord has sent it.
    if (timecount() > 0 || !RoomSync::GetInstance()->cursceneid.IsSet())
        return;
    paths = Create<Protos::PlayerPathRecord>();
    scene_ = RoomSync::GetInstance()->cursceneid;
    // An earlier start that has no places yet may have a timer running; two would push into the
    // same record.
    StopTimeLoop();
    loopTimer = brask::TimeManager::Instance()->CreateTimer(1, true);
    // With timeper 10 a place is taken every 0.1 seconds. A new value counts from the next start.
    loopTimer->SetWrapMode(TIMER_WRAP_MODE::Loop)
        ->SetUpdateCallbackInterval(1.f / float(timeper))
        ->RegisterUpdateCallback({this, &PlayerPathStatisticsCtr::LoopSyncPush})
        ->Start();
}

void PlayerPathStatisticsCtr::LoopSyncPush(float) {
    auto player = OwnPlayer();
    // Pauses while the user is in another scene.
    if (player && paths && RoomSync::GetInstance()->cursceneid == scene_)
        paths->SyncUserPositions.push_back(player->GetSyncUserPosition());
}

void PlayerPathStatisticsCtr::StopTimeLoop() {
    if (auto timer = std::exchange(loopTimer, nullptr)) {
        timer->Stop();
        timer->Clear();
    }
}

// Ends the record and sends it, or keeps it until the user is in a scene.
void PlayerPathStatisticsCtr::StopRecord() {
    if (timecount() == 0)
        return;
    StopTimeLoop();
    if (!RoomSync::GetInstance()->cursceneid.IsSet())
        return;
    std::string bytes = paths->Serialize();
    Toast(Translated("数据大小:") + ToText(float(bytes.size()) / 1024) + "KB", 5);
    // finish_time is the number of places, not seconds: a minute at 10 a second gives 600.
    SharedCall::Ask(
        PROTOCOLS::recordSugarmanLine,
        {{"scene_id", scene_},
         {"line_data", engine::ToBase64(bytes)},
         {"finish_time", timecount()},
         {"source", "2"}},
        [](const Json&) { Log::Info("路径上报成功"); }, &SharedCall::Ignore, Asking::Quiet);
    paths = nullptr;
}
