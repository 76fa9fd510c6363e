/*
 * Pairs the name of each walk through the town with the function that runs it, declared here
 * rather than in a header.
 */
#include "tour/Parts.h"

void TourFirstDay(Tour& tour);
void TourLesson(Tour& tour);
void TourNewcomer(Tour& tour);
void TourSeller(Tour& tour);
void TourStory(Tour& tour);
void TourTownsfolk(Tour& tour);

TourParts TownParts() {
    return {{"first-day", &TourFirstDay}, {"newcomer", &TourNewcomer},
            {"lesson", &TourLesson},      {"seller", &TourSeller},
            {"story", &TourStory},        {"townsfolk", &TourTownsfolk}};
}
