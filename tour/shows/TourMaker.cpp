// The tour through the rest of the maker: playing, a second person, poses, faces, camera keys and music.
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/input/Touch.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"

using engine::Touch, Maker::Page, Maker::Stage, Maker::Tap;

// One show is worked on from the first move to the question on leaving, and later steps build on
// earlier ones: the second person, the keys and the song all join the same stage. Most checks
// compare a value read before a step with the same value after it. Film and Tools are paths below
// the maker's page, for Maker::Tap, while Form is the page's own full path and goes in front of
// them wherever Drag, Hold or tour.Tap needs a place on the screen.
static const std::string Film = "Panels/Editor/Film/", Tools = "Panels/Editor/Tools/";

static const std::string Form = "UGUI/UGUIRoot/UIAnimationMaker/UIAniMakerForm/";

// Two fingers, as far from the middle of the ruler.
static void Pinch(Tour& tour, float from, float to) {
    const Ref<Node> ruler = Page()->Find(Film + "KeyView/Ruler");
    const Vector2 middle = engine::Canvas::ToPixel(*ruler, ruler->Rectangle().Area().Centre());
    constexpr int Steps = 10;
    for (int finger : {1, 2})
        Touch::Down(middle + Vector2{finger == 1 ? -from : from, 0}, finger);
    for (int i = 1; i <= Steps; ++i) {
        // Without a pause the moves would follow each other at once. Ten pauses of 0.05 spread the
        // pinch over half a second.
        tour.Wait(0.05);
        const float now = from + (to - from) * float(i) / Steps;
        for (int finger : {1, 2})
            Touch::Move(middle + Vector2{finger == 1 ? -now : now, 0}, finger);
    }
    for (int finger : {1, 2})
        Touch::Up(finger);
    tour.Wait(0.2);
}

static void ChooseAPlace(Tour& tour) {
    Tap(tour, "Panels/SceneList/Head/Recommend");
    tour.Wait(2);
    tour.Picture("places-for-everybody");
    Tap(tour, Page()->Find("Panels/SceneList")->FindDeep("item(Clone)"), "a place");
}

