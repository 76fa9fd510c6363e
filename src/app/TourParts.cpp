// Every area's walk through its screens, in the order of the tour.
#include "app/Tour.h"

void TourStart(Tour& tour);
void TourWidgets(Tour& tour);

const std::vector<TourPart>& TourParts() {
    static const std::vector<TourPart> parts = {
        {"start", &TourStart},
        {"widgets", &TourWidgets},
    };
    return parts;
}
