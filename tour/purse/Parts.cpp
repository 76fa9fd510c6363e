#include "tour/Parts.h"

void TourGifts(Tour& tour);
void TourPresents(Tour& tour);
void TourPurse(Tour& tour);
void TourPurseTrouble(Tour& tour);
void TourVip(Tour& tour);

TourParts PurseParts() {
    return {{"purse", &TourPurse},
            {"pursetrouble", &TourPurseTrouble, TourPart::ByName},
            {"gifts", &TourGifts},
            {"presents", &TourPresents},
            {"vip", &TourVip}};
}
