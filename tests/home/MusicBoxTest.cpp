// Music boxes at the local server: what plays when songs end, can't be played or go away, and when two boxes want to.
#include "building/BuildObjectType.h"
#include "building/HGObject.h"
#include "components/music/MusicBinderComponent.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "editor/input/InputManger.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/VideoPlayer.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/musicbox/MusicBoxView.h"
#include "net/http/SharedCall.h"
#include "proto/records/ItemData.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"
#include "tour/Guest.h"

using brask::uikit::Emvc;
using Mox_HL::MusicBoxObject;

namespace {

// Every test gets its own server, guest and home, so songs added in one can't turn up in another.
class MusicBoxTest : public NetworkTest {
protected:
    MusicBoxTest() {
        *PROTOCOLS::URL = local.Api();
        for (const char* root : {"UGUIRoot", "UILayerPop", "UILayerSys"})
            At(std::string("UGUI/") + root)->Add<engine::CanvasScaler>();
        // The app then speaks with this guest's token, which makes the home named after her id her
        // own.
        auto anna = Create<Guest>(local.Api(), "Anna");
        home = "homescene-" + anna->id;
        MainAccountData::Instance()->token = anna->token;
        *MainAccountData::guide_home = false;
        scene->my_scene = 1;
        Create<Node>("scene")->Add<RefreshSceneSpawn>()->Inti(scene, {});
    }
    // The orientation belongs to the device and would stay for the next test.
    ~MusicBoxTest() override { engine::Device::SetOrientation(engine::Orientation::Portrait); }
    // Builds a box the way a scene does, from its category, and waits until its songs are there.
    // It can't be used for a home without songs.
    Ref<MusicBoxObject> Box() {
        auto data = Create<ItemData>();
        data->scene_id = home;
        data->elementData = Create<ElementData>();
        data->elementData->element_category = "123";
        auto node = Create<Node>("box");
        // The camera that shows the box from close by. IsLookedAt reads whether it is active.
        Create<Node>("look", node)->Add<engine::Camera>();
        BuildObjectType::CheckObjType(node, data, false)->Init(data);
        auto box = node->Get<MusicBoxObject>();
        Await([&] { return !box->Songs().empty(); });
        return box;
    }
    // Talks to the server past the box, as another phone would, so the box knows nothing of the
    // change until it asks again. Only an answer ends the wait.
    void Ask(const char* path, SharedCall::Form form) {
        bool isDone = false;
        SharedCall::Ask(path, form, Callback<Json>([&](const Json&) { isDone = true; }), {});
        Await([&] { return isDone; });
    }

    // The result is empty when the tap opens no page, as for visitors.
    static Ref<MusicBoxForm> Open(const Ref<MusicBoxObject>& box) {
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::MusicBoxController,
                                                     "MusicBoxController");
        box->OnClickList();
        return MusicBoxForm::Instance();
    }
    static bool IsLookedAt(const Ref<MusicBoxObject>& box) {
        return box->ThisNode().Find("look")->IsActive();
    }

    LocalServer local;
    std::string home;                                            // the id of its scene
    Shared<CustomScenesData> scene = Create<CustomScenesData>(); // the user's own
};

} // namespace

