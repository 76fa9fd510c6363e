#include "tour/Parts.h"

void TourCopies(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourParties(Tour& tour);
void TourReward(Tour& tour);
void TourSettings(Tour& tour);
void TourTeam(Tour& tour);
void TourTrouble(Tour& tour);

TourParts HubParts() {
    return {
        {"hub", &TourHub},           {"hubpages", &TourHubPages},
        {"copies", &TourCopies},     {"team", &TourTeam},
        {"parties", &TourParties},   {"reward", &TourReward},
        {"settings", &TourSettings}, {"trouble", &TourTrouble, TourPart::ByName},
    };
}
