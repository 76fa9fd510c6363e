// The maker of shows in the whole client.
#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/account/MainAccountData.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "media/studio/PTKViewScene.h"
#include "media/studio/StudioSong.h"
#include "media/studio/UIPTKCtr.h"
#include "media/studio/UIPTKMusicCtr.h"
#include "tests/SignedIn.h"
#include "ugc/create/UgcCreateForm.h"
#include "ugc/create/UgcVideoView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/widgets/BackKey.h"

using engine::Touch;

class MakerTest : public SignedIn {
protected:
    // Avatars come some time after the maker has opened, so waiting for aniManager here lets the
    // tests use Clips() at once. Tests that need a fresh start close this maker first.
    MakerTest() {
        UIAnMakerControl::Load();
        Await([] { return Stage() && Stage()->aniManager; });
    }
    // Looked up anew at each call, since tests close the maker and restart the client. It is null
    // while no maker is there, which is why the waits test Stage() before they use it.
    static Ref<AnimationControl> Stage() { return Node::FindBehaviour<AnimationControl>(); }
    // These are the clips of the avatar being worked on. When aniManager changes to another
    // avatar, the same call gives another list.
    static const AniClips& Clips() { return Stage()->aniManager->aniPicMgr->MItemDataList(); }
    static void AddMove() {
        const auto before = Clips().size();
        Stage()->ReadClipByURL(
            std::string(MainAccountData::Instance()->cdn_url) + "/json/moves/clap.json", "");
        // The move is loaded in the background, and a longer list is the sign that it has arrived.
        // `before` is copied into the lambda.
        Await([=] { return Clips().size() > before; });
        Run(1);
    }
    // Moves a finger that is already down, in eight steps with time to run between them, so that
    // the client sees a drag and not one jump. `finger` is changed in place, and the next call
    // goes on from where this one ended.
    static void Go(Vector2& finger, int number, Vector2 way) {
        for (int i = 0; i < 8; ++i) {
            finger += way / 8;
            Touch::Move(finger, number);
            Run(0.02);
        }
    }
};

// Both ends of the clip are dragged while the other finger stays down. The end is pulled in first,
// then the start is pushed towards it, and a last small pull at the end must not let the clip grow
// out again.
TEST_F(MakerTest, AMoveWithAThumbOnEachEndGetsNoLongerThanItIs) {
    AddMove();
    auto clip = Clips().front();
    Stage()->uIAnimationMaker->Clips()->ChooseAniClipFun(clip);
    Run(0.5);
    Vector2 thumbs[2];
    // The handles are looked for once the clip has been chosen and some time has passed. The
    // comparison with "End" gives 0 or 1, so thumbs[0] is the start of the clip and thumbs[1] its
    // end.
    for (const auto& end : Node::FindBehaviours<UIAniClipPicMove>()) {
        Node& node = end->ThisNode();
        thumbs[node.Name() == "End"] =
            engine::Canvas::ToPixel(node, node.Rectangle().Area().Centre());
    }
    // Finger numbers are one more than the index: 1 holds the start and 2 the end. They must match
    // those given to Down and Up.
    auto go = [&](int thumb, float way) { Go(thumbs[thumb], thumb + 1, {way, 0}); };
    Touch::Down(thumbs[1], 2);
    go(1, -80);
    const int shortened = clip->endTime;
    EXPECT_LT(shortened, clip->allTime);
    Touch::Down(thumbs[0], 1);
    go(0, 250);
    EXPECT_GT(clip->startTime, 0);
    go(1, -5);
    // The end may stay where it is if the start leaves it no room, but it may not jump back beyond
    // where the first pull left it.
    EXPECT_LE(clip->endTime, shortened);
    Touch::Up(1);
    Touch::Up(2);
    Run(0.1);
}

