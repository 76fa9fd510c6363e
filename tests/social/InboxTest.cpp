// The inbox: the order of its rows, what is unread, and that none is lost or doubled on the way from the server.
#include "tests/social/InboxTest.h"

#include "engine/web/WebRequest.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "hub/team/PlayMateType.h"
#include "proto/records/MasterData.h"
#include "social/inbox/MyMessageOperateController.h"
#include "social/inbox/UIMyMItem.h"
#include "social/messages/ChatController.h"
#include "ui/mvc/EnumgGameProxy.h"

TEST_F(InboxTest, AMessageLiftsItsRowBelowThePinnedOnes) {
    Load({Row("Ada*"), Row("Ben*"), Row("Cleo"), Row("Dan"), Row("Eve")});
    struct {
        const char *from, *then;
    } cases[] = {{"Dan", "Ada* Ben* Dan Cleo Eve"},
                 {"Eve", "Ada* Ben* Eve Dan Cleo"},
                 {"Ada", "Ben* Ada* Eve Dan Cleo"}};
    // Each case starts from the order that the one before left. Dan and Eve rise to just below the
    // pinned rows; Ada, who is pinned herself, moves behind Ben but stays above everybody else.
    for (const auto& c : cases) {
        inbox->NewsFeed(int(HaoYou), From(c.from, "hello"));
        EXPECT_EQ(Order(), c.then) << c.from;
    }
}

TEST_F(InboxTest, EveryMessageCountsOnceWhateverItsSecond) {
    Load({Row("Ada", 1), Row("Ben")});
    // Ada's row begins with one unread message, so the sum is set to match. Ada then has 1 + 2 and
    // Ben 1, which makes 4, although each message comes twice.
    model->SetNoread(1, 0);
    for (const auto& message : {From("Ada", "one"), From("Ada", "two"), From("Ben", "one")}) {
        inbox->NewsFeed(int(HaoYou), message);
        inbox->NewsFeed(int(HaoYou), message); // a broken link brought it again
    }
    EXPECT_EQ(Find("Ada")->noread, 3);
    EXPECT_EQ(Find("Ben")->noread, 1);
    EXPECT_EQ(model->Noread(Messages), 4);

    auto own = From("Ben", "mine");
    // A message with isfrom 0 is the user's own, sent for instance from another device, and leaves
    // the sum as it is.
    own->isfrom = 0;
    inbox->NewsFeed(int(HaoYou), own);
    EXPECT_EQ(model->Noread(Messages), 4);
    // Deleting a row takes what was unread in it off the sum: 4 less Ada's 3 leaves 1.
    inbox->NewsFeed(Find("Ada"), MyMessageController::Deleted);
    EXPECT_EQ(model->Noread(Messages), 1);
}

TEST_F(InboxTest, WhatIsReadInTheOpenChatStandsInItsRow) {
    Load({Row("Ada"), Row("Ben")});
    inbox->NewsInChat(From("Ben", "hello"));
    EXPECT_EQ(Order(), "Ben Ada");
    EXPECT_EQ(Find("Ben")->content, "hello");
    // The sum of both numbers is 0 only if neither the row nor the whole list counts a message
    // that the user is looking at.
    EXPECT_EQ(Find("Ben")->noread + model->Noread(Messages), 0);
}

TEST_F(InboxTest, NoticesHaveOneRowAKind) {
    JsonMessageMineData page;
    for (int kind : {int(FenSi), int(LaiFang)}) {
        page.list.push_back(Create<JsonMessageMineList>());
        page.list.back()->type = kind;
        page.list.back()->user_id = ToText(kind);
    }
    model->SetData(Notifications, page);
    auto visit = From("Ada", "looked in");
    // The row of this kind exists already, so the visit must be counted there and lift it to the
    // top, whoever the visitor is, rather than add a third row.
    inbox->NewsFeed(int(LaiFang), visit);
    ASSERT_EQ(model->Rows(Notifications).size(), 2u);
    EXPECT_EQ(model->Rows(Notifications)[0]->type, int(LaiFang));
    EXPECT_EQ(model->Rows(Notifications)[0]->noread, 1);
}

