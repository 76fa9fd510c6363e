/*
 * Lists the tours of the party games by name, each with the function that walks it. PartyParts
 * only hands out pointers, so nothing is played by calling it. The functions are declared here by
 * hand, and each one's address is taken in the table, so one without a definition fails when the
 * program is linked.
 */
#include "tour/Parts.h"

// A declaration alone changes nothing: the tour must have its row in PartyParts as well, or the
// table doesn't offer it.
void TourKaraoke(Tour& tour);
void TourMatch(Tour& tour);
void TourMatchOfTwo(Tour& tour);
void TourRobots(Tour& tour);
void TourWholeMatch(Tour& tour);
void TourHoneycomb(Tour& tour);
void TourDoll(Tour& tour);
void TourFoam(Tour& tour);
void TourRaceStage(Tour& tour);
void TourPieces(Tour& tour);
void TourParkour(Tour& tour);
void TourEndless(Tour& tour);
void TourParkourPages(Tour& tour);
void TourCloudRun(Tour& tour);
void TourCloudRunOfTwo(Tour& tour);
void TourHiding(Tour& tour);
void TourHidingOfTwo(Tour& tour);
void TourSongPages(Tour& tour);
void TourSongWay(Tour& tour);
void TourTurns(Tour& tour);
void TourTurnsOfTwo(Tour& tour);
void TourWebGame(Tour& tour);
void TourSpies(Tour& tour);
void TourSpiesOfTwo(Tour& tour);
void TourWolves(Tour& tour);
void TourWolvesOfTwo(Tour& tour);
void TourShip(Tour& tour);
void TourShipOfTwo(Tour& tour);
void TourShipAbove(Tour& tour);
void TourRace(Tour& tour);
void TourRaceOfTwo(Tour& tour);
void TourCourses(Tour& tour);
void TourGamesTwice(Tour& tour);

// Rows ending in "-of-two" carry TourPart::ForTwo, the others don't. The mark has to fit the
// function: TourCloudRunOfTwo, for one, makes a Two and meets a friend at several points, while
// TourCloudRun plays alone. The mark is easily forgotten, as a row without it compiles just as
// well.
TourParts PartyParts() {
    return {
        {"karaoke", &TourKaraoke},
        {"match", &TourMatch},
        {"match-of-two", &TourMatchOfTwo, TourPart::ForTwo},
        {"robots", &TourRobots},
        {"honeycomb", &TourHoneycomb},
        {"doll", &TourDoll},
        {"foam", &TourFoam},
        {"race-stage", &TourRaceStage},
        {"pieces", &TourPieces},
        {"whole-match", &TourWholeMatch},
        {"parkour", &TourParkour},
        {"endless", &TourEndless},
        {"parkour-pages", &TourParkourPages},
        {"cloud-run", &TourCloudRun},
        {"cloud-run-of-two", &TourCloudRunOfTwo, TourPart::ForTwo},
        {"hiding", &TourHiding},
        {"hiding-of-two", &TourHidingOfTwo, TourPart::ForTwo},
        {"song-pages", &TourSongPages},
        {"song-way", &TourSongWay},
        {"turns", &TourTurns},
        {"turns-of-two", &TourTurnsOfTwo, TourPart::ForTwo},
        {"web-game", &TourWebGame},
        {"spies", &TourSpies},
        {"spies-of-two", &TourSpiesOfTwo, TourPart::ForTwo},
        {"wolves", &TourWolves},
        {"wolves-of-two", &TourWolvesOfTwo, TourPart::ForTwo},
        {"ship", &TourShip},
        {"ship-of-two", &TourShipOfTwo, TourPart::ForTwo},
        {"ship-above", &TourShipAbove},
        {"race", &TourRace},
        {"race-of-two", &TourRaceOfTwo, TourPart::ForTwo},
        {"courses", &TourCourses},
        {"games-twice", &TourGamesTwice},
    };
}
