// Screens in a room: what they play when others are late, early or send nonsense.
#include "assets/download/DownLoadController.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/RoomSilence.h"
#include "components/boards/RoomBoards.h"
#include "components/screens/VideoBinderComponent.h"
#include "components/screens/panel/ChatVideoPlay.h"
#include "components/screens/panel/VideoAppGirdScroll.h"
#include "components/screens/panel/WatchMovieVideoMono.h"
#include "engine/controls/InputField.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/gfx/Material.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/VideoPlayer.h"
#include "engine/web/WebRequest.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneController.h"
#include "tests/chat/ChatTest.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Builds the node with its "pm" surface first and then lays the saved data on it, so the component
// that is returned stands on a node with a mesh to show its picture. The default guid is the one
// that Choose writes into its message; a screen with another guid is not the one meant there.
Ref<VideoBinderComponent> Screen(int controlLimit = 0, const std::string& guid = "screen") {
    auto node = Create<Node>(guid);
    Create<Node>("pm", node)->Add<engine::MeshRenderer>();
    // The limit decides who may choose films: 0 stands for everybody, 1 for the owner and 2 for
    // the owner with the helpers, as ObeysWhoMayChoose tries out. The box of scale 4 is the place
    // before the screen that the remote control test walks into and out of.
    PlaceThing(node, guid,
               Format(R"({"componentkey": "VideoBinderSave", "ControlLimit": {0}})", controlLimit),
               R"({"componentkey": "BoxExtendSave", "LocalScale": {"x": 4, "y": 4, "z": 4}})");
    return node->Get<VideoBinderComponent>();
}
// Plays the part of another user: fills in the message that a phone sends for a choice, serializes
// it and tells it under the key "PushRoomVideo" as coming from userId. With plays set to false the
// film is meant for the list and must not replace the one that runs.
void Choose(const std::string& address, const std::string& userId = "8", bool plays = true) {
    Protos::PushRoomVideo choice;
    choice.Guid = "screen";
    choice.VideoUrl = address;
    choice.Type = AnimatorEditor::ScreenVideoSelect::File;
    choice.Isplaying = plays;
    SharedKeys::Tell("PushRoomVideo", choice.Serialize(), {userId, false});
}

class ScreenTest : public Api {
protected:
    using Film = VideoBinderComponent::Film;

    // Makes new entries at each call, so two calls with the same address give different objects.
    // Tests that compare entries by reference therefore keep the list they passed in. Names and
    // ids are left unset, and the address is taken as it is, even when empty.
    List<Film> Films(const std::vector<std::string>& addresses) const {
        List<Film> films;
        for (const std::string& address : addresses) {
            films.push_back(Create<AnimatorEditor::ScreenVideoSelect>());
            films.back()->type = AnimatorEditor::ScreenVideoSelect::File;
            films.back()->video_url = address;
        }
        return films;
    }
    // Default initializers run after the constructor of the Api base, so PROTOCOLS::URL must be
    // set by then. A later change of it doesn't reach these two strings.
    std::string first = server("/1.mp4"), second = server("/2.mp4");

private:
    static std::string server(const std::string& path) { return *PROTOCOLS::URL + path; }
};

} // namespace

// Whoever comes hears of the film before the thing stands, or before its films are known.
TEST_F(ScreenTest, PlaysWhatOthersChoseBefore) {
    // In the first round the choice is told while no screen has this guid, so it has to be kept
    // until one is built. In the second the screen stands but has no list yet.
    for (bool isThere : {false, true}) {
        auto screen = isThere ? Screen() : nullptr;
        Choose(second);
        if (!screen)
            screen = Screen();
        // The list already holds the film that was chosen, so the choice must find it there: two
        // entries afterwards, not three.
        screen->RequestComplete(Films({first, second}));
        EXPECT_EQ(std::string(screen->currentUrl->video_url), second) << isThere;
        EXPECT_EQ(screen->data->screenVideos.size(), 2u);
        // The next round builds a screen with the same guid, so this one is given time to go
        // first.
        Destroy(&screen->ThisNode());
        Run(0.02);
    }
}

// Copies of a room have screens with the same guids.
TEST_F(ScreenTest, TheFilmsOfTheLastRoomStayThere) {
    // Enters a room in the order that matters here: the room's data first, then the screen, and at
    // the end the event that the scene is loaded. Afterwards the test waits for the screen's
    // question about its films to arrive at the server.
    auto enter = [](const char* id) {
        auto room = Create<RoomData>();
        room->room_id = id;
        LightSceneController::GetInstance()->roomData = room;
        auto screen = Screen();
        Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
        return screen;
    };
    answers.clear();
    // The two answers are alike in guid, id and address and differ in the name alone, so the name
    // shows later which of them the screen took.
    for (const char* film : {"first", "second"})
        answers.push_back(Format(
            R"({"code": "0", "list": [{"guid": "screen", "video_limit": "9", "video_list": [
                {"video_id": "1", "video_name": "{0}", "video_url": "{1}", "video_type": "0"}]}]})",
            film, first));
    delay = std::chrono::seconds(1); // the server is slow for a moment
    auto before = enter("one");
    // The question must have arrived before the room is left. Its answer is then still held back
    // by the delay and comes when the second room is already there.
    Await([&] { return questions.size() == 1; });
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    SceneElement::ForgetAll();
    Destroy(&before->ThisNode());
    Run(0.1);
    // The second answer comes without delay and can overtake the first, which is the order that
    // could leave the wrong films on the new screen.
    delay = {};
    auto screen = enter("two");
    Await([&] { return questions.size() == 2; });
    // Both answers have to be in before the list is looked at, or the late one could still change
    // it after the checks.
    AwaitAnswers();
    // Stops the test here if the list is empty, since front() in the next check needs an element.
    ASSERT_EQ(screen->data->screenVideos.size(), 1u);
    EXPECT_EQ(std::string(screen->data->screenVideos.front()->videoName), "second");
}

