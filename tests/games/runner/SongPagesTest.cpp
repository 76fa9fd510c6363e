// The way to a song and back, with everything that one can tap there.
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/runner/RunBallMgr.h"
#include "games/runner/pages/RunBallStartView.h"
#include "room/Whereabouts.h"
#include "scene/RoomSceneController.h"
#include "tests/SignedIn.h"
#include "tour/games/HoppingFinger.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Touch;

namespace {

// These tests walk through the pages as a user does, from the list of songs into a run and back.
// Tap waits until a finger could reach a button, so a page that is still coming delays a test and
// doesn't break it. The server is told beforehand which answer to refuse, and nodes are looked up
// by name each time, since pages come and go between two steps.
class SongPages : public SignedIn {
protected:
    void OpenSongs() {
        auto room = Room("song-way", "SongWay");
        room->room_type = 100;
        SendMessage(GameCustomEvent::Open_RunBallStart, room);
    }
    // The default for where is taken at the call, so a wait that fails points to the line of the
    // test and not to this one.
    void Tap(const char* node, Where where = Where::current()) {
        Await([=] { return Touch::CanReach(Node::FindInWorld(node)).has_value(); }, where);
        auto tapped = Touch::Tap(Node::FindInWorld(node));
        EXPECT_TRUE(tapped) << tapped.error();
        Run(0.1);
    }
    // A missing node gives an empty text, so this can be asked before a page is there.
    static std::string Says(const char* node) {
        auto found = Node::FindInWorld(node);
        return found ? found->GetBelow<engine::Label>()->Text() : "";
    }
    static bool IsChosen(const char* name) {
        auto song = Node::FindInWorld("song");
        return song && song->Find("Name")->Get<engine::Label>()->Text() == name;
    }
    static bool IsGone(const char* node) { return !Node::FindInWorld(node); }
};

} // namespace

TEST_F(SongPages, EveryButtonLeadsSomewhere) {
    server->Make("game/musicGameList", "refuse=7&times=1");
    AllowErrors("error code:7");
    OpenSongs();
    AwaitNode("Failed"); // the list of songs didn't come
    // Without a list there is nothing won to show yet.
    EXPECT_FALSE(Node::FindInWorld("Won")->Get<engine::Button>()->IsInteractable());
    Tap("Failed");
    Await([] { return IsChosen("Lanterns"); });
    EXPECT_TRUE(*LandScapeChange::isLandscape);

    const std::string likes = Says("txt_dianzan");
    Tap("Like");
    // The second tap takes the first one back, so the number ends where it began.
    EXPECT_EQ(Says("txt_dianzan"), ToText(engine::ToInt(likes) + 1));
    Tap("Like");
    EXPECT_EQ(Says("txt_dianzan"), likes);
    Tap("Say");
    AwaitNode("PinLun2");
    // Click goes straight to the button and doesn't ask whether a finger could reach it.
    Node::FindInWorld("PinLun2")->FindDeep("Behind")->Get<engine::Button>()->Click();
    Await([] { return IsGone("PinLun2"); });
    Tap("Won");
    AwaitNode("txt_stars");
    Tap("Close");
    Await([] { return IsGone("txt_stars"); });

    auto songs = Node::FindInWorld("Songs")->GetAllBelow<RunBall_SongItem>();
    ASSERT_TRUE(Touch::Tap(Ref<Node>(&songs.at(1)->ThisNode())));
    Await([] { return IsChosen("Seashell"); });
    Tap("Start");
    Await([] { return bool(Node::FindInWorld("startView")); });
    EXPECT_EQ(GMEditor::RunBallMgr::Instance()->GetGameId(), "2");
    Tap("Pause");
    Tap("GoOn");
    EXPECT_TRUE(IsGone("panel"));
    Tap("Pause");
    // This begins the same song again, so the start view has to be back and the panel gone.
    Tap("Again");
    EXPECT_TRUE(IsGone("panel") && Node::FindInWorld("startView"));
    Tap("Pause");
    Tap("Songs");
    AwaitNode("UIRunBallStrartView");
    EXPECT_TRUE(IsGone("UIRunBallView"));
    Await([] { return IsChosen("Seashell"); }); // still
    Tap("Leave");
    AwaitNode("UIHome11");
    EXPECT_FALSE(*LandScapeChange::isLandscape);
}

