// Profiles, works, bottles and codes at the local server.
#include "engine/image/QrCode.h"
#include "engine/web/WebRequest.h"
#include "tests/localserver/ServerTest.h"

#include <set>

namespace {
class ServerPeopleTest : public ServerTest {};
} // namespace

TEST_F(ServerPeopleTest, OnlySensibleValuesAreKept) {
    auto ann = Come("Ann"), ben = Come("Ben");
    struct Case {
        std::string field, value, code;
    };
    // A code of 400 means refused and 0 means kept. February has no 30th day, 2991 is yet to come,
    // 200 is beyond any longitude or latitude, and a lone 5 lacks its second number. Empty texts
    // are allowed for the birthday and the place. Ben's nickname is taken by the other guest.
    for (const auto& [field, value, code] : std::vector<Case>{{"birth", "1991-02-30", "400"},
                                                              {"birth", "2991-01-01", "400"},
                                                              {"birth", "", "0"},
                                                              {"birth", "1991-02-28", "0"},
                                                              {"gps", "200|5", "400"},
                                                              {"gps", "5", "400"},
                                                              {"gps", "-9.1|38.7", "0"},
                                                              {"gps", "", "0"},
                                                              {"gender", "7", "400"},
                                                              {"nickname", "Ben", "400"},
                                                              {"interest", "2,7", "0"}}) {
        EXPECT_EQ(CodeOf(ann->Ask("user/userInfoSet", {{field, value}})), code) << field << value;
    }
    // Ben asks, because the checks are about what others get to see: interests appear as tags, and
    // the birthday just as an age.
    Json seen = ben->Ask("user/userInfo", {{"uid", ann->id}})["user_info"];
    EXPECT_EQ(seen["tags"], "2,7");
    // Whoever was born on 1991-02-28 is 35 from 2026-02-28 on. The age follows the calendar, hence
    // a lower bound and no fixed number.
    EXPECT_GE(seen["age"].AsInt(), 35);
    EXPECT_FALSE(seen.Has("jb") || seen.Has("birth"));
    // A made-up token is refused with a code of its own, although the page asked for exists.
    EXPECT_EQ(CodeOf(ben->Ask("user/userInfo", {{"uid", ann->id}, {"token", "made up"}})),
              "999999");
    EXPECT_EQ(seen["room"], "");

    // The same star given twice must count once.
    for (const char* type : {"1", "1"})
        ben->Ask("user/userStar", {{"uid", ann->id}, {"type", type}});
    EXPECT_EQ(ben->Ask("user/userInfo", {{"uid", ann->id}})["user_info"]["zan_num_user"], 1);
    EXPECT_EQ(CodeOf(ann->Ask("user/userStar", {{"uid", ann->id}, {"type", "1"}})), "404");
}

TEST_F(ServerPeopleTest, RankingsHavePostsWhereTheseSayTheyStand) {
    auto ann = Come("Ann");
    std::set<std::string> kinds;
    Json posts = ann->Ask("circle/circleNear", {{"pageSize", "1000"}})["post_list"]["list"];
    for (const Json& post : posts.Items()) {
        const int place = post["rank"].AsInt();
        // A rank of 0 means that the post claims no place.
        if (place == 0)
            continue;
        // The word is used twice: for the address, as in user/videoPkRank/, and for the key of
        // one's own place, as in video_rank.
        const std::string kind = post["rank_type"] == 2 ? "video" : "mould";
        kinds.insert(kind);
        Json ranking =
            ann->Ask("user/" + kind + "PkRank/", {{"album_id", post["album_id"].AsText()}})["rank"];
        // Places count from 1 and the list from 0, so place 1 is element 0.
        EXPECT_EQ(ranking["rank_list"][std::size_t(place - 1)]["master"]["user_id"].AsText(),
                  post["master"]["user_id"].AsText());
        EXPECT_FALSE(ranking.Has(kind + "_rank")) << "she has posted nothing";
    }
    // Both kinds must have turned up; if no post had a rank, the loop would have compared nothing.
    EXPECT_EQ(kinds.size(), 2u);
}

TEST_F(ServerPeopleTest, OwnScenesOpenToOthersAndNobodyElseChangesThem) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // The purchase answers with the id of the new scene, and this form is sent along with the
    // later requests about it.
    Form scene = {{"scene_id", ann->Ask("shop/shopGoodsBuy",
                                        {{"goods_list", R"([{"goods_id": "908"}])"}})["scene_id"]
                                   .AsText()}};
    // Counts what Ben may see of Ann's scenes: 1 while the new one is closed, 2 once it is open,
    // and 1 again after it is deleted.
    auto seenByBen = [&] {
        return ben->Ask("user/userScene", {{"uid", ann->id}})["scene_list"]["total"].AsInt();
    };
    EXPECT_EQ(seenByBen(), 1) << "the home";
    Form open = scene;
    open["public"] = "1";
    open["type_id"] = "2";
    // To Ben somebody else's scene is as good as missing: 404, and it stays closed.
    EXPECT_EQ(CodeOf(ben->Ask("scene/sceneMineOpen", open)), "404");
    EXPECT_EQ(CodeOf(ann->Ask("scene/sceneMineOpen", open)), "0");
    EXPECT_EQ(seenByBen(), 2);
    // What was sent as type_id comes back as scene_type_id.
    Json scenes = ann->Ask("user/userScene", {{"uid", ann->id}})["scene_list"]["list"];
    EXPECT_TRUE(
        std::ranges::any_of(scenes.Items(), [](auto& one) { return one["scene_type_id"] == "2"; }));
    Json entered = ben->Ask("room/roomScene", {{"room_id", scene["scene_id"]}})["scene"];
    Json origin = ben->Ask("room/roomScene", {{"room_id", "hall"}})["scene"];
    // Makes sure that there is something to compare, as two empty scenes would be equal too.
    EXPECT_GT(origin["scene_data"].Write().size(), 100u);
    EXPECT_EQ(entered["scene_data"], origin["scene_data"]);

    EXPECT_EQ(CodeOf(ben->Ask("scene/sceneMineDelete", scene)), "404");
    // The home can't be deleted, not even by its owner.
    EXPECT_EQ(CodeOf(ann->Ask("scene/sceneMineDelete", {{"scene_id", "homescene-" + ann->id}})),
              "404");
    EXPECT_EQ(CodeOf(ann->Ask("scene/sceneMineDelete", scene)), "0");
    EXPECT_EQ(seenByBen(), 1);
    // The room of a scene goes with the scene.
    EXPECT_EQ(CodeOf(ben->Ask("room/roomData/", {{"room_id", scene["scene_id"]}})), "404");
}

