// Letters in bottles, which must not get lost.
#include "social/bottles/DriftBottleController.h"

#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "player/PlayerCamera.h"
#include "social/bottles/DriftBottleCollider.h"
#include "social/bottles/DriftBottleThrow.h"
#include "social/bottles/DriftBottleView.h"
#include "tests/components/Downloaded.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/widgets/ScreenPart.h"

using brask::uikit::Emvc;

namespace {

// Each test begins on a shore where every bottle holds a letter. Answers of the server come from
// the list in answers, and holds keeps them back, so that a test can act while a question is still
// open.
class BottleTest : public Api {
protected:
    BottleTest() {
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::DriftBottleController,
                                                     "DriftBottleController");
        bottles = DriftBottleController::GetInstance();
        answers = {R"({"code": "0", "bottle_data": {"bottle_id": ""}})"};
        shore = Create<Node>("shore");
        Arrive();
    }
    // The letters come with the server's answers, so this returns when the last bottle has one.
    // Tests can then take a letter by its index without checking it for null.
    void Arrive() {
        bottles->Arrive(*shore, true);
        Await([&] {
            return std::ranges::all_of(bottles->Bottles(),
                                       [](const auto& one) { return bool(one.letter); });
        });
    }
    bool Send(const Shared<BottleData>& bottle, const char* answer) {
        answers = {answer};
        // The optional tells an answer of false from no answer at all. The callback writes to this
        // local variable, so the function has to wait for it before it returns.
        std::optional<bool> sent;
        bottles->Send(bottle, [&](const bool& isSent) { sent = isSent; });
        Await([&] { return sent.has_value(); });
        return *sent;
    }

    // Gives the write button of a bottle that can be tapped right now, or null if there is none,
    // which the callers check first. The name alone isn't enough, since a button may exist and yet
    // be out of reach.
    Ref<Node> ButtonOfOneAshore() {
        HaveDownloaded("piaoliuping01-3_3_10", "models/props/letter_bottle.glb",
                       "models/piaoliuping01-3_3_10.glb");
        StandOnFloor();
        // The camera gets a fixed direction, so that where the button appears on the screen
        // doesn't depend on an earlier view.
        CameraController::GetInstance()->GetPlayerCamera()->SetCameraRotate(0, 0);
        bottles->Arrive(*shore, false);
        AwaitAnswers();
        Run(1.5); // the user gets up first
        Ref<Node> write;
        for (const auto& button : Node::FindBehaviours<engine::Button>())
            if (button->ThisNode().Name() == "BottleWrite" && CanTap(&button->ThisNode()))
                write = &button->ThisNode();
        return write;
    }

    Ref<DriftBottleController> bottles;
    Ref<Node> shore;
};

} // namespace

TEST_F(BottleTest, ALetterStaysUntilTheServerHasIt) {
    auto letter = bottles->Bottles()[0].letter;
    bottles->DraftFor(letter).words = "Hello, you";
    ExpectError("Not now");
    // A refusal has to leave everything in place: the draft keeps its words, and the bottle keeps
    // the very same letter, so the user can try again.
    EXPECT_FALSE(Send(letter, R"({"code": "500", "message": "Not now"})"));
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Not now");
    EXPECT_EQ(bottles->DraftFor(letter).words, "Hello, you");
    EXPECT_EQ(bottles->Bottles()[0].letter, letter)
        << "the bottle is gone, the letter is still here";

    EXPECT_TRUE(Send(letter, R"({"code": "0"})"));
    EXPECT_EQ(bottles->DraftFor(letter).words, "");
    // Once the server has the letter, its draft is empty and its bottle too, while the bottle next
    // to it isn't touched.
    EXPECT_FALSE(bottles->Bottles()[0].letter);
    EXPECT_TRUE(bottles->Bottles()[1].letter);
}

