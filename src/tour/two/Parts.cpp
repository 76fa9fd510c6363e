#include "tour/Parts.h"

void TourQuestions(Tour& tour);

TourParts PartsForTwo() {
    return {
        {"questions", &TourQuestions, TourPart::ForTwo},
    };
}
