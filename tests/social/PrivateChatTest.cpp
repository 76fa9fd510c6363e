// Private chats: what stands in them, what the server is asked, and what the other one gets.
#include "chat/panel/ChatCardItems.h"
#include "commerce/shop/ShopModel.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/input/Focus.h"
#include "engine/input/Touch.h"
#include "hub/team/PlayMateType.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatConversation.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/MyMessHaoYouController.h"
#include "social/messages/UIChatInput.h"
#include "social/messages/UIChatItem.h"
#include "social/messages/UIChatShow.h"
#include "social/messages/UIMyMessHaoYou.h"
#include "tasks/Deeds.h"
#include "tests/chat/ChatTest.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/emoji/EmojiField.h"
#include "ui/stack/HiddenPages.h"
#include "ui/widgets/BackKey.h"

namespace {

// -- The lines of one ------------------------------------------------------------------------------------------

// A page of a chat with `count` messages, the last being the newest; odd ones are the user's.
Shared<JsonChatData> PageOf(int count, int number, int size = 5) {
    auto page = Create<JsonChatData>();
    page->page = number;
    page->pageSize = size;
    page->total = count;
    // Rounded up, so a last page that isn't full counts too: 12 messages by 5 give (12 + 4) / 5 =
    // 3 pages.
    page->pageMax = (count + size - 1) / size;
    // Pages count back from the newest message, while the lines inside a page run from old to new.
    // Of 12 messages by 5, page 1 holds 7 to 11, and page 3 holds 0 and 1, since its start of -3
    // is raised to 0.
    for (int i = std::max(0, count - number * size); i < count - (number - 1) * size; ++i) {
        auto message = Create<JsonChatDataList>();
        message->message_id = "m" + ToText(i);
        message->content = ToText(i);
        // One minute lies between two messages, so ten of them make the ten minutes after which
        // the time stands again.
        message->create_time = 1000 + 60 * i;
        message->isfrom = i % 2 == 0;
        page->list.push_back(message);
    }
    return page;
}
// Takes the newest message of a chat that ends with it: Line(12, ...) is the single entry of a
// page of 13 messages, number 12. It thus has the same id, time and side as number 12 in any page
// from PageOf, and can be recognised there.
ChatConversation::Line Line(int content, ChatLine::State state) {
    return Create<ChatLine>(PageOf(content + 1, 1, 1)->list[0], state);
}
// Writes the lines from top to bottom with a blank between them and "!" after a failed one, as in
// "4 5!". New lines carry no mark.
std::string Said(const ChatConversation& chat) {
    std::string said;
    for (const auto& line : chat.Lines())
        said += (said.empty() ? "" : " ") + std::string(line->message->content) +
                (line->state == ChatLine::Failed ? "!" : "");
    return said;
}

TEST(ChatConversationTest, NothingStandsTwiceHoweverMuchComesIn) {
    ChatConversation chat;
    chat.TakeNewest(*PageOf(12, 1));
    for (int i = 12; i < 15; ++i)
        chat.Add(Line(i, ChatLine::New));
    // The chat held 7 to 11 when three more came in, so the server's second page has moved: it is
    // now 5 to 9. Three of these are known already, and the result counts the two that are new.
    EXPECT_EQ(chat.TakeOlder(*PageOf(15, chat.NextPage())), 2);
    EXPECT_EQ(Said(chat), "5 6 7 8 9 10 11 12 13 14");
    chat.TakeNewest(*PageOf(16, 1)); // a photo came
    EXPECT_EQ(Said(chat), "5 6 7 8 9 10 11 12 13 14 15");
    while (!chat.IsComplete())
        chat.TakeOlder(*PageOf(16, chat.NextPage()));
    EXPECT_EQ(Said(chat), "0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15");

    // This page holds 35 to 39 and shares nothing with the lines up to 15. What lies between is
    // unknown, so the old lines go and paging starts over with page 2, instead of showing a gap as
    // if nothing were missing.
    chat.TakeNewest(*PageOf(40, 1)); // after a long time without a link
    EXPECT_EQ(Said(chat), "35 36 37 38 39");
    EXPECT_EQ(chat.NextPage(), 2);
}

TEST(ChatConversationTest, WhatWasRefusedStaysAndALostAnswerIsFound) {
    ChatConversation chat;
    chat.TakeNewest(*PageOf(5, 1));
    auto lost = Line(5, ChatLine::Failed), refused = Line(99, ChatLine::Failed);
    chat.Add(lost);
    chat.Add(refused);
    // The page has number 5, so that line did arrive and is handed back to the caller. Number 99
    // isn't in it and stays failed, below what the server has.
    EXPECT_EQ(chat.TakeNewest(*PageOf(6, 1)), std::vector{lost});
    EXPECT_EQ(Said(chat), "0 1 2 3 4 5 99!");

    // The page has one message with these words and there are two lines that could be it. The one
    // that was sent takes it, so nothing is reported as found and the refused one keeps its mark.
    chat.Add(Line(7, ChatLine::New)); // the same words, once refused and once sent
    chat.Add(Line(7, ChatLine::Failed));
    EXPECT_TRUE(chat.TakeNewest(*PageOf(8, 1)).empty());
    EXPECT_EQ(Said(chat), "0 1 2 3 4 5 6 7 99! 7!");
}

TEST(ChatConversationTest, WhatWasSaidAfterAPageWasAskedForStaysBelowIt) {
    ChatConversation chat;
    chat.Add(Line(5, ChatLine::New));
    chat.Add(Line(7, ChatLine::New));
    // The page was asked for before number 7 was said, so its absence there means nothing and the
    // line stays at the end. The next page has both 6 and 7, and 6 then takes its place between
    // them.
    chat.TakeNewest(*PageOf(6, 1, 6), ChatConversation::Asked::Before);
    EXPECT_EQ(Said(chat), "0 1 2 3 4 5 7");
    chat.TakeNewest(*PageOf(8, 1, 8));
    EXPECT_EQ(Said(chat), "0 1 2 3 4 5 6 7");
}

TEST(ChatConversationTest, TheTimeStandsEveryTenMinutes) {
    ChatConversation chat;
    auto times = [&] {
        std::string times;
        for (const auto& line : chat.Lines())
            if (line->hasTime)
                times += std::string(line->message->content) + " ";
        return times;
    };
    chat.TakeNewest(*PageOf(40, 1, 20));
    EXPECT_EQ(times(), "20 30 ");
    chat.Add(Line(40, ChatLine::New));
    EXPECT_EQ(times(), "20 30 40 ");
    // The older page holds 1 to 20, with 20 known already, and gets its times counted from its own
    // first line: 1 and 11. Number 20 keeps the time it had, although just nine minutes lie
    // between it and 11, so nothing that already shows has to change.
    chat.TakeOlder(*PageOf(41, 2, 20));
    EXPECT_EQ(times(), "1 11 20 30 40 ");
}

TEST(ChatInputTest, AnEmojiIsOneLetter) {
    std::string emoji = "<sprite=12>", many;
    for (int i = 0; i < 60; ++i)
        many += "é" + emoji;
    // Two letters, one emoji and ten more: "<sprite=x>" has no number and counts letter by letter,
    // which makes 2 + 1 + 10 = 13.
    EXPECT_EQ(EmojiField::Count("ab" + emoji + "<sprite=x>"), 13);
    // The text has 60 pairs of a letter and an emoji, 120 in all by this count. The cut keeps 25
    // whole pairs, so it splits neither a tag nor the é, which takes more than one byte.
    EXPECT_EQ(EmojiField::Count(EmojiField::Cut(many)), 50);
    EXPECT_TRUE(EmojiField::Cut(many).ends_with(emoji));

    // Emoji alone are shown large if they are few: one or two are, four aren't. Invisible spaces
    // and size tags around them don't matter, while any word, a tag without a number or an empty
    // text does.
    struct {
        const char* text;
        bool isLarge;
    } cases[] = {{"<sprite=1>", true},
                 {"\u200B<size=2.4em><sprite=1></size>\u200B<size=2.4em><sprite=26></size>", true},
                 {"<sprite=1><sprite=2><sprite=3><sprite=4>", false},
                 {"<sprite=1> hi", false},
                 {"<sprite=>", false},
                 {"", false}};
    for (const auto& c : cases)
        EXPECT_EQ(UIChatItem::IsEmojiOnly(c.text), c.isLarge) << c.text;
}

TEST(ChatConversationTest, WhatCantBeShownTakesNoTime) {
    ChatConversation chat;
    auto page = PageOf(2, 1);
    // The first message gets a kind that has no row. The time moves on to the second, which would
    // have had none otherwise, since it follows just a minute later.
    page->list[0]->sub_type = int(ChatType::dongtaiFenXiang);
    chat.TakeNewest(*page);
    EXPECT_FALSE(chat.Lines()[0]->hasTime);
    EXPECT_TRUE(chat.Lines()[1]->hasTime);
}

TEST(ChatItemTest, EachKindHasItsRow) {
    // Some kinds depend on what they carry: text needs content, and kind 12 needs an extension
    // that can be read. Others, such as 10 and 99, have their row even with nothing in them.
    struct {
        int kind;
        const char *content, *extend, *row;
    } cases[] = {{0, "Hi", "", ""},
                 {1, "Hi", "", ""},
                 {1, "", "", "none"},
                 {1, "<sprite=1>", "", "-emoji"},
                 {5, "{}", "", "none"},
                 {8, "Hi", "{}", "none"},
                 {-1, "Hi", "{}", "none"},
                 {9, "", "{}", "-invitation"},
                 {12, "", "not JSON", "none"},
                 {10, "", "", "-gift"},
                 {99, "", "", "-photo"}};
    for (const auto& c : cases) {
        auto message = Create<JsonChatDataList>();
        message->sub_type = c.kind;
        message->content = c.content;
        message->extend = c.extend;
        // Two different things must not be mixed up here: an empty name is the row of plain text,
        // and "none" stands for a message without a row.
        EXPECT_EQ(UIChatItem::RowOf(message).value_or("none"), c.row) << c.kind;
    }
}

// -- The page --------------------------------------------------------------------------------------------------

class PrivateChatTest : public ChatTest {
protected:
    using GameCustomEvent = brask::events::GameCustomEvent;

