// The lists behind the inbox's rows, and what one takes from them.
#include "social/notices/MyMessNotices.h"

#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "net/http/WebManager.h"
#include "room/RoomDoors.h"
#include "social/inbox/JsonMessageMineData.h"
#include "social/notices/NoticeList.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;

// Each character of ids becomes one row, with that character as its message_id: "abc" gives the
// rows a, b and c in that order, and an empty string gives no rows.
static List<Shared<NoticeData>> Notices(std::string_view ids) {
    List<Shared<NoticeData>> rows;
    for (char id : ids) {
        auto row = Create<NoticeData>();
        row->message_id = std::string(1, id);
        rows.push_back(row);
    }
    return rows;
}

// Pages shift while one reads. None may be missing or come twice, and who is gone is gone.
TEST(NoticePagesTest, KeepTheServersOrder) {
    // Here known is what was loaded before, first is the newly fetched first page, and total is
    // the server's present count. In "dab" with 6, the old rows after b are c, d, e and f. Without
    // d, which has already come, that makes dabcef, and six of six is complete. In "abc" with 5,
    // keeping d, e and f would make six rows, one too many, so just the first page stays and the
    // list counts as incomplete.
    struct {
        const char *known, *first, *expected;
        int total;
        bool isComplete;
    } cases[] = {
        {"", "", "", 0, true},
        {"abcdef", "abc", "abcdef", 6, true},
        {"abcdef", "xab", "xabcdef", 7, true}, // a new one
        {"abcdef", "acd", "acdef", 5, true},   // one is gone
        {"abcdef", "dab", "dabcef", 6, true},  // one moved up
        {"abcdef", "xyz", "xyz", 40, false},   // too much has happened: the rest comes anew
        {"abcdef", "", "", 0, true},           // cleared
        {"abcdef", "a", "a", 1, true},         // the same, and one has written again
        {"abcdef", "abc", "abc", 5, false},    // one of the others is gone
    };
    for (const auto& one : cases) {
        NoticePages pages;
        // The total of 40 is more than any known list here holds, so a complete list at the end
        // has to follow from the total handed to Renew.
        pages.Add(Notices(one.known), 40);
        pages.Renew(Notices(one.first), one.total);
        std::string ids;
        // Ids are one character long, so joined without a separator they still show order, gaps
        // and duplicates.
        for (const auto& row : pages.rows)
            ids += row->message_id;
        EXPECT_EQ(ids, one.expected) << one.known << " " << one.first;
        EXPECT_EQ(pages.isComplete, one.isComplete) << one.known << " " << one.first;
        EXPECT_EQ(pages.page, 1); // the next request is for the second page
    }
}

namespace {

// Starts each test with the list of notices open and two rewards not yet taken: 300 jb on row a
// and 20 zs on row b.
class RewardsOfNoticesTest : public Api {
protected:
    // The proxy, the controller and the kind to be shown have to be in place before the broadcast
    // that opens the view. So does the answer, because opening already asks the server for the
    // list.
    RewardsOfNoticesTest() {
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::MyMessGongNengProxy,
                                                "MyMessGongNengProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessGongNengController,
                                                     "MyMessGongNengController");
        news = MyMessGongNengController::GetInstance();
        Emvc::Inst()
            ->ModelMgr()
            ->GetModel(EnumGameModel::MyMessGongNengDataModel)
            .As<MyMessGongNengDataModel>()
            ->SetGuanFangType(Kind);
        answers = {List("0")};
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessGongNeng_VIEW);
        // The rows arrive in the controller's data first; the short run after that gives the view
        // time to show them.
        Await([&] { return news->PagesOf(Kind).rows.size() == 2; });
        Run(0.1);
    }
    static std::string List(const std::string& received) { return List(received, received); }
    // The received values go into the JSON as they are, so "1" marks a reward as taken and "0" as
    // still to be had. The overload with one argument gives both rows the same state.
    static std::string List(const std::string& first, const std::string& second) {
        return R"({"code": "0", "message_list": {"total": 2, "list": [
                   {"message_id": "a", "type": 1, "reward": {"jb": 300}, "received": )" +
               first + R"(},
                   {"message_id": "b", "type": 2, "reward": {"zs": 20}, "received": )" +
               second + "}]}}";
    }
    // The n-th question gets the n-th answer, and the last answer serves for all later ones.
    // Filling or cutting the list to the number of questions asked so far therefore makes next
    // begin with the coming question. After three questions and a single answer, that answer is
    // repeated twice before next is added. There must be at least one answer already, since back()
    // is read.
    void AnswerWith(const std::vector<std::string>& next) {
        answers.resize(questions.size(), answers.back());
        answers.insert(answers.end(), next.begin(), next.end());
    }
    // Counts in the controller's data, not on the screen, so it changes as soon as a list or a
    // claim has been worked in.
    int Waiting() const {
        return int(std::ranges::count_if(news->PagesOf(Kind).rows,
                                         [](const auto& row) { return row->CanTake(); }));
    }
    // Counts the claims sent since the fixture began, so a test can also show that a further tap
    // sent none.
    std::size_t Claims() const {
        return std::size_t(std::ranges::count_if(questions, [](const auto& question) {
            return question.path.contains("messageRewardReceive");
        }));
    }

    static constexpr int Kind = int(MessageMineType::GongNeng);
    Ref<MyMessGongNengController> news;
};

} // namespace

