// The hall of shows as a server has it.
#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowTexts.h"
#include "animaker/view/KeyAudioClip.h"
#include "animaker/view/UIAnimationMaker.h"
#include "chat/heads/DDTMessage.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "engine/web/WebRequest.h"
#include "media/shows/DongTaiPTK.h"
#include "media/shows/HallProxy.h"
#include "media/shows/UIDDTCtr.h"
#include "media/studio/PTKViewScene.h"
#include "media/studio/StudioPlaces.h"
#include "net/http/SharedCall.h"
#include "scene/RoomSceneController.h"
#include "social/feed/CircleData.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/posts/UIPinLunCtr.h"
#include "tests/SignedIn.h"

// Taps in the panel over the hall, until that leads away: the dots may cover the button while the finger is down.
static void TapAway(const char* button) {
    // The panel has to be there first. Otherwise the wait below would find no page, take that for
    // having left, and never tap.
    Await([] { return bool(Node::FindInWorld("UIPTKEnter")); });
    // Looks the page up anew in each round, and drops the result of the tap, because a tap that
    // misses is simply tried again. The page that was found before the tap counts for the round,
    // so its end is noticed in the next one.
    Await([=] {
        auto page = Node::FindInWorld("UIPTKEnter");
        if (page)
            (void)engine::Touch::Tap(page->Find(button));
        return !page;
    });
}

// Gives the tests a signed-in user and two things from the server: a room that can't serve as a
// hall, and the post at the head of the list of shows. Both are asked for as the app does it and
// waited for, so the tests get them ready to use.
struct HallTest : SignedIn {
    // Takes an ordinary room and calls it a hall in the local copy alone. Entering it then fails
    // with the error that is announced here, since it has no stage.
    Shared<RoomData> WithoutAStage() {
        ExpectError("no stage");
        Shared<RoomData> room;
        SharedCall::Ask(
            PROTOCOLS::roomData, {{"room_id", "moon-garden"}},
            SharedCall::Read("room_data",
                             Callback<Shared<RoomData>>([&](const auto& known) { room = known; })),
            &SharedCall::Ignore);
        Await([&] { return bool(room); });
        room->room_type = int(MSceneType::DDT);
        return room;
    }
    static Shared<CircleData> FirstPost() {
        Shared<CircleData> post;
        // The list must not be empty, as front() is taken without a look.
        HallProxy::CircleShowCreateFun(
            Callback<List<Shared<CircleData>>>([&](const auto& posts) { post = posts.front(); }),
            false, 1, {});
        Await([&] { return bool(post); });
        return post;
    }
};

TEST_F(HallTest, WithoutAStageOneComesBack) {
    HomeController::GetInstance()->JumpToRefreshScene(WithoutAStage());
    // The old home page still stands at first. Without waiting for it to go, the next line would
    // find that one and prove nothing.
    Await([] { return !Node::FindInWorld("UIHome11"); });
    AwaitNode("UIHome11");
}

TEST_F(HallTest, InAHallThatIsABundleOneMeetsOthers) {
    Enter("show-hall", "ShowHall", MSceneType::DDT);
    // The hall alone isn't enough: it has a post once its first show is known.
    Await([] {
        auto hall = Node::FindBehaviour<DongTaiPTK>();
        return hall && hall->Post();
    });
    TapAway("backBtn");
    AwaitNode("UIHome11");
    EXPECT_FALSE(RoomSync::GetInstance()->IsInRoom());
}

