/*
 * Takes what the server sends at login into the state that the rest of the game reads. GameInfo
 * lays the settings over the values already in CustomArg, then picks the address that Networker
 * connects to. SetCfg hands the designers' tables to CfgManager and announces them on Watcher once
 * they are in place. A setting that is absent or null leaves the earlier value standing, so
 * GameInfo can run again with a partial document.
 */
#include "config/tables/DataController.h"

#include "config/AppSettings.h"
#include "config/StartSwitches.h"
#include "config/tables/CfgManager.h"
#include "net/socket/Networker.h"

// What is missing here is read by hand below.
DESCRIBE(
    DataController::Arguments, Record, FIELD_AS(WalkMoveSpeed, "walk_move_speed"),
    FIELD_AS(RunMoveSpeed, "run_move_speed"), FIELD_AS(RotateOffset, "rotate_off_set"),
    FIELD_AS(WalkAniSpeed, "walk_ani_speed"), FIELD_AS(RunAniSpeed, "run_ani_speed"),
    FIELD_AS(IdleToWalkBlend, "idle_to_walk_blend"), FIELD_AS(IdleToRunBlend, "idle_to_run_blend"),
    FIELD_AS(WalkToRunBlend, "walk_to_run_blend"), FIELD_AS(WalkToIdleBlend, "walk_to_idle_blend"),
    FIELD_AS(RunToIdleBlend, "run_to_idle_blend"), FIELD_AS(RunToWalkBlend, "run_to_walk_blend"),
    FIELD_AS(AcceleratedSpeed, "accelerated_speed"), FIELD_AS(HuatiMoveSpeed, "huati_move_speed"),
    FIELD_AS(EnterHomeNumber, "fans_count_limit_to_home"),
    FIELD_AS(longPressTime, "long_click_time"),
    FIELDS(CameraTurnRotate, CameraTurnRotate_X, CameraTurnRotate_Y, CameraScaleArg, downlimitangle,
           uplimitangle, tcp_server_host, tcp_sync_pre_second, tl_max, tl_recovery_each_time,
           tl_recovery_each_num, ulmora_channel_link, share_website))

// Only "1" switches on.
static void ReadSwitch(bool& value, const Json& settings, const char* name) {
    // An absent name keeps the present value; a text such as "0" or "true" switches off.
    if (settings.Has(name))
        value = settings[name].AsText() == "1";
}

void DataController::GameInfo(const Json& document) {
    Json appsetting = Json::Object(); // without those that are null: they keep their values
    for (auto [name, value] : document.Members())
        if (!value.IsNull())
            appsetting.Set(name, value);
    // FromJson overwrites the field in place, so the old rate is kept aside: with 10 before and 0
    // in the document, it goes back to 10.
    int positions = CustomArg->tcp_sync_pre_second;
    engine::FromJson(*CustomArg, appsetting);
    if (CustomArg->tcp_sync_pre_second < 1)
        CustomArg->tcp_sync_pre_second = positions;
    ReadSwitch(CustomArg->EnableScenesettingBtn, appsetting, "enable_scenesettingbtn");
    ReadSwitch(CustomArg->tl_open, appsetting, "tl_open");
    // The room comes as JSON written inside a text and needs a second parse; text that can't be
    // parsed leaves a null Json.
    if (appsetting["team_default_room_info"].IsText()) {
        auto room = Json::Parse(appsetting["team_default_room_info"].AsText());
        CustomArg->team_default_room_info = room.value_or(Json());
    }
    // The local switch outranks the document. Without a host the address stays as it was.
    if (StartSwitches::Now().IsLocalServerOpen)
        *Networker::address = AppSettings::Get("developer_rooms");
    else if (appsetting["tcp_server_host"].AsText().empty())
        Log::Error("the settings name no server for rooms");
    else
        *Networker::address = CustomArg->tcp_server_host;
}

Result<void> DataController::SetCfg(const Json& jsonData) {
    // Listeners of TablesRead may look into CfgManager, so it must be filled before the dispatch;
    // on failure nobody is told and the caller gets the error.
    auto read = CfgManager::Instance().InitCfg(jsonData);
    if (read)
        Watcher::Dispatch(TablesRead, jsonData);
    return read;
}