// The list has 15 rows, of which twelve came. Two of them go, so those that follow move up to the first page.
TEST_F(InboxTest, RowsThatMoveBetweenPagesAreNeitherLostNorDoubled) {
    Load(Numbers(1, 12), 15);
    EXPECT_FALSE(model->IsComplete(Messages));
    for (const char* gone : {"u3", "u4"})
        inbox->NewsFeed(Find(gone), MyMessageController::Deleted);
    auto first = Numbers(5, 13); // u15 was on the second page, and has written since
    first.insert(first.begin(), {Row("u15", 1, 200), Row("u1"), Row("u2")});
    // Two rows fewer leave 13. The first page now brings the twelve rows u15, u1, u2 and u5 to
    // u13, and the second the last one, u14. Going straight on to page 2 would miss u13, which has
    // moved up.
    answers = {R"({"code": "7"})", Answer(1, 13, first), Answer(2, 13, {Row("u14")})};
    questions.clear();
    ExpectError("Http request complete error");
    EXPECT_FALSE(AskForMore());
    EXPECT_FALSE(model->IsComplete(Messages)) << "a refused page ends nothing";
    // ASSERT_TRUE ends the test if a page is refused, so the loop can't go round for ever.
    while (!model->IsComplete(Messages))
        ASSERT_TRUE(AskForMore());
    EXPECT_EQ(Order(), "u15 u1 u2 u5 u6 u7 u8 u9 u10 u11 u12 u13 u14");
    ASSERT_EQ(questions.size(), 3u);
    // Page 1 is asked for twice, as its refusal doesn't count, and then page 2.
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(questions[std::size_t(i)].body.contains(i < 2 ? "page=1" : "page=2"))
            << questions[std::size_t(i)].body;
}

TEST_F(InboxTest, AServerThatRepeatsAPageIsAskedForEachOnce) {
    const auto rows = Numbers(1, MyMessageDataModel::PageSize);
    Load(rows, 3 * int(rows.size()));
    // The total promises three full pages, but the repeated ones add no row. Waiting for the
    // number of rows to reach the total would never end, so the pages asked for must count; the
    // limit of 10 stops the test if they don't.
    while (!model->IsComplete(Messages) && questions.size() < 10)
        EXPECT_TRUE(AskForMore());
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(model->Rows(Messages).size(), rows.size());
}

TEST_F(InboxTest, ALateAnswerUndoesNothing) {
    Load({Row("Ada", 2), Row("Ben", 1), Row("Cleo")});
    // The first answer is from before Ada was read and Ben deleted, the second from after. Cleo's
    // 5 appears only in the second, so it tells that both have been dealt with.
    answers = {Answer(1, 3, {Row("Ada", 2), Row("Ben", 1), Row("Cleo")}),
               Answer(1, 2, {Row("Ada"), Row("Cleo", 5)})};
    questions.clear();
    holds = true;
    inbox->AskForMore(Messages, {});
    Await([&] { return !questions.empty(); });
    model->Read(Find("Ada"));
    inbox->NewsFeed(Find("Ben"), MyMessageController::Deleted);
    // Added after the two changes, so that it judges only what the answers do. It looks at every
    // change, since a wrong state might last no longer than until the next answer.
    model->changed.Add({inbox.Get(), [&] { EXPECT_FALSE(Find("Ben") || Find("Ada")->noread); }});
    holds = false;
    Await([&] { return Find("Cleo")->noread == 5; });
}