TEST_F(MakerTest, MovesFollowEachOtherAndMusicGoesWhereTheUserIs) {
    const auto& view = Stage()->uIAnimationMaker;
    AddMove();
    const auto first = Clips()[0];
    view->Clips()->ChooseAniClipFun(first);
    // Stretching makes the first clip longer than the second, though both come from the same move.
    // Because the marker moves along to the new end, the next move is put behind the first clip
    // and doesn't cut it.
    view->Clips()->ChangeAniClipBiLi(true); // the marker stays behind the clip
    AddMove();
    const auto second = Clips()[1];
    ASSERT_EQ(Clips().size(), 2u);
    EXPECT_GT(Clips()[0]->Span(), second->Span());
    EXPECT_EQ(view->NowTime(), Stage()->aniManager->GetAllTime());

    // Waits until there are more pieces, not for a certain number, because a song put into the
    // middle of another adds two: itself and the part that was cut off.
    auto addMusic = [&] {
        const auto before = view->KeyAudioClips().size();
        view->Music()->AddMusic("Lanterns");
        Await([=] { return view->KeyAudioClips().size() > before; });
        return view->KeyAudioClips().front();
    };
    const auto music = addMusic();
    // The marker stands at the end of the show, but the user didn't put it there. One single piece
    // means that the song went to the start, with no silent piece to fill the time before it.
    EXPECT_EQ(view->KeyAudioClips().size(), 1u) << "silence comes first";
    // Another piece is in front now, so the second song went before the first.
    EXPECT_NE(addMusic(), music);
    view->KeyMove(30); // the user moves the marker
    addMusic();
    // Tick 30 is half a second, so sixty ticks make one. The front piece is cut to that length and
    // the new song follows it.
    EXPECT_FLOAT_EQ(view->KeyAudioClips().front()->Length(), 0.5f) << "it is parted there";

    view->KeyMove(0);
    AddMove();
    // With the marker at 0 the third move goes to the front, which leaves `second` at the end of
    // the list.
    EXPECT_EQ(Clips().back(), second);
}

// Pasting has to work from what was copied, even though the clip it came from has been stretched
// since.
TEST_F(MakerTest, AMoveThatWasCopiedIsPastedAlsoAfterItGotSlower) {
    AddMove();
    const auto& row = Stage()->uIAnimationMaker->Clips();
    row->ChooseAniClipFun(Clips().front());
    EXPECT_TRUE(row->Copy());
    row->ChangeAniClipBiLi(true);
    EXPECT_TRUE(row->Paste());
}

TEST_F(MakerTest, FingersLookAtThePeopleFromAllSides) {
    Node& eye = Stage()->camera->MainCamera()->ThisNode();
    // Swipes once from the same place and tells how far the direction of view has changed. The
    // short run after Up lets a movement that is still going on finish before it is measured.
    auto look = [&] {
        const Vector3 before = eye.Forward();
        Vector2 finger{500, 700};
        Touch::Down(finger, 1);
        Go(finger, 1, {300, 0});
        Touch::Up(1);
        Run(0.2);
        return Vector3::Distance(eye.Forward(), before);
    };
    Run(0.5);
    EXPECT_GT(look(), 0.1f);
    const auto& view = Stage()->uIAnimationMaker;
    view->ChooseKeys(EUIAniKeyChoose::Camera);
    Run(0.5);
    // Compared with exactly 0, as the view must not turn at all while the camera's keys are
    // chosen. Choosing the body again has to give the fingers their old use back.
    EXPECT_EQ(look(), 0) << "now they move the show's camera";
    view->ChooseKeys(EUIAniKeyChoose::Body);
    Run(0.5);
    EXPECT_GT(look(), 0.1f);
}

TEST_F(MakerTest, AFingerThatCameDownOnAButtonLeavesTheCameraAlone) {
    const auto& view = Stage()->uIAnimationMaker;
    view->ChooseKeys(EUIAniKeyChoose::Camera);
    Run(0.5);
    Node& eye = Stage()->camera->MainCamera()->ThisNode();
    const Vector3 place = eye.Position();
    auto save = view->Frame()->Find("Panels/Top/SaveBtn");
    Vector2 finger = engine::Canvas::ToPixel(*save, save->Rectangle().Area().Centre());
    // The order of the rounds matters. The first begins on the button and drags the finger far
    // away from it; the second begins where the first ended, off the button, and so must move the
    // camera.
    for (bool isOnButton : {true, false}) {
        Touch::Down(finger, 1);
        Go(finger, 1, isOnButton ? Vector2(-500, -100) : Vector2(-50, 0));
        Touch::Up(1);
        EXPECT_EQ(eye.Position() == place, isOnButton);
    }
}