    // The page is opened and closed by events, so its controllers have to be registered before a
    // test sends one. Each test starts with a server that knows three lines, "0 1 2", unless it
    // changes the answer before opening.
    PrivateChatTest() {
        auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
        controllers->RegistAndInit(EnumUIController::ChatController, "ChatController");
        controllers->RegistAndInit(EnumUIController::MyMessHaoYouController,
                                   "MyMessHaoYouController");
        chats = ChatController::GetInstance();
        Answer(3);
    }
    // The server has so many messages, "0" being the oldest, all from the other one.
    void Answer(int count, const std::string& nickname = "Mia") {
        Json list = Json::Array();
        for (int i = 0; i < count; ++i)
            list.Append(Json::Object({{"message_id", "m" + ToText(i)},
                                      {"sub_type", 1},
                                      {"content", ToText(i)},
                                      {"isfrom", 1},
                                      {"create_time", 1000 + i}}));
        // The total equals the number of lines in the list, so nothing older is left to ask for. A
        // test that wants further pages has to raise the total itself.
        Json page = Json::Object({{"page", 1},
                                  {"pageSize", 20},
                                  {"total", count},
                                  {"list", list},
                                  {"user", Json::Object({{"nickname", nickname}})}});
        answers["message/messagePrivateList"] =
            Json::Object({{"code", "0"}, {"message_list", page}}).Write();
    }
    // Adds a line at the end of the answer that is already stored, which must therefore be one
    // with a message list. The answer is kept as text, so it is parsed, changed from the inside
    // out and written again. The id comes from the text, so two lines added with the same words
    // would share one.
    void AnswerAlso(const std::string& text, bool isFrom, std::int64_t time) {
        Json page = Json::Parse(answers["message/messagePrivateList"]).value();
        Json list = page["message_list"]["list"], lines = page["message_list"];
        list.Append(Json::Object({{"message_id", "m-" + text},
                                  {"sub_type", 1},
                                  {"content", text},
                                  {"isfrom", int(isFrom)},
                                  {"create_time", time}}));
        page.Set("message_list", lines.Set("list", list));
        answers["message/messagePrivateList"] = page.Write();
    }
    void Open(const std::string& userId, const Callback<>& closed = {},
              const std::string& name = "") {
        // Whose chat it is goes into the data model first, because the event that follows carries
        // just the way back and no user.
        chats->mDataModel->SetChatData(userId, ChatDataModel::FromFriends, ChatDataModel::Private,
                                       name);
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
            GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
            Any(Create<MyMessChatType>(MyMessChatType::FromPage, closed)));
    }
    static void Close() {
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    }
    // Empty while no chat is shown. The helpers below reach through it without asking, so they
    // need an open page.
    static Ref<Node> Page() {
        auto shown = Node::FindBehaviours<UIChatShow>();
        return shown.empty() ? Ref<Node>() : Ref<Node>(shown.front()->ThisNode().Parent());
    }
    // Reads what really stands in the list. Rows without a text, such as photos or gifts, are
    // passed over, and a visible failure mark becomes "!", as in "0 1 2 Hello! ". Every entry is
    // followed by a blank, the last one too.
    static std::string Lines() {
        std::string lines;
        for (const auto& row : Page()->GetBelow<UIChatShow>()->Get<engine::ListView>()->Rows())
            if (auto text = row->ThisNode().Find("Row/Box/Text")) {
                auto failed = row->ThisNode().Find("Row/Failed");
                lines += text->Get<engine::Label>()->Text() +
                         (failed && failed->IsSwitchedOn() ? "! " : " ");
            }
        return lines;
    }
    static engine::Fill NewestBubble() {
        auto row = Page()->GetBelow<UIChatShow>()->Get<engine::ListView>()->Rows().back();
        return row->ThisNode().Find("Row/Box")->Get<engine::Picture>()->Fill();
    }
    void Type(const std::string& text) {
        Page()->FindDeep("Field")->Get<engine::InputField>()->SetText(text);
    }
    void Send() { Page()->GetBelow<UIChatInput>()->Btn_FaSongFun(); }
    // Brings a message the way the other one's client does, by a push and not by the server's
    // page. The usual time of 5000 lies far behind the 1000 and following of Answer(), so such a
    // line is newer unless a test says otherwise.
    void Write(const char* author, const char* text, int time = 5000) {
        Json data = Json::Object({{"sub_type", 1},
                                  {"content", text},
                                  {"create_time", time},
                                  {"master", Json::Object({{"user_id", author}})}});
        chats->MsgPushCommad(Json::Object({{"event_type", 1}, {"data", data}}).Write(), author);
        Run(0.1);
    }
    // What the game server has brought the other one.
    std::string Brought() {
        std::string brought;
        // Takes the messages out, so each call tells what has come since the one before. A call
        // whose result isn't used serves to forget what came earlier.
        for (const auto& message : std::exchange(server->received, {}))
            if (message.Opcode == int(Network::Opcode::ChatRequest)) {
                auto sent = Protos::Msg::Parse(message.Message);
                brought += std::string(sent->Target) + ":" +
                           Json::Parse(sent->Content).value_or(Json())["data"]["content"].AsText() +
                           " ";
            }
        return brought;
    }

