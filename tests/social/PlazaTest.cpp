// The plaza of friends, for somebody who has signed in at the local server and whom Mia and Theo follow back.
#include "account/LoginInData.h"
#include "account/SignIn.h"
#include "avatar/body/CustomRoleController.h"
#include "chat/panel/ExpressionGridRect.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/animation/Timeline.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/files/Preferences.h"
#include "engine/input/Touch.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "net/http/SharedCall.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/plaza/AddPersonLayout.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/PlazaRecords.h"
#include "social/plaza/PlazaStage.h"
#include "social/plaza/ZLDynamicController.h"
#include "social/plaza/ZLDynamicView.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tour/MakeTrouble.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/BackKey.h"

using brask::uikit::Emvc;
using engine::Touch;

namespace {

// The fixture signs in at the local server, makes friends of the user's fans and opens the plaza
// by its message. A test body starts once Theo and the user have a body; Mia may still be without
// one, so tests that need hers wait for it. The helpers search the world anew at each call, so
// they tell who stands there at that moment and not who stood there before.
class PlazaTest : public NetworkTest {
protected:
    PlazaTest() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        // The member `local` is built before this body runs, so its address is known here. The
        // setting has to be in place before MainLogin, which is the first step to go out to the
        // server.
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        bool isThere = false;
        SignIn::GetInstance()->MainLogin([&] { isThere = true; }, {});
        Await([&] { return isThere; });
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "guest one"; // who is known here
        bool isIn = false;
        SignIn::GetInstance()->Login([&] { isIn = true; }, data, {});
        Await([&] { return isIn; });
        // Following comes before the plaza opens, so that the friends are already made when it
        // asks who they are. The wait for Theo below would not end without it.
        FollowFans();
        auto id = EnumUIController::ZLDynamicController;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        SendMessage(GameCustomEvent::ZLDynamicView);
        Await([] { return Person("Theo") && Person("Theo")->ThisNode().GetBelow<Body>(); });
        Await([] { return bool(Own()->ThisNode().GetBelow<Body>()); });
    }
    ~PlazaTest() override { Close(); }
    // Two calls in a row: the first collects the ids of up to nine fans, joined with a comma after
    // each, such as "4,7,", and the second follows them together. The wait in between ends only
    // when an id has come, so the user needs at least one fan. Both callbacks write to locals by
    // reference, which holds because the waits keep this frame alive.
    static void FollowFans() { // back, since the server gives some to everybody
        std::string ids;
        SharedCall::Ask("circle/friendFansList", {{"page", 1}, {"pageSize", 9}},
                        Callback<Json>([&](const Json& reply) {
                            for (const Json& fan : reply["friend"]["list"].Items())
                                ids += fan["user_id"].AsText() + ",";
                        }),
                        &SharedCall::Ignore);
        Await([&] { return !ids.empty(); });
        bool isDone = false;
        SharedCall::Ask("circle/friendFollowMulti", {{"uids", ids}},
                        Callback<Json>([&](const Json&) { isDone = true; }), &SharedCall::Ignore);
        Await([&] { return isDone; });
    }
    void Close() {
        // The controller's pointer is emptied before the view is closed. A test may therefore call
        // this and the destructor may call it again: the second time there is no view and just the
        // short run remains.
        if (auto view = std::exchange(ZLDynamicController::GetInstance()->zLDynamicView, nullptr))
            brask::uikit::UIManager::Inst()->CloseView(view);
        Run(0.1);
    }

    using Body = VantaClient::CustomRoleController;
    // Gives an empty reference when nobody has that nickname, so a caller has to check it or to
    // have waited for that person before reaching through it.
    static Ref<PersonUserInfoItem> Person(const std::string& name) {
        for (const auto& person : Node::FindBehaviours<PersonUserInfoItem>())
            if (person->Person()->nickname == name)
                return person;
        return {};
    }
    static Ref<PersonUserInfoItem> Own() {
        for (const auto& person : Node::FindBehaviours<PersonUserInfoItem>())
            if (person->Person()->user_id == OwnId())
                return person;
        return {};
    }
    // The pose is known by the name of the child node that begins with "state_". The text is empty
    // while there is no such child, which the tests use to tell that a person isn't ready.
    static std::string State(const Ref<PersonUserInfoItem>& person) {
        for (Node* child : person->ThisNode().Children())
            if (child->Name().starts_with("state_"))
                return child->Name();
        return "";
    }
    static std::string Figure(const char* name) {
        return Person(name)->ThisNode().GetBelow<Body>()->ThisNode().Name();
    }