TEST_F(MakerTest, AShowThatThePhoneEndedComesBackWithItsPeople) {
    // The client is told of the pause before it is killed, as a phone does when it puts an app to
    // sleep and ends it later. What should come back must be stored by then, since nothing else
    // runs before the end.
    auto endWhileAsleep = [this] {
        engine::TellPause(true);
        KillAndStart();
        UIAnMakerControl::Load();
        Run(0.5);
    };
    auto question = [] { return Node::FindInWorld("ReLink"); };
    endWhileAsleep();
    EXPECT_FALSE(question()) << "nobody did anything";
    Await([] { return bool(Stage()->aniManager); });

    AddMove();
    // Length and looks are noted before the speed is tried, so the comparison at the end shows
    // that the trial wasn't stored.
    const int length = Stage()->aniManager->GetAllTime();
    const std::string looks = Stage()->GetMoudleData();
    Stage()->AllCharacterCopyAniMgr(true);
    Stage()->AllCharacterSpeed(200); // this speed was only tried
    for (int i = 0; i < 2; ++i) {    // the second time before the avatars have come
        endWhileAsleep();
        ASSERT_TRUE(question());
        // Until the question is answered no avatar may come.
        EXPECT_FALSE(Stage()->aniManager);
        EXPECT_FALSE(BackKey::Button()) << "it would throw the show away";
        // The second round ends the client right after this tap, while the avatars are still on
        // their way. The stored show has to outlast that, and not be replaced by a stage that is
        // still empty.
        ASSERT_TRUE(Touch::Tap(question()->FindDeep("Sure")));
    }
    Await([] { return bool(Stage()->aniManager); });
    EXPECT_EQ(Stage()->aniManager->GetAllTime(), length);
    EXPECT_EQ(Stage()->GetMoudleData(), looks);

    // Closing the maker is the user's own decision, so after the next start there is nothing to
    // ask about.
    Stage()->uIAnimationMaker->CloseFun(); // the user closes the maker
    Run(0.1);
    endWhileAsleep();
    EXPECT_FALSE(question());
}

TEST_F(MakerTest, WhoComesWhileTheShowPlaysGoesOnWithTheirMovesAfterwards) {
    AddMove();
    const int length = Stage()->aniManager->GetAllTime();
    Stage()->OpenUnsaved(Stage()->Unsaved());
    // Called before the wait, so that the avatars from the line above arrive when the show is
    // already playing. The marks on their bones have to be off then.
    Stage()->AllCharacterCopyAniMgr(true);
    Await([] { return bool(Stage()->aniManager); });
    for (const auto& mark : Stage()->aniManager->bonePicTarget)
        EXPECT_FALSE(mark.pic->IsSwitchedOn());
    Stage()->AllCharacterReleaseAniMgr();
    // An equal length shows that the newcomer kept the move when the show was released.
    EXPECT_EQ(Stage()->aniManager->GetAllTime(), length);
}

TEST_F(MakerTest, WhoComesLateLeavesTheUserWithWhomTheyWorkOn) {
    AddMove();
    const auto first = Stage()->aniManager;
    const auto& clips = Stage()->uIAnimationMaker->Clips();
    // With a clip chosen, the newcomer must not take the user's place at the first avatar; with
    // none chosen it becomes the current one. The chosen case has to come first, because the other
    // one leaves a different avatar current.
    for (bool isChosen : {true, false}) {
        clips->ChooseAniClipFun(isChosen ? Clips().front() : nullptr);
        const auto before = Stage()->aniManagerList.size();
        Stage()->CreatePlayer(AniCharacter::P1, {}, "");
        Await([=] { return Stage()->aniManagerList.size() > before; });
        EXPECT_EQ(Stage()->aniManager == first, isChosen);
    }
}