TEST_F(InboxTest, AnAnswerFromBetweenTwoMessagesLeavesTheSecond) {
    Load({Row("Ada")});
    const std::string first = Answer(1, 1, {Row("Ada", 1, 200)});
    // The first two answers know only the message of second 200. If they were taken as they are,
    // the 2 unread would fall back to 1 until the third answer came.
    answers = {first, first, Answer(1, 1, {Row("Ada", 2, 300)})};
    questions.clear();
    holds = true;
    auto write = [&](const char* words, int time) {
        inbox->NewsFeed(int(HaoYou), From("Ada", words, time));
        inbox->Refresh();
    };
    write("one", 200);
    // Both questions must be on their way before the second message is written; otherwise their
    // answers wouldn't be older than it.
    Await([&] { return questions.size() == 2; });
    write("two", 300);
    model->changed.Add({inbox.Get(), [&] { EXPECT_EQ(Find("Ada")->noread, 2); }});
    holds = false;
    Await([&] { return questions.size() == 4; });
    // The answers still to come must be applied before the test ends, so that the listener above
    // checks them too.
    AwaitAnswers();
}

// A row that the server no longer has goes; one with a message that nobody told of moves up.
TEST_F(InboxTest, RowsFollowTheServer) {
    Load({Row("Ada"), Row("Ben"), Row("Cleo")});
    // Ada and Ben are missing from this answer and must go, while Dan is new. Cleo's messages came
    // without any event, and her row takes its place from the server.
    Load({Row("Dan", 0, 300), Row("Cleo", 6, 250)});
    EXPECT_EQ(Order(), "Dan Cleo");
}

TEST_F(InboxTest, WhatIsPinnedOnAnotherPhoneComesToTheTop) {
    Load({Row("Ada"), Row("Ben")});
    Load({Row("Ben*"), Row("Ada")});
    EXPECT_EQ(Order(), "Ben* Ada");
    // Unpinning has to follow the server as well: Ben loses his mark and falls back below Ada.
    Load({Row("Ada"), Row("Ben")});
    EXPECT_EQ(Order(), "Ada Ben");
}

TEST_F(InboxTest, TheMenuChangesNothingBeforeTheServerHasAgreed) {
    Load({Row("Ada"), Row("Ben")});
    auto menu = MyMessageOperateController::GetInstance();
    // Presses one of the menu's buttons, given as a pointer to its method, with one answer ready.
    // The order is checked before time passes, when the server can't have agreed yet.
    auto use = [&](void (MyMessageOperateController::*button)(), const std::string& answer) {
        answers = {answer};
        questions.clear();
        menu->mRow = Find("Ben");
        (*menu.*button)();
        EXPECT_EQ(Order(), "Ada Ben");
        // That nothing is busy is not enough, as it is also true before the question has left; so
        // the question must have arrived first.
        Await([&] { return !questions.empty() && !IsBusy(); });
        Run(0.1);
    };
    ExpectError("Http request complete error");
    ExpectError("Http request complete error");
    use(&MyMessageOperateController::ZhiDingCallInvoke, R"({"code": "7"})");
    use(&MyMessageOperateController::ShanChuCallInvoke, R"({"code": "7"})");
    EXPECT_EQ(Order(), "Ada Ben");
    use(&MyMessageOperateController::ZhiDingCallInvoke, R"({"code": "0"})");
    EXPECT_EQ(Order(), "Ben* Ada");
}

// Another phone of the user may have pinned the row, and the list comes while its menu is open.
TEST_F(InboxTest, TheMenuSaysWhatATapDoesNow) {
    Load({Row("Ada"), Row("Ben")});
    MyMessageOperateController::GetInstance()->Open(Find("Ben"));
    Run(0.1);
    auto menu = Node::FindBehaviour<UIMyMessageOperate>();
    auto text = [&] { return menu->ThisNode().FindDeep("Pin")->GetBelow<engine::Label>()->Text(); };
    EXPECT_EQ(text(), "Keep on top");
    // The menu is still open, so its words have to follow the row as the new list changes it.
    Load({Row("Ben*"), Row("Ada")});
    EXPECT_EQ(text(), "Unpin");
    menu->Btn_ZhiDingFun();
    // The tap must act on the row as it is now and unpin it. Ben stays on top, but without his
    // mark.
    Await([&] { return Order() == "Ben Ada"; });
}

