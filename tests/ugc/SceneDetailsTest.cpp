// The page of a room.
#include "assets/cache/ResourceManager.h"
#include "assets/cache/ResourceUtility.h"
#include "assets/download/Downloader.h"
#include "config/GameDefine.h"
#include "config/tables/CfgManager.h"
#include "config/tables/DataController.h"
#include "core/timers/TimeManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/data/Encode.h"
#include "engine/device/AssetPacks.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "social/homepage/FriendsHomePageController.h"
#include "tests/models/GltfText.h"
#include "tests/net/Api.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailPinLunPlane.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/PromptForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/HiddenPages.h"

using brask::uikit::Emvc;

namespace {

// Each test has a room, not yet opened, and the server answers all questions with the same text
// until told otherwise. The questions are kept in order, so tests read both what the page shows
// and what it asked. The closed counter goes up when the page calls back on its closing. Pages are
// opened, closed and bought from through Doors(), the one controller, whose state lasts from one
// page to the next.
class SceneDetailsTest : public Api {
protected:
    SceneDetailsTest() {
        for (auto id :
             {EnumUIController::SceneDetailsController, EnumUIController::PromptController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        room->room_id = "8";
        room->scene_id = "80";
        answers = {page}; // an answer to all that is asked at once
    }
    // The numbers lie at borders: one like more turns 999 into 1.0K, and the rooms have 5, 6, 15
    // and 16 people, where the colour of the mark changes or just doesn't. The scene starts out
    // not liked.
    static constexpr const char* page =
        R"({"code": "0", "scene_info": {"scene_id": "80", "scene_name": "Lake", "zan_num": 999, "is_stared": 2},
            "room": {"master": {"user_id": "3", "nickname": "Mia"}}, "scene": {"scene_id": "80"},
            "room_list": [{"room_id": "81", "online_count": "5"}, {"room_id": "82", "online_count": "6"},
                          {"room_id": "83", "online_count": "15"}, {"room_id": "84", "online_count": "16"}],
            "comment": {"total": 1, "list": [{"comment_id": "9", "content": "Hi", "zan_num": 2}]}})";
    // What was sent to that path last.
    std::string Asked(const std::string& path) const {
        // The latest question to the path wins, so the search runs backwards. Without one the
        // result is empty, which the tests also use to wait until something is asked.
        auto found = std::find_if(questions.rbegin(), questions.rend(), [&](const auto& question) {
            return question.path.ends_with(path);
        });
        return found == questions.rend() ? "" : found->body;
    }
    static SceneDetailsController& Doors() { return *SceneDetailsController::GetInstance(); }
    void Open() {
        Doors().JudgeToScene(room, {}, [this] { ++closed; });
        // Opening asks four questions, and the count is exact. A test that opens a second page has
        // to clear the questions first, or the four old ones would end the wait too early.
        Await([this] { return questions.size() == 4 && Node::FindInWorld("onlineList"); });
        AwaitAnswers();
    }
    // A few frames follow the last answer, since what it changes is shown after it has come.
    static void AwaitAnswers() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.1);
    }
    // A line of the page's rooms; child 0 is their template.
    static Ref<Node> Line(int number) {
        return At("onlineList/Lines/Viewport/Content")->Child(number);
    }
    // What stands before the first slash is sought at any depth of the page, the rest is a path
    // from there, as with "onlineList/Lines/Viewport/Content". The page has to be open. This one
    // hides the At that other tests use for paths such as UGUI/UILayerPop.
    static Ref<Node> At(std::string_view name) {
        return Node::FindInWorld("UISceneDetail0")
            ->FindDeep(name.substr(0, name.find('/')))
            ->Find(name.contains('/') ? name.substr(name.find('/') + 1) : "");
    }

    Shared<RoomData> room = Create<RoomData>();
    int closed = 0;
};

} // namespace

TEST_F(SceneDetailsTest, APageThatSomebodyElseClosesLeavesNothing) {
    Open();
    // The view is closed behind the controller's back. The controller must forget the scene all
    // the same, and be able to open it again.
    Emvc::Inst()->ViewMgr()->CloseView(EnumUIView::SceneDetailsView);
    EXPECT_EQ(Doors().GetSceneId(), "");
    questions.clear();
    Open();
    EXPECT_EQ(Doors().GetSceneId(), "80");
}