    Ref<ChatController> chats;
};

TEST_F(PrivateChatTest, ARefusedLineArrivesOnceItIsTapped) {
    Open("9");
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 ");
    Brought();
    answers["message/messagePrivateSend"] = R"({"code": "403"})";
    AllowErrors("403");
    Type("Hello");
    Send();
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 Hello! ");
    EXPECT_EQ(Brought(), "");

    Close();
    Run(0.1);
    Open("9"); // the unsent line is still there
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 Hello! ");
    answers.erase("message/messagePrivateSend");
    // Every row is asked to send again, twice, including the three that were never refused. One
    // single "9:Hello " at the end shows that neither those nor the second tap send anything.
    for (const auto& row : Node::FindBehaviours<UIChatItem>())
        for (int taps = 0; taps < 2; ++taps)
            row->SendAgain();
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 Hello ");
    EXPECT_EQ(Brought(), "9:Hello ");
}

TEST_F(PrivateChatTest, ALineSentMuchLaterStandsWhereTheServerHasIt) {
    AllowErrors("messagePrivateSend");
    AllowErrors("403");
    for (const char* answer : {R"({"code": "0"})", "-"}) { // the second time the answer is lost
        Answer(3);
        Open("9");
        AwaitAnswers();
        answers["message/messagePrivateSend"] = R"({"code": "403"})";
        Type("Hello");
        Send();
        AwaitAnswers();
        answers.erase("message/messagePrivateSend");
        Type("More");
        Send();
        AwaitAnswers();
        auto refused = chats->Unsent("9").front();
        // Makes the refused line clearly older than the time that the server will give it. The
        // same words have to be recognised although the two times lie further apart than
        // TimeDelay.
        refused->message->create_time -= 2 * ChatConversation::TimeDelay;
        // The server has "More" before "Hello", although "Hello" was written first. After the
        // second attempt the page has to follow the server's order.
        for (const char* text : {"More", "Hello"})
            AnswerAlso(text, false, MainAccountData::Instance()->ServerTime());
        answers["message/messagePrivateSend"] = answer;
        Page()->GetBelow<UIChatShow>()->SendAgain(refused);
        AwaitAnswers();
        // The second wait is for what the first answer sets off, such as another look at the
        // server's page.
        AwaitAnswers();
        EXPECT_EQ(Lines(), "0 1 2 More Hello ") << answer;
        Close();
        Run(0.1);
    }
}

