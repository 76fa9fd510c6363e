// Boards in a room: one text after the other, two boards, two fingers, and what is left when a page closes.
#include "components/boards/writing/WriteCharComponent.h"
#include "components/boards/writing/WriteCharController.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/draw/Camera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using engine::Touch;

namespace {

// The confirming button of the question that comes up when somebody leaves with a text not yet
// issued.
constexpr const char* Question = "UGUI/UILayerPop/hintbillboard/GB/Sure";

// Tests go through a board's life by its icon or by Play(), by the input field of the page that
// opens, and by the buttons "issue_but" and "Leave". The pauses of 0.5 to 0.6 s between these
// steps let the page and the camera finish their moves.
class BoardsTogetherTest : public OwnAvatar {
protected:
    BoardsTogetherTest() {
        engine::Window::SetSize(2400, 1080);
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::WriteCharController, "WriteCharController");
    }
    static Ref<WriteCharComponent> Board(const std::string& guid) {
        auto node = engine::BuildTemplate("Model/blackboard", nullptr);
        // The pos is where the writer is put, 1.4 to the side of the board's middle. The box in
        // which the icon shows reaches from -0.2 to 2.8 along the board's z, so it lies almost
        // wholly in front of it.
        PlaceThing(node, guid,
                   R"({"componentkey": "WriteCharSave", "pos": {"x": -1.4, "y": 0, "z": 0}})",
                   R"({"componentkey": "BoxExtendSave", "LocalPosition": {"x": 0, "y": 1, "z": 1.3},
                       "LocalScale": {"x": 3.6, "y": 2, "z": 3}})");
        return node->Get<WriteCharComponent>();
    }
    static Ref<Node> Icon(const Ref<WriteCharComponent>& board) {
        auto icon = board->m_TriggerExtendComponent->ClickIconBoo;
        // Null while the board shows no icon.
        return icon ? &icon->ThisNode() : Ref<Node>();
    }
    static Ref<engine::InputField> Input() { return Node::FindBehaviour<engine::InputField>(); }
    static std::string On(const Ref<WriteCharComponent>& board) {
        auto label = board->ThisNode().FindDeep("pm")->GetBelow<engine::Label>();
        return label ? label->Text() : "";
    }
};

} // namespace

TEST_F(BoardsTogetherTest, OneTextAfterTheOther) {
    auto board = Board("a");
    Run(0.5);
    // The second pass needs the icon to be back after the first text, and the new text to replace
    // the old one, not to be added to it.
    for (const char* text : {"one", "two"}) {
        ASSERT_TRUE(Icon(board));
        Tap(Icon(board));
        Run(0.6);
        ASSERT_TRUE(Input());
        Input()->SetText(text);
        Tap("issue_but");
        EXPECT_EQ(On(board), text);
        Run(0.6);
    }
}

TEST_F(BoardsTogetherTest, RoomIsMadeAtBoardsOfEverySize) {
    auto somebody = Create<Protos::RoomUserInfo>();
    somebody->UserInfo.Make().UserId = "1";
    AiController::GetInstance()->CreateRoomUser(somebody, false);
    Node& other = AiController::GetInstance()->GetAi("1")->ThisNode();
    for (float scale : {0.25f, 1.f, 3.f}) {
        auto board = Board("a" + ToText(scale));
        board->ThisNode().SetLocalScale(Vector3::One * scale);
        // Somebody already stands exactly where the writer would be put. That point scales with
        // the board, 0.35 from its middle at 0.25 and 4.2 at 3, but the gap between two people
        // must not: it stays between 0.5 and 1 in the world.
        other.SetPosition(board->ThisNode().PointToWorld({-1.4f, 0, 0}));
        board->Play();
        const float apart = Vector3::Distance(player->ThisNode().Position(), other.Position());
        EXPECT_GT(apart, 0.5f) << scale;
        EXPECT_LT(apart, 1) << scale;
    }
}

// A thumb may still be on the joystick when the other one taps the icon.
TEST_F(BoardsTogetherTest, WhoWritesDoesNotWalkOff) {
    auto hud = engine::BuildTemplate("Prefabs/Ui/HandleForm", At("UGUI/UGUIRoot"));
    Vector2 told;
    // Keeps the last input that the joystick has sent.
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told = {x, y}; }));
    auto board = Board("a");
    Run(0.5);
    const Vector2 thumb = engine::Canvas::ToPixel(*hud->Find("joystick/sensing"), {});
    Touch::Down(thumb, 1);
    Touch::Move(thumb + Vector2(0, 100), 1);
    EXPECT_GT(told.y, 0);
    board->Play();
    Run(0.1);
    // The finger was never lifted, and moves again while the page is open. The input has to be
    // zero by now and to stay so, or the avatar would walk away from the board.
    Touch::Move(thumb + Vector2(50, 100), 1);
    EXPECT_EQ(told, Vector2());
    Touch::Up(1);
}

