// The tour through a show whose people and music are slow to come, while the user goes on: whoever was asked for comes, to
// where they were asked, and a film has all of them in it, and its music.
#include "animaker/stage/ShowSaving.h"
#include "engine/input/Touch.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ui/dialogs/HintBillboard.h"

using Maker::Page, Maker::Stage, Maker::Tap;

static void AskForSomebody(Tour& tour, const std::string& trouble) {
    Tap(tour, "Panels/Top/PlayerChange/Add");
    tour.Wait(0.5);
    Tap(tour, "Panels/ChooseChar/NextPlayerBtn");
    tour.Wait(0.5);
    MakeTrouble("user/mouldData", trouble);
    Tap(tour, "Panels/ChooseChar/Buttons/bottom");
}

static void UntilThereAre(Tour& tour, std::size_t people) {
    tour.Until([=] { return Stage()->aniManagerList.size() == people; }, "somebody doesn't come");
}

static bool IsFilming() { return Stage()->ThisNode().Get<ShowSaving>()->IsFilming(); }

static void CallOff(Tour& tour) {
    tour.Picture("film");
    const auto tapped =
        // There is time to tap, as a film takes long.
        engine::Touch::Tap(Page()->Find("SaveProgress/Box/Stop"));
    tour.Expect(tapped.has_value(), "nothing calls it off");
    tour.Wait(0.3);
    tour.Expect(!IsFilming() && !Page()->Find("SaveProgress")->IsActive(), "the film goes on");
    tour.Expect(Page()->Find("Panels/Editor")->IsActive(), "the maker doesn't come back");
}

void TourMakerLate(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);

    // Somebody stands still while the camera goes round them: that is a show, too.
    Tap(tour, "Panels/Editor/Tools/ChooseView/CharToCamera");
    Stage()->uIAnimationMaker->KeyMove(600);
    Stage()->camera->CameraRotateX(10);
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Until(&IsFilming, "it can't be saved");
    CallOff(tour);
    Tap(tour, "Panels/Editor/Tools/ChooseView/CameraToChar");

    // They come while the look of the first one is chosen, who is then removed.
    const auto first = Stage()->aniManager;
    AskForSomebody(tour, "delay=6&times=1"); // a busy machine takes seconds for the next tap
    Tap(tour, "Panels/Top/PlayerChange/P1");
    UntilThereAre(tour, 2);
    tour.Expect(Stage()->InPlace(AniCharacter::P1) == first, "they took somebody's place");
    tour.Picture("second");
    Tap(tour, "Panels/ChooseChar/Buttons/DelectPlayer");
    tour.Expect(!Stage()->InPlace(AniCharacter::P1) && Stage()->InPlace(AniCharacter::P2),
                "somebody else had to go");

    // While the show runs.
    Maker::AddMove(tour, "舞蹈");
    AskForSomebody(tour, "delay=2&times=1");
    Tap(tour, "Panels/Editor/Film/Bar/Keys/PlayBtn");
    int key = 0;
    tour.Until(
        [&] {
            tour.Expect(Stage()->GetNowKey() >= key, "the show begins anew");
            key = Stage()->GetNowKey();
            return Stage()->aniManagerList.size() == 2;
        },
        "nobody comes");
    tour.Wait(0.3);
    tour.Expect(Stage()->GetNowKey() >= key, "the show begins anew");
    tour.Picture("joins");
    Tap(tour, "Panels/Top/BackBtn");

    // While it is saved. It doesn't wait for who can't be had.
    AskForSomebody(tour, "refuse=500&times=1");
    tour.Wait(0.5);
    AskForSomebody(tour, "delay=2&times=1");
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Until(&IsFilming, "no film is taken");
    tour.Expect(Stage()->aniManagerList.size() == 3, "somebody isn't in the film");
    CallOff(tour);

    Stage()->uIAnimationMaker->OpenMusicList();
    tour.Wait(1);
    Tap(tour, Page()->Find("Panels/Music")->FindDeep("Music"), "some music");
    auto pieces = [] { return Stage()->uIAnimationMaker->KeyAudioClips(); };
    tour.Until([=] { return !pieces().empty(); }, "no music comes");
    std::string path = pieces()[0]->path;
    path = path.substr(path.find("/content/") + 1);
    MakeTrouble(path, "refuse=1");
    Stage()->EnterFun_Change(Stage()->GetSaveMusicFun(), Stage()->GetSaveScene(),
                             Stage()->GetMoudleData(), Stage()->GetSaveKey_NN(),
                             Stage()->GetCameraKeyDic(), Stage()->GetExtend());
    UntilThereAre(tour, 3);
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Until([] { return bool(Node::FindBehaviour<HintBillboard>()); }, "a silent film is taken");
    tour.Picture("without-music");
    Tap(tour, Node::FindBehaviour<HintBillboard>()->ThisNode().FindDeep("Cancel"), "Cancel");
    tour.Expect(!Page()->Find("SaveProgress")->IsActive(), "it is saved all the same");
    MakeTrouble(path, "delay=2");
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Until(&IsFilming, "no film is taken");
    tour.Expect(bool(pieces()[0]->audioClip), "the film is silent");
    CallOff(tour);
    MakeTrouble(path, "");

    Tap(tour, "Panels/Top/BackBtn");
    Tap(tour, "SaveAndRelease/Box/Buttons/Leave");
    tour.Until([] { return !Stage(); }, "the stage stays");
}