// The screen's films may come after the singers, for whoever enters meanwhile.
TEST_F(ScreenTest, ShowsTheStageAlsoToLatecomers) {
    auto stage = Create<engine::Texture>(engine::TextureInfo{.width = 4, .height = 4});
    // The stage is set while no screen exists. The screen below is built later and has to find the
    // picture by itself.
    VideoBinderComponent::SetKTVCamera(stage);
    auto screen = Screen();
    screen->data->playType = ObjComponentConfig::VideoBinderSaveData::Singing;
    screen->RequestComplete({});
    // Looks the texture up anew at each call, because the checks below need what the surface shows
    // at that moment.
    auto shown = [&] {
        auto surface = screen->ThisNode().GetBelow<engine::MeshRenderer>();
        return surface->Materials().front()->GetTexture("_BaseMap");
    };
    EXPECT_EQ(shown(), stage);
    // The wish to hear films is noted but has no effect while the stage is shown. It takes effect
    // once SetCurrentVideoRender ends the stage, without being told a second time.
    VideoBinderComponent::VideoSourceState(false); // "Sound of films", also during a song
    EXPECT_TRUE(screen->m_audioSource->isMuted);
    VideoBinderComponent::SetCurrentVideoRender();
    EXPECT_NE(shown(), stage);
    EXPECT_FALSE(screen->m_audioSource->isMuted);
}

// Neither an empty address nor a path on the phone may get onto the list, whether it comes with
// the room's list or as somebody's choice. The good film at the end shows that choices do arrive,
// so the empty list before it comes from refusing and not from deafness.
TEST_F(ScreenTest, PassesOverWhatIsNoFilm) {
    auto screen = Screen();
    screen->RequestComplete(Films({"", "/etc/hostname"}));
    EXPECT_TRUE(screen->data->screenVideos.empty());
    Choose("file:///etc/hostname");
    EXPECT_TRUE(screen->data->screenVideos.empty());
    Choose(first);
    EXPECT_EQ(std::string(screen->currentUrl->video_url), first);
    EXPECT_EQ(screen->m_videoPlayer->Address(), first);
}

// Tells two failures apart. Where nobody answers, the link of this phone may be at fault, so the
// film stays and is tried again. Where an answer comes that can't be played, the film leaves the
// list and the server is told so with its id.
TEST_F(ScreenTest, KeepsTheFilmsOfEverybodyWhenTheLinkIsBad) {
    RoomSync::GetInstance()->curroomid = "treetop-cinema";
    auto screen = Screen();
    auto films =
        // An address where nobody answers, and an answer that is no film.
        Films({"http://127.0.0.1:1/1.mp4", second});
    films[0]->videoId = "unheard";
    films[1]->videoId = "broken";
    screen->RequestComplete(films);
    // The first film can't be reached, so the screen has to go on to the second by itself, which
    // then turns out to be no film.
    Await([&] { return screen->data->screenVideos.size() == 1; });
    Await([&] { return !questions.empty() && questions.back().body.contains("broken"); });
    EXPECT_EQ(screen->data->screenVideos[0], films[0]) << "the screen stays dark";
    // One failure could be the end of it. More than one shows that the screen keeps trying the
    // film that is left.
    int tries = 0;
    screen->m_videoPlayer->failed.Add({screen, [&](const std::string&) { ++tries; }});
    Await([&] { return tries > 1; }, 20);
    // The requests are searched for the id, because a deletion on the server would take the film
    // from everybody in the room.
    for (const auto& question : questions)
        EXPECT_FALSE(question.body.contains("unheard")) << question.path;
}

// A link was pasted, and before its title is known another film begins: somebody chose it, or the one before has ended.
TEST_F(ScreenTest, PlaysWhatWasChosenLast) {
    AllowErrors(""); // there is nothing to play
    // Declared before the server, so it outlives the handler that reads it. It is atomic because
    // the handler waits in a thread of the server while the test sets it.
    std::atomic<bool> isOver = false;
    TestServer album([&](const TestServer::Question&) {
        while (!isOver)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return TestServer::Ok("");
    });
    // Films of the type Album are fetched from this address, so films[1] is on its way during the
    // whole test and neither plays nor fails.
    MainAccountData::Instance()->cdn_url = album.Address("");
    // If somebody chose films[1] meanwhile, that choice is the later one and stays. If the film
    // before merely came to its end, nobody chose anything, and the pasted link is still the last
    // wish and plays once its title is known.
    for (bool isChosen : {true, false}) {
        answers = {R"(<title>Slow train</title>)"};
        auto screen = Screen();
        auto films = Films({first, second});
        films[1]->type = AnimatorEditor::ScreenVideoSelect::Album; // albums may take their time
        screen->RequestComplete(films);
        auto link = Create<AnimatorEditor::ScreenVideoSelect>();
        link->type = AnimatorEditor::ScreenVideoSelect::Page;
        link->video_url = *PROTOCOLS::URL + "page";
        // Holds back the title, so that line of events is fixed: the link is added, the other film
        // begins, and then the title comes.
        holds = true;
        screen->AddVideoData(link, {}, true);
        Run(0.2);
        isChosen ? screen->VideoPlay(films[1]) : screen->PlayEndToNext();
        holds = false;
        Await([&] { return !link->videoName.empty(); });
        // Nothing is expected to happen in this case, so a moment is given in which the link could
        // wrongly take over.
        if (isChosen)
            Run(0.1);
        EXPECT_EQ(screen->currentUrl, isChosen ? films[1] : link);
        DestroyNow(&screen->ThisNode());
    }
    // Must come before the server goes at the end of the test, since a handler that is still
    // waiting would otherwise never return.
    isOver = true;
}