TEST_F(PrivateChatTest, AServerThatRepeatsAPageIsAskedForEachOnce) {
    auto& answer = answers["message/messagePrivateList"];
    answer = engine::Replace(answer, R"("total":3)", R"("total":60)");
    // The change above works on the written text, so it fails silently if the answer is spelled in
    // another way. This makes sure that there really is a total of 60.
    ASSERT_TRUE(answer.contains("60"));
    Open("9");
    AwaitAnswers();
    Run(1);
    AwaitAnswers();
    const auto asked = engine::Split(Asked(), " ");
    // A total of 60 by 20 lines makes three pages. The server gives the same three lines for each,
    // so nothing new ever comes, and the asking still has to end after the third.
    EXPECT_EQ(std::ranges::count_if(
                  asked, [](const auto& one) { return one.contains("messagePrivateList"); }),
              3);
    EXPECT_EQ(Lines(), "0 1 2 ");
}

TEST_F(PrivateChatTest, AnotherChatTakesThePlaceOfTheFirst) {
    Open("9");
    AwaitAnswers();
    Type("Half a sentence");
    Answer(1, "Theo");
    Open("10");
    // Checked before an answer can arrive: the lines of the first chat must be gone at once and
    // not when the second one's come.
    EXPECT_EQ(Lines(), "") << "nothing of the first";
    // Written and sent while the new page is still loading. It has to reach 10, and the half
    // sentence must neither be mixed in nor be lost: it waits in the chat with 9.
    Type("Hi Theo");
    Send();
    AwaitAnswers();
    EXPECT_EQ(Page()->FindDeep("Name")->Get<engine::Label>()->Text(), "Theo");
    EXPECT_EQ(Brought(), "10:Hi Theo ");
    EXPECT_TRUE(Asked().contains("messagePrivateRead?uid=9"));
    Close();
    Run(0.1);
    Open("9");
    EXPECT_EQ(Page()->FindDeep("Field")->Get<engine::InputField>()->Text(), "Half a sentence");
}

TEST_F(PrivateChatTest, ASecondTapOnSendLeavesTheKeyboard) {
    Open("9");
    AwaitAnswers();
    const auto field = Page()->FindDeep("Field");
    Type("Hello");
    for (int taps = 0; taps < 2; ++taps) {
        engine::Focus::Set({}); // the tap on the button takes the focus from the field
        // The first round sends the text and the second finds nothing to send. The field has to
        // get the focus back in both, and the message goes out once.
        Send();
        Run(0.1);
        EXPECT_TRUE(engine::Focus::Has(*field)) << taps;
    }
    AwaitAnswers();
    EXPECT_EQ(Brought(), "9:Hello ");
}

TEST_F(PrivateChatTest, AFullMessageKeepsItsEnd) {
    Open("9");
    AwaitAnswers();
    auto field = Page()->FindDeep("Field")->Get<engine::InputField>();
    field->Activate();
    // 44 letters, one emoji and three letters count as 48 of the 50 that a message may have.
    // Inserting at the front keeps "mo" and drops "re", and does not push "end" out at the back.
    const std::string end = std::string(44, 'a') + "<sprite=1>end";
    field->SetText(end);
    field->SetCaret(0);
    field->Insert("more"); // there is room for two letters only
    EXPECT_EQ(field->Text(), "mo" + end);
    EXPECT_EQ(field->Caret(), 2);
    // The message is full now, so an emoji has to be left out, too, and nothing else may give way
    // to it.
    field->Get<EmojiField>()->Add("<sprite=2>");
    EXPECT_EQ(field->Text(), "mo" + end);
}

TEST_F(PrivateChatTest, ItsTopSaysWithWhomBeforeTheServerDoes) {
    AllowErrors("500");
    // The server refuses the page, so the name can come from nowhere but the call that opened the
    // chat.
    answers["message/messagePrivateList"] = R"({"code": "500"})";
    Open("1002", {}, "Theo");
    AwaitAnswers();
    EXPECT_EQ(Page()->FindDeep("Name")->Get<engine::Label>()->Text(), "Theo");
}

// The server has the message, and says so when the page loads again. Its clock counts, not the phone's.
TEST_F(PrivateChatTest, AMessageWhoseAnswerWasLostReachesTheOtherOne) {
    Open("9");
    AwaitAnswers();
    Brought();
    // The sending gets no proper answer, yet the page stored below already holds "Hello" as the
    // user's own line. That page is the proof that the message arrived, and only then may the
    // other one be told.
    answers["message/messagePrivateSend"] = "-";
    AllowErrors(""); // the answer is lost
    Type("Hello");
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json list = page["message_list"]["list"];
    list.Append(Json::Object({{"message_id", "m9"},
                              {"sub_type", 1},
                              {"content", "Hello"},
                              {"isfrom", 0},
                              {"create_time", MainAccountData::Instance()->ServerTime()}}));
    Json lines = page["message_list"];
    page.Set("message_list", lines.Set("list", list));
    answers["message/messagePrivateList"] = page.Write();
    std::string deeds;
    // The kinds are strung together, so the comparison at the end also fails if the deed is
    // counted twice.
    Watcher::On(Deeds::Done, [&](const std::string& kind, const std::string&) { deeds += kind; });
    Send();
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 Hello ");
    EXPECT_EQ(Brought(), "9:Hello ");
    EXPECT_EQ(deeds, TaskFunID::ChatWithOther);
}

// Somebody's page that opens over the chat leads back to it, and the chat to where it was opened.
TEST_F(PrivateChatTest, TheWayBackSurvivesAPageOverTheChat) {
    auto pages = MyMessHaoYouController::GetInstance();
    int closed = 0;
    Open("9", [&] { ++closed; });
    // Taking this action and calling it leads back into the chat. It must not use up the callback
    // given on opening, which is due when the chat itself closes, hence 0 here and 1 after that.
    pages->GetUICloseAction()();
    EXPECT_EQ(closed, 0);
    Close();
    EXPECT_EQ(closed, 1);

    Open("9", [&] { ++closed; });
    // The way back is kept by the page above while another chat opens and closes. When it is used,
    // it has to restore both the chat with 9 and the callback that belongs to it, though the data
    // model has meanwhile been set to 10.
    Callback<> back = pages->GetUICloseAction();
    Open("10"); // a chat that is opened from that page
    Close();
    back();
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(chats->mDataModel->GetOriginUserId(ChatDataModel::Private), "9");
    Close();
    EXPECT_EQ(closed, 2);
}