TEST_F(BottleTest, ALetterOfManyLinesIsWhole) {
    answers = {R"({"code": "0", "user_info": {}})"};
    auto letter = Create<BottleData>();
    letter->bottle_id = "1";
    letter->master = Create<MasterData>();
    // Forty lines are more than the page shows at once. The label must still hold them all, and
    // the scroll view above it must have room to move.
    for (int i = 0; i < 40; ++i)
        letter->content = letter->content + "Dear you\n";
    auto page = At("UIDriftBottle");
    page->Find("Letters")->SetActive(true);
    auto read = page->Find("Letters/Read");
    read->Get<UIDriftBottle_read>()->Show(letter);
    Run(0.1);
    auto words = read->FindDeep("Words")->Get<engine::Label>();
    EXPECT_FALSE(words->Layout().IsCut());
    EXPECT_GT(words->ThisNode().GetAbove<engine::ScrollView>()->Room().y, 0);
}

TEST_F(BottleTest, NobodyWritesOnWhileTheAnswerGoesOut) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::ChatController,
                                                 "ChatController");
    auto letter = bottles->Bottles()[0].letter;
    // With an id and a master this is somebody else's letter, so sending it is an answer and not a
    // new bottle.
    letter->bottle_id = "5";
    letter->master = Create<MasterData>();
    letter->master->user_id = "8";
    bottles->DraftFor(letter).words = "Hello, you";
    answers = {R"({"code": "500", "message": "Not now"})"};
    ExpectError("Not now");
    // The answer has to be held back before Send, or it could arrive before the test has seen that
    // the screen is busy. Even a refusal must end that state, as the last check shows.
    holds = true;
    bottles->Send(letter, {});
    Run(0.1);
    EXPECT_TRUE(IsBusy()) << "the letter closes with the answer, and all that is in it goes";
    holds = false;
    AwaitAnswers();
    EXPECT_FALSE(IsBusy());
}

TEST_F(BottleTest, WhoHasGoneToAnotherPlaceThrowsNothingThere) {
    HaveDownloaded("w_throwbottle", "models/clips/w_throwbottle.glb");
    auto stand = [] { PlayerController::GetInstance()->SetRole(MakePlayer("FE_standard")); };
    for (bool leaves : {true, false}) {
        stand();
        // The flag serves as the index: the first round takes bottle 1 and the second bottle 0.
        // Each round needs a letter of its own, since a letter that was sent leaves its bottle.
        auto letter = bottles->Bottles()[leaves].letter;
        bottles->DraftFor(letter).words = "Hello, you";
        holds = true;
        bottles->Send(letter, {});
        // In the first round the user gets a new player between the sending and the answer, as
        // after a change of place. The throw must not start on that one. In the second round the
        // player stays and has to throw.
        if (leaves)
            stand();
        holds = false;
        AwaitAnswers();
        EXPECT_EQ(!OwnPlayer()->Get<DriftBottleThrow>(), leaves);
    }
}

TEST_F(BottleTest, AThumbThatWaitsLeadsOnAfterTheThrow) {
    HaveDownloaded("w_throwbottle", "models/clips/w_throwbottle.glb");
    auto player = StandOnFloor("FE_standard");
    ExpectError("Can't find prefab"); // the clip alone is there
    DriftBottleThrow::Begin(player);
    Run(0.5);
    // The stick is pushed half a second into the throw and never again. After 1.5 seconds the
    // player still stands, and after 3 seconds walks, so the input has to be kept and not dropped.
    PlayerController::GetInstance()->SetInput(0, 1);
    Run(1);
    EXPECT_FALSE(player->IsMoving()) << "walks off with the bottle in the hand";
    Run(1.5);
    EXPECT_TRUE(player->IsMoving());
}

TEST_F(BottleTest, WhoLeavesTakesNothingAlong) {
    holds = true;
    // The letters are asked for, and the user leaves before the answers are let go. Answers that
    // come late must not fill the bottles again, but a new arrival, at the end, must.
    bottles->Arrive(*shore, true);
    bottles->Leave();
    holds = false;
    Run(1.5);
    for (const auto& one : bottles->Bottles())
        EXPECT_FALSE(one.letter) << "it came when nobody was there any more";
    Arrive();
}

