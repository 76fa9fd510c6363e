/*
 * Gives the tour its four town walks, all with the default kind of TourPart.
 */
#include "tour/Parts.h"

void TourLesson(Tour& tour);
void TourSeller(Tour& tour);
void TourStory(Tour& tour);
void TourTownsfolk(Tour& tour);

TourParts TownParts() {
    return {{"lesson", &TourLesson},
            {"seller", &TourSeller},
            {"story", &TourStory},
            {"townsfolk", &TourTownsfolk}};
}
