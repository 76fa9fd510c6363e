// Who leads a contest: what is asked for, and what a late, refused or short answer shows.
#include "engine/ui/Label.h"
#include "social/rankings/RankingList.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

namespace {

// Plays the server for a contest's ranking list and reads from the list's nodes what it makes of
// each answer. A test fills answers before it opens the list, by a message to the controller
// registered in the constructor or by RankingList itself, then lets Await run until the nodes have
// changed.
class RankingsTest : public Api {
protected:
    RankingsTest() {
        auto id = EnumUIController::CommonRankListController;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // own goes bare between the braces of rank, as in "mould_rank": 2; left empty it gives {} and
    // so a user without a place. names is split at blanks, so "a b" makes two rows and no name can
    // hold a blank.
    static std::string Ranks(const std::string& names, const std::string& own = "") {
        Json list = Json::Array();
        for (const std::string& name : engine::Split(names, " "))
            list.Append(Json::Object({{"master", Json::Object({{"nickname", name}})}}));
        Json rank = Json::Parse("{" + own + "}").value();
        return Json::Object({{"code", "0"}, {"rank", rank.Set("rank_list", list)}}).Write();
    }
    static void Open(const std::string& contest) {
        SendMessage(GameCustomEvent::RankingListView, contest);
    }
    static Ref<Node> Find(const std::string& name) {
        return Node::FindInWorld("UGUI/UGUIRoot/CommonRankListView/RankingList/" + name);
    }
    static bool Shows(const std::string& name) {
        auto node = Find(name);
        return node && node->IsActive();
    }
    static std::string TextOf(const std::string& name) {
        return Find(name)->Get<engine::Label>()->Text();
    }
    const std::string best = "List/Viewport/Content/Best/", failed = "List/Viewport/Content/Failed";
};

} // namespace

TEST_F(RankingsTest, EachKindOfContestIsAskedForInItsWay) {
    answers = {Ranks("zola")};
    for (const auto& [contest, path, field] :
         {std::tuple{"0+9", "/api/scene/scenePkRank/", "scene_id=9"},
          std::tuple{"1+9", "/api/user/mouldPkRank/", "album_id=9"},
          std::tuple{"7+9", "/api/user/videoPkRank/", "album_id=9"}}) {
        // questions keeps those of earlier rounds, so the wait is for one more, which is then at
        // the back.
        std::size_t before = questions.size();
        Open(contest);
        Await([&] { return questions.size() > before && !IsBusy(); });
        EXPECT_TRUE(questions.back().path.starts_with(path)) << questions.back().path;
        EXPECT_TRUE(questions.back().body.contains(field)) << questions.back().body;
    }
}

TEST_F(RankingsTest, ALateAnswerStaysOutOfTheNextContest) {
    answers = {Ranks("early"), Ranks("zola")};
    // Both contests must have asked before an answer goes out; then "early" belongs to one that is
    // no longer open.
    holds = true;
    Open("1+1");
    Await([&] { return questions.size() == 1; });
    Open("2+2");
    Await([&] { return questions.size() == 2; });
    holds = false;
    Await([&] { return !TextOf(best + "First/Name").empty(); });
    // Leaves "early" the time to write over the name, if it could.
    Run(0.5);
    EXPECT_EQ(TextOf(best + "First/Name"), "zola");
}

TEST_F(RankingsTest, ARefusalCanBeTriedAgain) {
    // The refusal is for opening the list, the second answer for the tap on Failed. Two names
    // leave the third place empty and nobody for Others.
    answers = {R"({"code": "1"})", Ranks("zola mia", R"("mould_rank": 2, "mould_score": 90.5)")};
    ExpectError("code:1");
    Open("1+9");
    Await([&] { return Shows(failed); });
    EXPECT_FALSE(Shows("Me"));
    Tap("UGUI/UGUIRoot/CommonRankListView/RankingList/" + failed);
    Await([&] { return Shows("Me"); });
    EXPECT_FALSE(Shows(failed));
    EXPECT_EQ(TextOf("Me/Place") + " " + TextOf("Me/Score"), "2 90.5");
    EXPECT_FALSE(Shows("Me/Join"));
    EXPECT_EQ(TextOf(best + "Third/Name"), "") << "nobody has this place yet";
    EXPECT_FALSE(Shows("List/Viewport/Content/Others"));
}

TEST_F(RankingsTest, WhoHasNoPlaceMayTakePart) {
    // Three of the five stand in Best, so d and e remain for Others.
    answers = {Ranks("a b c d e")};
    Open("0+9");
    Await([&] { return Shows("Me/Join"); });
    EXPECT_FALSE(Shows("Me/Score"));
    EXPECT_TRUE(Shows("List/Viewport/Content/Others"));
    Tap("UGUI/UGUIRoot/CommonRankListView/RankingList/Me/Head");
    Run(0.1);
    EXPECT_FALSE(Shows("play")) << "there is nothing of theirs to see";
}

TEST_F(RankingsTest, OutOfAContestTheSameListShows) {
    answers = {Ranks("zola")};
    RankingList::EnterVideoRank(1, "9");
    Await([] { return bool(Node::FindInWorld("UGUI/UGUIRoot/RankingList/Me/Join")); });
    EXPECT_TRUE(questions.back().path.starts_with("/api/user/videoPkRank"));
    // 1 enters and 0 leaves. No frame runs between this leaving and the next entering, so the list
    // must outlive it; after the last call nobody wants it.
    RankingList::EnterVideoRank(0, "9");
    RankingList::EnterPKRank(1, "7");
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("UGUI/UGUIRoot/RankingList")) << "it is wanted again at once";
    RankingList::EnterPKRank(0, "7");
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UGUI/UGUIRoot/RankingList"));
}