TEST_F(PrivateChatTest, AChatThatEndsWithAllPagesIsReadAndOver) {
    Open("9");
    AwaitAnswers();
    Asked();
    // The views are taken down without the event that Close() sends. The chat still has to be
    // reported as read and the data model must forget whose it was.
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); // on the way to the hub
    AwaitAnswers();
    EXPECT_TRUE(Asked().contains("messagePrivateRead?uid=9"));
    EXPECT_EQ(chats->mDataModel->GetOriginUserId(ChatDataModel::Private), "");
}

TEST_F(PrivateChatTest, WhoeverLeavesBeforeTheLinesComeHasNotReadThem) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::MyMessageController, "MyMessageController");
    // The first round closes the page before the server has answered and the second afterwards. A
    // chat counts as read only if its lines were there to be seen, so the expected result is
    // `waits` itself.
    for (bool waits : {false, true}) {
        Asked();
        chats->mDataModel->SetChatData("9", ChatDataModel::FromStrangers, ChatDataModel::Private);
        SendMessage(GameCustomEvent::OPEN_MyMessHaoYou_VIEW, Any());
        if (waits)
            AwaitAnswers();
        Close();
        AwaitAnswers();
        EXPECT_EQ(Asked().contains("messagePrivateRead"), waits);
    }
}

TEST_F(PrivateChatTest, WhatIsWrittenWithoutALinkIsNotReadYet) {
    Open("9");
    AwaitAnswers();
    Asked();
    // The lines did load, so the chat would count as read otherwise. While heartbeats stay
    // unanswered, something may have been said that never came through, and telling the server
    // that everything is read would hide it.
    server->answersHeartbeats = false;
    Run(3); // the link doesn't count as lost yet
    Close();
    AwaitAnswers();
    EXPECT_FALSE(Asked().contains("messagePrivateRead"));
}

TEST_F(PrivateChatTest, AGiftStaysTakenWhenItsChatWasOpenedAnewMeanwhile) {
    answers["message/messagePrivateList"] = R"({"code": "0", "message_list": {"page": 1, "total": 1,
        "list": [{"message_id": "gift", "sub_type": 10, "isfrom": 1, "extend": "{\"count\": 50}"}]}})";
    Open("9");
    AwaitAnswers();
    Node::FindBehaviour<ChatGiftItem>()->GetSend();
    // The chat is closed and opened while the taking of the gift is still under way. The page that
    // loads now describes it as it was before, so the new row has to know from elsewhere that the
    // button must stay off.
    Close();
    Open("9");
    AwaitAnswers();
    auto gift = Node::FindBehaviour<ChatGiftItem>();
    EXPECT_FALSE(gift->ThisNode().FindDeep("btn_get")->IsSwitchedOn());
}

TEST_F(PrivateChatTest, WhoBecomesVipHasTheirBubblesAtOnce) {
    // The newest line has to be the user's own, because it is the last bubble that NewestBubble()
    // looks at and it is the user who becomes a VIP.
    AnswerAlso("mine", false, 2000);
    Open("9");
    AwaitAnswers();
    const engine::Fill plain = NewestBubble();
    MainAccountData::Instance()->userBase->UpdataVIPInfo(1, -1, 0);
    Run(0.1);
    EXPECT_NE(NewestBubble(), plain);
}

TEST_F(PrivateChatTest, TheirBubblesEndWithTheirVipTime) {
    Open("9");
    AwaitAnswers();
    const engine::Fill plain = NewestBubble();
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json lines = page["message_list"];
    // Their VIP time ends five seconds from now by the server's clock. The bubble differs from the
    // plain one after loading and has to turn plain during the run of 7, with no new page or
    // message to cause it.
    lines.Set("user", Json::Object({{"vip_level", 1},
                                    {"vip_etime", MainAccountData::Instance()->ServerTime() + 5}}));
    answers["message/messagePrivateList"] = page.Set("message_list", lines).Write();
    Open("9");
    AwaitAnswers();
    EXPECT_NE(NewestBubble(), plain);
    Run(7);
    EXPECT_EQ(NewestBubble(), plain);
}

TEST_F(PrivateChatTest, WhoeverComesBackAndWritesIsShownAsThere) {
    Open("9");
    AwaitAnswers();
    auto online = Page()->Find("Top/Head/Online");
    EXPECT_FALSE(online->IsSwitchedOn());
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json lines = page["message_list"];
    lines.Set("user", Json::Object({{"online", 1}}));
    // The answer changes after the first page was taken in, and nothing tells the page so. The
    // message that follows is what makes it ask again and learn that they are online.
    answers["message/messagePrivateList"] = page.Set("message_list", lines).Write();
    Write("9", "I'm back");
    AwaitAnswers();
    EXPECT_TRUE(online->IsSwitchedOn());
}

TEST_F(PrivateChatTest, WhomTheUserFollowsWhileTheChatLoadsStaysFollowed) {
    Asked();
    Open("9");
    // The follow happens while the first request is under way, and that answer may not know of it
    // yet. Three pieces after splitting mean that the list was asked for twice.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1);
    AwaitAnswers();
    EXPECT_EQ(engine::Split(Asked(), "messagePrivateList").size(), 3u)
        << "the first is from before";
}