TEST_F(HallTest, ThePageBehindItIsThereAgain) {
    using enum GameCustomEvent;
    SendMessage(Home_Change_Tab, HomeTab::dongtai);
    AwaitNode("UIDongTainew");
    // Held on to, so that it is this very page that must come back, and not a new one of the same
    // name.
    auto feed = Node::FindInWorld("UIDongTainew");
    auto expectFeed = [&](const char* from) {
        SCOPED_TRACE(from);
        // The hall has to be gone, and the page has to be alive and switched on again. A destroyed
        // page makes the reference empty and fails the wait instead of crashing it.
        Await([&] { return !Node::FindBehaviour<DongTaiPTK>() && feed && feed->IsActive(); });
    };
    // No post is named here, so the hall is entered by the event that follows.
    SendMessage(OPEN_DDTC, Any());
    Watcher::Dispatch(UIDDTCtr::DDTEnterDDTFun);
    TapAway("backBtn");
    expectFeed("the hall");

    SendMessage(OPEN_DDTC, Any());
    Node::FindBehaviour<DongTaiPTK>()->EnterHouse(WithoutAStage());
    expectFeed("a hall without a stage");

    // The studio is reached from the hall, and the maker from there.
    UIDDTCtr::Instance()->HidePages();
    UIAnMakerControl::Load();
    auto stage = Node::FindBehaviour<AnimationControl>();
    // Closing needs a maker that has finished loading, which shows in its aniManager.
    Await([&] { return bool(stage->aniManager); });
    Run(1);
    stage->uIAnimationMaker->CloseFun();
    expectFeed("the maker");
}

// Whoever has said something there has shows of their own.
TEST_F(HallTest, OneGetsOutOfAShowThatAPageInTheHallLedTo) {
    auto post = FirstPost();
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
    AwaitNode("UIPTKEnter");
    // Lies over the open hall, and from there the same post is opened a second time.
    FriendsHomePageController::GetInstance()->OpenPageUI("104", {}, false);
    AwaitNode("FriendsHomePageView");
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
    // A single way back has to be enough, though the hall was opened twice. If a hall were left
    // under the page, the wait below would not end.
    TapAway("backBtn");
    Await([] { return !Node::FindBehaviour<DongTaiPTK>(); });
}

TEST_F(HallTest, WhatAnOlderFeedLedToIsCountedAnew) {
    auto post = FirstPost();
    // A copy, so that post keeps the numbers of the server to compare with.
    auto old = Clone(post);
    old->star_num += 7;
    old->comment_num += 7;
    old->collected = 1;
    SendMessage(GameCustomEvent::OPEN_DDTC, old);
    // The hall writes the fresh numbers into the very object that it was given, which is how an
    // older feed gets them too.
    Await([&] { return old->star_num == post->star_num; });
    // Not waited for: all the numbers have to come in one go.
    EXPECT_EQ(old->comment_num, post->comment_num);
    EXPECT_EQ(old->collected, 0);
}

// The server has told of its post before it hears that the user likes it.
TEST_F(HallTest, ALikeOnTheWayInStays) {
    auto post = FirstPost();
    // Holds the like back for a second, so that the server's word about the post arrives first and
    // still says that nobody likes it.
    server->Make("circle/circlePostStar", "delay=1&times=1");
    DongTaiNewController::GetInstance()->DianZan(post);
    const int comments = post->comment_num;
    // A mark: once the number is back at its old value, the server's answer has been taken over.
    // Only then does the check of the like mean anything.
    post->comment_num += 7;
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
    Await([&] { return post->comment_num == comments; });
    EXPECT_EQ(post->stared, 1);
}

TEST_F(HallTest, OwnPostsAreNeitherCollectedNorGivenAnything) {
    auto post = FirstPost();
    // Makes the post the user's own for now and keeps the real author, who is put back below.
    const std::string author = std::exchange(post->master->user_id, OwnId());
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
    AwaitNode("UIPTKEnter");
    auto gift = Node::FindInWorld("UIPTKEnter")->FindDeep("Gift");
    Await([&] { return !gift->IsSwitchedOn(); });
    post->master->user_id = author;
    // The post belongs to somebody else again, and this event makes the hall draw its star afresh.
    Watcher::Dispatch(DongTaiNewController::PostCollected, post->post_id, 1);
    auto star = Node::FindBehaviour<DongTaiPTK>()->ThisNode().FindDeep("Collect");
    // The icon may be switched off at this point, so the search includes those.
    EXPECT_EQ(star->GetBelow<engine::Icon>(Inactive::Include)->Colour(),
              engine::Theme::Current().colours["accent"])
        << "it stays faded";
}

