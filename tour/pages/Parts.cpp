/*
 * Names the tours through the test pages and the debugger, and pairs each name with the function
 * that runs it.
 */
#include "tour/Parts.h"

void TourDebug(Tour& tour);
void TourDialogs(Tour& tour);
void TourLists(Tour& tour);
void TourPictures(Tour& tour);
void TourWidgets(Tour& tour);
void TourWorld(Tour& tour);

TourParts PagesParts() {
    return {
        {"pictures", &TourPictures}, {"widgets", &TourWidgets}, {"lists", &TourLists},
        {"dialogs", &TourDialogs},   {"debug", &TourDebug},     {"world", &TourWorld},
    };
}