TEST_F(SceneDetailsTest, LikesShowAtOnceAndAreTakenBackWhenRefused) {
    Open();
    EXPECT_EQ(TextAt("dianzan_num"), "999");
    answers = {R"({"code": "7"})"};
    ExpectError("Http request complete error");
    delay = std::chrono::milliseconds(200); // otherwise the refusal may be there before one looks
    Tap("dianzanBtn");
    // The like is counted before the server has answered: 999 and 1 make 1000, shown as 1.0K.
    EXPECT_EQ(TextAt("dianzan_num"), "1.0K");
    Await([&] { return TextAt("dianzan_num") == "999"; });
    delay = {};
    // The question had said type=1, a like. With its refusal the number and the heart go back, and
    // a message tells the user.
    EXPECT_TRUE(Asked("sceneStar").contains("scene_id=80&type=1")) << Asked("sceneStar");
    EXPECT_FALSE(At("_zan")->IsActive());
    Run(0.1);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "That didn't work. Try again.");

    answers = {R"({"code": "0"})"};
    Tap("dianzanBtn");
    Tap("dianzanBtn"); // tapped twice, the like is off again
    // Four questions from opening, one for the refused like, and one for each of these two taps.
    // The number ends where it began.
    Await([&] { return questions.size() == 7; });
    EXPECT_EQ(TextAt("dianzan_num"), "999");
}

TEST_F(SceneDetailsTest, PeopleSayWhatTheyThink) {
    Open();
    auto comments = [] { return At("Comments")->ChildCount() - 1; }; // without their template
    EXPECT_EQ(comments(), 1);
    auto field = At("Field")->Get<engine::InputField>();
    answers = {R"({"code": "7"})"};
    ExpectError("Http request complete error");
    field->SetText("Lovely");
    Run(0.04);
    Tap(At("fasongBtn"));
    // The fifth question is the comment. The refusal has been dealt with once the button isn't
    // busy any more, so the field is looked at after that.
    Await([this] { return questions.size() == 5; });
    Await([] { return !At("fasongBtn")->Get<engine::Button>()->IsBusy(); });
    EXPECT_EQ(field->Text(), "Lovely") << "a refused text stays";

    auto enter = [&] {
        // The key goes the way of real input, so the field must be active to receive it.
        field->Activate();
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Enter});
    };
    answers = {R"({"code": "0", "comment": {"comment_id": "10", "content": "Lovely"}})"};
    enter();
    Await([&] { return comments() == 2; });
    // The new comment is put before everything else, even the template, so it is child 0 now.
    EXPECT_EQ(At("Comments")->Child(0)->Find("Texts/Text")->Get<engine::Label>()->Text(), "Lovely");
    EXPECT_EQ(field->Text(), "");

    answers = {R"({"code": "0", "comment": {"comment_id": "11", "content": "Cosy"}})"};
    field->SetText("Cosy");
    enter();
    // This is written before the answer to "Cosy" has been dealt with. The answer must add its
    // comment without clearing the newer text.
    field->SetText("And warm");
    Await([&] { return comments() == 3; });
    EXPECT_EQ(field->Text(), "And warm") << "the next one is being written";

    // A blank alone isn't sent, so the button never becomes busy.
    field->SetText(" ");
    enter();
    EXPECT_FALSE(At("fasongBtn")->Get<engine::Button>()->IsBusy()) << "that says nothing";
}