// The server turns a star round with each request, and this phone doesn't know that another one has given one.
TEST_F(HallTest, AStarKeepsAPostAlsoWhereAnotherPhoneHasKeptIt) {
    auto post = FirstPost();
    SendMessage(GameCustomEvent::OPEN_DDTC, post);
    AwaitNode("UIPTKEnter");
    // The hall's own question about the post has to be over. Its answer would otherwise tell of
    // the star given next, and the phone would know of it after all.
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    bool isKept = false;
    // Plays the other phone: asks the server directly, past the post that this one holds.
    SharedCall::Ask(PROTOCOLS::circlePostCollect, {{"post_id", post->post_id}},
                    Callback<Json>([&](const Json&) { isKept = true; }), &SharedCall::Ignore);
    Await([&] { return isKept; });
    // Now the two disagree: the server has a star, the phone has none.
    ASSERT_EQ(post->collected, 0);
    Node::FindBehaviour<DongTaiPTK>()->CollectFun();
    // A single request would turn the server's star off again. The user wanted to keep the post,
    // so it has to end as kept.
    Await([&] { return post->collected == 1; });
}

TEST_F(HallTest, ShowsThatWereRefusedComeWithTheNextOne) {
    ExpectError("code:7");
    // Refuses the list of shows once; the next request for it is answered.
    server->Make("circle/circleShow", "refuse=7&times=1");
    SendMessage(GameCustomEvent::OPEN_DDTC, Any());
    Watcher::Dispatch(UIDDTCtr::DDTEnterDDTFun);
    AwaitNode("UIPTKEnter");
    Await([] {
        auto toast = Node::FindInWorld("UniversalHnit");
        return toast && toast->GetBelow<engine::Label>()->Text() == "This didn't load";
    });
    auto next = Node::FindBehaviour<DongTaiPTK>()->ThisNode().FindDeep("Next");
    Await([&] { // the curtain opens
        // The button is tried only when it can be used, and the wait ends with the first tap that
        // hits.
        return next->Get<engine::Button>()->IsInteractable() && engine::Touch::Tap(next);
    });
    auto author = Node::FindInWorld("UIPTKEnter")->FindDeep("name")->Get<engine::Label>();
    // The name is empty until a show has come, so any text at all will do.
    Await([&] { return !author->Text().empty(); });
}

TEST_F(HallTest, WhoHasGoneOnSaysNothingAboutTheShowBefore) {
    SendMessage(GameCustomEvent::OPEN_DDTC, FirstPost());
    AwaitNode("UIPTKEnter");
    auto hall = Node::FindBehaviour<DongTaiPTK>();
    auto next = hall->ThisNode().FindDeep("Next"), comments = hall->ThisNode().FindDeep("Message");
    Await(
        [&] { return next->Get<engine::Button>()->IsInteractable() && engine::Touch::Tap(next); });
    // Read right after the tap, while the hall still has the show that is being left.
    const std::string left = hall->Post()->post_id;
    Run(0.1);
    // Between two shows there is nothing to take into the studio.
    EXPECT_FALSE(Node::FindInWorld("UIPTKEnter")->FindDeep("PTK")->IsActive());
    std::string about;
    Watcher::On(UIPinLunCtr::PinLunId, {hall, [&](const std::string& post) { about = post; }});
    // Taps on and on, from the closing of the curtain until a tap opens the comments. The first
    // post that is named is the one that counts, and it must not be the one that was left.
    Await([&] {
        engine::Touch::Tap(comments);
        return !about.empty();
    });
    EXPECT_NE(about, left);
}

