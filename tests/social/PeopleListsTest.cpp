// Lists of people: what comes late, what changes meanwhile, and when a search begins.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/templates/Template.h"
#include "proto/records/MasterData.h"
#include "social/friends/FindFriendsController.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/PeopleList.h"
#include "social/friends/PeopleOpening.h"
#include "social/friends/PersonRow.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/compact/FanAndFollowView.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/HiddenPages.h"

using brask::uikit::Emvc;

namespace {

// Opens lists of people and the search for them through messages, feeds them scripted replies and
// compares the names the rows show in the end. Tests lay out answers before a question is sent,
// keep replies back with holds while something else happens, and count questions to know how far
// the exchange has come. In the follow numbers here, 1 means that the user follows somebody, 2
// that they follow the user, and 3 both: a new fan turns 0 into 2, and a friend who is let go
// falls from 3 to 2.
class PeopleListsTest : public Api {
protected:
    // The messages that open the two pages need their controllers registered, so this is done
    // before a test's body runs.
    PeopleListsTest() {
        for (auto id : {EnumUIController::UIFanAndFollowCtr, EnumUIController::AddFriendControl})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // Builds a reply with one row for each name. Id and nickname are the same word, so a test can
    // send a message about "theo" and look for "theo" among the shown names. A total above the
    // number of names means that more pages follow: People("ada ben cleo", 5) leaves two people
    // for the next one.
    static std::string People(const std::string& names, int total = 2) {
        std::string rows;
        for (const std::string& name : engine::Split(names, " "))
            rows += (rows.empty() ? "" : ",") + std::string(R"({"user_id": ")") + name +
                    R"(", "nickname": ")" + name + R"(", "follow": 2})";
        return R"({"code": "0", "friend": {"total": )" + ToText(total) + R"(, "list": [)" + rows +
               "]}}";
    }
    // Goes from the PeopleList in the world to the list view below it, so a page with such a list
    // has to be open before this or Names is called.
    static Ref<engine::ListView> Rows() {
        return Node::FindBehaviour<PeopleList>()->ThisNode().GetBelow<engine::ListView>();
    }
    // Puts a space behind each name, the last one too, which is why the expected texts end in one.
    // The result is empty as long as no row shows a name, and several tests wait for that to
    // change.
    static std::string Names() {
        std::string names;
        for (const auto& row : Rows()->Rows())
            if (auto name = row ? row->ThisNode().FindDeep("Name") : nullptr)
                names += name->Get<engine::Label>()->Text() + " ";
        return names;
    }
};

} // namespace

TEST_F(PeopleListsTest, ALateAnswerStaysOutOfTheNextTab) {
    answers = {People("fan1 fan2"), People("followed1 followed2")};
    // With the replies held back, the tab changes while the fans are still on their way.
    holds = true;
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "9"});
    EXPECT_FALSE(Node::FindInWorld("btn_friends")) << "those of somebody else";
    Await([&] { return questions.size() == 1; });
    Tap("btn_follow");
    Await([&] { return questions.size() == 2; });
    holds = false;
    Await([] { return !Names().empty(); });
    // Gives the older reply time to arrive as well. Without this wait the test could end before
    // the fans had a chance to replace the right rows.
    Run(0.5);
    EXPECT_EQ(Names(), "followed1 followed2 ");
}

TEST_F(PeopleListsTest, WhoLetsSomebodyGoIsntAmongTheirFansByAnOlderAnswer) {
    // Juno is only in the older reply. If her name is there in the end, the reply from before the
    // change has won.
    answers = {People("mia juno"), People("mia", 1)};
    holds = true;
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "9"});
    Await([&] { return questions.size() == 1; });
    // The user stops following 9 while the fans of 9 are being fetched, so the reply under way
    // describes the time before. The list has to ask a second time.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 0);
    holds = false;
    Await([&] { return questions.size() == 2; });
    AwaitAnswers();
    EXPECT_EQ(Names(), "mia ");
}