TEST_F(SceneDetailsTest, EmojiArePickedBelowTheFieldAndATapElsewhereOnlyEndsThat) {
    Open();
    auto emoji = At("Emoji");
    Tap(At("Smile"));
    Run(0.1);
    ASSERT_TRUE(emoji->IsActive());
    // Rows count from 0 and the template is the first child, hence the 1 that is added. Cells in a
    // row are named from "1" on.
    auto cell = [&](int row, const char* number) {
        return emoji->Find("Viewport/Content")->Children()[row + 1]->Find(number);
    };
    // There are eight in a row, so the sprite is 8 * row + number - 1. Row 1, "5" is 12 and row 3,
    // "6" is 29, the last of the thirty. Row 3, "7" would be 30 and is hidden.
    EXPECT_FALSE(cell(3, "7")->IsActive()) << "there are thirty";
    Tap(cell(1, "5"));
    Tap(cell(3, "6"));
    auto field = At("Field")->Get<engine::InputField>();
    EXPECT_EQ(field->Text(), "<sprite=12><sprite=29>");

    // An emoji counts as one letter though its text is longer: 49 letters and one emoji make 50,
    // which is full.
    field->SetText(std::string(49, 'a'));
    Tap(cell(0, "1"));
    Tap(cell(0, "1")); // the 51st letter isn't taken
    EXPECT_EQ(field->Text(), std::string(49, 'a') + "<sprite=0>");

    auto join = At("joinBtn"); // the mask lies over the button
    EXPECT_FALSE(CanTap(join));
    // The finger goes down at the button's place by hand, since the mask above is what receives
    // it. It ends the picking of emoji but neither joins the room, closes the page nor changes the
    // text.
    engine::Touch::Down(engine::Canvas::ToPixel(*join, join->Rectangle().Area().Centre()));
    Run(0.02);
    engine::Touch::Up();
    Run(0.1);
    EXPECT_FALSE(emoji->IsActive());
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0"));
    EXPECT_EQ(field->Text(), std::string(49, 'a') + "<sprite=0>");

    answers = {R"({"code": "0", "comment": {"comment_id": "10", "content": "<sprite=12>"}})"};
    Tap(At("Smile"));
    Tap(At("fasongBtn"));
    Await([&] { return field->Text().empty(); });
    Run(0.1);
    EXPECT_FALSE(emoji->IsActive());
    // The last of the 49 letters and then the emoji in its encoded form; the & shows that nothing
    // follows it in that value.
    EXPECT_TRUE(Asked("sceneComment").contains("a%3Csprite%3D0%3E&")) << Asked("sceneComment");
}

TEST_F(SceneDetailsTest, ACommentIsLikedOrDislikedNeverBoth) {
    Open();
    auto top = At("Comments")->Child(1)->Find("Texts/Top"); // child 0 is the template
    // Writes both votes as one text: the count, a "!" if the mark is full, and a blank. A like
    // with 3 and no dislikes is "3!  ", as a count of nought shows as no text.
    auto votes = [&] {
        std::string shown;
        for (const char* vote : {"Like", "Dislike"})
            shown += top->Find(std::string(vote) + "/Count")->Get<engine::Label>()->Text() +
                     (top->Find(std::string(vote) + "/Full")->IsActive() ? "! " : " ");
        return shown;
    };
    // Each line is the tap, what shows right after it, and the type that is sent: 1 for a like, 2
    // for a dislike, 0 for taking the vote back. The comment has 2 likes to begin with. Changing
    // from like to dislike takes one question, not two, and brings the likes from 3 down to 2.
    const std::tuple<const char*, const char*, int> taps[] = {
        {"Like", "3!  ", 1}, {"Dislike", "2 1! ", 2}, {"Like", "3!  ", 1},
        {"Like", "2  ", 0},  {"Dislike", "2 1! ", 2}, {"Dislike", "2  ", 0},
    };
    for (const auto& [vote, shown, sent] : taps) {
        std::size_t before = questions.size();
        Tap(top->Find(vote));
        // Checked before any waiting: the vote shows without the server's answer.
        EXPECT_EQ(votes(), shown) << vote;
        Await([&] { return questions.size() > before; });
        EXPECT_TRUE(Asked("sceneCommentStar").contains("type=" + ToText(sent)))
            << Asked("sceneCommentStar");
        AwaitAnswers();
    }
    answers = {R"({"code": "7"})"};
    ExpectError("Http request complete error");
    Tap(top->Find("Dislike"));
    // The refused dislike disappears, and the 2 likes from before remain.
    Await([&] { return votes() == "2  "; });

    const std::string refusal = answers[0];
    // The like is to be refused and the dislike accepted. Each tap waits until the question before
    // it is out, so that the answers fall to the right ones.
    answers = {refusal, R"({"code": "0"})"};
    ExpectError("Http request complete error");
    questions.clear();
    delay = std::chrono::milliseconds(100);
    Tap(top->Find("Like"));
    Await([&] { return questions.size() == 1; });
    Tap(top->Find("Dislike"));
    Await([&] { return questions.size() == 2; });
    AwaitAnswers();
    // When the refusal of the like comes, the dislike shows already. Taking back to the state
    // before the like would wipe out a vote that the server accepts.
    EXPECT_EQ(votes(), "2 1! ") << "the refusal was the other one's";
}

