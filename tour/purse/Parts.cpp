/*
 * Pairs the names of four tours with the functions that run them, for the caller.
 */
#include "tour/Parts.h"

void TourGifts(Tour& tour);
void TourPresents(Tour& tour);
void TourPurse(Tour& tour);
void TourVip(Tour& tour);

TourParts PurseParts() {
    return {{"purse", &TourPurse},
            {"gifts", &TourGifts},
            {"presents", &TourPresents},
            {"vip", &TourVip}};
}
