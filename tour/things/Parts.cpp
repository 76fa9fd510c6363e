/*
 * Gathers the tours of things to use in a room into one table that pairs a short name with a
 * function. The functions are declared here and defined elsewhere, so a wrong name is noticed when
 * linking.
 */
#include "tour/Parts.h"

void TourBag(Tour& tour);
void TourBooth(Tour& tour);
void TourBoxes(Tour& tour);
void TourClimbing(Tour& tour);
void TourCooking(Tour& tour);
void TourDarts(Tour& tour);
void TourDrawing(Tour& tour);
void TourFireworks(Tour& tour);
void TourFishing(Tour& tour);
void TourInstruments(Tour& tour);
void TourMicrophone(Tour& tour);
void TourMusicBox(Tour& tour);
void TourNeighbours(Tour& tour);
void TourPet(Tour& tour);
void TourPlayground(Tour& tour);
void TourRack(Tour& tour);
void TourRange(Tour& tour);
void TourRides(Tour& tour);
void TourVehicles(Tour& tour);
void TourWriting(Tour& tour);

TourParts ThingsParts() {
    // The rows keep an order of their own, unlike the alphabetical declarations. A new tour needs
    // both: with the declaration alone it compiles, but no name leads to it.
    return {
        {"playground", &TourPlayground},
        {"darts", &TourDarts},
        {"range", &TourRange},
        {"climbing", &TourClimbing},
        {"drawing", &TourDrawing},
        {"fishing", &TourFishing},
        {"fireworks", &TourFireworks},
        {"rides", &TourRides},
        {"rack", &TourRack},
        {"neighbours", &TourNeighbours},
        {"boxes", &TourBoxes},
        {"pet", &TourPet},
        {"microphone", &TourMicrophone},
        {"musicbox", &TourMusicBox},
        {"writing", &TourWriting},
        {"bag", &TourBag},
        {"vehicles", &TourVehicles},
        {"cooking", &TourCooking},
        {"instruments", &TourInstruments},
        {"booth", &TourBooth},
    };
}