void TourMaker(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    tour.Picture("stage");
    Maker::AddMove(tour, "舞蹈");
    tour.Picture("dances");

    // The move is cut shorter, and whole again.
    const auto dance = Stage()->aniManager->aniPicMgr->FindInfoById(0);
    // A copy of the full length, while dance goes on pointing at the live move.
    const int whole = dance->endTime;
    const std::string block = Film + "KeyView/Rows/Viewport/Content/Moves/Track/PicItem(Clone)";
    Tap(tour, block);
    // The first drag takes the end 200 to the left, so endTime must be below whole. The second
    // goes 900 to the right, more than the way back, and endTime must then not be below whole.
    for (int way : {-200, 900}) {
        tour.Drag(Form + block + "/End", {float(way), 0});
        tour.Expect((dance->endTime < whole) == (way < 0), "the move's end doesn't follow");
    }

    // Two fingers stretch time, which stays what it is.
    Stage()->uIAnimationMaker->KeyMove(100);
    Pinch(tour, 150, 500);
    tour.Picture("near");
    Pinch(tour, 500, 100);
    tour.Expect(Stage()->GetNowKey() == 100, "stretching changes the time");
    // Back to the start, so that a key above 0 after half a second can come from nothing but
    // playing.
    Tap(tour, Film + "Bar/Keys/LeftStartBtn");

    // It runs to its end, and begins anew.
    Tap(tour, Film + "Bar/Keys/PlayBtn");
    tour.Wait(0.5);
    tour.Expect(Stage()->GetNowKey() > 0, "the show doesn't run");
    tour.Picture("plays");
    // The play button of the PlayView showing again is the sign that the show has ended.
    tour.Until([] { return Page()->Find("Panels/PlayView/PlayBtn")->IsActive(); },
               "the show doesn't end", 60);
    tour.Expect(Stage()->GetNowKey() == Stage()->MaxKey(), "the show ends before its end");
    // The length is taken before the speed is changed. A slower show needs more time for the same
    // moves, so GetAllTime has to grow.
    const int length = Stage()->aniManager->GetAllTime();
    Tap(tour, "Panels/PlayView/AniSpeed/Right");
    Tap(tour, "Panels/PlayView/AniSpeed/SaveBtn");
    tour.Expect(Stage()->aniManager->GetAllTime() > length, "the show isn't longer");
    tour.Picture("longer");

    // Somebody else, who does the same.
    Tap(tour, "Panels/Top/PlayerChange/Add");
    tour.Wait(2);
    tour.Picture("looks");
    Tap(tour, "Panels/ChooseChar/Buttons/bottom");
    tour.Until([] { return Stage()->aniManagerList.size() == 2; }, "nobody else comes");
    tour.Picture("two");

    // A hand is turned and a face made, by hand.
    Tap(tour, Film + "Bar/Way/SeniorBtn");
    tour.Picture("poses");
    // Hidden nodes are skipped, so the search can't end at a Forearm_L that isn't on view and
    // couldn't be tapped.
    Tap(tour, Page()->Find("Panels/Bones/BonePicView")->FindDeep("Forearm_L", Inactive::Skip),
        "Forearm_L");
    tour.Picture("a-bone");
    Tap(tour, Tools + "ChooseView/Face");
    Tap(tour, "Panels/Editor/FaceView/Kinds/MouseBtn");
    // The slider is set by code, not by a finger. Its full value of 1 has to arrive as 100 in the
    // face at key 0.
    Page()
        ->Find("Panels/Editor/FaceView/FaceScrollView/FaceStyple2")
        ->Get<engine::Slider>()
        ->SetValue(1);
    tour.Picture("face");
    tour.Expect(Stage()->aniManager->GetFaceDate(0).ZUI_A == 100, "the mouth stays shut");
    Tap(tour, "Panels/Editor/FaceView/Kinds/FaceBackBtn");

    // The camera
    Tap(tour, Tools + "ChooseView/CharToCamera");
    // The camera has its first key already. The marker moves to 60 before the turn, so that the
    // turn makes a second key and the count below comes to 2.
    Stage()->uIAnimationMaker->KeyMove(60);
    Tap(tour, Tools + "Turning/CameraStyple/RotateX");
    // The button turns the camera while it is held, so it is pressed, kept for a moment and let
    // go, where a tap would be too short.
    tour.Hold(Form + Tools + "Turning/RotateCamera/RotateXBtn/left");
    tour.Wait(0.4);
    tour.Release();
    tour.Picture("camera");
    tour.Expect(Stage()->camera->cameraKeys.size() == 2, "the camera has no second key");
    Tap(tour, Tools + "ChooseView/CameraToChar");

    // The marker, by hand and by its number
    tour.Drag(Form + Film + "KeyView/Now/Number", {300, 0});
    tour.Expect(Stage()->GetNowKey() > 2, "the marker doesn't follow the finger");
    tour.Tap(Form + Film + "Bar/Keys/InputKey");
    auto number = Page()->Find(Film + "Bar/Keys/InputKey")->Get<engine::InputField>();
    // All is selected first, so that the typing replaces the old number and isn't added to it.
    number->SelectAll();
    tour.Type("130");
    number->Deactivate();
    tour.Wait(0.3);
    // People count frames from 1 and GetNowKey counts from 0, so 130 leads to 130 - 1 = 129.
    tour.Expect(Stage()->GetNowKey() == 129, "the number leads elsewhere");
    tour.Picture("frame-130");

    // Music
    Tap(tour, Film + "Bar/Way/SimpleBtn");
    Tap(tour, Film + "KeyView/Rows/Viewport/Content/Music/Track");
    tour.Picture("music");
    Tap(tour, Page()->Find("Panels/Music")->FindDeep("Music"), "a song");
    tour.Until([] { return !Stage()->uIAnimationMaker->KeyAudioClips().empty(); },
               "no music comes");
    tour.Picture("with-music");
    Stage()->uIAnimationMaker->OpenMusicList();
    tour.Wait(0.5);
    Tap(tour, "Panels/Music/Choice/AddMusicBtn");
    // Gives null until the list of songs is there with a UseBtn on view. It looks anew at each
    // call, so the tap below gets the button that is there at that moment.
    auto use = [] {
        auto songs = Node::FindInWorld("UIPTKMusic");
        return songs ? songs->FindDeep("UseBtn", Inactive::Skip) : nullptr;
    };
    tour.Until([=] { return bool(use()); }, "there are no songs");
    tour.Picture("songs");
    Tap(tour, use(), "a song");
    tour.Until(
        [] {
            return Page()->Find(Film + "KeyView/Rows/Viewport/Content/Song/Track/Bar")->IsActive();
        },
        "the song doesn't show");
    tour.Wait(2);
    tour.Picture("with-song");
    Tap(tour, Film + "Bar/Keys/PlayBtn");
    tour.Wait(0.3);
    tour.Expect(Page()->Get<engine::SoundSource>()->IsPlaying(), "the show is silent");
    // Leaves the playing show for the editor. The same button further down, with nothing playing,
    // brings up the question on leaving.
    Tap(tour, "Panels/Top/BackBtn");
    const std::string song = Film + "KeyView/Rows/Viewport/Content/Song";
    Tap(tour, song + "/Track");
    tour.Picture("the-song-may-go");
    Tap(tour, "Panels/Music/Choice/NoSong");
    tour.Expect(!Page()->Find(song)->IsActive(), "the song stays");

    Tap(tour, "Panels/Top/SceneBtn");
    tour.Picture("places");
    // Slows one answer down, so that the load view stays long enough for its close button. It is
    // for one time, so the second choice of a place goes through.
    MakeTrouble("room/roomScene", "delay=5&times=1");
    ChooseAPlace(tour);
    const std::string close = "UGUI/UILayerGuide/LoadView/UILoad2/closeBtn";
    tour.Arrive(close);
    tour.Tap(close);
    tour.Vanish("LoadView");
    // "Set" is the maker's own surroundings. Still active, it shows that the closed load view has
    // left the user where they were; it goes inactive further down, once the chosen place has
    // come.
    tour.Expect(Stage() && Stage()->ThisNode().Parent()->Find("Set")->IsActive(),
                "who doesn't want to wait is away from their stage");
    Tap(tour, "Panels/Top/SceneBtn");
    // The camera goes along.
    auto seen = [] {
        return Stage()->camera->cameraKeys.GetBoneRo(0)->pos -
               Stage()->ThisNode().Find("objParent")->Position();
    };
    const Vector3 before = seen();
    ChooseAPlace(tour);
    tour.Until([] { return !Stage()->ThisNode().Parent()->Find("Set")->IsActive(); },
               "the place doesn't come", 60);
    tour.Wait(2);
    tour.Picture("elsewhere");
    tour.Expect(Vector3::Distance(seen(), before) < 1e-3f, "the camera stayed behind");
    Tap(tour, "Panels/Top/BackBtn");
    tour.Picture("question");
    Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    // Leaving without saving has to take the stage away, and the page it was opened from comes
    // back.
    tour.Until([] { return !Stage(); }, "the stage stays");
    tour.Arrive("UgcCreateView");
    tour.Picture("back");
}