TEST_F(MusicBoxTest, SongsThatCantBePlayedAreSkipped) {
    // Nothing answers at this address, so the song fails at once. It is added before the box is
    // made and so ends up last in its list.
    Ask(PROTOCOLS::sceneMusicAdd,
        {{"scene_id", home},
         {"music", R"([{"music_url": "http://127.0.0.1:1/lost.mp3", "music_name": "Lost"}])"}});
    auto box = Box();
    int last = int(box->Songs().size()) - 1;
    box->Play(last);
    Await([&] { return !box->isplaying(); }); // the song stays where it ended
    EXPECT_EQ(box->playindex, last);
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This doesn't play right now");
    // With the loop on, a song that fails gives way to the next, which after the last one is the
    // first.
    box->listloop = true;
    box->Play(last);
    Await([&] { return box->isplaying() && box->playindex == 0; });
    // One step back from 0 wraps round to the end.
    box->OnClickLeftPage();
    EXPECT_EQ(box->playindex, last);

    const auto songs = box->Songs(); // the box asks for its songs anew meanwhile
    for (const auto& song : songs)
        if (song->music_name != "Lost")
            Ask(PROTOCOLS::sceneMusicDelete, {{"scene_id", home}, {"music_id", song->music_id}});
    box->InitMusicDatas();
    Await([&] { return box->Songs().size() == 1; });
    // The loop is still on and the one song left can't be played. The box has to give up rather
    // than try it forever.
    box->Play(0);
    Await([&] { return !box->isplaying(); }); // the songs don't play round and round
}

TEST_F(MusicBoxTest, PlaysThoughItsSongsWereRefusedAtFirst) {
    // Only the first question is refused, so the box has to ask again by itself for Box to come
    // back at all.
    local.Make(PROTOCOLS::sceneMusicList, "refuse=7&times=1");
    ExpectError("code:7");
    EXPECT_TRUE(Box()->isplaying());
}

TEST_F(MusicBoxTest, PlaysThoughItsPageAsksBeforeTheFirstSongsAreThere) {
    local.Make(PROTOCOLS::sceneMusicList, "late=1&times=1");
    auto page = Create<Node>("page");
    // Runs while Box waits for the late first answer, so two questions for the songs are under way
    // at once.
    engine::CallLater(&*page, 0.1f,
                      [] { Node::FindBehaviour<MusicBoxObject>()->InitMusicDatas(); });
    EXPECT_TRUE(Box()->isplaying());
}

TEST_F(MusicBoxTest, OnlyTheLastBoxIsHeard) {
    auto first = Box(), second = Box();
    EXPECT_TRUE(first->isplaying()) << "it begins by itself";
    // A new box leaves the one that is already playing alone, but Play on it takes over.
    EXPECT_FALSE(second->isplaying());
    second->Play(1);
    EXPECT_FALSE(first->isplaying()) << "its key would show that it plays";
    // Both boxes share one player. A box that isn't heard mustn't stop the song of the other.
    first->Stop();
    EXPECT_TRUE(second->isplaying());
    // The player outlives the box and has to fall silent with it.
    Destroy(&second->ThisNode());
    Run(0.04);
    EXPECT_FALSE(YoutuBeController::GetInstance()->IsPlaying());
}

TEST_F(MusicBoxTest, GoesOnAfterAPageThatHadASongOfItsOwn) {
    auto box = Box();
    auto player = YoutuBeController::GetInstance();
    // A box that played goes on after the page, and one that was stopped stays stopped.
    for (const bool wasHeard : {true, false}) {
        wasHeard ? box->Play(0) : box->Stop();
        player->Play(box->Songs()[1]->music_url, 0.f, 1.f);
        EXPECT_FALSE(box->isplaying());
        // Giving the player back while it still plays changes nothing yet. The box gets it only
        // after the song was stopped.
        player->GiveBack();
        EXPECT_FALSE(box->isplaying()) << "the page still plays it";
        player->Stop();
        player->GiveBack();
        EXPECT_EQ(box->isplaying(), wasHeard);
    }
}

TEST_F(MusicBoxTest, BeginsAfterAFilmThatCameBeforeItsSongs) {
    auto player = YoutuBeController::GetInstance();
    auto before = Box();
    // The first box merely lends an address that plays. It is gone before the second one is made,
    // so what keeps that one waiting is the player being in use.
    player->Play(before->Songs()[1]->music_url, 0.f, 1.f);
    Destroy(&before->ThisNode());
    auto box = Box();
    EXPECT_FALSE(box->isplaying());
    player->Stop();
    // The waiting box begins by itself as soon as the player is free.
    player->GiveBack();
    EXPECT_TRUE(box->isplaying());
}

TEST_F(MusicBoxTest, SilentItPlaysOn) {
    auto box = Box();
    box->OnClickAudio(true);
    box->Play(0);
    // 1.5 seconds of real time, with the end fixed when the condition is made, so that a song that
    // stops for lack of sound would show.
    Await(
        [late = engine::Clock::SinceStart() + 1.5] { return engine::Clock::SinceStart() > late; });
    EXPECT_TRUE(box->isplaying());
}

TEST_F(MusicBoxTest, IsSilentWithoutTheRoomsMusic) {
    auto box = Box();
    box->Play(0);
    auto sound = YoutuBeController::GetInstance()->ThisNode().Get<engine::VideoPlayer>();
    // True means silence. The song plays on at volume 0, and the next song must start at 0 as
    // well.
    MusicBinderComponent::BackGroundMusci(true);
    EXPECT_EQ(sound->volume, 0);
    box->Play(1);
    EXPECT_EQ(sound->volume, 0) << "the next song";
    MusicBinderComponent::BackGroundMusci(false);
    EXPECT_EQ(sound->volume, 1);
}

TEST_F(MusicBoxTest, ThePageGivesEverythingBack) {
    auto box = Box();
    // The room's canvas is switched off while the page is open and must be back on afterwards.
    auto room = At("UGUI/UGUIRoot")->Get<engine::Canvas>();
    Open(box);
    Run(0.1);
    EXPECT_TRUE(IsLookedAt(box));
    EXPECT_FALSE(room->IsEnabled());
    MusicBoxForm::Instance()->OnClickClose();
    // The first page is still closing when the second one opens. Half a second later that closing
    // must have switched off neither the camera nor the new page.
    auto page = Open(box); // at once
    Run(0.5);
    EXPECT_TRUE(IsLookedAt(box));
    ASSERT_TRUE(page);
    EXPECT_EQ(page->Box(), box);

    // The page has to notice that its box is gone, close itself and give the room back.
    Destroy(&box->ThisNode()); // as when the owner puts it away on another phone
    Run(0.5);
    EXPECT_TRUE(room->IsEnabled());
    EXPECT_FALSE(MusicBoxForm::Instance()) << "a page about nothing";
}

TEST_F(MusicBoxTest, VisitorsHearTheSongsAndLeaveThemAlone) {
    // Set before the box is made: 1 stands for one's own home, and 2 makes the user a visitor
    // here.
    scene->my_scene = 2;
    auto box = Box();
    EXPECT_TRUE(box->isplaying());
    EXPECT_FALSE(Open(box));
}

TEST_F(MusicBoxTest, TakesLinksToTheWebOnly) {
    // The second text is the address as it is kept in the list: without spaces or line ends around
    // it, and with the scheme in small letters.
    struct Case {
        const char *link, *added;
    } cases[] = {
        {"file:///etc/passwd", ""},
        {"javascript:alert(1)", ""},
        {"https://", ""},
        {"https:// songs.example/1.mp3", ""},
        // An address as people copy it.
        {" https://songs.example/1.mp3\n", "https://songs.example/1.mp3"},
        {"HTTP://songs.example/2.mp3", "http://songs.example/2.mp3"},
    };
    auto box = Box();
    auto page = Open(box);
    page->ShowHere(false);
    Run(0.1);
    auto input = page->ThisNode().GetBelow<engine::InputField>();
    for (const Case& c : cases) {
        // Counted anew for each link, since the songs added so far stay in the box.
        auto count = box->Songs().size();
        input->SetText(c.link);
        page->OnAddYuToBe();
        // The song is added by the server, so its address can be compared only when the list has
        // grown.
        if (*c.added)
            Await([&] { return box->Songs().size() == count + 1; });
        else
            Run(0.2);
        EXPECT_EQ(*c.added ? std::string(box->Songs().back()->music_url) : "", c.added) << c.link;
    }
}

TEST_F(MusicBoxTest, SongsThatWereRefusedComeAfterATap) {
    AllowErrors("code:");
    auto page = Open(Box());
    // Made after the page is open and before it shows the other songs, so that the refusal meets
    // the question for those.
    local.Make("scene/sceneMusicListSystem", "refuse=7&times=1");
    page->ShowHere(false);
    auto more = Node::FindInWorld("UGUI/UILayerSys/MusicBoxView/MusicBoxView/Sheet/More");
    auto again = more->FindDeep("Failed");
    Await([&] { return again->IsActive(); });
    Run(0.1);
    // The line about the failure is itself the key for another try, which the server answers this
    // time.
    engine::Touch::Tap(again);
    Await([&] { return more->GetAllBelow<MusicBoxSong>().size() > 1; });
    EXPECT_FALSE(again->IsActive());
}

TEST_F(MusicBoxTest, ATapOnTheBoxOrBesideItChoosesASong) {
    auto page = Open(Box());
    page->ShowHere(false);
    auto more = Node::FindInWorld("UGUI/UILayerSys/MusicBoxView/MusicBoxView/Sheet/More");
    Await([&] { return more->GetAllBelow<MusicBoxSong>().size() > 1; });
    Run(0.1);
    // Two places in a row of the list do the same.
    for (const char* place : {"Take", "Record"}) {
        // The first tap chooses and the second takes it back, so the next place starts with
        // nothing chosen. The key at the foot works only while a song is chosen.
        for (bool isChosen : {true, false}) {
            engine::Touch::Tap(more->GetBelow<MusicBoxSong>()->ThisNode().FindDeep(place));
            Run(0.1);
            EXPECT_EQ(more->FindDeep("Foot")->GetBelow<engine::Button>()->IsInteractable(),
                      isChosen)
                << place;
        }
    }
}

TEST_F(MusicBoxTest, SongsThatWereAddedAreThereWhateverBecomesOfThePage) {
    AllowErrors("code:");
    auto box = Box();
    auto count = box->Songs().size();
    auto page = Open(box);
    // Ends on the other songs with several questions still open, whose answers may then come for a
    // list that is no longer shown.
    for (bool isHere : {false, true, false}) // before the first answer
        page->ShowHere(isHere);
    auto input = page->ThisNode().GetBelow<engine::InputField>();
    input->SetText("https://songs.example/1.mp3");
    // Refuses the first attempt alone. The link has to stay in the field then, and the second
    // attempt empties it.
    local.Make("scene/sceneMusicAdd", "refuse=7&times=1");
    page->OnAddYuToBe();
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_EQ(input->Text(), "https://songs.example/1.mp3") << "for another try";
    page->OnAddYuToBe();
    page->ShowHere(true); // a look at the others meanwhile
    Await([&] { return box->Songs().size() == count + 1; });
    EXPECT_EQ(input->Text(), "");

    input->SetText("https://songs.example/2.mp3");
    page->OnAddYuToBe();
    // The question is still on its way when the page closes. The box, not the page, has to take in
    // the new song.
    page->OnClickClose();
    Await([&] { return box->Songs().size() == count + 2; });
}

TEST_F(MusicBoxTest, ALinkAndChosenSongsDontTakeEachOtherAway) {
    auto box = Box();
    auto page = Open(box);
    page->ShowHere(false);
    auto more = Node::FindInWorld("UGUI/UILayerSys/MusicBoxView/MusicBoxView/Sheet/More");
    Await([&] { return more->GetAllBelow<MusicBoxSong>().size() > 1; });
    Run(0.1);
    // Chooses one song, which has to stay chosen while a link is added.
    engine::Touch::Tap(more->GetBelow<MusicBoxSong>()->ThisNode().FindDeep("Take"));
    auto link = more->GetBelow<engine::InputField>();
    link->SetText("https://songs.example/1.mp3");
    // Taken once for both steps: the link makes it one more, and the chosen song two more.
    const auto count = box->Songs().size();
    page->OnAddYuToBe();
    Await([&] { return box->Songs().size() == count + 1; });
    EXPECT_EQ(link->Text(), "");
    link->SetText("https://songs.example/2.mp3");
    // Adds the chosen song alone. The link typed meanwhile is neither sent nor wiped.
    page->OnAddMusic();
    Await([&] { return box->Songs().size() == count + 2; });
    EXPECT_EQ(link->Text(), "https://songs.example/2.mp3");
}

// The next song moves up into the place of the deleted one.
TEST_F(MusicBoxTest, OneTapDeletesOneSong) {
    engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
    auto box = Box();
    box->Stop();
    const auto before = box->Songs();
    Open(box);
    Run(0.1);
    // Looks the rows up anew for each tap, so the number means what is shown at that moment, not a
    // certain song.
    auto tapBin = [this](std::size_t row) {
        engine::Touch::Tap(
            Node::FindBehaviours<MusicBoxSong>().at(row)->ThisNode().FindDeep("Remove"));
        Run(0.04);
    };
    // Keeps the first deletion open while the next three taps arrive.
    local.Make("scene/sceneMusicDelete", "delay=2&times=1");
    // With the list refused, a fresh one can't hide a mistake: the box itself has to take the
    // deleted song out.
    local.Make("scene/sceneMusicList", "refuse=7");
    AllowErrors("code:");
    tapBin(0);
    // Neither a second tap on the same song nor one on its neighbour may delete more while the
    // first is under way.
    tapBin(0);
    tapBin(1);
    Await([&] { return box->Songs().size() == before.size() - 1; });
    // Time for a deletion too many to show itself.
    Run(0.5);
    ASSERT_EQ(box->Songs().size(), before.size() - 1);
    EXPECT_EQ(box->Songs()[0]->music_id, before[1]->music_id);
    // Once the answer is there the bin works again, and one more song goes.
    tapBin(0);
    Await([&] { return box->Songs().size() == before.size() - 2; });
}

// If it stayed, the page would name a song that nobody hears.
TEST_F(MusicBoxTest, ASongThatIsDeletedElsewhereGivesWayToTheNext) {
    auto box = Box();
    // Song 1 is playing when it is deleted. Song 2 moves into its place, so the number stays the
    // same while the song behind it changes.
    box->Play(1);
    const auto before = box->Songs();
    Ask(PROTOCOLS::sceneMusicDelete, {{"scene_id", home}, {"music_id", before[1]->music_id}});
    box->InitMusicDatas();
    Await([&] { return box->Songs().size() == before.size() - 1; });
    EXPECT_EQ(box->Song()->music_id, before[2]->music_id);
    // The player must have changed over too, not just the name the box gives.
    EXPECT_EQ(YoutuBeController::GetInstance()->ThisNode().Get<engine::VideoPlayer>()->Address(),
              std::string(box->Song()->music_url));
}

// A thumb may still be on the joystick when the other one opens the page.
TEST_F(MusicBoxTest, WhoChoosesSongsDoesNotWalkOn) {
    auto hud = engine::BuildTemplate("Prefabs/Ui/HandleForm", At("UGUI/UGUIRoot"));
    // Holds the last direction the joystick told.
    Vector2 told;
    Watcher::On(MessageTypes::movehandle,
                Callback<float, float>([&](float x, float y) { told = {x, y}; }));
    auto box = Box();
    const Vector2 thumb = engine::Canvas::ToPixel(*hud->Find("joystick/sensing"), {});
    // Finger 1 stays down until the end of the test.
    engine::Touch::Down(thumb, 1);
    engine::Touch::Move(thumb + Vector2(0, 100), 1);
    EXPECT_GT(told.y, 0);
    Open(box);
    Run(0.1);
    engine::Touch::Move(thumb + Vector2(50, 100), 1);
    // The stick must have told zero once when the page opened, or the old direction would still
    // stand here, and the moves since then mustn't count.
    EXPECT_EQ(told, Vector2());
    engine::Touch::Up(1);
}

TEST_F(MusicBoxTest, ItsKeysFaceWhoeverLooks) {
    StandOnFloor();
    auto box = Box();
    // In front of the camera, so that turning the box shows its front or its back.
    box->ThisNode().SetPosition({0, 1.5f, 2});
    auto keys = box->ThisNode().FindDeep("Panel");
    const Vector3 eye = engine::Camera::Main()->ThisNode().Position();
    for (float turn : {0.f, 150.f, 210.f}) {
        box->ThisNode().SetAngles({0, turn, 0});
        Run(0.04);
        // A positive product means that the keys' forward side points towards the eye, whichever
        // way the box itself is turned.
        EXPECT_GT(Vector3::Dot(keys->Forward(), eye - keys->Position()), 0) << turn;
    }
}

TEST_F(MusicBoxTest, AGuestHearsWhatWasAddedMeanwhile) {
    auto box = Box();
    const auto count = box->Songs().size();
    Ask(PROTOCOLS::sceneMusicAdd,
        {{"scene_id", home},
         {"music", R"([{"music_url": "http://127.0.0.1:1/new.mp3", "music_name": "New"}])"}});
    // Going on to the next song also asks for the list again. The new list mustn't throw the box
    // back to its first song.
    box->OnClickRightPage();
    Await([&] { return box->Songs().size() == count + 1; });
    EXPECT_EQ(box->playindex, 1);
}

TEST_F(MusicBoxTest, ATapOnAnEmptyBoxPlaysWhatWasAddedMeanwhile) {
    auto box = Box();
    // A copy, because the box's own list is empty by the time the first song is added again.
    const auto songs = box->Songs();
    for (const auto& song : songs)
        Ask(PROTOCOLS::sceneMusicDelete, {{"scene_id", home}, {"music_id", song->music_id}});
    box->InitMusicDatas();
    Await([&] { return box->Songs().empty() && !box->isplaying(); });
    Ask(PROTOCOLS::sceneMusicAdd,
        {{"scene_id", home}, {"music", Format("[{0}]", engine::ToJson(songs[0]).Write())}});
    // There is nothing to play at this number, so the tap has to fetch the songs and begin when
    // they come.
    box->Play(box->playindex);
    Await([&] { return !box->Songs().empty(); });
    EXPECT_TRUE(box->isplaying());
}

TEST_F(MusicBoxTest, ItsKeysAnswerAlsoWhileTheRoomIsBuilt) {
    StandOnFloor();
    auto box = Box();
    Await([&] { return box->isplaying(); });
    box->Init({}); // as new ones are once more when they are placed
    box->GetModel();
    // A picture over the whole screen that catches touches and picks building objects from them,
    // as when a room is built. The box's keys have to get their taps in spite of it.
    auto lookAround = Create<Node>("ViewControl", At("UGUI/UGUIRoot"));
    lookAround->Add<engine::Picture>();
    lookAround->Rectangle().Stretch();
    lookAround->Add<InputManger>();
    box->ThisNode().SetPosition({0, 1.5f, 2});
    Run(0.2);
    int chosen = 0;
    // Counts the objects picked.
    Watcher::On(MoxEventType::RayClickDownHGObject,
                Callback<Ref<HGObject>>([&](const Ref<HGObject>&) { ++chosen; }));
    const Vector3 key = box->ThisNode().FindDeep("Play")->Position();
    const Vector2 pixel(engine::Camera::Main()->WorldToScreen(key));
    // The pauses give the press and what follows from it time to be noticed.
    auto tap = [this](Vector2 there) {
        engine::Touch::Down(there);
        Run(0.1);
        engine::Touch::Up();
        Run(0.5);
    };
    tap(pixel);
    EXPECT_FALSE(box->isplaying());
    // The tap stopped the music and went no further.
    EXPECT_EQ(chosen, 0) << "what lies behind";
    // Away from the keys a tap does pick an object, which shows that the zero before wasn't for
    // want of picking.
    tap({5, 5});
    EXPECT_EQ(chosen, 1);
}