// A film that can't be fetched must not stop the screen, which moves on to the next one. Both stay
// on the list, because a file that didn't come says nothing about the film itself.
TEST_F(ScreenTest, GoesOnWhenAFilmOfAnAlbumDoesntCome) {
    AllowErrors(""); // there is nothing to play
    auto screen = Screen();
    auto films = Films({"trip.mp4", second});
    films[0]->type = AnimatorEditor::ScreenVideoSelect::Album;
    screen->RequestComplete(films);
    Await([&] { return screen->currentUrl == films[1]; });
    EXPECT_EQ(screen->data->screenVideos.size(), 2u);
}

// The copy on the phone is damaged while the server has the real film. The failure of the copy
// must not count as a failure of the film, or the film would leave the list of the whole room.
TEST_F(ScreenTest, ADamagedCopyOnThePhoneTakesAFilmFromNobody) {
    RoomSync::GetInstance()->curroomid = "treetop-cinema";
    MainAccountData::Instance()->cdn_url = *PROTOCOLS::URL;
    const std::string copy = DownLoadController::FilmFile("trip.mp4");
    // Has to be written before the screen gets its list, so that it is already there when the film
    // is looked for.
    ASSERT_TRUE(engine::Files::Write(copy, "damaged"));
    answers = {engine::Content::Read("films/lanterns.mp4").value()};
    auto screen = Screen();
    auto films = Films({"trip.mp4"});
    films[0]->type = AnimatorEditor::ScreenVideoSelect::Album;
    screen->RequestComplete(films);
    // Waits for either outcome, the film ready or the film gone, so that a wrong removal is
    // reported by the check below and not by a wait that runs out.
    Await(
        [&] { return screen->m_videoPlayer->IsPrepared() || screen->data->screenVideos.empty(); });
    EXPECT_EQ(screen->data->screenVideos.size(), 1u);
}

// Otherwise it would be "added" at the next try, too, and gone at the next visit.
TEST_F(ScreenTest, AFilmThatTheServerRefusesIsNotOnTheList) {
    AllowErrors(""); // there is nothing to play
    for (bool isRefused : {true, false}) {
        answers = {isRefused ? R"({"code": "9"})" : R"({"code": "0"})"};
        auto screen = Screen();
        screen->RequestComplete({});
        screen->AddVideoData(Films({first})[0], {}, false);
        // The film is on the list at once, before the server has answered. A refusal takes it off
        // again.
        EXPECT_EQ(screen->data->screenVideos.size(), 1u);
        AwaitAnswers();
        EXPECT_EQ(screen->data->screenVideos.empty(), isRefused);
        DestroyNow(&screen->ThisNode());
    }
}

// Otherwise it would be there again at the next visit.
TEST_F(ScreenTest, AFilmThatFailsBeforeTheServerHasItGoesAllTheSame) {
    AllowErrors(""); // there is nothing to play
    RoomSync::GetInstance()->curroomid = "treetop-cinema";
    // Answers with something that can't be played, so the film fails while the request that adds
    // it is still held back.
    TestServer album([](const TestServer::Question&) { return TestServer::Ok("no film"); });
    MainAccountData::Instance()->cdn_url = album.Address("");
    // The id by which the film can be deleted comes with this answer. The removal on the phone
    // happens earlier, so the screen has to remember it and send the deletion once the id is
    // known.
    answers = {R"({"code": "0", "video_data": {"video_id": "broken"}})"};
    holds = true;
    auto screen = Screen();
    screen->RequestComplete({});
    screen->AddVideoData(Films({album.Address("/1.mp4")})[0], {}, true);
    Await([&] { return screen->data->screenVideos.empty(); });
    holds = false;
    // The first question adds the film, the second deletes it. The film itself is fetched from the
    // other server and doesn't count here.
    Await([&] { return questions.size() == 2; });
    EXPECT_TRUE(questions[1].path.contains("deleteRoomVideoNetwork")) << questions[1].path;
    EXPECT_TRUE(questions[1].body.contains("broken")) << questions[1].body;
}

// The setting belongs to the class and not to one screen, so it is made before the screen is
// built, and the new screen has to take it over. The round with false comes last and leaves the
// films audible.
TEST_F(ScreenTest, StaysMutedInTheNextRoom) {
    for (bool isMuted : {true, false}) {
        VideoBinderComponent::VideoSourceState(isMuted);
        auto screen = Screen();
        screen->RequestComplete(Films({first}));
        EXPECT_EQ(screen->m_audioSource->isMuted, isMuted);
        DestroyNow(&screen->ThisNode());
    }
}