TEST_F(PrivateChatTest, ItsTopSaysHowTheTwoFollowEachOther) {
    Open("9");
    AwaitAnswers();
    auto bond = [] { return Page()->FindDeep("Bond")->Get<engine::Label>()->Text(); };
    EXPECT_EQ(bond(), "You don't follow each other yet");
    // A fan who isn't the one in this chat must not count. If 8 were taken for 9, the next line
    // would already read "You follow each other".
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("8"));
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1);
    EXPECT_EQ(bond(), "You follow them");
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9"));
    EXPECT_EQ(bond(), "You follow each other");
}

TEST_F(PrivateChatTest, AFilmCanPlayWithoutItsCover) {
    struct {
        const char* extend;
        bool canPlay;
    } films[] = {{R"({"album_id": "1", "album_url": "a.mp4", "album_url_show": "a.webp"})", true},
                 {R"({"album_id": "2", "album_url": "b.mp4"})", true},
                 {"", false}};
    Json list = Json::Array();
    for (const auto& film : films)
        list.Append(Json::Object({{"message_id", film.extend},
                                  {"sub_type", int(ChatType::video)},
                                  {"extend", film.extend},
                                  {"isfrom", 1}}));
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json lines = page["message_list"];
    answers["message/messagePrivateList"] =
        page.Set("message_list", lines.Set("list", list)).Write();
    Open("9");
    AwaitAnswers();
    // The messages begin at row 1 of the list. The last film has nothing to play, and for it, too,
    // the sign for loading has to be gone, or one would wait for something that never comes.
    for (int row = 1; const auto& film : films) {
        const Node& shown =
            Page()->GetBelow<UIChatShow>()->Get<engine::ListView>()->Row(row++)->ThisNode();
        EXPECT_FALSE(shown.FindDeep("Loading")->IsSwitchedOn()) << film.extend;
        EXPECT_EQ(shown.FindDeep("Play")->IsSwitchedOn(), film.canPlay) << film.extend;
    }
}

TEST_F(PrivateChatTest, OnlyTheServerTellsOfMoney) {
    auto& user = *MainAccountData::Instance()->userBase;
    int before = user.jb;
    const std::string money = R"({"event_type": 9999, "data": {"add_jb": 500, "charge_vip": 1}})";
    Asked();
    // With a sender given, the amount isn't believed: the purse stays as it is and the server is
    // asked for the truth. The same message with an empty sender is taken as the server's own and
    // adds the 500.
    chats->MsgPushCommad(money, "666"); // this sender may be a part of the server, or not
    Run(3);
    AwaitAnswers();
    EXPECT_EQ(user.jb, before);
    EXPECT_TRUE(Asked().contains("user/userInfo"));
    chats->MsgPushCommad(money, "");
    AwaitAnswers(); // the purse is asked for
    EXPECT_EQ(user.jb, before + 500);
}

// A friend may have given money, VIP time or something of the shop, or done what counts as a task.
TEST_F(PrivateChatTest, WhatHappensWithoutALinkIsAskedForOnceThereIsOne) {
    bool isShopOutdated = false;
    Watcher::On(ShopModel::PricesChanged, [&] { isShopOutdated = true; });
    Asked();
    Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
    // The requests needn't go out at once after the link is back. Time has to pass first, or the
    // wait that follows could end before there is anything to wait for.
    Run(3);
    AwaitAnswers();
    const std::string asked = Asked();
    for (const char* path : {"user/userInfo", "task/taskDaily", "task/achievementList"})
        EXPECT_TRUE(asked.contains(path)) << asked;
    EXPECT_TRUE(isShopOutdated);
}

// Also in a room.
TEST_F(PrivateChatTest, AnInvitationIntoARoomIsAnswered) {
    // Brings an invitation and gives the dialog that opens for it. Saying no must show a hint and
    // ask the server nothing, even some seconds later. Saying yes asks for the room.
    auto invite = [&] {
        chats->MsgPushCommad(R"({"event_type": 5, "data": {"sub_type": 5,
            "content": "{\"room_id\": \"garden\", \"room_name\": \"Moon garden\"}",
            "master": {"user_id": "9", "nickname": "Mia"}}})",
                             "");
        return Node::FindBehaviour<HintBillboard>();
    };
    invite()->OnCancel();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "You said no this time");
    Run(3);
    EXPECT_EQ(Asked(), "");
    // The room is refused, so the test ends with the question for it and nobody really goes in.
    answers["room/roomData/"] = R"({"code": "404"})";
    ExpectError("404");
    invite()->OnSure();
    AwaitAnswers();
    EXPECT_TRUE(Asked().contains("room/roomData/?room_id=garden"));
}

TEST_F(PrivateChatTest, NobodyIsAskedToFollowTheirOwnInvitation) {
    Json list = Json::Array();
    // The same invitation stands there twice, first as the user's own and then as the other one's.
    // Only the second may offer to join.
    for (int isFrom : {0, 1})
        list.Append(Json::Object({{"message_id", ToText(isFrom)},
                                  {"sub_type", int(ChatType::yaoQing_Scene)},
                                  {"extend", R"({"RoomId": "garden", "SceneName": "Garden"})"},
                                  {"isfrom", isFrom},
                                  {"create_time", 1000 + isFrom}}));
    answers["message/messagePrivateList"] =
        Json::Object(
            {{"code", "0"}, {"message_list", Json::Object({{"total", 2}, {"list", list}})}})
            .Write();
    Open("9");
    AwaitAnswers();
    std::string offers;
    for (const auto& row : Page()->GetBelow<UIChatShow>()->Get<engine::ListView>()->Rows())
        if (auto join = row->ThisNode().FindDeep("btn_goto"))
            offers += join->IsActive() ? "yes " : "no ";
    EXPECT_EQ(offers, "no yes ");
}

TEST_F(PrivateChatTest, WhatComesWhileThePageIsHiddenStandsThere) {
    Open("9");
    AwaitAnswers();
    Write("9", "a");
    // Somebody else writes while the chat with 9 is open. It mustn't appear among these lines,
    // neither now nor when the page comes back.
    Write("10", "not-here");
    HiddenPages below;
    below.Hide();
    EXPECT_FALSE(MyMessHaoYouController::GetInstance()->getViewUIIsShow());
    // This one comes while the page is switched off. It has to be kept and to stand there, in
    // order, once the page shows again.
    Write("9", "b");
    AwaitAnswers();
    below.Show();
    Run(0.1);
    EXPECT_EQ(Lines(), "0 1 2 a b ");
}