TEST_F(SongPages, WhatDoesntComeLeadsBack) {
    server->Make("room/roomScene", "refuse=7&times=1");
    AllowErrors("error code:7");
    OpenSongs();
    auto rooms = RoomSceneController::GetInstance();
    // First the room has to come and then to go. Waiting only for the second would be over at
    // once, before anything was asked.
    Await([=] { return bool(rooms->GetRoomData()); });
    Await([=] { return !rooms->GetRoomData(); });
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("UIHome11") && !*LandScapeChange::isLandscape);
    EXPECT_TRUE(IsGone("UIRunBallStrartView"));

    OpenSongs();
    Await([] { return IsChosen("Lanterns"); });
    server->Make("game/musicGameData", "refuse=7&times=1");
    Tap("Start");
    // The game closes by itself when its data doesn't come, and the list still has the same song
    // chosen.
    Await([] { return IsGone("UIRunBallView") && IsChosen("Lanterns"); });
    Run(0.3);     // nobody taps again faster than that on purpose
    Tap("Start"); // and now it does
    AwaitNode("startView");
}

TEST_F(SongPages, WhoIsCalledAwayAfterAFallGoesWhenTheOfferRunsOut) {
    AllowErrors("This run is not known"); // it may end before the server has told its start
    OpenSongs();
    Await([] { return IsChosen("Lanterns"); });
    Tap("Start");
    AwaitNode("startView");
    // The fall is called directly, so no run has to be played first.
    GMEditor::RunBallMgr::Instance()->GameBadEnd();
    int left = 0;
    Whereabouts::LeaveFirst([&] { ++left; });
    EXPECT_EQ(left, 0) << "they may go on from there";
    Run(4);
    // The wish to leave was kept while the offer stood, and is granted exactly once when it has
    // run out.
    EXPECT_EQ(left, 1);
}

TEST_F(SongPages, AThumbOnTheTrackDoesntPlayOnBehindAPauseOrAQuestion) {
    OpenSongs();
    Await([] { return IsChosen("Lanterns"); });
    Tap("Start");
    AwaitNode("startView");
    auto game = GMEditor::RunBallMgr::Instance();
    HoppingFinger thumb;
    thumb.Down();
    // 2 s of play, with the thumb aside in the first 0.2 s.
    for (int i = 0; i < 100; ++i, Run(0.02))
        thumb.Steer(i < 10 ? 1 : 0);
    EXPECT_GT(game->SongTime(), 1);

    auto pause = Node::FindInWorld("Pause");
    // A second finger taps the button, since the first one is still down on the track. Down and up
    // are in different frames, as with a real tap.
    Touch::Down(engine::Canvas::ToPixel(*pause, pause->Rectangle().Area().Centre()), 2);
    Run(0.02);
    Touch::Up(2);
    Run(0.04);
    ASSERT_TRUE(Node::FindInWorld("panel"));
    const float song = game->SongTime();
    Run(1);
    // The thumb hasn't been lifted, so only the pause can hold the song here. The two times must
    // be exactly the same.
    EXPECT_EQ(game->SongTime(), song);
    thumb.Up();
    Tap("GoOn");
    thumb.Down();
    Run(0.5);
    EXPECT_GT(game->SongTime(), song);

    Whereabouts::LeaveFirst([] {}); // the user's team goes elsewhere
    Run(0.04);
    const float asked = game->SongTime();
    Run(1);
    // The question stops the song just as the pause did, again with the thumb still down.
    EXPECT_EQ(game->SongTime(), asked);
    thumb.Up();
    Tap("Stay");
    thumb.Down();
    Run(0.1);
    EXPECT_GT(game->SongTime(), asked);
    thumb.Up();
}