TEST_F(ServerPeopleTest, AHomeIsShutAndOpenedAgain) {
    auto ann = Come("Ann"), ben = Come("Ben");
    // The home has two ids: home- names the room that others enter, homescene- the scene that its
    // owner opens and shuts.
    const std::string room = "home-" + ann->id;
    // Shut first: a home is open to begin with, so both rounds change something.
    for (bool isOpen : {false, true}) {
        ann->Ask("scene/sceneMineOpen",
                 {{"scene_id", "homescene-" + ann->id}, {"public", isOpen ? "1" : "0"}});
        EXPECT_EQ(ben->Ask("user/userInfo", {{"uid", ann->id}})["user_info"]["home_room_id"],
                  isOpen ? room : "");
        EXPECT_EQ(CodeOf(ben->Ask("room/roomData/", {{"room_id", room}})), isOpen ? "0" : "404");
        // The owner still finds her home in the list when it is shut; just its status changes, 3
        // for open and 2 for shut.
        Json home = ann->Ask("user/userScene", {{"uid", ann->id}})["scene_list"]["list"][0];
        EXPECT_EQ(home["scene_home"], "1");
        EXPECT_EQ(home["scene_status"], isOpen ? "3" : "2");
    }
}

TEST_F(ServerPeopleTest, WhoHasNoHomeHasAPage) {
    const char* oneOfACrowd = "900001";
    Json reply = Come("Ann")->Ask("user/userInfo", {{"uid", oneOfACrowd}});
    // The page must carry the id that was asked for, and not that of Ann, who asks.
    EXPECT_EQ(reply["user_info"]["user_id"], oneOfACrowd);
}

TEST_F(ServerPeopleTest, ABottleIsFoundByOthersUntilSomebodyAnswers) {
    auto ann = Come("Ann"), ben = Come("Ben"), cat = Come("Cat");
    ann->Ask("bottle/bottleThrow", {{"content", "Is anybody there?"}});
    auto wash = [](const Ref<Guest>& who) { // finds six bottles ashore
        // A multiset, since the checks count how often a content came. Empty bottles count under
        // the empty text.
        std::multiset<std::string> found;
        for (int i = 0; i < 6; ++i)
            found.insert(who->Ask("bottle/bottlePick")["bottle_data"]["content"].AsText());
        return found;
    };
    auto found = wash(ben);
    EXPECT_TRUE(found.contains("Is anybody there?"));
    EXPECT_EQ(found.count(""), 2u) << "to write in";
    // Of six bottles two are empty, which leaves four with a text. Five different contents are
    // then the empty one and four texts, so no text came twice.
    EXPECT_EQ(std::set(found.begin(), found.end()).size(), 5u) << "one came twice";
    // Whoever threw the bottle doesn't find it again.
    EXPECT_FALSE(wash(ann).contains("Is anybody there?"));
    // The answer is an ordinary private message to the one who threw it, and that is enough to
    // take the bottle out of the sea.
    ben->Ask("message/messagePrivateSend",
             {{"uid", ann->id}, {"sub_type", "1"}, {"content", "I am"}});
    // Cat has picked none before, so having had it already can't be why she misses it.
    EXPECT_FALSE(wash(cat).contains("Is anybody there?"));
}

TEST_F(ServerPeopleTest, ACodeLeadsToItsOwner) {
    auto ann = Come("Ann"), ben = Come("Ben");
    auto picture = engine::WebRequest::Get(ann->Ask("user/qcodeMine")["qcode_url"].AsText());
    picture->SendAndWait();
    // If no code is found the text is empty, and the comparison of the nickname below fails
    // instead of the program.
    std::string text = engine::ReadQrCode(*engine::Image::Decode(picture->Body())).value_or("");
    EXPECT_EQ(ben->Ask("user/qcodeDiscern", {{"qcode_str", text}})["user_info"]["nickname"], "Ann");
    // A text that is no code of this server gets a code of its own.
    EXPECT_EQ(CodeOf(ben->Ask("user/qcodeDiscern", {{"qcode_str", "http://somewhere"}})), "999985");
}
