// The answer is lost: whether it stands there says the list.
#include "server/calls/Words.h"
#include "tests/net/Api.h"

class SaidOnceTest : public Api {};

TEST_F(SaidOnceTest, AnOldGreetingIsntTheNewOne) {
    AllowErrors(PROTOCOLS::sceneComment);
    // The clock stands still at this second, so 1800000001 is one second after the greeting was
    // sent and 1799900000 about 28 hours before it.
    MainAccountData::Instance()->servertime = 1'800'000'000;
    struct {
        const char *name, *written;
        bool isSaid;
    } cases[] = {{"just now", "1800000001", true},
                 {"yesterday", "1799900000", false},
                 {"in words", "\"Today, 8:00\"", true}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        questions.clear();
        // The first answer is no JSON and counts as lost, so Say has to ask for the list. The time
        // goes in unquoted; the case in words brings its own quotes, and a time that can't be
        // compared counts as said.
        answers = {
            "-",
            Format(
                R"({{"code": "0", "list": [{{"content": "Hi", "master": {{"user_id": "7"}}, "create_time": {0}}}]}})",
                expected.written)};
        std::optional<bool> isSaid;
        Words::Say(PROTOCOLS::sceneComment, {{"content", "Hi"}},
                   {"Hi", {PROTOCOLS::sceneCommentList, {}, "list"}},
                   Callback<Json>([&](const Json&) { isSaid = true; }),
                   Callback<Json>([&](const Json&) { isSaid = false; }));
        Await([&] { return isSaid.has_value(); });
        EXPECT_EQ(isSaid, expected.isSaid);
    }
}