TEST_F(RewardsOfNoticesTest, AreTakenOnceAndAsTheServerSays) {
    ASSERT_EQ(Waiting(), 2);
    // The first answer is for the claim, the second for the list that is fetched after it, where
    // only row a is taken.
    AnswerWith({R"({"code": "0", "ajb": 300})", List("1", "0")});
    // While answers are held back, the test can look at the moment between the tap and the
    // server's word.
    holds = true;
    auto row = &Node::FindBehaviours<NoticeRow>()[0]->ThisNode();
    Tap(row);
    EXPECT_FALSE(CanTap(row)) << "below the busy sign";
    Run(0.2);
    EXPECT_EQ(Waiting(), 2) << "shown as taken before the answer";
    holds = false;
    Await([&] { return Waiting() == 1; });
    EXPECT_EQ(Claims(), 1u);
    // The claim's answer adds 300 to the 50 that were in the account before.
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 350);

    // The list fetched after the claim has to be in before the next line picks its first row,
    // which by then is marked as received.
    AwaitAnswers();
    news->Open(news->PagesOf(Kind).rows[0]); // its reward was taken already
    Run(0.2);
    EXPECT_EQ(Claims(), 1u);

    AnswerWith({R"({"code": "0", "azs": 20})", List("1")});
    Tap("Take");
    Await([&] { return Waiting() == 0; });
    Run(0.2);
    EXPECT_FALSE(Node::FindInWorld("Take")) << "there is nothing left to take";
}

// The list comes anew whenever it opens, and when something is new.
TEST_F(RewardsOfNoticesTest, AreTakenThoughTheListCameAnewMeanwhile) {
    // In the order of the questions: the renewed list, the claim, and the list after the claim.
    AnswerWith({List("0"), R"({"code": "0", "ajb": 300})", List("1", "0")});
    const auto tapped = news->PagesOf(Kind).rows[0];
    Node::FindBehaviour<NoticeList>()->Renew();
    // The renewed list has the same content as the old one, so only the identity of the row tells
    // that it has been replaced. From here on, tapped is an object that the list no longer holds,
    // and claiming through it must still change what the list shows.
    Await([&] { return news->PagesOf(Kind).rows[0] != tapped; });
    news->Open(tapped);
    Await([&] { return Waiting() == 1; });
}

TEST_F(RewardsOfNoticesTest, AreTakenThoughAListFromBeforeComesLate) {
    AnswerWith({List("0"), R"({"code": "0", "ajb": 300})", List("1", "0")});
    const std::size_t before = questions.size();
    // Only the list asked for next is slow. The delay may be lifted only once that question has
    // arrived; otherwise its answer would be quick as well and nothing would be overtaken.
    delay = std::chrono::milliseconds(300);
    Node::FindBehaviour<NoticeList>()->Renew();
    Await([&] { return questions.size() > before; });
    delay = {};
    news->Open(news->PagesOf(Kind).rows[0]);
    Await([&] { return Waiting() == 1; });
    // By now the claim and the newer list are in. This waits for the slow one, which still says
    // that neither reward was taken and must not bring row a back.
    AwaitAnswers();
    EXPECT_EQ(Waiting(), 1);
}

