// The tables by the API, which scripts may ask for.
#include "config/tables/BuiltInTables.h"
#include "config/tables/CfgManager.h"
#include "tests/net/Api.h"
#include "util/GameTool.h"

namespace {
class TablesByApiTest : public Api {};
} // namespace

TEST_F(TablesByApiTest, OnlyWholeOnesAreKept) {
    *MainAccountData::table_version = "2.0";
    Json tables = *BuiltInTables();
    tables.Set("vantor_shield_word", Json::Array({Json::Object({{"word", "new"}})}));
    answers = {R"({"code": "0"})", R"({"code": "0", "configs": {}})",
               R"({"code": "0", "configs": )" + tables.Write() + "}"};
    int heard = 0;
    auto ask = [&] { MainAccountData::Instance()->JundgCfg([&] { ++heard; }); };
    ExpectError("未加载到配置表");
    ask();
    Await([&] { // both the tables and the sizes of models were asked for
        return std::ranges::any_of(log,
                                   [](auto& line) { return line.contains("未加载到配置表"); }) &&
               GameTool::GetString("modelsizefilename") == "2.0";
    });
    EXPECT_EQ(heard, 0);
    for (int times : {1, 2}) { // the second time from the device's copy
        AwaitWrites();
        ask();
        Await([&] { return heard == times; });
        EXPECT_EQ(CfgManager::Instance().dic_vantor_shield_word[0]->word, "new");
    }
    EXPECT_EQ(questions.size(), 3u);
}
