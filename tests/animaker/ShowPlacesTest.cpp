// The list of places for shows, at servers that number their pages as they like.
#include "animaker/view/ShowPlaces.h"
#include "engine/controls/ListView.h"
#include "tests/net/Api.h"

using ShowPlacesTest = Api;

// The list can't know whether pages count from 0 or 1, so it has to tell by the rows. An empty
// page ends it at once. A page with nothing new doesn't yet, since page 1 may be page 0 again, but
// a second one in a row does: hence three questions for the server with a single page.
TEST_F(ShowPlacesTest, EndWithTheServersRows) {
    auto page = [](const std::string& rows) {
        return R"({"code": "0", "data": {"room_list": [)" + rows + "]}}";
    };
    // The row without a room_id isn't shown, so both pages together give three rows.
    const std::string first = page(R"({"room_id": "a"}, {"room_id": "b"})"),
                      second = page(R"({"room_id": "c"}, {"room_id": ""})"), none = page("");
    auto places = engine::BuildTemplate("UI/AniMaker/SceneList", At("UGUI/UGUIRoot"));
    places->SetActive(true);
    Run(0.1);
    AwaitAnswers(); // it asks by itself as it opens
    struct {
        const char* server;
        std::vector<std::string> answers;
        int rows;
        std::size_t questions;
    } const cases[] = {{"counts from 0", {first, second, none}, 3, 3},
                       {"counts from 1", {first, first, second, none}, 3, 4},
                       {"has one page, whichever is asked for", {first}, 2, 3},
                       {"has none", {none}, 0, 1}};
    for (const auto& c : cases) {
        answers = c.answers;
        // Forgets what was asked while the list opened, so that the count is that of ShowList
        // alone.
        questions.clear();
        places->Get<ShowPlaces>()->ShowList(EAniSceneStyple::Recommend);
        // Eight rounds are more than the four questions expected at most, so a list that goes on
        // asking is found out.
        for (int i = 0; i < 8; ++i) {
            Run(1);
            AwaitAnswers();
        }
        EXPECT_EQ(questions.size(), c.questions) << c.server;
        EXPECT_EQ(places->GetBelow<engine::ListView>()->Count(), c.rows) << c.server;
    }
}
