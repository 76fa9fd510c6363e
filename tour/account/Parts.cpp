/*
 * Pairs the names of three account walks with the functions that run them.
 */
#include "tour/Parts.h"

void TourAccount(Tour& tour);
void TourRefused(Tour& tour);
void TourStart(Tour& tour);

TourParts AccountParts() {
    return {
        {"start", &TourStart},
        {"account", &TourAccount},
        {"refused", &TourRefused},
    };
}
