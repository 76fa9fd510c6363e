/*
 * Turns the one document of all tables into typed rows that the rest of the program looks up by
 * id. InitCfg reads everything into a separate CfgManager through a TableReader and moves it over
 * the present one only at the end. Three helpers read tables that need reshaping first. The
 * getters return shared rows, and null or an empty list for what is unknown.
 */
#include "config/tables/CfgManager.h"

#include "config/tables/TableReader.h"
#include "proto/records/PersonList.h"

PerWorld<CfgManager> CfgManager::instance;

CfgManager::CfgManager() = default;
CfgManager::~CfgManager() = default;
// InitCfg ends with this move, which replaces all the tables in one step.
CfgManager& CfgManager::operator=(CfgManager&&) noexcept = default;

// -- Tables that are unlike the others ---------------------------------------------------------------

// Lists stand in it as texts of JSON.
static void ReadRunway(TableReader& tables, CfgManager::Rows<CFG_Vantor_Runway_Setting>& rows) {
    constexpr const char* table = "vantor_runway_setting";
    for (Json json : tables.Table(table)) {
        for (const char* name :
             {"camera_1", "camera_2", "camera_3", "camera_4", "camera_5", "point", "pointpos",
              "walkid", "possid", "startcamera", "camerachange"}) {
            // A "point" with the text "[1,2]" becomes a list of two numbers. A damaged text is
            // reported and stays as it is, and the loop goes on, so one run can report several
            // faults in the table.
            auto inside = Json::Parse(json[name].AsText());
            if (inside)
                json.Set(name, *inside);
            else
                tables.Fail(table, std::string("has a damaged ") + name);
        }
        // The list of objects becomes one object: [{"a":[1]},{"b":[2]}] turns into
        // {"a":[1],"b":[2]}. This needs the loop above to have parsed the text already.
        Json changes = Json::Object();
        for (const Json& part : json["camerachange"].Items())
            for (auto [name, points] : part.Members()) {
                // Set would otherwise quietly replace the points of the first with those of the
                // second.
                if (changes.Has(name))
                    tables.Fail(table, Format("has the change \"{0}\" twice", name));
                changes.Set(name, points);
            }
        // Has to come before FromJson, which fills the row from this merged form.
        json.Set("camerachange", changes);
        auto row = Create<CFG_Vantor_Runway_Setting>();
        engine::FromJson(*row, json);
        // emplace keeps the first row of an id; the second is reported rather than dropped in
        // silence.
        if (!rows.emplace(row->id, row).second)
            tables.Fail(table, "has the key \"" + row->id + "\" twice");
    }
}

static void ReadEffects(TableReader& tables, List<Shared<AnimatorEditor::PersonList>>& effects) {
    for (const Json& row : tables.Table("vantor_fx", TableReader::Optional)) {
        // Effects borrow the type PersonList: the name goes into info, the prefab into desc and
        // the icon into pathUrl. The guid is "0" for each of them, so it can't tell them apart.
        auto effect = Create<AnimatorEditor::PersonList>();
        effect->info = row["fx_name"].AsText();
        effect->desc = row["fx_prefab"].AsText();
        effect->pathUrl = row["fx_icon"].AsText();
        effect->guid = "0";
        effects.push_back(effect);
    }
}

static void ReadStages(TableReader& tables, Map<int, Shared<CFG_vantor_paoku_stage>>& stages) {
    // Read as a plain list first, because the ids are texts while the map's keys are numbers.
    List<Shared<CFG_vantor_paoku_stage>> rows;
    tables.Read("vantor_paoku_stage", rows, TableReader::Optional);
    for (const auto& row : rows) {
        if (!engine::ParseInteger(row->stage_id))
            tables.Fail("vantor_paoku_stage", "has a stage without a number");
        // The text "7" is stored under the number 7. Of two rows with the same number the later
        // one stays. A row without a number gets here too, but has been reported by then.
        stages[engine::ToInt(row->stage_id)] = row;
    }
}

// -- All of them -------------------------------------------------------------------------------------

