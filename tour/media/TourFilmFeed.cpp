// The tour through the feed of films: swipes, likes, comments, a refused one, and the way to where one was taken.
#include "engine/controls/InputField.h"
#include "engine/controls/ListRow.h"
#include "engine/video/VideoPlayer.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static const std::string Page = "UGUI/UGUIRoot/VideoDyView/UIVideoDy/";

// The one that plays.
static Ref<Node> Film() {
    // A paused film fails IsPlaying() and one still loading fails IsPrepared(), so in both cases
    // the answer is null. Otherwise it is the parent of the player's node, the row whose ListRow
    // PathOf() reads.
    for (const auto& film : Node::FindBehaviours<engine::VideoPlayer>())
        if (film->IsPlaying() && film->IsPrepared())
            return film->ThisNode().Parent();
    return nullptr;
}
// Rows are all called the same, and the first one may be out of sight.
static std::string PathOf(const Ref<Node>& film) {
    // Gives the row a name of its own for good: the one with index 2 becomes "film 2", and the
    // path then leads to it alone. The film must not be null.
    film->SetName("film " + ToText(film->Get<engine::ListRow>()->Index()));
    return Page + "contentlist/Viewport/Content/" + film->Name();
}

void TourFilmFeed(Tour& tour) {
    SignInAsJuno(tour);
    tour.Arrive("dongtaiBtn");
    tour.Tap("dongtaiBtn");
    tour.Arrive("UIDongTainew");
    tour.Tap("filmsBtn");
    tour.Arrive(Page + "contentlist/Viewport/Content/videoItem(Clone)");
    // The row is there before its film is prepared, so arriving at it isn't enough; `first` below
    // would be null.
    tour.Until([] { return bool(Film()); }, "no film plays");
    tour.Wait(1);
    auto first = Film();
    tour.Picture("first");
    tour.Tap(PathOf(first) + "/Side/Like/Button");
    tour.Expect(first->Find("Side/Like/Button/FullHeart")->IsActive(), "the like doesn't show");
    // A drag of 100 must spring back to the same film; the one of 700 further down must reach the
    // next.
    tour.Drag(Page + "contentlist", {0, 100});
    tour.Wait(0.5);
    tour.Expect(Film() == first, "a short drag changes the film");
    tour.Tap(PathOf(first) + "/Film");
    tour.Drag(Page + "contentlist", {0, 100});
    tour.Wait(0.5);
    // While the film is paused Film() gives null, so its buttons are reached through `first`.
    tour.Expect(!Film(), "a short drag goes on with a paused film");
    tour.Picture("paused");
    tour.Tap(PathOf(first) + "/Play");
    tour.Expect(Film() == first, "a tap doesn't go on with it");
    tour.Drag(Page + "contentlist", {0, 700});
    // Both halves are needed: between two films Film() is null, which also differs from `first`.
    tour.Until([&] { return Film() && Film() != first; }, "the next film doesn't play");
    tour.Picture("next");

    const std::string comments = Page + "pinlunPlane/", field = comments + "Say/Bar/Words/Field";
    tour.Tap(PathOf(Film()) + "/Side/Comments/Button");
    tour.Arrive(comments + "Box/Nothing");
    tour.Picture("no-comments");
    // Just one request is refused, so the first Send fails and the second, with the words still in
    // the field, goes through.
    MakeTrouble("circle/circlePostComment", "refuse=500&times=1");
    tour.Tap(field);
    tour.Type("Kevin for president");
    tour.Tap(comments + "Say/Bar/Send");
    tour.Wait(1);
    tour.Expect(Node::FindInWorld(field)->Get<engine::InputField>()->Text() ==
                    "Kevin for president",
                "a refused comment is lost");
    tour.Tap(comments + "Say/Bar/Send");
    tour.Arrive(comments + "Box/List/Viewport/Content/item(Clone)");
    tour.Picture("comment");
    tour.Tap(comments + "Box/Head/Close");
    tour.Tap(PathOf(Film()) + "/Below/Where/Place");
    tour.Arrive("SceneDetailsView");
    tour.Picture("place");
    tour.Tap("UGUI/UILayerPop/SceneDetailsView/UISceneDetail0/Top/bg");
}
