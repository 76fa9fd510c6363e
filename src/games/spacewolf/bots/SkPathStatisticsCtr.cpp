/*
 * Samples the user's position at a fixed rate into a record and writes that to a file on request.
 * The record doubles as the state: while it holds places, StartRecord changes nothing, and
 * StopRecord drops it only after the file is written.
 */
#include "games/spacewolf/bots/SkPathStatisticsCtr.h"

#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/DataController.h"
#include "engine/files/Files.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "ui/dialogs/UniversalHnit.h"

#include <cmath>

DESCRIBE(SkPathStatisticsCtr, CSingletion<SkPathStatisticsCtr>)

using engine::Files;

int SkPathStatisticsCtr::timecount() const {
    return paths ? int(paths->SyncUserPositions.size()) : 0;
}

void SkPathStatisticsCtr::StartRecord() {
    if (timecount() > 0)
        return;
    // SKAi derives its interval from the same setting, so a walk keeps its speed as long as that
    // setting is unchanged.
    int often = std::max(DataController::CustomArg->tcp_sync_pre_second, 1);
    interval = 1.f / float(often);
    paths = Create<Protos::PlayerPathRecord>();
    loopTimer.Repeat(interval, {this, &SkPathStatisticsCtr::LoopSyncPush});
    Toast("开始录制", 5);
    Log::Info("开始记录人物信息:" + ToText(often));
}

void SkPathStatisticsCtr::LoopSyncPush() {
    // Without a player this tick adds nothing, so the length worked out later counts only stored
    // places.
    if (auto player = OwnPlayer())
        paths->SyncUserPositions.push_back(player->GetSyncUserPosition());
}

bool SkPathStatisticsCtr::StopRecord(const std::string& pathname) {
    if (pathname.empty()) {
        Toast("输入文件名", 5);
        return false;
    }
    // With nothing recorded there is no file to write, and stopping still succeeds.
    if (timecount() == 0) {
        loopTimer.Close();
        return true;
    }
    std::string bytes = paths->Serialize();
    auto file = Files::Below(GameDefine::SetDataPath() + "SkRecord", "path" + pathname);
    auto written = file ? Files::Write(*file, bytes) : engine::Failure(file.error());
    // The timer is still running here, so after a failure the user can try another name without
    // losing the walk.
    if (!written) {
        Toast(written.error(), 5);
        return false;
    }
    loopTimer.Close();
    auto seconds = std::lround(interval * float(timecount()));
    // Kilobytes to one decimal: 5000 bytes give 48.8, rounded to 49, shown as 4.9.
    float size = std::round(float(bytes.size()) / 102.4f) / 10;
    Toast(Translated("时间:{0}S大小:{1}KB", {ToText(seconds), ToText(size)}), 5);
    Log::Info(Format("结束记录人物信息:{0}  {1}", timecount(), *file));
    // Otherwise timecount would stay above 0 and the next StartRecord would return at once.
    paths = nullptr;
    return true;
}