    // Members outlive the destructor's body, so the server still answers while Close() takes the
    // plaza down.
    LocalServer local;
};

} // namespace

TEST_F(PlazaTest, MenAndWomenStandAsSuch) {
    Await([] { return bool(Person("Mia")->ThisNode().GetBelow<Body>()); });
    EXPECT_EQ(Figure("Theo"), "Man");
    EXPECT_EQ(Figure("Mia"), "FE_standard");
}

TEST_F(PlazaTest, FriendsGetTheirModelsOneAfterTheOther) {
    auto count = [] { return Node::FindBehaviours<Body>().size(); };
    // This is the number that stands when the fixture is done, the user's own included. Three are
    // demanded because with fewer there would hardly be an order to observe.
    const std::size_t all = count();
    ASSERT_GE(all, 3u);
    Close();
    const std::size_t none = count();
    SendMessage(GameCustomEvent::ZLDynamicView);
    std::size_t before = none;
    // The condition checks as well as waits: from one call to the next the count may grow by one
    // at most. From none, 0, 1, 2, 3 passes, while a jump from 1 to 3 fails since 3 is more than 1
    // + 1.
    Await([&] {
        const std::size_t now = count();
        EXPECT_LE(now, before + 1) << "in one frame";
        before = now;
        return now >= all;
    });
}

TEST_F(PlazaTest, WhoeverStaysAwayIsAskedForAgain) {
    // The first round taps "mine" to have the list asked for again, the second leaves the page
    // alone and expects it to ask by itself. The refusal holds for one request, so the next one
    // can succeed in both.
    for (bool waits : {false, true}) {
        Close();
        MakeTrouble("circle/friendList", "refuse=500&times=1");
        ExpectError("error code:500");
        SendMessage(GameCustomEvent::ZLDynamicView);
        // The hint shows that the refusal has arrived. Without this wait the next check would pass
        // merely because no answer was there yet.
        Await([] { return bool(Node::FindBehaviour<UniversalHnit>()); });
        EXPECT_FALSE(Own());
        if (!waits)
            Tap("mine");
        Await([] { return Own() && Person("Theo"); });
    }
}

TEST_F(PlazaTest, FriendsComeAndGoWhileTheUserIsThere) {
    // The id is copied first: once Theo has left, there is no item to read it from.
    const std::string theo = Person("Theo")->Person()->user_id;
    MakingFriendProxy::CancelConcernFriend(theo);
    // The user and Mia must be there too, so a plaza that is empty for a moment while it changes
    // doesn't count as Theo having left.
    Await([] { return Own() && Person("Mia") && !Person("Theo"); });
    MakingFriendProxy::ConcernFriend(theo, MakingFriendProxy::None);
    Await([] { return bool(Person("Theo")); });
}

TEST_F(PlazaTest, OnlyWhoNeverHadFriendsIsToldHowToFindSome) {
    for (const char* name : {"Theo", "Mia", "Pepper"}) {
        MakingFriendProxy::CancelConcernFriend(Person(name)->Person()->user_id);
        Await([=] { return Own() && !Person(name); });
    }
    // With the three gone the guide still stays away. The same plaza shows it after the stored
    // entry is deleted, so it is that entry and not the lack of friends alone that decides.
    EXPECT_FALSE(Node::FindInWorld("newGuide"));
    Close();
    engine::Preferences::Default().Delete("qbLx"); // as on a newcomer's phone
    SendMessage(GameCustomEvent::ZLDynamicView);
    Await([] { return bool(Node::FindInWorld("newGuide")); });
}

// Brings the page and the server apart: Theo leaves the plaza, then is followed again by a call
// that the page isn't told of. The server counts him as a friend while the plaza doesn't show him,
// and each test then announces a new fan and expects him to come.
struct FollowedBackTest : PlazaTest {
    // Initialised after the PlazaTest part is complete and before the body below removes Theo,
    // which is the one moment at which this lookup can work.
    const std::string theo = Person("Theo")->Person()->user_id;

