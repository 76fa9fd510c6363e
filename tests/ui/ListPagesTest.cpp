// Lists that come page by page while rows come and go.
#include "ui/lists/ListPages.h"
#include "social/friends/UserInfoData.h"

#include <gtest/gtest.h>

#include <deque>
#include <set>

// q: a page is asked for and comes, d: one of its rows goes, by the user, n: new ones come first.
TEST(ListPagesTest, NobodyIsSkippedWhenTheUserTakesSomeOutOrNewOnesCome) {
    // Each word is a story of its own, with a new server and new pages.
    for (const std::string& events :
         engine::Split("q qq qqqqq qd qqdq qdqdqd qqddddq qn qqnq qqqdnqdnq qqqqqd qqqqqn", " ")) {
        constexpr int length = 20;
        std::deque<int> server;
        // New ones count below 0; they stand on the first page, so the test doesn't look for them.
        int newest = 0;
        for (int id = 1; id <= 90; ++id)
            server.push_back(id);
        ListPages<FollowData> pages;
        auto ask = [&] {
            auto answer = List<Shared<FollowData>>::Empty();
            // The server cuts pages by position, so a row that goes moves all later ones up. With
            // 20 rows shown and one taken out, id 21 slips from position 20 to 19, and the next
            // page, from 20 on, would pass over it.
            const int first = pages.page * length;
            for (int i = first; i < std::min(first + length, int(server.size())); ++i) {
                answer.push_back(Create<FollowData>());
                answer.back()->user_id = ToText(server[std::size_t(i)]);
            }
            pages.Add(answer, int(server.size()), &FollowData::user_id);
        };
        for (char event : events) {
            if (event == 'q')
                ask();
            if (event == 'd') {
                // The row goes from the server and from what is shown, and then Shrink lets the
                // pages know. There is no check for an empty list, so a word needs a q before its
                // first d.
                std::erase(server, engine::ToInt(pages.rows.front()->user_id));
                pages.rows.erase(pages.rows.begin());
                pages.Shrink();
            }
            if (event == 'n')
                for (int i = 0; i < length; ++i)
                    server.push_front(--newest);
        }
        // Asks on until the list says that it is complete. Even 130 rows make only 7 pages of 20,
        // so 10 questions are plenty and merely stop a loop that would never end.
        for (int questions = 0; !pages.isComplete && questions < 10; ++questions)
            ask();
        EXPECT_TRUE(pages.isComplete) << events;
        std::set<int> shown;
        for (const auto& row : pages.rows)
            shown.insert(engine::ToInt(row->user_id));
        for (int id : server)
            EXPECT_TRUE(id < 0 || shown.contains(id)) << id << " after " << events;
    }
}

TEST(ListPagesTest, ATotalThatIsToldAtLastIsNoLoss) {
    ListPages<FollowData> pages;
    int id = 0;
    // The total is unknown for two pages and then told as 60. That mustn't pass for a change in
    // the number of rows: three pages of 20 are all there is.
    for (int total : {pages.Unknown, pages.Unknown, 60}) {
        auto rows = List<Shared<FollowData>>::Empty();
        for (int i = 0; i < 20; ++i) {
            rows.push_back(Create<FollowData>());
            rows.back()->user_id = ToText(++id);
        }
        pages.Add(rows, total, &FollowData::user_id);
    }
    EXPECT_EQ(pages.page, 3);
    EXPECT_TRUE(pages.isComplete);
}

TEST(ListPagesTest, ServersThatTellDifferentTotalsArentAskedForEver) {
    constexpr int length = 5, count = 32;
    ListPages<FollowData> pages;
    for (int questions = 0; !pages.isComplete && questions < 50; ++questions) {
        auto rows = List<Shared<FollowData>>::Empty();
        // The last page holds only ids 30 and 31, and a page beyond it comes back empty.
        for (int id = pages.page * length; id < std::min((pages.page + 1) * length, count); ++id) {
            rows.push_back(Create<FollowData>());
            rows.back()->user_id = ToText(id);
        }
        // Questions 0, 3, 6 and so on are told 38 and the rest 32, so the total seems to shrink
        // and grow though no row comes or goes.
        pages.Add(rows, questions % 3 == 0 ? count + 6 : count, &FollowData::user_id);
    }
    EXPECT_TRUE(pages.isComplete);
    // Exactly 32 rows also means that none was added twice when a page was asked for again.
    EXPECT_EQ(pages.rows.size(), std::size_t(count));
}