Result<void> CfgManager::InitCfg(const Json& cfg) {
    // The reader gathers what is wrong while the tables are read, and is asked for it once, after
    // the last of them.
    TableReader tables(cfg);
    constexpr auto Optional = TableReader::Optional;
    CfgManager made;

    // The member pointer names the field that becomes the key, here the row's id.
    tables.Read("vantor_action_type", made.dicActionType, &CFG_Vantor_Action_Type::id);
    ReadRunway(tables, made.dicRunway_Setting);
    tables.Read("vantor_action_clip", made.dicActionClip, &CFG_Vantor_Action_Clip::action_clip_id);
    tables.ReadLatest("vantor_action_sys", made.dicActionItem, &CFG_Vantor_Action_Sys::action_file);
    // Rows without an action_file share the empty key. None of them should be found by it.
    made.dicActionItem.erase("");
    tables.Read("vantor_state_sys", made.dic_Vantor_State_Sys,
                &CFG_Vantor_State_Sys::state_type_id);
    tables.Read("vantor_state_type", made.dic_Vantor_State_Types);

    tables.Read("vantor_scene_light", made.dicLightSetting, &CFG_Vantor_Lighting_Setting::id);
    // Only the names are kept, in the order of the table.
    for (const Json& row : tables.Table("vantor_scene_skybox"))
        made.list_vantor_skybox.push_back(row["name"].AsText());
    ReadEffects(tables, made.ConfigFXs);
    tables.ReadLatest("vantor_google_package", made.dic_vantor_google_package,
                      &CFG_Vantor_Google_Package::package_id);
    tables.Read("vantor_device", made.dic_vantor_device, &CFG_Vantor_device::id);

    tables.Read("vantor_item", made.dic_vantor_item, &CFG_Vantor_item::id);
    tables.Read("vantor_gifts", made.dic_vantor_gifts, &CFG_Vantor_Gifts::gifts_id);
    tables.Read("vantor_pets", made.dic_vantor_pets, &CFG_Vantor_pets::pets_id);
    tables.Read("vantor_vehicle", made.dic_vantor_vehicle, &CFG_Vantor_vehicle::vehicle_id);
    tables.ReadLatest("vantor_seed", made.dic_CFG_Vantor_Seed, &CFG_Vantor_Seed::seed_id);
    tables.Read("vantor_cookbook", made.dic_vantor_cookbook, &CFG_Vantor_cookbook::id);
    tables.Read("vantor_food_ingredients", made.dic_vantor_food_ingredients,
                &CFG_Vantor_food_ingredients::id);
    tables.ReadLatest("vantor_paint", made.dic_CFG_Vantor_Paint, &CFG_Vantor_Paint::id);

    tables.Read("vantor_tag", made.dic_vantor_tag, &CFG_Vantor_Tag::tag_id);
    tables.Read("vantor_avatar_sys", made.dic_vantor_avater_sys, &CFG_Vantor_avatar_sys::avatar_id);
    tables.ReadLatest("vantor_user_level", made.dic_CFG_Vantor_User_Level,
                      &CFG_Vantor_User_Level::user_level);
    tables.ReadLatest("vantor_vip", made.dic_CFG_vantor_VIPLevel, &CFG_vantor_VIPLevel::id);
    tables.ReadLatest("vantor_vip_power", made.dic_CFG_vantor_VIP_Prerogative,
                      &CFG_vantor_VIP_Prerogative::id);
    tables.Read("vantor_party_type", made.dic_Vantor_Party_Types);
    tables.Read("vantor_party_topic", made.dic_Vantor_Party_Topic);
    tables.Read("vantor_shield_word", made.dic_vantor_shield_word);
    // These rows stay JSON, without a type of their own. A later row replaces an earlier one of
    // the same type.
    for (const Json& row : tables.Table("vantor_free_jb_config", Optional))
        made.dic_vantor_free_jd_config[row["type"].AsText()] = row;

    tables.Read("vantor_guide", made.dic_vantor_guide, &CFG_Vantor_guide::guide_id, Optional);
    // A second index to the same rows, so vantor_guide must have been read before. It holds only
    // steps that open a guide: one with guide_id_pre "0" and range "home" is found under "home",
    // while a step that follows it, or has a blank range, is left out. If several open the same
    // range, the first in the map's order stays.
    for (const auto& [id, step] : made.dic_vantor_guide)
        if (step->guide_id_pre == "0" && !engine::Trim(step->guide_range).empty())
            made.mCFG_Vantor_guideDic.emplace(step->guide_range, step);
    tables.Read("vantor_guide_newer", made.dic_vantor_Guide_newer, Optional);
    tables.Read("vantor_guide_scene", made.dic_vantor_guide_scene,
                &CFG_Vantor_guide_scene::scene_id);

    tables.Read("vantor_task_spacewolf", made.dic_vantor_task_spacewolf,
                &CFG_Vantor_Task_Spacewolf::task_id);
    // Several questions can share a qanda_type, so each key leads to a list of rows; GetTaskQandA
    // returns that list.
    tables.Read("vantor_qanda", made.dic_vantor_qanda, &CFG_Vantor_QandA::qanda_type);
    tables.Read("vantor_game_bg", made.dicGaneBg, &CFG_Vantor_Game_Bg::id);
    tables.Read("vantor_game_reward", made.dic_vantor_game_reward, &CFG_Vantor_game_reward::id,
                Optional);
    tables.Read("vantor_yueqi_button", made.dic_vantor_yueqi_button,
                &CFG_Vantor_YueQiData::button_id);
    tables.Read("vantor_yueqi_music", made.dic_vantor_yueqi_music,
                &CFG_Vantor_YueQiAddressData::music_id);
    tables.ReadLatest("vantor_scene_piece", made.dic_vantor_scene_piece,
                      &CFG_vantor_scene_piece::piece_id);
    // Keyed by number instead of text, unlike the tables around it.
    ReadStages(tables, made.dic_vantor_paoku_stage);
    tables.Read("vantor_school_course", made.dic_cFG_Vantor_School_Course, Optional);
    tables.Read("vantor_school_schedule", made.dic_vantor_school_schedule,
                &CFG_Vantor_School_Cchedule::schedule_id, Optional);
    tables.Read("vantor_school_course_score", made.dic_Vantor_School_Course_Score,
                &CFG_Vantor_School_Course_Score::course_type, Optional);
    // The names of these tables aren't fixed, so the document itself is searched for the prefix.
    // Each is kept as JSON under its full name, without passing through the reader.
    for (auto [name, table] : cfg.Members())
        if (name.starts_with("vantor_cosmesis_"))
            made.dic_makeup[std::string(name)] = table;

    // After any failure `made` is dropped here and the tables in use stay complete. Every read
    // that can fail therefore belongs above this line.
    if (auto read = tables.Finish(); !read)
        return read;
    *this = std::move(made);
    Log::Info("加载配置全部完成");
    return {};
}