    FollowedBackTest() {
        MakingFriendProxy::CancelConcernFriend(theo);
        Await([] { return Own() && Person("Mia") && !Person("Theo"); });
        bool isDone = false; // asked directly, so that this page hears nothing of it
        SharedCall::Ask("circle/friendFollowMulti", {{"uids", theo}},
                        Callback<Json>([&](const Json&) { isDone = true; }), &SharedCall::Ignore);
        Await([&] { return isDone; });
    }
};

TEST_F(FollowedBackTest, WhileThereWasNoLinkTheyComeAfterwards) {
    AllowErrors("code:7");
    // The first list after the announcement is refused, so Theo can come only by a further
    // request. The announcement carries an empty id, hence nothing in it names him.
    local.Make("circle/friendList", "refuse=7&times=1");
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string());
    Await([] { return bool(Person("Theo")); });
}

TEST_F(FollowedBackTest, AnotherFanLosesNobody) {
    AllowErrors("code:7");
    local.Make("circle/friendList", "refuse=7&times=1");
    Watcher::Dispatch(MakingFriendProxy::NewFan, theo);
    // The refusal has to be used up by Theo's own announcement. If the second one went out
    // earlier, the two could share a request and the test would no longer show that Theo is
    // remembered while "somebody" is announced.
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Run(0.1);
    Watcher::Dispatch(MakingFriendProxy::NewFan, std::string("somebody"));
    Await([] { return bool(Person("Theo")); });
}

TEST_F(FollowedBackTest, TheyComeWhileTheUserIsThere) {
    // The list is held back, so it was asked for before the user picks a new state and arrives
    // after that state is saved.
    local.Make("circle/friendList", "late=2&times=1");
    Watcher::Dispatch(MakingFriendProxy::NewFan, theo);
    Run(0.1);
    Tap("mine");
    Run(0.2);
    // Picks a state other than the present one, since choosing the same again would leave nothing
    // to compare.
    Tap(State(Own()) == "state_disco" ? "4" : "1");
    Tap("State(Clone)");
    const std::string chosen = State(Own());
    Tap("thisSure");
    Await([] { return !Node::FindInWorld("SelfCard"); });
    // Theo's coming is the sign that the late list has been taken in. Comparing earlier would
    // prove nothing, and the state must not be empty because the user's person may be between two
    // figures.
    Await([] { return Person("Theo") && !State(Own()).empty(); });
    EXPECT_EQ(State(Own()), chosen) << "that list is older";
}

TEST_F(PlazaTest, WhoIsStillBeingDressedComesAlthoughTheListComesAnew) {
    auto mia = Person("Mia")->Person();
    mia->mould->mould_wear = R"({"clothSave": [{"id": 9, "strValue": "no_such_hat"}]})";
    AllowErrors("no_such_hat"); // looking for the hat takes a while
    // The second call comes while the dressing begun by the first is still going on. It must
    // neither end that work nor leave her without a body.
    for (int times = 0; times < 2; ++times)
        Node::FindBehaviour<PlazaStage>()->Place({mia}, At("PersonsUI"));
    Run(0.02);
    ASSERT_FALSE(Person("Mia")->ThisNode().GetBelow<Body>()) << "she isn't dressed yet";
    Await([] { return bool(Person("Mia")->ThisNode().GetBelow<Body>()); });
}

TEST_F(PlazaTest, WhoIsDressedBehindACardStandsThereAfterwards) {
    auto theo = Person("Theo")->Person(), mia = Person("Mia")->Person();
    mia->mould->mould_wear = R"({"clothSave": [{"id": 9, "strValue": "no_such_hat"}]})";
    AllowErrors("no_such_hat"); // looking for the hat takes a while
    Node::FindBehaviour<PlazaStage>()->Place({theo, mia}, At("PersonsUI"));
    Run(0.05); // each of them begins in a frame of their own
    // The reference is taken before the card opens, because the card switches her node off. For
    // the same reason the search for her body has to include inactive nodes.
    const auto late = Person("Mia");
    Person("Theo")->ClickImageCard();
    ASSERT_FALSE(late->ThisNode().IsActive());
    Await([&] { return bool(late->ThisNode().GetBelow<Body>(engine::Inactive::Include)); });
    ZLDynamicController::GetInstance()->zLDynamicView->CloseCard();
    Run(0.5);
    auto state = late->ThisNode().Find(State(late));
    ASSERT_TRUE(state);
    EXPECT_TRUE(state->Get<engine::Timeline>()->IsPlaying()) << "her arms hang in the air";
}

