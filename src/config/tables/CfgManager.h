// CfgManager: the designers' tables. Each "vantor_..." of the document is a list of rows; here they
// stand by their keys. A new table needs a row's record, a field here and a line in InitCfg.
//
//   if (auto vehicle = CfgManager::Instance().GetVehicle(modelId))
//       Show(vehicle->vehicle_name);
#pragma once

#include "config/tables/rows/ActionRows.h"
#include "config/tables/rows/GameRows.h"
#include "config/tables/rows/GuideRows.h"
#include "config/tables/rows/LightingRow.h"
#include "config/tables/rows/PackageRows.h"
#include "config/tables/rows/ThingRows.h"
#include "config/tables/rows/UserRows.h"

namespace AnimatorEditor {
class PersonList;
}

class CfgManager final {
public:
    CfgManager();
    ~CfgManager();
    CfgManager& operator=(CfgManager&&) noexcept;

    static CfgManager& Instance() { return *instance; }

    // A document that lacks a table or has a key twice changes nothing.
    Result<void> InitCfg(const Json& cfg);

    template <class R>
    using Rows = Map<std::string, Shared<R>>;
    template <class R>
    using Groups = Map<std::string, List<Shared<R>>>;

    // None, and an error in the log, for an unknown id.
    Shared<CFG_Vantor_vehicle> GetVehicle(const std::string& model_id) const;
    Shared<CFG_Vantor_Runway_Setting> GetRunwaySetting(const std::string& id) const;
    Shared<CFG_Vantor_Lighting_Setting> GetLightSetting(const std::string& id) const;
    Shared<CFG_Vantor_Task_Spacewolf> GetTaskSpaceWolf(const std::string& taskid) const;
    Shared<CFG_Vantor_guide> GetGuide(const std::string& qid) const;
    List<Shared<CFG_Vantor_QandA>> GetTaskQandA(const std::string& qid) const; // of that type
    // None is normal here.
    Shared<CFG_Vantor_Google_Package> GetGoogle_Package(const std::string& resName) const;
    // First step.
    Shared<CFG_Vantor_guide> CFG_Vantor_guideCheck(const std::string& guide_range) const;

    // -- What avatars do -----------------------------------------------------------------------------
    Rows<CFG_Vantor_Action_Type> dicActionType;
    Rows<CFG_Vantor_Action_Clip> dicActionClip;
    Rows<CFG_Vantor_Action_Sys> dicActionItem;         // by action_file
    Groups<CFG_Vantor_State_Sys> dic_Vantor_State_Sys; // by state_type_id
    List<Shared<CFG_Vantor_State_Type>> dic_Vantor_State_Types;
    Rows<CFG_Vantor_Runway_Setting> dicRunway_Setting;

    // -- Scenes --------------------------------------------------------------------------------------
    Rows<CFG_Vantor_Lighting_Setting> dicLightSetting;
    List<Text> list_vantor_skybox;                      // names
    List<Shared<AnimatorEditor::PersonList>> ConfigFXs; // effects that the editor offers
    Rows<CFG_Vantor_Google_Package> dic_vantor_google_package;
    Rows<CFG_Vantor_device> dic_vantor_device;

    // -- Things --------------------------------------------------------------------------------------
    Rows<CFG_Vantor_item> dic_vantor_item;
    Rows<CFG_Vantor_Gifts> dic_vantor_gifts;
    Rows<CFG_Vantor_pets> dic_vantor_pets;
    Rows<CFG_Vantor_vehicle> dic_vantor_vehicle;
    Rows<CFG_Vantor_Seed> dic_CFG_Vantor_Seed;
    Rows<CFG_Vantor_cookbook> dic_vantor_cookbook;
    Rows<CFG_Vantor_food_ingredients> dic_vantor_food_ingredients;
    Rows<CFG_Vantor_Paint> dic_CFG_Vantor_Paint;

    // -- Users ---------------------------------------------------------------------------------------
    Rows<CFG_Vantor_Tag> dic_vantor_tag; // interests
    Rows<CFG_Vantor_avatar_sys> dic_vantor_avater_sys;
    Rows<CFG_Vantor_User_Level> dic_CFG_Vantor_User_Level;
    Rows<CFG_vantor_VIPLevel> dic_CFG_vantor_VIPLevel;
    Rows<CFG_vantor_VIP_Prerogative> dic_CFG_vantor_VIP_Prerogative;
    List<Shared<CFG_Vantor_Party_Type>> dic_Vantor_Party_Types;
    List<Shared<CFG_Vantor_Party_Topic>> dic_Vantor_Party_Topic;
    List<Shared<CFG_Vantor_Shield_Word>> dic_vantor_shield_word;
    Map<std::string, Json> dic_vantor_free_jd_config; // free coins, by type

    // -- Guides --------------------------------------------------------------------------------------
    Rows<CFG_Vantor_guide> dic_vantor_guide;
    List<Shared<CFG_Vantor_Guide_newer>> dic_vantor_Guide_newer;
    Rows<CFG_Vantor_guide_scene> dic_vantor_guide_scene; // by scene_id

    // -- Games and lessons ---------------------------------------------------------------------------
    Rows<CFG_Vantor_Task_Spacewolf> dic_vantor_task_spacewolf;
    Groups<CFG_Vantor_QandA> dic_vantor_qanda; // by qanda_type
    Rows<CFG_Vantor_Game_Bg> dicGaneBg;
    Rows<CFG_Vantor_game_reward> dic_vantor_game_reward;
    Rows<CFG_Vantor_YueQiData> dic_vantor_yueqi_button;
    Rows<CFG_Vantor_YueQiAddressData> dic_vantor_yueqi_music;
    Rows<CFG_vantor_scene_piece> dic_vantor_scene_piece;
    Map<int, Shared<CFG_vantor_paoku_stage>> dic_vantor_paoku_stage;
    List<Shared<CFG_Vantor_School_Course>> dic_cFG_Vantor_School_Course;
    Groups<CFG_Vantor_School_Cchedule> dic_vantor_school_schedule;         // by schedule_id
    Groups<CFG_Vantor_School_Course_Score> dic_Vantor_School_Course_Score; // by course_type
    Map<std::string, Json> dic_makeup; // the tables "vantor_cosmesis_..." as they came

private:
    Map<std::string, Shared<CFG_Vantor_guide>> mCFG_Vantor_guideDic; // first steps, by guide_range
    static PerWorld<CfgManager> instance;
};