TEST_F(SceneDetailsTest, AVoteThatIsRefusedOnceThePageWasOpenedAnewIsTakenBackThere) {
    Open();
    auto like = [] { return At("Comments")->Child(1)->Find("Texts/Top/Like"); };
    auto shows = [&](const char* likes) {
        return At("Comments")->ChildCount() == 2 &&
               like()->Find("Count")->Get<engine::Label>()->Text() == likes;
    };
    // The first answer refuses the like, the second is for the comments that are loaded anew.
    answers = {R"({"code": "7"})", page};
    ExpectError("Http request complete error");
    questions.clear();
    delay = std::chrono::seconds(1); // the page's answer comes sooner
    Tap(like());
    // The delay is lifted only when the like has been asked, so the refusal alone is slow and the
    // new comments overtake it.
    Await([&] { return questions.size() == 1; });
    delay = {};
    At("pinlun")->Get<DetailPinLunPlane>()->Show("80");
    // The fresh comments say 2, but the vote under way is added to them, which gives 3. Then the
    // refusal has to find the new line and bring it back to 2.
    Await([&] { return shows("3"); });
    Await([&] { return shows("2"); });
}

TEST_F(SceneDetailsTest, ARoomCanBeChosenOrLeftToTheServer) {
    Open();
    const char* marks[] = {"", "Green", "Yellow", "Yellow", "Red"};
    // Up to 5 people the mark is green, at 6 and 15 it is yellow, at 16 red.
    for (int i = 1; i <= 4; ++i)
        EXPECT_TRUE(Line(i)->Find(std::string("People/") + marks[i])->IsActive()) << i;
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "81") << "the first one";
    Tap(Line(2));
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "82");
    EXPECT_FALSE(Line(1)->Find("select")->IsActive());
    // A tap on the chosen room gives the choice up. The empty id leaves it to the server which
    // room it will be.
    Tap(Line(2));
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "");
    Tap(Line(3));
    // The chosen room is static and outlives the page, so closing has to clear it.
    Tap(At("bg"));
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "") << "nobody went there";
    EXPECT_FALSE(Node::FindInWorld("UISceneDetail0"));
}

