// Lists are read to their end, however servers cut and count them.
#include "net/http/Pages.h"
#include "tests/net/Api.h"

class PagesTest : public Api {};

// Makes one reply, in which each word of ids becomes a row of posts.list. What is given as about
// goes in front of the list as it is, so it has to end with a comma.
static std::string Page(const std::string& ids, const std::string& about = "") {
    Json rows = Json::Array();
    for (const std::string& id : engine::Split(ids, " "))
        rows.Append(Json::Object({{"id", id}}));
    return R"({"code": "0", "posts": {)" + about + R"("list": )" + rows.Write() + "}}";
}

TEST_F(PagesTest, AreReadUntilItIsFoundOrTheyEnd) {
    AllowErrors("code:7");
    const std::string no = R"({"code": "7"})", none = R"({"code": "0"})",
                      pages = R"("pageMax": 2, )", rows = R"("total": 3, )";
    struct {
        const char* name;
        std::vector<std::string> pages;
        const char* found; // what is found of "c"
        // "{}" means that all was read in vain, "null" that reading failed. A refusal at the end
        // of a list of pages shows up a request too many: with a total of 3, "a b" and "d" are all
        // rows, and a third request would turn "{}" into "null". A page that comes again unchanged
        // ends the reading, but a single row that comes again, like "pin", doesn't.
        std::size_t asked;
    } cases[] = {{"the first has it", {Page("b c"), no}, R"({"id":"c"})", 1},
                 {"a later one has it", {Page("a"), Page("b"), Page("c")}, R"({"id":"c"})", 3},
                 {"the number of pages is told", {Page("a", pages), Page("b", pages), no}, "{}", 2},
                 {"the number of rows is told", {Page("a b", rows), Page("d", rows), no}, "{}", 2},
                 {"nothing is told", {Page("a"), Page("b"), none, no}, "{}", 3},
                 {"it is one page for any number", {Page("a b")}, "{}", 2},
                 {"one row stands first on each",
                  {Page("pin a"), Page("pin b"), Page("pin c")},
                  R"({"id":"c"})",
                  3},
                 {"there are far too many", {Page("a", R"("pageMax": 9999, )")}, "null", 1},
                 {"the next one is refused", {Page("a"), no}, "null", 2}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.name);
        answers = expected.pages;
        questions.clear();
        std::optional<Json> found;
        Pages::Find(
            {"posts", {{"page", 1}}, "posts.list"},
            [](const Json& row) { return row["id"] == "c"; },
            Callback<Json>([&](const Json& row) { found = row; }));
        Await([&] { return found.has_value(); });
        EXPECT_EQ(found->Write(), expected.found);
        EXPECT_EQ(questions.size(), expected.asked);
        // Pages are counted from 1 without gaps, so the last number asked for equals the number of
        // requests.
        EXPECT_TRUE(questions.back().body.contains("page=" + ToText(expected.asked)));
    }
}

TEST_F(PagesTest, WhatCameBeforeARefusalIsShown) {
    AllowErrors("code:7");
    const std::string no = R"({"code": "7"})";
    // A refusal after the first page leaves the rows read so far, while one on the first page
    // calls the other callback. A reply without posts just ends the list, even as the first, which
    // gives "[]".
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{Page("a"), Page("b"), R"({"code": "0"})"}, R"([{"id":"a"},{"id":"b"}])"},
        {{Page("a"), no}, R"([{"id":"a"}])"},
        {{R"({"code": "0"})"}, "[]"},
        {{no}, "refused"}};
    for (const auto& [pages, expected] : cases) {
        answers = pages;
        questions.clear();
        std::string read;
        Pages::ReadAll({"posts", {{"page", 1}}, "posts.list"},
                       Callback<Json>([&](const Json& rows) { read = rows.Write(); }), Asking::Busy,
                       [&] { read = "refused"; });
        Await([&] { return !read.empty(); });
        EXPECT_EQ(read, expected);
    }
}