// As the maker saves it. While nobody moves, the music lasts as long as it does; a dance takes it along.
TEST_F(HallTest, AShowsOwnMusicIsHeardInTheHallAndInTheStudio) {
    // Sends a request and waits for its answer, so that the steps below can follow one another.
    auto ask = [](const std::string& path, const SharedCall::Form& form) {
        Json answer;
        SharedCall::Ask(path, form, Callback<Json>([&](const Json& reply) { answer = reply; }),
                        &SharedCall::Ignore);
        Await([&] { return !answer.IsNull(); });
        return answer;
    };
    ShowTexts::Extras extras;
    auto piece = Create<SaveKeyAudioClip>();
    piece->path = "Lanterns";
    // The piece ends where its sound does, after five seconds.
    piece->endTime = piece->allTime = 5;
    extras.pieces.push_back(piece);
    const Json saved = ask("show/showSave/", {{"image", "rooms/show-hall.webp"},
                                              {"mould", ShowTexts::Moulds({{0, "{}"}})},
                                              {"show_json", "0@0|0|0|2|1||#%"},
                                              {"extend", ShowTexts::Extend(extras)}});
    // Saving alone doesn't show it to anybody: it has to be published to come up as the first post
    // below.
    ask(PROTOCOLS::circlePublish, {{"album_id", saved["album_id"].AsText()}, {"public", 1}});
    SendMessage(GameCustomEvent::OPEN_DDTC, FirstPost());
    // The sound is sought on the node of the page itself, and its length tells which music it is.
    auto expectMusic = [](const Behaviour& page, float seconds) {
        auto source = page.Get<engine::SoundSource>();
        Await([&] { return source->IsPlaying(); });
        EXPECT_NEAR(source->Clip()->Length(), seconds, 0.01);
    };
    AwaitNode("UIPTKEnter");
    expectMusic(*Node::FindBehaviour<DongTaiPTK>(), 5);
    TapAway("bg/PTK");
    Await([] { return bool(PTKViewScene::Open()); });
    auto studio = PTKViewScene::Open();
    Await([&] { // once the curtain is open and the music there
        (void)engine::Touch::Tap(studio->ThisNode().Find("top/Play"));
        return studio->State() == PTKTyple::Playing;
    });
    expectMusic(*studio, 5);
    // Stopped before the dance is given, so that PlayFun() starts anew with the music of the right
    // length.
    studio->PauseFun();
    AniClips dance;
    dance.push_back(Create<UIAniClipInfo>(119, 1, AniClipData()));
    studio->GiveAll(dance);
    studio->PlayFun();
    // Ticks count from 0 and there are 60 in a second: a last tick of 299 would make 300 ticks, or
    // 5 seconds.
    expectMusic(*studio, (studio->LastTick() + 1) / 60.0f);
    // More than a second of dance; an empty one would pass the line above without showing much.
    EXPECT_GT(studio->LastTick(), 60);
}

// Otherwise they stand before the curtain until the next ones come.
TEST_F(HallTest, NobodyComesForAShowThatTheUserHasLeft) {
    // The first show's data takes ten seconds, far longer than the user stays.
    server->Make("show/showData", "delay=10&times=1");
    SendMessage(GameCustomEvent::OPEN_DDTC, FirstPost());
    AwaitNode("UIPTKEnter");
    auto hall = Node::FindBehaviour<DongTaiPTK>();
    auto next = hall->ThisNode().FindDeep("Next");
    Await(
        [&] { return next->Get<engine::Button>()->IsInteractable() && engine::Touch::Tap(next); });
    const auto left = hall->Post();
    ::Await([] { return !engine::WebRequest::IsAnyUnderWay(); }, 0.01); // the curtain is closing
    ASSERT_EQ(hall->Post(), left);
    // Looked at in each round until the post changes. People who came for a moment and were
    // cleared away with the old show would be missed by a single look at the end.
    bool hasCome = false;
    Await([&] {
        hasCome |= !hall->aniCtrs.empty();
        return hall->Post() != left;
    });
    EXPECT_FALSE(hasCome);
}

