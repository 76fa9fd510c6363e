/*
 * Pairs the name of a walk with the function that runs it, so a new walk through the feed needs
 * both a declaration and an entry here.
 */
#include "tour/Parts.h"

void TourFeed(Tour& tour);
void TourNewPosts(Tour& tour);
void TourPeoplesPosts(Tour& tour);
void TourPost(Tour& tour);
void TourPostsAndPeople(Tour& tour);
void TourPostsPage(Tour& tour);

TourParts FeedParts() {
    return {
        {"feed", &TourFeed},
        {"post", &TourPost},
        {"new-posts", &TourNewPosts},
        {"peoples-posts", &TourPeoplesPosts},
        {"posts-and-people", &TourPostsAndPeople},
        {"posts-page", &TourPostsPage}, // posts something: the feed looks different afterwards
    };
}
