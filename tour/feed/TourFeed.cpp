// The tour through the feed: both tabs, the way to post something, a picture in full, posts that are liked and whose
// authors are followed, pages that are refused, and two thousand posts.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "net/http/PROTOCOLS.h"
#include "social/feed/DongTainewList.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <chrono>
#include <set>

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
    tour.Wait(0.4);
    tour.Picture("ways-to-post");
    tour.Tap("daohangBtn");
    tour.Wait(0.4);

    tour.Tap("Like");
    tour.Tap("Follow");
    tour.Wait(1);
    tour.Picture("liked-and-followed");
    tour.Tap("Picture");
    tour.Arrive("videotextureBtn");
    tour.Wait(0.6);
    tour.Picture("in-full");
    tour.Tap("videotextureBtn");
    tour.Until([] { return !Node::FindInWorld("videotextureBtn"); }, "the picture stays");

    MakeTrouble(PROTOCOLS::circlecircleRecommend, "refuse=1&times=1");
    auto before = Posts()->Posts().size();
    GoToEnd(tour);
    tour.Arrive("Failed");
    tour.Wait(0.3);
    tour.Picture("refused");
    tour.Tap("Failed");
    tour.Until([=] { return Has(before + 1); }, "tapped, it doesn't load");
    tour.Wait(1);
    tour.Picture("more");

    tour.Tap("guanzhuBtn");
    tour.Until([] { return Posts()->Kind() == DongTaiType::GuanZhu; }, "the tab doesn't change");
    tour.Wait(1.5);
    tour.Picture("following");
    tour.Drag("dongtainewlist", {0, -900});
    tour.Wait(0.1);
    tour.Picture("loads-anew");
    tour.Wait(1);
    tour.Tap("findBtn");
    tour.Wait(0.5);
    tour.Expect(Has(before + 1), "the first tab has forgotten its posts");
    tour.Tap("homeBtn");
}

// Milliseconds that a frame takes while the list runs.
static double FrameTime(Tour& tour) {
    using namespace std::chrono;
    auto scroll = Posts()->Get<engine::ListView>()->Scroll();
    constexpr int frames = 180;
    auto start = steady_clock::now();
    for (int i = 0; i < frames; ++i) {
        scroll->SetOffset(scroll->Offset() + Vector2{0, 60});
        tour.Wait(1.0 / 60);
    }
    return duration<double, std::milli>(steady_clock::now() - start).count() / frames;
}

void TourLongFeed(Tour& tour) {
    OpenFeed(tour);
    auto loadMore = [&, seen = 0]() mutable {
        auto rows = Posts()->Get<engine::ListView>();
        for (; seen < rows->Count(); ++seen) {
            rows->MoveTo(seen);
            tour.Wait(1.0 / 60);
        }
        GoToEnd(tour);
        tour.Wait(0.3);
    };
    while (!Has(30))
        loadMore();
    Posts()->MoveToTop();
    double few = FrameTime(tour);
    for (int pulls = 0; pulls < 150 && !Has(2000); ++pulls)
        loadMore();
    std::set<std::string> ids;
    for (const auto& post : Posts()->Posts())
        ids.insert(post->post_id);
    tour.Expect(ids.size() >= 2000, ToText(ids.size()) + " posts are not 2,000");
    tour.Expect(ids.size() == Posts()->Posts().size(), "a post stands there twice");
    Posts()->Get<engine::ListView>()->MoveTo(1500);
    double many = FrameTime(tour);
    tour.Picture("far-down");
    std::printf("a frame takes %.1f ms among 30 posts, and %.1f ms among 2,000\n", few, many);
    tour.Expect(many < few * 1.5 + 1, "many posts make it slow");
    tour.Tap("homeBtn");
}
