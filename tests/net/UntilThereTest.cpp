// What pages and places need is asked for until it is there.
#include "net/http/UntilThere.h"

#include "tests/net/Api.h"

namespace {

class UntilThereTest : public Api {};

const std::string refused = R"({"code": "3"})", withoutIt = R"({"code": "0"})",
                  buses = R"({"code": "0", "buses": 2})";

} // namespace

TEST_F(UntilThereTest, NoRefusalIsTheLastWord) {
    AllowErrors("");
    answers = {refused, "-", withoutIt, buses};
    auto street = Create<Node>("street");
    UntilThere asked(&*street);
    int came = 0;
    asked.Ask("buses", {{"street", 4}},
              SharedCall::Reading([&](const Json& reply) { return reply.Has("buses") && ++came; }));
    auto answer = [&](std::size_t number) {
        Await([&] { return questions.size() >= number; });
        AwaitAnswers();
        EXPECT_EQ(came, questions.size() == 4); // a busy machine may be at the next one
        Run(4);
    };
    for (std::size_t number : {1u, 2u, 3u, 4u})
        answer(number);
    EXPECT_EQ(questions.size(), 4u) << "it is there";
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")) << "nobody tapped for it";
}

TEST_F(UntilThereTest, OnlyWhatIsStillWantedComes) {
    AllowErrors("");
    std::string came;
    auto note = [&](const char* what) { return [&came, what](const Json&) { came += what; }; };
    auto street = Create<Node>("street");
    UntilThere asked(&*street);
    answers = {buses, buses, refused, buses};
    asked.Ask("buses", {}, note("first "));
    asked.Ask("buses", {}, note("second "));
    AwaitAnswers();
    EXPECT_EQ(came, "second ");
    asked.Ask("buses", {}, note("third "));
    AwaitAnswers();
    asked.End();
    Run(70);
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(came, "second ");
}
