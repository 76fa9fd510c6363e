// The tour through a show with two people, a cut move, a face, camera keys and music, all of it made slower: its owner opens
// it again as it was, and somebody else sees and hears the same in the hall.
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/controls/Slider.h"
#include "engine/sound/SoundSource.h"
#include "media/shows/DongTaiPTK.h"
#include "social/feed/DongTainewList.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ugc/create/UgcVideoView.h"

using Maker::Page, Maker::Stage, Maker::Tap;

// Builds a show for two, then describes it as text three times: in the maker after saving, in the
// maker after reopening, and in the hall for another user. The texts must be equal, so they hold
// rounded numbers in a fixed order of people, ticks and bones. The maker works out a pose for a
// tick, while the hall has to move its avatars there first and is read from their bones. Faces go
// into the same text; camera and music are checked beside it.
static const std::string Film = "Panels/Editor/Film/", Tools = "Panels/Editor/Tools/";
// Taps take paths below the maker's page, while drags and holds are given this longer path in
// front.
static const std::string Form = "UGUI/UGUIRoot/UIAnimationMaker/UIAniMakerForm/";

// How some bones are turned, and how far the mouth is open.
static std::string At(int tick, const std::function<std::optional<AniRoPos>(const char*)>& pose,
                      const FaceKeys& faces) {
    // One line for each tick: the tick, three numbers for each bone, then the mouth. One decimal
    // forgives small differences, so 0.31 and 0.33 both read 0.3. A bone without a pose adds
    // nothing, which makes the line differ from one that has it.
    std::string text = ToText(tick);
    for (const char* bone : {"Bip_01", "Forearm_L", "Head", "Thigh_R"})
        if (auto there = pose(bone)) // a rotation may come with the opposite sign
            text += Format(" {0} {1} {2},", engine::ToFixed(std::abs(there->ro.x), 1),
                           engine::ToFixed(std::abs(there->ro.y), 1),
                           engine::ToFixed(std::abs(there->ro.z), 1));
    // The mouth is cut to a whole number, not rounded: 99.6 reads 99.
    return text + " " + ToText(int(faces.GetFaceDate(tick).ZUI_A)) + "\n";
}
constexpr int Ticks[] = {0, 10, 30, 50};

// Eight lines, two people at four ticks. The pose is worked out from the keys, so the stage's time
// isn't moved. Both places must be taken, as the avatars are used without a check.
static std::string InMaker() {
    std::string all;
    for (AniCharacter place : {AniCharacter::P1, AniCharacter::P2})
        for (int tick : Ticks) {
            auto avatar = Stage()->InPlace(place);
            all += At(
                tick, [&](const char* bone) { return avatar->RoChange(tick, bone); },
                avatar->faceShapesDatas);
        }
    return all;
}
static std::string InHall() {
    std::string all;
    for (AniCharacter place : {AniCharacter::P1, AniCharacter::P2})
        for (int tick : Ticks) {
            auto avatar = Node::FindBehaviour<DongTaiPTK>()->InPlace(place);
            // The avatar has to be moved before its bones are read, as they hold whatever was
            // shown last. Nothing waits between the two, so the running performance doesn't come
            // in between.
            avatar->KeyMoveAll(tick);
            auto pose = [&](const char* name) -> std::optional<AniRoPos> {
                const auto bone = avatar->ThisNode().FindDeep(name);
                return AniRoPos{bone->LocalPosition(), bone->LocalRotation()};
            };
            all += At(tick, pose, avatar->faces);
        }
    return all;
}