// The message of whoever writes first says that they are a friend, whoever they are.
TEST_F(InboxTest, WhoseRowAFirstMessageMakesOnlyTheServerKnows) {
    Load({Row("Ada*"), Row("Ben")});
    auto write = [&](const char* from, const std::vector<Json>& rows) {
        answers = {Answer(1, int(rows.size()), rows)};
        questions.clear();
        inbox->NewsFeed(int(HaoYou), From(from, "hello"));
        // No row may appear from the message alone, because it can't tell whether its sender gets
        // a row of their own or belongs to the strangers, who share one.
        EXPECT_FALSE(Find(from));
        Await([&] { return !questions.empty() && !engine::WebRequest::IsAnyUnderWay(); });
    };
    write("Cleo", {Row("Ada*"), Row("Cleo", 1, 200), Row("Ben")});
    EXPECT_EQ(Order(), "Ada* Cleo Ben");
    Json strangers = Row("2", 1, 300).Set("type", int(MoShengRen));
    // Dan gets no row: his message shows in the row "2" of the strangers, which stands above Cleo
    // with its time of 300 against 200.
    write("Dan", {Row("Ada*"), strangers, Row("Cleo", 1, 200), Row("Ben")});
    EXPECT_EQ(Order(), "Ada* 2 Cleo Ben");
}

TEST_F(InboxTest, WhoWritesWhileTheFirstPageIsOnItsWayGetsARow) {
    const Json strangers = Row("2", 1, 300).Set("type", int(MoShengRen));
    // The first answer was written before Ben's message and doesn't know him. His row can come
    // only from a second question, which must follow though one was already on its way.
    answers = {Answer(1, 2, {strangers, Row("Ada")}),
               Answer(1, 3, {Row("Ben", 1, 400), strangers, Row("Ada")})};
    holds = true;
    inbox->AskForMore(Messages, {});
    Await([&] { return !questions.empty(); });
    inbox->NewsFeed(int(HaoYou), From("Ben", "hello"));
    holds = false;
    AwaitAnswers();
    EXPECT_EQ(Order(), "Ben 2 Ada");
}

TEST_F(InboxTest, WhomOneNoLongerFollowsIsAmongTheStrangers) {
    Load({Row("Ada"), Row("Ben")});
    // Ada has no row of her own in this answer. Hers must go although no one deleted it, and the
    // strangers' row takes over.
    answers = {Answer(1, 2, {Row("2", 0, 100).Set("type", int(MoShengRen)), Row("Ben")})};
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("Ada"), 0);
    Await([&] { return Order() == "2 Ben"; });

    MasterData eve; // somebody who is a friend for a minute
    eve.user_id = "Eve";
    // A new friend gets a row at once, without the server, and it must go again when the follow
    // changes to 2.
    inbox->NewsFeed(eve);
    EXPECT_EQ(Order(), "Eve 2 Ben");
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("Eve"), 2);
    Await([&] { return Order() == "2 Ben"; });
}

TEST_F(InboxTest, WhoWritesStandsAboveANewFriendWhoHasNotWrittenYet) {
    Load({Row("Ada*"), Row("Ben")});
    MasterData eve;
    eve.user_id = "Eve";
    inbox->NewsFeed(eve);
    // One second after Eve's row was made, so Cleo belongs directly above it. The answer leaves
    // Eve out, since she hasn't written, and her row has to survive that.
    const int later = int(Find("Eve")->create_time) + 1;
    answers = {Answer(1, 3, {Row("Ada*"), Row("Cleo", 1, later), Row("Ben")})};
    inbox->NewsFeed(int(HaoYou), From("Cleo", "hello", later));
    Await([&] { return Order() == "Ada* Cleo Eve Ben"; });
}

