// What leads people of the local server to places, and newcomers through their first day.
#include "tests/TemporaryFolder.h"
#include "tests/localserver/ServerTest.h"

#include <set>

// Checks that whatever the server offers leads somewhere: buttons and tasks to places, room lists
// to games, shows to their data, and the guide to its gifts. The first three tests use the shared
// fixture's server, while those about the guide start their own, because they need other options.
// Only the test of the first day carries something from one server to the next, in a folder that
// outlives them.
class ServerDoorsTest : public ServerTest {};

TEST_F(ServerDoorsTest, SomethingLeadsToEachPlace) {
    auto ann = Come("Ann");
    std::set<std::string> ways;
    // Walks through the whole answer at any depth. The lambda gets itself as an argument because
    // it can't name itself, and its return type is written out because the recursion needs it.
    auto collect = [&](const auto& self, const Json& part) -> void {
        for (const char* field : {"title_extend", "home_button_extend", "task_jump_id"})
            if (part.IsObject() && part.Has(field))
                ways.insert(part[field].AsText());
        for (const Json& item : part.Items())
            self(self, item);
    };
    // Only the first entry spells out the pair; the type of the others follows from it.
    for (const auto& [path, list] : {std::pair("home/homeTitle", "title_list"),
                                     {"home/homeButton", "button_list"},
                                     {"task/taskNewer", "task_list"},
                                     {"task/taskDaily", "task_list"},
                                     {"task/achievementList", "task_list"}})
        collect(collect, ann->Ask(path)[list]);
    // What clients know, by all names that it has in the hub and for tasks.
    for (const char* place :
         {"collection", "paidui", "playmate", "zudui", "avatar", "nielian", "yuyinpipei", "yuyin",
          "createugc", "ugc", "playscene", "zhuye", "shopcenter", "shangcheng", "huodong activity",
          "freecoins freecredits", "xiaoxi", "dongtai", "fensi"}) {
        // Both spellings of the prefix occur. Of several names in one text a single one is enough:
        // "huodong activity" passes if either of them leads there.
        auto leads = [&](const std::string& name) {
            return ways.contains("enterOther|" + name) || ways.contains("enterother|" + name);
        };
        EXPECT_TRUE(std::ranges::any_of(engine::Split(place, " "), leads)) << place;
    }
}

TEST_F(ServerDoorsTest, GamesBeginWithOneOfEachKind) {
    auto ann = Come("Ann");
    std::set<std::string> kinds, atFirst;
    const Json rooms = ann->Ask("room/roomList", {{"room_tab", "3"}, {"pageSize", "100"}})["data"];
    for (const Json& room : rooms["room_list"].Items())
        kinds.insert(room["room_type"].AsText());
    EXPECT_GT(kinds.size(), 10u);
    // With twelve kinds, for example, the first twelve rooms must all differ; one repeated among
    // them would leave a kind out of atFirst.
    for (std::size_t i = 0; i < kinds.size(); ++i)
        atFirst.insert(rooms["room_list"][i]["room_type"].AsText());
    EXPECT_EQ(atFirst, kinds);
}

TEST_F(ServerDoorsTest, WhoeverLikesAShowCanMakeOneLikeIt) {
    auto ann = Come("Ann");
    const Json shows = ann->Ask("show/showRecommend", {{"page", "1"}, {"pageSize", "10"}});
    // Without this an empty list would pass, as the loop would have nothing to check.
    EXPECT_GT(shows["show_list"]["list"].Size(), 0u);
    for (const Json& show : shows["show_list"]["list"].Items()) {
        const Form about{{"show_id", show["show_id"].AsText()},
                         {"uid", show["master"]["user_id"].AsText()}};
        EXPECT_EQ(CodeOf(ann->Ask("show/showData/", about)), "0") << show["content"].AsText();
    }
}

TEST_F(ServerDoorsTest, OnlyWhoIsNewIsLedThroughTheFirstDay) {
    TemporaryFolder kept;
    auto isLed = [&](const std::string& name, const std::vector<std::string>& options) {
        // Lives only as long as the call, so each login meets a fresh server that knows only what
        // the folder has kept.
        LocalServer server(options);
        auto someone = Create<Guest>(server.Api(), name);
        const Json guide = someone->Ask(
            "user/login", {{"login_type", "6"}, {"token", "guest " + name}})["user_guide"];
        return guide["guide_stage"] != guide["guide_stage_max"];
    };
    // Has to come first: this login is what makes Ann known to the next server, while Ben is still
    // new to the same folder.
    EXPECT_FALSE(isLed("Ann", {"--keep", kept.Path()}));
    EXPECT_FALSE(isLed("Ann", {"--keep", kept.Path(), "--guides", "yes"})) << "she knows her way";
    EXPECT_TRUE(isLed("Ben", {"--keep", kept.Path(), "--guides", "yes"}));
}

// The part of the guide in which the gift is bought begins again after a restart.
TEST_F(ServerDoorsTest, TheGuidesGiftIsFreeAlsoTheSecondTime) {
    LocalServer server({"--guides", "yes"});
    auto led = Create<Guest>(server.Api(), "Cleo");
    led->Ask("user/userGuideComplete", {{"guide_id", "1002"}});
    // The same purchase is made twice and must succeed without a charge both times.
    for (int time = 0; time < 2; ++time) {
        const Json reply = led->Ask("shop/shopGoodsBuy",
                                    {{"goods_list", R"([{"goods_id": "1", "goods_num": 1}])"}});
        EXPECT_EQ(reply["code"].AsText(), "0");
        EXPECT_EQ(reply["cjb"].AsInt(), 0);
    }
}

// Whoever missed the answer reads of the cap in the next one.
TEST_F(ServerDoorsTest, TheGuidesCapIsToldAgainAndGivenOnce) {
    LocalServer server({"--guides", "yes"});
    auto led = Create<Guest>(server.Api(), "Cleo");
    for (int time = 0; time < 2; ++time) {
        const Json reply = led->Ask("user/userGuideComplete", {{"guide_id", "1016"}});
        // Stops the test here if the reward is missing, since the next line reads its first
        // element.
        ASSERT_EQ(reply["reward"]["reward_element"].Size(), 1u) << time;
        EXPECT_EQ(reply["reward"]["reward_element"][0]["element_id"].AsText(), "hat002");
    }
}