TEST_F(PlazaTest, ARefusedStateIsNotTaken) {
    std::string before = State(Own());
    // Opens the user's card, picks a state that differs from `before` and applies it to the
    // figure, without saving. The first round has the saving refused and the second lets it
    // through.
    auto choose = [&] {
        Tap("mine");
        Run(0.5);
        Tap(before == "state_disco" ? "4" : "1");
        Tap("State(Clone)");
        EXPECT_NE(State(Own()), before);
    };
    choose();
    ExpectError("error code:7");
    local.Make("user/userStateSet", "refuse=7&times=1");
    Tap("thisSure");
    auto save = At("thisSure")->Get<engine::Button>();
    // The button is busy until the answer is in. Only then does it mean something that the card is
    // still open.
    Await([&] { return !save->IsBusy(); });
    EXPECT_TRUE(Node::FindInWorld("SelfCard")) << "one may try again";
    ZLDynamicController::GetInstance()->zLDynamicView->CloseCard();
    Run(0.5);
    EXPECT_EQ(State(Own()), before);

    choose();
    Tap("thisSure");
    Await([] { return !Node::FindInWorld("SelfCard"); });
    EXPECT_NE(State(Own()), before);
}

TEST_F(PlazaTest, ARefusedMessageToAFriendIsTold) {
    ExpectError("error code:7");
    local.Make("user/userComment", "refuse=7&times=1");
    // Nothing is passed that could react to the refusal, so the hint has to come without the
    // caller's help.
    ZLDynamicProxy::AddLeaveMessage(Person("Theo")->Person()->user_id, "Hello", {}, {});
    Await([] { return bool(Node::FindBehaviour<UniversalHnit>()); });
}

TEST_F(PlazaTest, EnterSendsAMessageToAFriend) {
    Person("Theo")->ClickImageCard();
    Run(0.5);
    auto field = At("MP_InputField")->Get<engine::InputField>();
    field->SetText("Lovely song");
    field->submitted(field->Text());
    Await([] { return bool(Node::FindInWorld("MessageBoard(Clone)")); });
}

TEST_F(PlazaTest, ARefusedBoardComesLater) {
    // A message is left first, so that there is something for the board to show. The refusal then
    // meets the first request for it and the board has to come by a later one.
    ZLDynamicProxy::AddLeaveMessage(Person("Theo")->Person()->user_id, "Lovely song", {}, {});
    ExpectError("error code:7");
    local.Make("user/userCommentList", "refuse=7&times=1");
    Person("Theo")->ClickImageCard();
    Await([] { return bool(Node::FindInWorld("MessageBoard(Clone)")); });
}

TEST_F(PlazaTest, FromFarAwayWhatTheySayCanStillBeRead) {
    // As far away as fingers can take it.
    CameraPersonUI::Instance()->Get<engine::Camera>()->size = 7;
    Run(0.1);
    std::vector<std::pair<float, float>> widths; // where each begins and ends
    for (const auto& label : Node::FindBehaviours<AddPersonLayout>()) {
        const Node& node = label->ThisNode();
        // The width is scaled like the label: a speech 2 wide at scale 1.5 around x = 3 reaches
        // from 1.5 to 4.5.
        const float half = node.Find("Speech")->Rectangle().Width() / 2 * node.LocalScale().x;
        EXPECT_GT(half, 0);
        widths.emplace_back(node.LocalPosition().x - half, node.LocalPosition().x + half);
    }
    // Once they are sorted by their left ends, comparing neighbours is enough: if each begins
    // where the one before has ended or later, no two overlap.
    std::ranges::sort(widths);
    ASSERT_GE(widths.size(), 2u);
    for (std::size_t i = 1; i < widths.size(); ++i)
        EXPECT_GE(widths[i].first, widths[i - 1].second);
}