// Friends' clients bring their letters with the time of their own clocks.
TEST_F(InboxTest, WhoWritesStandsAboveWhomTheUserUnpinned) {
    Load({Row("Theo*", 0, 90), Row("Mia", 2, 130), Row("Ada", 1, 110)});
    auto theo = Find("Theo");
    // The row is changed before the call, which only tells that its pin is different now.
    theo->sort = 0;
    inbox->NewsFeed(theo, MyMessageController::Pinned);
    inbox->NewsFeed(int(HaoYou), From("Mia", "hello", 200));
    EXPECT_EQ(Order(), "Mia Theo Ada");
    // By these times Theo, with 90, would fall below Ada, with 110, and the server's 199 for Mia
    // is less than the 200 her own message bore. Neither may move a row from where the user last
    // saw it.
    answers = {Answer(1, 3, {Row("Mia", 3, 199), Row("Ada", 1, 110), Row("Theo", 0, 90)})};
    AskForMore(); // as happens after each letter
    EXPECT_EQ(Order(), "Mia Theo Ada");
}

TEST_F(InboxTest, AMessageMovesNothingThatIsBeingRead) {
    // The client also asks for the frames of their pictures.
    answers = {
        Json::Parse(Answer(1, 30, Numbers(1, 30)))->Set("user_info", Json::Object()).Write()};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessage_VIEW);
    Await([&] { return model->Rows(Messages).size() == 30; });
    AwaitAnswers();
    auto list = Node::FindBehaviour<engine::ListView>();
    // Row 8 is u9, as the numbers begin at 1.
    list->MoveTo(8);
    Run(0.1);
    auto topmost = [&] {
        for (const auto& row : list->Rows())
            if (list->IsInSight(row->Index()))
                return row->Thing();
        return std::string();
    };
    EXPECT_EQ(topmost(), "u9");
    // u20 rises from below to the top and pushes u9 one row down. The list has to scroll by as
    // much, or the row under the reader's eyes would change.
    inbox->NewsFeed(int(HaoYou), From("u20", "hello"));
    Run(0.1);
    EXPECT_EQ(topmost(), "u9");

    auto page = list->ThisNode().Parent();
    // The same must hold if the order changes while the list is hidden and catches up when it is
    // shown.
    page->SetActive(false); // a chat covers the list
    inbox->NewsFeed(int(HaoYou), From("u12", "hello"));
    page->SetActive(true);
    Run(0.1);
    EXPECT_EQ(topmost(), "u9");
}

TEST_F(InboxTest, ManyWhoAreFollowedOrWriteAtOnceAreAskedForNoMoreThanTwice) {
    auto follow = [](const char* whom) {
        Watcher::Dispatch(MessageTypes::friendFollow, std::string(whom), 1);
    };
    auto write = [&](const char* who) { inbox->NewsFeed(int(HaoYou), From(who, "hello")); };
    const std::vector<std::function<void(const char*)>> ways = {follow, write};
    for (const auto& meet : ways) {
        Load({Row("Ada")});
        // Cleared after Load, whose own question for a page must not be counted.
        questions.clear();
        for (const char* whom : {"Ben", "Cleo", "Dan", "Eve", "Finn"})
            meet(whom);
        AwaitAnswers();
        const auto count = std::ranges::count_if(
            questions, [](const auto& question) { return question.body.contains("pageSize"); });
        EXPECT_GE(count, 1);
        // Two are enough for five people: one question may be on its way already, and a single
        // further one covers everybody who came meanwhile.
        EXPECT_LE(count, 2);
    }
}

TEST_F(InboxTest, ThePageOpensWithWhatIsKnown) {
    Shared<JsonMessageMineData> came;
    // Forgets what came before, so that came is set right after the call only if the rows were
    // passed on without waiting.
    auto ask = [&](int page, int start) {
        came = nullptr;
        inbox->RefreshNextPage(page, start, 12, Messages,
                               {inbox.Get(), [&](const auto& rows) { came = rows; }});
    };
    Load({});
    ask(1, 0);
    EXPECT_TRUE(came) << "nobody has written yet";
    Load(Numbers(1, 30));
    // Of 30 rows, those from 24 on are the last 6. They come from memory at once, and the server
    // is still asked for page 3, in case it knows better.
    ask(3, 24);
    ASSERT_TRUE(came) << "without waiting for the server";
    EXPECT_EQ(came->list.size(), 6u);
    EXPECT_EQ(came->page, 3);
    auto isThree = [](const auto& question) { return question.body.contains("page=3"); };
    Await([&] { return std::ranges::any_of(questions, isThree); });
    // Row 36 is beyond the 30 known ones, so nothing can be passed on before the server has
    // answered.
    ask(4, 36);
    EXPECT_FALSE(came);
}