// Expects an open stage with one person on it. The first gets a move and is cut before the second
// is called, so the two have different things to do.
static void Make(Tour& tour) {
    Maker::AddMove(tour, "舞蹈");
    const std::string block = Film + "KeyView/Rows/Viewport/Content/Moves/Track/PicItem(Clone)";
    Tap(tour, block);
    // The left end of the block is dragged to the right, which must move the start of the move
    // away from 0.
    tour.Drag(Form + block + "/Start", {60, 0});
    const auto dance = Stage()->aniManager->aniPicMgr->FindInfoById(0);
    tour.Expect(dance->startTime > 0, "the move isn't cut");
    // The end is set directly to 40 after the start, so a move starting at 10 ends at 50. This
    // keeps the film short.
    dance->endTime = dance->startTime + 40; // a film takes long
    Tap(tour, block);
    Tap(tour, "Panels/Top/PlayerChange/Add");
    tour.Wait(1);
    Tap(tour, "Panels/ChooseChar/Buttons/bottom");
    tour.Until([] { return Stage()->aniManagerList.size() == 2; }, "nobody else comes");
    tour.Wait(0.5);

    // The face and camera keys are set in this mode; the other one is chosen again below, before
    // the music track is tapped.
    Tap(tour, Film + "Bar/Way/SeniorBtn");
    Stage()->uIAnimationMaker->KeyMove(20);
    Tap(tour, Tools + "ChooseView/Face");
    Tap(tour, "Panels/Editor/FaceView/Kinds/MouseBtn");
    Page()
        ->Find("Panels/Editor/FaceView/FaceScrollView/FaceStyple2")
        ->Get<engine::Slider>()
        ->SetValue(1);
    Tap(tour, "Panels/Editor/FaceView/Kinds/FaceBackBtn");
    Tap(tour, Tools + "ChooseView/CharToCamera");
    // The camera's last key is put at 40, which is the number the check of the pace below rests
    // on.
    Stage()->uIAnimationMaker->KeyMove(40);
    Tap(tour, Tools + "Turning/CameraStyple/RotateX");
    tour.Hold(Form + Tools + "Turning/RotateCamera/RotateXBtn/left");
    tour.Wait(0.3);
    tour.Release();
    Tap(tour, Tools + "ChooseView/CameraToChar");
    Tap(tour, Film + "Bar/Way/SimpleBtn");
    Tap(tour, Film + "KeyView/Rows/Viewport/Content/Music/Track");
    tour.Wait(1);
    Tap(tour, Page()->Find("Panels/Music")->FindDeep("Music"), "some music");
    // The music comes some time after the tap, and a show saved before that would lack it.
    tour.Until([] { return !Stage()->uIAnimationMaker->KeyAudioClips().empty(); },
               "no music comes");

    Tap(tour, Film + "Bar/Keys/PlayBtn");
    Tap(tour, "Panels/PlayView/AniSpeed/Right");
    Tap(tour, "Panels/PlayView/AniSpeed/SaveBtn");
    // One step slower stretches the keys by 1.5: the camera's last key goes from 40 to 60.
    tour.Expect(Stage()->camera->cameraKeys.LastTime() == 60, "the camera keeps its old pace");
    tour.Picture("made");
}

void TourShowKept(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    Make(tour);
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Arrive("PostVideoForm", 300);
    tour.Wait(1);
    // Taken after the saving and before the post is sent, because the stage goes away with it.
    // These are copies and outlive it.
    const std::string made = InMaker(), rest = Stage()->GetExtend(), id = Stage()->nowShow_id;
    auto form = Node::FindInWorld("PostVideoForm");
    form->GetBelow<engine::InputField>()->SetText("Both of us");
    Tap(tour, form->Find("Foot/Post"), "Post");
    tour.Until([] { return !Stage(); }, "the maker stays");

    SignInAsJuno(tour);
    tour.Tap("ugcBtn");
    tour.Arrive("UgcCreateView");
    tour.Wait(1);
    Tap(tour, Node::FindInWorld("UgcCreateView")->FindDeep("Videos"), "videos");
    tour.Tap("Mine");
    tour.Wait(1.5);
    const auto newest =
        Node::FindBehaviour<UgcVideoList>()->ThisNode().GetBelow<engine::ListView>()->Row(0);
    tour.Expect(bool(newest), "it isn't among the user's own");
    Tap(tour, &newest->ThisNode().GetBelow<UgcVideoCell>()->ThisNode(), "it");
    tour.Until([&] { return Stage() && Stage()->nowShow_id == id; }, "it doesn't open");
    // The id can be there before both people are, and the description below needs an avatar in
    // each place.
    tour.Until([] { return Stage()->aniManagerList.size() == 2; }, "somebody is missing");
    tour.Picture("opened-again");
    // The message is put together even when the check passes, so the maker is described twice
    // here.
    tour.Expect(InMaker() == made, "they do something else:\n" + made + "and now\n" + InMaker());
    // 60 is the slowed pace; 40 would mean that the camera was stored as it was before.
    tour.Expect(Stage()->GetExtend() == rest && Stage()->camera->cameraKeys.LastTime() == 60,
                "faces, music or the camera are different");
    Tap(tour, "Panels/Top/BackBtn"); // without a question
    tour.Until([] { return !Stage(); }, "the stage stays");

    // From here on somebody else is signed in, so what is shown has to come from the post and not
    // from the owner's stage.
    SignInAs(tour, "Milo");
    tour.Tap("dongtaiBtn");
    tour.Until(
        [] {
            // The list may not exist yet at the first tries, so it is tested before its posts are
            // asked for.
            auto list = Node::FindInWorld("dongtainewlist");
            return list && !list->Get<DongTainewList>()->Posts().empty();
        },
        "there are no posts");
    tour.Wait(2);
    tour.Tap("Show");
    // Looks the hall up anew at each call, so the same function tells when it has come and when it
    // is gone.
    auto hall = [] { return Node::FindBehaviour<DongTaiPTK>(); };
    // Two people alone could stand still: a time past 30 shows that the performance runs.
    tour.Until([=] { return hall() && hall()->aniCtrs.size() == 2 && hall()->CurrentTime() > 30; },
               "nobody performs", 60);
    tour.Until([=] { return hall()->Get<engine::SoundSource>()->IsPlaying(); }, "it is silent");
    tour.Picture("for-somebody-else");
    tour.Expect(InHall() == made, "others see\n" + InHall() + "and not\n" + made);
    tour.Tap("backBtn");
    tour.Until([=] { return !hall(); }, "the hall stays");
}
