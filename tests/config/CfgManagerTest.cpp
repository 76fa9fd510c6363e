/*
 * Checks how game tables given as JSON become the typed rows, keyed maps and lists of CfgManager.
 * A test replaces single tables in its own copy of the built-in ones, and Read then hands the
 * whole copy to InitCfg. The manager is one shared instance, so the lookups see whatever was read
 * last. InitCfg returns an error when a table can't be used, and the tables read before then stay
 * in place.
 */
#include "config/tables/CfgManager.h"

#include "config/tables/BuiltInTables.h"
#include "proto/records/PersonList.h"
#include "tests/World.h"

namespace {

class CfgManagerTest : public World {
protected:
    Json tables = *BuiltInTables();
    void Set(const char* name, const char* rows) { tables.Set(name, *Json::Parse(rows)); }
    CfgManager& Read() {
        // A failed read is reported but doesn't stop the test, which then goes on with the tables
        // the manager already had.
        auto read = CfgManager::Instance().InitCfg(tables);
        EXPECT_TRUE(read) << read.error();
        return CfgManager::Instance();
    }
};

} // namespace

TEST_F(CfgManagerTest, RowsStandByTheirKeys) {
    // The number 1 and the text "1" make the same key, so the later row replaces the earlier one
    // and "Rose" stays. A column that the row lacks, such as seed_grow_time_a, reads as "0".
    Set("vantor_seed",
        R"([{"seed_id": "1", "seed_name": "Old"}, {"seed_id": 1, "seed_name": "Rose"}])");
    // Rows are grouped by qanda_type in the order of the table, so index 1 of "b" is the row with
    // id 3.
    Set("vantor_qanda",
        R"([{"qanda_type": "b", "qanda_id": "1"}, {"qanda_type": "a", "qanda_id": "2"},
                            {"qanda_type": "b", "qanda_id": "3"}])");
    // Only the second row names an action_file, and only one of the two reaches dicActionItem.
    Set("vantor_action_sys", R"([{"action_id": "1"}, {"action_id": "2", "action_file": "wave"}])");
    Set("vantor_pets", "null");
    Set("vantor_fx", R"([{"fx_name": "Snow", "fx_prefab": "snow", "fx_icon": "s.png"}])");
    Set("vantor_scene_skybox", R"([{"id": "1", "name": "Dusk"}])");
    Set("vantor_paoku_stage", R"([{"stage_id": "12", "stage_name": "Roofs"}])");
    Set("vantor_free_jb_config", R"([{"type": "ad", "name": "Watch"}])");
    Set("vantor_cosmesis_move", R"([{"x": 1}])");
    CfgManager& cfg = Read();
    EXPECT_EQ(cfg.dic_CFG_Vantor_Seed.at("1")->seed_name, "Rose");
    EXPECT_EQ(cfg.dic_CFG_Vantor_Seed.at("1")->seed_grow_time_a, "0");
    EXPECT_EQ(cfg.GetTaskQandA("b").at(1)->qanda_id, "3");
    EXPECT_EQ(cfg.dicActionItem.size(), 1u);
    EXPECT_TRUE(cfg.dic_vantor_pets.empty());
    EXPECT_EQ(cfg.ConfigFXs.at(0)->info + cfg.ConfigFXs.at(0)->desc, "Snowsnow");
    EXPECT_EQ(cfg.ConfigFXs.at(0)->pathUrl, "s.png");
    EXPECT_EQ(cfg.list_vantor_skybox.at(0), "Dusk");
    // The text "12" in the table becomes a number as the key here, unlike the seeds, whose keys
    // stay texts.
    EXPECT_EQ(cfg.dic_vantor_paoku_stage.at(12)->stage_name, "Roofs");
    EXPECT_EQ(cfg.dic_vantor_free_jd_config.at("ad")["name"].AsText(), "Watch");
    EXPECT_EQ(cfg.dic_makeup.at("vantor_cosmesis_move")[0]["x"].AsInt(), 1);
}

