/*
 * Lists the walks that are marked for two, each under a short name with the function that runs it.
 * Every row carries a flag: ForTwo for most, and ForTwoByName for crowd, outage and thumbs. The
 * functions are declared here and defined elsewhere; the table holds nothing but their addresses,
 * so building it runs none of them.
 */
#include "tour/Parts.h"

// The order here is free and differs from that of the table: TourCarrying follows TourLetters
// here, but "carrying" follows "rose" below.
void TourBottle(Tour& tour);
void TourCinema(Tour& tour);
void TourClothes(Tour& tour);
void TourCrowd(Tour& tour);
void TourFarm(Tour& tour);
void TourDog(Tour& tour);
void TourDriving(Tour& tour);
void TourGliding(Tour& tour);
void TourHat(Tour& tour);
void TourHidden(Tour& tour);
void TourHorse(Tour& tour);
void TourInvitation(Tour& tour);
void TourLetters(Tour& tour);
void TourCarrying(Tour& tour);
void TourLivelyRoom(Tour& tour);
void TourLivelySofa(Tour& tour);
void TourNewFace(Tour& tour);
void TourNewLook(Tour& tour);
void TourNews(Tour& tour);
void TourOutage(Tour& tour);
void TourPasserBy(Tour& tour);
void TourPhotoInFeed(Tour& tour);
void TourPlaza(Tour& tour);
void TourQuestions(Tour& tour);
void TourRose(Tour& tour);
void TourTeamOfTwo(Tour& tour);
void TourThumbs(Tour& tour);
void TourTransport(Tour& tour);
void TourVipName(Tour& tour);
void TourVisit(Tour& tour);

// Names are those of the functions without Tour, in small letters and unbroken, such as
// "photoinfeed". A row without a flag would fall back to the default kind, so a new one has to
// state its own.
TourParts PartsForTwo() {
    return {
        {"bottle", &TourBottle, TourPart::ForTwo},
        {"cinema", &TourCinema, TourPart::ForTwo},
        {"clothes", &TourClothes, TourPart::ForTwo},
        {"crowd", &TourCrowd, TourPart::ForTwoByName},
        {"farm", &TourFarm, TourPart::ForTwo},
        {"dog", &TourDog, TourPart::ForTwo},
        {"driving", &TourDriving, TourPart::ForTwo},
        {"gliding", &TourGliding, TourPart::ForTwo},
        {"hat", &TourHat, TourPart::ForTwo},
        {"hidden", &TourHidden, TourPart::ForTwo},
        {"horse", &TourHorse, TourPart::ForTwo},
        {"invitation", &TourInvitation, TourPart::ForTwo},
        {"letters", &TourLetters, TourPart::ForTwo},
        {"livelyroom", &TourLivelyRoom, TourPart::ForTwo},
        {"livelysofa", &TourLivelySofa, TourPart::ForTwo},
        {"newface", &TourNewFace, TourPart::ForTwo},
        {"newlook", &TourNewLook, TourPart::ForTwo},
        {"news", &TourNews, TourPart::ForTwo},
        {"outage", &TourOutage, TourPart::ForTwoByName},
        {"passerby", &TourPasserBy, TourPart::ForTwo},
        {"photoinfeed", &TourPhotoInFeed, TourPart::ForTwo},
        {"plaza", &TourPlaza, TourPart::ForTwo},
        {"questions", &TourQuestions, TourPart::ForTwo},
        {"rose", &TourRose, TourPart::ForTwo},
        {"carrying", &TourCarrying, TourPart::ForTwo},
        {"teamoftwo", &TourTeamOfTwo, TourPart::ForTwo},
        {"thumbs", &TourThumbs, TourPart::ForTwoByName},
        {"transport", &TourTransport, TourPart::ForTwo},
        {"vipname", &TourVipName, TourPart::ForTwo},
        {"visit", &TourVisit, TourPart::ForTwo},
    };
}
