/*
 * Pairs the names of the hub's walks with their functions, which are declared here and defined
 * elsewhere. The trouble walk alone is marked ByName; the others have the default, and none is
 * marked ForTwo.
 */
#include "tour/Parts.h"

void TourCloth(Tour& tour);
void TourComments(Tour& tour);
void TourCopies(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourMaking(Tour& tour);
void TourParties(Tour& tour);
void TourReward(Tour& tour);
void TourSettings(Tour& tour);
void TourTeam(Tour& tour);
void TourTrouble(Tour& tour);

TourParts HubParts() {
    return {
        {"hub", &TourHub},
        {"hubpages", &TourHubPages},
        {"cloth", &TourCloth},
        {"comments", &TourComments},
        {"copies", &TourCopies},
        {"team", &TourTeam},
        {"parties", &TourParties},
        {"reward", &TourReward},
        {"settings", &TourSettings},
        {"making", &TourMaking},
        {"trouble", &TourTrouble, TourPart::ByName},
    };
}
