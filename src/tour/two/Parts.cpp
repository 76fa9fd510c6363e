#include "tour/Parts.h"

void TourCrowd(Tour& tour);
void TourQuestions(Tour& tour);

TourParts PartsForTwo() {
    return {
        {"crowd", &TourCrowd, TourPart::ForTwo},
        {"questions", &TourQuestions, TourPart::ForTwo},
    };
}
