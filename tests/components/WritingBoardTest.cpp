// Boards to write on: the page, what may not be shown, and what others wrote before.
#include "components/boards/RoomBoards.h"
#include "components/boards/writing/WriteCharComponent.h"
#include "components/boards/writing/WriteCharController.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "core/events/Watcher.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Rectangle.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "room/SharedKeys.h"
#include "room/Whereabouts.h"
#include "tests/components/Thing.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

namespace {

// Writes on blackboards through their page and through messages, then reads the text back from the
// board's label. Play opens the page, which needs a moment of Run before Input finds its field,
// and issue_but publishes what was typed. Texts also arrive from the state of the room and its
// users when a room is joined, or by a single shared message. RoomBoards keeps them by guid
// between joining and leaving, so boards built later get theirs too.
class WritingBoardTest : public UiRoots {
protected:
    WritingBoardTest() {
        engine::Window::SetSize(2400, 1080);
        MainAccountData::Instance() = Create<MainAccountData>();
        // Play can bring up the page only once its controller is registered.
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::WriteCharController, "WriteCharController");
    }
    static Ref<WriteCharComponent> Board(const std::string& guid) {
        auto node = engine::BuildTemplate("Model/blackboard", nullptr);
        PlaceThing(node, guid, R"({"componentkey": "WriteCharSave"})");
        return node->Get<WriteCharComponent>();
    }
    // What stands on the board; "" while it is hidden.
    static std::string On(const Ref<WriteCharComponent>& board) {
        // GetBelow finds no label while the text is hidden, so a hidden board and an empty text
        // both read as "".
        auto label = board->ThisNode().FindDeep("pm")->GetBelow<engine::Label>();
        return label ? label->Text() : "";
    }
    static std::string Message(const std::string& guid, const std::string& text) {
        Protos::WriteCharClient message;
        message.Guid = guid;
        message.Content = text;
        return message.Serialize();
    }
    static Ref<Node> Page(const std::string& part = "") {
        return Node::FindInWorld("UGUI/UILayerPop/WriteCharView" + part);
    }
    static Ref<engine::InputField> Input() { return Node::FindBehaviour<engine::InputField>(); }
};

} // namespace

TEST_F(WritingBoardTest, EverybodyReadsWhatIsPublished) {
    auto board = Board("a"), other = Board("b");
    EXPECT_EQ(On(board), "");
    board->Play();
    Run(0.1);
    ASSERT_TRUE(Input());
    EXPECT_EQ(Input()->Text(), "");
    Input()->SetText("Tea <b>at</b> five");
    Tap("issue_but");
    // The board shows the text at once, while the page needs another moment to close. Tags stay as
    // typed characters, and the second board proves that the guid decides who gets the text.
    EXPECT_EQ(On(board), "Tea <b>at</b> five");
    EXPECT_EQ(On(other), "");
    Run(0.1);
    EXPECT_FALSE(Input()) << "the page is closed";

    board->Play(); // the second time the page begins with that text
    Run(0.1);
    EXPECT_EQ(Input()->Text(), "Tea <b>at</b> five");
    Tap("clearContent_but");
    Tap("issue_but");
    EXPECT_EQ(On(board), "");
}

TEST_F(WritingBoardTest, KeepsWhatMayNotBeShownAndSaysSo) {
    auto word = Create<CFG_Vantor_Shield_Word>();
    word->word = "ugly";
    // The list of forbidden words belongs to the whole program, so the old one is kept and put
    // back at the end.
    auto before = std::exchange(CfgManager::Instance().dic_vantor_shield_word, {word});
    auto board = Board("a");
    board->Play();
    Run(0.1);
    Input()->SetText("an ugly word");
    Tap("issue_but");
    EXPECT_EQ(On(board), "");
    // A refused text leaves the page open with the words still in it, so the user can change them.
    // Editing removes the mark at once, before anything is published again.
    ASSERT_TRUE(Input());
    EXPECT_EQ(Input()->Text(), "an ugly word");
    EXPECT_TRUE(At("Wrong"));
    Input()->SetText("a nice word");
    EXPECT_FALSE(Node::FindInWorld("Wrong"));
    Tap("issue_but");
    EXPECT_EQ(On(board), "a nice word");
    CfgManager::Instance().dic_vantor_shield_word = before;
}