TEST_F(PeopleListsTest, RowsKnowWhoWasFollowedElsewhere) {
    answers = {People("mia theo")};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "7"});
    Await([] { return !Names().empty(); });
    // Only theo changes, from the 2 of the reply to 3. Mia has to keep her 2, which shows that the
    // message touches the right row alone.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("theo"), 3);
    Rows()->Refresh(); // as after scrolling there and back
    auto follow = [](int row) {
        return Rows()->Row(row)->ThisNode().GetBelow<FollowButton>()->Follow();
    };
    EXPECT_EQ(follow(0), 2);
    EXPECT_EQ(follow(1), 3);
}

TEST_F(PeopleListsTest, WhoIsNotFollowedIsWrittenToAsAStranger) {
    // Chat leads to the chat controller, and the source is read from its data model below, so it
    // has to be registered first.
    for (auto id : {EnumUIController::ChatController, EnumUIController::MyMessHaoYouController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    auto row = engine::BuildTemplate("UI/People/person-row", At("UGUI/UILayerPop"));
    // This lies outside the numbers from 0 to 3 used elsewhere in these tests, and the row has to
    // treat it as a friend.
    constexpr int inFriends = -1;
    // The first entry names the pair type, so the others can be plain braces. Being followed by
    // somebody isn't enough: 2 leads to the strangers, 3 to the friends.
    for (auto [follow, source] : {std::pair{inFriends, ChatDataModel::FromFriends},
                                  {2, ChatDataModel::FromStrangers},
                                  {3, ChatDataModel::FromFriends}}) {
        PersonRow::Person person;
        person.id = "9";
        person.follow = follow;
        row->Get<PersonRow>()->Show(person);
        row->Get<PersonRow>()->Chat();
        EXPECT_EQ(
            ChatController::GetInstance()->mDataModel->GetOriginSoruce(ChatDataModel::Private),
            source)
            << follow;
    }
}

// The others have moved up while the next page was on its way.
TEST_F(PeopleListsTest, NobodyIsSkippedOnceSomebodyIsntFollowedAnyMore) {
    // The second page starts behind ada, ben and cleo. Once ada is gone the server has ben, cleo,
    // dan and eve, and behind the first three there is only eve, so dan would be missing. That is
    // why two more replies stand ready, for both pages of the shorter list.
    answers = {People("ada ben cleo", 5), People("dan eve", 5), People("ben cleo dan", 4),
               People("eve", 4)};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Follows, "7"});
    Await([] { return !Names().empty(); });
    // The first page has to be there before replies are held back, and the second has to be asked
    // for before ada goes.
    holds = true;
    Await([&] { return questions.size() == 2; });
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("ada"), 0);
    holds = false;
    Await([&] { return questions.size() == 4; });
    AwaitAnswers();
    // Ada keeps her row although she isn't followed any more, and ben and cleo stand there once
    // although two replies contain them.
    EXPECT_EQ(Names(), "ada ben cleo dan eve ");
}

// On people's pages, which lie over the list, the user lets a friend go and follows somebody new.
TEST_F(PeopleListsTest, WhoeverComesBackSeesTheirPeopleOfNow) {
    answers = {People("mia theo"), People("mia", 1)};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Friends, "7"});
    Await([] { return Names() == "mia theo "; });
    // With a 2, theo still follows the user but is no friend any more. His row goes at once,
    // without waiting for a reply.
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("theo"), 2);
    EXPECT_EQ(Names(), "mia ");
    Tap("btn_follow");
    AwaitAnswers();
    EXPECT_EQ(Names(), "mia ");
    // The message has an id and a number but no nickname, so winona's row has to come from the
    // server. Her reply must be in place before the message is sent.
    answers.push_back(People("winona mia"));
    Watcher::Dispatch(MessageTypes::friendFollow, std::string("winona"), 1);
    Await([] { return Names() == "winona mia "; });
}

