#include "tour/Parts.h"

void TourChat(Tour& tour);
void TourPeople(Tour& tour);
void TourSight(Tour& tour);
void TourStrangers(Tour& tour);
void TourTogether(Tour& tour);
void TourVoices(Tour& tour);

TourParts PeopleParts() {
    return {
        {"together", &TourTogether}, {"chat", &TourChat},   {"people", &TourPeople},
        {"voices", &TourVoices},     {"sight", &TourSight}, {"strangers", &TourStrangers},
    };
}
