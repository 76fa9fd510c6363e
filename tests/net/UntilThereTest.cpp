// What pages and places need is asked for until it is there.
#include "net/http/UntilThere.h"

#include "components/sport/RankFireListComponent.h"
#include "engine/ui/Label.h"
#include "games/singing/DJFuncController.h"
#include "social/feed/DongTaiNewController.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"

namespace {

// Has UntilThere and some parts of the game put questions to a scripted server, and checks when
// they ask again and when they stop. A test fills answers, which the server gives in turn, the
// last one again and again; "-" is an answer that gets lost. AwaitAnswers() then brings in the
// replies under way, and Run() moves the clock on, as the next attempt comes only after a pause.
class UntilThereTest : public Api {};

const std::string refused = R"({"code": "3"})", withoutIt = R"({"code": "0"})",
                  buses = R"({"code": "0", "buses": 2})";

} // namespace

TEST_F(UntilThereTest, NoRefusalIsTheLastWord) {
    AllowErrors(""); // it comes with the last answer
    answers = {refused, "-", withoutIt, buses};
    auto street = Create<Node>("street");
    UntilThere asked(&*street);
    int came = 0;
    // The reader's result decides whether the asking is over. Without "buses" it is false and came
    // stays 0, so the third answer, though no refusal, leads to a fourth question.
    asked.Ask("buses", {{"street", 4}},
              SharedCall::Reading([&](const Json& reply) { return reply.Has("buses") && ++came; }));
    auto answer = [&](std::size_t number) {
        Await([&] { return questions.size() >= number; });
        AwaitAnswers();
        // On a busy machine the next question may be out already.
        EXPECT_EQ(came, questions.size() == 4);
        // Long enough for the next attempt. After the fourth answer it gives an unwanted fifth
        // question the time to show up.
        Run(4);
    };
    for (std::size_t number : {1u, 2u, 3u, 4u})
        answer(number);
    EXPECT_EQ(questions.size(), 4u) << "it is there";
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")) << "nobody tapped for it";
}

TEST_F(UntilThereTest, WhyItIsRefusedIsReadOnce) {
    AllowErrors(""); // the refusal itself
    answers = {R"({"code": "999985", "message": "Not sold any more"})"};
    auto page = Create<Node>("page");
    int read = 0;
    Watcher::On(WebManager::Says, {page, [&](const float&, const std::string&) { ++read; }});
    UntilThere asked(&*page);
    auto askForSome = [&] {
        asked.Ask("prices", {}, Callback<Json>(&SharedCall::Ignore));
        // Second by second, so that a reply under way is in before the clock moves on.
        for (int seconds = 0; seconds < 130; ++seconds) {
            AwaitAnswers();
            Run(1);
        }
        asked.End();
    };
    askForSome();
    EXPECT_GT(questions.size(), 6u);
    EXPECT_EQ(read, 1);
    // A pause without questions, as End() has stopped them: after it the same words count as new.
    Run(110);
    askForSome();
    EXPECT_EQ(read, 2) << "that was long ago";
}

// The first answer shows, too: news may come faster than answers.
TEST_F(UntilThereTest, OnlyWhatIsStillWantedComes) {
    AllowErrors(""); // the third answer is a refusal
    std::string came;
    auto note = [&](const char* what) { return [&came, what](const Json&) { came += what; }; };
    auto street = Create<Node>("street");
    UntilThere asked(&*street);
    answers = {buses, buses, refused, buses};
    // The second Ask() for the same thing takes the place of the first: both answers go to its
    // callback, hence "second second ".
    asked.Ask("buses", {}, note("first "));
    asked.Ask("buses", {}, note("second "));
    AwaitAnswers();
    EXPECT_EQ(came, "second second ");
    asked.Ask("buses", {}, note("third "));
    AwaitAnswers();
    // The refusal is in by now, so what End() has to prevent is the next attempt: the fourth
    // answer is not fetched in 70 seconds.
    asked.End();
    Run(70);
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(came, "second second ");
}

// Nobody taps for any of these, and they show for as long as their page or room is there.
TEST_F(UntilThereTest, OneRefusalLeavesNothingEmpty) {
    AllowErrors("code:3");
    struct Case {
        const char *what, *answer;
        std::function<void()> begin;
        std::function<bool()> isThere;
    };
    int unread = 0;
    auto feed = Create<DongTaiNewController>();
    Watcher::On(DongTaiNewController::dongtaimessagecount,
                {feed, [&](const int& count) { unread = count; }});
    auto booth = Create<DJFuncController>();
    auto hoop = Create<Node>("hoop"), board = Create<Node>("rank", hoop),
         cells = Create<Node>("paihangbang", board);
    for (int i = 0; i < 30; ++i)
        Create<Node>("cell", cells)->Add<engine::Label>();
    PlaceThing(hoop, "hoop", R"({"componentkey": "RankFireListSave"})");
    // Each begin asks once, and isThere looks for the result. For the stranger, 5 free chances
    // less 2 used ones leave a label that starts with 3.
    const Case cases[] = {
        {"the chances to meet a stranger", R"({"code": "0", "free_max": 5, "free_use": 2})",
         [] { engine::BuildTemplate("UI/Party/PartyView", At("UGUI/UGUIRoot")); },
         [] {
             auto more = At("btn_SoulMatch")->Find("More");
             return more->Get<engine::Label>()->Text().starts_with("3");
         }},
        {"a hoop's best", R"({"code": "0", "rank_list": [{"user_rank": 1}]})",
         [&] { hoop->Get<RankFireListComponent>()->BasketBallRank(); },
         [&] { return cells->Child(0)->Get<engine::Label>()->Text() == "#1"; }},
        {"a booth's sounds", R"({"code": "0", "music_list": [{"music_id": 1}]})",
         [&] { booth->LoadMusicEffectData(); }, [&] { return booth->dJMusicDatas.size() == 1; }},
        {"unread notices", R"({"code": "0", "msg_noread_circle": 4})",
         [&] { feed->GetMessageCount(); }, [&] { return unread == 4; }},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        questions.clear();
        answers = {refused};
        one.begin();
        Await([&] { return !questions.empty(); });
        AwaitAnswers();
        // Were it there already, the check after the second answer would prove nothing.
        EXPECT_FALSE(one.isThere());
        answers = {one.answer};
        Run(2.5);
        AwaitAnswers();
        EXPECT_TRUE(one.isThere());
    }
}