TEST_F(WritingBoardTest, ThePageGoesWithItsBoard) {
    auto board = Board("a");
    board->Play();
    Run(0.1);
    EXPECT_TRUE(Input());
    // The page is not part of the board's node, so it has to notice by itself that its board is
    // gone.
    DestroyNow(&board->ThisNode());
    Run(0.1);
    EXPECT_FALSE(Input());
}

// They are asked whether to leave, which isn't the question of the page's own button.
TEST_F(WritingBoardTest, NobodyIsTakenAwayFromATextUnasked) {
    auto board = Board("a");
    board->Play();
    Run(0.1);
    Input()->SetText("a begun text");
    int left = 0;
    // Both questions are open in each pass: the page's own, then the one about leaving the room.
    // After "Stay" the text must still be there and the action not done, which the checks in the
    // second pass show. After "Leave" it has run exactly once and the page is closed.
    for (const char* answer : {"Stay", "Leave"}) {
        ASSERT_TRUE(Input());
        EXPECT_EQ(Input()->Text(), "a begun text");
        Tap(Page()->FindDeep("Leave"));
        Run(0.5); // the page asks whether they are sure
        Whereabouts::LeaveFirst([&] { ++left; });
        Run(0.5);
        EXPECT_EQ(left, 0);
        Tap(std::string("UGUI/UILayerPop/LeaveQuestion/Box/Buttons/") + answer);
        Run(0.5);
        EXPECT_FALSE(CanTap(At("UGUI/UILayerPop/hintbillboard/GB/Sure"))) << "one answer is enough";
    }
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(Input());
}

TEST_F(WritingBoardTest, WhoComesLaterReadsTheLatestText) {
    auto room = Create<Protos::RoomInfo>();
    // Board a has two texts: an older one in a user's state and a newer one in the room's, which
    // must win. Board b is known from a user alone, c from the room alone. The entry without a
    // guid can't be read and must not keep the others from arriving.
    room->Users.emplace_back().UserState.Make().Values["WriteCharClient"] = Message("a", "old");
    room->State.Make().Values["WriteCharClient_a"] = Message("a", "new");
    room->State->Values["WriteCharClient_c"] = Message("c", "of somebody who left");
    room->State->Values["WriteCharClient_"] = "damaged";
    room->Users.emplace_back().UserState.Make().Values["WriteCharClient"] = Message("b", "Hello");
    auto board = Board("a"), other = Board("b");
    RoomBoards::GetInstance()->RoomJoinOk(room, false);
    EXPECT_EQ(On(board), "new");
    EXPECT_EQ(On(other), "Hello");
    EXPECT_EQ(On(Board("c")), "of somebody who left") << "it stands there only now";
    // A message during the stay replaces what came with the room.
    SharedKeys::Tell("WriteCharClient", Message("a", "newest"), {"2", false});
    EXPECT_EQ(On(board), "newest");
    RoomBoards::GetInstance()->RoomLevel();
    EXPECT_EQ(On(Board("c")), "") << "that is another room";
}

TEST_F(WritingBoardTest, ATextWrittenWithoutALinkStays) {
    MainAccountData::Instance()->userBase->user_id = "7";
    auto board = Board("a");
    // The room's last text is once by this user and once by somebody else, because neither may
    // overwrite what was written here without a link.
    for (const char* author : {"7", "8"}) {
        Protos::WriteCharClient before;
        before.Guid = "a";
        before.Userid = author;
        before.Content = "before";
        auto room = Create<Protos::RoomInfo>();
        room->State.Make().Values["WriteCharClient_a"] = before.Serialize();
        RoomBoards::GetInstance()->RoomJoinOk(room, false);
        board->ExcuteHandleEvent("meanwhile");
        Watcher::Dispatch("TakeRideReconnect");
        // The room still says "before", as the same unchanged record is handed in again, yet the
        // board has to keep its newer text.
        RoomBoards::GetInstance()->RoomJoinOk(room, true);
        EXPECT_EQ(On(board), "meanwhile") << author;
        Watcher::Dispatch("TakeRideReconnect");
        // This time the text is written after the reconnect message instead of before it. Both
        // orders must survive the join that follows.
        board->ExcuteHandleEvent("later");
        RoomBoards::GetInstance()->RoomJoinOk(room, true);
        EXPECT_EQ(On(board), "later") << author;
        // Leaving forgets the texts, so the second author starts without those of the first.
        RoomBoards::GetInstance()->RoomLevel();
    }
}