// Two holds overlap, one for films and one for all sound. Freeing the first must not bring the
// sound back while the second lasts. After the last one is freed the user's own setting decides,
// so a screen that was muted by wish stays silent.
TEST_F(ScreenTest, SoundsAsItsUserWantsOnceNothingElseIsToBeHeard) {
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    for (bool isMuted : {false, true}) {
        CommonChatMono::roomSystemSetting->isCloseMusicEffect = isMuted;
        RoomSilence songs, show;
        songs.Hold(RoomSilence::Films);
        show.Hold(RoomSilence::All);
        songs.Free();
        EXPECT_TRUE(screen->m_audioSource->isMuted);
        show.Free();
        EXPECT_EQ(screen->m_audioSource->isMuted, isMuted);
    }
}

// Counts the engine's objects after visits to a room. The count may not grow from the second visit
// to the twentieth, so whatever a screen creates has to go with it.
TEST_F(ScreenTest, LeavesNothingBehind) {
    RoomSync::GetInstance(); // made here, not by the first film that fails
    int before = 0;
    for (int visit = 0; visit < 20; ++visit) {
        auto screen = Screen();
        screen->RequestComplete(Films({first, second}));
        screen->SetRenderCamera(nullptr);
        Run(0.04);
        Destroy(&screen->ThisNode());
        Visit::End();
        Run(0.04);
        // The first two visits may create things that are made once and kept. Counting starts
        // after them, so these aren't taken for something left behind.
        if (visit == 1) {
            Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
            before = engine::Object::Count();
        }
    }
    Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
    Await([&] { return engine::Object::Count() <= before; }); // a request may still be under way
}

// The control depends on where the user is and not on whether the character controller is on.
// Sitting down switches the controller off, which must not look like leaving. Being moved out of
// the box while sitting must still count as leaving.
TEST_F(ScreenTest, WhoSitsBeforeItKeepsTheRemoteControl) {
    holds = true; // nothing comes: without a film that can be played there is nothing to control
    bool hasControl = false;
    VideoBinderComponent::remoteControl->Add([&](bool has) { hasControl = has; });
    auto player = StandOnFloor();
    // Outside the box before the screen; the origin, used further down, is inside.
    player->ThisNode().SetPosition({9, 0, 0});
    Screen()->RequestComplete(Films({first}));
    Run(0.2);
    EXPECT_FALSE(hasControl);
    player->ThisNode().SetPosition({});
    Run(0.2);
    EXPECT_TRUE(hasControl);
    player->SetEnableCharacterController(false); // as on a sofa
    Run(0.2);
    EXPECT_TRUE(hasControl);
    player->ThisNode().SetPosition({9, 0, 0}); // the sofa is carried away
    Run(0.2);
    EXPECT_FALSE(hasControl);
}

// Shown on the whole phone, a film can be paused. In the room nothing would tell of that, and its screen would stand
// still for good.
TEST_F(ScreenTest, AFilmGoesOnInTheRoomAfterItWasPaused) {
    answers = {*engine::Files::Read(engine::Files::ContentFolder() + "/films/lanterns.mp4")};
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay")->Get<ChatVideoPlay>();
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    // The film must really run before it is paused, or the last check would prove nothing about
    // going on.
    Await([&] { return screen->m_videoPlayer->Time() > 0; });
    viewer->Show(screen);
    screen->m_videoPlayer->Pause();
    viewer->Hide();
    EXPECT_TRUE(screen->m_videoPlayer->IsPlaying());
}

// A phone that sleeps gives one very long frame when it wakes. The time of that frame has to pass
// for the film as well, also beyond its end into the next one or into further rounds, so that this
// screen shows what the others see.
TEST_F(ScreenTest, APhoneThatSleptCatchesUpWithTheOthers) {
    answers = {*engine::Files::Read(engine::Files::ContentFolder() + "/films/lanterns.mp4")};
    auto screen = Screen();
    screen->RequestComplete(Films({first, second}));
    auto& player = *screen->m_videoPlayer;
    Await([&] { return player.Time() > 0; });
    // Copied once, as the player changes films below. Both addresses give the same film, so the
    // length holds for each.
    const double length = player.Info().length;
    engine::RunFrame(length / 2);
    EXPECT_NEAR(player.Time(), length / 2, 1);
    // The film stood at 1/2 of its length, and 3/4 more make 5/4. So the first one is over and the
    // second should be 1/4 in.
    engine::RunFrame(length * 3 / 4);
    EXPECT_EQ(std::string(screen->currentUrl->video_url), second);
    // The second film has to be loaded first. The quarter that was left over must be kept until
    // then and not be lost.
    Await([&] { return player.Time() > 0; });
    EXPECT_NEAR(player.Time(), length / 4, 1);

    // Makes loading take longer than a frame, so that the long frame falls into the time before
    // the film is ready.
    delay = std::chrono::milliseconds(300);
    // If loading had begun before the phone slept, the sleep counts and the film starts at half
    // its length. If the film was chosen just before the long frame, nobody has seen any of it
    // yet, and it starts at 0.
    for (bool loads : {true, false}) { // the second time it is chosen as the phone wakes
        screen->VideoPlay(screen->currentUrl);
        if (loads)
            Run(0.02);
        engine::RunFrame(length / 2);
        Await([&] { return player.Time() > 0; });
        EXPECT_NEAR(player.Time(), loads ? length / 2 : 0, 1);
    }

    // With a single film on the list, its end leads back to its start. From 0, a frame of 9/4
    // lengths makes two whole rounds and leaves 1/4.
    screen->data->screenVideos = {screen->currentUrl};
    player.SetTime(0);
    engine::RunFrame(length * 9 / 4);
    // Checked directly after the frame, without waiting: the player must still have the film ready
    // and go back within it.
    EXPECT_TRUE(player.IsPrepared()) << "it is fetched once more for each round";
    EXPECT_NEAR(player.Time(), length / 4, 1);
}

