// The tour through the feed: both tabs, the way to post something, a picture in full, posts that are liked and whose
// authors are followed, and pages that are refused.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "net/http/PROTOCOLS.h"
#include "social/feed/DongTainewList.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Looks the list up afresh and doesn't check for null, so the feed must be open before this or Has
// is called.
static Ref<DongTainewList> Posts() {
    return Node::FindInWorld("dongtainewlist")->Get<DongTainewList>();
}
static bool Has(std::size_t posts) { return Posts()->Posts().size() >= posts; }

static void OpenFeed(Tour& tour) {
    SignInAsJuno(tour);
    tour.Arrive("dongtaiBtn"); // whatever tab is open
    tour.Tap("dongtaiBtn");
    tour.Arrive("UIDongTainew");
    tour.Until([] { return Has(1); }, "no posts come");
    tour.Wait(1.5); // their pictures fade in
}

// Needs at least one row. The last row is worked out after the pause, so rows that came in
// meanwhile count too.
static void GoToEnd(Tour& tour) {
    auto rows = Posts()->Get<engine::ListView>();
    rows->MoveTo(0);
    tour.Wait(0.1);
    rows->MoveTo(rows->Count() - 1);
    tour.Wait(0.5);
}

void TourFeed(Tour& tour) {
    OpenFeed(tour);
    tour.Picture("feed");
    tour.Tap("daohangBtn");
    tour.Picture("ways-to-post");
    tour.Tap("daohangBtn");
    tour.Wait(0.4);

    tour.Tap("Like");
    tour.Tap("Follow");
    tour.Picture("liked-and-followed");
    tour.Tap("Picture");
    tour.Arrive("videotextureBtn");
    tour.Picture("in-full");
    tour.Tap("videotextureBtn");
    tour.Vanish("videotextureBtn");

    // Must be armed before GoToEnd, because reaching the last row is what asks for more posts. One
    // request is refused, so the tap on Failed gets through.
    MakeTrouble(PROTOCOLS::circlecircleRecommend, "refuse=1&times=1");
    // With 10 posts here, the tap on Failed has to bring the list to at least 11.
    auto before = Posts()->Posts().size();
    GoToEnd(tour);
    tour.Arrive("Failed");
    tour.Picture("refused");
    tour.Tap("Failed");
    tour.Until([=] { return Has(before + 1); }, "tapped, it doesn't load");
    tour.Picture("more");

    tour.Tap("guanzhuBtn");
    tour.Until([] { return Posts()->Kind() == DongTaiType::GuanZhu; }, "the tab doesn't change");
    tour.Wait(1.5);
    tour.Picture("following");
    tour.Drag("dongtainewlist", {0, -900});
    tour.Picture("loads-anew");
    tour.Tap("findBtn");
    tour.Wait(0.5);
    // A tab that had only loaded its first posts again would be back at the old count and fail
    // here; those loaded after the refusal must still be there.
    tour.Expect(Has(before + 1), "the first tab has forgotten its posts");
    tour.Tap("homeBtn");
}