TEST_F(PrivateChatTest, WhoInvitesWhileTheAlbumCoversTheirChatIsHeard) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::PhotoVideoController, "PhotoVideoController");
    const Json data = Json::Object({{"sub_type", int(ChatType::yaoQing_Scene)},
                                    {"extend", R"({"room_id": "garden", "room_name": "Garden"})"},
                                    {"master", Json::Object({{"user_id", "9"}})}});
    // Pushes the same invitation each time and tells whether a dialog opens. While the chat is in
    // front, the line in it is enough. Once the album lies over it, the user would miss that line
    // and has to be asked.
    auto isAsked = [&] {
        chats->MsgPushCommad(Json::Object({{"event_type", 1}, {"data", data}}).Write(), "9");
        Run(0.1);
        return bool(Node::FindBehaviour<HintBillboard>());
    };
    answers["album/albumList"] = R"({"code": "0", "album": {"total": 0, "list": []}})";
    Open("9");
    AwaitAnswers();
    EXPECT_FALSE(isAsked()); // it stands in front of the user
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_PhotoVideo_VIEW);
    AwaitAnswers();
    EXPECT_TRUE(isAsked());
}

TEST_F(PrivateChatTest, AGiftThatComesWhileThePageIsHiddenStandsThereOnce) {
    Open("9");
    AwaitAnswers();
    HiddenPages below;
    below.Hide();
    answers["message/messagePrivateList"] = R"({"code": "0", "message_list": {"page": 1, "total": 1,
        "list": [{"message_id": "gift", "sub_type": 10, "isfrom": 1, "extend": "{\"count\": 50}"}]}})";
    Write("9", "Look!"); // after which the newest messages are asked for
    AwaitAnswers();
    // The newest messages are asked for a second time before the page has shown the result of the
    // first. The search has to include inactive nodes because the page is hidden at this point.
    Node::FindBehaviour<UIChatShow>(Inactive::Include)->AskNewest();
    AwaitAnswers();
    below.Show();
    AwaitAnswers();
    EXPECT_EQ(Node::FindBehaviours<ChatGiftItem>().size(), 1u);
}

TEST_F(PrivateChatTest, ItsTopHasTheNameThatTheirPageOverItTold) {
    Open("9");
    AwaitAnswers();
    HiddenPages below;
    below.Hide();
    // The name changes on the server while the page is covered. Showing the page again has to
    // fetch it, as nothing else announces the change.
    Answer(3, "Mimi");
    below.Show();
    AwaitAnswers();
    EXPECT_EQ(Page()->FindDeep("Name")->Get<engine::Label>()->Text(), "Mimi");
}

TEST_F(PrivateChatTest, WhatIsReadStaysInItsPlaceWhenTheOldestLinesGo) {
    Answer(0);
    Open("9");
    AwaitAnswers();
    // The server's page is empty so far, so these 40 lines live on the phone alone. Their times
    // match those that Answer(40) gives below, by which they can be recognised later.
    for (int i = 0; i < 40; ++i)
        Write("9", ToText(i).c_str(), 1000 + i);
    auto list = Page()->GetBelow<UIChatShow>()->Get<engine::ListView>();
    // Messages begin at row 1, so row 11 holds "10", the first of the 30 lines that the server
    // will give.
    list->MoveTo(11, -7); // to the oldest that the server's page has
    Run(0.1);
    // Notes where each visible text stands, by its words and rounded to whole units. Rows out of
    // sight are left out, since their places may change.
    auto places = [&] {
        std::map<std::string, int> places;
        for (const auto& row : list->Rows())
            if (auto text = row->ThisNode().Find("Row/Box/Text");
                text && list->IsInSight(row->Index()))
                places[text->Get<engine::Label>()->Text()] = int(std::lround(text->Position().y));
        return places;
    };
    const auto before = places();
    ASSERT_GT(before.size(), 3u);

    Answer(40);
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json lines = page["message_list"], newest = Json::Array();
    for (int i = 10; i < 40; ++i)
        newest.Append(lines["list"][std::size_t(i)]);
    answers["message/messagePrivateList"] =
        page.Set("message_list", lines.Set("list", newest)).Write();
    HiddenPages below;
    below.Hide();
    below.Show();
    AwaitAnswers();
    EXPECT_EQ(places(), before);
}

TEST_F(PrivateChatTest, APageThatIsQuickerThanItsMessageDoesntDoubleIt) {
    Answer(3);
    Open("9");
    AwaitAnswers();
    // The words and the time are those of a line that the server's page already had, so this is
    // the same message coming by its second way and must not be added.
    Write("9", "2", 1002);
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 ");
}

// Others' clients bring their message here and tell the server at the same time: the server's page may not have it yet.
TEST_F(PrivateChatTest, WhatAFriendSaysOnceMoreShowsToo) {
    Open("9");
    AwaitAnswers();
    Answer(3);
    Write("9", "2", 1400);
    AwaitAnswers();
    AnswerAlso("2", true, 1400);
    Run(5);
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 2 ");
}

TEST_F(PrivateChatTest, LinesThatCrossStandAsTheServerHasThem) {
    Open("9");
    AwaitAnswers();
    std::string expected = "0 1 2 ";
    for (double late : {0.1, 10.0}) { // a lost link holds one back for longer
        const std::int64_t now = MainAccountData::Instance()->ServerTime();
        const std::string theirs = "theirs" + ToText(late), mine = "mine" + ToText(late);
        // The server puts their line before the user's at the same time. On the phone the user's
        // shows first and theirs comes later, after a moment in one round and after ten in the
        // other, and it still has to be placed above.
        AnswerAlso(theirs, true, now);
        AnswerAlso(mine, false, now);
        Type(mine);
        Send();
        if (late > 1)
            AwaitAnswers();
        Run(late);
        Write("9", theirs.c_str(), int(now));
        AwaitAnswers();
        // The expected text grows with each round, so the second also checks that the order of the
        // first has remained.
        EXPECT_EQ(Lines(), expected += theirs + " " + mine + " ");
    }
}