TEST_F(ScreenTest, NothingOfAFilmStaysWhileTheNextOneLoads) {
    holds = true;
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    auto picture = screen->m_videoPlayer->Picture();
    // Puts one opaque white pixel into the picture, as if a film had been shown. Nothing can load,
    // so when the pixel reads 0 after the choice, the picture was cleared and not overwritten by
    // the next film.
    picture->Update(0, 0, 1, 1, std::vector<std::uint8_t>(4, 255));
    Choose(second);
    EXPECT_EQ(picture->Read(0, 0, 1, 1)[0], 0);
}

TEST_F(ScreenTest, FilmsOfOthersComeIntoTheOpenList) {
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay")->Get<ChatVideoPlay>();
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    viewer->Show(screen);
    viewer->ShowShort(false);
    // This film isn't on the list of one, so the choice adds it, and the open list has to follow
    // from one cell to two without being opened again.
    Choose(second);
    Run(0.04);
    EXPECT_EQ(viewer->ThisNode().GetBelow<VideoAppGirdScroll>()->Films().size(), 2u);
}

TEST_F(ScreenTest, ATapInTheOpenListPlaysThatFilm) {
    holds = true;
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay")->Get<ChatVideoPlay>();
    auto screen = Screen();
    screen->RequestComplete(Films({first, second}));
    viewer->Show(screen);
    viewer->ShowShort(false);
    Run(0.04);
    const auto cells = viewer->ThisNode().GetAllBelow<VideoDrItem>();
    // Finds the frame of a cell by its node. The cells stand in the order of the films, so cell 1
    // belongs to the second.
    auto isFramed = [&](std::size_t i) { return cells.at(i)->ThisNode().FindDeep("Chosen"); };
    cells.at(1)->OnTap();
    Run(0.04);
    EXPECT_EQ(std::string(screen->currentUrl->video_url), second);
    EXPECT_TRUE(isFramed(1)->IsActive());
    // No finger is involved this time: the frame must follow a choice that comes from the room.
    Choose(first);
    Run(0.04);
    EXPECT_TRUE(isFramed(0)->IsActive() && !isFramed(1)->IsActive()) << "somebody chose another";
}

TEST_F(ScreenTest, AFingerPlaysNoFilmThatHasMovedBelowIt) {
    // Otherwise the screen itself goes on to another one when this one can't be played.
    holds = true;
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay", At("UGUI/UILayerSys"))
                      ->Get<ChatVideoPlay>();
    auto screen = Screen();
    // The third film is needed so that cell 1 isn't empty after the removal: first, second, again
    // becomes second, again, and the cell under the finger then stands for a film nobody pointed
    // at. The ending keeps its address different from the first.
    screen->RequestComplete(Films({first, second, first + "?again"}));
    viewer->Show(screen);
    viewer->ShowShort(false);
    Run(0.1);
    const Film playing = screen->currentUrl;
    auto cell = viewer->ThisNode().GetAllBelow<VideoDrItem>().at(1);
    // The finger goes down while the cell shows the second film and is lifted after the list has
    // moved. What counts as a tap has to be the same film at both moments.
    engine::Touch::Down(engine::Canvas::ToPixel(cell->ThisNode(), {}));
    Run(0.1);
    // A film that doesn't play leaves the list.
    screen->data->screenVideos.erase(screen->data->screenVideos.begin());
    Run(0.1);
    engine::Touch::Up();
    Run(0.1);
    EXPECT_EQ(screen->currentUrl, playing);
}

TEST_F(ScreenTest, TwoThumbsFarApartSwipeToNoOtherFilm) {
    holds = true;
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay", At("UGUI/UILayerSys"))
                      ->Get<ChatVideoPlay>();
    auto screen = Screen();
    screen->RequestComplete(Films({first, second}));
    viewer->Show(screen);
    Run(0.1);
    const Film playing = screen->currentUrl;
    const auto& area = viewer->ThisNode().GetBelow<ChatSliderVideoRefresh>()->ThisNode();
    const float high = area.Rectangle().Height();
    // The fingers are 0.6 of the area's height apart, one above the middle and one below. If the
    // distance between them were taken for a movement, it would be a far swipe.
    auto place = [&](int finger) {
        return engine::Canvas::ToPixel(area, {0, high * (finger == 1 ? 0.3f : -0.3f)});
    };
    for (int finger : {1, 2})
        engine::Touch::Down(place(finger), finger);
    // Each way is counted from where the finger went down, so the first finger moves 40 and later
    // 20 more, the second 40. Taking turns makes the position jump from one finger to the other,
    // though neither has gone far.
    for (auto [finger, way] : {std::pair(1, 40.f), {2, 40.f}, {1, 60.f}}) {
        engine::Touch::Move(place(finger) + Vector2{0, way}, finger);
        Run(0.2);
    }
    for (int finger : {1, 2})
        engine::Touch::Up(finger);
    Run(0.1);
    EXPECT_EQ(screen->currentUrl, playing);
}