TEST_F(MakerTest, WhoCameFromTheirOwnShowsIsBackThere) {
    // The page is taken down and built again during the test, so it and its toggle are looked up
    // at each use; a kept pointer would belong to the old page.
    auto page = [] { return Node::FindBehaviour<UgcVideoView>(); };
    auto mine = [=] { return page()->ThisNode().FindDeep("Mine")->Get<engine::Toggle>(); };
    Stage()->uIAnimationMaker->CloseFun();
    Await([] { return !UIAnMakerControl::Instance()->IsOpen() && !Stage(); });
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Videos));
    mine()->SetOn(true);
    page()->Create();
    Await([] { return Stage() && Stage()->aniManager; });
    SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW); // as the scene of a show does
    Run(0.5);
    EXPECT_FALSE(page());
    const auto maker = Stage()->uIAnimationMaker->Frame();
    // Each tap is repeated until it hits something, since the box with Leave needn't be there as
    // soon as Back has been tapped.
    for (const char* button : {"Panels/Top/BackBtn", "SaveAndRelease/Box/Buttons/Leave"})
        Await([=] { return bool(Touch::Tap(maker->Find(button))); });
    Await([=] { return bool(page()); });
    EXPECT_TRUE(mine()->IsOn());
    // Waited for and not checked at once, because the layout follows the turning of the screen.
    // The whole tab has to lie within the bar, at its left edge and at its right.
    Await([=] { // the tab is in sight, once the screen has turned
        auto bar = page()->ThisNode().GetAbove<UgcCreateForm>()->ThisNode().Find("Kinds");
        const auto tab = bar->FindDeep("Videos")->Rectangle().AreaIn(*bar);
        const auto seen = bar->Rectangle().Area();
        return !*LandScapeChange::isLandscape && tab.x >= seen.x && tab.Right() <= seen.Right();
    });
}

TEST_F(MakerTest, SongsThatCouldntBeHadAtFirstAreAskedForAgain) {
    // The maker opened by the fixture has to be gone first: the server's behaviour is set for the
    // next opening, and the wait for Stage() would be met by the old one.
    Stage()->uIAnimationMaker->CloseFun();
    Await([] { return !UIAnMakerControl::Instance()->IsOpen() && !Stage(); });
    server->Make("room/roomagora", "refuse=5&times=1");
    ExpectError("code:5");
    UIAnMakerControl::Load();
    Await([] { return Stage() && Stage()->aniManager; });
    // The refusal must have been logged before the songs are opened. Otherwise the test could pass
    // with the first question still on its way, and would show nothing about asking again.
    Await([&] {
        return std::ranges::any_of(log, [](const auto& line) { return line.contains("code:5"); });
    });
    Stage()->uIAnimationMaker->Music()->ChooseSong();
    Await([] { return Node::FindBehaviours<PTKMusicItem>().size() > 1; });
}

TEST_F(MakerTest, SongsThatAreOnTheirWayAreWaitedFor) {
    Stage()->uIAnimationMaker->CloseFun();
    Await([] { return !UIAnMakerControl::Instance()->IsOpen() && !Stage(); });
    server->Make("room/roomagora", "delay=2&times=1");
    UIAnMakerControl::Load();
    Await([] { return Stage() && Stage()->aniManager; });
    // There is no wait for the songs before this, so the list is opened while the delayed answer
    // may still be missing and has to fill itself when it comes.
    Stage()->uIAnimationMaker->Music()->ChooseSong();
    Await([] { return Node::FindBehaviours<PTKMusicItem>().size() > 1; });
}

// Each step waits for the one before: the avatars of the show, the list of songs, a Use button
// that is active, and a song that can play. Only then does the studio hand over to the maker,
// whose music must become whole without anything being chosen there.
TEST_F(MakerTest, BringsTheSongAlongFromTheStudio) {
    Stage()->uIAnimationMaker->CloseFun();
    Await([] { return !UIAnMakerControl::Instance()->IsOpen() && !Stage(); });
    SendMessage(GameCustomEvent::OPEN_PTK, UIPTKCtr::Opening{.show = "pancake-serenade"});
    Await([] { return PTKViewScene::Open() && PTKViewScene::Open()->aniCtrs.size() > 1; });
    PTKViewScene::Open()->Song()->MusicViewOpen();
    Await([] { return Node::FindBehaviours<PTKMusicItem>().size() > 1; });
    Await([] {
        return bool(
            Touch::Tap(Node::FindInWorld("UIPTKMusic")->FindDeep("UseBtn", Inactive::Skip)));
    });
    Await([] { return PTKViewScene::Open()->Song()->CanPlay(); });
    PTKViewScene::Open()->IEEnterToAni();
    Await([] { return Stage() && Stage()->aniManager; });
    Await([] { return Stage()->uIAnimationMaker->Music()->IsWhole(); });
}
