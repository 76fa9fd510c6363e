/*
 * Keeps every third position given to RecordPlayerSync between StartRecord and StopRecord, then
 * uploads them in Base64 under the scene of the running race. The interval is that of
 * RobotPlayRecordManager, so a robot replays the path at the pace it was recorded.
 */
#include "games/race/robots/SugarPlayerRecordModule.h"

#include "config/account/MainAccountData.h"
#include "engine/data/Encode.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "net/http/SharedCall.h"
#include "scene/document/SceneDetailInfo.h"

DESCRIBE(SugarPlayerRecordModule, Record)

void SugarPlayerRecordModule::ClearRecordData() { recordPath = {}; }

void SugarPlayerRecordModule::StartRecord() {
    recording = true;
    ClearRecordData();
    RobotPlayRecordManager::Instance()->ClearAll();
}

void SugarPlayerRecordModule::RecordPlayerSync(const Protos::SyncUserPosition& sync) {
    // The count goes on when nothing is recorded, so the first place kept may come one to three
    // calls after StartRecord.
    if (curT++ < RobotPlayRecordManager::RobotInterval)
        return;
    curT = 1;
    if (recording)
        recordPath.SyncUserPositions.push_back(sync);
}

void SugarPlayerRecordModule::StopRecord() {
    auto race = SugarGame::Running();
    // The exchange ends the recording even if there is no race to send it for, and a second call
    // sends nothing.
    if (!std::exchange(recording, false) || !race || !race->SceneDetail)
        return;
    UploadRecord(race->SceneDetail->scene_id, engine::ToBase64(recordPath.Serialize()),
                 int(recordPath.SyncUserPositions.size()));
}

void SugarPlayerRecordModule::UploadRecord(const std::string& scene_id,
                                           const std::string& line_data, int finish_time) {
    auto done = [](const Json&) { Log::Info("UploadRecord Complete"); };
    SharedCall::Ask(
        PROTOCOLS::recordSugarmanLine,
        {{"scene_id", scene_id}, {"line_data", line_data}, {"finish_time", finish_time}},
        Callback<Json>(done), &SharedCall::Ignore, Asking::Quiet);
}