TEST_F(HallTest, TheAudienceComesAlsoAfterARefusal) {
    ExpectError("code:7");
    // Refused once, and yet the bubbles over the audience have to appear.
    server->Make("circle/circlePostShowData", "refuse=7&times=1");
    SendMessage(GameCustomEvent::OPEN_DDTC, FirstPost());
    Await([] { // somebody likes it
        auto bubbles = Node::FindBehaviour<DDTMessage>();
        return bubbles && bubbles->ThisNode().Find("bubbles");
    });
}

// Starts each test in the studio, reached from a person's page by way of the hall. That page is
// what leaving has to lead back to, however many places or rooms were visited in between.
struct StudioFromHallTest : HallTest {
    StudioFromHallTest() {
        FriendsHomePageController::GetInstance()->OpenPageUI("104", {}, false);
        AwaitNode("FriendsHomePageView");
        SendMessage(GameCustomEvent::OPEN_DDTC, Any());
        Watcher::Dispatch(UIDDTCtr::DDTEnterDDTFun);
        TapAway("bg/PTK");
        AwaitStage();
    }
    void AwaitStage() {
        // The studio can be open under the loading page, so both are asked. When a place is
        // changed, the loading page has to be awaited first: before it appears, the old place
        // already fulfils this.
        Await([] { return PTKViewScene::Open() && !Node::FindInWorld("LoadView"); });
    }
    void ExpectPerson() {
        Run(1);
        auto person = Node::FindInWorld("FriendsHomePageView");
        // Being there isn't enough, as a page that is covered is kept but switched off.
        EXPECT_TRUE(person && person->IsActive());
    }
};

TEST_F(StudioFromHallTest, LeadsBackToo) {
    PTKViewScene::Open()->BackFun();
    Await([] { return !PTKViewScene::Open(); });
    ExpectPerson();
}

TEST_F(StudioFromHallTest, TheMakerLeadsBackAlsoFromAnotherPlace) {
    PTKViewScene::Open()->ThisNode().GetBelow<StudioPlaces>()->EnterScene("moon-garden");
    // Seen first, so that the next wait is for the new place and not for the old one.
    AwaitNode("LoadView");
    AwaitStage();
    PTKViewScene::Open()->IEEnterToAni();
    AwaitNode("LoadView");
    Await([] { return !Node::FindInWorld("LoadView"); });
    auto maker = Node::FindBehaviour<AnimationControl>()->uIAnimationMaker->Frame();
    // The way out has two steps: the back button, and then leaving without saving in the box that
    // it opens.
    for (const char* button : {"Panels/Top/BackBtn", "SaveAndRelease/Box/Buttons/Leave"})
        Await([=] { return bool(engine::Touch::Tap(maker->Find(button))); });
    Await([] { return !UIAnMakerControl::Instance()->IsOpen(); });
    ExpectPerson();
}

TEST_F(StudioFromHallTest, APlaceStaysUntilTheNextOneIsKnown) {
    auto places = PTKViewScene::Open()->ThisNode().GetBelow<StudioPlaces>();
    places->EnterScene("moon-garden");
    AwaitNode("LoadView");
    AwaitStage();
    // The ground goes with its place, so this reference becomes empty as soon as the place is
    // taken down.
    auto ground = RoomSceneController::GetInstance()->BirthPoint();
    ASSERT_TRUE(ground);
    ExpectError("code:7");
    // The answer comes after half a second and is a refusal. The look after 0.3 seconds falls into
    // the time when nothing is known yet.
    server->Make("room/roomData", "delay=0.5&refuse=7&times=1");
    places->EnterScene("rooftop");
    Run(0.3);
    EXPECT_TRUE(ground) << "they stand in front of nothing";
    Await([&] { return places->SceneDataN() == "moon-garden"; });
    // After the refusal too, the user still stands in the old place.
    EXPECT_TRUE(ground);
}