TEST_F(RewardsOfNoticesTest, ALostAnswerLosesNothing) {
    AllowErrors("Transferred a partial file");
    AllowErrors("code:7");
    // The claim's answer breaks off, the next one is a refusal, and then comes a list with both
    // rewards taken. None of them has ajb or azs, so the 350 and 30 can only come from user_info.
    // The replacement begins and ends inside quotation marks because those around message_list
    // stay in the text: the first one now opens user_info and the last one closes message_list.
    AnswerWith({"-", R"({"code": "7"})",
                engine::Replace(List("1"), "message_list",
                                R"(user_info": {"jb": 350, "zs": 30}, "message_list)")});
    Tap("Take");
    Await([&] { return Waiting() == 0; });
    const auto& user = *MainAccountData::Instance()->userBase;
    Await([&] { return user.jb == 350 && user.zs == 30; });
}

TEST_F(RewardsOfNoticesTest, ARefusalIsSaidAndTheListComesAnew) {
    ExpectError("code:7");
    int said = 0;
    Watcher::On(WebManager::Says, [&](float, const std::string&) { ++said; });
    // The refusal itself changes no reward. Waiting() falls to zero only because the list is
    // fetched again and shows both as taken, while the user is told once and not for every step.
    AnswerWith({R"({"code": "7"})", List("1")});
    Tap("Take");
    Await([&] { return Waiting() == 0; });
    EXPECT_EQ(said, 1);
}

TEST_F(RewardsOfNoticesTest, TheirWordsAreWholeHoweverLong) {
    std::string words;
    // Nine times 45 characters make 405, more than a row of fixed height could be expected to
    // hold. The last sentence leaves a space at the end, which is why the comparison below trims
    // the words.
    for (int i = 0; i < 9; ++i)
        words += "Tomorrow at six all doors close for an hour. ";
    // The first has a title, the second none.
    answers = {engine::Replace(engine::Replace(List("0"), "\"type\": 2", "\"type\": 3"),
                               "\"message_id\"", "\"content\": \"" + words + "\", \"message_id\"")};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessGongNeng_VIEW);
    AwaitAnswers();
    Run(0.1);
    int whole = 0;
    // Two rows with two labels each are looked at, and exactly two labels must hold the whole text
    // uncut: one in each row, be it under Name or under More.
    for (const auto& row : Node::FindBehaviours<NoticeRow>())
        for (const char* part : {"Name", "More"}) {
            auto label = row->ThisNode().FindDeep(part)->Get<engine::Label>();
            whole += label->Text().contains(engine::Trim(words)) && !label->Layout().IsCut();
        }
    EXPECT_EQ(whole, 2);
}

TEST_F(RewardsOfNoticesTest, TheServerHearsThatTheyWereReadWhoeverClosesThem) {
    auto views = Emvc::Inst()->ViewMgr();
    // Closing through the view manager goes past the controller, so the report must not depend on
    // the list's own way of closing.
    views->CloseView(views->GetView(EnumUIView::MyMessGongNengView)); // as a tap on a banner does
    AwaitAnswers();
    // The report is known by its page size of zero, and it has to be the last thing asked.
    EXPECT_TRUE(questions.back().body.contains("pageSize=0"));
}

TEST_F(RewardsOfNoticesTest, APostThatIsGoneIsNoDeadEnd) {
    ExpectError("No such post");
    AnswerWith({R"({"code": "404", "message": "No such post"})"});
    news->OpenPost("17");
    Await([] { return bool(Node::FindBehaviour<UniversalHnit>()); });
    EXPECT_EQ(TextAt("UniversalHnit"), "This post is gone") << "in the user's language";
    EXPECT_TRUE(Node::FindInWorld("UIMyMessGongNeng")) << "the list is gone, too";
}

