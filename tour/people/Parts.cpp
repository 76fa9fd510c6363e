#include "tour/Parts.h"

void TourAlone(Tour& tour);
void TourAloneInTeam(Tour& tour);
void TourChat(Tour& tour);
void TourPeople(Tour& tour);
void TourSight(Tour& tour);
void TourStrangers(Tour& tour);
void TourTogether(Tour& tour);
void TourVoices(Tour& tour);

TourParts PeopleParts() {
    return {
        {"together", &TourTogether},
        {"chat", &TourChat},
        {"people", &TourPeople},
        {"voices", &TourVoices},
        {"sight", &TourSight},
        {"alone", &TourAlone, TourPart::ByName},
        {"alone-in-team", &TourAloneInTeam, TourPart::ByName},
        {"strangers", &TourStrangers, TourPart::ByName},
    };
}
