// All that can be tapped, to look through what leads nowhere; see Crawler.
#include "tour/Crawler.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"
#include "tour/building/ModelBuilder.h"
#include "tour/hub/BuyScene.h"
#include "tour/hub/ClothWalk.h"
#include "tour/shows/Maker.h"
#include "util/GameTool.h"

// Lets a Crawler loose from different starting places, for a set time each. Every entry point
// hands it a function that signs in and, where needed, goes on to the place: CrawlPlace puts
// Juno's sign-in before the given step, and CrawlRoom builds on that with the way into a room.
// Most crawls last the 150 seconds set here, the way back takes 300, and each game gets 60.
constexpr double Time = 150; // seconds

void TourCrawl(Tour& tour) {
    Crawler(tour, [&] { SignInAsJuno(tour); }).Crawl(Time);
}

void TourCrawlBack(Tour& tour) {
    Crawler(tour, [&] { SignInAs(tour, "Nele"); }).CrawlBack(2 * Time);
}

static void CrawlPlace(Tour& tour, const std::function<void()>& open, double time = Time) {
    // The Crawler lives until Crawl returns, so the function may hold open by reference.
    Crawler(tour, [&] {
        SignInAsJuno(tour);
        open();
    }).Crawl(time);
}

static void CrawlRoom(Tour& tour, const char* room, double time = Time) {
    CrawlPlace(
        tour,
        [&] {
            GoTo(tour, room);
            tour.Wait(2);
        },
        time);
}

void TourCrawlRoom(Tour& tour) { CrawlRoom(tour, "playground"); }

void TourCrawlGames(Tour& tour) {
    // Eight rooms at 60 seconds make 8 minutes of crawling; with the default it would be 20.
    for (const char* room : {"spy-library", "wolf-camp", "star-ship", "hiding-house",
                             "obstacle-race", "party-paint", "parkour", "singing-in-turns"})
        CrawlRoom(tour, room, 60);
}

void TourCrawlHome(Tour& tour) {
    CrawlPlace(tour, [&] { OpenHome(tour); });
}
void TourCrawlScene(Tour& tour) {
    CrawlPlace(tour, [&] { BuyScene(tour, "rooftop"); });
}
void TourCrawlGarment(Tour& tour) {
    CrawlPlace(tour, [&] { ClothWalk::Open(tour, "fe_top023"); });
}
void TourCrawlShow(Tour& tour) {
    CrawlPlace(tour, [&] { Maker::Open(tour); });
}
void TourCrawlModel(Tour& tour) {
    GameTool::SetInt("Carousel", 1); // the guide was there
    CrawlPlace(tour, [&] { ModelBuilder::Open(tour); });
}
