// Lists that come page by page while the server's rows go.
#include "ui/lists/ListPages.h"
#include "social/friends/UserInfoData.h"

#include <gtest/gtest.h>

#include <deque>
#include <set>

// q: a page is asked for, a: its answer comes, d: the server's first row goes, e: its last one goes, n: a new one comes
// first, h: the list hears of one that goes and wants no answer from before.
TEST(ListPagesTest, NobodyIsSkippedWhenOthersComeOrGo) {
    std::string many, bothEnds;
    for (int i = 0; i < 25; ++i) {
        many += "dh";
        bothEnds += i % 3 ? "dhqa" : "ehqeah";
    }
    const std::string gone(25, 'd'), fresh(20, 'n');
    const std::string stories =
        "qaqa qadh qaqadh qaqdha qaqdah qadqah qaqadqah qdha qadhqdha qdaqaqah qaqaqaqadqah qada "
        "qaddda qaqadqaqa qannnqadddqa qaqa" +
        many + " qaqaqa" + many + "qadh " + bothEnds + " qaqaqa" + bothEnds + " qaqaqa" + gone +
        " qa" + fresh + " qaqaqa" + fresh + fresh;
    for (const std::string& events : engine::Split(stories, " ")) {
        constexpr int length = 20;
        std::deque<int> server;
        int newest = 0; // below 0, and not looked for: they stand on the first page
        for (int id = 1; id <= 90; ++id)
            server.push_back(id);
        ListPages<FollowData> pages;
        List<Shared<FollowData>> answer;
        int questions = 0;
        bool isWanted = false;
        auto ask = [&] {
            answer.clear();
            const int first = pages.page * length;
            for (int i = first; i < std::min(first + length, int(server.size())); ++i) {
                answer.push_back(Create<FollowData>());
                answer.back()->user_id = ToText(server[std::size_t(i)]);
            }
            ++questions;
            isWanted = true;
        };
        auto take = [&] {
            if (std::exchange(isWanted, false))
                pages.Add(answer, int(server.size()), &FollowData::user_id);
        };
        for (char event : events) {
            if (event == 'q')
                ask();
            if (event == 'a')
                take();
            if (event == 'd')
                server.pop_front();
            if (event == 'e')
                server.pop_back();
            if (event == 'n')
                server.push_front(--newest);
            if (event == 'h') {
                pages.Shrink();
                isWanted = false;
            }
        }
        for (questions = 0; !pages.isComplete && questions < 10;) {
            ask();
            take();
        }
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
        for (int id = pages.page * length; id < std::min((pages.page + 1) * length, count); ++id) {
            rows.push_back(Create<FollowData>());
            rows.back()->user_id = ToText(id);
        }
        pages.Add(rows, questions % 3 == 0 ? count + 6 : count, &FollowData::user_id);
    }
    EXPECT_TRUE(pages.isComplete);
    EXPECT_EQ(pages.rows.size(), std::size_t(count));
}
