/*
 * Gives the tour its three avatar walks, each under its own name.
 */
#include "tour/Parts.h"

void TourAvatar(Tour& tour);
void TourCharacter(Tour& tour);
void TourFaces(Tour& tour);

TourParts AvatarParts() {
    return {
        {"character", &TourCharacter},
        {"avatar", &TourAvatar},
        {"faces", &TourFaces},
    };
}
