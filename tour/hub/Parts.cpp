/*
 * Names the tours of the hub and ties each name to the function that runs it. A new tour needs a
 * declaration with this signature and a row in the list.
 */
#include "tour/Parts.h"

// These are declared by hand, not through headers, so a misspelt name compiles and is only noticed
// by the linker.
void TourCalledAway(Tour& tour);
void TourCalledWhileSaving(Tour& tour);
void TourCloth(Tour& tour);
void TourComments(Tour& tour);
void TourCopies(Tour& tour);
void TourDoors(Tour& tour);
void TourFigures(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourLinks(Tour& tour);
void TourMaking(Tour& tour);
void TourOlderTasks(Tour& tour);
void TourOpenAgain(Tour& tour);
void TourParties(Tour& tour);
void TourReward(Tour& tour);
void TourRoomTasks(Tour& tour);
void TourSettings(Tour& tour);
void TourShutDoors(Tour& tour);
void TourTasks(Tour& tour);
void TourTeam(Tour& tour);

// A row without a third value keeps the default of that field; figures is the one row that sets
// it.
TourParts HubParts() {
    return {
        {"hubpages", &TourHubPages}, // what newcomers are offered comes with a client's first hub
        {"hub", &TourHub},
        {"cloth", &TourCloth},
        {"calledaway", &TourCalledAway},
        {"calledaway-saving", &TourCalledWhileSaving},
        {"comments", &TourComments},
        {"copies", &TourCopies},
        {"doors", &TourDoors},
        {"shutdoors", &TourShutDoors},
        {"openagain", &TourOpenAgain},
        {"team", &TourTeam},
        {"parties", &TourParties},
        {"links", &TourLinks},
        {"reward", &TourReward},
        {"tasks", &TourTasks},
        {"oldertasks", &TourOlderTasks},
        {"roomtasks", &TourRoomTasks},
        {"settings", &TourSettings},
        {"making", &TourMaking},
        {"figures", &TourFigures, TourPart::ByName},
    };
}
