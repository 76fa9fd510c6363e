// All that can be tapped, to look through what leads nowhere; see Crawler.
#include "tour/Crawler.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

constexpr double Time = 300; // seconds

void TourCrawl(Tour& tour) {
    Crawler(tour, [&] { SignInAsJuno(tour); }).Crawl(Time);
}

static void CrawlRoom(Tour& tour, const char* room) {
    Crawler(tour, [&] {
        SignInAsJuno(tour);
        GoTo(tour, room);
        tour.Wait(2);
    }).Crawl(Time);
}

void TourCrawlRoom(Tour& tour) { CrawlRoom(tour, "playground"); }
void TourCrawlGame(Tour& tour) { CrawlRoom(tour, "spy-library"); }

void TourCrawlHome(Tour& tour) {
    Crawler(tour, [&] {
        SignInAsJuno(tour);
        OpenHome(tour);
    }).Crawl(Time);
}
