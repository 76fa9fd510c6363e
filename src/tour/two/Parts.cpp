#include "tour/Parts.h"

void TourCrowd(Tour& tour);
void TourHidden(Tour& tour);
void TourHorse(Tour& tour);
void TourInvitation(Tour& tour);
void TourCarrying(Tour& tour);
void TourOutage(Tour& tour);
void TourQuestions(Tour& tour);
void TourTeamOfTwo(Tour& tour);
void TourThumbs(Tour& tour);

TourParts PartsForTwo() {
    return {
        {"crowd", &TourCrowd, TourPart::ForTwoByName},
        {"hidden", &TourHidden, TourPart::ForTwo},
        {"horse", &TourHorse, TourPart::ForTwo},
        {"invitation", &TourInvitation, TourPart::ForTwo},
        {"outage", &TourOutage, TourPart::ForTwoByName},
        {"questions", &TourQuestions, TourPart::ForTwo},
        {"carrying", &TourCarrying, TourPart::ForTwo},
        {"teamoftwo", &TourTeamOfTwo, TourPart::ForTwo},
        {"thumbs", &TourThumbs, TourPart::ForTwoByName},
    };
}
