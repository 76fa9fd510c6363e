// The tour through the studio on a bad day: the voice service comes late, there is no microphone, and the place of the show
// is gone. The user posts what they have, with another picture and without a film.
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "media/studio/PTKViewScene.h"
#include "media/studio/StudioSong.h"
#include "media/studio/UIPTKCtr.h"
#include "net/http/SharedCall.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ui/dialogs/HintBillboard.h"

static Ref<PTKViewScene> Studio() { return Node::FindBehaviour<PTKViewScene>(); }
static void Tap(Tour& tour, const std::string& path) {
    Maker::Tap(tour, Studio()->ThisNode().Find(path), path);
}

// Turns a call that answers through a callback into one that returns its reply. The callback
// stores the reply in answer, and Until keeps the tour going until that is no longer null. Errors
// go to SharedCall::Ignore, so a refused call leaves answer null and is told by Until, with the
// path as its message.
static Json Ask(Tour& tour, const std::string& path, const SharedCall::Form& form) {
    Json answer;
    SharedCall::Ask(path, form, Callback<Json>([&](const Json& reply) { answer = reply; }),
                    &SharedCall::Ignore, Asking::Quiet);
    tour.Until([&] { return !answer.IsNull(); }, path);
    return answer;
}

// Somebody else's, in a place that there isn't any more.
static std::string KeepShow(Tour& tour) {
    // The mould and the show_json come from a show that exists, so the new one differs in its
    // scene, whose room_id "gone" stands for the lost place.
    Json show = Ask(tour, PROTOCOLS::showData, {{"show_id", "pancake-serenade"}})["show"];
    return Ask(tour, PROTOCOLS::showSave,
               {{"image", "rooms/show-hall.webp"},
                {"mould", show["mould"].AsText()},
                {"show_json", show["show_json"].AsText()},
                {"scene", Json::Object({{"room_id", "gone"}}).Write()}})["show_id"]
        .AsText();
}

void TourStudioAlone(Tour& tour) {
    SignInAsJuno(tour);
    const std::string show = KeepShow(tour);
    // Both troubles are set before OPEN_PTK, so that the studio meets them from its first moment.
    // With times=1 one call is refused, and a later try gets through.
    MakeTrouble("room/roomagora", "refuse=500&times=1");
    engine::Device::Pretend().permissions["android.permission.RECORD_AUDIO"] = false;
    SendMessage(GameCustomEvent::OPEN_PTK, UIPTKCtr::Opening{.show = show});
    // The order of the tests matters: Studio() is empty until the scene exists, so aniCtrs and
    // LastTick are asked only after that.
    tour.Until([] { return Studio() && Studio()->aniCtrs.size() > 1 && Studio()->LastTick() > 0; },
               "nobody comes into the studio", 60);
    tour.Wait(2);
    tour.Picture("bare-stage");

    Tap(tour, "Bottom/Controls/Music");
    tour.Arrive("UIPTKMusic");
    tour.Wait(1.5);
    tour.Picture("songs");
    Maker::Tap(tour, Node::FindInWorld("UIPTKMusic")->FindDeep("UseBtn", Inactive::Skip), "a song");
    // Recording starts below, so the song has to be playable first.
    tour.Until([] { return Studio()->Song()->CanPlay(); }, "the song doesn't come");
    tour.Wait(1);
    Tap(tour, "Bottom/Controls/StartLuZhi");
    tour.Picture("only-the-song");
    Tap(tour, "Stop/EndLuZhi");

    tour.Arrive("PostVideoForm2", 60);
    tour.Wait(1);
    auto form = Node::FindInWorld("PostVideoForm2");
    // The picked picture has to be set before the tap on "Second", which is what asks the device
    // for one.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/songs/Rocket.png";
    Maker::Tap(tour, form->FindDeep("Second"), "another picture");
    tour.Wait(2);
    tour.Picture("another-picture");
    form->GetBelow<engine::InputField>()->SetText("Without a film");
    Maker::Tap(tour, form->Find("Foot/Post"), "Post");
    tour.Wait(2);
    Maker::Tap(tour, Node::FindBehaviour<HintBillboard>()->ThisNode().FindDeep("Cancel"), "Cancel");
    tour.Until([] { return !Studio(); }, "the studio stays");
    tour.Wait(2);
    tour.Picture("own-page");
    tour.Expect(HomeController::GetInstance()->mLastHOmeTab == HomeTab::my, "it ends elsewhere");
    const Json post = Ask(tour, PROTOCOLS::circlecircleMine, {{"page", 1}})["post_list"]["list"][0];
    const std::string pictures = post["img_extra"].AsText();
    // The list needs an empty first and last field with something between them: ",a" fails for its
    // end, ",," fails with its size of 2, and ",a.png," passes.
    tour.Expect(pictures.size() > 2 && pictures.front() == ',' && pictures.back() == ',',
                "the picture isn't in its place: " + pictures);
}
