/*
 * Lists the tours through shows under the names they go by, in the order of the table. They are
 * declared here by hand, so a declaration must match the definition in its own source, or the
 * program doesn't link.
 */
#include "tour/Parts.h"

void TourCast(Tour& tour);
void TourCentre(Tour& tour);
void TourHall(Tour& tour);
void TourMaker(Tour& tour);
void TourMakerLate(Tour& tour);
void TourMetInHall(Tour& tour);
void TourPoses(Tour& tour);
void TourPosting(Tour& tour);
void TourShow(Tour& tour);
void TourShowKept(Tour& tour);
void TourStudio(Tour& tour);
void TourStudioAlone(Tour& tour);

TourParts ShowsParts() {
    // In the hall the newest show comes first, so nobody has posted one before.
    return {{"hall", &TourHall},
            {"studio", &TourStudio},
            {"show", &TourShow},
            {"posting", &TourPosting},
            {"maker", &TourMaker},
            {"maker-late", &TourMakerLate},
            {"show-kept", &TourShowKept},
            {"cast", &TourCast},
            {"poses", &TourPoses},
            {"centre", &TourCentre},
            {"met-in-hall", &TourMetInHall},
            {"studio-alone", &TourStudioAlone}};
}
