/*
 * Pairs the short name of each tour listed here with the function that runs it. The functions are
 * declared by hand, so a new one needs a declaration and an entry, and its signature must match
 * the definition for linking.
 */
#include "tour/Parts.h"

void TourCards(Tour& tour);
void TourForgotten(Tour& tour);
void TourFriends(Tour& tour);
void TourLooks(Tour& tour);
void TourOwnAlbum(Tour& tour);
void TourOwnPicture(Tour& tour);
void TourOwnVoice(Tour& tour);
void TourPages(Tour& tour);
void TourRankings(Tour& tour);
void TourSections(Tour& tour);
void TourWaysBack(Tour& tour);

TourParts ProfilesParts() {
    return {
        {"cards", &TourCards},
        {"own-album", &TourOwnAlbum},
        {"friends", &TourFriends},
        {"profiles", &TourPages},
        {"ways-back", &TourWaysBack},
        {"looks", &TourLooks},
        {"rankings", &TourRankings},
        {"sections", &TourSections},
        {"own-picture", &TourOwnPicture},
        {"own-voice", &TourOwnVoice},
        {"forgotten", &TourForgotten},
    };
}