TEST_F(ScreenTest, MoreTapsOnAFilmThatIsOnItsWayPlayNoOther) {
    MainAccountData::Instance()->cdn_url = *PROTOCOLS::URL;
    holds = true;
    auto viewer = engine::BuildTemplate("UI/WatchMovieVideo/ChatVideoPlay")->Get<ChatVideoPlay>();
    auto screen = Screen();
    auto films = Films({first, "of_an_album.mp4"});
    films[1]->type = AnimatorEditor::ScreenVideoSelect::Album;
    screen->RequestComplete(films);
    viewer->Show(screen);
    viewer->ShowShort(false);
    Run(0.04);
    // The first tap chooses the film, which can't come yet. The second one hits the same film
    // while it is loading, when the player is still without it. Neither may start the film that
    // played before or move on to another.
    for (int taps = 1; taps <= 2; ++taps) {
        viewer->ThisNode().GetAllBelow<VideoDrItem>().at(1)->OnTap();
        EXPECT_FALSE(screen->m_videoPlayer->IsPlaying()) << screen->m_videoPlayer->Address();
    }
    EXPECT_EQ(screen->currentUrl, films[1]);
}

// The user tries with nothing written, and once more after a link was refused.
TEST_F(ScreenTest, ALinkCanBeTriedAgain) {
    auto panel = engine::BuildTemplate("UI/WatchMovieVideo/WatchMovieVideo", At("UGUI/UILayerPop"))
                     ->Get<WatchMovieVideoMono>();
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    panel->Enter(screen);
    // The field is still empty when the link is confirmed, so the user gets a hint, and the panel
    // must remain usable for the attempts below.
    panel->AddLinkClick();
    panel->SureAddLinkClick();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "It needs a name");
    answers = {"HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"};
    const auto field = panel->ThisNode().Find("bg/Link/Field")->Get<engine::InputField>();
    // Written into the field itself, where other tests hand the text to OnLink, so that confirming
    // has to read it from there.
    field->SetTextSilently(second);
    for (int attempt = 0; attempt < 2; ++attempt) {
        // Forgets the questions of the attempt before, so the wait below ends only when this
        // attempt has really asked for the link again.
        questions.clear();
        panel->SureAddLinkClick();
        Await([&] {
            return std::ranges::any_of(
                questions, [](const auto& question) { return question.path.ends_with("2.mp4"); });
        });
        // The refusal has to arrive before the next attempt, since the test is about trying again
        // after it and not during the check.
        AwaitAnswers();
    }
}

TEST_F(ScreenTest, AFilmThatIsChosenWhileALinkIsCheckedGoesOn) {
    auto panel =
        engine::BuildTemplate("UI/WatchMovieVideo/WatchMovieVideo")->Get<WatchMovieVideoMono>();
    // Chosen() goes up by one either way. If the user picks a film from the list during the check,
    // that is the one step, and the link is added without playing. If not, the link itself is the
    // step. Two steps would mean that the link took the screen from a later choice.
    for (bool choosesAnother : {true, false}) {
        auto screen = Screen();
        screen->RequestComplete(Films({first}));
        panel->Enter(screen);
        const int before = screen->Chosen();
        questions.clear();
        panel->AddLinkClick();
        panel->OnLink(second);
        panel->SureAddLinkClick();
        panel->RetClick();
        if (choosesAnother)
            panel->PlayFromList(screen->data->screenVideos[0]);
        // The request to add the film is sent after the check, so at this point the link has been
        // found good and has had its chance to play.
        Await([&] {
            return std::ranges::any_of(questions, [](const auto& question) {
                return question.path.ends_with(PROTOCOLS::addRoomVideoNetwork);
            });
        });
        EXPECT_EQ(screen->Chosen(), before + 1) << choosesAnother;
        DestroyNow(&screen->ThisNode());
    }
}

TEST_F(ScreenTest, AnotherLinkCanBePastedWhileTheFirstIsChecked) {
    auto panel =
        engine::BuildTemplate("UI/WatchMovieVideo/WatchMovieVideo")->Get<WatchMovieVideoMono>();
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    enum class Then { GoesBack, Closes, TouchesTheField };
    // Between the first link and the second the user goes back, opens the panel anew or touches
    // the field. None of these may cancel a link that was already confirmed, so both have to reach
    // the server.
    for (Then then : {Then::GoesBack, Then::Closes, Then::TouchesTheField}) {
        questions.clear();
        panel->Enter(screen);
        for (const char* film : {"/a.mp4", "/b.mp4"}) {
            panel->AddLinkClick();
            panel->OnLink(*PROTOCOLS::URL + film);
            panel->SureAddLinkClick();
            if (then == Then::TouchesTheField)
                panel->OnLink(*PROTOCOLS::URL + film);
            else
                then == Then::Closes ? panel->Enter(screen) : panel->RetClick();
        }
        // Counts the requests that add a film, as the checks of the links are among the questions
        // too.
        Await([&] {
            return std::ranges::count_if(questions, [](const auto& question) {
                       return question.path.ends_with(PROTOCOLS::addRoomVideoNetwork);
                   }) == 2;
        });
        // The next round uses the same two addresses, so the list goes back to the one film that
        // has neither.
        screen->data->screenVideos = Films({first});
    }
}

