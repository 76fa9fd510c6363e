#include "tour/Parts.h"

void TourBadHour(Tour& tour);
void TourCalledAway(Tour& tour);
void TourCalledFromAll(Tour& tour);
void TourCalledWhileSaving(Tour& tour);
void TourCloth(Tour& tour);
void TourComments(Tour& tour);
void TourCopies(Tour& tour);
void TourCrawl(Tour& tour);
void TourCrawlBack(Tour& tour);
void TourCrawlGames(Tour& tour);
void TourCrawlGarment(Tour& tour);
void TourCrawlHome(Tour& tour);
void TourCrawlModel(Tour& tour);
void TourCrawlRoom(Tour& tour);
void TourCrawlScene(Tour& tour);
void TourCrawlShow(Tour& tour);
void TourDoors(Tour& tour);
void TourFigures(Tour& tour);
void TourHub(Tour& tour);
void TourHubPages(Tour& tour);
void TourLinks(Tour& tour);
void TourMaking(Tour& tour);
void TourOlderTasks(Tour& tour);
void TourOpenAgain(Tour& tour);
void TourParties(Tour& tour);
void TourRareDoors(Tour& tour);
void TourReward(Tour& tour);
void TourRoomTasks(Tour& tour);
void TourSettings(Tour& tour);
void TourShutDoors(Tour& tour);
void TourTasks(Tour& tour);
void TourTeam(Tour& tour);
void TourTrouble(Tour& tour);
void TourTwoWaysAtOnce(Tour& tour);

TourParts HubParts() {
    return {
        {"hubpages", &TourHubPages}, // what newcomers are offered comes with a client's first hub
        {"hub", &TourHub},
        {"cloth", &TourCloth},
        {"calledaway", &TourCalledAway},
        {"calledaway-all", &TourCalledFromAll, TourPart::ByName},
        {"calledaway-saving", &TourCalledWhileSaving},
        {"twoways", &TourTwoWaysAtOnce, TourPart::ByName},
        {"comments", &TourComments},
        {"copies", &TourCopies},
        {"doors", &TourDoors},
        {"shutdoors", &TourShutDoors},
        {"raredoors", &TourRareDoors, TourPart::ByName},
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
        {"trouble", &TourTrouble, TourPart::ByName},
        {"bad-hour", &TourBadHour, TourPart::ByName},
        {"crawl", &TourCrawl, TourPart::ByName},
        {"crawl-back", &TourCrawlBack, TourPart::ByName},
        {"crawl-room", &TourCrawlRoom, TourPart::ByName},
        {"crawl-home", &TourCrawlHome, TourPart::ByName},
        {"crawl-scene", &TourCrawlScene, TourPart::ByName},
        {"crawl-garment", &TourCrawlGarment, TourPart::ByName},
        {"crawl-show", &TourCrawlShow, TourPart::ByName},
        {"crawl-model", &TourCrawlModel, TourPart::ByName},
        {"crawl-games", &TourCrawlGames, TourPart::ByName},
        {"figures", &TourFigures, TourPart::ByName},
    };
}