TEST_F(BoardsTogetherTest, TheFirstOfTwoFingersCounts) {
    auto board = Board("a");
    Run(0.5);
    board->Play();
    Run(0.6);
    Input()->SetText("one");
    auto issue = At("issue_but"), leave = At("Leave");
    EXPECT_TRUE(Touch::Tap(issue));
    // The page still stands when the second tap comes, as no frame has run. The text has to be
    // issued, and leaving must not bring up the question as well.
    EXPECT_TRUE(Touch::Tap(leave)); // both in the same frame
    Run(0.5);
    EXPECT_EQ(On(board), "one");
    EXPECT_FALSE(Node::FindInWorld(Question));
}

TEST_F(BoardsTogetherTest, TheQuestionGoesWithThePage) {
    auto board = Board("a");
    Run(0.5);
    board->Play();
    Run(0.6);
    Input()->SetText("one");
    Tap("Leave");
    Run(0.5);
    EXPECT_TRUE(CanTap(At(Question)));
    // The board goes while the question is open, and takes the page with it. The question's node
    // can still be found below, so the test asks whether it can be tapped, not whether it exists.
    DestroyNow(&board->ThisNode());
    Run(0.5);
    EXPECT_FALSE(Input());
    EXPECT_FALSE(CanTap(At(Question)));
}

TEST_F(BoardsTogetherTest, WhoHasWrittenSeesTheBoard) {
    auto board = Board("a");
    Watcher::Dispatch(MessageTypes::cameratargerotatey, 0.f); // the user came from behind it
    Run(0.5);
    board->Play();
    Run(0.6);
    Tap("issue_but");
    Run(0.6);
    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    // The board's front looks along its own z, the side on which its box lies. In its local space
    // the camera has to be more than 1 in front, whichever way it looked before.
    EXPECT_GT(board->ThisNode().PointToLocal(eye.Position()).z, 1) << "it is seen from behind";
}

// The camera that the first opening took must not let go of the second one's.
TEST_F(BoardsTogetherTest, ThePageClosesAndOpensInAFrame) {
    auto board = Board("a");
    auto place = [] { return CameraController::GetInstance()->GetCamera()->ThisNode().Position(); };
    Run(0.5);
    board->Play();
    Run(0.6);
    // The camera's place with the page open, which the second opening has to reach again.
    const Vector3 before = place();
    // Closing and opening happen without a frame in between, so the end of the first opening may
    // come when the second has already taken the camera.
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        brask::events::GameCustomEvent::WriteCharView_Close);
    board->Play();
    Run(0.6);
    EXPECT_TRUE(Input());
    EXPECT_LT((place() - before).Length(), 0.01f);
}

TEST_F(BoardsTogetherTest, TwoBoardsAtOnce) {
    auto one = Board("a"), two = Board("b");
    Run(1);
    auto away = [&] {
        return (CameraController::GetInstance()->GetCamera()->ThisNode().Position() -
                player->ThisNode().Position())
            .Length();
    };
    const float before = away();
    ASSERT_TRUE(Icon(one) && Icon(two));
    // Both buttons are clicked directly and in one frame. The second board wins: the text lands on
    // it alone, and the first must not be left playing behind it.
    Icon(one)->Get<engine::Button>()->Click();
    Icon(two)->Get<engine::Button>()->Click();
    Run(0.6);
    Input()->SetText("text");
    Tap("issue_but");
    Run(0.6);
    EXPECT_EQ(On(one), "");
    EXPECT_EQ(On(two), "text");
    EXPECT_FALSE(Input());
    EXPECT_FALSE(one->isPlay() || two->isPlay());
    EXPECT_TRUE(CanTap(Icon(two)));
    // Away from the boards the camera should be as far from the avatar as it was before the page
    // opened. One that still belonged to a board would stay behind.
    player->ThisNode().SetPosition({3, 0, -3});
    Run(1);
    EXPECT_NEAR(away(), before, 0.3f) << "the camera follows again";
}