// A new fan comes into sight of whoever looks at the list, which stays where it is.
TEST_F(PeopleListsTest, WhoFollowsMeanwhileIsListed) {
    answers = {People("mia", 1)};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "7"});
    // NewFan carries the id of whoever began to follow the user. friendFollow carries the id of
    // the person whom the user followed or let go, with the new number.
    Callback<> fan = [] { Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("winona")); },
               followed = [] { Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("9")); },
               follows = [] { Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 1); },
               leaves = [] { Watcher::Dispatch(MessageTypes::friendFollow, std::string("9"), 0); };
    // The user is 7. On their own lists the newcomer is winona. On the lists of 9 it is the user
    // who comes or goes: among the fans by following 9, among the follows when 9 follows them. The
    // list of 8 has nothing to do with 9 and keeps its names.
    const struct {
        PeopleList::Kind kind;
        const char *whose, *before;
        Callback<> happens;
        const char* after;
    } cases[] = {{PeopleList::Fans, "7", "mia", fan, "mia winona"},
                 {PeopleList::Friends, "7", "mia", fan, "mia winona"},
                 {PeopleList::Follows, "9", "mia", followed, "mia 7"},
                 {PeopleList::Fans, "9", "mia", follows, "mia 7"},
                 {PeopleList::Fans, "9", "mia 7", leaves, "mia"},
                 {PeopleList::Fans, "8", "mia", follows, "mia"}};
    for (const auto& [kind, whose, before, happens, after] : cases) {
        // The total equals the number of names, so the list has no reason to ask for a further
        // page, which would upset the count of questions.
        auto people = [](const std::string& names) {
            return People(names, int(engine::Split(names, " ").size()));
        };
        // Replies go by the number of the question. With four questions asked so far, five copies
        // are laid out, and the fifth question finds its reply at index 4.
        answers.assign(questions.size() + 1, people(before));
        Node::FindBehaviour<PeopleList>()->Show(kind, whose);
        // The rows have to show the earlier state first. Otherwise the reply that is exchanged
        // below could already answer this question, and the change would go untested.
        Await([&, names = before + std::string(" ")] { return Names() == names; });
        answers.back() = people(after);
        happens();
        AwaitAnswers();
        Await([&, names = after + std::string(" ")] { return Names() == names; });
    }
}

TEST_F(PeopleListsTest, RowsKnowWhoFollowsMeanwhile) {
    // People gives everybody a 2, which would hide the effect of a new fan. Starting from 0, the
    // change can be seen.
    answers = {engine::Replace(People("mia theo"), R"("follow": 2)", R"("follow": 0)")};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Follows, "9"});
    Await([] { return !Names().empty(); });
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("theo"));
    Rows()->Refresh(); // as after scrolling there and back
    EXPECT_EQ(Rows()->Row(1)->ThisNode().GetBelow<FollowButton>()->Follow(), 2);
}

// Somebody's page, which lies over the list, brings their new name.
TEST_F(PeopleListsTest, RowsHaveTheNameOfNow) {
    answers = {People("mia theo"),
               R"({"code": "0", "user_info": {"user_id": "theo", "nickname": "Theodore"}})"};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "7"});
    Await([] { return !Names().empty(); });
    // No callbacks are passed, so the list has to learn the new name by itself and not through
    // whoever asked.
    FriendsHomePageProxy::GetUserInfo("theo", {}, {});
    Await([] { return Names() == "mia Theodore "; });
    Rows()->Refresh(); // as after scrolling there and back
    EXPECT_EQ(Names(), "mia Theodore ");
}

TEST_F(PeopleListsTest, TheServerHearsWhereSomebodyWasFollowed) {
    answers = {People("mia theo")};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, "7"});
    Await([] { return !Names().empty(); });
    Rows()->Row(0)->ThisNode().GetBelow<FollowButton>()->OnTap();
    // The question for the list is already there, so back() has something to return from the
    // start, and the wait ends with the request to follow.
    Await([&] { return questions.back().path.contains("friendFollow"); });
    EXPECT_TRUE(questions.back().body.contains("user_id_f=mia")) << questions.back().body;
    EXPECT_TRUE(questions.back().body.contains("source=1")) << questions.back().body;
}

