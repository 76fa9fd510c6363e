// The tour through making a show: from the create hub to the stage, somebody moves, the film is saved in spite of a broken
// link and a lost answer, and the show opens again as it was. Who is called away while it is sent has it.
#include "animaker/stage/AniRoByTime.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/ShowTexts.h"
#include "room/Whereabouts.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ugc/create/UgcVideoView.h"

using Maker::Page, Maker::Stage, Maker::Tap;

// Makes a show with one move, lets its upload break, saves it again, and compares the reopened
// show with what the stage held before. The saving helper taps and waits for whatever end the
// caller names: the progress closing, an id appearing, or the sending having begun. That id is the
// thread through the rest: it reopens the show on the stage and proves that the one opened from
// the hub is the same. The last part leaves while an upload is delayed, and expects the departure
// to wait for it.
static void Save(Tour& tour, std::string_view end, const std::function<bool()>& ended) {
    Tap(tour, "Panels/Top/SaveBtn");
    tour.Until(ended, end, 200);
    tour.Wait(0.3);
}

// Of all bones, at every tick of the first second.
static std::vector<Quaternion> Poses() {
    // The order is tick by tick and, within a tick, bone by bone, so two lists can be compared
    // index by index. A bone without a pose at a tick adds a default rotation, which keeps the
    // later ones in their places.
    std::vector<Quaternion> poses;
    const auto& avatar = Stage()->aniManager;
    for (int tick = 0; tick < 60; ++tick)
        for (const auto& mark : avatar->bonePicTarget)
            poses.push_back(avatar->RoChange(tick, mark.keys->boneName).value_or(AniRoPos()).ro);
    return poses;
}

// The largest difference between two pose lists, as 1 - |dot|. A rotation and its negative are the
// same, hence the absolute value. For unit quaternions 10 degrees apart this gives about 0.004,
// and the caller's limit of 1e-4 allows about 1.6 degrees.
static float Apart(const std::vector<Quaternion>& a, const std::vector<Quaternion>& b) {
    // Lists of different length start at 1, far above the limit, so a missing bone can't pass. The
    // loop then stays within the shorter list.
    float most = a.size() == b.size() ? 0 : 1;
    for (std::size_t i = 0; i < std::min(a.size(), b.size()); ++i)
        most = std::max(most, 1 - std::abs(Quaternion::Dot(a[i], b[i])));
    return most;
}

static const ShowSaving& Saving() { return *Stage()->ThisNode().Get<ShowSaving>(); }

// Inactive cells are passed over. The result is empty while no cell is showing, which lets the
// caller poll it until the list has come.
static Ref<Node> FirstInHub() {
    for (const auto& cell : Node::FindBehaviours<UgcVideoCell>())
        if (cell->ThisNode().IsActive())
            return &cell->ThisNode();
    return {};
}

void TourShow(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    tour.Picture("stage");
    Maker::AddMove(tour, "其他");
    tour.Picture("a-move");
    Stage()->uIAnimationMaker->KeyMove(12);
    tour.Picture("in-its-middle");

    // The show is there once, whatever happens on the way.
    auto isBack = [] { return !Page()->Find("SaveProgress")->IsActive(); };
    // Set before the save it is meant for. The progress page has to close by itself, and the show
    // must still have no id.
    MakeTrouble("upload/uploadShow", "break=1&times=3");
    Save(tour, "a broken upload doesn't end", isBack);
    tour.Expect(Stage()->nowShow_id.empty(), "what didn't arrive counts as saved");
    tour.Picture("not-sent");
    Save(tour, "the show isn't saved", [] { return !Stage()->nowShow_id.empty(); });
    tour.Arrive("UIPostView");
    tour.Picture("to-be-posted");
    tour.Tap("UGUI/UILayerPop/UIPostView/PostVideoForm/Top/Back");
    tour.Picture("saved");

    // Copies of what the stage holds, taken before it is entered anew, as afterwards there would
    // be nothing to compare with.
    const std::string id = Stage()->nowShow_id, looks = Stage()->GetMoudleData();
    const auto camera = ShowTexts::ReadCamera(Stage()->GetCameraKeyDic());
    const auto poses = Poses();
    for (const char* way : {"CharToCamera", "CameraToChar"})
        Tap(tour, "Panels/Editor/Tools/ChooseView/" + std::string(way));
    // Looking at the tools must leave the show counted as saved, otherwise going back further down
    // would bring up a question.
    tour.Expect(Saving().IsSaved(), "to look at the camera's tools is a change");
    Stage()->EnterFun(id, "");
    // The avatar is waited for as well as the id, because the poses are read through it right
    // after.
    tour.Until([] { return Stage()->aniManager && !Stage()->nowShow_id.empty(); },
               "the show doesn't open", 20);
    tour.Picture("again");
    tour.Expect(Apart(poses, Poses()) < 1e-4f, "somebody moves in another way");
    tour.Expect(Stage()->GetMoudleData() == looks, "somebody looks different");
    tour.Expect(Vector3::Distance(Stage()->camera->cameraKeys.GetBoneRo(0)->pos,
                                  camera->GetBoneRo(0)->pos) < 1e-3f,
                "the camera stands elsewhere");
    tour.Expect(Stage()->nowShow_id == id, "it is another show");

    Tap(tour, "Panels/Top/BackBtn"); // nothing has changed, so nobody is asked
    tour.Until([] { return !Stage(); }, "the stage stays");
    tour.Arrive("UgcCreateView");
    tour.Picture("back-in-the-hub");
    tour.Tap("Mine");
    tour.Until([] { return bool(FirstInHub()); }, "it isn't among the user's own");
    tour.Wait(1.5);
    tour.Picture("own-shows");
    Tap(tour, FirstInHub(), "it");
    tour.Until([&] { return Stage() && Stage()->nowShow_id == id && Stage()->aniManager; },
               "it doesn't open");

    MakeTrouble("upload/uploadShow", "delay=2&times=1");
    // This save ends as soon as the sending begins. With the 0.3 seconds here and 0.3 below, about
    // 0.6 of the 2 seconds of delay have passed when the stage is checked, so the upload should
    // still be under way.
    Save(tour, "it isn't sent", [] { return Saving().IsSending(); });
    bool isAway = false;
    // The callback writes to a local variable, so the tour has to stay in this function until it
    // was called; the wait below sees to that.
    Whereabouts::LeaveFirst([&] { isAway = true; });
    tour.Wait(0.3);
    tour.Expect(Stage() && !isAway, "it isn't waited for");
    tour.Picture("called-away");
    tour.Until([&] { return isAway; }, "nothing comes of it");
    tour.Wait(0.5);
    tour.Expect(!Stage() && !Node::FindInWorld("UIPostView"), "the maker comes along");
}
