// The lists of the create hub come from the server once, and after that from memory.
#include "ugc/create/UgcCreateProxy.h"
#include "config/account/MainAccountData.h"
#include "net/http/PROTOCOLS.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/World.h"
#include "tests/net/Api.h"
#include "tour/Guest.h"
#include "ugc/create/ElementReplies.h"

namespace {

// Runs UgcCreateProxy against a local server, or against answers written out in the test, to see
// when it asks again. A list that came is kept and handed out at once, while a refusal or an
// answer without its list leaves nothing behind, so the next call asks anew. The main account gets
// the guest's token and the server's address before a test runs. Callbacks add words to a shared
// story, which shows what came and in what order.
class UgcCreateProxyTest : public World {
protected:
    UgcCreateProxyTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        *PROTOCOLS::URL = server.Api();
    }

    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    Ref<UgcCreateProxy> proxy = Create<UgcCreateProxy>();
    std::string story;
};
class UgcCreateNonsenseTest : public Api {};

} // namespace

TEST_F(UgcCreateProxyTest, EachListIsFetchedOnce) {
    auto ask = [this] {
        proxy->GetSceneUgcSystem([this](const Json& reply) {
            story += reply["scene_list"]["list"][0]["goods_name"].AsText() + " ";
        });
        proxy->GetElementUGCSystem([this](const auto& all) { story += all[0]->element_id + " "; },
                                   0, 0, 0, 1, 10);
        proxy->GetElementModelSystem(
            [this](const Json& reply) {
                story += reply["element_list"]["list"][0]["element_name"].AsText() + " ";
            },
            1, 10);
        proxy->GetUgcMimic([this](const auto& all) { story += all[0]->template_id + " "; }, 1, 10);
    };
    ask();
    // Each callback adds one word and a space, so four spaces mean that all four lists have come,
    // in whatever order.
    Await([this] { return std::ranges::count(story, ' ') == 4; });
    story.clear();
    // Nothing is awaited after this round: the callbacks must run within the calls themselves,
    // hence in the order of asking.
    ask();
    EXPECT_EQ(story, "Boardwalk fe_dr024_berries Armchair 1 ") << "at once";
}

TEST_F(UgcCreateProxyTest, ARefusalIsAskedAgain) {
    server.Make("circle/videoMimicTemplate", "refuse=7&times=1");
    ExpectError("code:7");
    auto tell = [this](const auto&) { story += "came "; };
    proxy->GetUgcMimic(tell, 1, 10);
    // The refused call never reaches its callback, so the log is the sign that it is over.
    Await([this] {
        return std::ranges::any_of(log, [](const auto& line) { return line.contains("code:7"); });
    });
    proxy->GetUgcMimic(tell, 1, 10);
    Await([this] { return !story.empty(); });
    EXPECT_EQ(story, "came ");
}

TEST_F(UgcCreateNonsenseTest, AListThatLacksIsAskedForAgain) {
    auto proxy = Create<UgcCreateProxy>();
    ExpectError("scene_list.list");
    // The first answer lacks the list and isn't kept; the second has an empty one, which counts.
    // So the questions total 1, then 2, and stay at 2.
    answers = {R"({"code": "0"})", R"({"code": "0", "scene_list": {"list": []}})"};
    for (std::size_t asked : {1u, 2u, 2u}) {
        bool came = false;
        proxy->GetSceneUgcSystem([&](const Json&) { came = true; });
        Await([&] { return came; });
        EXPECT_EQ(questions.size(), asked);
    }
}