TEST_F(PeopleListsTest, SearchesOnceNobodyTypesAnyMore) {
    answers = {R"({"code": "0", "user_list": []})"};
    SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7"));
    // The first question comes from the page itself as it opens. It has to be answered before the
    // typing starts, or the counts below would mean something else.
    Await([&] { return questions.size() == 1 && !IsBusy(); });
    // Three texts, 0.3 seconds apart, take 0.9 seconds in all, and nothing may have been sent for
    // "m" or "mi" by then.
    for (const char* text : {"m", "mi", "mia"}) {
        At("ImputID")->Get<engine::InputField>()->SetText(text);
        Run(0.3);
    }
    EXPECT_EQ(questions.size(), 1u);
    Await([&] { return questions.size() == 2; });
    // A search for an earlier text could still follow, so the count has to be the same after
    // another second.
    Run(1);
    EXPECT_EQ(questions.size(), 2u);
    EXPECT_TRUE(questions[1].body.contains("mia")) << questions[1].body;
    EXPECT_FALSE(Node::FindInWorld("RecommendList"));
    SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7")); // this page suggests people
    EXPECT_TRUE(Node::FindInWorld("RecommendList"));
}

// The page of whoever was found suggests people, and leads to the next search.
TEST_F(PeopleListsTest, BackLeadsToTheSearchBefore) {
    answers = {R"({"code": "0", "user_list": []})"};
    // Looks the field up at each call, because there are two search pages in this test and the one
    // in view changes.
    auto words = [] { return At("ImputID")->Get<engine::InputField>(); };
    SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7"));
    words()->SetText("mia");
    // Hiding takes the first page out of view but keeps it with its text, so the next message
    // opens another page with an empty field.
    HiddenPages mia;
    mia.Hide();
    SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7"));
    EXPECT_EQ(words()->Text(), "");
    SendMessage(GameCustomEvent::Close_AddFriendView);
    mia.Show();
    EXPECT_EQ(words()->Text(), "mia");
}

TEST_F(PeopleListsTest, WhoMayFitIsAskedForAgainAfterARefusal) {
    AllowErrors("code:7");
    answers = {R"({"code": "7"})", R"({"code": "0", "user_list": [{"user_id": "mia"}]})"};
    SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7"));
    Await([] { return bool(Node::FindInWorld("Refused")); });
    Tap("Again");
    // One person makes two children here, so this number isn't the number of people found.
    Await([] { return At("RecommendList")->ChildCount() == 2; });
    EXPECT_FALSE(Node::FindInWorld("Refused"));
}

// From the search, people's pages lead into rooms, which it would cover.
TEST_F(PeopleListsTest, TheSearchGoesWhenItsUserDoes) {
    answers = {R"({"code": "0", "user_list": []})"};
    const Callback<> ways[] = {[] { SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true); },
                               [] { SendMessage(GameCustomEvent::ZLDynamicView); }};
    for (const auto& leave : ways) {
        SendMessage(GameCustomEvent::Open_AddFriendView, std::string("7"));
        // Without this check, a page that hadn't opened would pass for one that has closed.
        ASSERT_TRUE(Node::FindInWorld("AddFriendView"));
        leave();
        Run(0.1);
        EXPECT_FALSE(Node::FindInWorld("AddFriendView"));
    }
}