TEST_F(StudioFromHallTest, ATakeEndsAsThePhoneFallsAsleep) {
    auto studio = PTKViewScene::Open();
    auto begin = studio->ThisNode().Find("Bottom/Controls/StartLuZhi");
    auto stop = studio->ThisNode().Find("Stop");
    Await([&] { return bool(engine::Touch::Tap(begin)); }); // the curtain opens
    // The stop button shows that the take has really begun; the tap alone might have been too
    // early.
    Await([&] { return stop->IsActive(); });
    Run(1);
    engine::TellPause(true);
    // No frame is run in between, as a sleeping phone may not give one: the take has to end within
    // the call.
    EXPECT_FALSE(stop->IsActive());
    engine::TellPause(false);
    AwaitNode("PostVideoForm2");
}

// For instance their team goes ahead.
TEST_F(StudioFromHallTest, WhoeverIsAskedToComeAlongFollowsOnceTheirFilmIsSent) {
    auto studio = PTKViewScene::Open();
    Await([&] {
        return bool(engine::Touch::Tap(studio->ThisNode().Find("Bottom/Controls/StartLuZhi")));
    });
    Await([&] { return bool(engine::Touch::Tap(studio->ThisNode().Find("Stop"))); });
    AwaitNode("PostVideoForm2");
    Await([] {
        return bool(engine::Touch::Tap(Node::FindInWorld("PostVideoForm2")->FindDeep("Post")));
    });
    Await([] { return bool(engine::Touch::Tap("UGUI/UILayerPop/hintbillboard/GB/Sure")); });
    bool isAway = false;
    // Asked while the film is being sent, so the user isn't led away at once but sees a question.
    Whereabouts::LeaveFirst([&] { isAway = true; });
    EXPECT_TRUE(Node::FindInWorld("LeaveQuestion"));
    // Nobody taps an answer. The sending comes to its end, and that alone lets the user go.
    Await([&] { return isAway; });
    EXPECT_FALSE(PTKViewScene::Open());
    // The question has to go by itself too, or it would lie over the next page.
    EXPECT_FALSE(Node::FindInWorld("LeaveQuestion"));
}

// The song rests while the phone sleeps.
TEST_F(StudioFromHallTest, TheDanceDoesNotRunAheadOfItsSong) {
    auto studio = PTKViewScene::Open();
    Await([&] { return bool(engine::Touch::Tap(studio->ThisNode().Find("top/Play"))); });
    Run(0.5);
    // The number of ticks in one round of the dance, which starts again after the last one.
    const int length = studio->LastTick() + 1, before = studio->keyMoveTime;
    // One single frame that lasts half the dance, as after a sleep. With 300 ticks, that is 2.5
    // seconds.
    engine::RunFrame(length / 2 / 60.0);
    // The dance may go on by half a second at most. Adding the length before the remainder keeps
    // this right across the end: from tick 290 to 10 in a round of 300 is (10 - 290 + 300) % 300 =
    // 20.
    EXPECT_LE((studio->keyMoveTime - before + length) % length, 30);
}

TEST_F(StudioFromHallTest, RefusedMovesAreAskedForAgain) {
    ExpectError("code:7");
    // Refuses the list of moves once, so that the second request can bring it.
    server->Make("user/actionlist", "refuse=7&times=1");
    auto studio = PTKViewScene::Open();
    studio->AniChangeViewFun(true);
    auto failed = studio->ThisNode().FindDeep("AniChangeView")->FindDeep("Failed");
    Await([&] { return failed->IsActive(); });
    // The moves are put beside the failure sign, so more children than now means that they have
    // come.
    const int known = failed->Parent()->ChildCount();
    Await([&] { return bool(engine::Touch::Tap(failed->Find("Again"))); });
    Await([&] { return failed->Parent()->ChildCount() > known; });
    // The sign must not stay among the moves.
    EXPECT_FALSE(failed->IsActive());
}