TEST_F(ScreenTest, ALinkThatItsUserGaveUpIsNotPlayed) {
    auto panel =
        engine::BuildTemplate("UI/WatchMovieVideo/WatchMovieVideo")->Get<WatchMovieVideoMono>();
    auto screen = Screen();
    screen->RequestComplete(Films({first}));
    panel->Enter(screen);
    // Taken once for both rounds, because giving up a link must not add a step in either of them.
    const int before = screen->Chosen();
    for (bool leaves : {false, true}) {
        questions.clear();
        panel->AddLinkClick();
        panel->OnLink(second);
        // Nothing is confirmed yet: handing over the text is enough to start the check.
        Await([&] { // the link is checked
            return std::ranges::any_of(
                questions, [](const auto& question) { return question.path.ends_with("2.mp4"); });
        });
        // Lets the check come to its end, so that there is a finished link which the panel could
        // wrongly remember.
        Run(0.3);
        if (leaves) {
            panel->RetClick();
            panel->AddLinkClick();
        } else {
            panel->OnLink("");
        }
        // Confirms an empty field, once after the text was deleted and once after leaving and
        // returning. The link that was checked before must not be used in its place.
        panel->SureAddLinkClick();
        EXPECT_EQ(screen->Chosen(), before) << leaves;
    }
}

// The room belongs to "2", whom "3" helps; "8" is a visitor.
using ScreenOfARoomTest = ChatTest;
TEST_F(ScreenOfARoomTest, ObeysWhoMayChoose) {
    info->manager = {"3"};
    // Each pair names a limit and the users who are obeyed under it, written one after another in
    // the order in which they try. With limit 2, "2" and "3" get their films played and "8"
    // changes nothing, which gives "23".
    const std::pair<int, std::string> obeyed[] = {{0, "238"}, {1, "2"}, {2, "23"}};
    for (const auto& [limit, people] : obeyed) {
        auto screen = Screen(limit);
        screen->video_limit = 5;
        screen->RequestComplete({});
        std::string chose;
        for (const char* userId : {"2", "3", "8"}) {
            std::string film = Format("http://127.0.0.1:1/{0}.mp4", userId);
            Choose(film, userId);
            if (screen->currentUrl && std::string(screen->currentUrl->video_url) == film)
                chose += userId;
        }
        EXPECT_EQ(chose, people) << limit;
        // Nine more films go to a screen that holds five, so older ones have to make room for new
        // ones.
        for (int i = 0; i < 9; ++i)
            Choose(Format("http://127.0.0.1:1/another{0}.mp4", i), "2");
        EXPECT_EQ(screen->data->screenVideos.size(), 5u) << "it grows and grows";
        auto plays = screen->currentUrl;
        // These are added without being played, and again there are more of them than places. The
        // film that runs must be spared when others are dropped, although it becomes the oldest.
        for (int i = 0; i < 9; ++i)
            Choose(Format("http://127.0.0.1:1/for-later{0}.mp4", i), "2", false);
        EXPECT_EQ(screen->currentUrl, plays);
        EXPECT_TRUE(screen->data->screenVideos.Contains(plays))
            << "it plays, and isn't on the list";
        // Without an owner and without a sender nobody can be shown to have the right. So such a
        // choice counts where everybody may choose, and is passed over with limits 1 and 2.
        info->master_uid = ""; // in a public room the server may not say who chose
        Choose("http://127.0.0.1:1/nobody.mp4", "");
        EXPECT_EQ(screen->currentUrl != plays, limit == 0) << limit;
        // The next round needs the owner again.
        info->master_uid = "2";
        DestroyNow(&screen->ThisNode());
    }
}

// A square has a screen on each of its sides. People tell what they chose last, and only as long as they stay.
TEST_F(ScreenOfARoomTest, WhoComesLaterSeesWhatEachOfThemPlays) {
    AllowErrors(""); // there is nothing to play
    auto boards = RoomBoards::GetInstance();
    const std::string guids[] = {"left", "right"};
    auto film = [](const std::string& guid) { return "http://127.0.0.1:1/" + guid + ".mp4"; };
    for (const std::string& guid : guids)
        network->PushRoomVideo(guid, film(guid), "0", AnimatorEditor::ScreenVideoSelect::File, true,
                               "A film");
    Run(0.2);
    auto room = Create<Protos::RoomInfo>();
    // Gathers what the phone told the server into the state that a newcomer receives. A later
    // value replaces an earlier one with the same key, so the choice for "left" has to survive the
    // one for "right".
    for (const auto& message : server->received)
        if (auto told = Protos::SyncRequest::Parse(message.Message);
            message.Opcode == std::uint16_t(Network::Opcode::SyncRequest) && told->RoomState)
            for (const auto& [key, bytes] : told->RoomState->Values)
                room->State.Make().Values[key] = bytes;

    // The state of the room may arrive before the screens are built or after. In both cases each
    // screen has to find the film with its own guid, also before its list has come.
    for (const bool isEarly : {true, false}) {
        // The boards are shared by both rounds, so the room is left first, and the second round
        // can't live on what the first one heard.
        boards->RoomLevel();
        std::vector<Ref<VideoBinderComponent>> screens;
        if (isEarly)
            boards->RoomJoinOk(room, false);
        for (const std::string& guid : guids)
            screens.push_back(Screen(0, guid));
        if (!isEarly)
            boards->RoomJoinOk(room, false);
        for (const auto& screen : screens) {
            screen->RequestComplete({});
            EXPECT_TRUE(screen->currentUrl && std::string(screen->currentUrl->video_url) ==
                                                  film(screen->selement()->guid))
                << screen->selement()->guid << isEarly;
        }
        for (const auto& screen : screens)
            DestroyNow(&screen->ThisNode());
    }
}