TEST_F(SceneDetailsTest, ClosingItTakesNobodysClothes) {
    // These are read on the server's side while the test changes them, hence atomic. They stand
    // before the server so that they outlive it.
    std::atomic<bool> isOpen = false;
    std::atomic<int> asked = 0;
    TestServer content([&](const TestServer::Question& question) {
        // Counts the question and then holds it back until isOpen, so both downloads are under way
        // when the page is closed.
        for (++asked; !isOpen;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const std::string name = question.path.contains("coat") ? "coat" : "lake";
        engine::BundleWriter writer({.main = "models/" + name + ".glb"});
        writer.Add("models/" + name + ".glb", GltfText().Binary());
        return TestServer::Ok(*writer.Finish());
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    room->scene_hp = "lake";
    Doors().JudgeToScene(room, {}, {});
    bool hasCoat = false;
    Downloader::ForOthers scope;
    VantaClient::ResourceUtility::GetCloth(
        "coat", [&](const std::string&, const Ref<Node>& coat) { hasCoat = bool(coat); });
    // Both have to be asked for before the tap. A download that hasn't begun couldn't show whether
    // closing the page stops it.
    Await([&] { return asked == 2 && Node::FindInWorld("UISceneDetail0"); });
    Tap(At("bg"));
    isOpen = true;
    // The coat comes although the page is gone, while the room's own bundle was dropped with it.
    Await([&] { return hasCoat; });
    EXPECT_FALSE(ResourceManager::GetInstance()->ContainsBundle("lake")) << "nobody goes there";
    AwaitWrites();
}

// Otherwise its downloads would slow down those of the next one, and fill its bar.
TEST_F(SceneDetailsTest, APageThatIsReplacedLoadsNoMore) {
    // The server sits on the first room's bundle until isOver, so that download can't end by
    // itself.
    std::atomic<bool> isAsked = false, isOver = false;
    TestServer content([&](const TestServer::Question&) {
        for (isAsked = true; !isOver;)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok("");
    });
    MainAccountData::Instance()->cdn_url = content.Address("");
    room->scene_hp = "lake";
    Doors().JudgeToScene(room, {}, {});
    Await([&] { return isAsked && Node::FindInWorld("UISceneDetail0"); });
    // A room of its own, without a scene_hp, takes the place of the first.
    room = Create<RoomData>();
    room->room_id = "9";
    Doors().JudgeToScene(room, {}, {});
    // The server still holds the first bundle back, so this wait can end only when that download
    // no longer counts as under way.
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0"));
    // Lets the waiting answer go before the server is taken down at the end of the test.
    isOver = true;
}

// Taps that are faster than the answers: what shows in the end is what the server has.
TEST_F(SceneDetailsTest, AHeartThatIsTappedTwiceShowsWhatTheServerHas) {
    AllowErrors(""); // some of the likes are refused
    const std::string yes = R"({"code": "0"})", no = R"({"code": "9"})";
    // How many taps, the server's answers, whether the mark is on in the end, and the types sent,
    // 1 for on and 2 for off. One question is under way at a time, and its answer is compared with
    // the last wish. Two taps whose first is refused need no more: off is wanted and off it is.
    // Two with yes first send "12", and if the 2 is refused the mark stays on. Three taps want on,
    // which the first yes has brought, so "1" is all.
    struct {
        int taps;
        std::vector<std::string> answers;
        bool isOn;
        std::string told;
    } cases[] = {{1, {no}, false, "1"},
                 {2, {no, no}, false, "1"},
                 {2, {yes, no}, true, "12"},
                 {2, {yes, yes}, false, "12"},
                 {3, {yes, yes}, true, "1"}};
    Open();
    for (auto [button, mark] : {std::pair("dianzanBtn", "_zan"), {"shoucangBtn", "_shoucang"}})
        for (const auto& c : cases) {
            SCOPED_TRACE(Format("{0} {1} {2}", button, c.taps, c.answers[0]));
            answers = c.answers;
            questions.clear();
            // Answers are held back until all taps are done, so each tap after the first meets a
            // question that is still open.
            holds = true;
            for (int i = 0; i < c.taps; ++i)
                Tap(&*At(button));
            holds = false;
            AwaitAnswers();
            AwaitAnswers(); // what follows from the first one
            EXPECT_EQ(At(mark)->IsActive(), c.isOn);
            std::string told;
            // The character after "type=" is taken from each question, 5 being the length of that
            // text.
            for (const auto& question : questions)
                told += question.body[question.body.find("type=") + 5];
            EXPECT_EQ(told, c.told);
            // The next case expects to begin with the mark off, so one that is on is tapped off
            // again.
            answers = {yes};
            if (c.isOn)
                Tap(&*At(button));
            AwaitAnswers();
        }
}

TEST_F(SceneDetailsTest, GivesWayToTheOwnersPageAndToARoom) {
    auto id = EnumUIController::FriendsHomePageController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Open();
    auto page = Node::FindInWorld("UISceneDetail0");
    // The owner's page hides this one and doesn't close it; when it goes, this one is back as it
    // was.
    Doors().JumpTootherMain("3");
    EXPECT_FALSE(page->IsActive());
    FriendsHomePageController::GetInstance()->ClosePageUI();
    EXPECT_TRUE(page->IsActive());
    // Once a room has loaded, the page closes and calls back. Its node lasts until the next frame,
    // hence the Run before it is looked for.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    EXPECT_EQ(closed, 1);
    Run(0.02);
    EXPECT_FALSE(Node::FindInWorld("UISceneDetail0"));
    Doors().SceneDetailDianZan(); // a finger that was on the button in this frame
}

TEST_F(SceneDetailsTest, OnlyTheLastPageThatWasAskedForOpens) {
    delay = std::chrono::milliseconds(50);
    Doors().JudgeToScene(room, {}, {});
    // The page is closed while its first question is still under way. The late answer must not
    // open it, nor lead to the questions that would follow.
    Doors().CloseScene();
    AwaitAnswers();
    EXPECT_FALSE(Node::FindInWorld("UISceneDetail0"));
    EXPECT_EQ(questions.size(), 1u);
}

TEST_F(SceneDetailsTest, ASmallPictureIsSeenLargeUntilTheNextTap) {
    // The picture is placed under its name beforehand, so nothing has to be loaded. It is 4 by 2,
    // twice as wide as high.
    ResourceManager::GetInstance()->AddTexture("pond", engine::MakeTexture(engine::Image(4, 2)),
                                               DownType::Texture);
    answers = {engine::Replace(page, R"("zan_num": 999)", R"("scene_banner": ["pond"])")};
    Open();
    Tap(At("imgList/Viewport/Content")->Child(1)); // child 0 is the template
    // Growing and shrinking take time, so the size is measured after 0.6 seconds.
    Run(0.6);
    auto large = At("playericon");
    ASSERT_TRUE(large->IsActive());
    const Vector2 size = large->Child(0)->Rectangle().Size();
    // Large means as wide as the page, with the height still half the width.
    EXPECT_NEAR(size.x, Node::FindInWorld("UISceneDetail0")->Rectangle().Width(), 1);
    EXPECT_NEAR(size.x, size.y * 2, 1);
    Tap(large);
    Run(0.6);
    EXPECT_FALSE(large->IsActive());
}

TEST_F(SceneDetailsTest, PulledDownFarEnoughItCloses) {
    Open();
    // 200 is too short a pull: the page stays, and a second after letting go nothing has been
    // closed. 900 is enough.
    EXPECT_TRUE(engine::Touch::Drag(At("parcontent"), Vector2{0, -200}));
    Run(1);
    EXPECT_EQ(closed, 0);
    EXPECT_TRUE(engine::Touch::Drag(At("parcontent"), Vector2{0, -900}));
    Run(1);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(Node::FindInWorld("UISceneDetail0"));
}

TEST_F(SceneDetailsTest, ALowVipLevelStaysOutside) {
    // The user is one level short. The tap must bring up a hint and leave the page open instead of
    // going in.
    room->vip_limit = 2;
    MainAccountData::Instance()->userBase->vip_level = 1;
    Open();
    Tap("joinBtn");
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0"));
    EXPECT_TRUE(Node::FindBehaviour<HintBillboard>());
}

TEST_F(SceneDetailsTest, WhoIsTiredRestsFirst) {
    // Going in costs 5 and the user has 4, with 2 seconds left until the next point. There can be
    // 5 at most.
    DataController::CustomArg->tl_open = true;
    DataController::CustomArg->tl_max = 5;
    DataController::CustomArg->tl_recovery_each_num = 3;
    answers = {
        engine::Replace(page, R"("room": {)",
                        R"("user_tl": {"tl": 4, "tl_left_time": 2}, "room": {"tl_need": "5", )")};
    room->room_type = int(MSceneType::DDT); // a game that takes people in without more questions
    Doors().JudgeToScene(room, {}, {});
    // Open() waits for exactly four questions. Here userTl is asked as well, so the wait is for
    // that one.
    Await([this] { return !Asked("userTl").empty() && Node::FindInWorld("onlineList"); });
    AwaitAnswers();
    EXPECT_EQ(TextAt("text_tLCost"), "-5");
    EXPECT_EQ(TextAt("text_tLNum"), "4");
    auto toast = [] { return TextAt("UGUI/UILayerSys/UniversalHnit"); };
    Tap("joinBtn");
    EXPECT_EQ(toast(), "You are too tired: rest a little first");
    {
        // The countdown has to go on while the page is hidden, and after it is shown again at the
        // end of this block.
        HiddenPages cover; // somebody's page lies over it for a moment
        cover.Hide();
        Run(0.1);
    }
    // A single frame of 2 seconds. The rest of the wait passes in one step and must still bring
    // the point, from 4 to 5.
    engine::RunFrame(2); // the phone slept
    EXPECT_EQ(TextAt("text_tLNum"), "5") << "and no more than there can be";
    Tap("joinBtn");
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UISceneDetail0")) << "one goes in";
}

TEST_F(SceneDetailsTest, ARefusedPageLeavesNothingToTheNext) {
    // The second answer claims success but has no scene_info, so it has to fail as well.
    answers = {R"({"code": "7"})", R"({"code": "0"})"}; // a refusal, and nonsense
    ExpectError("Http request complete error");
    ExpectError("scene_info");
    for (std::size_t i = 1; i <= answers.size(); ++i) {
        Doors().JudgeToScene(room, {}, [this] { ++closed; });
        // Each failed opening stops after its first question, so there is one question for each
        // round.
        Await([&] { return questions.size() == i && !IsBusy(); });
        Run(0.1);
    }
    // A room that loads later closes whatever page is open. If the failed openings had left their
    // callbacks behind, closed would count them now.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
    EXPECT_EQ(closed, 0) << "it was never open";
}

TEST_F(SceneDetailsTest, AChoiceOnOnePageIsNoneOnTheNext) {
    Open();
    Tap(Line(2));
    // The next scene has no rooms at all, so the choice of 82 can't hold there.
    answers = {
        R"({"code": "0", "scene_info": {"scene_id": "90"}, "room": {}, "room_list": [], "comment": {"list": []}})"};
    questions.clear();
    Open();
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "");
    EXPECT_TRUE(Line(0)->Find("select")->IsActive()) << "the room that is made for the first";
    // A tap on the line for a new room gives no id either: there is no room yet to name.
    Tap(Line(0));
    EXPECT_EQ(SceneDetailsController::Onlineroom_id, "");
}

TEST_F(SceneDetailsTest, ADocumentWithGapsIsFetchedToItsEnd) {
    // One element of the scene is null. It must still count towards the progress, or the bar would
    // stop short of 1.
    answers = {engine::Replace(page, R"("scene": {)", R"("scene": {"element_data": [null], )")};
    float part = 0;
    // Named so that Off can take the same callback away; it writes to a local variable.
    Callback<float> hear = [&](float now) { part = now; };
    LoadWatcher::On(LoadWatcher::LoadProgressValue, hear);
    Open();
    EXPECT_EQ(part, 1);
    LoadWatcher::Off(LoadWatcher::LoadProgressValue, hear);
}

TEST_F(SceneDetailsTest, OfTwoRoomsInAssetPacksTheLastOneOpens) {
    for (auto id : {EnumUIController::HomeController, EnumUIController::LoadController,
                    EnumUIController::RefreshSceneController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Create<Node>("Timers")->Add<brask::TimeManager>();
    *LandScapeChange::isLandscape = true; // as in the room that the user comes from
    // Keeps the old value while setting the new one. It is static, and is put back at the end for
    // the tests that follow.
    auto usesPacks = std::exchange(GameDefine::LoadFromGoogleSubpackage, true);
    auto& packs = CfgManager::Instance().dic_vantor_google_package;
    engine::AssetPacks::Pretend().folder = engine::Files::ContentFolder();
    // The first pack is ready after 0.2 seconds and the second after 0.5. The earlier room is thus
    // complete first, but must not open, since another was asked for after it.
    for (auto [id, folder, seconds] : {std::tuple("8", "scenes", 0.2f), {"9", "models", 0.5f}}) {
        packs[id] = Create<CFG_Vantor_Google_Package>();
        packs[id]->package_name = folder;
        packs[id]->is_full = "1";
        auto chosen = Create<RoomData>();
        chosen->room_id = chosen->scene_id = id;
        chosen->scene_hp = "Square"; // whose records are asked for last
        engine::AssetPacks::Pretend().seconds = seconds;
        Doors().ToSceneByGoogle(chosen, 1);
    }
    answers = {R"({"code": "7"})"}; // it is enough that the room is asked for
    AllowErrors("code:7");
    Await([this] { return !Asked("roomScene").empty(); });
    // Waiting for the first question to roomScene shows which room got through: had room 8 been
    // opened on its arrival, its id would stand here.
    EXPECT_TRUE(Asked("roomScene").contains("room_id=9")) << Asked("roomScene");
    AwaitAnswers();
    GameDefine::LoadFromGoogleSubpackage = usesPacks;
    packs.clear();
    engine::AssetPacks::Pretend() = {};
}

// The owner may have built on, or shut the room, while somebody read its page.
TEST_F(SceneDetailsTest, WhoGoesInAsksForTheRoomAsItIsNow) {
    Open();
    // Only what joining asks is to be found below. The page had a scene in its answer, yet the
    // room is asked for again.
    questions.clear();
    answers = {R"({"code": "7"})"};
    AllowErrors("code:7");
    Tap("joinBtn");
    Await([this] { return !Asked("roomScene").empty(); });
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0")) << "who is refused stays where they are";
}

// -- Buying the scene ----------------------------------------------------------------------------------------------

TEST_F(SceneDetailsTest, WhereTheButtonBuysNobodyChoosesARoom) {
    // The answer does have a room with people in it, so the list is hidden because of the sale and
    // not for want of rooms.
    answers = {
        R"({"code": "0", "goods_info": {"goods_id": "9", "goods_jb": "30", "scene": {"room_id": "8"}},
                   "room_data": {"room_id": "8", "scene_id": "80"}, "scene_info": {"scene_id": "80"},
                   "room": {"master": {"user_id": "3"}}, "scene": {"scene_id": "80"},
                   "room_list": [{"room_id": "81", "online_count": "5"}], "comment": {"total": 0, "list": []}})"};
    Doors().ShowForSale("9");
    Await([] { return Node::FindInWorld("UISceneDetail0") && TextAt("goodsPrice") == "30"; });
    AwaitAnswers();
    EXPECT_FALSE(At("onlineList")->IsActive());
}

TEST_F(SceneDetailsTest, ASceneIsBoughtOnceAndARefusalKeepsThePage) {
    Open();
    answers = {R"({"code": "0", "goods_info": {"goods_id": "9", "scene": {"room_id": "8"}}})"};
    questions.clear();
    answers = {answers[0], answers[0], R"({"code": "7"})"};
    AllowErrors("code:7");
    // Two quick calls, as from a double tap, must lead to one purchase. It is counted by its path,
    // as the goods are asked for too.
    for (int i = 0; i < 2; ++i)
        Doors().ToUgcScene("9");
    Await([] { return bool(Node::FindBehaviour<PromptForm>()); });
    EXPECT_EQ(
        std::ranges::count_if(
            questions, [](const auto& question) { return question.path.contains("shopGoodsBuy"); }),
        1);
    // What is bought is sent as a JSON list in a form field, so the expected text has to be
    // encoded the same way.
    EXPECT_TRUE(
        Asked("shopGoodsBuy")
            .contains(engine::UrlEncode(R"([{"goods_id":"9","goods_num":1,"isSelect":false}])")))
        << Asked("shopGoodsBuy");
    EXPECT_TRUE(Node::FindInWorld("UISceneDetail0"));
}

TEST_F(SceneDetailsTest, NothingIsBoughtWithoutARoomOrAfterThePage) {
    Open();
    // The goods name no room. The purchase is given up after this one question, and the user is
    // told.
    answers = {R"({"code": "0", "goods_info": {"goods_id": "9", "scene": {}}})"};
    questions.clear();
    Doors().ToUgcScene("9");
    Await([] { return bool(Node::FindBehaviour<PromptForm>()); });
    EXPECT_EQ(questions.size(), 1u);

    answers = {R"({"code": "0", "goods_info": {"goods_id": "9", "scene": {"room_id": "8"}}})"};
    delay = std::chrono::milliseconds(100);
    Doors().ToUgcScene("9");
    // Closed while the goods are still being asked for. The total of 2 is one question from each
    // call, so no purchase followed.
    Doors().CloseScene();
    AwaitAnswers();
    EXPECT_EQ(questions.size(), 2u);
}

TEST_F(SceneDetailsTest, ARefusalDoesNotReachTheNextPage) {
    Open();
    answers = {R"({"code": "7"})"};
    delay = std::chrono::milliseconds(100);
    ExpectError("Http request complete error");
    questions.clear();
    Doors().ToUgcScene("9");
    // The refusal comes after the page is closed, and must not raise a prompt over whatever the
    // user sees then.
    Doors().CloseScene();
    AwaitAnswers();
    EXPECT_FALSE(Node::FindBehaviour<PromptForm>());
}

TEST_F(SceneDetailsTest, AfterNonsenseTheUserKnowsAndCanTryAgain) {
    Open();
    const std::string
        yes = R"({"code": "0"})",
        goods = R"({"code": "0", "goods_info": {"goods_id": "9", "scene": {"room_id": "8"}}})";
    // Each list is one course of answers whose last one can't be used: no goods, goods that are a
    // number, no scene named after buying, and a scene that is a mere text.
    for (const std::vector<std::string>& given : std::vector<std::vector<std::string>>{
             {yes},
             {R"({"code": "0", "goods_info": 5})"},
             {goods, yes, R"({"code": "0", "cjb": 5})"}, // bought, but which scene is it?
             {goods, yes, R"({"code": "0", "cjb": 5, "scene_id": {}})",
              R"({"code": "0", "scene": "x"})"}}) {
        answers = given;
        questions.clear();
        Doors().ToUgcScene("9");
        Await([] { return bool(Node::FindBehaviour<PromptForm>()); });
        // As many questions as answers: each course goes on up to its bad answer and stops there.
        EXPECT_EQ(questions.size(), given.size()) << given.back();
        EXPECT_TRUE(Node::FindInWorld("UISceneDetail0")) << given.back();
        // The prompt has to be gone before the next round, which waits for one to appear and would
        // otherwise find this one.
        PromptController::Instance()->OnClosePhotoGraph();
        Run(0.02);
    }
}