TEST_F(RewardsOfNoticesTest, APostThatComesLateDoesntFollowIntoARoom) {
    AnswerWith({R"({"code": "0"})"}); // the post is gone, which nobody wants to read in a room
    holds = true;
    // The question has to be on its way before the user sets out, and its answer must come
    // afterwards; only then is the answer late.
    news->OpenPost("17");
    Run(0.1);
    RoomDoors::SetOut(); // a friend has called the user into a room
    holds = false;
    AwaitAnswers();
    // A dialog would need a moment to appear, so checking at once would prove nothing.
    Run(0.1);
    EXPECT_FALSE(Node::FindBehaviour<UniversalHnit>());
}

namespace {

// Unlike the fixture above, this one opens nothing by itself: a test first sets its answers and
// then calls Open().
class VisitorsNoticesTest : public Api {
protected:
    VisitorsNoticesTest() {
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::MyMessLaiFangProxy,
                                                "MyMessLaiFangProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessLaiFangController,
                                                     "MyMessLaiFangController");
    }
    static void Open() {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessLaiFang_VIEW);
    }
    static std::string Visitor(const std::string& id, const std::string& name) {
        return R"({"master": {"user_id": ")" + id + R"(", "nickname": ")" + name + R"("}})";
    }
    // All rows there are: otherwise the list would ask for more in the middle of what a test does.
    static std::string Page(const std::string& rows) {
        // Splitting gives one piece more than there are separators, so the total is the number of
        // times "master" occurs in the rows.
        const auto total = engine::Split(rows, "\"master\"").size() - 1;
        return R"({"code": "0", "visitor_list": {"total": )" + ToText(int(total)) +
               R"(, "list": [)" + rows + "]}}";
    }
    // Counts down from newest to 1, so Many(42) is Many(40) with V42 and V41 put before it.
    static std::string Many(int newest) {
        std::string rows;
        for (int i = newest; i > 0; --i)
            rows += Visitor(ToText(i), "V" + ToText(i)) + (i > 1 ? ", " : "");
        return Page(rows);
    }
    // Reads the rows on the screen, with a space after every name, so a single row gives "Mia "
    // and no rows give an empty string.
    static std::string Names() {
        std::string names;
        for (const auto& row : Node::FindBehaviours<NoticeRow>())
            names += row->ThisNode().FindDeep("Name")->Get<engine::Label>()->Text() + " ";
        return names;
    }
};

} // namespace

TEST_F(VisitorsNoticesTest, RowsOfNobodyAreLeftOut) {
    // Beside Mia there is an entry without a master, one whose master is null, and a bare number
    // in place of an object. None of these may become a row or stop the list from loading.
    answers = {Page(Visitor("8", "Mia") + R"(, {"create_time": 5}, {"master": null}, 7)")};
    Open();
    Await([] { return Names() == "Mia "; });
}

TEST_F(VisitorsNoticesTest, WhoeverOpensTheListAgainSeesWhatIsNew) {
    const std::string mia = Visitor("8", "Mia"), theo = Visitor("9", "Theo");
    answers = {Page(mia + ", " + theo), Page(theo + ", " + mia),
               Page(Visitor("7", "Ada") + ", " + theo + ", " + mia)};
    Open();
    Await([] { return Names() == "Mia Theo "; });
    Open(); // asked for again while it is open
    Await([] { return Names() == "Theo Mia "; });
    // Opening again asks exactly once more, and the view is not built a second time with questions
    // of its own.
    EXPECT_EQ(questions.size(), 2u);
    // Ada visits the user's page.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Home_XiaoXi_TiShi);
    Await([] { return Names() == "Ada Theo Mia "; });
}

TEST_F(VisitorsNoticesTest, WhatIsNewIsAskedForAgainAfterARefusal) {
    const std::string mia = Visitor("8", "Mia");
    ExpectError("code:7");
    answers = {Page(mia), R"({"code": "7"})", Page(Visitor("9", "Theo") + ", " + mia)};
    Open();
    Await([] { return Names() == "Mia "; });
    // One broadcast has to be enough: the refused question is followed by another without any
    // further sign from outside.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Home_XiaoXi_TiShi);
    Await([] { return Names() == "Theo Mia "; });
}

