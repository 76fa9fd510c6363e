/*
 * Builds the table that ties the names of the game walks to the functions that run them. Five
 * walks are marked ForTwo and three ByName; the rest keep the default of TourPart.
 */
#include "tour/Parts.h"

// Declared here without a header, so the definitions must be neither static nor in a namespace,
// and must take a Tour& alone; otherwise the program doesn't link.
void TourMatch(Tour& tour);
void TourMatchOfTwo(Tour& tour);
void TourRobots(Tour& tour);
void TourWholeMatch(Tour& tour);
void TourHoneycomb(Tour& tour);
void TourDoll(Tour& tour);
void TourFoam(Tour& tour);
void TourRaceStage(Tour& tour);
void TourPieces(Tour& tour);
void TourHiding(Tour& tour);
void TourHidingOfTwo(Tour& tour);
void TourWebGame(Tour& tour);
void TourWolfPage(Tour& tour);
void TourWolfTips(Tour& tour);
void TourSpies(Tour& tour);
void TourSpiesOfTwo(Tour& tour);
void TourWolves(Tour& tour);
void TourWolvesOfTwo(Tour& tour);
void TourShip(Tour& tour);
void TourShipOfTwo(Tour& tour);
void TourShipAbove(Tour& tour);

// A new walk needs both a declaration above and a row here.
TourParts PartyParts() {
    return {
        {"match", &TourMatch},
        {"match-of-two", &TourMatchOfTwo, TourPart::ForTwo},
        {"robots", &TourRobots},
        {"honeycomb", &TourHoneycomb},
        {"doll", &TourDoll},
        {"foam", &TourFoam},
        {"race-stage", &TourRaceStage},
        {"pieces", &TourPieces},
        {"whole-match", &TourWholeMatch, TourPart::ByName},
        {"hiding", &TourHiding},
        {"hiding-of-two", &TourHidingOfTwo, TourPart::ForTwo},
        {"web-game", &TourWebGame},
        {"wolf-page", &TourWolfPage, TourPart::ByName},
        {"wolf-tips", &TourWolfTips, TourPart::ByName},
        {"spies", &TourSpies},
        {"spies-of-two", &TourSpiesOfTwo, TourPart::ForTwo},
        {"wolves", &TourWolves},
        {"wolves-of-two", &TourWolvesOfTwo, TourPart::ForTwo},
        {"ship", &TourShip},
        {"ship-of-two", &TourShipOfTwo, TourPart::ForTwo},
        {"ship-above", &TourShipAbove},
    };
}