// The next page is on its way when the list is asked for anew.
TEST_F(PeopleListsTest, ANewFanKeepsNobodyFromTheTop) {
    answers = {People("ada ben cleo", 5), People("dan eve", 5)};
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{PeopleOpening::Follows, OwnId()});
    Await([] { return !Names().empty(); });
    // The order matters: the second page is asked for and held back, then cleo goes to the top,
    // then a fan arrives, and only then do replies come through.
    holds = true;
    Await([&] { return questions.size() == 2; });
    Node::FindBehaviour<PeopleList>()->PutToTop("cleo");
    Await([&] { return questions.size() == 3; });
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("mia"));
    holds = false;
    Await([&] { return questions.size() == 4; });
    AwaitAnswers();
    // Cleo moves from third place to first, ada and ben keep their order behind her, and the
    // second page follows at the end.
    EXPECT_EQ(Names(), "cleo ada ben dan eve ");
}

TEST_F(PeopleListsTest, OnlyTheUsersOwnFollowsComeInTheChosenOrder) {
    answers = {R"({"code": "0", "friend": {"total": 0, "list": []}, "user_info": {}})"};
    auto view = engine::BuildTemplate("UI/FriendsHomePage/FanAndFollow", At("UGUI/UILayerPop"))
                    ->Get<FanAndFollowView>();
    // Picks out the questions for lists by their path, so that other requests of the view don't
    // count.
    auto lists = [&] {
        std::vector<std::string> asked;
        for (std::size_t i = 0; i < questions.size(); ++i)
            if (questions[i].path.contains("friendF"))
                asked.push_back(questions[i].body);
        return asked;
    };
    // What the list that comes after the change was asked for with.
    auto order = [&](const std::function<void()>& change) {
        // Counted before the change, so that an earlier list isn't mistaken for the one the change
        // brings.
        std::size_t before = lists().size();
        change();
        Await([&] { return lists().size() > before; });
        std::string asked = lists().back();
        std::size_t at = asked.find("order_type=");
        // "order_type=" has 11 characters, so 12 take in one digit of the value, as in
        // "order_type=2". A question without it gives an empty text.
        return at == std::string::npos ? "" : asked.substr(at, 12);
    };
    EXPECT_EQ(order([&] { view->SetBtn(false, OwnId()); }), "");
    auto choice = At("UGUI/UILayerPop/FanAndFollow/Order")->Get<engine::DropDown>();
    EXPECT_EQ(order([&] { choice->SetValue(2); }), "order_type=2");
    EXPECT_EQ(order([&] { view->ShowFans(true); }), "");
    EXPECT_EQ(order([&] { view->SetBtn(false, "9"); }), "");
    // The choice outlasts the visits to the fans and to the follows of 9, where it wasn't sent.
    EXPECT_EQ(order([&] { view->SetBtn(false, OwnId()); }), "order_type=2");
}

// Their row comes with the second page only, and a search doesn't find them.
TEST_F(PeopleListsTest, WhoIsChosenStaysSoWhateverTheListShows) {
    const auto id = EnumUIController::FindFriendsController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {People("ada ben", 3), People("cleo", 3),
               R"({"code": "0", "friend": {"total": 0, "list": []}})"};
    std::string given;
    // Kept in a variable because Off has to be given the same callback as On. It writes to a
    // local, so it has to be taken off before the test returns.
    Callback<Shared<MasterData>> take(
        [&](const Shared<MasterData>& person) { given = person->nickname; });
    Watcher::On(FindFriendsController::GiftVipMaster, take);
    SendMessage(GameCustomEvent::FindFriendsView_Open, List<Text>{"cleo"});
    auto words = [](const char* node) {
        return At(node)->GetBelow<engine::Label>(Inactive::Include)->Text();
    };
    // Cleo isn't on the first page, so the wait also covers the loading of the second.
    Await([&] { return words("confirm_but") == "Give it to cleo"; });
    // Calls the field's handler for the end of typing directly, which starts the search for a name
    // that the reply doesn't have.
    At("search")->Get<engine::InputField>()->ended("zoe");
    Await([] { return bool(Node::FindInWorld("Nothing")); });
    EXPECT_EQ(words("Nothing"), "No friend of yours has this name");
    Tap("confirm_but");
    EXPECT_EQ(given, "cleo");
    Watcher::Off(FindFriendsController::GiftVipMaster, take);
}