TEST_F(VisitorsNoticesTest, WhatIsNewMovesNothingThatIsBeingRead) {
    answers = {Many(40), Many(42), Many(43)};
    Open();
    Await([] { return Names().starts_with("V40 V39 "); });
    auto list = Node::FindBehaviour<engine::ListView>();
    // Gives the name of the first row in sight together with its top edge within the list, rounded
    // to whole units. If two results are equal, the same row stands at the same height.
    auto topmost = [&] {
        for (const auto& row : list->Rows())
            if (list->IsInSight(row->Index()))
                return row->ThisNode().FindDeep("Name")->Get<engine::Label>()->Text() + " " +
                       ToText(int(row->ThisNode().Rectangle().AreaIn(list->ThisNode()).Top()));
        return std::string();
    };
    // Row 0 is V40, so row 8 is V32. After the renewal two more rows lie above it and V32 has
    // index 10, yet it must not move on the screen.
    list->MoveTo(8);
    Run(0.1);
    const std::string read = topmost();
    EXPECT_TRUE(read.starts_with("V32 ")) << read;
    auto renew = [&] {
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Home_XiaoXi_TiShi);
        AwaitAnswers();
        Run(0.1);
    };
    renew();
    EXPECT_EQ(topmost(), read);
    // Going to the top shows that the two new rows had arrived all the same.
    list->MoveTo(0);
    Run(0.1);
    EXPECT_TRUE(topmost().starts_with("V42 "));
    renew();
    EXPECT_TRUE(topmost().starts_with("V43 ")) << "whoever is at the top sees what is new";
}

TEST_F(VisitorsNoticesTest, WhoeverPullsPastTheLastOneReadsThatThereAreNoMore) {
    answers = {Many(40)};
    Open();
    Await([] { return Names().starts_with("V40 "); });
    auto list = Node::FindBehaviour<engine::ListView>();
    auto noMore = list->ThisNode().Parent()->Find("noMore");
    auto pull = [&] {
        // The drag goes 400 upwards, as a finger does to see what lies further down.
        ASSERT_TRUE(engine::Touch::Drag(&list->ThisNode(), Vector2{0, 400}));
        Run(0.1);
    };
    pull();
    EXPECT_FALSE(noMore->IsSwitchedOn());
    // Index 39 is the last of the 40 rows, so this pull, unlike the first, finds nothing more to
    // bring into sight.
    list->MoveTo(39);
    Run(0.1);
    pull();
    EXPECT_TRUE(noMore->IsSwitchedOn());
    Run(1);
    EXPECT_FALSE(noMore->IsSwitchedOn());
}

TEST_F(VisitorsNoticesTest, WhoWritesWhileOneLooksAtTheStrangersIsAmongThem) {
    Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::MyMessMoShengRenProxy,
                                            "MyMessMoShengRenProxy");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessMoShengRenController,
                                                 "MyMessMoShengRenController");
    const std::string mia = Visitor("8", "Mia"), theo = Visitor("9", "Theo");
    // Strangers come in the same form as visitors under another key, so only the key is exchanged.
    // The last of the three answers is an empty list.
    for (const std::string& rows : {mia, theo + ", " + mia, std::string()})
        answers.push_back(engine::Replace(Page(rows), "visitor_list", "stranger_list"));
    // Drops the answer that was there from the start, so that Mia's page answers the first
    // question.
    answers.erase(answers.begin());
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessMoShengRen_VIEW);
    Await([] { return Names() == "Mia "; });
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Home_XiaoXi_TiShi); // somebody has written
    Await([] { return Names() == "Theo Mia "; });
    EXPECT_TRUE(Node::FindInWorld("Clear"));
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Home_XiaoXi_TiShi);
    Await([] { return Names().empty(); });
    EXPECT_FALSE(Node::FindInWorld("Clear")) << "there is nothing to clear";
}
