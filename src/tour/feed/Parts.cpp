/*
 * Lists the walks through the feed; the long one alone carries a flag, ByName.
 */
#include "tour/Parts.h"

void TourFeed(Tour& tour);
void TourLongFeed(Tour& tour);
void TourNewPosts(Tour& tour);
void TourPost(Tour& tour);

TourParts FeedParts() {
    return {
        {"feed", &TourFeed},
        {"post", &TourPost},
        {"new-posts", &TourNewPosts},
        {"longfeed", &TourLongFeed, TourPart::ByName}, // takes minutes
    };
}