TEST_F(PlazaTest, TwoFingersAreNoTap) {
    auto camera = CameraPersonUI::Instance()->Get<engine::Camera>();
    Vector3 at = camera->WorldToScreen(Own()->ThisNode().Position() + Vector3::Up);
    Touch::Down({at.x, at.y});
    Run(0.05);
    // The second finger comes down while the first rests on the user and leaves before it. Lifting
    // the first then must not count as a tap. The single finger afterwards touches the same point
    // and does open the card, which shows that the point was well aimed.
    Touch::Down({at.x + 100, at.y}, 2);
    Run(0.05);
    Touch::Up(2);
    Run(0.05);
    Touch::Up();
    Run(0.05);
    EXPECT_FALSE(Node::FindInWorld("SelfCard"));
    Touch::Down({at.x, at.y});
    Run(0.05);
    Touch::Up();
    Run(0.05);
    EXPECT_TRUE(Node::FindInWorld("SelfCard"));
}

TEST_F(PlazaTest, OneWritesAboveTheEmoji) {
    Person("Theo")->ClickImageCard();
    Run(0.5);
    Await([] { return bool(Touch::CanReach(At("EmojiButton"))); }); // the card asks for more
    Tap("EmojiButton");
    Run(0.5);
    EXPECT_TRUE(Touch::CanReach(At("SendButton")));
    ASSERT_TRUE(BackKey::Button());
    BackKey::Button()->Click();
    Run(0.5);
    // Zero is where the foot rests with the emoji closed. They are closed in two ways here, first
    // by the back key and then by a tap into the field, and both must bring it back there.
    EXPECT_EQ(At("Foot")->Rectangle().AnchoredPosition().y, 0) << "the back key closes them first";
    EXPECT_FALSE(BackKey::Button()) << "it would open them again";
    Tap("EmojiButton");
    Run(0.5);
    Tap("MP_InputField");
    Run(0.5);
    EXPECT_EQ(At("Foot")->Rectangle().AnchoredPosition().y, 0) << "they are closed";
}

TEST_F(PlazaTest, AnEmojiGoesInWholeOrNotAtAll) {
    Person("Theo")->ClickImageCard();
    Run(0.5);
    Await([] { return bool(Touch::CanReach(At("EmojiButton"))); });
    auto field = At("MP_InputField")->Get<engine::InputField>();
    // Leaves room for 12 characters. "<sprite=0>" takes 10, so the first tap fits and leaves 2,
    // and the second must change nothing instead of adding a piece of the tag.
    const std::string text(field->Rules().limit - 12, 'a');
    field->SetText(text);
    Tap("EmojiButton");
    Run(0.5);
    for (int times = 0; times < 2; ++times)
        Tap(&Node::FindBehaviour<ExpressionGridItem>()->ThisNode());
    EXPECT_EQ(field->Text(), text + "<sprite=0>");
    Tap("SendButton");
    Run(0.5);
    EXPECT_FALSE(Touch::CanReach(&Node::FindBehaviour<ExpressionGridItem>()->ThisNode()))
        << "they lie over what was said";
}

// For instance into a friend's room, whose light is there before the frame ends.
TEST_F(PlazaTest, WhoeverIsCalledAwayHasTheLightOfTheNextPlace) {
    // Done by hand because Close() lets time pass: the new light has to be set after the view is
    // closed and before the next frame. What the plaza still does in later frames must not touch
    // the 7.
    auto view = std::exchange(ZLDynamicController::GetInstance()->zLDynamicView, nullptr);
    brask::uikit::UIManager::Inst()->CloseView(view);
    engine::Environment::Now().ambientIntensity = 7;
    Run(0.1);
    EXPECT_EQ(engine::Environment::Now().ambientIntensity, 7);
}

TEST_F(PlazaTest, NothingOfItStays) {
    // The fog is checked while the plaza is open, so that its absence at the end shows that
    // closing has switched it off.
    EXPECT_TRUE(engine::Environment::Now().fog.on);
    Close();
    EXPECT_FALSE(CameraPersonUI::Instance());
    EXPECT_TRUE(Node::FindBehaviours<Body>().empty());
    EXPECT_FALSE(Node::FindInWorld("QBPersons"));
    EXPECT_FALSE(engine::Environment::Now().fog.on);
}