// Another thumb may hold the stick while the album is open.
TEST_F(BottleTest, TheAlbumClosesWithTheLetterThatItIsFor) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::PhotoVideoController,
                                                 "PhotoVideoController");
    answers = {R"({"code": "0", "album": []})"};
    auto page = At("UGUI/UILayerPop/DriftBottleView/UIDriftBottle")->Get<UIDriftBottle>();
    page->Write(bottles->Bottles()[0].letter);
    page->ThisNode().GetBelow<UIDriftBottle_write>()->Btn_Photot();
    EXPECT_TRUE(Node::FindInWorld("UIPhotoVideo"));
    // The album was opened from the letter, so leaving the shore has to close it as well and not
    // just the letter's own page.
    bottles->Leave();
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIPhotoVideo"));
}

TEST_F(BottleTest, WhereTwoShoresTouchTheyGoWithTheLast) {
    auto user = MakePlayer();
    PlayerController::GetInstance()->SetRole(user);
    Ref<engine::Collider> body = user->ThisNode().Add<engine::BoxCollider>();
    auto here = shore->Add<DriftBottleCollider>();
    auto there = Create<Node>("next shore")->Add<DriftBottleCollider>();
    auto haveCome = [&] {
        return std::ranges::all_of(bottles->Bottles(),
                                   [](const auto& b) { return bool(b.letter); });
    };
    // The trigger methods are called directly, so no physics has to run. The second shore takes
    // over, and leaving the first one afterwards must change nothing.
    here->OnTriggerEnter(body);
    there->OnTriggerEnter(body);
    Await(haveCome);
    here->OnTriggerExit(body);
    EXPECT_TRUE(haveCome()) << "the user is still at the other one";
    // A shore that is destroyed sends no exit for the user, yet its letters have to go as they
    // would after one.
    Destroy(&there->ThisNode());
    Run(0.1);
    EXPECT_FALSE(haveCome());
}

TEST_F(BottleTest, ItsButtonStaysUnderTheFinger) {
    auto write = ButtonOfOneAshore();
    ASSERT_TRUE(write);
    engine::Touch::Down(engine::Canvas::ToPixel(*write, write->Rectangle().Area().Centre()));
    // The camera turns while the finger is down, which would move a button that follows its
    // bottle. The tap still has to count when the finger is lifted.
    CameraController::GetInstance()->GetPlayerCamera()->SetCameraRotate(20, 0);
    Run(0.3);
    engine::Touch::Up();
    Run(0.1);
    EXPECT_TRUE(Node::FindBehaviour<UIDriftBottle_write>()->ThisNode().IsActive());
}

TEST_F(BottleTest, ItsButtonKeepsOffTheStickAndOtherButtons) {
    auto write = ButtonOfOneAshore();
    ASSERT_TRUE(write);
    auto page = At("UGUI/UGUIRoot");
    for (bool isStick : {true, false}) {
        const engine::Rect area = write->Rectangle().AreaIn(*page),
                           screen = page->Rectangle().Area();
        auto other = Create<Node>("other", page);
        other->AddRectangle().SetAnchors({0, 0}, {0, 0});
        other->Rectangle().SetPivot({1, 0});
        // With the pivot at the lower right, this is the right edge of the other part. It lies a
        // quarter into the button: for a button from 400 to 600 the part ends at 450. Its height
        // reaches the button's middle, so the two surely overlap until the button gives way.
        other->Rectangle().SetAnchoredPosition({area.x + area.width / 4 - screen.x, 0});
        other->Rectangle().SetSize({300, area.Centre().y - screen.y});
        other->Add<ScreenPart>()->rank = isStick ? ScreenRank::Panel : ScreenRank::Button;
        Run(0.3);
        EXPECT_TRUE(CanTap(write));
        EXPECT_FALSE(write->Rectangle().AreaIn(*page).Overlaps(other->Rectangle().AreaIn(*page)));
        Destroy(other);
        // Gives the button time to settle again, because the next round measures its place anew.
        Run(0.3);
    }
}