TEST_F(InboxTest, ItKnowsItsUserByTheirNewName) {
    auto user = MainAccountData::Instance()->userBase;
    answers = {Answer(1, 0, {})};
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessage_VIEW);
    auto page = At("UIMyMessage");
    page->SetActive(false); // the user looks at another tab
    // The account changes with no event sent, so the page must read it anew as it is shown; the
    // labels are compared without a Run.
    user->nickname = "Juno the Great";
    user->city = "Porto";
    page->SetActive(true);
    EXPECT_EQ(page->Find("Top/Texts/Name")->Get<engine::Label>()->Text(), "Juno the Great");
    EXPECT_EQ(page->Find("Top/Texts/City/Text")->Get<engine::Label>()->Text(), "Porto");
}

TEST_F(InboxTest, WhoWritesWhileTheirRowIsDeletedComesBack) {
    AllowErrors("user_info"); // for the frames of their VIP levels
    Load({Row("Ada"), Row("Ben")});
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessage_VIEW);
    // The page's own questions have to be over first, or one of them would use up the answer meant
    // for what follows the deletion.
    Await([&] { return questions.size() >= 3; }); // the page's own question comes first
    Run(0.1);
    answers = {Answer(1, 2, {Row("Ben", 1, 200), Row("Ada")})};
    holds = true;
    MyMessageOperateController::GetInstance()->mRow = Find("Ben");
    MyMessageOperateController::GetInstance()->ShanChuCallInvoke();
    // Ben writes while the server still holds the answer to the deletion. When that is confirmed,
    // his row may go, but the new message must bring it back.
    inbox->NewsFeed(int(HaoYou), From("Ben", "wait!"));
    Run(0.1);
    holds = false;
    Await([&] { return Order() == "Ben Ada"; });
}

TEST_F(InboxTest, WhatIsRefusedAsSomebodyWritesIsAskedForAgain) {
    Load({Row("Ada")});
    ExpectError("code:7"); // the question how much is unread
    ExpectError("code:7");
    questions.clear();
    // Both questions that a message leads to are refused at first. The row can come only if the
    // client asks again by itself, as nothing else happens in this test.
    answers = {R"({"code": "7"})", R"({"code": "7"})",
               Answer(1, 2, {Row("Ben", 1, 200), Row("Ada")})};
    inbox->NewsFeed(int(HaoYou), From("Ben", "hello"));
    Await([&] { return Order() == "Ben Ada"; });
}

TEST_F(InboxTest, HowMuchIsUnreadIsAskedForAgainAfterARefusal) {
    ExpectError("code:7");
    // The second answer gives the number as text. It is reached without a second event, so the
    // refusal itself must lead to another try.
    answers = {R"({"code": "7"})", R"({"code": "0", "msg_noread": "4"})"};
    Watcher::Dispatch(MessageTypes::MessageNoread, 0, 0);
    Await([&] { return model->Noread(Messages) == 4; });
}

TEST_F(InboxTest, AfterABrokenLinkItAsksWhatHasHappened) {
    Load({Row("Ada")});
    // One answer serves both questions, for the rows and for the sums. One sum is text and the
    // other a number, and both have to be read.
    answers = {Json::Parse(Answer(1, 2, {Row("Ben", 4, 200), Row("Ada")}))
                   ->Set("msg_noread", "4")
                   .Set("msg_noread_notifications", 2)
                   .Write()};
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    Await([&] { return model->Noread(Messages) == 4 && model->Noread(Notifications) == 2; });
    Await([&] { return Order() == "Ben Ada"; });
}