TEST_F(PrivateChatTest, WhatIsSaidWhileTheChatOpensIsThereSoon) {
    Open("9");
    // The page was asked for before this was said and doesn't have it. The line must survive that
    // answer and be matched with the server's number 3 when a later page brings it, instead of
    // standing there twice.
    Write("9", "3", 1003);
    AwaitAnswers();
    Answer(4);
    Run(5);
    AwaitAnswers();
    EXPECT_EQ(Lines(), "0 1 2 3 ");
}

TEST_F(PrivateChatTest, WhoeverTalksWithoutAPauseSeesWhatWasSaidBefore) {
    Open("9");
    auto shown = Page()->GetBelow<UIChatShow>();
    const Json line = Json::Object({{"sub_type", 1},
                                    {"content", "And then"},
                                    {"create_time", 5000},
                                    {"master", Json::Object({{"user_id", "9"}})}});
    const std::string message = Json::Object({{"event_type", 1}, {"data", line}}).Write();
    // Each look at the condition pushes another message, so there is never a quiet moment. If
    // every message put the loading off or made its answer count for nothing, "0" would never
    // become the first line and the wait would not end.
    Await([&] {
        chats->MsgPushCommad(message, "9");
        return std::string(shown->Lines().front()->message->content) == "0";
    });
}

// A line that already shows doesn't vanish, either, when a photo makes the page come.
TEST_F(PrivateChatTest, ALineStaysUntilTheServerHasIt) {
    Open("9");
    AwaitAnswers();
    Write("9", "Look!");
    Type("Where?");
    answers["message/messagePrivateSend"] = "-";
    AllowErrors(""); // the answer is lost
    Send();          // no answer: the server's page tells whether it arrived
    AwaitAnswers();
    // Neither line is in the server's page. The pushed one stays without a mark, because the
    // server may simply not have it yet. The user's own got no answer and isn't found there, so it
    // is marked as failed.
    EXPECT_EQ(Lines(), "0 1 2 Look! Where?! ");
}

// It doesn't hold anything back that the server has, either.
TEST_F(PrivateChatTest, AnAwaitedLineStandsBelowWhatTheServerHas) {
    Open("9");
    AwaitAnswers();
    for (const char* line : {"3", "3", "Look!"})
        Write("9", line);
    // The server now has five lines with one "3" among them. That one accounts for the first of
    // the two pushed, so the second "3" and "Look!" are still awaited and stand below number 4.
    Answer(5);
    // Pages that come because the link was restored don't use up the patience for awaited lines:
    // both still stand after three of them.
    for (int links = 0; links < 3; ++links) {
        Watcher::Dispatch(PlayMateType::PM_RECONNECT_OK);
        AwaitAnswers();
    }
    // The lines are there before each of the three tries and gone after the last. A line that the
    // server doesn't confirm is thus kept for a while but not forever.
    for (int tries = 0; tries < 3; ++tries) { // the server is asked in vain
        EXPECT_EQ(Lines(), "0 1 2 3 4 3 Look! ");
        Run(3.1);
        AwaitAnswers();
    }
    EXPECT_EQ(Lines(), "0 1 2 3 4 ");
}

TEST_F(PrivateChatTest, TheBackKeyClosesTheEmojiBeforeTheChat) {
    Open("9");
    AwaitAnswers();
    Tap(Page()->FindDeep("Smile"));
    Run(0.5);
    BackKey::Button()->Click();
    Run(0.5);
    EXPECT_FALSE(Page()->FindDeep("Panel")->IsActive());
    // The chat is still open and its own button is what the back key finds next, so a second press
    // would leave the page.
    EXPECT_EQ(BackKey::Button()->ThisNode().Name(), "Back");
}

TEST_F(PrivateChatTest, NobodyIsFollowedToWhereTheyHaveLeft) {
    Json page = Json::Parse(answers["message/messagePrivateList"]).value();
    Json lines = page["message_list"];
    lines.Set("user", Json::Object({{"nickname", "Mia"},
                                    {"online", 1},
                                    {"room", "pier"},
                                    {"room_server", "pier"},
                                    {"room_name", "The pier"},
                                    {"gps", "13.25|51.5"}}));
    answers["message/messagePrivateList"] = page.Set("message_list", lines).Write();
    // The place in the answer has the longitude first: 13.25 is the same as here, and the
    // latitudes 51.5 and 52.5 lie one degree apart, which makes the 111.32 km expected below.
    engine::Device::Pretend().location = {.latitude = 52.5, .longitude = 13.25};
    Open("9");
    AwaitAnswers();
    EXPECT_TRUE(Page()->FindDeep("Place")->IsSwitchedOn());
    EXPECT_EQ(Page()->FindDeep("Place")->Find("Text")->Get<engine::Label>()->Text(), "In The pier");
    EXPECT_EQ(Page()->FindDeep("Far")->Get<engine::Label>()->Text(), "111.32 km");
    EXPECT_TRUE(engine::Touch::CanReach(Page()->FindDeep("Name"))) << "the name leads elsewhere";

    // From here on the server no longer names a room for them, while the page still shows the
    // pier. The tap has to ask about the person first, and without a room in that answer it must
    // neither ask for the room's data nor go on showing the place.
    Answer(3);
    answers["user/userInfo"] = R"({"code": "0", "user_info": {"user_id": "9", "online": 1}})";
    Asked();
    Page()->Get<UIMyMessHaoYou>()->ZaiXianBtnFun();
    AwaitAnswers();
    EXPECT_FALSE(Asked().contains("room/roomData"));
    EXPECT_FALSE(Page()->FindDeep("Place")->IsSwitchedOn()) << "it still says that they are there";
}

} // namespace
