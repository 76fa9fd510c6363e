#include "tour/Parts.h"

void TourCopies(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourParties(Tour& tour);
void TourTeam(Tour& tour);

TourParts HubParts() {
    return {
        {"hub", &TourHub},   {"hubpages", &TourHubPages}, {"copies", &TourCopies},
        {"team", &TourTeam}, {"parties", &TourParties},
    };
}