TEST_F(CfgManagerTest, RowsThatAreNoneAreLeftOut) {
    for (const char* table : {"vantor_pets", "vantor_vehicle", "vantor_runway_setting"}) {
        // None of these four is an object with columns, so the table ends up empty, with an error
        // that names it.
        Set(table, R"([null, 7, "x", []])");
        ExpectError(std::string("the table ") + table + " has rows that are none");
    }
    // A bad row costs only itself: the seed beside it is still read.
    Set("vantor_seed", R"([{"seed_id": "1"}, null])");
    ExpectError("vantor_seed");
    CfgManager& cfg = Read();
    EXPECT_EQ(cfg.dic_CFG_Vantor_Seed.size(), 1u);
    EXPECT_TRUE(cfg.dic_vantor_pets.empty());
}

TEST_F(CfgManagerTest, LooksRowsUp) {
    Set("vantor_vehicle", R"([{"vehicle_id": "9", "vehicle_name": "Bike"}])");
    CfgManager& cfg = Read();
    EXPECT_EQ(cfg.GetVehicle("9")->vehicle_name, "Bike");
    ExpectError("CFG_Vantor_vehicle NOT EXIST :8");
    EXPECT_FALSE(cfg.GetVehicle("8"));
    ExpectError("CFG_Vantor_QandA NOT EXIST :x");
    EXPECT_TRUE(cfg.GetTaskQandA("x").empty());
    EXPECT_FALSE(cfg.GetGoogle_Package(""));
}

TEST_F(CfgManagerTest, AGuideBeginsWithItsFirstStep) {
    // Guide 1 comes after guide 2, so it can't begin the range. Guides 2 and 3 both have no
    // predecessor ("0"), and the earlier row wins. A blank range is never looked up by range,
    // though guide 4 can still be found by its id.
    Set("vantor_guide", R"([{"guide_id": "1", "guide_range": "shop", "guide_id_pre": "2"},
                            {"guide_id": "2", "guide_range": "shop", "guide_id_pre": "0"},
                            {"guide_id": "3", "guide_range": "shop", "guide_id_pre": "0"},
                            {"guide_id": "4", "guide_range": " ", "guide_id_pre": "0"}])");
    CfgManager& cfg = Read();
    EXPECT_EQ(cfg.CFG_Vantor_guideCheck("shop")->guide_id, "2");
    EXPECT_FALSE(cfg.CFG_Vantor_guideCheck(" "));
    EXPECT_EQ(cfg.GetGuide("4")->guide_id, "4");
}

TEST_F(CfgManagerTest, CatwalksHoldListsInTexts) {
    // The lists are JSON inside texts, so they are parsed a second time. The objects in
    // camerachange are merged into one map by their keys, where "near" holds the two lists [2] and
    // [3].
    constexpr const char* row = R"([{"id": "1", "model_change": "2", "camera_1": "[1, 2.5]",
        "camera_2": "[]", "camera_3": "[]", "camera_4": "[]", "camera_5": "[]", "point": "[\"a\"]",
        "pointpos": "[[1, 2], [3]]", "walkid": "[4]", "possid": "[]", "startcamera": "[]",
        "walkspeed": "0.5", "camerachange": "[{\"far\": [[1]]}, {\"near\": [[2], [3]]}]"}])";
    Set("vantor_runway_setting", row);
    auto show = Read().GetRunwaySetting("1");
    EXPECT_EQ(show->camera_1, (List<float>{1, 2.5f}));
    EXPECT_EQ(show->pointpos, (List<List<float>>{{1, 2}, {3}}));
    EXPECT_EQ(show->camerachange.at("near").size(), 2u);
    EXPECT_EQ(show->walkspeed, 0.5f);

    // Without its closing bracket the inner list is damaged while the table around it still
    // parses. InitCfg is called directly because Read expects success.
    Set("vantor_runway_setting", engine::Replace(row, "[1, 2.5]", "[1, 2.5").c_str());
    EXPECT_EQ(CfgManager::Instance().InitCfg(tables).error(),
              "the table vantor_runway_setting has a damaged camera_1");
    // Renaming "near" gives two entries for "far", which is refused instead of letting one replace
    // the other.
    Set("vantor_runway_setting", engine::Replace(row, "near", "far").c_str());
    EXPECT_EQ(CfgManager::Instance().InitCfg(tables).error(),
              "the table vantor_runway_setting has the change \"far\" twice");
    EXPECT_TRUE(CfgManager::Instance().GetRunwaySetting("1")) << "the good tables stay";
}
