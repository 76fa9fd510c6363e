#include "tour/Parts.h"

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
void TourWolfPage(Tour& tour);
void TourWolfTips(Tour& tour);
void TourSpies(Tour& tour);
void TourSpiesOfTwo(Tour& tour);
void TourWolves(Tour& tour);
void TourWolvesOfTwo(Tour& tour);
void TourShip(Tour& tour);
void TourShipOfTwo(Tour& tour);
void TourShipAbove(Tour& tour);
void TourRace(Tour& tour);
void TourRacePanel(Tour& tour);
void TourRaceOfTwo(Tour& tour);
void TourKnock(Tour& tour);
void TourRaceResults(Tour& tour);
void TourCourses(Tour& tour);
void TourRaceFrames(Tour& tour);
void TourSpiesLost(Tour& tour);
void TourHidingLost(Tour& tour);
void TourLostEnds(Tour& tour);
void TourLostSeats(Tour& tour);
void TourRaceLost(Tour& tour);
void TourMatchLost(Tour& tour);
void TourTurnsLost(Tour& tour);
void TourParkourLost(Tour& tour);
void TourSongLost(Tour& tour);
void TourCloudRunLost(Tour& tour);
void TourGamesTwice(Tour& tour);
void TourSleepAtFire(Tour& tour);
void TourSleepWithSpies(Tour& tour);
void TourSleepAboard(Tour& tour);
void TourSleepAndHide(Tour& tour);
void TourSleepAndPaint(Tour& tour);
void TourSleepInRace(Tour& tour);
void TourSleepOnClouds(Tour& tour);
void TourSleepInParkour(Tour& tour);
void TourSleepInTurns(Tour& tour);
void TourSleepAndSing(Tour& tour);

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
        {"whole-match", &TourWholeMatch, TourPart::ByName},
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
        {"wolf-page", &TourWolfPage, TourPart::ByName},
        {"wolf-tips", &TourWolfTips, TourPart::ByName},
        {"spies", &TourSpies},
        {"spies-of-two", &TourSpiesOfTwo, TourPart::ForTwo},
        {"wolves", &TourWolves},
        {"wolves-of-two", &TourWolvesOfTwo, TourPart::ForTwo},
        {"ship", &TourShip},
        {"ship-of-two", &TourShipOfTwo, TourPart::ForTwo},
        {"ship-above", &TourShipAbove},
        {"race", &TourRace},
        {"race-panel", &TourRacePanel, TourPart::ByName},
        {"race-of-two", &TourRaceOfTwo, TourPart::ForTwo},
        {"knock", &TourKnock, TourPart::ForTwoByName},
        {"race-results", &TourRaceResults, TourPart::ByName},
        {"race-frames", &TourRaceFrames, TourPart::ByName},
        {"courses", &TourCourses, TourPart::ByName},
        {"hiding-lost", &TourHidingLost, TourPart::ForTwoByName},
        {"lost-ends", &TourLostEnds, TourPart::ByName},
        {"lost-seats", &TourLostSeats, TourPart::ByName},
        {"spies-lost", &TourSpiesLost, TourPart::ForTwoByName},
        {"race-lost", &TourRaceLost, TourPart::ForTwoByName},
        {"match-lost", &TourMatchLost, TourPart::ForTwoByName},
        {"turns-lost", &TourTurnsLost, TourPart::ForTwoByName},
        {"parkour-lost", &TourParkourLost, TourPart::ForTwoByName},
        {"song-lost", &TourSongLost, TourPart::ForTwoByName},
        {"cloud-run-lost", &TourCloudRunLost, TourPart::ForTwoByName},
        {"games-twice", &TourGamesTwice, TourPart::ByName},
        {"sleep-wolves", &TourSleepAtFire, TourPart::ForTwoByName},
        {"sleep-spies", &TourSleepWithSpies, TourPart::ForTwoByName},
        {"sleep-ship", &TourSleepAboard, TourPart::ForTwoByName},
        {"sleep-hiding", &TourSleepAndHide, TourPart::ForTwoByName},
        {"sleep-party", &TourSleepAndPaint, TourPart::ForTwoByName},
        {"sleep-race", &TourSleepInRace, TourPart::ForTwoByName},
        {"sleep-cloud-run", &TourSleepOnClouds, TourPart::ForTwoByName},
        {"sleep-parkour", &TourSleepInParkour, TourPart::ForTwoByName},
        {"sleep-turns", &TourSleepInTurns, TourPart::ForTwoByName},
        {"sleep-karaoke", &TourSleepAndSing, TourPart::ForTwoByName},
    };
}