// What peers send may say anything.
TEST_F(InboxTest, NothingThatPeersWriteBreaksTheList) {
    Load({Row("Ada"), Row("Ben")});
    answers = {R"({"code": "7"})"};
    AllowErrors("Http request complete error");
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_MyMessage_VIEW);
    Run(0.1);
    const std::string row =
        "UGUI/UGUIRoot/MyMessageView/UIMyMessage/Lists/Messages/List/Viewport/Content/item(Clone)";
    // The times include none, a negative one and both ends of the range, where adding or
    // subtracting a second would overflow. Ben must stand above Ada with each of them.
    for (std::int64_t time : {std::int64_t(0), std::int64_t(-1), INT64_MAX, INT64_MIN}) {
        auto message = From("Ben", "<size=900>" + std::string(5000, 'x'));
        message->create_time = time;
        message->sub_type = -5;
        message->content_format = "<size=800>{0}{7}{";
        // The message goes in as text, the way the chat receives it, so that the reading of the
        // JSON is tested along with the list.
        ChatController::GetInstance()->MsgPushCommad(
            Json::Object({{"event_type", int(HaoYou)}, {"data", engine::ToJson(message)}}).Write(),
            "Ben");
        Run(0.1);
        EXPECT_EQ(Order(), "Ben Ada");
        auto words = At(row)->FindDeep("Last")->Get<engine::Label>()->Text();
        // The words remain but their tag no longer begins with an angle bracket, so the label
        // shows it as text instead of obeying it.
        EXPECT_TRUE(words.contains("size=900") && !words.contains("<size")) << words;
    }
}

// Two fingers, or one that is quicker than a picture.
TEST_F(InboxTest, AButtonThatClosesItsPageActsOnce) {
    Load({Row("Ada"), Row("Ben")});
    auto menu = MyMessageOperateController::GetInstance();
    answers = {Answer(1, 1, {Row("Ada")})};
    questions.clear();
    menu->Open(Find("Ben"));
    // The second call comes before the menu for Ben has appeared. It must not turn the menu to
    // Ada, or the deletion below would hit the wrong row.
    menu->Open(Find("Ada"));
    Run(0.1);
    auto page = Node::FindBehaviour<UIMyMessageOperate>();
    page->Btn_ShanChuFun();
    // The first tap has settled the matter. A second deletion, or any of the other buttons, must
    // do nothing while the page is on its way out.
    page->Btn_ShanChuFun();
    page->Btn_ZhiDingFun();
    page->Btn_MianDaRaoFun();
    Await([&] { return Order() == "Ada"; });
    EXPECT_EQ(
        std::ranges::count_if(
            questions, [](const auto& question) { return question.body.contains("uid=Ben"); }),
        1);
}

// A banner leads to events while the system's notices are open.
TEST_F(InboxTest, NoticesOfAnotherKindTakeThePageWithTheirTitle) {
    Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::MyMessGongNengProxy,
                                            "MyMessGongNengProxy");
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MyMessGongNengController,
                                                 "MyMessGongNengController");
    answers = {Answer(1, 0, {})};
    std::vector<std::string> titles;
    for (auto kind : {XiTong, HuoDong}) {
        // Cleared in each round, so at the end only the questions since the second kind was opened
        // are left.
        questions.clear();
        UIMyMItem::OpenList(int(kind));
        Await([&] { return !questions.empty() && !IsBusy(); });
        Run(0.3);
        titles.push_back(At("UIMyMessGongNeng")->Find("Top/Title")->Get<engine::Label>()->Text());
    }
    EXPECT_NE(titles[0], titles[1]);
    auto saysItWasRead = [](const auto& question) {
        return question.body.contains("type=" + ToText(int(XiTong))) &&
               question.body.contains("pageSize=0");
    };
    // Leaving the first kind has to report it as read, by a question for its type with a page size
    // of 0, which asks for no rows. It must still name the old kind though the page already shows
    // the new one.
    EXPECT_TRUE(std::ranges::any_of(questions, saysItWasRead));
}