TEST_F(ScreenOfARoomTest, AVisitorTakesNoFilmFromThoseWhoComeLater) {
    AllowErrors(""); // there is nothing to play
    // The user of this phone owns the room, and with limit 1 nobody else may choose. What a
    // visitor sends must therefore not be passed on from here as if the owner had chosen it.
    info->master_uid = OwnId();
    auto screen = Screen(1);
    screen->RequestComplete({});
    network->PushRoomVideo("screen", "http://127.0.0.1:1/own.mp4", "0",
                           AnimatorEditor::ScreenVideoSelect::File, true, "A film");
    Protos::PushRoomVideo film;
    film.Guid = "screen";
    film.VideoUrl = "http://127.0.0.1:1/another.mp4";
    film.Isplaying = true;
    Protos::SyncPush push;
    push.UserState.Make().Values["PushRoomVideo"] = film.Serialize();
    // The visitor's film comes in two ways, as a state pushed by the server and as a message from
    // "8".
    RoomBoards::GetInstance()->SyncPush(push);
    Choose(film.VideoUrl);
    Run(0.2);
    // Strings stand in a serialized message as plain bytes, so the address can be searched for
    // without parsing.
    for (const auto& message : server->received)
        EXPECT_FALSE(message.Message.contains("another.mp4")) << "the room has it now";
}

// The film stands on the list without a name until its title comes, and can be tapped there.
TEST_F(ScreenOfARoomTest, EverybodySeesAFilmThatWasTappedBeforeItsTitleCame) {
    AllowErrors(""); // there is nothing to play
    answers["page"] = "<title>Slow train</title>";
    auto screen = Screen();
    screen->RequestComplete({});
    auto link = Create<AnimatorEditor::ScreenVideoSelect>();
    link->type = AnimatorEditor::ScreenVideoSelect::Page;
    link->video_url = *PROTOCOLS::URL + "page";
    screen->AddVideoData(link, {}, true);
    // The film is played here and told to the others while its name is still empty. Once the title
    // has come it has to be told again, which the search for the title in the sent messages shows.
    screen->VideoPlay(link);
    screen->Announce(link);
    Await([&] { return !link->videoName.empty(); });
    Run(0.2);
    EXPECT_TRUE(std::ranges::any_of(server->received, [](const auto& message) {
        return message.Message.contains("Slow train");
    }));
}

// The user steps from the place before the first screen to that before the second, where only the owner chooses.
TEST_F(ScreenOfARoomTest, TheRemoteControlIsThatOfTheScreenBeforeTheUser) {
    auto open = Screen(), shut = Screen(1, "of the owner");
    // A screen without films offers nothing to control, so both get an entry, even if it is an
    // empty one.
    for (const auto& screen : {open, shut})
        screen->data->screenVideos = {Create<AnimatorEditor::ScreenVideoSelect>()};
    bool hasControl = false;
    VideoBinderComponent::remoteControl->Add([&](const bool& has) { hasControl = has; });
    // A reference to the shared value, so each check sees the screen that is current after the
    // step.
    const auto& current = *VideoBinderComponent::currenClickVideo;
    struct {
        void (VideoBinderComponent::*step)();
        Ref<VideoBinderComponent> at, before;
    } steps[] = {
        {&VideoBinderComponent::Play, open, open}, {&VideoBinderComponent::Play, shut, shut},
        {&VideoBinderComponent::Stop, shut, open}, {&VideoBinderComponent::Play, shut, shut},
        {&VideoBinderComponent::Stop, open, shut}, {&VideoBinderComponent::Stop, shut, nullptr}};
    for (const auto& [step, at, before] : steps) {
        (*at.*step)();
        EXPECT_EQ(current, before);
        EXPECT_EQ(hasControl, before == open);
    }
    // Taken away while the user stands before it, the screen has to withdraw the control itself,
    // since no step out of its place will follow.
    open->Play();
    DestroyNow(&open->ThisNode());
    EXPECT_FALSE(hasControl) << "of a screen that was taken away";
}

TEST_F(ScreenOfARoomTest, WhoStandsBeforeItHearsWhatTheyMayDoThereNow) {
    auto screen = Screen(2); // the owner and the helpers choose
    screen->data->screenVideos = {Create<AnimatorEditor::ScreenVideoSelect>()};
    bool hasControl = false;
    VideoBinderComponent::remoteControl->Add([&](const bool& has) { hasControl = has; });
    screen->Play();
    EXPECT_FALSE(hasControl);
    // The user doesn't move. Becoming a helper must bring the control at once, and losing that
    // role must take it away again.
    for (bool helps : {true, false}) {
        people->SetManager(OwnId(), helps);
        EXPECT_EQ(hasControl, helps);
    }
    // Destroyed here, while hasControl still exists, because the handler that is called then
    // writes to it.
    DestroyNow(&screen->ThisNode()); // it tells of its end
}