// -- Looking up --------------------------------------------------------------------------------------

template <class Table>
static auto Find(const Table& table, const std::string& id, const char* name) {
    // Points into the table, so it is only good until the tables are replaced; callers get a copy.
    const auto* row = table.Get(id);
    if (!row)
        Log::Error(std::string(name) + " NOT EXIST :" + id);
    // The default value is null for a shared row and an empty list for the questions, so callers
    // have to check. The type is stripped of const and reference because *row is a const
    // reference, while a value is returned. The copy shares the row, which therefore outlives a
    // later InitCfg.
    return row ? *row : std::remove_cvref_t<decltype(*row)>();
}

Shared<CFG_Vantor_vehicle> CfgManager::GetVehicle(const std::string& model_id) const {
    // What is passed as model_id is compared with vehicle_id, the key of this table.
    return Find(dic_vantor_vehicle, model_id, "CFG_Vantor_vehicle");
}
Shared<CFG_Vantor_Runway_Setting> CfgManager::GetRunwaySetting(const std::string& id) const {
    return Find(dicRunway_Setting, id, "CFG_Vantor_Runway_Setting");
}
Shared<CFG_Vantor_Lighting_Setting> CfgManager::GetLightSetting(const std::string& id) const {
    return Find(dicLightSetting, id, "CFG_Vantor_Lighting_Setting");
}
Shared<CFG_Vantor_Task_Spacewolf> CfgManager::GetTaskSpaceWolf(const std::string& taskid) const {
    return Find(dic_vantor_task_spacewolf, taskid, "CFG_Vantor_Task_Spacewolf");
}
Shared<CFG_Vantor_guide> CfgManager::GetGuide(const std::string& qid) const {
    return Find(dic_vantor_guide, qid, "CFG_Vantor_guide");
}
List<Shared<CFG_Vantor_QandA>> CfgManager::GetTaskQandA(const std::string& qid) const {
    // An unknown type gives an empty list, not null, and an error in the log.
    return Find(dic_vantor_qanda, qid, "CFG_Vantor_QandA");
}

Shared<CFG_Vantor_Google_Package> CfgManager::GetGoogle_Package(const std::string& resName) const {
    // Looked up by package_id. Unlike with Find, an unknown name gives null without an entry in
    // the log.
    const auto* package = dic_vantor_google_package.Get(resName);
    return package ? *package : nullptr;
}
Shared<CFG_Vantor_guide> CfgManager::CFG_Vantor_guideCheck(const std::string& guide_range) const {
    // Finds only the opening step of a guide. The range must match the table's text exactly:
    // InitCfg trims it just to see whether it is blank, and stores it with its spaces.
    const auto* step = mCFG_Vantor_guideDic.Get(guide_range);
    return step ? *step : nullptr;
}
