// The tour through posting a new show: when the server refuses, the form keeps what was written, and the next try brings it
// into the feed.
#include "engine/controls/InputField.h"
#include "net/http/SharedCall.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/shows/Maker.h"
#include "ui/mvc/Emvc.h"

static constexpr const char* Words = "Nobody saw me practise";

static int CountPosts(Tour& tour) {
    int count = -1;
    auto known = [&](const Json& reply) {
        count = 0;
        for (const Json& post : reply["post_list"]["list"].Items())
            count += post["content"].AsText() == Words;
    };
    SharedCall::Ask(PROTOCOLS::circlecircleMine, {{"page", 1}}, Callback<Json>(known),
                    &SharedCall::Ignore);
    tour.Until([&] { return count >= 0; }, "the posts don't come");
    return count;
}

void TourPosting(Tour& tour) {
    SignInAsJuno(tour);
    Maker::Open(tour);
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(
        true); // as when a lost link leads to the sign-in
    tour.Until([] { return !Maker::Stage(); }, "the stage stays without its page");
    SignInAsJuno(tour);
    Maker::Open(tour);
    Maker::AddMove(tour, "其他");
    Maker::Tap(tour, "Panels/Editor/Tools/ChooseView/CharToCamera"); // the film is as it sees them
    Maker::Tap(tour, "Panels/Editor/Tools/ChooseView/CameraToChar");
    tour.Picture("to-be-saved");
    Maker::Tap(tour, "Panels/Top/SaveBtn");
    tour.Arrive("PostVideoForm", 200);
    tour.Wait(1);

    auto form = Node::FindInWorld("PostVideoForm");
    auto words = form->GetBelow<engine::InputField>();
    words->SetText(Words);
    MakeTrouble("circle/circlePublish", "refuse=500&times=1");
    Maker::Tap(tour, form->Find("Foot/Post"), "Post");
    tour.Picture("refused");
    tour.Expect(words && words->Text() == Words, "what was written is gone");
    Maker::Tap(tour, form->Find("Foot/Post"), "Post");
    tour.Until([] { return !Maker::Stage(); }, "the maker stays");
    tour.Arrive("DongTainewView");
    tour.Wait(2);
    tour.Picture("in-the-feed");
    tour.Expect(CountPosts(tour) == 1, "it isn't there once");
}
